namespace NV.Engine;

/// <summary>What meshes are built of. Every step returns the mesh, for the next one.</summary>
public sealed partial class Mesh
{
    /// <summary>A flat piece; its corners go clockwise as seen from outside, and the first is the picture's lower left.</summary>
    public Mesh Quad(int part, Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        int ia = Add(a), ib = Add(b), ic = Add(c), id = Add(d);
        var faces = Part(part);
        faces.Add(ia, ib, ic, new(0, 0), new(0, 1), new(1, 1));
        faces.Add(ia, ic, id, new(0, 0), new(1, 1), new(1, 0));
        return this;
    }

    /// <summary>A flat piece that is seen whole from its middle; its outline goes clockwise as seen from outside.</summary>
    public Mesh Plate(int part, Vector3 middle, params ReadOnlySpan<Vector3> outline)
    {
        var (center, first) = (Add(middle), _points.Count);
        foreach (var point in outline) Add(point);
        var faces = Part(part);
        for (var i = 0; i < outline.Length; i++)
            faces.Add(center, first + i, first + (i + 1) % outline.Length, default, default, default);
        return this;
    }

    /// <summary>An upright box with sharp edges; each side shows the whole picture.</summary>
    public Mesh Box(int part, Vector3 center, Vector3 size)
    {
        Vector3 min = center - size / 2, max = center + size / 2;
        Quad(part, At(0, 0, 0), At(0, 1, 0), At(1, 1, 0), At(1, 0, 0));
        Quad(part, At(1, 0, 1), At(1, 1, 1), At(0, 1, 1), At(0, 0, 1));
        Quad(part, At(0, 0, 1), At(0, 1, 1), At(0, 1, 0), At(0, 0, 0));
        Quad(part, At(1, 0, 0), At(1, 1, 0), At(1, 1, 1), At(1, 0, 1));
        Quad(part, At(0, 1, 0), At(0, 1, 1), At(1, 1, 1), At(1, 1, 0));
        return Quad(part, At(0, 0, 1), At(0, 0, 0), At(1, 0, 0), At(1, 0, 1));

        Vector3 At(int x, int y, int z) => new(x == 0 ? min.X : max.X, y == 0 ? min.Y : max.Y, z == 0 ? min.Z : max.Z);
    }

    /// <summary>Adds a ball, or an egg.</summary>
    public Mesh Ball(int part, Vector3 center, Vector3 radii, int sides = 16)
    {
        var rings = new Ring[sides / 2 + 1];
        for (var i = 0; i < rings.Length; i++)
        {
            var angle = MathF.PI * i / (rings.Length - 1);
            var width = MathF.Sin(angle);
            rings[i] = new(center - new Vector3(0, radii.Y * MathF.Cos(angle), 0), radii.X * width, radii.Z * width);
        }
        return Tube(part, rings, sides);
    }

    /// <summary>
    /// A skin over rings, each of which stands across the way to its neighbours. Rings without a width close it. The picture is wrapped
    /// around it, from the first ring to the last, with its middle in front.
    /// </summary>
    public Mesh Tube(int part, ReadOnlySpan<Ring> rings, int sides = 12)
    {
        var faces = Part(part);
        var first = new int[rings.Length];
        for (var i = 0; i < rings.Length; i++)
        {
            var ring = rings[i];
            var isPoint = ring.Width < 1e-5f && ring.Depth < 1e-5f;
            first[i] = isPoint ? ~Add(ring.Center) : _points.Count;
            if (isPoint) continue;
            var along = Vector3.Normalize(rings[Math.Min(i + 1, rings.Length - 1)].Center - rings[Math.Max(i - 1, 0)].Center);
            // "Back" stays the world's as far as the ring's own direction lets it.
            var right = Vector3.Normalize(Vector3.Cross(along, MathF.Abs(along.Z) > 0.9f ? -Vector3.UnitY : Vector3.UnitZ));
            var back = Vector3.Cross(right, along);
            for (var side = 0; side < sides; side++)
            {
                var (sine, cosine) = MathF.SinCos(MathF.Tau * side / sides);
                Add(ring.Center - right * (sine * ring.Width) + back * (cosine * ring.Depth));
            }
        }
        for (var i = 1; i < rings.Length; i++)
            for (var side = 0; side < sides; side++)
            {
                int a = At(i - 1, side), b = At(i, side), c = At(i, side + 1), d = At(i - 1, side + 1);
                Vector2 pa = PlaceOf(i - 1, side), pb = PlaceOf(i, side), pc = PlaceOf(i, side + 1), pd = PlaceOf(i - 1, side + 1);
                if (b != c) faces.Add(a, b, c, pa, pb, pc);
                if (a != d) faces.Add(a, c, d, pa, pc, pd);
            }
        return this;

        int At(int ring, int side) => first[ring] < 0 ? ~first[ring] : first[ring] + side % sides;
        Vector2 PlaceOf(int ring, int side) => new((float)side / sides, (float)ring / (first.Length - 1));
    }
}

/// <summary>An ellipse that a tube goes through.</summary>
/// <param name="Width">From its centre to the sides.</param>
/// <param name="Depth">From its centre to the front and back.</param>
public readonly record struct Ring(Vector3 Center, float Width, float Depth);
