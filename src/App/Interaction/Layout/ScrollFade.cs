namespace NV.Common;

/// <summary>Lies over the lower end of what a view shows for as long as more follows.</summary>
public class ScrollFade : Component
{
    internal ScrollView _view = null!;

    protected override void LateUpdate() =>
        Get<Image>()!.IsOn = _view.VerticalBar is { HandleSize: < 1 } && _view.VerticalPosition > 0.01f;
}
