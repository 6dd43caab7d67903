using System.Buffers;
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using System.Runtime.InteropServices;

namespace NV.Engine;

/// <summary>
/// Draws triangles with depth and true perspective, eight pixels at a time and in strips that fit the processor's cache. Edges come out
/// smooth: each pixel has four points, and each of them shows what lies in front there. But a face has one colour in the whole pixel,
/// unless there is a picture on it.
/// </summary>
sealed unsafe class Raster
{
    const int Lanes = 8, TallestStrip = 16;

    /// <summary>
    /// Eight pixels side by side are a cell. It has the colours of their upper left points, then those of the upper right, lower left and
    /// lower right ones, and then the depths of all in the same order.
    /// </summary>
    const int CellSize = 8 * Lanes;

    /// <summary>The cells of a strip, which fit into the processor's cache.</summary>
    const int StripCells = 2048;

    /// <summary>How many pixels are worth further threads: below that, these would cost more time than they save.</summary>
    const int WorthSharing = 100_000;

    /// <summary>How bright a light of 1 makes what it falls on from the side, and by how much that changes when it is turned.</summary>
    const float FromAside = 0.62f, Turned = 0.38f;

    /// <summary>What a cell has: nothing yet; pixels of one colour each, which stands in the first place; or pixels of several.</summary>
    enum Filling : byte { None, Plain, Mixed }

    /// <summary>Where a face has the same colour, so that this is reckoned only once.</summary>
    enum Evenness : byte { Nowhere, InRows, Everywhere }

    /// <summary>
    /// A point on the screen, and what changes evenly between points there: depth, light, and the place in a picture; and haze.
    /// </summary>
    readonly record struct Corner(float X, float Y, Vector4 Values, float Haze);

    /// <summary>A triangle from its highest corner to its lowest, with what its values gain from pixel to pixel.</summary>
    struct Face
    {
        public Corner A;
        public float MiddleX, MiddleY, EndY;

        /// <summary>
        /// How far the edges go to the right with each row: from the highest corner to the lowest, to the middle one, and on.
        /// </summary>
        public float Long, Upper, Lower;

        public Vector4 Across, Down;

        /// <summary>
        /// The least and the greatest that depth and light are at a corner. At an edge, pixels may have their middle beyond.
        /// </summary>
        public float Farthest, Nearest, Darkest, Brightest;

        /// <summary>What the haze gains from pixel to pixel.</summary>
        public float HazeAcross, HazeDown;

        public Vector4 Color;
        public Evenness Evenness;

        /// <summary>The number of its picture, or -1, and how wide that is.</summary>
        public int Picture, Size;

        /// <summary>Where it begins and ends at four heights: the wrong way round where it isn't there.</summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public readonly (Vector128<float> Left, Vector128<float> Right) Rows(Vector128<float> y)
        {
            // Both neighbours of an edge reckon from its upper end, so that they meet.
            Vector128<float> x = Vector128.Create(A.X), from = y - Vector128.Create(A.Y), middle = Vector128.Create(MiddleY),
                x1 = x + from * Long, x2 = Vector128.ConditionalSelect(Vector128.LessThan(y, middle), x + from * Upper,
                    Vector128.Create(MiddleX) + (y - middle) * Lower),
                isThere = Vector128.GreaterThanOrEqual(from, default) & Vector128.LessThan(y, Vector128.Create(EndY));
            return (Vector128.ConditionalSelect(isThere, Vector128.MinNative(x1, x2), Vector128.Create(float.MaxValue)),
                Vector128.ConditionalSelect(isThere, Vector128.MaxNative(x1, x2), Vector128.Create(float.MinValue)));
        }
    }

    readonly record struct Bins(int[] Starts, int[] Order)
    {
        public ReadOnlySpan<int> Of(int strip) => Order.AsSpan(Starts[strip]..Starts[strip + 1]);
    }

    /// <summary>
    /// Memory for the cells of strips. A pool of the runtime would keep some for each thread that has ever drawn a strip.
    /// </summary>
    static readonly ConcurrentStack<uint[]> _free = [];

