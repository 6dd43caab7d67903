using System.Globalization;

namespace NV.Baker;

/// <summary>The first and the last grade that something is for, kindergarten being 0: "K", "1-2", "6-8".</summary>
readonly record struct SchoolGrades(int First, int Last)
{
    public static readonly SchoolGrades All = new(0, 12);

    /// <summary>Columns whose texts are as hard as their row. Others, such as wrong answers, may be easier.</summary>
    static readonly string[] _telling = ["word", "other", "sentence", "other_sentence", "gap_sentence", "meaning", "text", "title",
        "prompt", "says", "situation", "question", "paragraph_1", "paragraph_2", "en", "es"];

    static readonly string[] _graded = ["en-vocabulary", "es-vocabulary", "en-grammar", "es-grammar", "en-short-texts", "es-short-texts",
        "en-clues", "en-talk", "en-textbook", "es-textbook", "en-comic-talk", "es-comic-talk"];

    static readonly Lazy<Dictionary<string, SchoolGrades>> _known = new(FindKnown);

    public static SchoolGrades Parse(string text)
    {
        var grades = text.Split('-').Select(grade =>
            grade == "K" ? 0 : int.TryParse(grade, CultureInfo.InvariantCulture, out var number) ? number : -1).ToList();
        return grades.Count <= 2 && grades[0] >= 0 && grades[^1] >= grades[0] && grades[^1] <= All.Last
            ? new(grades[0], grades[^1])
            : throw new RecipeException($"'{text}' are no grades, such as \"K\" or \"3-5\".");
    }

    /// <summary>The nearest grades among those that something larger is for.</summary>
    public SchoolGrades Within(SchoolGrades all) =>
        new(Math.Clamp(First, all.First, all.Last), Math.Clamp(Last, all.First, all.Last));

    /// <summary>The grades in which students learn what a question asks, as far as the tables know: its hardest text says so.</summary>
    public static SchoolGrades? Of(IEnumerable<string> texts)
    {
        SchoolGrades? hardest = null;
        foreach (var text in texts)
            if (_known.Value.TryGetValue(Plain(text), out var grades) && !(grades.First <= hardest?.First)) hardest = grades;
        return hardest;
    }

    static Dictionary<string, SchoolGrades> FindKnown()
    {
        Dictionary<string, SchoolGrades> known = [];
        foreach (var table in _graded.Select(Table.Of))
            foreach (var column in _telling.Intersect(table.Columns))
                foreach (var row in table)
                    if (row["grade"] != "") Add(row[column], Parse(row["grade"]));
        foreach (var passage in Table.Of("passages"))
            foreach (var text in (string[])[passage["title"], Passages.TextOf(passage["id"])]) Add(text, OfPassage(passage["id"]));
        foreach (var question in Table.Of("passage-questions"))
            foreach (var text in (string[])[question["question"], question["proof"]]) Add(text, OfPassage(question["id"]));
        foreach (var file in Directory.GetFiles(BookText.Folder, "*-book-*.json"))
            if (BookText.Of(Path.GetFileNameWithoutExtension(file)) is var book)
                foreach (var text in book.Glossary.Select(word => word.Definition).Concat(book.Asked.Select(asked => asked.Question))
                    .Append(book.Title)) Add(text, Parse(book.Grades));
        return known;

        void Add(string text, SchoolGrades grades)
        {
            if (Plain(text) is not "" and var plain && !(known.GetValueOrDefault(plain, All with { First = 13 }).First <= grades.First))
                known[plain] = grades;
        }
    }

    /// <param name="id">"en-g45-01" is for grades 4 and 5, "en-g612-01" for 6 to 12.</param>
    static SchoolGrades OfPassage(string id) => Parse($"{id[4]}-{id[5..^3]}");

    static string Plain(string text)
    {
        text = SmartText.StripTags(text).Trim().ToLowerInvariant().Replace("___", "…", StringComparison.Ordinal);
        return text.Split(' ', 2) is ["el" or "la" or "los" or "las", var noun] ? noun : text;
    }
}
