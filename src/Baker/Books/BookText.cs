using System.Collections.Concurrent;
using System.Text.Json;

namespace NV.Baker;

/// <summary>
/// A book as it was written, from <c>Books/Texts</c>: <c>BookText.Of("en-book-01")</c>. Its pictures are the illustrations
/// <c>en-book-01/cover</c>, <c>en-book-01/page-1</c> and so on.
/// </summary>
/// <param name="Grades">For whom it is: "K", "1-2".</param>
/// <param name="SightWords">Those that no earlier book has.</param>
/// <param name="Blend">A word of the book in its sounds or syllables.</param>
sealed record BookText(string Title, string Grades, string[] Patterns, string[] SightWords, string[] Blend, BookPage[] Pages,
    BookWord[] Glossary, BookQuestions Questions)
{
    static readonly ConcurrentDictionary<string, BookText> _all = new();

    static readonly JsonSerializerOptions _options = new() { PropertyNamingPolicy = JsonNamingPolicy.CamelCase };

    /// <summary>The name of the file that the book stands in.</summary>
    public string Id { get; private init; } = "";

    public SpokenLanguage Language => SpokenLanguages.Of(Id);

    public static BookText Of(string id) => _all.GetOrAdd(id, static id => Read<BookText>(id) with { Id = id });

    internal static string Folder { get; } = Path.Combine(Stage.Folder, "..", "Books", "Texts");

    internal static T Read<T>(string id, string? folder = null) =>
        JsonSerializer.Deserialize<T>(File.ReadAllBytes(Path.Combine(folder ?? Folder, id + ".json")), _options)!;

    /// <summary>All questions about it but <see cref="BookQuestions.More"/>.</summary>
    public IEnumerable<BookQuestion> Asked => [.. Questions.Start, .. Questions.Middle, .. Questions.End];

    /// <summary>Each question whose answer stands on a page, with the text of that page.</summary>
    public IEnumerable<(string Question, string Page)> Answers =>
        Asked.Where(asked => asked.AnswerOnPage > 0).Select(asked => (asked.Question, PageOf(asked)));

    public string PageOf(BookQuestion question) => Pages[question.AnswerOnPage - 1].Text;

    public string PictureOf(int page) => page == 0 ? $"{Id}/cover" : $"{Id}/page-{page}";
}

/// <param name="Find">A word that stands on the page once.</param>
sealed record BookPage(string[] Lines, string Find)
{
    /// <summary>The whole page, in which what somebody says stands apart.</summary>
    public string Text => Lines.InParagraphs();
}

/// <param name="Word">As it stands in the text.</param>
/// <param name="Sentence">Shows how it is used.</param>
/// <param name="Spanish">For those who learn English.</param>
sealed record BookWord(string Word, string Definition, string Sentence, string? Spanish = null);

/// <summary>What can be asked before, while and after reading.</summary>
sealed record BookQuestions(BookQuestion[] Start, BookQuestion[] Middle, BookQuestion[] End)
{
    /// <summary>What else can be asked once all of it is read; so no <see cref="BookQuestion.AskedAfterPage"/> is given.</summary>
    public BookQuestion[] More { get; init; } = [];
}

/// <param name="AnswerOnPage">0 is the cover.</param>
sealed record BookQuestion(string Question, string Right, string[] Wrong, int AskedAfterPage, int AnswerOnPage);
