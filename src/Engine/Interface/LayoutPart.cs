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

    /// <summary>What the object asks for, or its size if it asks for nothing.</summary>
    internal static float Preferred(Rectangle rectangle, int axis)
    {
        var asked = Asked(rectangle, axis);
        return asked < 0 ? rectangle.Size[axis] : asked;
    }

    /// <summary>What the components on the object ask for; an element's word comes first.</summary>
    protected static float Asked(Rectangle rectangle, int axis)
    {
        float asked = -1, least = 0;
        foreach (var component in rectangle.Object.Components)
        {
            if (!component.IsOn || component is not IMeasured measured) continue;
            var size = measured.PreferredSize[axis];
            if (component is LayoutElement element)
            {
                least = element.MinSize[axis];
                if (size >= 0) return Math.Max(size, least);
            }
            asked = Math.Max(asked, size);
        }
        return asked < 0 ? asked : Math.Max(asked, least);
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
