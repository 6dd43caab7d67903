using System.Buffers;
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using System.Runtime.InteropServices;

namespace NV.Engine;

/// <summary>
/// Draws triangles with depth and true perspective, eight pixels at a time and in strips that fit the processor's cache. Every pixel is
/// the mean of four, so that edges come out smooth; on a very large area it is one.
/// </summary>
sealed unsafe class Raster
{
    const int Lanes = 8, TallestStrip = 16;

    /// <summary>The pixels of a strip. With their depths, they fit into the processor's cache.</summary>
    const int StripPixels = 1 << 16;

    /// <summary>
    /// How many pixels are worth further threads: below the first number, these would cost more time than they save. Above the second one,
    /// edges aren't smoothed, since nobody sees that.
    /// </summary>
    const int WorthSharing = 100_000, MostSmooth = 2_500_000;

    /// <summary>
    /// A point on the screen, and what changes evenly between points there: all of it but the place is divided by the distance.
    /// </summary>
    readonly record struct Corner(float X, float Y, Vector4 Depth, Vector4 Surface);

    /// <summary>A triangle from its highest corner to its lowest, with what its values gain from pixel to pixel.</summary>
    struct Face
    {
        public Corner A, B, C;
        public Vector4 DepthAcross, DepthDown, SurfaceAcross, SurfaceDown;
        public uint[]? Pixels;
        public int Size;
        public Vector4 Color;
        public bool IsClear;
    }

    readonly record struct Bins(int[] Starts, int[] Order)
    {
        public ReadOnlySpan<int> Of(int strip) => Order.AsSpan(Starts[strip]..Starts[strip + 1]);
    }

    /// <summary>
    /// Memory for the colours and depths of strips. A pool of the runtime would keep some for each thread that has ever drawn a strip.
    /// </summary>
    static readonly ConcurrentStack<uint[]> _free = [];

    readonly Surface _to;
    readonly Sight _sight;
    readonly Vector2 _origin;
    readonly List<(Vector3 Direction, float Intensity)> _lights;
    readonly List<Face> _faces = [], _clearFaces = [];
    readonly int _scale, _stride, _stripHeight;

    /// <summary>The places in both lists of what each strip shows.</summary>
    Bins _strips, _clearStrips;

    /// <summary>Frees what is kept for the next frame: there may be none with solid things for long.</summary>
    public static void Tidy() => _free.Clear();

    /// <param name="origin">Where in the surface the point lies from which the sight reckons.</param>
    public Raster(Surface to, Sight sight, Vector2 origin, List<(Vector3 Direction, float Intensity)> lights)
    {
        (_to, _sight, _origin, _lights) = (to, sight, origin, lights);
        _scale = to.Width * to.Height > MostSmooth ? 1 : 2;
        _stride = (to.Width * _scale + Lanes - 1) / Lanes * Lanes;
        _stripHeight = Math.Clamp(StripPixels / Math.Max(_stride * _scale, 1), 1, TallestStrip);
    }

    public void Add(Model model, in Matrix4x4 place)
    {
        if (model.Mesh is not { } mesh || IsOutside(model, place * _sight.Matrix)) return;
        var (points, normals) = model.Shape();
        var seen = ArrayPool<(Vector4 Place, float Light)>.Shared.Rent(points.Length);
        var flat = ArrayPool<Vector2>.Shared.Rent(points.Length);
        var matrix = place * _sight.Matrix;
        for (var i = 0; i < points.Length; i++)
        {
            var at = Vector4.Transform(points[i], matrix);
            seen[i] = (at, LightOn(Vector3.Normalize(Vector3.TransformNormal(normals[i], place))));
            flat[i] = (new Vector2(at.X, at.Y) / at.W + _origin) * _scale;
        }
        for (var i = 0; i < Math.Min(mesh._parts.Count, model.Materials.Length); i++)
            if (model.Seen(i) is { } material) Add(mesh._parts[i], material, seen, flat);
        ArrayPool<(Vector4, float)>.Shared.Return(seen);
        ArrayPool<Vector2>.Shared.Return(flat);
    }

    /// <summary>Replaces what the surface shows.</summary>
    public void Draw()
    {
        var strips = (_to.Height + _stripHeight - 1) / _stripHeight;
        (_strips, _clearStrips) = (Sort(_faces, strips), Sort(_clearFaces, strips));
        if (_to.Width * _to.Height >= WorthSharing)
        {
            Parallel.For(0, strips, TakePixels, (strip, _, pixels) => DrawStrip(strip, pixels), Return);
            return;
        }
        var pixels = TakePixels();
        for (var strip = 0; strip < strips; strip++) DrawStrip(strip, pixels);
        Return(pixels);
    }

