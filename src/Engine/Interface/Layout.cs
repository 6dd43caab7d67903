namespace NV.Engine;

/// <summary>Brings canvases, rows, columns, grids and fitted sizes in order, once before a frame is drawn.</summary>
public static class Layout
{
    /// <summary>Does it at once for an object and all below it, also while it is switched off.</summary>
    public static void Force(SceneObject target)
    {
        var parts = new List<LayoutPart>();
        Collect(target, parts);
        Settle(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(parts));
    }

    internal static void Settle()
    {
        foreach (var canvas in TreeOrder.Of<Canvas>()) canvas.FitScreen();
        Settle(TreeOrder.Of<LayoutPart>());
    }

    /// <param name="parts">Parents first.</param>
    static void Settle(ReadOnlySpan<LayoutPart> parts)
    {
        for (var axis = 0; axis < 2; axis++)
        {
            for (var i = parts.Length - 1; i >= 0; i--) parts[i].Fit(axis);
            foreach (var part in parts) part.Place(axis);
        }
    }

    static void Collect(SceneObject target, List<LayoutPart> parts)
    {
        foreach (var component in target.Components)
            if (component is LayoutPart { IsOn: true } part) parts.Add(part);
        foreach (var child in target.Children)
            if (child.IsActive) Collect(child, parts);
    }
}
