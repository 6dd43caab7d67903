namespace NV.Common;

/// <summary>Lets a canvas be seen by the main camera of its scene.</summary>
public class DynamicCanvas : Component
{
    /// <summary>The object's own if left out.</summary>
    internal Canvas? _canvas;

    protected override void Started()
    {
        if ((_canvas.Live ?? Get<Canvas>()) is not { } canvas) Log.Warning("No canvas component found");
        else if (Camera.Main is not { } camera) Log.Warning("No main camera");
        else canvas.Camera = camera;
    }
}
