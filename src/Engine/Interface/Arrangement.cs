namespace NV.Engine;

/// <summary>Places the active children of its rectangle side by side.</summary>
public abstract class Arrangement : LayoutPart, IMeasured
{
    internal Border _padding;
    internal Vector2 _alignment = new(0, 1);

    readonly List<Rectangle> _held = [];

    /// <summary>What stays free at the edges, in interface units.</summary>
    public Border Padding { get => _padding; set => _padding = value; }

    /// <summary>Where the children stand in room that they don't fill: from 0, 0 at the lower left to 1, 1.</summary>
    public Vector2 Alignment { get => _alignment; set => _alignment = value; }

    /// <summary>The size at which everything fits.</summary>
    public abstract Vector2 PreferredSize { get; }

    /// <summary>The children that are arranged.</summary>
    protected List<Rectangle> Held
    {
        get
        {
            _held.Clear();
            var children = Object.Children;
            for (var i = 0; i < children.Count; i++)
            {
                var child = children[i];
                if (child is { IsActive: true, Rectangle: { } rectangle }
                    && child.Get<LayoutElement>() is not { IsLeftOut: true, IsOn: true }) _held.Add(rectangle);
            }
            return _held;
        }
    }

    /// <summary>What the padding takes on an axis, before and after the children as they are read.</summary>
    protected (float Before, float After) PaddingOf(int axis) => axis == 0
        ? (_padding.Left, _padding.Right) : (_padding.Top, _padding.Bottom);

    /// <summary>The alignment as children are read: 0 is the left or the top.</summary>
    protected float AlignmentOf(int axis) => axis == 0 ? _alignment.X : 1 - _alignment.Y;

    /// <summary>Places a child by its distance from the left or the top.</summary>
    protected void SetPlace(Rectangle child, int axis, float distance)
    {
        var own = Object.Rectangle!.Rect;
        SetEdge(child, axis, axis == 0 ? own.Left + distance : own.Top - distance - child.Size.Y);
    }

    /// <summary>Whether it decides on the sizes of its children.</summary>
    internal abstract bool Sizes(int axis);
}
