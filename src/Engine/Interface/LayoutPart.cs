namespace NV.Engine;

/// <summary>Says how large something would like to be; a negative part asks for nothing.</summary>
public interface IMeasured
{
    Vector2 PreferredSize { get; }
}

/// <summary>
/// A component that sizes or places rectangles before a frame is drawn. For each axis, width first, all are asked to
/// <see cref="Fit"/>, children before parents, and then to <see cref="Place"/>, parents before children.
/// </summary>
public abstract class LayoutPart : Component
{
    /// <summary>Less than this is no change: numbers that are worked out anew would make things tremble.</summary>
    const float Tolerance = 0.01f;

    /// <summary>Sizes the object by what it holds.</summary>
    internal virtual void Fit(int axis) { }

    /// <summary>Places what the object holds.</summary>
    internal virtual void Place(int axis) { }

    /// <summary>What the object asks for, and its size where it asks for nothing.</summary>
    internal static Vector2 Preferred(Rectangle rectangle)
    {
        Vector2 asked = Asked(rectangle), size = rectangle.Size;
        return new(asked.X < 0 ? size.X : asked.X, asked.Y < 0 ? size.Y : asked.Y);
    }

    /// <summary>What the components on the object ask for; a layout element's word comes first. Negative parts ask for nothing.</summary>
    protected static Vector2 Asked(Rectangle rectangle)
    {
        var asked = new Vector2(-1);
        LayoutElement? element = null;
        var components = rectangle.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (!components[i].IsOn || components[i] is not IMeasured measured) continue;
            if (measured is LayoutElement found) element = found;
            else asked = Vector2.Max(asked, measured.PreferredSize);
        }
        if (element is null) return asked;
        for (var axis = 0; axis < 2; axis++)
        {
            if (element.PreferredSize[axis] >= 0) asked[axis] = element.PreferredSize[axis];
            if (asked[axis] >= 0) asked[axis] = Math.Max(asked[axis], element.MinSize[axis]);
        }
        return asked;
    }

    protected static void SetSize(Rectangle rectangle, int axis, float length)
    {
        var size = rectangle.Size;
        if (Math.Abs(size[axis] - length) < Tolerance) return;
        size[axis] = length;
        rectangle.Size = size;
    }

    /// <summary>Moves the rectangle so that its left or lower edge lies there, in its parent's space.</summary>
    protected static void SetEdge(Rectangle rectangle, int axis, float edge)
    {
        var position = rectangle.Object.LocalPosition;
        var place = edge + rectangle.Pivot[axis] * rectangle.Size[axis];
        if (Math.Abs(position[axis] - place) < Tolerance) return;
        position[axis] = place;
        rectangle.Object.LocalPosition = position;
    }
}
