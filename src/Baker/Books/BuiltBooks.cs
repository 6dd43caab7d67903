using System.Globalization;
using NV.Books;

namespace NV.Baker;

/// <summary>
/// The content of built books, as their factories look for it: <c>BuiltBooks.Shelf("letsread", …)</c> holds a bundle for each, with its
/// document, pictures and voices. The places on their pages are those of the open books that <c>ReadingBooks.ReadBooks</c> shows.
/// </summary>
static class BuiltBooks
{
    /// <summary>
    /// How much smaller than their measures pages are shown: the two of an open book are 4¼ units wide and fill 452 pixels each.
    /// </summary>
    public const float Scale = 452 / 4.25f / Stage.PixelsPerUnit;

    /// <summary>Where the pages' own point lies: on the fold of two pages, and where a single one is bound.</summary>
    public static readonly Vector2 Fold = new(640, 92), Binding = new(210, 92);

    /// <summary>How far it is from one line of writing to the next, as a multiple of the size.</summary>
    public const float LineHeight = 1.6f;

    const string NumberColor = "#5B6B84";
    const float LargestText = 50, PictureWidth = 400, Corner = 20;

    /// <summary>What the shelves are called in the data. Whoever begins to read gets one page at a time.</summary>
    public const string PictureBooks = "Picture Books", Storybooks = "Storybooks", Comics = "Comics";

    /// <summary>Every book and comic in a language, in the order of their numbers.</summary>
    static IEnumerable<(string Id, string Shelf)> All(string language)
    {
        var ids = Directory.GetFiles(BookText.Folder, language + "-*.json").Select(file => Path.GetFileNameWithoutExtension(file)!)
            .Order(StringComparer.Ordinal).ToList();
        var books = ids.FindAll(id => id.Contains("book", StringComparison.Ordinal));
        return [.. books.Select((id, i) => (id, i < books.Count / 2 ? PictureBooks : Storybooks)), .. ids.Except(books)
            .Select(id => (id, Comics))];
    }

    /// <summary>The content of all books and comics in a language.</summary>
    /// <param name="activity">Whose books they are.</param>
    public static Activity Shelf(string activity, string language)
    {
        var root = "bookdata_" + activity;
        var common = new ContentBundle($"{root}/{root}_common");
        foreach (var paper in (string[])["book-leaf-left", "book-leaf-right", "book-leaf-wide", "book-front", "star"])
            common.AddPicture(paper, "art/" + paper);
        var books = All(language).ToList();
        var shelf = new Activity(root, datasets: $"1-{books.Count}", dealt: "") { common };
        foreach (var (i, (id, kind)) in books.Index())
        {
            var bundle = new ContentBundle($"{root}/{root}_ds.{i + 1}");
            if (kind == Comics) BuiltComics.Fill(bundle, id);
            else if (kind == Storybooks) FillDoubleSided(bundle, BookText.Of(id));
            else FillSingleSided(bundle, BookText.Of(id));
            shelf.Add(bundle);
        }
        return shelf;
    }

    /// <summary>The words that the glossaries of all books explain, a dataset for each book.</summary>
    public static Questionnaire Glossaries<T>(string language) where T : GlossaryWordData, new() =>
        Questionnaire.OfDatasets(All(language).Select((book, i) => GlossaryOf<T>(book.Id, i + 1, book.Shelf))).Silently();

    /// <summary>Makes a book with a picture on each left page, and on the right one what is read.</summary>
    static void FillDoubleSided(ContentBundle bundle, BookText book)
    {
        const float middle = 866;
        var left = Fold - new Vector2(4 * Stage.PixelsPerUnit * Scale, 0);
        var box = new Vector2(372, 344);
        var size = SizeOf(book, box);
        List<PageDraft> pages =
        [
            new PageDraft(Fold, Scale).Picture("book-leaf-right", middle, 330).Picture("page0", middle, 324, 294 / PictureWidth)
                .Text([book.Title], middle, 136, new(392, 90), TitleSize(book.Title, 392), "Center"),
        ];
        foreach (var (i, page) in book.Pages.Index())
        {
            pages.Add(new PageDraft(left, Scale).Picture("book-leaf-left", 414, 330).Picture($"page{i + 1}", 408, 290, 384 / PictureWidth));
            pages.Add(new PageDraft(Fold, Scale).Picture("book-leaf-right", middle, 330).Text(page.Lines, 882, 286, box, size));
        }
        Fill(bundle, new() { BookName = book.Title, DoubleSided = true, PageNumberColor = NumberColor }, pages, book);
    }

    /// <summary>Fills a book with pages that are bound at their left edge and hold picture and text.</summary>
    static void FillSingleSided(ContentBundle bundle, BookText book)
    {
        const float middle = 661;
        var box = new Vector2(390, 344);
        var size = SizeOf(book, box);
        List<PageDraft> pages =
        [
            new PageDraft(Binding, Scale).Picture("book-front", middle, 332).Picture("page0", middle, 324, 294 / PictureWidth)
                .Text([book.Title], middle, 130, new(800, 90), TitleSize(book.Title, 800), "Center", "#FFFFFF", lit: "#4F33BF"),
        ];
        foreach (var (i, page) in book.Pages.Index())
            pages.Add(new PageDraft(Binding, Scale).Picture("book-leaf-wide", 651, 328)
                .Picture($"page{i + 1}", 440, 290, 384 / PictureWidth)
                .Text(page.Lines, 870, 286, box, size));
        Fill(bundle, new() { BookName = book.Title, PageNumberColor = NumberColor }, pages, book);
    }

