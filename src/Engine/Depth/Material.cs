using SkiaSharp;

namespace NV.Engine;

/// <summary>
/// What parts of meshes look like: a colour, a pattern in a second colour over it, and a picture on top. Several models may share
/// one, and so do copies: whatever changes in it shows on all of them.
/// </summary>
public sealed class Material
{
    const int Smallest = 64;

    internal Color _color = Color.White, _secondColor = Color.White;
    internal Texture? _pattern, _picture;

    /// <summary>How many tiles of the pattern lie side by side and one above the other.</summary>
    internal Vector2 _repeats = new(4);

    /// <summary>Where the picture lies on the mesh, whose places go from 0 to 1.</summary>
    internal Rect _pictureArea = new(0, 0, 1, 1);
    internal bool _isTwoSided;

    /// <summary>
    /// The width of pattern and picture in pixels, at most. Something that is only seen small needs fewer, and can then change faster.
    /// </summary>
    internal int _detail = 512;

    int _changes, _drawn = -1;
    uint[][]? _levels;

    public Material() { }

    public Material(Color color) => _color = color;

    /// <summary>A copy in another colour. No other model has it yet.</summary>
    internal Material(Material other, Color color) : this(color) =>
        (_secondColor, _pattern, _picture, _repeats, _pictureArea, _isTwoSided, _detail) = (other._secondColor, other._pattern,
            other._picture, other._repeats, other._pictureArea, other._isTwoSided, other._detail);

    /// <summary>The colour below pattern and picture. If it is clear, only these are seen.</summary>
    public Color Color { get => _color; set => (_color, _changes) = (value, _changes + (value == _color ? 0 : 1)); }

    /// <summary>The colour of the pattern.</summary>
    public Color SecondColor { get => _secondColor; set => (_secondColor, _changes) = (value, _changes + (value == _secondColor ? 0 : 1)); }

    /// <summary>One tile of the pattern, drawn in white. It is repeated over the whole surface.</summary>
    public Texture? Pattern { get => _pattern.Live; set => (_pattern, _changes) = (value, _changes + 1); }

    /// <summary>A picture on the mesh, drawn once and in its own colours.</summary>
    public Texture? Picture { get => _picture.Live; set => (_picture, _changes) = (value, _changes + 1); }

    /// <summary>Whether it is seen from inside, too, as cloth and leaves are.</summary>
    public bool IsTwoSided { get => _isTwoSided; set => (_isTwoSided, _changes) = (value, _changes + 1); }

    /// <summary>Counts up whenever the material looks different.</summary>
    internal int Version => _changes + 31 * (Pattern?.Version ?? 0) + 37 * (Picture?.Version ?? 0);

    /// <summary>Pixels at their full size, a half, a quarter and so on, each square; null when there is nothing but a colour.</summary>
    internal uint[][]? Levels
    {
        get
        {
            if (_drawn == Version) return _levels;
            _drawn = Version;
            return _levels = Pattern is null && Picture is null ? null : Paint();
        }
    }

    uint[][] Paint()
    {
        var wanted = Math.Max(Picture is { } whole ? Math.Max(whole.Width, whole.Height) / Math.Max(_pictureArea.Width, 0.01f) : 0,
            Pattern is null ? 0 : _detail);
        var size = (int)Math.Clamp(BitOperations.RoundUpToPowerOf2((uint)wanted), Smallest, _detail);
        using var bitmap = new SKBitmap(new SKImageInfo(size, size, SKColorType.Bgra8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(_color);
            if (Pattern is { } pattern) PaintPattern(canvas, pattern, size);
            if (Picture is { } picture)
                canvas.DrawImage(picture.Reduced(_pictureArea.Width * size / picture.Width), new SKRect(_pictureArea.Left * size,
                    (1 - _pictureArea.Top) * size, _pictureArea.Right * size, (1 - _pictureArea.Bottom) * size),
                    new SKSamplingOptions(SKFilterMode.Linear));
        }
        var levels = new List<uint[]> { System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan()).ToArray() };
        for (; size > 1; size /= 2) levels.Add(Half(levels[^1], size));
        return [.. levels];
    }

    void PaintPattern(SKCanvas canvas, Texture pattern, int size)
    {
        var tile = new Vector2(size) / _repeats;
        var image = pattern.Reduced(tile.X / pattern.Width);
        using var shader = image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, new SKSamplingOptions(SKFilterMode.Linear),
            SKMatrix.CreateScale(tile.X / image.Width, tile.Y / image.Height));
        using var tint = SKColorFilter.CreateBlendMode(_secondColor, SKBlendMode.Modulate);
        using var paint = new SKPaint { Shader = shader, ColorFilter = tint };
        canvas.DrawRect(0, 0, size, size, paint);
    }

    static unsafe uint[] Half(uint[] from, int size)
    {
        var half = new uint[size * size / 4];
        fixed (uint* source = from, target = half)
            Blend.Halve(new((nint)target, size / 2, size / 2, size / 2), new((nint)source, size, size, size));
        return half;
    }
}
