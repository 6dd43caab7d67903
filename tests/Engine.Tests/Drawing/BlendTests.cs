using System.Numerics;
using SkiaSharp;
using Xunit;

namespace NV.Engine.Tests;

public class BlendTests
{
    static SKBitmap Bitmap(int width, int height) => new(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));

    /// <summary>No two neighbours are alike.</summary>
    static SKBitmap Waves(int width, int height)
    {
        var bitmap = Bitmap(width, height);
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
                bitmap.SetPixel(x, y, new((byte)(x * 90), (byte)(y * 70), (byte)(x * y), (byte)(100 + x * 50 % 156)));
        return bitmap;
    }

    [Theory]
    [InlineData(40, 30, 64, 57)]
    [InlineData(83, 48, 96, 72)]
    [InlineData(40, 30, 21, 17)]
    [InlineData(3, 2, 31, 9)]
    public void A_stretched_picture_has_between_its_pixels_what_lies_between_them(int width, int height, int toWidth, int toHeight)
    {
        using SKBitmap from = Waves(width, height), to = Bitmap(toWidth + 6, toHeight + 5);
        Blend.Stretch(Surface.Of(to), SKRectI.Create(2, 3, toWidth, toHeight), Surface.Of(from), isOpaque: false);

        var (source, found) = (from.Bytes, to.Bytes);
        for (var y = 0; y < to.Height; y++)
            for (var x = 0; x < to.Width; x++)
                for (var part = 0; part < 4; part++)
                {
                    var isInside = x >= 2 && y >= 3 && x < 2 + toWidth && y < 3 + toHeight;
                    var wanted = isInside ? At((x - 1.5) * width / toWidth - 0.5, (y - 2.5) * height / toHeight - 0.5, part) : 0;
                    Assert.InRange(found[(y * to.Width + x) * 4 + part], wanted - 2.5, wanted + 2.5);
                }

        double At(double x, double y, int part)
        {
            int left = (int)Math.Floor(x), top = (int)Math.Floor(y);
            return double.Lerp(double.Lerp(Byte(left, top), Byte(left + 1, top), x - left),
                double.Lerp(Byte(left, top + 1), Byte(left + 1, top + 1), x - left), y - top);

            double Byte(int x, int y) => source[(Math.Clamp(y, 0, height - 1) * width + Math.Clamp(x, 0, width - 1)) * 4 + part];
        }
    }

    [Fact]
    public void A_picture_reaches_beyond_what_is_drawn_and_may_say_nothing_of_opacity()
    {
        using SKBitmap from = Waves(20, 20), small = Bitmap(16, 16), whole = Bitmap(50, 50);
        Blend.Stretch(Surface.Of(whole), new(0, 0, 50, 50), Surface.Of(from), isOpaque: true);
        Blend.Stretch(Surface.Of(small), new(-11, -9, 39, 41), Surface.Of(from), isOpaque: true);
        for (var y = 0; y < 16; y++)
            for (var x = 0; x < 16; x++) Assert.Equal(whole.GetPixel(x + 11, y + 9), small.GetPixel(x, y));
        Assert.Equal(255, small.GetPixel(0, 0).Alpha);
    }

    [Theory]
    [InlineData(1.3f, 1.1f)]
    [InlineData(0.46f, 0.8f)]
    [InlineData(-1.1f, 0.9f)]
    [InlineData(-0.5f, -0.5f)]
    [InlineData(0.2f, 1)]
    public void What_stands_upright_is_laid_as_if_it_were_turned_a_little(float scaleX, float scaleY)
    {
        using SKBitmap from = Waves(61, 47), upright = Bitmap(150, 130), turned = Bitmap(150, 130);
        var there = Matrix3x2.CreateScale(scaleX, scaleY) * Matrix3x2.CreateTranslation(70.4f, 60.3f);
        Assert.True(Matrix3x2.Invert(there, out var back));
        var tint = new Blend.Tint(new(1, 0.8f, 0.6f, 0.7f));
        upright.Erase(SKColors.SteelBlue);
        turned.Erase(SKColors.SteelBlue);

        Blend.LayTurned(Surface.Of(upright), new(1, 2, 149, 127), Surface.Of(from), back, tint);
        Blend.LayTurned(Surface.Of(turned), new(1, 2, 149, 127), Surface.Of(from), back with { M12 = 1e-9f }, tint);

        Assert.Equal(turned.Bytes, upright.Bytes);
        Assert.NotEqual(SKColors.SteelBlue, upright.GetPixel(70 + Math.Sign(scaleX) * 9, 60 + Math.Sign(scaleY) * 9));
    }
}
