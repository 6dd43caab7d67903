using SkiaSharp;

namespace NV.Engine;

/// <summary>Draws a picture in the world.</summary>
public class Sprite : Visual
{
    internal Picture? _picture;
    internal bool _flipX, _flipY;
    internal PictureMode _mode;
    internal Vector2 _size;

    public Sprite() { }

    public Sprite(Picture? picture) => _picture = picture;

    public Picture? Picture { get => _picture.Live; set => _picture = value; }

    /// <summary>Whether it is mirrored about its pivot.</summary>
    public bool FlipX { get => _flipX; set => _flipX = value; }
    public bool FlipY { get => _flipY; set => _flipY = value; }

    public PictureMode Mode { get => _mode; set => _mode = value; }

    /// <summary>Its size in world units. A plain sprite has its picture's size; setting another one stretches it.</summary>
    public Vector2 Size
    {
        get => _mode == PictureMode.Simple || _size == default ? Picture?.Size ?? default : _size;
        set
        {
            _size = value;
            if (_mode == PictureMode.Simple) _mode = PictureMode.Stretched;
        }
    }

    public override Rect Extent
    {
        get
        {
            if (Picture is not { } picture) return default;
            var size = Size;
            return Flip(picture.Cover(new(-size.X * picture.Pivot.X, -size.Y * picture.Pivot.Y, size.X, size.Y), _mode,
                1 / picture.PixelsPerUnit));
        }
    }

    protected internal override bool IsTinted => true;

    private protected override float AlphaAt(Vector2 point) => Picture is { } picture
        ? picture.AlphaAt(Flip(Extent), _mode, 1 / picture.PixelsPerUnit, point * new Vector2(_flipX ? -1 : 1, _flipY ? -1 : 1)) : 0;

    protected internal override void Describe(ref DrawItem item)
    {
        item.Content = _picture;
        item.Version = (long)_picture!.Texture.Version << 8 | (long)_mode << 2 | (_flipX ? 2L : 0) | (_flipY ? 1L : 0);
    }

    protected internal override void Paint(SKCanvas canvas, in DrawItem item)
    {
        var extent = item.Extent;
        if (_flipX || _flipY)
        {
            canvas.Scale(_flipX ? -1 : 1, _flipY ? -1 : 1);
            extent = Flip(extent);
        }
        _picture!.Draw(canvas, extent, _mode, 1 / _picture.PixelsPerUnit);
    }

    /// <summary>Draws the picture straight, if that is possible: a film has another one with almost every frame.</summary>
    internal override bool Paint(Surface to, in SKMatrix matrix, in DrawItem item) =>
        !_flipX && !_flipY && _mode != PictureMode.Tiled && _picture!.TryStretch(to, matrix, item.Extent);

    Rect Flip(Rect area) => Rect.FromEdges(_flipX ? -area.Right : area.Left, _flipY ? -area.Top : area.Bottom,
        _flipX ? -area.Left : area.Right, _flipY ? -area.Bottom : area.Top);
}
