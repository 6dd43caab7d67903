using SkiaSharp;

namespace NV.Common;

/// <summary>A plain area of one colour, in its object's own space: what lies on or under words.</summary>
public sealed class RoundedBox : Visual
{
    internal Rect _area;
    internal float _radius, _edge;

    public Rect Area { get => _area; set => _area = value; }
    public float Radius { get => _radius; set => _radius = value; }

    /// <summary>How thick its edge is; unless that is 0, only the edge is drawn.</summary>
    public float Edge { get => _edge; set => _edge = value; }

    public override Rect Extent => _area.Grow(_edge);

    protected internal override bool IsTinted => true;

    protected internal override void Describe(ref DrawItem item) => item.Version = (long)BitConverter.SingleToInt32Bits(_radius) << 32
        | (uint)BitConverter.SingleToInt32Bits(_edge);

    protected internal override void Paint(SKCanvas canvas, in DrawItem item)
    {
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true, IsStroke = _edge > 0, StrokeWidth = _edge };
        canvas.DrawRoundRect(new(_area.Left, _area.Bottom, _area.Right, _area.Top), _radius, _radius, paint);
    }
}
