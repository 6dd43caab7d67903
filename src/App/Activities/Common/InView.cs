namespace NV.Activities;

/// <summary>Draws a mark in where it stands on something that ends at the edge of the window.</summary>
public class InView : Component
{
    /// <summary>How far it is from the middle of the mark to its sides.</summary>
    internal float _reach;

    Vector3? _home;
    Vector2 _window;

    protected override void SwitchedOn() => Place();

    protected override void Update()
    {
        if (_window != Screen.Size) Place();
    }

    /// <summary>What is on its way into the window, or out of it, keeps its mark where it is.</summary>
    void Place()
    {
        _window = Screen.Size;
        Object.LocalPosition = _home ??= Object.LocalPosition;
        if (Camera.Main is not { } camera) return;
        var (x, reach) = (Object.Position.X, _reach * Object.Scale.X);
        var inside = Math.Min(Math.Max(x, camera.ViewportToWorld(default).X + reach), camera.ViewportToWorld(Vector2.One).X - reach);
        if (Math.Abs(inside - x) < 2 * reach) Object.Position = Object.Position with { X = inside };
    }
}
