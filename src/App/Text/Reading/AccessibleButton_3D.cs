using NV.Input;

namespace NV.Common;

/// <summary>Lets keys click something, and tells it that they have come and gone, as a pointer does.</summary>
public class AccessibleButton_3D : ScreenReaderElement
{
    public virtual bool IsInteractable() => true;

    public override void OnInteract()
    {
        if (GetClickable() is not { } clickable) return;
        var pointer = SyntheticPointer.EventAt(SyntheticPointer.PlaceOf(clickable.Object));
        ScreenReader.IsActivating = true;
        try
        {
            clickable.OnPointerDown(pointer);
            clickable.OnPointerUp(pointer);
            clickable.OnPointerClick(pointer);
        }
        finally { ScreenReader.IsActivating = false; }
    }

    public override void OnHoverHighlight(bool enable)
    {
        if (GetClickable() is not { } clickable) return;
        var pointer = new PointerEvent { Entered = clickable.Object };
        if (enable) clickable.OnPointerEnter(pointer);
        else clickable.OnPointerExit(pointer);
    }

    /// <summary>The one on the object for which it stands, if that is there.</summary>
    public Clickable? GetClickable() => ReferenceObject is { IsDestroyed: false, IsActiveInScene: true } other ? other.Get<Clickable>()
        : Object.IsActiveInScene ? Get<Clickable>() : null;
}
