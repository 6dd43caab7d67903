using SkiaSharp;

namespace NV.Engine;

/// <summary>
/// Pixels, counted from the bottom left. They are decoded when first needed, best on a worker thread (<see cref="Decode"/>).
/// What is written shows after <see cref="Apply"/>.
/// </summary>
public sealed class Texture : Asset
{
    readonly Lock _decoding = new();
    byte[]? _encoded;
    SKBitmap? _pixels;
    SKImage? _image;
    SKImage?[] _reduced = [];
    bool _isOwn; // written to, so that the image on the screen must not share the pixels

    internal Texture() { }

    /// <summary>A texture of transparent pixels, to be written.</summary>
    public Texture(int width, int height)
    {
        (Width, Height) = (width, height);
        _pixels = new(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
        _pixels.Erase(SKColors.Transparent);
        _isOwn = true;
        Apply();
    }

    /// <summary>A PNG, WebP or JPEG file.</summary>
    public Texture(byte[] encoded)
    {
        using var data = SKData.CreateCopy(encoded);
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException("These bytes are no picture.");
        (Width, Height) = (codec.Info.Width, codec.Info.Height);
        _encoded = encoded;
    }

    /// <summary>Takes over a bitmap; the caller no longer writes to it.</summary>
    internal Texture(SKBitmap pixels)
    {
        (Width, Height) = (pixels.Width, pixels.Height);
        _pixels = pixels;
        Share();
    }

    public static implicit operator Texture(string name) => new() { Name = name, IsReference = true };

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>Shows sharp squares when enlarged, and keeps colours unmixed in a palette.</summary>
    public bool IsSharp { get; init; }

    public bool IsDecoded => _pixels != null;

    /// <summary>Moves on with every <see cref="Apply"/>.</summary>
    internal int Version { get; private set; }

    /// <summary>The texture as it is drawn.</summary>
    internal SKImage Image
    {
        get
        {
            if (_image == null) Decode();
            return _image!;
        }
    }

    /// <summary>The pixels themselves, if they are the same as in <see cref="Image"/>.</summary>
    /// <param name="isOpaque">All of them are, whatever their own alpha says: films leave that open.</param>
    internal bool TryGetPixels(out Surface pixels, out bool isOpaque)
    {
        Decode();
        (pixels, isOpaque) = _isOwn ? default : (Surface.Of(_pixels!), _pixels!.AlphaType == SKAlphaType.Opaque);
        return !_isOwn;
    }

    /// <summary>
    /// The image at a half, a quarter and so on of its size, so that what is drawn much smaller stays smooth. The library's own way of
    /// doing so takes twenty times as long to draw.
    /// </summary>
    internal SKImage Reduced(float scale)
    {
        var image = Image;
        for (var level = 0; scale <= 0.5f && image.Width > 1 && image.Height > 1; level++, scale *= 2)
        {
            if (level == _reduced.Length) Array.Resize(ref _reduced, level + 1);
            image = _reduced[level] ??= Half(image);
        }
        return image;
    }

    public Color this[int x, int y]
    {
        get
        {
            Decode();
            var color = _pixels!.GetPixel(x, Height - 1 - y);
            return new(color.Red / 255f, color.Green / 255f, color.Blue / 255f, color.Alpha / 255f);
        }
        set
        {
            Decode();
            if (!_isOwn) Own();
            _pixels!.SetPixel(x, Height - 1 - y, value);
        }
    }

    /// <summary>Shows what has been written since the last time.</summary>
    public void Apply()
    {
        if (!_isOwn) return;
        ForgetImages();
        _image = SKImage.FromBitmap(_pixels);
        Version++;
    }

    /// <summary>Makes the pixels ready to be drawn; any thread may do it ahead of time.</summary>
    public void Decode()
    {
        if (_pixels != null) return;
        lock (_decoding)
        {
            if (_pixels != null || _encoded == null) return;
            var pixels = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Bgra8888, SKAlphaType.Premul));
            SystemMemory.UseLargePages(pixels.GetPixelSpan());
            using (var data = SKData.CreateCopy(_encoded))
            using (var codec = SKCodec.Create(data))
                codec.GetPixels(pixels.Info, pixels.GetPixels());
            pixels.SetImmutable();
            _image = SKImage.FromBitmap(pixels);
            _pixels = pixels;
            _encoded = null;
        }
    }

    /// <summary>The pixels as a file; without loss.</summary>
    public byte[] Encode()
    {
        if (_encoded is { } encoded) return encoded;
        Decode();
        using var data = _pixels!.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    protected override void Release()
    {
        lock (_decoding) // which another thread may be about
        {
            ForgetImages();
            _pixels?.Dispose();
            (_pixels, _encoded) = (null, null);
        }
    }

    void Share()
    {
        _pixels!.SetImmutable();
        _image = SKImage.FromBitmap(_pixels);
    }

    void Own()
    {
        _pixels = _pixels!.Copied();
        _isOwn = true;
    }

    static SKImage Half(SKImage image)
    {
        using var half = new SKBitmap(new SKImageInfo((image.Width + 1) / 2, (image.Height + 1) / 2, SKColorType.Bgra8888,
            SKAlphaType.Premul));
        using var pixels = half.PeekPixels();
        image.ScalePixels(pixels, new SKSamplingOptions(SKFilterMode.Linear));
        half.SetImmutable();
        return SKImage.FromBitmap(half);
    }

    void ForgetImages()
    {
        _image?.Dispose();
        foreach (var image in _reduced) image?.Dispose();
        (_image, _reduced) = (null, []);
    }
}
