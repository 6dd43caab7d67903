using NV.Effects;
using NV.Input;
using static NV.FSMActions.Effects.Highlight;

namespace NV.FSMActions.Effects;

/// <summary>Draws the eye to an object, and stops that. The effect stays on the object, switched off, for the next time.</summary>
public static class HighlightHelpers
{
    /// <param name="requireClickable">Leaves alone what can't be clicked.</param>
    /// <param name="customMaterial">How the line around a picture is drawn.</param>
    public static void HighlightObject(HighlightBehavior kind, SceneObject target, bool requireClickable, Color color,
        Effect? customMaterial = null)
    {
        if (requireClickable && !HasClickableAndEnabled(target)) return;
        switch (kind)
        {
            case HighlightBehavior.Blink or HighlightBehavior.Solid:
                AddSwapColor(target, requireClickable, color).Blink = kind == HighlightBehavior.Blink;
                break;
            case HighlightBehavior.Pulsate:
                var pulse = target.GetOrAdd<PulseScale>();
                (pulse.RequireClickableEnabled, pulse.IsOn) = (requireClickable, true);
                break;
            case HighlightBehavior.Outline:
                var outline = target.GetOrAdd<OutlineSprite>();
                (outline.HighlightColor, outline.RequireClickableEnabled, outline.IsOn) = (color, requireClickable, true);
                break;
            case HighlightBehavior.SpriteOutline:
                target.GetOrAdd<SpriteShaderOutline>().DoHighlight(color, customMaterial);
                break;
        }
    }

    public static void UnhighlightObject(SceneObject target, bool requireClickable, UnHighlightBehavior kind)
    {
        if (requireClickable && !HasClickableAndEnabled(target)) return;
        if (!Enum.IsDefined(kind)) Log.Error($"UnhighlightObject: Unsupported highlight type: {kind}");
        if (Is(UnHighlightBehavior.Blink) || Is(UnHighlightBehavior.Solid)) RemoveSwapColorHighlight(target, requireClickable);
        if (Is(UnHighlightBehavior.Pulsate)) RemovePulseScaleHighlight(target);
        if (Is(UnHighlightBehavior.Outline)) RemoveOutlineSprite(target);
        if (Is(UnHighlightBehavior.Text)) RemoveTextHighlight(target);
        if (Is(UnHighlightBehavior.SpriteOutline)) RemoveSpriteShaderOutline(target);

        bool Is(UnHighlightBehavior meant) => kind == meant || kind == UnHighlightBehavior.All;
    }

    public static UnHighlightBehavior GetMatchingUnhighlightBehavior(HighlightBehavior kind) => kind switch
    {
        HighlightBehavior.Blink => UnHighlightBehavior.Blink,
        HighlightBehavior.Solid => UnHighlightBehavior.Solid,
        HighlightBehavior.Pulsate => UnHighlightBehavior.Pulsate,
        HighlightBehavior.Outline => UnHighlightBehavior.Outline,
        HighlightBehavior.SpriteOutline => UnHighlightBehavior.SpriteOutline,
        _ => UnHighlightBehavior.All,
    };

    /// <summary>Whether an object can be clicked. Its own switch counts, not that of all input.</summary>
    public static bool HasClickableAndEnabled(SceneObject? target) => target.Live?.Get<Clickable>() is { IsOn: true };

    public static SwapColor AddSwapColor(SceneObject target, bool requireClickable, Color color)
    {
        var swap = target.GetOrAdd<SwapColor>();
        swap.RequireClickable = requireClickable;
        swap.Highlight(color);
        return swap;
    }

    public static void RemoveSwapColorHighlight(SceneObject target, bool requireClickable)
    {
        if (target.Get<SwapColor>() is { } swap) (swap.RequireClickable, swap.IsOn) = (requireClickable, false);
    }

    public static void RemovePulseScaleHighlight(SceneObject target) => target.Get<PulseScale>()?.IsOn = false;
    public static void RemoveOutlineSprite(SceneObject target) => target.Get<OutlineSprite>()?.IsOn = false;
    public static void RemoveTextHighlight(SceneObject target) => target.Get<SmartText>()?.UnHighlight(HighlightType.Color);
    public static void RemoveSpriteShaderOutline(SceneObject target) => target.Get<SpriteShaderOutline>()?.StopHighlight();
}
