namespace NV.Effects;

/// <summary>Lets some characters blink, as they are laid out.</summary>
public class BlinkSubstring : BlinkText
{
    public new int Start;
    public int Length;

    /// <summary>Sets up which characters blink, and begins at once.</summary>
    public void Setup(int start, int length, bool useDefaultColors, Color highlightColor, Color normalColor)
    {
        SetColors(useDefaultColors, highlightColor, normalColor);
        (Start, Length, IsOn) = (start, length, true);
    }

    protected override void Show(SmartText label, Color color) => label.HighlightSubstring(Start, Length, color, false);
}