    /// <summary>
    /// Whether nothing of the model can be seen, because the box around it lies behind the eye or beyond an edge of the surface.
    /// </summary>
    bool IsOutside(Model model, in Matrix4x4 matrix)
    {
        bool behind = !_sight.IsFlat, left = true, right = true, above = true, below = true;
        for (var corner = 0; corner < 8; corner++)
        {
            var place = Vector4.Transform(Diorama.Corner(model, corner), matrix);
            var (x, y) = (place.X + _origin.X * place.W, place.Y + _origin.Y * place.W);
            behind &= place.W < _sight.Near;
            left &= x < 0;
            right &= x > _to.Width * place.W;
            above &= y < 0;
            below &= y > _to.Height * place.W;
        }
        return behind || left || right || above || below;
    }

    float LightOn(Vector3 normal)
    {
        var sum = 0f;
        foreach (var (direction, intensity) in _lights) sum += intensity * (0.62f - 0.38f * Vector3.Dot(normal, direction));
        return Math.Min(sum, 1);
    }

    /// <param name="flat">Where the points lie on the surface, as far as they lie before the eye.</param>
    void Add(MeshPart part, Material material, (Vector4 Place, float Light)[] seen, Vector2[] flat)
    {
        Span<(Vector4 Place, Vector3 Surface)> corners = stackalloc (Vector4, Vector3)[4];
        var levels = material.Levels;
        for (var i = 0; i < part.Corners.Count; i += 3)
        {
            var behind = 0;
            for (var j = 0; j < 3; j++)
            {
                var (place, light) = seen[part.Corners[i + j]];
                var at = part.Places[i + j];
                corners[j] = (place, new(light, at.X, at.Y));
                if (IsBehind(place)) behind++;
            }
            if (behind == 3 || (behind == 0 && IsHidden(flat[part.Corners[i]], flat[part.Corners[i + 1]], flat[part.Corners[i + 2]],
                material.IsTwoSided))) continue;
            var count = behind == 0 ? 3 : CutOff(corners);
            for (var j = 2; j < count; j++) Add(material, levels, See(corners[0]), See(corners[j - 1]), See(corners[j]));
        }
    }

    /// <summary>
    /// Whether a triangle is seen from behind, is too small, or lies beside the surface. In a large model most are so, and this is a quick
    /// test.
    /// </summary>
    bool IsHidden(Vector2 a, Vector2 b, Vector2 c, bool isTwoSided)
    {
        Vector2 ab = b - a, ac = c - a, min = Vector2.Min(a, Vector2.Min(b, c)), max = Vector2.Max(a, Vector2.Max(b, c));
        return (!isTwoSided && ab.X * ac.Y < ab.Y * ac.X) || max.X < 0 || max.Y < 0 || min.X > _to.Width * _scale
            || min.Y > _to.Height * _scale || Pixel(min.Y) == Pixel(max.Y) || Pixel(min.X) == Pixel(max.X);
    }

    bool IsBehind(Vector4 place) => !_sight.IsFlat && place.W < _sight.Near;

    /// <summary>Takes away what lies behind the eye; a triangle may keep four corners.</summary>
    int CutOff(Span<(Vector4 Place, Vector3 Surface)> corners)
    {
        Span<(Vector4 Place, Vector3 Surface)> old = [corners[0], corners[1], corners[2]];
        var count = 0;
        for (var i = 0; i < 3; i++)
        {
            var (from, to) = (old[i], old[(i + 1) % 3]);
            if (!IsBehind(from.Place)) corners[count++] = from;
            if (IsBehind(from.Place) == IsBehind(to.Place)) continue;
            var share = (_sight.Near - from.Place.W) / (to.Place.W - from.Place.W);
            corners[count++] = (Vector4.Lerp(from.Place, to.Place, share), Vector3.Lerp(from.Surface, to.Surface, share));
        }
        return count;
    }

    Corner See((Vector4 Place, Vector3 Surface) point)
    {
        var (place, near) = (point.Place, 1 / point.Place.W);
        return new((place.X * near + _origin.X) * _scale, (place.Y * near + _origin.Y) * _scale,
            new(place.Z * near, near, _sight.HazeAt(place.W) * near, 0), new Vector4(point.Surface, 0) * near);
    }

