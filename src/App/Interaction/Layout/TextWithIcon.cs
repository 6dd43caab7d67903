namespace NV.Common;

/// <summary>Keeps a text and its icon side by side in the middle of their object, also when the text changes.</summary>
public class TextWithIcon : Component
{
    internal Label _text;
    internal Sprite _icon;
    internal float _gap;
    internal bool _isIconFirst;

    string? _placed;

    public void Place()
    {
        _placed = _text.Text;
        float text = _text.PreferredSize.X, icon = _icon.Size.X, side = _isIconFirst ? -1 : 1;
        Move(_text.Object, -side * (icon + _gap) / 2);
        Move(_icon.Object, side * (text + _gap) / 2);
    }

    protected override void LateUpdate()
    {
        if (!ReferenceEquals(_placed, _text.Text)) Place();
    }

    static void Move(SceneObject part, float x) => part.LocalPosition = part.LocalPosition with { X = x };
}