    /// <summary>Lists that have the room for the faces of a frame.</summary>
    static readonly ConcurrentStack<List<Face>> _freeLists = [];

    readonly Surface _to;
    readonly Sight _sight;
    readonly Vector2 _origin;
    readonly List<(Vector3 Direction, float Intensity)> _lights;
    readonly List<Face> _faces = TakeList(), _clearFaces = TakeList();
    readonly List<uint[]> _pictures = [];
    readonly int _cells, _stripHeight;

    /// <summary>Whether nothing is dark, wherever it looks.</summary>
    readonly bool _isBright;

    /// <summary>The places in both lists of what each strip shows.</summary>
    Bins _strips, _clearStrips;

    /// <summary>Frees what is kept for the next frame: there may be none with solid things for long.</summary>
    public static void Tidy()
    {
        _free.Clear();
        _freeLists.Clear();
    }

    /// <param name="origin">Where in the surface the point lies from which the sight reckons.</param>
    public Raster(Surface to, Sight sight, Vector2 origin, List<(Vector3 Direction, float Intensity)> lights)
    {
        (_to, _sight, _origin, _lights) = (to, sight, origin, lights);
        _cells = (to.Width + Lanes - 1) / Lanes;
        _stripHeight = Math.Clamp(StripCells / Math.Max(_cells, 1), 1, TallestStrip);
        _isBright = lights.Sum(static light => light.Intensity) * (FromAside - Turned) >= 1;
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
            seen[i] = (at, _isBright ? 1 : LightOn(Vector3.Normalize(Vector3.TransformNormal(normals[i], place))));
            flat[i] = new Vector2(at.X, at.Y) / at.W + _origin;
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
            Parallel.For(0, strips, TakeCells, (strip, _, cells) => DrawStrip(strip, cells), Return);
        else
        {
            var cells = TakeCells();
            for (var strip = 0; strip < strips; strip++) DrawStrip(strip, cells);
            Return(cells);
        }
        Return(_faces);
        Return(_clearFaces);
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
        foreach (var (direction, intensity) in _lights) sum += intensity * (FromAside - Turned * Vector3.Dot(normal, direction));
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
        return (!isTwoSided && ab.X * ac.Y < ab.Y * ac.X) || max.X < 0 || max.Y < 0 || min.X > _to.Width || min.Y > _to.Height
            || Point(min.Y) == Point(max.Y) || Point(min.X) == Point(max.X);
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
        return new(place.X * near + _origin.X, place.Y * near + _origin.Y, new Vector4(place.Z, point.Surface.X, point.Surface.Y,
            point.Surface.Z) * near, _sight.HazeAt(place.W) * near);
    }

