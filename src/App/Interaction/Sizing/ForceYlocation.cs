namespace NV.Input;

/// <summary>Keeps what its camera shows above the navigation bar: an area of 4:3 as wide as the screen, or all that is left.</summary>
public class ForceYlocation : Component
{
    (int, int, float) _fitted;

    /// <param name="bar">The height of the bar in pixels; its upper edge is thinner than that by an interface unit.</param>
    protected virtual Rect Fit(float bar) => new(0, bar / Screen.Height, 1, HeightAbove(bar));

    protected static float HeightAbove(float bar) => Math.Clamp((0.75f * Screen.Width - bar) / Screen.Height, 0.01f, 1);

    protected override void LateUpdate()
    {
        if (NavBarManager.Instance is not { } bar || Get<Camera>() is not { } camera || Screen.Width < 1 || Screen.Height < 1) return;
        var present = (Screen.Width, Screen.Height, bar.CanvasScaleFactor);
        if (_fitted == present) return;
        _fitted = present;
        camera.Viewport = Fit(bar.CanvasScaleFactor * (bar.NavBarHeight - 1));
    }
}

/// <summary>Keeps what its camera shows above the navigation bar, with the proportions of a certain screen, if so wanted.</summary>
public class ForceCameraViewportToResolution : ForceYlocation
{
    internal bool _forceCameraViewportResolution, _offsetViewportForNavBar;

    /// <summary>The size of screen for which the scene was made, in pixels.</summary>
    internal Vector2 _targetScreenResolution = new(800, 600);

    protected override Rect Fit(float bar)
    {
        var width = _forceCameraViewportResolution
            ? Math.Min(1, _targetScreenResolution.X / Screen.Width / Math.Min(1, _targetScreenResolution.Y / Screen.Height)) : 1;
        return new((1 - width) / 2, _offsetViewportForNavBar ? bar / Screen.Height : 0, width, HeightAbove(bar));
    }
}
