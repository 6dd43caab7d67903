using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using System.Runtime.Intrinsics.X86;
using SkiaSharp;

namespace NV.Engine;

/// <summary>Premultiplied pixels in memory.</summary>
readonly unsafe record struct Surface(nint First, int Stride, int Width, int Height)
{
    public uint* Row(int y) => (uint*)First + (nint)y * Stride;

    public static Surface Of(SKBitmap bitmap) => new(bitmap.GetPixels(), bitmap.RowBytes / 4, bitmap.Width, bitmap.Height);
}

/// <summary>
/// Lays one surface over another, eight pixels at a time. What becomes of a pixel never depends on the clip, so that a
/// picture put together from parts equals one drawn at once.
/// </summary>
static unsafe class Blend
{
    const int Lanes = 8;
    const int OneBits = 16; // places in the source are counted in 1/65536 pixel

    static readonly Vector256<uint> _twoParts = Vector256.Create(0x00FF00FFu), _steps = Vector256.Create(0u, 1, 2, 3, 4, 5, 6, 7);

    /// <summary>A colour and opacity to multiply with, ready for use.</summary>
    public readonly struct Tint(Color color)
    {
        public readonly Vector256<ushort> RedBlue = Pair(color.B * color.A, color.R * color.A), GreenAlpha = Pair(color.G * color.A, color.A);
        public readonly bool IsNone = color == Color.White;

        static Vector256<ushort> Pair(float low, float high) => Vector256.Create(Byte(low) | Byte(high) << 16).AsUInt16();
        static uint Byte(float part) => (uint)MathF.Round(Math.Clamp(part, 0, 1) * 255);
    }

    public static void Fill(Surface to, SKRectI area, Color color)
    {
        var tint = new Tint(color);
        var source = Multiply(Vector256<uint>.AllBitsSet, tint);
        for (var y = area.Top; y < area.Bottom; y++)
        {
            var row = to.Row(y);
            if (color.A >= 1) new Span<uint>(row + area.Left, area.Width).Fill(source[0]);
            else
                for (var x = area.Left; x < area.Right; x += Lanes) Store(row + x, area.Right - x, Over(source, Load(row + x, area.Right - x)));
        }
    }

    /// <summary>Lays the source with its corner on a pixel.</summary>
    public static void Lay(Surface to, SKRectI clip, Surface from, int left, int top, in Tint tint)
    {
        clip = Pixels.Common(clip, new(left, top, left + from.Width, top + from.Height));
        for (var y = clip.Top; y < clip.Bottom; y++)
        {
            uint* row = to.Row(y), source = from.Row(y - top) - left;
            for (var x = clip.Left; x < clip.Right; x += Lanes)
            {
                var count = clip.Right - x;
                var color = Load(source + x, count);
                if (Vector256.EqualsAll(color, default)) continue;
                if (!tint.IsNone) color = Multiply(color, tint);
                Store(row + x, count, Over(color, Load(row + x, count)));
            }
        }
    }

    /// <summary>Lays the source turned and stretched; its outermost pixels are taken to be empty.</summary>
    /// <param name="back">From the target's pixels to those of the source.</param>
    public static void LayTurned(Surface to, SKRectI clip, Surface from, in Matrix3x2 back, in Tint tint)
    {
        const double One = 1 << OneBits;
        int stepX = (int)Math.Round(back.M11 * One), stepY = (int)Math.Round(back.M12 * One);
        long endX = (long)(from.Width - 1) << OneBits, endY = (long)(from.Height - 1) << OneBits;
        var steps = _steps.AsInt32();
        Vector256<int> stepsX = steps * stepX, stepsY = steps * stepY, stride = Vector256.Create(from.Stride);
        for (var y = clip.Top; y < clip.Bottom; y++)
        {
            // The place of the row's pixel 0, which may lie far outside.
            var startX = (long)Math.Floor((back.M11 * 0.5 + back.M21 * (y + 0.5) + back.M31 - 0.5) * One);
            var startY = (long)Math.Floor((back.M12 * 0.5 + back.M22 * (y + 0.5) + back.M32 - 0.5) * One);
            int left = clip.Left, right = clip.Right;
            Narrow(ref left, ref right, startX, stepX, endX);
            Narrow(ref left, ref right, startY, stepY, endY);
            var row = to.Row(y);
            for (var x = left; x < right; x += Lanes)
            {
                var count = right - x;
                int placeX = (int)(startX + (long)x * stepX), placeY = (int)(startY + (long)x * stepY);
                Vector256<int> u = Vector256.Create(placeX), v = Vector256.Create(placeY);
                if (count >= Lanes) (u, v) = (u + stepsX, v + stepsY);
                else
                {
                    var isInside = Vector256.LessThan(steps, Vector256.Create(count));
                    (u, v) = (u + (stepsX & isInside), v + (stepsY & isInside));
                }
                var color = Sample(from, u, v, stride);
                if (Vector256.EqualsAll(color, default)) continue;
                if (!tint.IsNone) color = Multiply(color, tint);
                Store(row + x, count, Over(color, Load(row + x, count)));
            }
        }
    }