    void Add(Material material, uint[][]? levels, Corner a, Corner b, Corner c)
    {
        const float Smallest = 1e-20f; // no point lies in it
        float abX = b.X - a.X, abY = b.Y - a.Y, acX = c.X - a.X, acY = c.Y - a.Y, area = abX * acY - abY * acX;
        if (!(Math.Abs(area) > Smallest) || !float.IsFinite(area) || (area < 0 && !material.IsTwoSided)) return; // seen from behind
        var (size, picture) = (0, -1);
        if (levels != null)
        {
            var pixels = levels[LevelFor(a, b, c, area, levels[0].Length, levels.Length)];
            (size, picture) = ((int)MathF.Sqrt(pixels.Length), _pictures.Count);
            _pictures.Add(pixels);
        }
        Vector4 ab = b.Values - a.Values, ac = c.Values - a.Values;
        Vector4 across = (ab * acY - ac * abY) / area, down = (ac * abX - ab * acX) / area;
        float abHaze = b.Haze - a.Haze, acHaze = c.Haze - a.Haze;
        if (b.Y < a.Y) (a, b) = (b, a);
        if (c.Y < b.Y) (b, c) = (c, b);
        if (b.Y < a.Y) (a, b) = (b, a);
        if (c.Y < 0 || a.Y > _to.Height || Point(a.Y) == Point(c.Y)) return;
        var face = new Face
        {
            A = a, MiddleX = b.X, MiddleY = b.Y, EndY = c.Y, Long = (c.X - a.X) / (c.Y - a.Y), Upper = (b.X - a.X) / (b.Y - a.Y),
            Lower = (c.X - b.X) / (c.Y - b.Y), Across = across, Down = down, Picture = picture, Size = size,
            HazeAcross = (abHaze * acY - acHaze * abY) / area, HazeDown = (acHaze * abX - abHaze * acX) / area,
            Color = new Vector4(material.Color.B, material.Color.G, material.Color.R, 1) * material.Color.A * 255,
            Farthest = Math.Min(a.Values.X, Math.Min(b.Values.X, c.Values.X)),
            Nearest = Math.Max(a.Values.X, Math.Max(b.Values.X, c.Values.X)),
        };
        float lightA = LightOf(a), lightB = LightOf(b), lightC = LightOf(c);
        (face.Darkest, face.Brightest) = (Math.Min(lightA, Math.Min(lightB, lightC)), Math.Max(lightA, Math.Max(lightB, lightC)));
        face.Evenness = EvennessOf(face);
        (material.Color.A < 1 ? _clearFaces : _faces).Add(face);
    }

    float LightOf(in Corner corner) => _sight.IsFlat ? corner.Values.Y : corner.Values.Y / corner.Values.X;

    Evenness EvennessOf(in Face face)
    {
        const float Unseen = 1 / 512f; // half of what a colour can change by
        if (face.Picture >= 0 || face.Brightest - face.Darkest > Unseen) return Evenness.Nowhere;
        if (_sight.HazeAt(1 / face.Farthest) - _sight.HazeAt(1 / face.Nearest) < Unseen) return Evenness.Everywhere;
        return (Math.Abs(face.Across.X) + Math.Abs(face.HazeAcross)) * _to.Width / face.Farthest < Unseen ? Evenness.InRows
            : Evenness.Nowhere;
    }

    /// <summary>The size of a picture at which one of its pixels comes to about one of the points.</summary>
    int LevelFor(in Corner a, in Corner b, in Corner c, float area, int pixels, int levels)
    {
        Vector2 pa = PlaceOf(a), ab = PlaceOf(b) - pa, ac = PlaceOf(c) - pa;
        var share = Math.Abs((ab.X * ac.Y - ab.Y * ac.X) / (4 * area)) * pixels;
        return Math.Clamp((int)MathF.Round(MathF.Log2(Math.Max(share, 1)) / 2), 0, levels - 1);

        Vector2 PlaceOf(in Corner corner) => new Vector2(corner.Values.Z, corner.Values.W) / (_sight.IsFlat ? 1 : corner.Values.X);
    }

    /// <summary>
    /// Sorts the faces by strips. With many faces, it would take longer to look through all of them for each strip than to draw them.
    /// </summary>
    Bins Sort(List<Face> faces, int strips)
    {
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

        (int, int) Strips(in Face face) => (Math.Clamp(Point(face.A.Y) / 2 / _stripHeight, 0, strips - 1),
            Math.Clamp((Point(face.EndY) - 1) / 2 / _stripHeight, 0, strips - 1));
    }

    uint[] DrawStrip(int strip, uint[] memory)
    {
        var (top, rows) = (strip * _stripHeight, Math.Min(_stripHeight, _to.Height - strip * _stripHeight));
        if (_strips.Of(strip).IsEmpty && _clearStrips.Of(strip).IsEmpty)
        {
            for (var y = top; y < top + rows; y++) new Span<uint>(_to.Row(y), _to.Width).Clear();
            return memory;
        }
        var fillings = stackalloc Filling[_cells * rows];
        new Span<Filling>(fillings, _cells * rows).Clear();
        fixed (uint* cells = memory)
        {
            foreach (var face in _strips.Of(strip)) Draw(CollectionsMarshal.AsSpan(_faces)[face], cells, fillings, top, rows);
            foreach (var face in _clearStrips.Of(strip)) Draw(CollectionsMarshal.AsSpan(_clearFaces)[face], cells, fillings, top, rows);
            for (var row = 0; row < rows; row++) Finish(_to.Row(top + row), cells + row * _cells * CellSize, fillings + row * _cells);
        }
        return memory;
    }

