using SkiaSharp;

namespace NV.Engine;

/// <summary>How wide the edges are, in pixels, that keep their size when a picture is stretched.</summary>
public readonly record struct Border(float Left, float Bottom, float Right, float Top)
{
    public static implicit operator Border(float all) => new(all, all, all, all);
    public static Border operator *(Border edges, float by) => new(edges.Left * by, edges.Bottom * by, edges.Right * by, edges.Top * by);
}

/// <summary>An area of a texture, with what it needs to be placed: the point that lies on the object, and its size in the world.</summary>
public sealed partial class Picture : Asset
{
    internal Picture() { }

    /// <param name="area">In pixels from the bottom left; the whole texture if left out.</param>
    /// <param name="pivot">The point that lies on the object, from 0 to 1; the middle if left out.</param>
    public Picture(Texture texture, Rect? area = null, Vector2? pivot = null, float pixelsPerUnit = 100, Border border = default)
    {
        Texture = texture;
        Name = texture.Name;
        Area = area ?? new(0, 0, texture.Width, texture.Height);
        Pivot = pivot ?? new(0.5f);
        PixelsPerUnit = pixelsPerUnit;
        Border = border;
    }

    public static implicit operator Picture(string name) => new() { Name = name, IsReference = true };

    public Texture Texture { get; private init; } = null!;

    /// <summary>Its part of the texture, in pixels from the bottom left.</summary>
    public Rect Area { get; private init; }

    /// <summary>The point by which it is placed: from 0 to 1, from the bottom left of the area.</summary>
    public Vector2 Pivot { get; private init; }

    public float PixelsPerUnit { get; private init; }
    public Border Border { get; private init; }

    /// <summary>
    /// How far the image reaches beyond the picture's own size, in pixels, as a shadow does. Negative if transparent edges were cut off.
    /// </summary>
    public Border Overhang { get; internal init; }

    /// <summary>Its size in world units.</summary>
    public Vector2 Size => (Area.Size - new Vector2(Overhang.Left + Overhang.Right, Overhang.Bottom + Overhang.Top)) / PixelsPerUnit;

    /// <summary>What it covers around the pivot, in world units.</summary>
    public Rect Extent => new(-Pivot.X * Size.X, -Pivot.Y * Size.Y, Size.X, Size.Y);

    /// <summary>The middle of what is painted, as a pivot: that of the picture's own size may be elsewhere.</summary>
    public Vector2 MiddleOfImage =>
        (Area.Size / 2 - new Vector2(Overhang.Left, Overhang.Bottom)) / (Size * PixelsPerUnit);

    /// <summary>The same picture, held at another point.</summary>
    public Picture WithPivot(Vector2 pivot) => new(Texture, Area, pivot, PixelsPerUnit, Border) { Name = Name, Overhang = Overhang };

    /// <summary>Decodes the picture, but without a window only when it is drawn, since few ever are.</summary>
    internal override void Prepare()
    {
        if (!Run.Current.Options.IsHeadless) Texture.Decode();
    }

    /// <summary>Where the image lies when the picture fills a frame.</summary>
    /// <param name="unit">How large a pixel of the picture's edges is there.</param>
    internal Rect Cover(Rect frame, PictureMode mode, float unit)
    {
        if (Overhang == default) return frame;
        var scale = mode == PictureMode.Simple || Border == default ? frame.Size / (Size * PixelsPerUnit) : new(unit);
        return Rect.FromEdges(frame.Left - Overhang.Left * scale.X, frame.Bottom - Overhang.Bottom * scale.Y,
            frame.Right + Overhang.Right * scale.X, frame.Top + Overhang.Top * scale.Y);
    }

    /// <summary>The area as it lies in the texture's own image, which counts from the top.</summary>
    internal SKRect ImageArea => new(Area.Left, Texture.Height - Area.Top, Area.Right, Texture.Height - Area.Bottom);
}
