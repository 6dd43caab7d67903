namespace NV.Cloud;

/// <summary>A text with several values in it, such as "3,0,7,1,2|2|1". Two machines may each change another value.</summary>
static class PartedText
{
    /// <summary>The places of values that differ. A missing value counts as "0".</summary>
    public static IEnumerable<int> Changes(string? old, string? now)
    {
        var after = Split(now);
        return Enumerable.Range(0, after.Length).Where(part => after[part] != PartOf(old, part));
    }

    /// <summary>One value of a text; a missing one counts as "0".</summary>
    public static string PartOf(string? text, int part) => Split(text).ElementAtOrDefault(part) ?? "0";

    /// <summary>
    /// The text with one value taken from another text. If the two have different numbers of values, all of the other text. In an empty
    /// text, the other values are "0".
    /// </summary>
    public static string With(string? text, string other, int part)
    {
        string[] others = Split(other), parts = text is { Length: > 0 } ? Split(text) : [.. others.Select(static _ => "0")];
        if (parts.Length != others.Length) return other;
        parts[part] = others[part];
        var separators = other.Where(IsSeparator).Append(' ').ToArray();
        return string.Concat(parts.Select((value, i) => value + separators[i])).TrimEnd();
    }

    static string[] Split(string? text) => text is { Length: > 0 } ? text.Split(',', '|') : [];
    static bool IsSeparator(char letter) => letter is ',' or '|';
}
