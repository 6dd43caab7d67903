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
/// picture put together from parts equals one drawn at once. Unoptimised, as .NET first runs new code, it would take seconds
/// for the first frames: hence the attributes.
/// </summary>
static unsafe partial class Blend
{
    const int Lanes = 8;
    const int OneBits = 16; // places in the source are counted in 1/65536 pixel
    const double One = 1 << OneBits;

    static Vector256<uint> EvenBytes => Vector256.Create(0x00FF00FFu);

    /// <summary>A colour and opacity to multiply with, ready for use.</summary>
    public readonly struct Tint(Color color)
    {
        public readonly Vector256<ushort> RedBlue = Pair(color.B * color.A, color.R * color.A),
            GreenAlpha = Pair(color.G * color.A, color.A);
        public readonly bool IsNone = color == Color.White;

        static Vector256<ushort> Pair(float low, float high) => Vector256.Create(Byte(low) | Byte(high) << 16).AsUInt16();
        static uint Byte(float part) => (uint)MathF.Round(Math.Clamp(part, 0, 1) * 255);
    }

    /// <summary>A colour as a premultiplied pixel.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static uint Pack(Color color) => Multiply(Vector256<uint>.AllBitsSet, new(color))[0];

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Fill(Surface to, SKRectI area, Color color)
    {
        var source = Vector256.Create(Pack(color));
        for (var y = area.Top; y < area.Bottom; y++)
        {
            var row = to.Row(y);
            if (color.A >= 1) new Span<uint>(row + area.Left, area.Width).Fill(source[0]);
            else
                for (var x = area.Left; x < area.Right; x += Lanes)
                    if (area.Right - x >= Lanes) Over(source, Vector256.Load(row + x)).Store(row + x);
                    else LayRest(row + x, area.Right - x, source, new(Color.White));
        }
    }

    /// <summary>A pixel times a share of 255.</summary>
    public static uint Scale(uint pixel, uint share)
    {
        if (share == 255 || pixel == 0) return pixel;
        return (pixel >> 24) * share / 255 << 24 | (pixel >> 16 & 255) * share / 255 << 16 | (pixel >> 8 & 255)
            * share / 255 << 8 | (pixel & 255) * share / 255;
    }

    /// <summary>Leaves of each pixel as much as another surface of the same size has there, or lacks.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Mask(Surface to, Surface mask, bool isInside)
    {
        var outside = Vector256.Create(isInside ? 0u : 255u);
        for (var y = 0; y < to.Height; y++)
        {
            uint* row = to.Row(y), shares = mask.Row(y);
            var x = 0;
            for (; x <= to.Width - Lanes; x += Lanes)
                Scale(Vector256.Load(row + x), Vector256.Load(shares + x) >> 24 ^ outside).Store(row + x);
            if (x == to.Width) continue;
            var rest = Scale(LoadRest(row + x, to.Width - x), LoadRest(shares + x, to.Width - x) >> 24 ^ outside);
            for (var i = 0; x + i < to.Width; i++) row[x + i] = rest[i];
        }
    }

    /// <summary>Whether no pixel of an area is clear, or partly so.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static bool IsSolid(Surface surface, SKRectI area)
    {
        for (var y = area.Top; y < area.Bottom; y++)
        {
            var row = surface.Row(y);
            var all = Vector256<uint>.AllBitsSet;
            var x = area.Left;
            for (; x <= area.Right - Lanes; x += Lanes) all &= Vector256.Load(row + x);
            for (; x < area.Right; x++) all &= Vector256.Create(row[x]);
            if (!AreSolid(all)) return false;
        }
        return area.Width > 0 && area.Height > 0;
    }

    /// <summary>Lays the source with its corner on a pixel.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Lay(Surface to, SKRectI clip, Surface from, int left, int top, in Tint tint)
    {
        clip = Pixels.Common(clip, new(left, top, left + from.Width, top + from.Height));
        for (var y = clip.Top; y < clip.Bottom; y++)
        {
            uint* row = to.Row(y), source = from.Row(y - top) - left;
            var x = clip.Left;
            for (; x <= clip.Right - Lanes; x += Lanes)
            {
                var color = Vector256.Load(source + x);
                if (Vector256.EqualsAll(color, default)) continue;
                if (!tint.IsNone) color = Multiply(color, tint);
                (AreSolid(color) ? color : Over(color, Vector256.Load(row + x))).Store(row + x);
            }
            if (x < clip.Right) LayRest(row + x, clip.Right - x, LoadRest(source + x, clip.Right - x), tint);
        }
    }

