using SkiaSharp;

namespace NV.Engine;

/// <summary>Draws selection and caret of a text field, behind its text.</summary>
sealed class TextMarks : Visual
{
    internal TextField _field = null!;

    (int From, int To, bool IsCaretSeen, Vector2 Place) _last;
    long _version;

    public override Rect Extent => _field is { IsFocused: true } ? Object.Rectangle?.Rect ?? default : default;

    protected internal override void Describe(ref DrawItem item)
    {
        var place = _field.Label.Object.LocalPosition;
        var now = (_field.Anchor, _field.Caret, _field.IsCaretSeen, new Vector2(place.X, place.Y));
        if (now != _last) _version++;
        _last = now;
        item.Content = _field.Layout;
        item.Version = _version;
    }

    protected internal override void Paint(SKCanvas canvas, in DrawItem item)
    {
        using var paint = new SKPaint { IsAntialias = true, ColorF = _field._selectionColor };
        canvas.Translate(_last.Place.X, _last.Place.Y);
        foreach (var box in _field.SelectionBoxes()) canvas.DrawRect(Pixels.Of(box), paint);
        if (!_last.IsCaretSeen) return;
        paint.ColorF = _field._caretColor;
        canvas.DrawRoundRect(Pixels.Of(_field.CaretBox), 1.5f, 1.5f, paint);
    }
}
