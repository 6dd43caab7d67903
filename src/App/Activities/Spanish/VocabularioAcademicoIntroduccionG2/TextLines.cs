using System.Text.RegularExpressions;

namespace NV.Activities.VocabularioAcademicoIntroduccionG2;

/// <summary>Takes a text apart, so that each line has one of its gaps, and can be an answer.</summary>
public partial class TextLines : Component
{
    public string[] Of(string text) => [.. Line.Matches(Gaps.Open(text)).Select(line => line.Value.Trim())];

    /// <summary>
    /// Finds a part of the text with one gap. It ends with the line or the sentence of the gap, or else right after that.
    /// </summary>
    [GeneratedRegex(@"[^…]*…(?:[^…]*$|[^….!?\n]*[.!?\n]+|)")]
    private static partial Regex Line { get; }
}
