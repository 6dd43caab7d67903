using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using SkiaSharp;

namespace NV.Engine;

/// <summary>
/// Most of what grows or shrinks stands upright. Then each row is first mixed as a whole of the two rows around it, and only its pixels
/// are looked up one by one: that takes a quarter less time, and comes to the same.
/// </summary>
static unsafe partial class Blend
{
    /// <summary>The greatest width of a source whose rows are mixed: wider ones don't fit on the stack.</summary>
    public const int MostMixed = 8000;

    /// <summary>The longest step between two places, in pixels of the source: four places then lie within eight of them.</summary>
    const float LongestStep = 2.3f;

    /// <summary>Beyond both ends of a mixed row: eight places are looked up at once, also where fewer are wanted.</summary>
    const int Room = 4 * Lanes;

    /// <summary>Whether that helps: some processors look up pixels one by one anyway.</summary>
    public static bool MixesRows(Surface from) => Vector256.IsHardwareAccelerated && from.Width <= MostMixed;

    /// <summary>
    /// Fills an area, at most <see cref="MostMixed"/> wide, with a whole picture, which may shrink to half its width. The library takes
    /// three times as long.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization), SkipLocalsInit]
    public static void Stretch(Surface to, SKRectI area, Surface from, bool isOpaque)
    {
        var opacity = Vector256.Create(isOpaque ? 0xFF000000 : 0);
        double scaleX = (double)from.Width / area.Width, scaleY = (double)from.Height / area.Height;
        var step = (int)Math.Round(scaleX * One);
        var clip = Pixels.Common(area, new(0, 0, to.Width, to.Height));
        // The outermost pixels go on beyond the edges.
        var mixed = stackalloc uint[from.Width + 2 + Room];
        // Counted from the area's edge: what becomes of a pixel must not depend on the clip.
        var start = (int)((scaleX * 0.5 + 0.5) * One) + (clip.Left - area.Left) * step;
        for (var y = clip.Top; y < clip.Bottom; y++)
        {
            var place = (int)Math.Floor((scaleY * (y - area.Top + 0.5) - 0.5) * One);
            var upper = place >> OneBits;
            Mix(mixed + 1, from.Row(Math.Max(upper, 0)), from.Row(Math.Min(upper + 1, from.Height - 1)), from.Width, (ushort)place);
            (mixed[0], mixed[from.Width + 1]) = (mixed[1], mixed[from.Width]);
            var row = to.Row(y);
            var across = new Walk(mixed, start, step);
            var x = clip.Left;
            for (; x <= clip.Right - Lanes; x += Lanes) (across.Next() | opacity).Store(row + x);
            if (x == clip.Right) continue;
            var rest = across.Next() | opacity;
            for (var i = 0; x + i < clip.Right; i++) row[x + i] = rest[i];
        }
    }

    /// <summary>Lays an upright picture on a surface, as <see cref="LayTurned"/> does a turned one.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization), SkipLocalsInit]
    static void LayUpright(Surface to, SKRectI clip, Surface from, in Matrix3x2 back, in Tint tint)
    {
        int left = clip.Left, right = clip.Right, step = (int)Math.Round(back.M11 * One);
        var start = (long)Math.Floor((back.M11 * 0.5 + back.M31 - 0.5) * One);
        Narrow(ref left, ref right, start, step, (long)(from.Width - 1) << OneBits);
        if (left >= right) return;
        long first = start + (long)left * step, last = first + (long)(right - left - 1) * step;
        var (begin, end) = ((int)(Math.Min(first, last) >> OneBits), (int)(Math.Max(first, last) >> OneBits) + 2);
        var room = stackalloc uint[end - begin + 2 * Room];
        var mixed = room + Room;
        for (var y = clip.Top; y < clip.Bottom; y++)
        {
            var place = (long)Math.Floor((back.M22 * (y + 0.5) + back.M32 - 0.5) * One);
            if (place < 0 || place >= (long)(from.Height - 1) << OneBits) continue;
            var source = from.Row((int)(place >> OneBits)) + begin;
            Mix(mixed, source, source + from.Stride, end - begin, (ushort)place);
            var row = to.Row(y);
            var across = new Walk(mixed, (int)(first - ((long)begin << OneBits)), step);
            var x = left;
            for (; x <= right - Lanes; x += Lanes)
            {
                var color = across.Next();
                if (Vector256.EqualsAll(color, default)) continue;
                if (!tint.IsNone) color = Multiply(color, tint);
                (AreSolid(color) ? color : Over(color, Vector256.Load(row + x))).Store(row + x);
            }
            if (x < right) LayRest(row + x, right - x, across.Next(), tint);
        }
    }

    /// <param name="part">How near the lower row is: the fraction of a place, in 1/65536 pixel.</param>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Mix(uint* to, uint* upper, uint* lower, int count, ushort part)
    {
        var below = Vector256.Create((ushort)(part >> 8));
        var i = 0;
        for (; i <= count - Lanes; i += Lanes) Between(Vector256.Load(upper + i), Vector256.Load(lower + i), below).Store(to + i);
        // there is room for more than the rest
        if (i < count) Between(LoadRest(upper + i, count - i), LoadRest(lower + i, count - i), below).Store(to + i);
    }

    /// <param name="part">How near the second ones are, of 256.</param>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<uint> Between(Vector256<uint> first, Vector256<uint> second, Vector256<ushort> part)
    {
        Vector256<ushort> a = first.AsUInt16(), b = second.AsUInt16(), low = EvenBytes.AsUInt16(), half = Vector256.Create((ushort)128);
        var even = ((b & low) - (a & low)) * part + (a << 8) + half >> 8;
        var odd = ((b >> 8) - (a >> 8)) * part + (a & ~low) + half & ~low;
        return (even | odd).AsUInt32();
    }

    /// <summary>Goes along a row, step by step, and mixes the two pixels around each place.</summary>
    ref struct Walk
    {
        readonly uint* _row;

        /// <summary>How far it is to the next place, and from the first of four to the one furthest to the left.</summary>
        readonly int _step, _reach;
        Vector256<int> _places;

        public Walk(uint* row, int place, int step)
        {
            _row = row;
            (_step, _reach) = (step, Math.Min(0, step * (Lanes / 2 - 1)));
            _places = Vector256.Create(place) + Vector256.Create(0, 1, 2, 3, 4, 5, 6, 7) * step;
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public Vector256<uint> Next()
        {
            int first = _places[0] + _reach >> OneBits, second = _places[4] + _reach >> OneBits;
            var index = ((_places >> OneBits) - Vector256.Create(Vector128.Create(first), Vector128.Create(second))).AsUInt32();
            uint* a = _row + first, b = _row + second;
            var left = Pick(Vector256.Load(a), Vector256.Load(b), index);
            var right = Pick(Vector256.Load(a + 1), Vector256.Load(b + 1), index);
            var part = _places >>> 8 & Vector256.Create(255);
            _places += Vector256.Create(_step * Lanes);
            return Between(left, right, (part | part << 16).AsUInt16());
        }

        /// <summary>Picks four pixels of the first eight, and four of the second.</summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static Vector256<uint> Pick(Vector256<uint> first, Vector256<uint> second, Vector256<uint> index) =>
            Vector256.ConditionalSelect(Vector256.Create(~0u, ~0u, ~0u, ~0u, 0, 0, 0, 0), Vector256.ShuffleNative(first, index),
                Vector256.ShuffleNative(second, index));
    }
}
