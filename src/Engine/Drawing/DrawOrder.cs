namespace NV.Engine;

/// <summary>
/// What lies in front of what in one view: layer, order, far to near, place in the tree. Things in a sorting group count as one.
/// </summary>
/// <param name="Index">The place in the tree.</param>
readonly record struct DrawOrder(Surroundings? Around, int Layer, int Order, float Distance, int Index) : IComparable<DrawOrder>
{
    /// <summary>Compares by depth: what lies further back comes first.</summary>
    public int CompareTo(DrawOrder other)
    {
        Surroundings? a = Around, b = other.Around;
        if (!ReferenceEquals(a, b))
        {
            if (a is { Sorting: null }) a = a.SortedAbove;
            if (b is { Sorting: null }) b = b.SortedAbove;
        }
        if (ReferenceEquals(a, b)) return Compare(other);
        // What counts is the outermost group that holds only one of them.
        Surroundings? outerA = null, outerB = null;
        while (!ReferenceEquals(a, b))
        {
            int depthA = a?.SortingDepth ?? 0, depthB = b?.SortingDepth ?? 0;
            if (depthA >= depthB) (outerA, a) = (a, a!.SortedAbove);
            if (depthB >= depthA) (outerB, b) = (b, b!.SortedAbove);
        }
        return (outerA?.Order ?? this).Compare(outerB?.Order ?? other);
    }

    int Compare(in DrawOrder other)
    {
        if (Layer != other.Layer) return Layer.CompareTo(other.Layer);
        if (Order != other.Order) return Order.CompareTo(other.Order);
        return Distance != other.Distance ? other.Distance.CompareTo(Distance) : Index.CompareTo(other.Index);
    }
}
