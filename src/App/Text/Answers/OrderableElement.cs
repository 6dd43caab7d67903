using System.Globalization;
using NV.Input;

namespace NV.Engine;

/// <summary>A line of an <see cref="OrderableList"/>.</summary>
public class OrderableElement : Component
{
    internal Image _bgImage = null!;
    internal SceneObject _checkMark = null!, _xMark = null!;
    internal SmartText _text = null!;

    /// <summary>Shows its right place, counted from 1.</summary>
    internal Label _orderHint = null!;

    /// <summary>How much room is above and below the text, together.</summary>
    internal float _margin;

    public Clickable Clickable => Get<Clickable>()!;
    public Color BgColor { set => _bgImage.Color = value; }
    public string Text { get => _text.Text; set => _text.SetText(value, raiseEvent: true); }

    /// <summary>The least at which all of its text fits.</summary>
    internal float Height => Math.Max(Object.Rectangle!.Size.Y, _text.TextComponent.PreferredSize.Y + _margin);

    public void SetCorrect(bool correct) => Show(correct ? _checkMark : _xMark);
    public void HideMark() => Show(null);
    public void ShowHint() => Show(_orderHint.Object);
    public void SetHintNumber(int number) => _orderHint.Text = number.ToString(CultureInfo.InvariantCulture);

    void Show(SceneObject? mark)
    {
        foreach (var known in (SceneObject[])[_checkMark, _xMark, _orderHint.Object]) known.IsActive = known == mark;
    }
}
