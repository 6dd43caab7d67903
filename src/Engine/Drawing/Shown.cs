using SkiaSharp;

namespace NV.Engine;

/// <summary>A visual as one view shows it, kept from frame to frame to be compared.</summary>
sealed class Shown(Painter painter, Component viewer)
{
    public DrawItem Item;
    public SKMatrix Matrix;
    public Color Tint;

    /// <summary>The part of it that lies in the view and isn't cut off.</summary>
    public SKRectI Seen;

    /// <summary>The pixels that it may cover.</summary>
    public SKRectI Bounds;

    /// <summary>Whether it was elsewhere in the last frame. Things that stand still are placed on whole pixels.</summary>
    public bool IsMoving;

    /// <summary>The last frame that showed it, and its place there from back to front.</summary>
    public int Frame = -1, Rank = -1;

    public DrawOrder Order;

    public Painter Painter => painter;

    /// <summary>The camera or canvas that shows it.</summary>
    public Component Viewer => viewer;

    public Look Look { get; } = new(painter.Pool);

    /// <summary>How another view shows the same visual.</summary>
    public Shown? Next;

    /// <summary>The pixel in which the object's own point is drawn while it stands still.</summary>
    public int X, Y;

    /// <summary>The pixels through which nothing behind it can be seen.</summary>
    public SKRectI Solid => Tint.A >= 1 && !IsMoving && Look is { IsPainted: true, IsSolid: true } ? Pixels.Common(Bounds, Seen) : default;

    public void Draw(Surface to, SKRectI region)
    {
        region = Pixels.Common(region, Pixels.Common(Bounds, Seen));
        if (region.Width <= 0 || region.Height <= 0) return;
        var tint = new Blend.Tint(Tint);
        if (!IsMoving || Look.IsBound)
            Blend.Lay(to, region, Look.Surface, X + Look.Area.Left, Y + Look.Area.Top, tint);
        else if (Look.TryGetWayBack(Matrix, out var back)) Blend.LayTurned(to, region, Look.Surface, back, tint);
    }
}
