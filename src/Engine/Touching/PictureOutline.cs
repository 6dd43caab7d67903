using System.Runtime.CompilerServices;

namespace NV.Engine;

/// <summary>
/// The shape of what a picture shows. Each row counts from its first pixel that isn't clear to its last: holes are filled, and so are
/// hollows that open upwards or downwards.
/// </summary>
static class PictureOutline
{
    const int Rows = 48;
    const float LeastAlpha = 0.1f;

    /// <summary>A corner that lies nearer than this part of the picture's size to the line past it is left out.</summary>
    const float Tolerance = 0.01f;

    static readonly ConditionalWeakTable<Picture, Vector2[]> _known = [];

    /// <summary>The outline of a picture, in world units around its pivot.</summary>
    public static Vector2[] Of(Picture picture) => _known.GetValue(picture, static picture =>
    {
        var area = picture.Area;
        List<Vector2> left = [], right = [];
        var height = area.Height / Math.Min(Rows, area.Height);
        for (var bottom = area.Bottom; bottom < area.Top - 0.01f; bottom += height)
        {
            if (Span(picture.Texture, area, (int)(bottom + height / 2)) is not var (from, to)) continue;
            left.Add(new(from, bottom + height / 2));
            right.Add(new(to, bottom + height / 2));
        }
        if (left.Count == 0) return [];
        foreach (var side in (ReadOnlySpan<List<Vector2>>)[left, right]) // out to the edges of the lowest and highest row
        {
            side.Insert(0, side[0] - new Vector2(0, height / 2));
            side.Add(side[^1] + new Vector2(0, height / 2));
        }
        right.Reverse();
        var tolerance = Tolerance * Math.Max(area.Width, area.Height);
        List<Vector2> corners = [];
        Simplify(left, 0, left.Count - 1, tolerance, corners);
        corners.Add(left[^1]);
        Simplify(right, 0, right.Count - 1, tolerance, corners);
        corners.Add(right[^1]);
        var pivot = new Vector2(area.Left, area.Bottom) + picture.Pivot * area.Size;
        return [.. corners.Select(corner => (corner - pivot) / picture.PixelsPerUnit)];
    });

    static (float From, float To)? Span(Texture texture, Rect area, int y)
    {
        int from = (int)area.Left, to = (int)area.Right - 1;
        while (from <= to && texture[from, y].A < LeastAlpha) from++;
        while (to > from && texture[to, y].A < LeastAlpha) to--;
        return from > to ? null : (from, to + 1);
    }

    /// <summary>Adds the corners from the first up to, not including, the last without those that hardly matter.</summary>
    static void Simplify(List<Vector2> line, int first, int last, float tolerance, List<Vector2> kept)
    {
        var (farthest, distance) = (0, tolerance);
        var way = line[last] - line[first];
        for (var i = first + 1; i < last; i++)
        {
            var from = line[i] - line[first];
            var off = way == default ? from.Length() : MathF.Abs(from.X * way.Y - from.Y * way.X) / way.Length();
            if (off > distance) (farthest, distance) = (i, off);
        }
        if (farthest == 0) kept.Add(line[first]);
        else
        {
            Simplify(line, first, farthest, tolerance, kept);
            Simplify(line, farthest, last, tolerance, kept);
        }
    }
}
