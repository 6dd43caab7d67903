using NV.Input;

namespace NV.Engine;

/// <summary>An option of a <see cref="ToggleList"/>.</summary>
public class ToggleElement : ToggleCell
{
    internal SceneObject? _correctImage, _incorrectImage;

    /// <summary>The picture behind the text.</summary>
    internal Image _highlightImage = null!;

    /// <summary>How much room is above and below the text, together.</summary>
    internal float _margin;

    public Clickable ClickableComponent => Clickable;
    public SmartText Text => Object.GetBelow<SmartText>(withInactive: true)!;

    protected override (SceneObject? Right, SceneObject? Wrong) Marks => (_correctImage, _incorrectImage);

    public void Highlight(Color color) => _highlightImage.Color = color;

    /// <summary>Says something else; a long text makes the option higher.</summary>
    internal void Write(string text)
    {
        Text.SetText(text, raiseEvent: true);
        var place = Object.Rectangle!;
        place.Size = place.Size with { Y = Math.Max(place.Size.Y, Text.TextComponent.PreferredSize.Y + _margin) };
    }
}
