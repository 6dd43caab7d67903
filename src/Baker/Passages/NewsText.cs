namespace NV.Baker;

/// <summary>A news article as it was written: <c>NewsText.Of("en-news-01")</c>. Its picture has the same name.</summary>
sealed record NewsText(string Title, string Place, string Date, NewsSection[] Sections, string Caption = "")
{
    /// <summary>For which grades each of the four articles is, in both languages: the first is the easiest, the last the hardest.</summary>
    public static readonly string[] Grades = ["3-4", "3-5", "3-5", "4-5"];

    public string Id { get; private init; } = "";

    /// <summary>The text of all sections, with an empty line between paragraphs.</summary>
    public string Text => string.Join("\n\n", Sections.Select(section => $"<b>{section.Heading}</b>\n\n{section.Text}"));

    /// <summary>The headings and texts, as they are read aloud one after another.</summary>
    public IEnumerable<string> Paragraphs => Sections.SelectMany(section => new[] { section.Heading, section.Text });

    /// <summary>The questions about it in the table of the news.</summary>
    public IEnumerable<TableRow> Questions => Table.Of("news").Where(row => row["article"] == Id);

    public static NewsText Of(string id) => BookText.Read<NewsText>(id, PassageText.Folder) with { Id = id };
}

sealed record NewsSection(string Heading, string Text);
