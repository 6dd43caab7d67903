using System.Text.RegularExpressions;

namespace NV.Activities.VocabularioAcademicoIntroduccionG2;

/// <summary>Takes a text apart, so that each line has one of its gaps, and can be an answer.</summary>
public partial class TextLines : Component
{
    public string[] Of(string text) => [.. Line.Matches(Gaps.Open(text)).Select(line => line.Value.Trim())];

    /// <summary>Finds the end of a line: that of the line or the sentence of its gap, or else right behind that.</summary>
    [GeneratedRegex(@"[^…]*…(?:[^…]*$|[^….!?\n]*[.!?\n]+|)")]
    private static partial Regex Line { get; }
}
