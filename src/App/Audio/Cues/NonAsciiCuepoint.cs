namespace NV.Common;

/// <summary>Sound editors write marks in plain letters; these codes stand for the others.</summary>
public static class NonAsciiCuepoint
{
    static readonly (string Letter, string Code)[] _codes = [("ñ", "n~"), ("á", "a`"), ("é", "e`"), ("í", "i`"), ("ó", "o`"), ("ú", "u`"),
        ("ü", "u~")];

    public static string ReplaceAccentedEquivalent(string text)
    {
        foreach (var (letter, code) in _codes) text = text.Replace(code, letter);
        return text;
    }
}
