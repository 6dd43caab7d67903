namespace NV.Engine;

/// <summary>A way through points, straight from one to the next or as a smooth curve, that knows its length.</summary>
public sealed class MotionPath
{
    readonly Vector3[] _points;
    readonly float[] _lengths; // from the start to each point

    /// <param name="isSmooth">Makes it a Catmull-Rom curve.</param>
    /// <param name="resolution">Into how many straight pieces the curve between two points is cut.</param>
    public MotionPath(IReadOnlyList<Vector3> points, bool isSmooth = false, int resolution = 10)
    {
        if (points.Count == 0) throw new ArgumentException("A path needs a point.", nameof(points));
        _points = isSmooth && points.Count > 2 ? Smooth(points, Math.Max(1, resolution)) : [.. points];
        _lengths = new float[_points.Length];
        for (var i = 1; i < _points.Length; i++) _lengths[i] = _lengths[i - 1] + Vector3.Distance(_points[i - 1], _points[i]);
    }

    public float Length => _lengths[^1];
    public Vector3 End => _points[^1];

    /// <summary>The place after a part of the whole length, from 0 to 1.</summary>
    public Vector3 At(float part)
    {
        var length = Math.Clamp(part, 0, 1) * Length;
        var next = Array.BinarySearch(_lengths, length);
        if (next >= 0) return _points[next];
        next = Math.Min(~next, _points.Length - 1);
        var before = _lengths[next - 1];
        return Vector3.Lerp(_points[next - 1], _points[next], (length - before) / (_lengths[next] - before));
    }

    /// <summary>The direction in which the path leads on from there, in degrees in the picture plane.</summary>
    public float AngleAt(float part)
    {
        const float LookAhead = 0.02f;
        part = Math.Clamp(part, 0, 1 - LookAhead);
        var ahead = At(part + LookAhead) - At(part);
        return MathF.Atan2(ahead.Y, ahead.X) * 180 / MathF.PI;
    }

    /// <summary>The curve meets every point; before the first and after the last it goes on as it began and ended.</summary>
    static Vector3[] Smooth(IReadOnlyList<Vector3> points, int resolution)
    {
        var smooth = new Vector3[(points.Count - 1) * resolution + 1];
        smooth[^1] = points[^1];
        for (var i = 0; i < points.Count - 1; i++)
        {
            Vector3 from = points[i], to = points[i + 1];
            var before = i > 0 ? points[i - 1] : 2 * from - to;
            var after = i + 2 < points.Count ? points[i + 2] : 2 * to - from;
            for (var step = 0; step < resolution; step++)
            {
                var t = step / (float)resolution;
                smooth[i * resolution + step] = 0.5f * (2 * from + t * (to - before
                    + t * (2 * before - 5 * from + 4 * to - after + t * (3 * (from - to) + after - before))));
            }
        }
        return smooth;
    }
}
