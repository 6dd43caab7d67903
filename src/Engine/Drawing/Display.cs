using SkiaSharp;

namespace NV.Engine;

/// <summary>The picture on the screen: what the cameras see, drawn anew where something changed.</summary>
public static class Display
{
    static readonly PerRun<Painter?> _painter = new();

    static Painter Painter => _painter.Value ??= new();

    /// <summary>What the last frame drew, for the host to show: BGRA, premultiplied.</summary>
    internal static SKBitmap Frame => Painter.Bitmap;

    /// <summary>The parts of <see cref="Frame"/> that the last frame changed, from the top left.</summary>
    internal static IReadOnlyList<SKRectI> Changed => Painter.Changed.List;

    /// <summary>A copy of what the screen shows; the caller disposes it.</summary>
    public static SKBitmap Picture()
    {
        // Where there is a window, drawing here would take the changes away from it.
        if (Run.Current.Options.IsHeadless) Painter.Draw(isAtRest: true);
        return Painter.Bitmap.Copied();
    }

    /// <summary>
    /// Lists what lies under a point of the screen, from front to back: parts of the interface by their rectangle, everything else
    /// only by its colliders.
    /// </summary>
    public static void HitsAt(Vector2 screen, List<PointerHit> hits) => Painter.Tree.HitsAt(screen, hits);

    /// <summary>Where on the screen the middle of an object is seen, in pixels from the bottom left.</summary>
    public static Vector2 PlaceOf(SceneObject target) => Painter.Tree.PlaceOf(target);

    /// <summary>The area of the screen in which it can be touched.</summary>
    public static Rect AreaOf(SceneObject target) => Painter.Tree.AreaOf(target);

    /// <summary>What the screen shows, from back to front, without drawing it.</summary>
    public static void Survey(List<OnScreen> found) => Painter.Tree.Survey(found);

    /// <summary>Draws the screen. Without a window nobody looks at it, so only when somebody asks for a picture.</summary>
    internal static void Draw()
    {
        if (!Run.Current.Options.IsHeadless) Painter.Draw();
    }

    internal static void Close()
    {
        _painter.Value?.Dispose();
        _painter.Value = null;
    }
}
