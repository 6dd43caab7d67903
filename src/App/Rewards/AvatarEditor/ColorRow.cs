using UndoType = NV.Rewards.AvatarUndoAction.UndoType;

namespace NV.Rewards;

/// <summary>Shows colours for one part of the avatar, of which the present one has a ring.</summary>
public class ColorRow : Component
{
    internal AvatarItemManager _editor = null!;
    internal UndoType _kind;
    internal Color[] _colors = [];
    internal PressButton[] _dots = [];
    internal SceneObject[] _rings = [];

    protected override void Started()
    {
        for (var i = 0; i < _dots.Length; i++)
        {
            var (color, ring) = (_colors[i], _rings[i]);
            _dots[i].Clicked += (_, _) => _editor.ChangeColor(_kind, color, createUndoAction: !ring.IsActive);
        }
        _editor.Changed += Show;
        Show(this, EventArgs.Empty);
    }

    /// <summary>Marks the present colour, as near as it comes: stored ones are rounded.</summary>
    void Show(object? sender, EventArgs args)
    {
        var chosen = NVColor.ToNuvelaColor(_editor.ColorOf(_kind));
        for (var i = 0; i < _dots.Length; i++)
            _dots[i].Get<ScreenReaderElement>()!.IsChosen = _rings[i].IsActive =
                NVAvatar.IsColorEqual(chosen, NVColor.ToNuvelaColor(_colors[i]));
    }
}
