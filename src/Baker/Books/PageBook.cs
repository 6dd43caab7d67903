using System.Security;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using NV.Activities.DecodableBooks;
using WordType = NV.Activities.DecodableBooks.Glossary.WordType;

namespace NV.Baker;

/// <summary>
/// Turns a text into the document, pictures and sounds that <see cref="DecodableBook"/> looks for. Places and sizes are interface units on
/// a page of 800 × 600.
/// </summary>
/// <param name="dataset">
/// From <see cref="DecodableBookBase.FirstReadable"/> on it has a glossary; below, each of its words can be heard.
/// </param>
sealed class PageBook(BookText text, int dataset)
{
    /// <summary>Where the text of a page stands, and how large its letters are at most.</summary>
    const float TextX = 445, TextY = 78, TextWidth = 305, TextHeight = 300, Largest = 41.5f, TitleX = 440, TitleY = 58;

    /// <summary>The measures of a book, in pixels of the design.</summary>
    const float Corner = 22, PageWidth = 360, CoverWidth = 1600 / 3f, TitleWidth = 400, TitleHeight = 100, TitleSize = 46,
        SmallTitleSize = 37;

    /// <summary>How many letters have room in a line of the title.</summary>
    const int TitleLine = 16;

    static readonly JsonSerializerOptions _options = new()
    {
        IncludeFields = true, IgnoreReadOnlyProperties = true, DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    bool IsDecodable => dataset < DecodableBookBase.FirstReadable;

    string[] Lines => [.. text.Pages.SelectMany(page => page.Lines)];

    /// <summary>The word of the book that is heard sound by sound.</summary>
    PictureWord? Stretched => PictureWord.In(text.Language)
        .FirstOrDefault(word => word.InParts != null && word.Text.Equals(string.Concat(text.Blend), StringComparison.OrdinalIgnoreCase));

    /// <summary>Adds the book to the activity, and all that it will ask for to what the build checks.</summary>
    /// <returns>What the words count for that are to be found in it.</returns>
    public static string[] AddTo(Activity activity, string text, int dataset)
    {
        var book = new PageBook(BookText.Of(text), dataset);
        var document = book.Document();
        activity.Add(book.Bundles(document));
        activity.Asked.AddRange(book.Asked(document));
        return [.. document.Pages.SelectMany(page => page.FindWordInstruction)
            .Select(task => DecodableBook.SkillOf(task.Target.Word.ToLowerInvariant(), dataset, document)).Distinct()];
    }

    /// <summary>The bundles that all books share.</summary>
    public static IEnumerable<ContentBundle> Common()
    {
        var record = new ContentBundle("books/books_record_common");
        record.AddDrawing("decodables_background", Panel("#E9F7EE"));
        record.AddDrawing("readables_background", Panel("#EFEAFE"));
        return
        [
            record, new("books/books_global_common"), new("books/books_readonyourown_common"), new("books/books_findaword_common"),
            new("books/books_glossary_common_lang.spanish"),
        ];

        static byte[] Panel(string color) => Encoding.UTF8.GetBytes($"""
            <svg xmlns="http://www.w3.org/2000/svg" width="116" height="440"><rect y="6" width="116" height="434" rx="36" fill="#C9D2E0"/>
            <rect width="116" height="434" rx="36" fill="{color}"/></svg>
            """);
    }

    BooksPOCO Document() => new()
    {
        BookName = text.Title, TitleLoc = new() { X = TitleX, Y = TitleY }, MidStartPage = text.Questions.Middle[0].AskedAfterPage,
        EndStartPage = (text.Questions.Middle[0].AskedAfterPage + text.Pages.Length) / 2,
        SightWords = [.. text.SightWords.Select(DecodableBookBase.NameOfClip)],
        StretchWords = Stretched is { } word ? [DecodableBookBase.NameOfClip(word.Text)] : [],
        Pages = [.. text.Pages.Select((page, i) => new PagePOCO
        {
            PageNumber = i + 1, TextBoxes = [Box(page)], FindWordInstruction = [.. Tasks(page, i + 1)],
        })],
        Glossary = IsDecodable ? [] : [.. text.Glossary.Select(Entry)],
    };

    TextBox Box(BookPage page) => new()
    {
        BoxNumber = 1, Location = new() { X = TextX, Y = TextY }, Width = TextWidth, FontSize = LetterSize + 2,
        TextColor = Of(Colors.Ink), HighlightColor = Of(Books.TappedColor),
        Lines = [.. page.Lines.Select((line, i) => new TextBoxLine
        {
            LineNumber = i + 1, Text = i < page.Lines.Length - 1 ? line + "\n" : line,
        })],
    };

    /// <summary>The size of letters on all pages, at which the longest text fits.</summary>
    float LetterSize => _letterSize ??= text.Pages.Min(page =>
    {
        var label = new Label(string.Join('\n', page.Lines)) { AutoSize = true, MinSize = 20, MaxSize = Largest,
            Alignment = TextAlignment.TopLeft };
        _ = new SceneObject("Text") { new Rectangle(TextWidth, TextHeight), label };
        return MathF.Floor(label.Size);
    });

    float? _letterSize;

    /// <summary>
    /// The words to be found on a page. In a decodable book there is one on each; otherwise one for each word of the glossary, among others
    /// that stand beside it.
    /// </summary>
    IEnumerable<FindWordInstruction> Tasks(BookPage page, int number)
    {
        var words = BookVoices.WordsOf(page.Lines).ToList();
        if (IsDecodable) return [new() { Target = Choice(page.Find), Clue = new() { Word = HasPicture(page.Find) ? page.Find : null } }];
        return text.Glossary.Where(entry => PageOf(entry) == number).Select(entry => new FindWordInstruction
        {
            Target = Choice(entry.Word),
            Distractors = [.. words.Where(word => word.Length > 2 && !entry.Word.Split(' ').Contains(word.ToLowerInvariant()))
                .GroupBy(word => word.ToLowerInvariant()).Where(group => group.Count() == 1).Select(group => group.First())
                .InChanceOrder(text.Id).OrderBy(word => word.Length > 3 ? 0 : 1).Take(2).Select(Choice)],
        });

        WordChoice Choice(string word) => new()
        {
            Word = words.Find(other => other.Equals(word, StringComparison.OrdinalIgnoreCase)) ?? word, Box = 1, Instance = 1,
        };
    }

    GlossaryWord Entry(BookWord entry)
    {
        var kind = KindOf(entry);
        var isShown = kind == WordType.Noun;
        return new()
        {
            Word = entry.Word, FileName = DecodableBookBase.NameOfClip(entry.Word), Display = entry.Word,
            Definition = entry.Definition, PartOfSpeech = (int)kind, Icon = isShown,
            ExtraWordInfo = isShown ? new() : new() { Type = In("Example", "Ejemplo"), Detail = entry.Sentence },
        };
    }

    IEnumerable<ContentBundle> Bundles(BooksPOCO document)
    {
        var language = text.Language;
        var scene = new ContentBundle($"{dataset}");
        scene.AddVoice("comes-from", In("comes from", "viene de"), language);
        scene.AddVoice("find-the-word", In("Find the word:", "Busca la palabra:"), language);
        scene.AddVoice("look-at-the-picture", In("Look at the picture.", "Mira el dibujo."), language);

        var pages = Bundle("global");
        pages.AddPicture(DecodableBook.Cover, text.PictureOf(0), Corner, CoverWidth);
        pages.AddDrawing(DecodableBook.Title, Encoding.UTF8.GetBytes(Title()));
        pages.AddVoice(DecodableBook.Title, text.Title, language);
        pages.AddText($"DecodableBooksDS{dataset}", JsonSerializer.Serialize(document, _options));
        for (var page = 1; page <= text.Pages.Length; page++) pages.AddPicture($"page{page}", text.PictureOf(page), Corner, PageWidth);

        var words = Bundle("readonyourown");
        if (IsDecodable) words.AddWords(Lines, language, DecodableBookBase.NameOfClip);
        if (Stretched is { } word) words.AddVoice(DecodableBookBase.NameOfClip(word.Text) + "_stretch", word.InParts!, language);

        var lines = Bundle("passageaudio");
        lines.AddLines(text.Pages.Select(page => new[] { page.Lines }), language);

        return [scene, pages, words, lines, Hunt(document), Bundle("record"), .. IsDecodable ? [] : Glossary(document)];
    }

    ContentBundle Hunt(BooksPOCO document)
    {
        var hunt = Bundle("findaword");
        hunt.AddVoice("dbs_5_word", In("Find the word", "Busca la palabra"), text.Language);
        hunt.AddVoice("dbs_113", In("Tap one of the bold words.", "Toca una de las palabras en negrita."), text.Language);
        foreach (var target in document.Pages.SelectMany(page => page.FindWordInstruction).Select(task => task.Target.Word).Distinct())
        {
            var name = DecodableBookBase.NameOfClip(target);
            if (IsDecodable)
            {
                hunt.AddVoice("booster_" + name, target, text.Language);
                if (HasPicture(target)) hunt.AddWord(name + "_clue_icon", target.ToLowerInvariant(), text.Language);
            }
            else
            {
                var entry = Array.Find(text.Glossary, entry => entry.Word.Equals(target, StringComparison.OrdinalIgnoreCase))!;
                hunt.AddVoice(name + "_findword_target", target, text.Language);
                hunt.AddVoice(name + "_findword_prompt",
                    $"{In("Find the word that means this:", "Busca la palabra que quiere decir esto:")} {entry.Definition}",
                    text.Language);
            }
        }
        return hunt;
    }

    IEnumerable<ContentBundle> Glossary(BooksPOCO document)
    {
        var glossary = Bundle("glossary");
        var pages = text.Pages.Select(page => string.Join('\n', page.Lines));
        var spanish = new ContentBundle($"books/books_glossary_ds_lang.spanish_{dataset}");
        foreach (var (entry, word) in document.Glossary.Zip(text.Glossary))
        {
            var name = entry.FileName + "_glossary_";
            glossary.AddVoice(name + "word", entry.Display, text.Language);
            glossary.AddVoice(name + "definition", entry.Definition, text.Language);
            if (entry.Icon) glossary.AddPicture(name + "icon", text.PictureOf(BuiltBooks.SeenOn(text.Id, word, pages)), Corner * 2);
            else glossary.AddVoice(name + "extra", word.Sentence, text.Language);
            var kind = KindOf(word);
            glossary.AddVoice("booster_" + kind.ToString().ToLowerInvariant(), NameOf(kind), text.Language);
            if (word.Spanish != null) spanish.AddVoice(name + "translation", word.Spanish, SpokenLanguage.Spanish);
        }
        glossary.AddVoice(In("booster_Example", "booster_Ejemplo"), In("For example:", "Por ejemplo:"), text.Language);
        return [glossary, spanish];
    }

    /// <summary>All that the book will look for, by the names that it makes itself.</summary>
    IEnumerable<Asset> Asked(BooksPOCO document)
    {
        yield return (TextAsset)$"DecodableBooksDS{dataset}";
        yield return (Picture)DecodableBook.Cover;
        yield return (Picture)DecodableBook.Title;
        yield return (AudioClip)DecodableBook.Title;
        foreach (var (i, page) in document.Pages.Index())
        {
            yield return (Picture)$"page{i + 1}";
            foreach (var (line, _) in page.TextBoxes[0].Lines.Index())
            {
                yield return (AudioClip)$"page{i + 1}_box1_line{line + 1}";
                yield return (TextAsset)$"page{i + 1}_box1_line{line + 1}.json";
            }
            foreach (var word in IsDecodable ? BookVoices.WordsOf([page.TextBoxes[0].Text]) : [])
                yield return (AudioClip)DecodableBookBase.NameOfClip(word);
            foreach (var task in page.FindWordInstruction)
            {
                var name = DecodableBookBase.NameOfClip(DecodableBook.PunctuationLookup(task.Target.Word));
                yield return (AudioClip)(IsDecodable ? "booster_" + name : name + "_findword_prompt");
                if (task.Clue.Word != null) yield return (Picture)(name + "_clue_icon");
            }
        }
        foreach (var word in document.StretchWords) yield return (AudioClip)(word + "_stretch");
        foreach (var entry in document.Glossary)
        {
            yield return (AudioClip)(entry.FileName + "_glossary_word");
            yield return (AudioClip)(entry.FileName + "_glossary_definition");
            yield return entry.Icon ? (Picture)(entry.FileName + "_glossary_icon") : (AudioClip)("booster_" + entry.ExtraWordInfo.Type);
        }
    }

    /// <summary>The title as a drawing, on at most two lines.</summary>
    string Title()
    {
        var words = text.Title.Split(' ');
        var first = text.Title.Length <= TitleLine ? words.Length
            : Enumerable.Range(1, words.Length - 1)
                .MinBy(count => Math.Abs(string.Join(' ', words[..count]).Length * 2 - text.Title.Length));
        string[] lines = first == words.Length ? [text.Title] : [string.Join(' ', words[..first]), string.Join(' ', words[first..])];
        var size = lines.Length > 1 ? SmallTitleSize : TitleSize;
        return $"""
            <svg xmlns="http://www.w3.org/2000/svg" width="{TitleWidth}" height="{TitleHeight}" viewBox="0 0 {TitleWidth} {TitleHeight}">
            {string.Concat(lines.Select((line, i) => $"""
                <text x="{TitleWidth / 2}" y="{TitleHeight / 2 + (i - lines.Length / 2f + 0.85f) * size * 1.1f}" text-anchor="middle"
                font-family="Quicksand" font-weight="bold" font-size="{size}" fill="white">{SecurityElement.Escape(line)}</text>
                """))}</svg>
            """;
    }

    ContentBundle Bundle(string kind) => new($"books/books_{kind}_ds.{dataset}");

    /// <summary>The number of the first page on which a word stands.</summary>
    int PageOf(BookWord entry) =>
        Array.FindIndex(text.Pages, page => string.Join(' ', page.Lines).WordOccurrenceCount(entry.Word) > 0) is >= 0 and var page
            ? page + 1 : throw new RecipeException($"'{text.Id}' explains '{entry.Word}', which stands on none of its pages.");

    bool HasPicture(string word) => Words.Picture(word.ToLowerInvariant(), text.Language) != null;

    WordType KindOf(BookWord entry)
    {
        var name = BuiltBooks.RowOf(text.Id, entry.Word)["Part of speech"];
        return Array.Find(Enum.GetValues<WordType>(), kind => NameOf(kind) == name);
    }

    string NameOf(WordType kind) =>
        Activities.DecodableBooks.Glossary.NameOf(kind, text.Language.Choose(Language.English, Language.Spanish));

    string In(string english, string spanish) => text.Language.Choose(english, spanish);

    static JSONColor Of(Color color) => new() { R = color.R * 255, G = color.G * 255, B = color.B * 255, A = color.A * 255 };
}
