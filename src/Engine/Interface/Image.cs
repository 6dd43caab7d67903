using SkiaSharp;

namespace NV.Engine;

/// <summary>Where a partly filled picture grows to; a round one clockwise from the top.</summary>
public enum FillDirection { Right, Left, Up, Down, Round }

/// <summary>Draws a picture in its object's <see cref="Rectangle"/>, or its colour alone.</summary>
public sealed class Image : Visual, IMeasured
{
    const float InterfaceUnits = 100;

    internal Picture? _picture;
    internal PictureMode _mode = PictureMode.Stretched;
    internal bool _keepsAspect;
    internal FillDirection _fillDirection;
    internal float _fill = 1;

    public Image() { }

    public Image(Picture picture) => _picture = picture;

    public Image(Color color) => _color = color;

    public Picture? Picture { get => _picture.Live; set => _picture = value; }
    public PictureMode Mode { get => _mode; set => _mode = value; }

    /// <summary>Whether the picture is shown as large as the rectangle allows without being distorted.</summary>
    public bool KeepsAspect { get => _keepsAspect; set => _keepsAspect = value; }

    /// <summary>How much is shown, from 0 to 1.</summary>
    public float Fill { get => _fill; set => _fill = Math.Clamp(value, 0, 1); }
    public FillDirection FillDirection { get => _fillDirection; set => _fillDirection = value; }

    /// <summary>The picture's own size in interface units.</summary>
    public Vector2 NativeSize => (Picture?.Size ?? default) * InterfaceUnits;

    /// <summary>What layouts give a picture that is shown as a whole; others take any size.</summary>
    Vector2 IMeasured.PreferredSize => _mode == PictureMode.Simple && Picture is not null ? NativeSize : new(-1);

    public override Rect Extent
    {
        get
        {
            if (Object.Rectangle is not { } rectangle || _fill <= 0) return default;
            var area = rectangle.Rect;
            if (area.Width <= 0 || area.Height <= 0) return default; // a picture's shadow or smooth edge would still show
            if (Picture is not { } picture) return area;
            if (_keepsAspect)
                area = Rect.FromCenter(area.Center, picture.Size * Math.Min(area.Width / picture.Size.X, area.Height / picture.Size.Y));
            return picture.Cover(area, _mode, InterfaceUnits / picture.PixelsPerUnit);
        }
    }

    /// <summary>Gives the rectangle the picture's own size.</summary>
    public void SetNativeSize()
    {
        if (Picture is not null && Object.Rectangle is { } rectangle) rectangle.Size = NativeSize;
    }

    protected internal override bool IsTinted => true;

    private protected override float AlphaAt(Vector2 point) =>
        Picture is { } picture ? picture.AlphaAt(Extent, _mode, InterfaceUnits / picture.PixelsPerUnit, point) : 1;

    protected internal override void Describe(ref DrawItem item)
    {
        item.Content = Picture;
        item.Version = (long)(Picture?.Texture.Version
            ?? 0) << 40 | (long)_mode << 36 | (long)_fillDirection << 32 | (uint)BitConverter.SingleToInt32Bits(_fill);
    }

    protected internal override void Paint(SKCanvas canvas, in DrawItem item)
    {
        if (_fill < 1) Cut(canvas, item.Extent);
        if (Picture is { } picture) picture.Draw(canvas, item.Extent, _mode, InterfaceUnits / picture.PixelsPerUnit);
        else
        {
            using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
            canvas.DrawRect(Pixels.Of(item.Extent), paint);
        }
    }

    void Cut(SKCanvas canvas, Rect area)
    {
        if (_fillDirection == FillDirection.Round)
        {
            using var path = new SKPathBuilder();
            var reach = area.Width + area.Height;
            path.MoveTo(area.Center.X, area.Center.Y);
            // Angles count from the right; with y up they run counter-clockwise.
            path.ArcTo(new(area.Center.X - reach, area.Center.Y - reach, area.Center.X + reach, area.Center.Y + reach), 90, -360 * _fill,
                false);
            path.Close();
            using var sector = path.Detach();
            canvas.ClipPath(sector, antialias: true);
            return;
        }
        var (width, height) = (area.Width * _fill, area.Height * _fill);
        canvas.ClipRect(Pixels.Of(_fillDirection switch
        {
            FillDirection.Right => area with { Width = width },
            FillDirection.Left => new(area.Right - width, area.Y, width, area.Height),
            FillDirection.Up => area with { Height = height },
            _ => new(area.X, area.Top - height, area.Width, height),
        }), antialias: true);
    }
}