    /// <summary>Lays the source turned and stretched; its outermost pixels are taken to be empty.</summary>
    /// <param name="back">From the target's pixels to those of the source.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void LayTurned(Surface to, SKRectI clip, Surface from, in Matrix3x2 back, in Tint tint)
    {
        if (back is { M12: 0, M21: 0, M11: > -LongestStep and < LongestStep } && MixesRows(from))
        {
            LayUpright(to, clip, from, back, tint);
            return;
        }
        int stepX = (int)Math.Round(back.M11 * One), stepY = (int)Math.Round(back.M12 * One);
        long endX = (long)(from.Width - 1) << OneBits, endY = (long)(from.Height - 1) << OneBits;
        Vector256<ushort> partsX = Parts(stepX), partsY = Parts(stepY),
            halfX = Vector256.Create((ushort)(stepX * Lanes / 2)), halfY = Vector256.Create((ushort)(stepY * Lanes / 2));
        for (var y = clip.Top; y < clip.Bottom; y++)
        {
            // The place of the row's pixel 0, which may lie far outside.
            var startX = (long)Math.Floor((back.M11 * 0.5 + back.M21 * (y + 0.5) + back.M31 - 0.5) * One);
            var startY = (long)Math.Floor((back.M12 * 0.5 + back.M22 * (y + 0.5) + back.M32 - 0.5) * One);
            int left = clip.Left, right = clip.Right;
            Narrow(ref left, ref right, startX, stepX, endX);
            Narrow(ref left, ref right, startY, stepY, endY);
            var row = to.Row(y);
            int placeX = (int)(startX + (long)left * stepX), placeY = (int)(startY + (long)left * stepY);
            Vector256<ushort> partX = Vector256.Create((ushort)placeX) + partsX, partY = Vector256.Create((ushort)placeY) + partsY;
            var x = left;
            for (; x <= right - Lanes; x += Lanes)
            {
                var color = Vector256.Narrow(
                    Sample(from, placeX, placeY, stepX, stepY, Lanes, partX, partY),
                    Sample(from, placeX + Lanes / 2 * stepX, placeY + Lanes / 2 * stepY, stepX, stepY, Lanes, partX + halfX,
                        partY + halfY));
                (placeX, placeY) = (placeX + Lanes * stepX, placeY + Lanes * stepY);
                (partX, partY) = (partX + halfX + halfX, partY + halfY + halfY);
                if (Vector256.EqualsAll(color, default)) continue;
                if (!tint.IsNone) color = Multiply(color, tint);
                (AreSolid(color) ? color : Over(color, Vector256.Load(row + x))).Store(row + x);
            }
            for (; x < right; x += Lanes / 2)
            {
                var count = Math.Min(right - x, Lanes / 2);
                LayRest(row + x, count, Vector256.Narrow(Sample(from, placeX, placeY, stepX, stepY, count, partX, partY), default), tint);
                (placeX, placeY) = (placeX + Lanes / 2 * stepX, placeY + Lanes / 2 * stepY);
                (partX, partY) = (partX + halfX, partY + halfY);
            }
        }
    }

    /// <summary>Makes four of each pixel, as far as there is room: a window may have become smaller since.</summary>
    public static void Double(Surface to, Surface from) => Parallel.For(0, Math.Min(from.Height, (to.Height + 1) / 2), y =>
    {
        Double(to.Row(2 * y), from.Row(y), Math.Min(to.Width, 2 * from.Width));
        if (2 * y + 1 < to.Height) new Span<uint>(to.Row(2 * y), to.Width).CopyTo(new(to.Row(2 * y + 1), to.Width));
    });

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Double(uint* to, uint* from, int width)
    {
        var x = 0;
        for (; x <= width - 2 * Lanes; x += 2 * Lanes)
        {
            var (first, second) = Vector256.Widen(Vector256.Load(from + x / 2));
            (first | first << 32).AsUInt32().Store(to + x);
            (second | second << 32).AsUInt32().Store(to + x + Lanes);
        }
        for (; x < width; x++) to[x] = from[x / 2];
    }

    /// <summary>Makes each pixel the mean of four.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Halve(Surface to, Surface from)
    {
        for (var y = 0; y < to.Height; y++)
        {
            uint* row = to.Row(y), upper = from.Row(2 * y), lower = from.Row(2 * y + 1);
            var x = 0;
            for (; x <= to.Width - Lanes; x += Lanes)
                Vector256.Narrow(Means(Vector256.Load(upper + 2 * x), Vector256.Load(lower + 2 * x)),
                    Means(Vector256.Load(upper + 2 * x + Lanes), Vector256.Load(lower + 2 * x + Lanes))).Store(row + x);
            for (; x < to.Width; x++)
                row[x] = (uint)Means(LoadRest(upper + 2 * x, 2), LoadRest(lower + 2 * x, 2))[0];
        }
    }

    /// <summary>The mean of four pixels, eight times.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector256<uint> Mean(Vector256<uint> a, Vector256<uint> b, Vector256<uint> c, Vector256<uint> d)
    {
        var half = Vector256.Create(0x00020002u);
        var even = (a & EvenBytes) + (b & EvenBytes) + (c & EvenBytes) + (d & EvenBytes) + half >> 2;
        var odd = (a >> 8 & EvenBytes) + (b >> 8 & EvenBytes) + (c >> 8 & EvenBytes) + (d >> 8 & EvenBytes) + half >> 2;
        return even & EvenBytes | (odd & EvenBytes) << 8;
    }

