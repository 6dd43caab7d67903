namespace NV.Managers;

/// <summary>Says what the keys have come to, and frames what has no frame of its own.</summary>
public class ScreenReaderFocus : Component
{
    /// <summary>On a canvas that fills the screen.</summary>
    internal Rectangle _frame;

    protected override void Started() => Focus.Changed += OnFocusChanged;

    protected override void LateUpdate()
    {
        var current = ScreenReader.IsActive && Focus.IsShown ? Focus.Current : null;
        _frame.Object.IsActive = current != null && current.Get<Control>() == null
            && current.Get<ScreenReaderElement>()?.HasOwnFrame != true;
        if (!_frame.Object.IsActive) return;
        var (place, parent) = (Focus.PlaceOf(current!), _frame.Object.Parent!);
        var view = Canvas.ViewOf(parent);
        Vector2 low = view.PointOn(parent, new(place.Left, place.Bottom)), high = view.PointOn(parent, new(place.Right, place.Top));
        _frame.Size = high - low;
        _frame.Object.LocalPosition = new((low + high) / 2, _frame.Object.LocalPosition.Z);
    }

    protected override void Destroyed() => Focus.Changed -= OnFocusChanged;

    void OnFocusChanged() => ScreenReader.Read(Focus.Current);
}
