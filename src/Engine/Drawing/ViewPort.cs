using SkiaSharp;

namespace NV.Engine;

/// <summary>One layer of the picture: what a camera shows, or a canvas over the screen.</summary>
/// <param name="Owner">The camera or the canvas.</param>
/// <param name="Area">Its pixels, from the top left.</param>
readonly record struct ViewPort(Component Owner, View View, SKRectI Area, Color Background, int ScreenHeight)
{
    public static ViewPort Of(Camera camera) => Of(camera, camera.View, camera.Background);

    public static ViewPort Of(Canvas canvas)
    {
        Matrix4x4.Invert(canvas.Object.World, out var toCanvas);
        return Of(canvas, View.Flat(toCanvas, new(0, 0, Screen.Width, Screen.Height), canvas.ScaleFactor), Color.Clear);
    }

    /// <summary>Whether what stands there is seen, as far as canvas and layer say.</summary>
    public bool Shows(SceneObject target, Canvas? canvas)
    {
        if (canvas is { IsOverScreen: true }) return ReferenceEquals(canvas, Owner);
        if (canvas?.Camera.Live is { } camera) return ReferenceEquals(camera, Owner);
        return Owner is Camera && (View.Mask >> target.Layer & 1) != 0;
    }

    /// <summary>Leads from the object's own plane to pixels from the top left.</summary>
    public SKMatrix Pixels(SceneObject target) => View.ToPixels(target.World, ScreenHeight);

    static ViewPort Of(Component owner, View view, Color background) => new(owner, view,
        Engine.Pixels.Common(new(0, 0, Screen.Width, Screen.Height),
            Engine.Pixels.Nearest(new(view.Area.Left, Screen.Height - view.Area.Top, view.Area.Right, Screen.Height - view.Area.Bottom))),
        background, Screen.Height);
}
