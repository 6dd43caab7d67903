namespace NV.Baker;

/// <summary>A text to be heard or read at one go, with a question that it answers.</summary>
/// <param name="Answers">The right one first.</param>
/// <param name="Proof">The words of the text that answer the question.</param>
/// <param name="Solutions">Two that help with the problem, if there is one, and one that doesn't.</param>
public sealed record ShortText(string Grade, string Title, string Text, string Question, string[] Answers, string Proof, string MainIdea,
    string Problem, string[] Solutions) : IFromTable
{
    static readonly Lazy<IReadOnlyList<ShortText>> _english = new(() => [.. Table.Of("en-short-texts").Select(Read)]);

    public static IReadOnlyList<ShortText> InEnglish => _english.Value;

    internal TableRow Row { get; private init; } = null!;
    public int Addition => Row.Addition;

    /// <summary>The words whose pictures show what it is about, the best one first.</summary>
    public string[] Pictures { get; init; } = [];

    /// <summary>The first of the pictures that no answer gives away; "" if there is none.</summary>
    public string Seen => Array.Find(Pictures, word => !Answers.Any(answer => answer.Contains(word, StringComparison.OrdinalIgnoreCase)))
        ?? "";

    static ShortText Read(TableRow row) => new(row["grade"], row["title"], row["text"], row["question"],
        [row["right"], row["wrong_1"], row["wrong_2"],
        row["wrong_3"]], row["proof"], row["main_idea"], row["problem"], [row["solution"], row["solution_2"], row["wrong_solution"]])
        { Row = row, Pictures = row["picture"].Split('|', StringSplitOptions.RemoveEmptyEntries) };
}
