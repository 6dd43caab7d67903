using SkiaSharp;
using Svg.Skia;

namespace NV.Baker;

/// <summary>A picture of the project's drawings, each above its name, for whoever looks for one.</summary>
static class ArtSheet
{
    const int Columns = 12, Size = 150, Line = 22, Between = 10;

    /// <param name="words">Only those whose names have one of them; all if there are none.</param>
    /// <returns>How many there are.</returns>
    public static int Draw(string file, params string[] words)
    {
        var drawings = Ingredients.Drawings.Order(StringComparer.Ordinal)
            .Where(path => words.Length == 0 || words.Any(Path.GetFileNameWithoutExtension(path).Contains)).ToList();
        if (drawings.Count == 0) return 0;
        var rows = (drawings.Count + Columns - 1) / Columns;
        using var bitmap = new SKBitmap(Columns * (Size + Between) + Between, rows * (Size + Line + Between) + Between);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(new(0xE6, 0xEC, 0xF4)); // white things are seen, too
        using var font = new SKFont(SKTypeface.Default, 13);
        using var ink = new SKPaint { Color = new(0x23, 0x2F, 0x46), IsAntialias = true };
        foreach (var (i, path) in drawings.Index())
        {
            using var svg = new SKSvg();
            if (svg.Load(path) is not { } picture) continue;
            var (frame, name) = (picture.CullRect, Path.GetFileNameWithoutExtension(path));
            var scale = Size / Math.Max(frame.Width, frame.Height);
            canvas.Save();
            canvas.Translate(Between + i % Columns * (Size + Between), Between + i / Columns * (Size + Line + Between));
            canvas.DrawText(name, Size / 2f, Size + Line - 6, SKTextAlign.Center,
                new(SKTypeface.Default, Math.Min(font.Size, font.Size * Size / font.MeasureText(name))), ink);
            canvas.Translate((Size - frame.Width * scale) / 2, (Size - frame.Height * scale) / 2);
            canvas.Scale(scale);
            canvas.Translate(-frame.Left, -frame.Top);
            canvas.DrawPicture(picture);
            canvas.Restore();
        }
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, data.ToArray());
        return drawings.Count;
    }
}