    static T[] GlossaryOf<T>(string id, int number, string shelf) where T : GlossaryWordData, new()
    {
        var comic = shelf == Comics ? ComicText.Of(id) : null;
        var book = comic == null ? BookText.Of(id) : null;
        var texts = comic?.Panels.Select(panel => panel.Text) ?? book!.Pages.Select(page => string.Join('\n', page.Lines));
        var words = comic?.Glossary ?? book!.Glossary;
        var first = words.Min(word => PageOf(id, word, texts));
        return [.. words.Select((word, i) =>
        {
            var row = RowOf(id, word.Word);
            return new T
            {
                BookShelf = shelf, BookNumber = number.ToString(), BookTitle = comic?.Title ?? book!.Title, QuestionNumber = i + 1,
                // a comic has no cover, and a storybook two sides for each page and a blank one before its cover
                GlossaryInstructionPage = (shelf == Comics ? first : shelf == Storybooks ? 2 * first + 3 : first + 1).ToString(),
                GlossaryWordAsAppearsInText = [.. FormsOf(id, word.Word)], GlossaryBaseWord = word.Word,
                GlossarySyllableDivision = row["Syllables"], GlossaryPartOfSpeech = row["Part of speech"],
                GlossaryWordExplanation = word.Definition, GlossaryContextSentence = word.Sentence, GlossaryAltText = row["Shows"],
            };
        })];
    }

    /// <summary>The page of a book, or panel of a comic, on which a word of the glossary comes first, from 0.</summary>
    internal static int PageOf(string id, BookWord word, IEnumerable<string> pages)
    {
        var forms = FormsOf(id, word.Word);
        var first = pages.ToList().FindIndex(page => forms.Any(form => page.WordOccurrenceCount(form) > 0));
        return first >= 0 ? first : throw new RecipeException($"'{id}' doesn't have '{word.Word}' on any page.");
    }

    /// <summary>The page on which a word is seen, from 1: the one that the table names, or else where it comes first.</summary>
    internal static int SeenOn(string id, BookWord word, IEnumerable<string> pages) =>
        int.TryParse(RowOf(id, word.Word)["Page"], CultureInfo.InvariantCulture, out var page) ? page : 1 + PageOf(id, word, pages);

    static void Fill(ContentBundle bundle, LotBPOCO document, List<PageDraft> pages, BookText book)
    {
        for (var page = 0; page <= book.Pages.Length; page++) bundle.AddPicture($"page{page}", book.PictureOf(page), Corner);
        var texts = book.Pages.Select(page => string.Join('\n', page.Lines));
        Fill(bundle, document, pages, book.Id, book.Glossary, book.Language,
            word => book.PictureOf(SeenOn(book.Id, word, texts)));
    }

    /// <param name="pictureOf">The illustration of a word.</param>
    internal static void Fill(ContentBundle bundle, LotBPOCO document, List<PageDraft> pages, string id, BookWord[] glossary,
        SpokenLanguage language, Func<BookWord, string> pictureOf)
    {
        document.Pages = [.. pages.Select(page => page.Elements)];
        bundle.AddText("bookdata", JsonRecord.Write(document));
        bundle.AddLines(pages.Select(page => page.Lines), language, first: 0);
        bundle.AddWords(pages.SelectMany(page => page.Lines).SelectMany(lines => lines), language, BookFactory.ClipOfWord);
        foreach (var (i, word) in glossary.Index())
        {
            var number = i + 1;
            foreach (var (form, text) in FormsOf(id, word.Word).Index())
                bundle.AddVoice($"GlossaryWordAsItAppearsInTextAudio{number}_{form + 1}", text, language);
            bundle.AddVoice("GlossaryWordExplanationAudio" + number, word.Definition, language);
            bundle.AddVoice("GlossaryContextSentenceAudio" + number, word.Sentence, language);
            bundle.AddPicture("GlossaryPicture" + number, pictureOf(word), Corner);
        }
    }

    internal static TableRow RowOf(string id, string word) => Table.Of("glossary")
        .FirstOrDefault(row => row["Book"] == id && row["Word"] == word)
        ?? throw new RecipeException($"The table of the glossary lacks '{word}' of '{id}'.");

    static string[] FormsOf(string id, string word) => RowOf(id, word)["Forms"] is { Length: > 0 } forms ? forms.Split('|') : [word];

    /// <summary>The largest size of letters at which each page fits.</summary>
    static float SizeOf(BookText book, Vector2 box) =>
        book.Pages.Min(page => Fit(string.Join('\n', page.Lines), box, LargestText, LineHeight));

    static float TitleSize(string title, float width) => Fit(title, new(width, 90), 54, LineHeight);

    static float Fit(string text, Vector2 box, float most, float lineHeight) => new Label(text)
    {
        AutoSize = true, MinSize = 1, MaxSize = most / Stage.PixelsPerFontSize, BoxSize = box / Stage.PixelsPerUnit,
        Alignment = TextAlignment.TopLeft, LineSpacing = lineHeight / FontFace.Reading.LineHeight,
    }.Size * Stage.PixelsPerFontSize;
}