    /// <summary>The means of two pixels and the two below them, four times, each in the lower half of 64 bits.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<ulong> Means(Vector256<uint> upper, Vector256<uint> lower)
    {
        var even = ((upper & EvenBytes) + (lower & EvenBytes)).AsUInt64();
        var odd = ((upper >> 8 & EvenBytes) + (lower >> 8 & EvenBytes)).AsUInt64();
        var half = Vector256.Create((ushort)2);
        return (Mean(even) | Mean(odd) << 8).AsUInt64() & Vector256.Create(0xFFFFFFFFul);

        Vector256<ushort> Mean(Vector256<ulong> sums) => (sums + (sums >> 32)).AsUInt16() + half >> 2;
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

    /// <summary>What four pixels, a step apart, add to the fraction of a place; each stands in all parts of 64 bits.</summary>
    static Vector256<ushort> Parts(int step)
    {
        const ulong InAll = 0x0001000100010001;
        return Vector256.Create(0, (ushort)step * InAll, (ushort)(2 * step) * InAll, (ushort)(3 * step) * InAll).AsUInt16();
    }

    /// <summary>
    /// Four pixels, each in the lower half of 64 bits and mixed of the four around its place; those after the last one wanted are of no
    /// account. Plain loads of two neighbours at once beat the processor's own gathering.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<ulong> Sample(in Surface from, int x, int y, int stepX, int stepY, int count, Vector256<ushort> partX,
        Vector256<ushort> partY)
    {
        uint* pa = Place(from, x, y), pb = count < 2 ? pa : Place(from, x + stepX, y + stepY),
            pc = count < 3 ? pa : Place(from, x + 2 * stepX, y + 2 * stepY), pd = count < 4 ? pa
                : Place(from, x + 3 * stepX, y + 3 * stepY);
        var upper = Vector256.Create(*(ulong*)pa, *(ulong*)pb, *(ulong*)pc, *(ulong*)pd).AsUInt16();
        var lower = Vector256.Create(*(ulong*)(pa + from.Stride), *(ulong*)(pb + from.Stride), *(ulong*)(pc + from.Stride),
            *(ulong*)(pd + from.Stride)).AsUInt16();

        var below = partY >> 8;
        var above = Vector256.Create((ushort)256) - below;
        var half = Vector256.Create((ushort)128);
        var even = (upper & EvenBytes.AsUInt16()) * above + (lower & EvenBytes.AsUInt16()) * below + half >> 8;
        var odd = (upper >> 8) * above + (lower >> 8) * below + half >> 8;

        // the left neighbour gets what the right one leaves
        var across = (partX >> 8 ^ Vector256.Create(0x00000000FFFFFFFFul).AsUInt16()) + Vector256.Create(0x0000000001010101ul).AsUInt16();
        var evens = (even * across).AsUInt64();
        var odds = (odd * across).AsUInt64();
        even = (evens + (evens >> 32)).AsUInt16() + half >> 8;
        odd = (odds + (odds >> 32)).AsUInt16() + half >> 8;
        return (even | odd << 8).AsUInt64() & Vector256.Create(0xFFFFFFFFul);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static uint* Place(in Surface from, int x, int y) => (uint*)from.First + (nint)(y >> OneBits) * from.Stride + (x >> OneBits);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static bool AreSolid(Vector256<uint> colors) => Vector256.GreaterThanOrEqualAll(colors, Vector256.Create(0xFF000000u));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector256<uint> Over(Vector256<uint> color, Vector256<uint> below) =>
        color + Scale(below, Vector256.Create(255u) - (color >> 24));

    /// <summary>Multiplies pixels by shares of 255.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<uint> Scale(Vector256<uint> pixels, Vector256<uint> shares)
    {
        var both = (shares | shares << 16).AsUInt16();
        return Part(pixels & EvenBytes, both) | Part(pixels >> 8 & EvenBytes, both) << 8;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<uint> Multiply(Vector256<uint> color, in Tint tint) =>
        Part(color & EvenBytes, tint.RedBlue) | Part(color >> 8 & EvenBytes, tint.GreenAlpha) << 8;

    /// <summary>Multiplies by a share of 255, and rounds.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<uint> Part(Vector256<uint> value, Vector256<ushort> share)
    {
        var product = value.AsUInt16() * share + Vector256.Create((ushort)128);
        return (product + (product >> 8) >> 8).AsUInt32();
    }

    /// <summary>The end of a row, which has no room for a whole vector.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void LayRest(uint* to, int count, Vector256<uint> color, in Tint tint)
    {
        if (!tint.IsNone) color = Multiply(color, tint);
        color = Over(color, LoadRest(to, count));
        for (var i = 0; i < count; i++) to[i] = color[i];
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static Vector256<uint> LoadRest(uint* from, int count)
    {
        if (Avx2.IsSupported)
            return Avx2.MaskLoad(from, Vector256.LessThan(Vector256.Create(0, 1, 2, 3, 4, 5, 6, 7), Vector256.Create(count)).AsUInt32());
        var rest = stackalloc uint[Lanes];
        for (var i = 0; i < count; i++) rest[i] = from[i];
        return Vector256.Load(rest);
    }
}
