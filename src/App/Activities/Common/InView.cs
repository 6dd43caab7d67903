namespace NV.Activities;

/// <summary>Keeps a mark inside the window, where it stands on something that reaches beyond the edge.</summary>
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

    /// <summary>Moves the mark inside, unless its thing is still on its way into the window, or out of it.</summary>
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