    void Add(Material material, uint[][]? levels, in Corner a, in Corner b, in Corner c)
    {
        float abX = b.X - a.X, abY = b.Y - a.Y, acX = c.X - a.X, acY = c.Y - a.Y, area = abX * acY - abY * acX;
        if (area == 0 || !float.IsFinite(area) || (area < 0 && !material.IsTwoSided)) return; // seen from behind
        Vector4 depthB = b.Depth - a.Depth, depthC = c.Depth - a.Depth, surfaceB = b.Surface - a.Surface, surfaceC = c.Surface - a.Surface;
        var face = new Face
        {
            A = a, B = b, C = c,
            DepthAcross = (depthB * acY - depthC * abY) / area, DepthDown = (depthC * abX - depthB * acX) / area,
            SurfaceAcross = (surfaceB * acY - surfaceC * abY) / area, SurfaceDown = (surfaceC * abX - surfaceB * acX) / area,
            Color = new Vector4(material.Color.B, material.Color.G, material.Color.R, 1) * material.Color.A * 255,
            IsClear = material.Color.A < 1,
        };
        if (levels != null)
        {
            face.Pixels = levels[LevelFor(a, b, c, area, levels[0].Length, levels.Length)];
            face.Size = (int)MathF.Sqrt(face.Pixels.Length);
        }
        if (face.B.Y < face.A.Y) (face.A, face.B) = (face.B, face.A);
        if (face.C.Y < face.B.Y) (face.B, face.C) = (face.C, face.B);
        if (face.B.Y < face.A.Y) (face.A, face.B) = (face.B, face.A);
        if (face.C.Y < 0 || face.A.Y > _to.Height * _scale || Pixel(face.A.Y) == Pixel(face.C.Y)) return;
        (face.IsClear ? _clearFaces : _faces).Add(face);
    }

    /// <summary>The size of a picture at which one of its pixels comes to about one of the screen.</summary>
    static int LevelFor(in Corner a, in Corner b, in Corner c, float area, int pixels, int levels)
    {
        Vector2 pa = PlaceOf(a), ab = PlaceOf(b) - pa, ac = PlaceOf(c) - pa;
        var share = Math.Abs((ab.X * ac.Y - ab.Y * ac.X) / area) * pixels;
        return Math.Clamp((int)MathF.Round(MathF.Log2(Math.Max(share, 1)) / 2), 0, levels - 1);

        static Vector2 PlaceOf(in Corner corner) => new Vector2(corner.Surface.Y, corner.Surface.Z) / corner.Depth.Y;
    }

    /// <summary>
    /// Sorts the faces by strips. With many faces, it would take longer to look through all of them for each strip than to draw them.
    /// </summary>
    Bins Sort(List<Face> faces, int strips)
    {
        var height = _stripHeight * _scale;
        var starts = new int[strips + 1];
        foreach (ref readonly var face in CollectionsMarshal.AsSpan(faces))
        {
            var (first, last) = Strips(face);
            for (var strip = first; strip <= last; strip++) starts[strip + 1]++;
        }
        for (var strip = 0; strip < strips; strip++) starts[strip + 1] += starts[strip];
        var (order, next) = (new int[starts[strips]], starts.ToArray());
        for (var i = 0; i < faces.Count; i++)
        {
            var (first, last) = Strips(CollectionsMarshal.AsSpan(faces)[i]);
            for (var strip = first; strip <= last; strip++) order[next[strip]++] = i;
        }
        return new(starts, order);

        (int, int) Strips(in Face face) =>
            (Math.Clamp(Pixel(face.A.Y) / height, 0, strips - 1), Math.Clamp((Pixel(face.C.Y) - 1) / height, 0, strips - 1));
    }

    uint[] DrawStrip(int strip, uint[] pixels)
    {
        var (top, rows) = (strip * _stripHeight, Math.Min(_stripHeight, _to.Height - strip * _stripHeight));
        if (_strips.Of(strip).IsEmpty && _clearStrips.Of(strip).IsEmpty)
        {
            for (var y = top; y < top + rows; y++) new Span<uint>(_to.Row(y), _to.Width).Clear();
            return pixels;
        }
        var (height, size) = (rows * _scale, _stride * rows * _scale);
        fixed (uint* color = pixels)
        {
            var depth = (float*)(color + size);
            new Span<uint>(color, size).Clear();
            new Span<float>(depth, size).Fill(float.NegativeInfinity);
            var part = new Surface((nint)color, _stride, _to.Width * _scale, height);
            foreach (var face in _strips.Of(strip)) Draw(CollectionsMarshal.AsSpan(_faces)[face], part, depth, top * _scale);
            foreach (var face in _clearStrips.Of(strip)) Draw(CollectionsMarshal.AsSpan(_clearFaces)[face], part, depth, top * _scale);
            var to = new Surface((nint)_to.Row(top), _to.Stride, _to.Width, rows);
            if (_scale == 2) Blend.Halve(to, part);
            else
                for (var y = 0; y < rows; y++) new Span<uint>(part.Row(y), _to.Width).CopyTo(new(to.Row(y), _to.Width));
        }
        return pixels;
    }