    uint[] TakeCells() => _cells > StripCells ? new uint[_cells * CellSize]
        : _free.TryPop(out var cells) ? cells : new uint[StripCells * CellSize];

    static void Return(uint[] cells)
    {
        if (cells.Length == StripCells * CellSize) _free.Push(cells);
    }

    static List<Face> TakeList() => _freeLists.TryPop(out var faces) ? faces : [];

    static void Return(List<Face> faces)
    {
        faces.Clear();
        _freeLists.Push(faces);
    }

    /// <summary>The first point at that place or after it. Each pixel has two.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static int Point(float place) => (int)MathF.Ceiling(Math.Clamp(place, -1e6f, 1e6f) * 2 - 0.5f);

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void Draw(in Face face, uint* cells, Filling* fillings, int top, int rows)
    {
        var color = face.Evenness == Evenness.Everywhere ? ColorsOf(face, default, 0) : default;
        Vector128<float> heights = Vector128.Create(0.25f, 0.75f, 1.25f, 1.75f), lefts = default, rights = default;
        var lowerHalf = Vector128.Create(2, 3, 2, 3);
        int first = Math.Max(Point(face.A.Y) / 2, top), end = Math.Min((Point(face.EndY) + 1) / 2, top + rows);
        for (var y = first; y < end; y++)
        {
            // Two rows have four heights.
            if ((y - first) % 2 == 0) (lefts, rights) = face.Rows(Vector128.Create((float)y) + heights);
            else (lefts, rights) = (Vector128.Shuffle(lefts, lowerHalf), Vector128.Shuffle(rights, lowerHalf));
            (float Left, float Right) upper = (lefts[0], rights[0]), lower = (lefts[1], rights[1]);
            float left = Math.Max(Math.Min(upper.Left, lower.Left), 0), right = Math.Min(Math.Max(upper.Right, lower.Right), _to.Width);
            if (left >= right) continue;
            if (face.Evenness == Evenness.InRows) color = ColorsOf(face, Vector256.Create(left - face.A.X), y + 0.5f - face.A.Y);
            var row = (y - top) * _cells;
            DrawRow(face, cells + row * CellSize, fillings + row, (int)left / Lanes, ((int)MathF.Ceiling(right) + Lanes - 1) / Lanes, upper,
                lower, y + 0.5f - face.A.Y, color);
        }
    }

