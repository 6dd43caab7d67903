using SkiaSharp;

namespace NV.Engine;

/// <summary>A visual as one view shows it, kept from frame to frame to be compared.</summary>
sealed class Shown(Component viewer) : IComparable<Shown>
{
    public DrawItem Item;
    public SKMatrix Matrix;
    public Color Tint;

    /// <summary>What the view and clips leave to it.</summary>
    public SKRectI Seen;

    /// <summary>The pixels that it may cover.</summary>
    public SKRectI Bounds;

    /// <summary>It was elsewhere a frame ago; what stands still lies on whole pixels.</summary>
    public bool IsMoving;

    /// <summary>The last frame that showed it, and its place there from back to front.</summary>
    public int Frame = -1, Rank = -1;

    public Surroundings? Around;
    public int SortingLayer, Order, Index;
    public float Distance;

    /// <summary>The camera or canvas.</summary>
    public Component Viewer => viewer;

    public Look Look { get; } = new();

    /// <summary>The same visual in another view.</summary>
    public Shown? Next;

    /// <summary>The pixel on which the object's own point lies.</summary>
    public (int X, int Y) Corner => Look.IsCut ? (0, 0) : ((int)MathF.Floor(Matrix.TransX + 0.5f), (int)MathF.Floor(Matrix.TransY + 0.5f));

    public void Draw(Surface to, SKRectI region)
    {
        region = Pixels.Common(region, Pixels.Common(Bounds, Seen));
        if (region.Width <= 0 || region.Height <= 0 || Look.Bytes == 0) return;
        var tint = new Blend.Tint(Tint);
        if (!IsMoving || Look.IsCut)
        {
            var (x, y) = Corner;
            Blend.Lay(to, region, Look.Surface, x + Look.Area.Left, y + Look.Area.Top, tint);
        }
        else if (Look.TryGetWayBack(Matrix, out var back)) Blend.LayTurned(to, region, Look.Surface, back, tint);
    }

    /// <summary>From back to front: layer, order, far to near, place in the tree; sorting groups count as one thing.</summary>
    public int CompareTo(Shown? other)
    {
        if (other == null) return 1;
        Surroundings? a = SortingPlace(Around), b = SortingPlace(other.Around);
        if (ReferenceEquals(a, b)) return Compare(Key, other.Key);
        Surroundings? lowestA = null, lowestB = null;
        while (!ReferenceEquals(a, b))
        {
            int depthA = a?.SortingDepth ?? 0, depthB = b?.SortingDepth ?? 0;
            if (depthA >= depthB) (lowestA, a) = (a, a!.SortedAbove);
            if (depthB >= depthA) (lowestB, b) = (b, b!.SortedAbove);
        }
        return Compare(lowestA == null ? Key : KeyOf(lowestA), lowestB == null ? other.Key : KeyOf(lowestB));
    }

    (int Layer, int Order, float Distance, int Index) Key => (SortingLayer, Order, Distance, Index);

    static (int, int, float, int) KeyOf(Surroundings place) => (place.Sorting!.SortingLayer, place.Sorting.Order, place.Distance, place.Index);

    static Surroundings? SortingPlace(Surroundings? around) => around is { Sorting: null } ? around.SortedAbove : around;

    static int Compare((int Layer, int Order, float Distance, int Index) a, (int Layer, int Order, float Distance, int Index) b)
    {
        if (a.Layer != b.Layer) return a.Layer.CompareTo(b.Layer);
        if (a.Order != b.Order) return a.Order.CompareTo(b.Order);
        return a.Distance != b.Distance ? b.Distance.CompareTo(a.Distance) : a.Index.CompareTo(b.Index);
    }
}
