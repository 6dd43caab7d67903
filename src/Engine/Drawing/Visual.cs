using SkiaSharp;

namespace NV.Engine;

/// <summary>Something that is drawn at its object's place.</summary>
public abstract class Visual : Component
{
    internal Color _color = Color.White;
    internal int _sortingLayer, _order;
    internal Effect? _effect;
    internal MaskInteraction _maskInteraction;

    /// <summary>What each camera has shown of it in the last frame.</summary>
    [NotStored] internal Shown? Shown;

    /// <summary>Tints what is drawn; white leaves it as it is.</summary>
    public virtual Color Color { get => _color; set => _color = value; }

    /// <summary>Its layer: higher ones lie in front, whatever their order and depth.</summary>
    public int SortingLayer { get => _sortingLayer; set => _sortingLayer = value; }

    /// <summary>Within a layer, higher numbers lie in front; equal ones go by depth, then by place in the tree.</summary>
    public int Order { get => _order; set => _order = value; }

    /// <summary>An effect such as grey or an outline; null for the usual look.</summary>
    public Effect? Effect { get => _effect; set => _effect = value; }

    /// <summary>Where <see cref="SpriteMask"/>s let it be seen.</summary>
    public MaskInteraction MaskInteraction { get => _maskInteraction; set => _maskInteraction = value; }

    /// <summary>What it covers, in the object's own space; empty when there is nothing to draw.</summary>
    public abstract Rect Extent { get; }

    /// <summary>What it covers in the world.</summary>
    public Bounds Bounds
    {
        get
        {
            var extent = Extent;
            ReadOnlySpan<Vector3> corners = [Object.ToWorld(new(extent.Left, extent.Bottom, 0)),
                Object.ToWorld(new(extent.Left, extent.Top, 0)),
                Object.ToWorld(new(extent.Right, extent.Top, 0)), Object.ToWorld(new(extent.Right, extent.Bottom, 0))];
            Vector3 min = corners[0], max = corners[0];
            foreach (var corner in corners) (min, max) = (Vector3.Min(min, corner), Vector3.Max(max, corner));
            return Bounds.FromCorners(min, max);
        }
    }

    /// <summary>Whether it shows anything at a place of the world.</summary>
    internal bool IsSeenAt(Vector3 place)
    {
        const float LeastAlpha = 0.3f; // more than a shadow has
        if (Color.A <= LeastAlpha || !Matrix4x4.Invert(Object.World, out var toLocal)) return false; // so small that nobody sees it
        var point = Vector3.Transform(place, toLocal);
        return Extent.Contains(new(point.X, point.Y)) && AlphaAt(new(point.X, point.Y)) > LeastAlpha;
    }

    /// <summary>How much it hides at one of its points, from 0 to 1, without regard to its colour.</summary>
    private protected virtual float AlphaAt(Vector2 point) => 1;

    /// <summary>
    /// Whether the colour is multiplied in when the painted visual is drawn. If not, <see cref="Paint"/> uses the colour itself, and only
    /// the opacity is applied when it is drawn.
    /// </summary>
    protected internal virtual bool IsTinted => false;

    /// <summary>Whether it is so deep that a part of it may be seen while its own position lies behind the eye.</summary>
    internal virtual bool IsDeep => false;

    /// <summary>
    /// Fills in what is shown now. Visual, place, extent and colour are set already. Two items that are equal must look the same, so
    /// everything else that changes the look belongs in <see cref="DrawItem.Content"/> and <see cref="DrawItem.Version"/>.
    /// </summary>
    protected internal abstract void Describe(ref DrawItem item);

    /// <summary>
    /// Draws it in the object's own space, y up, without its colour's opacity. The result is kept for as long as the item stays the same.
    /// </summary>
    protected internal abstract void Paint(SKCanvas canvas, in DrawItem item);

    /// <summary>Draws it straight into the pixels that are kept, if it can.</summary>
    /// <param name="matrix">From the object's own space to them.</param>
    internal virtual bool Paint(Surface to, in SKMatrix matrix, in DrawItem item) => false;

    /// <summary>Leads from what <see cref="DrawItem.Extent"/> says to the pixels of the screen, from the top left.</summary>
    internal virtual SKMatrix Place(in ViewPort port, ref DrawItem item) => Flatten(port.Pixels(Object), item.Extent);

    /// <summary>
    /// Leaves out perspective that can hardly be seen. Things that are small or face the eye then needn't be painted anew when they come
    /// closer.
    /// </summary>
    static SKMatrix Flatten(in SKMatrix m, Rect extent)
    {
        const float MostSeen = 3; // pixels
        if (m is { Persp0: 0, Persp1: 0, Persp2: 1 }) return m;
        var (middle, reach) = (extent.Center, extent.Size / 2);
        float w = m.Persp0 * middle.X + m.Persp1 * middle.Y + m.Persp2,
            x = (m.ScaleX * middle.X + m.SkewX * middle.Y + m.TransX) / w, y = (m.SkewY * middle.X + m.ScaleY * middle.Y + m.TransY) / w;
        var flat = new SKMatrix((m.ScaleX - x * m.Persp0) / w, (m.SkewX - x * m.Persp1) / w, x, (m.SkewY - y * m.Persp0) / w,
            (m.ScaleY - y * m.Persp1) / w, y, 0, 0, 1);
        var size = (Math.Abs(flat.ScaleX) + Math.Abs(flat.SkewY)) * reach.X + (Math.Abs(flat.SkewX) + Math.Abs(flat.ScaleY)) * reach.Y;
        if (!((Math.Abs(m.Persp0) * reach.X + Math.Abs(m.Persp1) * reach.Y) / w * size is >= 0 and < MostSeen)) return m;
        (flat.TransX, flat.TransY) = (x - flat.ScaleX * middle.X - flat.SkewX * middle.Y,
            y - flat.SkewY * middle.X - flat.ScaleY * middle.Y);
        return flat;
    }
}
