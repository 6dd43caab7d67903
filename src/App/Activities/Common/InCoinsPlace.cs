namespace NV.Activities;

/// <summary>Shows something in the navigation bar, where other activities have their coins, for as long as its scene lasts.</summary>
public class InCoinsPlace : Component
{
    internal SceneObject _shown = null!;

    /// <summary>How many units wide the thing is; where the bar is shorter, it is shown smaller.</summary>
    internal float _width;

    protected override void Started()
    {
        if (ProgressManager.Instance is { } progress) _shown.MoveTo(progress._progressContainer, keepPlace: false);
    }

    protected override void LateUpdate()
    {
        if (_shown.Parent?.Rectangle is not { } bar) return;
        var scale = Math.Min(100, bar.Rect.Width / _width);
        (_shown.LocalPosition, _shown.LocalScale) = (new(bar.Rect.Center, 0), new(scale, scale, 1));
    }

    protected override void Destroyed() => _shown.Live?.Destroy();
}
