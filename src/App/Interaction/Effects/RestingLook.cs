using NV.Input;

namespace NV.Effects;

/// <summary>
/// The look that an effect gives back when it ends. A button may change its own look meanwhile, for example if the pointer was over it only
/// at the start.
/// </summary>
readonly struct RestingLook(SceneObject target)
{
    readonly Color _color = target.LookColor;
    readonly Vector3 _scale = target.LocalScale;

    /// <summary>The button, if the look at the beginning was that of its state.</summary>
    readonly NVButton? _colors = target.Get<NVButton>() is { } button && button._shownColor == target.LookColor ? button : null,
        _sizes = target.Get<NVButton>() is { } sized && sized._shownScale == target.LocalScale ? sized : null;

    public Color Color => _colors.Live?._shownColor ?? _color;
    public Vector3 Scale => _sizes.Live?._shownScale ?? _scale;
}
