/*
 * Decodes the file once on opening and then hands out copies of that picture at a steady pace, as
 * a camera would its frames.
 */
using SkiaSharp;

namespace NV.Engine;

/// <summary>Shows a picture file as if it were filmed, for machines without a camera.</summary>
sealed class FileCamera(string file) : VideoCamera
{
    const double Interval = 0.1;

    SKBitmap? _picture;
    double _nextAt;

    public override string Name => Path.GetFileName(file);

    protected override bool Open(int width, int height)
    {
        using var picture = File.Exists(file) ? SKBitmap.Decode(file) : null;
        if (picture == null) Log.Warning($"'{file}' is no picture, so the camera stays dark.");
        _picture = picture?.Copy(SKColorType.Bgra8888);
        return _picture != null;
    }

    protected override void Close() => _picture?.Dispose();

    protected override SKBitmap? Take()
    {
        if (Clock.RealNow < _nextAt) return null;
        // Counted from now, so frames missed during a delay aren't made up for; until then Take
        // gives null.
        _nextAt = Clock.RealNow + Interval;
        return _picture!.Copied();
    }
}
