using System.Globalization;

namespace NV.Baker;

/// <summary>A page of a textbook with all that has a name there; its contents and glossary name others, too.</summary>
/// <param name="Others">What else its book has, in the order of the pages.</param>
sealed record TextbookSection(TableRow Row, string Picture, TextbookSection[] Others)
{
    const int Words = 3;

    /// <summary>The title of English textbooks.</summary>
    public const string Book = "Our Wide World";

    /// <summary>The words of English glossaries for those who know Spanish better.</summary>
    static readonly Dictionary<string, string> _inSpanish = new()
    {
        ["breeze"] = "brisa", ["dough"] = "masa", ["canyon"] = "cañón", ["canal"] = "canal", ["axis"] = "eje", ["barter"] = "trocar",
    };

    /// <summary>Sections of English textbooks, by dataset.</summary>
    public static readonly TextbookSection[] English = Read("en", row => row["grade"] is "3" or "4" or "5");

    public static readonly TextbookSection[] Spanish = Read("es", _ => true);

    public string Title => Row["title"];
    public string Number => Row["page_number"];
    public string BoldWord => Row["bold_word"];

    /// <summary>Some sections of the book with this one among them, by page.</summary>
    public IEnumerable<TextbookSection> Contents(int count) => Around(count).OrderBy(section => int.Parse(section.Number,
        CultureInfo.InvariantCulture));

    /// <summary>The words of the glossary around this one, by alphabet.</summary>
    public IEnumerable<TextbookSection> Glossary => Around(Words).OrderBy(section => section.BoldWord, StringComparer.Ordinal);

    /// <summary>The clips that a script finds by their names: "glossaryword1" and so on.</summary>
    public static IEnumerable<AudioClip> Clips(string name) => Enumerable.Range(1, Words).Select(i => (AudioClip)$"{name}{i}");

    /// <summary>Questions for scripts that bring theirs themselves: a dataset for each section, and what is said of all.</summary>
    public static Questionnaire Datasets() => Questionnaire.OfRecords(English.Select(section => new { section.Title }))
        .For([.. English.Select(section => section.Row["grade"])])
        .With(English.SelectMany(section => (string[])[section.Title, section.BoldWord, section.Row["heading_1"]]));

    /// <summary>What the clips say in this section's dataset.</summary>
    public ContentBundle Voices(int dataset)
    {
        var voices = new ContentBundle($"{dataset}");
        voices.AddVoice("textbooktitle", Book, SpokenLanguage.English);
        voices.AddVoice("sectiontitle", Title, SpokenLanguage.English);
        foreach (var (i, entry) in Glossary.Index())
        {
            voices.AddVoice($"glossaryword{i + 1}", entry.BoldWord, SpokenLanguage.English);
            voices.AddVoice($"glossarydef{i + 1}", entry.Row["meaning"], SpokenLanguage.English);
            voices.AddVoice($"glossaryl1word{i + 1}", _inSpanish[entry.BoldWord], SpokenLanguage.Spanish);
        }
        return voices;
    }

    IEnumerable<TextbookSection> Around(int count)
    {
        var own = Array.FindIndex(Others, section => section.Row == Row);
        return Enumerable.Range(0, count).Select(i => Others[(own + i) % Others.Length]);
    }

    static TextbookSection[] Read(string language, Func<TableRow, bool> isMeant)
    {
        var rows = Table.Of(language + "-textbook").Where(isMeant).ToList();
        var all = new TextbookSection[rows.Count];
        foreach (var (i, row) in rows.Index()) all[i] = new(row, $"{language}-textbook-0{i + 1}", all);
        return all;
    }
}
