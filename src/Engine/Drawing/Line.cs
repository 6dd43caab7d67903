using System.Runtime.InteropServices;
using SkiaSharp;

namespace NV.Engine;

/// <summary>Joins points by a line with round ends and corners; a single point is a dot.</summary>
public sealed class Line : Visual
{
    internal List<Vector3> _points = [];
    internal float _width = 0.1f;
    internal Gradient? _gradient;
    internal bool _isInWorld;

    long _changes;

    public Line() { }

    public Line(params ReadOnlySpan<Vector3> points) => SetPoints(points);

    /// <summary>Whether the points are places in the world, and the line stays there when its object moves.</summary>
    public bool IsInWorld { get => _isInWorld; set => (_isInWorld, _changes) = (value, _changes + 1); }

    public float Width { get => _width; set => (_width, _changes) = (value, _changes + 1); }

    /// <summary>Colours from the first point to the last, on top of the line's own colour.</summary>
    public Gradient? Gradient { get => _gradient; set => (_gradient, _changes) = (value, _changes + 1); }

    /// <summary>The number of points. New points begin at the place of the last one. A lower number cuts the line off.</summary>
    public int Count
    {
        get => _points.Count;
        set
        {
            var (count, last) = (_points.Count, _points.LastOrDefault());
            CollectionsMarshal.SetCount(_points, value);
            if (value > count) CollectionsMarshal.AsSpan(_points)[count..].Fill(last);
            _changes++;
        }
    }

    public Vector3 this[int index]
    {
        get => _points[index];
        set
        {
            _points[index] = value;
            _changes++;
        }
    }

    public void Append(Vector3 point)
    {
        _points.Add(point);
        _changes++;
    }

    public void ReplaceLast(Vector3 point) => this[_points.Count - 1] = point;

    public void SetPoints(params ReadOnlySpan<Vector3> points)
    {
        _points.Clear();
        _points.AddRange(points);
        _changes++;
    }

    public void Clear() => SetPoints();

    public override Rect Extent
    {
        get
        {
            if (_points.Count == 0) return default;
            Vector2 min = new(float.MaxValue), max = new(float.MinValue);
            for (var i = 0; i < _points.Count; i++) (min, max) = (Vector2.Min(min, Flat(i)), Vector2.Max(max, Flat(i)));
            return Rect.FromEdges(min.X, min.Y, max.X, max.Y).Grow(_width / 2);
        }
    }

    protected internal override bool IsTinted => true;

    protected internal override void Describe(ref DrawItem item) => item.Version = _isInWorld
        ? HashCode.Combine(_changes, item.World) : _changes;

    protected internal override void Paint(SKCanvas canvas, in DrawItem item)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true, IsStroke = true, StrokeWidth = _width, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
            Color = _gradient?.At(0) ?? Color.White,
        };
        if (_gradient is { } gradient && (gradient.Colors.Length > 1 || gradient.Alphas.Length > 1) && _points.Count > 1)
        {
            PaintPieces(canvas, gradient, paint);
            return;
        }
        using var builder = new SKPathBuilder();
        builder.MoveTo(Flat(0).X, Flat(0).Y);
        builder.LineTo(Flat(0).X, Flat(0).Y); // what a dot is made of
        for (var i = 1; i < _points.Count; i++) builder.LineTo(Flat(i).X, Flat(i).Y);
        using var path = builder.Detach();
        canvas.DrawPath(path, paint);
    }

    void PaintPieces(SKCanvas canvas, Gradient gradient, SKPaint paint)
    {
        var length = 0f;
        for (var i = 1; i < _points.Count; i++) length += Vector2.Distance(Flat(i - 1), Flat(i));
        paint.BlendMode = SKBlendMode.Src; // where pieces overlap, clear colours must not add up
        var at = 0f;
        for (var i = 1; i < _points.Count; i++)
        {
            Vector2 from = Flat(i - 1), to = Flat(i);
            // Cut up finely: the round end of one piece has the colour of its last point alone.
            var end = at + Vector2.Distance(from, to) / Math.Max(length, 1e-6f);
            var parts = Math.Max(1, (int)MathF.Ceiling((end - at) * 64));
            for (var part = 0; part < parts; part++)
            {
                float start = (float)part / parts, stop = (part + 1f) / parts;
                Vector2 a = Vector2.Lerp(from, to, start), b = Vector2.Lerp(from, to, stop);
                using var shader = SKShader.CreateLinearGradient(new(a.X, a.Y), new(b.X, b.Y),
                    [gradient.At(at + (end - at) * start), gradient.At(at + (end - at) * stop)], SKShaderTileMode.Clamp);
                paint.Shader = shader;
                canvas.DrawLine(a.X, a.Y, b.X, b.Y, paint);
            }
            at = end;
        }
        paint.Shader = null;
    }

    Vector2 Flat(int index)
    {
        var point = _isInWorld ? Object.ToLocal(_points[index]) : _points[index];
        return new(point.X, point.Y);
    }
}
