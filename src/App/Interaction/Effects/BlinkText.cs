namespace NV.Effects;

/// <summary>Lets a part of a text blink between two colours for as long as it is on. In the end it has the normal one.</summary>
public abstract class BlinkText : Component
{
    internal float _interval = 0.3f;
    public Color HighlightColor = Color.White, NormalColor = Color.White;

    SmartText? _smartText;
    float _time;
    bool _blinkOn;

    protected SmartText? Label => _smartText.Live ?? (_smartText = Get<SmartText>());

    protected abstract void Show(SmartText label, Color color);

    /// <param name="useDefaultColors">Those of the label count, whatever others are given.</param>
    protected void SetColors(bool useDefaultColors, Color highlightColor, Color normalColor) => (HighlightColor, NormalColor) =
        useDefaultColors && Label is { } label ? (label.HighlightColor, label.FontColor) : (highlightColor, normalColor);

    protected override void SwitchedOn() => _time = 0;

    protected override void Update()
    {
        if ((_time += Clock.Delta) < _interval) return;
        _time = 0;
        if (Label is { } label) Show(label, _blinkOn ? HighlightColor : NormalColor);
        _blinkOn = !_blinkOn;
    }

    protected override void SwitchedOff()
    {
        if (Label is { } label) Show(label, NormalColor);
    }
}
