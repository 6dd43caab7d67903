namespace NV.Engine;

/// <summary>
/// The order in which people read what lies on a screen: from top to bottom, and things side by side from left to right. What stands
/// in columns is read column by column.
/// </summary>
static class ReadingOrder
{
    /// <summary>
    /// Neighbours of a size may overlap by this part, as words in lines do; things that differ more are side by side then.
    /// </summary>
    const float Overlap = 0.25f, SimilarSize = 1.5f;

    public static List<T> Of<T>(List<T> things, Func<T, Rect> placeOf)
    {
        if (things.Count < 2) return things;
        var parts = Split(things, thing => -placeOf(thing).Top, thing => -placeOf(thing).Bottom);
        if (parts.Count == 1) parts = Split(things, thing => placeOf(thing).Left, thing => placeOf(thing).Right);
        return parts.Count > 1 ? [.. parts.SelectMany(part => Of(part, placeOf))] : ByLines(things, placeOf);
    }

    /// <summary>Splits things into groups that lie one after the other in a direction.</summary>
    static List<List<T>> Split<T>(List<T> things, Func<T, float> start, Func<T, float> end)
    {
        var parts = new List<List<T>>();
        float reached = 0, size = 0;
        foreach (var thing in things.OrderBy(start))
        {
            float from = start(thing), to = end(thing), own = to - from;
            var isSimilar = Math.Max(size, own) < SimilarSize * Math.Min(size, own);
            if (parts.Count == 0 || from >= reached - (isSimilar ? Overlap * Math.Min(size, own) : 0)) parts.Add([]);
            parts[^1].Add(thing);
            if (parts[^1].Count == 1 || to > reached) (reached, size) = (to, own);
        }
        return parts;
    }

    /// <summary>Orders things that lie across each other: a line has those whose middle is beside its highest one.</summary>
    static List<T> ByLines<T>(List<T> things, Func<T, Rect> placeOf)
    {
        var ordered = new List<T>();
        var sorted = things.OrderByDescending(thing => placeOf(thing).Center.Y).ToList();
        for (int first = 0, end; first < sorted.Count; first = end)
        {
            for (end = first + 1; end < sorted.Count && placeOf(sorted[end]).Center.Y > placeOf(sorted[first]).Bottom; end++) ;
            ordered.AddRange(sorted[first..end].OrderBy(thing => placeOf(thing).Left));
        }
        return ordered;
    }
}
