namespace NV.Baker;

/// <summary>
/// A passage as it was written, with what can be asked about it: <c>PassageText.Of("en-g45-02")</c>. Its picture has the same name.
/// </summary>
/// <param name="Text">A new line begins a paragraph.</param>
/// <param name="Events">In their right order.</param>
sealed record PassageText(string Title, string Text, PassageQuestion[] Questions, SignalWord[] SignalWords, string[] Events)
{
    public string Id { get; private init; } = "";

    internal static string Folder { get; } = Path.Combine(Stage.Folder, "..", "Passages");

    public static PassageText Of(string id) => BookText.Read<PassageText>(id, Folder) with { Id = id };
}

/// <param name="Type">"literal" if the answer stands in the text, else "inferential".</param>
/// <param name="Proof">The sentence that shows the answer.</param>
sealed record PassageQuestion(string Type, string Question, string Right, string[] Wrong, string Proof);

/// <param name="Shows">"cause", "order", "contrast", "example", "addition", "condition" or "comparison".</param>
sealed record SignalWord(string Word, string Shows);
