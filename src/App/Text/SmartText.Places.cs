namespace NV.Common;

/// <summary>Finds where words and letters stand. Occurrences count from 0, without regard to case.</summary>
public partial class SmartText
{
    public bool HasWord(string word) => word != "" && Text.IndexOfWordOccurrence(word) >= 0;

    /// <summary>The first character of a word, or of a part of one in letter mode; an empty record when it does not occur.</summary>
    public TextCharacter FirstLetter_CharInfo(string word, int occurance) => CharacterAt(Find(word, occurance, _returnClickedLetter));

    public TextCharacter FirstLetter_CharInfoSubstring(string substring, int occurance) =>
        CharacterAt(Find(substring, occurance, isPart: true));

    public Vector3 WordFirstLetter_MiddleClickPoint(string word, int occurance) => CenterOfCharacter(FirstLetter_CharInfo(word, occurance));

    public Vector3 SubStringFirstLetter_MiddleClickPoint(string subString, int occurrence) =>
        CenterOfCharacter(FirstLetter_CharInfoSubstring(subString, occurrence));

    /// <summary>The middle of each letter of a word; null when it does not occur.</summary>
    public Vector3[]? GetWordPoints(string word, int occurrence)
    {
        var layout = TextComponent.Layout;
        if (WordsIn(layout.Text, word).Skip(occurrence).Cast<Range?>().FirstOrDefault() is not { } found) return null;
        return [.. layout.Characters[layout.CharacterOfText(found.Start.Value)..layout.CharacterOfText(found.End.Value)]
            .Select(CenterOfCharacter)];
    }

    /// <summary>Where the middle of a character is, in the world.</summary>
    public Vector3 CenterOfCharacter(TextCharacter charInfo) => Object.ToWorld(new(charInfo.Box.Center, 0));

    /// <summary>The box around what is drawn of a character, in the world.</summary>
    public Rect CharacterRect(TextCharacter charInfo) => RectOf(charInfo.Box);

    public Rect CreateRectFromCharInfo(int start, int length) => RectOf(TextComponent.Layout.BoxOf(start, length));

    /// <summary>The box around a word, in the world; empty when it does not occur.</summary>
    public Rect WordRect(string word, int occurrence) => RectOf(word, occurrence, isPart: false);

    public Rect SubstringRect(string substring, int occurrence) => RectOf(substring, occurrence, isPart: true);

    /// <summary>The box around one of the words from a place in the text on; null when it does not occur.</summary>
    public Rect? WordRectFrom(string word, int occurrence, int startIndex)
    {
        var layout = TextComponent.Layout;
        if (WordsIn(layout.Text, word, startIndex).Skip(occurrence).Cast<Range?>().FirstOrDefault() is not { } found) return null;
        var first = layout.CharacterOfText(found.Start.Value);
        return CreateRectFromCharInfo(first, layout.CharacterOfText(found.End.Value) - first);
    }

    public static bool IsColliderOverText(Collider theCollider, IEnumerable<Vector3> points) =>
        points.Any(point => theCollider.Contains(new(point.X, point.Y)));

    /// <summary>The label that holds an occurrence counted over several of them, and its number there; null when there are fewer.</summary>
    public static SmartText? GetGlobalSmartTextIndex(string word, int occurrence, IEnumerable<SmartText> pageSmartTexts,
        out int localOccurrence)
    {
        localOccurrence = occurrence;
        if (occurrence < 0) return null;
        foreach (var label in pageSmartTexts)
        {
            var count = label.Text.WordOccurrenceCount(word);
            if (localOccurrence < count) return label;
            localOccurrence -= count;
        }
        return null;
    }

    /// <summary>Where a word, or a part of one, begins in the text; −1 if it doesn't occur.</summary>
    int Find(string word, int occurrence, bool isPart) => occurrence < 0 || string.IsNullOrEmpty(word) ? -1
        : isPart ? Text.IndexOfSubstringOccurrence(word, occurrence) : Text.IndexOfWordOccurrence(word, occurrence);

    TextCharacter CharacterAt(int text)
    {
        var layout = TextComponent.Layout;
        return text < 0 ? default : layout.Characters[layout.CharacterOfText(text)];
    }

    Rect RectOf(string word, int occurrence, bool isPart)
    {
        var layout = TextComponent.Layout;
        var found = (isPart ? PartsIn(layout.Text, word) : WordsIn(layout.Text, word)).Skip(Math.Max(0, occurrence)).Cast<Range?>()
            .FirstOrDefault();
        if (found is not { } place || occurrence < 0)
        {
            Log.Warning($"'{word}'({occurrence}) not found in text '{Text}'");
            return default;
        }
        var first = layout.CharacterOfText(place.Start.Value);
        return CreateRectFromCharInfo(first, layout.CharacterOfText(place.End.Value) - first);
    }

    Rect RectOf(Rect box)
    {
        Vector3 a = Object.ToWorld(new(box.Left, box.Bottom, 0)), b = Object.ToWorld(new(box.Right, box.Top, 0));
        return Rect.FromEdges(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y), Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));
    }
}