    /// <summary>Draws what a face has in some cells of a row.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void DrawRow(in Face face, uint* cells, Filling* fillings, int first, int end, (float Left, float Right) upper,
        (float Left, float Right) lower, float y, Vector256<uint> color)
    {
        const float Aside = 0.25f; // from the middle of a pixel to its points
        float wholeFrom = Math.Max(upper.Left, lower.Left) - Aside, wholeTo = Math.Min(upper.Right, lower.Right) - Lanes + Aside;
        var steps = Vector256.Create(0.5f, 1.5f, 2.5f, 3.5f, 4.5f, 5.5f, 6.5f, 7.5f);
        var aside = Vector256.Create(Aside);
        for (var cell = first; cell < end; cell++)
        {
            var colors = cells + cell * CellSize;
            var depths = (float*)colors + 4 * Lanes;
            var left = cell * Lanes;
            var places = steps + Vector256.Create((float)left);
            var x = places - Vector256.Create(face.A.X);
            var depth = x * face.Across.X + Vector256.Create(face.A.Values.X + face.Down.X * y);
            Vector256<float> right = Vector256.Create(face.Across.X * Aside), below = Vector256.Create(face.Down.X * Aside),
                a = depth - right - below, b = depth + right - below, c = depth - right + below, d = depth + right + below,
                seenA = Vector256<float>.AllBitsSet, seenB = seenA, seenC = seenA, seenD = seenA;
            if (left < wholeFrom || left > wholeTo)
            {
                (seenA, seenB) = (Within(places - aside, upper), Within(places + aside, upper));
                (seenC, seenD) = (Within(places - aside, lower), Within(places + aside, lower));
                // In a very thin face, rounding could lead far away.
                (a, b) = (Clamp(a, face.Farthest, face.Nearest), Clamp(b, face.Farthest, face.Nearest));
                (c, d) = (Clamp(c, face.Farthest, face.Nearest), Clamp(d, face.Farthest, face.Nearest));
            }
            if (fillings[cell] != Filling.None)
            {
                seenA &= Vector256.GreaterThan(a, Vector256.Load(depths));
                seenB &= Vector256.GreaterThan(b, Vector256.Load(depths + Lanes));
                seenC &= Vector256.GreaterThan(c, Vector256.Load(depths + 2 * Lanes));
                seenD &= Vector256.GreaterThan(d, Vector256.Load(depths + 3 * Lanes));
            }
            if ((seenA | seenB | seenC | seenD) == default) continue;
            if (face.Evenness == Evenness.Nowhere && face.Picture < 0) color = ColorsOf(face, x, y);
            if (face.Picture < 0 && face.Color.W >= 255 && (seenA & seenB & seenC & seenD).AsUInt32() == Vector256<uint>.AllBitsSet)
            {
                fillings[cell] = Filling.Plain;
                color.Store(colors);
                a.Store(depths);
                b.Store(depths + Lanes);
                c.Store(depths + 2 * Lanes);
                d.Store(depths + 3 * Lanes);
                continue;
            }
            Divide(colors, ref fillings[cell]);
            if (face.Picture < 0)
            {
                var isSolid = face.Color.W >= 255;
                Put(colors, color, a, seenA, isSolid);
                Put(colors + Lanes, color, b, seenB, isSolid);
                Put(colors + 2 * Lanes, color, c, seenC, isSolid);
                Put(colors + 3 * Lanes, color, d, seenD, isSolid);
            }
            else
            {
                Put(colors, ColorsOf(face, x - aside, y - Aside), a, seenA, isSolid: false);
                Put(colors + Lanes, ColorsOf(face, x + aside, y - Aside), b, seenB, isSolid: false);
                Put(colors + 2 * Lanes, ColorsOf(face, x - aside, y + Aside), c, seenC, isSolid: false);
                Put(colors + 3 * Lanes, ColorsOf(face, x + aside, y + Aside), d, seenD, isSolid: false);
            }
        }

        static Vector256<float> Within(Vector256<float> places, (float Left, float Right) row) =>
            Vector256.GreaterThanOrEqual(places, Vector256.Create(row.Left)) & Vector256.LessThan(places, Vector256.Create(row.Right));
    }

    /// <summary>Gives each point of a cell a colour and a depth of its own.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Divide(uint* colors, ref Filling filling)
    {
        if (filling == Filling.Mixed) return;
        var color = filling == Filling.None ? default : Vector256.Load(colors);
        for (var point = 0; point < 4; point++)
        {
            color.Store(colors + point * Lanes);
            if (filling == Filling.None) Vector256.Create(float.NegativeInfinity).Store((float*)colors + (4 + point) * Lanes);
        }
        filling = Filling.Mixed;
    }

    /// <summary>Lays colours over those of one point of each pixel, where they are seen.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Put(uint* colors, Vector256<uint> color, Vector256<float> depth, Vector256<float> isSeen, bool isSolid)
    {
        var depths = (float*)colors + 4 * Lanes;
        var below = Vector256.Load(colors);
        // What hardly covers anything hides nothing behind it that is drawn later.
        var hides = isSolid ? isSeen : isSeen & Vector256.GreaterThan(color >> 24, Vector256.Create(128u)).AsSingle();
        if (!isSolid) color = Blend.Over(color, below);
        Vector256.ConditionalSelect(hides, depth, Vector256.Load(depths)).Store(depths);
        Vector256.ConditionalSelect(isSeen.AsUInt32(), color, below).Store(colors);
    }

    /// <summary>Reckons the colours of a face at some places, seen from its highest corner.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    Vector256<uint> ColorsOf(in Face face, Vector256<float> x, float y)
    {
        var start = face.A.Values + face.Down * y;
        var far = _sight.IsFlat ? Vector256<float>.One
            : Vector256<float>.One / Clamp(x * face.Across.X + Vector256.Create(start.X), face.Farthest, face.Nearest);
        var light = Clamp((x * face.Across.Y + Vector256.Create(start.Y)) * far, face.Darkest, face.Brightest);
        var (blue, green, red, alpha) = face.Picture < 0
            ? (Vector256.Create(face.Color.X), Vector256.Create(face.Color.Y), Vector256.Create(face.Color.Z),
                Vector256.Create(face.Color.W))
            : Sample(_pictures[face.Picture], face.Size, (x * face.Across.Z + Vector256.Create(start.Z)) * far,
                (x * face.Across.W + Vector256.Create(start.W)) * far);
        (blue, green, red) = (blue * light, green * light, red * light);
        if (_sight.HazeTo > 0)
        {
            var haze = Clamp((x * face.HazeAcross + Vector256.Create(face.A.Haze + face.HazeDown * y)) * far, 0, 1);
            blue += (alpha * _sight.Haze.B - blue) * haze;
            green += (alpha * _sight.Haze.G - green) * haze;
            red += (alpha * _sight.Haze.R - red) * haze;
        }
        return Whole(blue) | Whole(green) << 8 | Whole(red) << 16 | Whole(alpha) << 24;

        static Vector256<uint> Whole(Vector256<float> value) => Vector256.ConvertToInt32Native(value + Vector256.Create(0.5f)).AsUInt32();
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<float> Clamp(Vector256<float> value, float least, float most) =>
        Vector256.MinNative(Vector256.MaxNative(value, Vector256.Create(least)), Vector256.Create(most));

    /// <summary>A picture's nearest pixels, in the order blue, green, red, opacity.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static (Vector256<float>, Vector256<float>, Vector256<float>, Vector256<float>) Sample(uint[] pixels, int size, Vector256<float> across,
        Vector256<float> up)
    {
        var last = Vector256.Create(size - 1);
        var columns = Vector256.ConvertToInt32Native(Vector256.Floor(across * size)) & last;
        var rows = last - (Vector256.ConvertToInt32Native(Vector256.Floor(up * size)) & last);
        var places = rows * size + columns;
        var found = Vector256.Create(pixels[places[0]], pixels[places[1]], pixels[places[2]], pixels[places[3]], pixels[places[4]],
            pixels[places[5]], pixels[places[6]], pixels[places[7]]);
        var mask = Vector256.Create(255u);
        return (Part(found & mask), Part(found >> 8 & mask), Part(found >> 16 & mask), Part(found >> 24));

        static Vector256<float> Part(Vector256<uint> value) => Vector256.ConvertToSingle(value.AsInt32());
    }

    /// <summary>Makes each pixel of a row the mean of its points.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void Finish(uint* to, uint* cells, Filling* fillings)
    {
        for (var cell = 0; cell < _cells; cell++, cells += CellSize)
        {
            var color = fillings[cell] switch
            {
                Filling.None => default,
                Filling.Plain => Vector256.Load(cells),
                _ => Blend.Mean(Vector256.Load(cells), Vector256.Load(cells + Lanes), Vector256.Load(cells + 2 * Lanes),
                    Vector256.Load(cells + 3 * Lanes)),
            };
            if ((cell + 1) * Lanes <= _to.Width) color.Store(to + cell * Lanes);
            else
                for (var x = cell * Lanes; x < _to.Width; x++) to[x] = color[x % Lanes];
        }
    }
}