    /// <summary>Keeps the pixels whose place lies from 0 up to the end.</summary>
    static void Narrow(ref int left, ref int right, long start, int step, long end)
    {
        if (step == 0)
        {
            if (start < 0 || start >= end) right = left;
            return;
        }
        if (step < 0) (start, step) = (end - 1 - start, -step);
        left = (int)Math.Clamp(CeilingOf(-start, step), left, right);
        right = (int)Math.Clamp(CeilingOf(end - start, step), left, right);
    }

    static long CeilingOf(long value, long by) => value > 0 ? (value + by - 1) / by : -(-value / by);

    /// <summary>Mixes the four pixels around each place.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<uint> Sample(in Surface from, Vector256<int> u, Vector256<int> v, Vector256<int> stride)
    {
        var first = (v >> OneBits) * stride + (u >> OneBits);
        var pixels = (uint*)from.First;
        Vector256<uint> a = Gather(pixels, first), b = Gather(pixels + 1, first),
            c = Gather(pixels + from.Stride, first), d = Gather(pixels + from.Stride + 1, first);
        Vector256<ushort> x = Share(u), y = Share(v), restX = Vector256.Create((ushort)256) - x, restY = Vector256.Create((ushort)256) - y;
        var low = Mix(Mix(a & _twoParts, b & _twoParts, restX, x), Mix(c & _twoParts, d & _twoParts, restX, x), restY, y);
        var high = Mix(Mix(a >> 8 & _twoParts, b >> 8 & _twoParts, restX, x), Mix(c >> 8 & _twoParts, d >> 8 & _twoParts, restX, x), restY, y);
        return low | high << 8;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<ushort> Share(Vector256<int> place)
    {
        var share = place >> 8 & Vector256.Create(0xFF);
        return (share | share << 16).AsUInt16();
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<uint> Mix(Vector256<uint> a, Vector256<uint> b, Vector256<ushort> shareA, Vector256<ushort> shareB) =>
        (a.AsUInt16() * shareA + b.AsUInt16() * shareB + Vector256.Create((ushort)128) >> 8).AsUInt32();

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<uint> Gather(uint* pixels, Vector256<int> index) => Avx2.IsSupported
        ? Avx2.GatherVector256(pixels, index, 4)
        : Vector256.Create(pixels[index[0]], pixels[index[1]], pixels[index[2]], pixels[index[3]], pixels[index[4]], pixels[index[5]], pixels[index[6]], pixels[index[7]]);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<uint> Over(Vector256<uint> color, Vector256<uint> below)
    {
        var rest = Vector256.Create(255u) - (color >> 24);
        var rests = (rest | rest << 16).AsUInt16();
        return color + (Part(below & _twoParts, rests) | Part(below >> 8 & _twoParts, rests) << 8);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<uint> Multiply(Vector256<uint> color, in Tint tint) =>
        Part(color & _twoParts, tint.RedBlue) | Part(color >> 8 & _twoParts, tint.GreenAlpha) << 8;

    /// <summary>Times a share of 255, rounded.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<uint> Part(Vector256<uint> value, Vector256<ushort> share)
    {
        var product = value.AsUInt16() * share + Vector256.Create((ushort)128);
        return (product + (product >> 8) >> 8).AsUInt32();
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<uint> Load(uint* from, int count) => count >= Lanes ? Vector256.Load(from) : LoadRest(from, count);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Store(uint* to, int count, Vector256<uint> value)
    {
        if (count >= Lanes) value.Store(to);
        else
            for (var i = 0; i < count; i++) to[i] = value[i];
    }

    static Vector256<uint> LoadRest(uint* from, int count)
    {
        var rest = stackalloc uint[Lanes];
        for (var i = 0; i < count; i++) rest[i] = from[i];
        return Vector256.Load(rest);
    }
}
