namespace NV.Common;

/// <summary>What a label shows of its text.</summary>
public static partial class Extensions
{
    /// <summary>The layout of the text as it is now, also on a hidden label.</summary>
    public static TextLayout GetForcedTextInfo(this Label label) => label.Layout;

    /// <summary>Whether a character can be seen. Spaces can't, nor can characters beyond a limit or on another page.</summary>
    public static bool IsCharacterVisible(this Label label, int character) =>
        character >= 0 && character < label.Layout.Characters.Length && label.Layout.Characters[character].IsVisible;

    /// <summary>The first visible character of a word, or −1.</summary>
    public static int GetFirstVisibleCharacterIndex(this Label label, TextWord word)
    {
        for (var i = word.First; i < word.First + word.Count; i++)
            if (label.IsCharacterVisible(i)) return i;
        return -1;
    }

    public static int GetLastVisibleCharacterIndex(this Label label, TextWord word)
    {
        for (var i = word.First + word.Count - 1; i >= word.First; i--)
            if (label.IsCharacterVisible(i)) return i;
        return -1;
    }

    /// <summary>The width of the visible part of a word and the height of its line, in the world; zero if all of it is hidden.</summary>
    /// <param name="center">The middle of the visible part.</param>
    public static Vector2 CalculateWordVisibleBounds(this Label label, TextWord word, out Vector2 center)
    {
        int first = label.GetFirstVisibleCharacterIndex(word), last = label.GetLastVisibleCharacterIndex(word);
        center = default;
        if (first < 0) return default;
        var characters = label.Layout.Characters;
        Vector3 from = label.Object.ToWorld(characters[first].BottomLeft), to = label.Object.ToWorld(characters[last].TopRight);
        center = new((from.X + to.X) / 2, (from.Y + to.Y) / 2);
        return new(to.X - from.X, label.Layout.Lines[characters[first].Line].Box.Height * label.Object.Scale.Y);
    }
}
