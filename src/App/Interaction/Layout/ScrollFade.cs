namespace NV.Common;

/// <summary>Fades an end of what a view shows for as long as more is to be seen beyond it.</summary>
public class ScrollFade : Component
{
    internal ScrollView _view = null!;

    /// <summary>Whether it fades the upper end.</summary>
    internal bool _isAbove;

    protected override void LateUpdate() => Get<Image>()!.IsOn = _view.VerticalBar is { HandleSize: < 1 }
        && (_isAbove ? _view.VerticalPosition < 0.999f : _view.VerticalPosition > 0.001f);
}
