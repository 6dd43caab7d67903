using SkiaSharp;

namespace NV.Engine.Tests;

static class TestPictures
{
    static readonly SKColor[] _colors = [new(0xFF2F6FED), new(0xFF37B26C), new(0xFFFF6B5E), new(0xFFFFC53D)];

    /// <summary>A round shape with a soft edge and a mark that shows which way is up; the last kind lies on a solid ground.</summary>
    public static Picture Blob(int kind, int size = 120)
    {
        var bitmap = new SKBitmap(new SKImageInfo(size, size, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(kind == 3 ? SKColors.White : SKColors.Transparent);
        using var paint = new SKPaint { IsAntialias = true, Color = _colors[kind % _colors.Length] };
        canvas.DrawRoundRect(size * 0.1f, size * 0.1f, size * 0.8f, size * 0.8f, size * 0.2f, size * 0.3f, paint);
        paint.Color = SKColors.White.WithAlpha(200);
        canvas.DrawCircle(size / 2f, size * 0.3f, size * 0.1f, paint);
        return new(new Texture(bitmap) { Name = $"blob{kind}" });
    }
}
