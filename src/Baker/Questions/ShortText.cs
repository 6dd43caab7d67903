namespace NV.Baker;

/// <summary>A text to be heard or read at one go, with a question that it answers.</summary>
/// <param name="Answers">The right one first.</param>
/// <param name="Proof">The words of the text that answer the question.</param>
/// <param name="Solutions">Two that help with the problem, if there is one, and one that doesn't.</param>
public sealed record ShortText(string Grade, string Title, string Text, string Question, string[] Answers, string Proof, string MainIdea,
    string Problem, string[] Solutions)
{
    static readonly Lazy<IReadOnlyList<ShortText>> _english = new(() => [.. Table.Of("en-short-texts").Select(Read)]);

    public static IReadOnlyList<ShortText> InEnglish => _english.Value;

    /// <summary>Words with a picture that mostly mean something else, or tell nothing.</summary>
    static readonly string[] _unseen =
        ["can", "baby", "ring", "orange", "one", "two", "three", "four", "five", "six", "seven", "eight", "nine", "ten"];

    /// <summary>A thing of it that has a picture, and is no answer: of the title, if there is one; else "".</summary>
    public string Seen => TextLayout.WordPattern.Matches($"{Title} {Text}").Select(word => word.Value.ToLowerInvariant())
        .SelectMany(word => new[] { word, word.TrimEnd('s') }).FirstOrDefault(word => !_unseen.Contains(word)
            && Words.Picture(word, SpokenLanguage.English) != null && Illustrations.Find("words/en-" + word) == null // those fill a card
            && !Answers.Any(answer => answer.Contains(word, StringComparison.OrdinalIgnoreCase))) ?? "";

    static ShortText Read(TableRow row) => new(row["grade"], row["title"], row["text"], row["question"],
        [row["right"], row["wrong_1"], row["wrong_2"],
        row["wrong_3"]], row["proof"], row["main_idea"], row["problem"], [row["solution"], row["solution_2"], row["wrong_solution"]]);
}
