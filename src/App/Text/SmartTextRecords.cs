namespace NV.Common;

/// <summary>What colours a word: its letters, or a box behind them. The tag is named like it.</summary>
public enum HighlightType { Color, Mark }

/// <summary>One occurrence of a word, from 0.</summary>
public readonly record struct TargetWord(string Word, int Instance);

/// <summary>A word, the id of a link or a letter that was selected.</summary>
public class WordInstanceArgs : EventArgs
{
    public string Word = "";

    /// <summary>How often it occurs before this one.</summary>
    public int Instance;

    /// <summary>The character it begins with, as laid out.</summary>
    public int Index;
}

public class TextChangedArgs : EventArgs
{
    /// <summary>The new text, with tags.</summary>
    public string NewText = "";
}