    uint[] TakePixels() => _stride * _scale > StripPixels ? new uint[2 * _stride * _scale]
        : _free.TryPop(out var pixels) ? pixels : new uint[2 * StripPixels];

    static void Return(uint[] pixels)
    {
        if (pixels.Length == 2 * StripPixels) _free.Push(pixels);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void Draw(in Face face, Surface to, float* depths, int top)
    {
        int first = Math.Max(Pixel(face.A.Y), top), end = Math.Min(Pixel(face.C.Y), top + to.Height);
        // Two rows that become one have the same colours. Pictures need all their pixels.
        var rows = face.Pixels == null ? _scale : 1;
        for (var y = first / rows * rows; y < end; y += rows)
        {
            var upper = y < first ? default : Row(face, y);
            var lower = rows == 1 || y + 1 == end ? default : Row(face, y + 1);
            if (upper.Right + lower.Right > 0)
                DrawRows(face, to.Row(y - top), depths + (nint)(y - top) * to.Stride, rows == 1 ? 0 : to.Stride, upper, lower, y);
        }

        (int Left, int Right) Row(in Face face, int y)
        {
            var middle = y + 0.5f;
            var (x1, x2) = (Along(face.A, face.C, middle), middle < face.B.Y ? Along(face.A, face.B, middle)
                : Along(face.B, face.C, middle));
            int left = Math.Max(0, Pixel(Math.Min(x1, x2))), right = Math.Min(to.Width, Pixel(Math.Max(x1, x2)));
            return left < right ? (left, right) : default;
        }

        // Both neighbours of an edge reckon from its upper end, so that they meet.
        static float Along(in Corner from, in Corner to, float y) => from.X + (to.X - from.X) * ((y - from.Y) / (to.Y - from.Y));
    }

    /// <summary>The first pixel whose middle lies at that place or after it.</summary>
    static int Pixel(float place) => (int)MathF.Ceiling(Math.Clamp(place, -1e6f, 1e6f) - 0.5f);

    /// <summary>Draws what a face has in one row, or in two at once.</summary>
    /// <param name="next">How far it is to the second row; 0 without one.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void DrawRows(in Face face, uint* colors, float* depths, int next, (int Left, int Right) upper, (int Left, int Right) lower, int row)
    {
        if (upper.Right == 0) upper = (lower.Left, lower.Left);
        if (lower.Right == 0) lower = (upper.Left, upper.Left);
        int start = Math.Min(upper.Left, lower.Left) / Lanes * Lanes, right = Math.Max(upper.Right, lower.Right),
            fullFrom = Math.Max(upper.Left, lower.Left), fullTo = next == 0 ? upper.Right : Math.Min(upper.Right, lower.Right);
        var steps = Vector256.Create(0f, 1, 2, 3, 4, 5, 6, 7);
        float x = start + 0.5f - face.A.X, y = row + (next == 0 ? 0.5f : 1) - face.A.Y;
        Vector4 depth = face.A.Depth + face.DepthAcross * x + face.DepthDown * y,
            surface = face.A.Surface + face.SurfaceAcross * x + face.SurfaceDown * y;
        if (next != 0) depth.X -= face.DepthDown.X / 2;
        Vector256<float> z = steps * face.DepthAcross.X + Vector256.Create(depth.X), near = steps * face.DepthAcross.Y
            + Vector256.Create(depth.Y),
            hazes = steps * face.DepthAcross.Z + Vector256.Create(depth.Z),
            lights = steps * face.SurfaceAcross.X + Vector256.Create(surface.X),
            across = steps * face.SurfaceAcross.Y + Vector256.Create(surface.Y), up = steps * face.SurfaceAcross.Z
                + Vector256.Create(surface.Z);
        Vector256<float> full = Vector256.Create(255f), red = Vector256.Create(face.Color.Z), green = Vector256.Create(face.Color.Y),
            blue = Vector256.Create(face.Color.X), alpha = Vector256.Create(face.Color.W), down = Vector256.Create(face.DepthDown.X);
        var hasHaze = _sight.HazeTo > 0;
        Vector256<float> hazeRed = Vector256.Create(_sight.Haze.R), hazeGreen = Vector256.Create(_sight.Haze.G),
            hazeBlue = Vector256.Create(_sight.Haze.B);
        var isSolid = !face.IsClear && face.Pixels == null;
        for (var at = start; at < right; at += Lanes)
        {
            var isSeen = Vector256.GreaterThan(z, Vector256.Load(depths + at));
            var isSeenBelow = next == 0 ? default : Vector256.GreaterThan(z + down, Vector256.Load(depths + next + at));
            if (at < fullFrom || at + Lanes > fullTo)
            {
                var places = steps + Vector256.Create((float)at);
                isSeen &= Within(places, upper);
                isSeenBelow &= Within(places, lower);
            }
            if ((isSeen | isSeenBelow) != default)
            {
                var far = Vector256<float>.One / near;
                var light = lights * far;
                if (face.Pixels != null) (blue, green, red, alpha) = Sample(face, across * far, up * far);
                Vector256<float> b = Vector256.MinNative(blue * light, alpha), g = Vector256.MinNative(green * light, alpha),
                    r = Vector256.MinNative(red * light, alpha);
                if (hasHaze)
                {
                    // Between two rows it may lie a little beyond the face.
                    var haze = Vector256.MinNative(Vector256.MaxNative(hazes * far, default), Vector256<float>.One);
                    b += (alpha * hazeBlue - b) * haze;
                    g += (alpha * hazeGreen - g) * haze;
                    r += (alpha * hazeRed - r) * haze;
                }
                var color = Pack(b) | Pack(g) << 8 | Pack(r) << 16 | Pack(alpha) << 24;
                // What hardly covers anything hides nothing behind it that is drawn later.
                var hides = isSolid ? Vector256<float>.AllBitsSet : Vector256.GreaterThan(alpha, full / 2);
                Put(colors + at, depths + at, color, z, isSeen, hides, isSolid);
                if (next != 0) Put(colors + next + at, depths + next + at, color, z + down, isSeenBelow, hides, isSolid);
            }
            z += Vector256.Create(face.DepthAcross.X * Lanes);
            near += Vector256.Create(face.DepthAcross.Y * Lanes);
            hazes += Vector256.Create(face.DepthAcross.Z * Lanes);
            lights += Vector256.Create(face.SurfaceAcross.X * Lanes);
            across += Vector256.Create(face.SurfaceAcross.Y * Lanes);
            up += Vector256.Create(face.SurfaceAcross.Z * Lanes);
        }

        static Vector256<float> Within(Vector256<float> places, (int Left, int Right) row) =>
            Vector256.GreaterThanOrEqual(places, Vector256.Create((float)row.Left))
                & Vector256.LessThan(places, Vector256.Create((float)row.Right));

        static Vector256<uint> Pack(Vector256<float> value) =>
            Vector256.ConvertToInt32Native(Vector256.MaxNative(value, default) + Vector256.Create(0.5f)).AsUInt32();
    }

    /// <summary>Lays colours over those of a row, where they are seen.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Put(uint* colors, float* depths, Vector256<uint> color, Vector256<float> z, Vector256<float> isSeen, Vector256<float> hides,
        bool isSolid)
    {
        var below = Vector256.Load(colors);
        if (!isSolid) color = Blend.Over(color, below);
        Vector256.ConditionalSelect(isSeen & hides, z, Vector256.Load(depths)).Store(depths);
        Vector256.ConditionalSelect(isSeen.AsUInt32(), color, below).Store(colors);
    }

    /// <summary>The picture's nearest pixels, in the order blue, green, red, opacity.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static (Vector256<float>, Vector256<float>, Vector256<float>, Vector256<float>) Sample(in Face face, Vector256<float> across,
        Vector256<float> up)
    {
        var (size, pixels) = (Vector256.Create((float)face.Size), face.Pixels!);
        var last = Vector256.Create(face.Size - 1);
        var columns = Vector256.ConvertToInt32Native(Vector256.Floor(across * size)) & last;
        var rows = last - (Vector256.ConvertToInt32Native(Vector256.Floor(up * size)) & last);
        var places = rows * face.Size + columns;
        var found = Vector256.Create(pixels[places[0]], pixels[places[1]], pixels[places[2]], pixels[places[3]], pixels[places[4]],
            pixels[places[5]], pixels[places[6]], pixels[places[7]]);
        var mask = Vector256.Create(255u);
        return (Part(found & mask), Part(found >> 8 & mask), Part(found >> 16 & mask), Part(found >> 24));

        static Vector256<float> Part(Vector256<uint> value) => Vector256.ConvertToSingle(value.AsInt32());
    }
}
