namespace NV.Input;

/// <summary>Gives a text another font size while it is dragged.</summary>
public class ScaleFontDuringDrag : Component
{
    internal float _fontSizeDuringDrag, _tweenDuration = 0.3f;

    Label? _text;
    (float Size, bool IsAutomatic)? _before;
    Tween? _change;

    public void ResetFont()
    {
        if (_before is var (size, isAutomatic)) (_text!.Size, _text.AutoSize) = (size, isAutomatic);
        ResetInternals();
    }

    /// <summary>Forgets the size before the drag, so that the present one stays.</summary>
    public void ResetInternals()
    {
        _change?.Stop();
        _before = null;
    }

    protected override void Created() => _text = Get<Label>();

    protected override void SwitchedOn()
    {
        Get<Clickable>()?.DragStart += OnDragStart;
        Get<Clickable>()?.DragEnd += OnDragEnd;
    }

    protected override void SwitchedOff()
    {
        ResetFont();
        Get<Clickable>()?.DragStart -= OnDragStart;
        Get<Clickable>()?.DragEnd -= OnDragEnd;
    }

    void OnDragStart(object? sender, PointerEventArgs e)
    {
        if (_text == null) return;
        ResetFont();
        _before = (_text.Size, _text.AutoSize);
        (_text.Size, _text.AutoSize) = (_text.Size, false);
        _change = Tween.Value(_text, static text => text.Size, static (text, size) => text.Size = size, _fontSizeDuringDrag, _tweenDuration)
            .Ease(Ease.Linear);
    }

    void OnDragEnd(object? sender, PointerEventArgs e) => ResetFont();
}
