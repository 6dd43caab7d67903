using Slot = NV.Rewards.AvatarClothingMaterials.MaterialSlot;

namespace NV.Baker.Rewards;

/// <summary>
/// The avatar's solid body, built by the measures of the drawn one: hair and glasses of the art fit on it. Places are those of its
/// drawing, 240 × 340 from the top left.
/// </summary>
static class AvatarBody
{
    const float MiddleX = 120, MiddleY = 170;

    /// <param name="Width">Of trunk, arms and legs; the head keeps its own.</param>
    /// <param name="ShortCuff">Half the width of an arm where short sleeves end; <c>LongCuff</c> that at the hand.</param>
    /// <param name="Thigh">Half the width of a leg, as for knee and ankle.</param>
    record Cut(float Width = 0.92f, float Shoulder = 37, float Hem = 40, float ShortCuff = 8.5f, float Elbow = 7.5f, float LongCuff = 7.5f,
        float Thigh = 15, float Knee = 14.5f, float Ankle = 14.7f);

    public static Mesh Make()
    {
        var plain = new Cut();
        var body = Make(plain);
        body.AddShape("BodyShirt", Make(plain with { Shoulder = 39, Hem = 43, ShortCuff = 13 }));
        body.AddShape("BodyLongSleeveShirt", Make(plain with { Shoulder = 39, Hem = 43, ShortCuff = 11, Elbow = 10.5f, LongCuff = 10 }));
        body.AddShape("BodyGirlShirt", Make(plain with { Shoulder = 31, Hem = 44 }));
        body.AddShape("BodyTights", Make(plain with { Thigh = 14.5f, Knee = 14, Ankle = 14.2f }));
        body.AddShape("BodyShorts", Make(plain with { Thigh = 18, Knee = 19.5f }));
        body.AddShape("BodyPants", Make(plain with { Thigh = 18, Knee = 17.8f, Ankle = 18 }));
        body.AddShape("BodyHeavy", Make(plain with { Width = 1.1f }));
        return body;
    }

    /// <summary>Makes the skirt over the leggings; its only shape goes along with a heavier body.</summary>
    public static Mesh MakeSkirt()
    {
        var skirt = Skirt(new Cut().Width);
        skirt.AddShape("BodyHeavy", Skirt(1.1f));
        return skirt;

        static Mesh Skirt(float width)
        {
            var mesh = new Mesh()
                .Tube(0, [Ring(120, 236, 0, 0), Ring(120, 236, 39 * width, 27 * width), Ring(120, 258, 45 * width, 31 * width),
                Ring(120, 283, 53 * width, 36 * width), Ring(120, 284, 50 * width, 33 * width)], 32);
            Lay(mesh, 0, 0);
            return mesh;
        }
    }

    /// <summary>Makes the collar, in the shirt's second colour.</summary>
    public static Mesh MakeCollar() => new Mesh().Tube(0, [Ring(120, 179, 0, 0), Ring(120, 179, 19, 17), Ring(120, 176, 22, 20),
        Ring(120, 172, 20, 18), Ring(120, 170, 17, 15), Ring(120, 170, 0, 0)], 28);

    static Mesh Make(Cut cut)
    {
        var mesh = new Mesh().Ball((int)Slot.Skin, At(120, 102), Size(58, 58, 46), 40);
        var face = mesh.Points;
        var wide = cut.Width;
        mesh.Tube((int)Slot.Skin, [Ring(120, 182, 15, 13), Ring(120, 172, 14, 12), Ring(120, 148, 14, 12)], 20);
        foreach (var side in (int[])[-1, 1]) mesh.Ball((int)Slot.Skin, At(120 + side * 58, 106, 6), Size(11, 11, 7), 16);

        mesh.Tube((int)Slot.TankTop, [Ring(120, 249, 0, 0), Ring(120, 249, (cut.Hem - 3) * wide, 25 * wide),
            Ring(120, 245, cut.Hem * wide, 28 * wide), Ring(120, 215, 42 * wide, 28 * wide),
                Ring(120, 192, (cut.Shoulder + 6) * wide, 26 * wide),
            Ring(120, 181, cut.Shoulder * wide, 22 * wide), Ring(120, 174, (cut.Shoulder - 10) * wide, 17 * wide), Ring(120, 171, 15, 12),
            Ring(120, 173, 0, 0)], 32);
        mesh.Tube((int)Slot.Shorts, [Ring(120, 261, 0, 0, 4), Ring(120, 260.9f, 20 * wide, 9 * wide, 4),
            Ring(120, 250, 36 * wide, 9 * wide, 4), Ring(120, 234, 37 * wide, 16 * wide, 4), Ring(120, 234, 0, 0, 4)], 24);
        foreach (var side in (int[])[-1, 1]) AddLimbs(mesh, cut, side);
        AddFace(mesh);

        for (var part = 0; part < mesh._parts.Count; part++) Lay(mesh, part, face);
        return mesh;
    }

    static void AddLimbs(Mesh mesh, Cut cut, int side)
    {
        var wide = cut.Width;
        mesh.Tube((int)Slot.ShortSleeve, [Limb(28, 181, 0), Limb(29, 182, 10), Limb(38, 186, 12), Limb(47, 193, Between(11, cut.ShortCuff)),
            Limb(56, 207, cut.ShortCuff), Limb(56, 207, 0)], 16);
        mesh.Tube((int)Slot.LongSleeve, [Limb(53, 201, 0), Limb(53, 202, cut.Elbow),
            Limb(61, 219, cut.Elbow),
            Limb(66, 239, cut.LongCuff), Limb(66, 239, 0)], 16);
        mesh.Ball((int)Slot.Skin, At(120 + side * 66.5f * wide, 246, -2), Size(10.5f, 11, 9), 16);

        var leg = 18.5f;
        mesh.Tube((int)Slot.Shorts, [Limb(leg, 246, 0), Limb(leg, 247, cut.Thigh), Limb(leg, 264, Between(cut.Thigh, cut.Knee)),
            Limb(leg, 281.9f, cut.Knee), Limb(leg, 282, cut.Knee), Limb(leg, 282, 0)], 20);
        mesh.Tube((int)Slot.Pants, [Limb(leg, 274, 0), Limb(leg, 274, cut.Ankle - 1.2f), Limb(leg, 277, cut.Ankle),
            Limb(leg, 308, cut.Ankle), Limb(leg, 308, 0)], 20);

        float foot = 120 + side * (leg * wide + 3);
        mesh.Tube((int)Slot.EyeWhite, [Ring(foot, 328, 0, 0, -8), Ring(foot, 328, 19, 24, -8), Ring(foot, 321, 20.5f, 26, -8),
            Ring(foot, 320, 0, 0, -8)], 24);
        mesh.Tube((int)Slot.Shoes, [Ring(foot, 321, 0, 0, -8), Ring(foot, 321, 19.5f, 25, -8), Ring(foot, 314, 18.5f, 23, -6),
            Ring(foot, 307, 15.5f, 17, -2), Ring(foot, 301, 14.5f, 14, 0), Ring(foot, 301, 0, 0, 0)], 24);
        foreach (var (x, y) in ((float, float)[])[(-2, 307), (-1, 313)])
            mesh.Plate((int)Slot.EyeWhite, At(foot + x, y, -40), Oval(foot + x, y, 6.5f, 1.7f, -40));

        Ring Limb(float x, float y, float width) => Ring(120 + side * x * wide, y, width * wide, width * wide, 4);
        static float Between(float a, float b) => (a + b) / 2;
    }

    /// <summary>Adds the face: flat, a little before the head.</summary>
    static void AddFace(Mesh mesh)
    {
        foreach (var x in (float[])[97, 143])
        {
            mesh.Plate((int)Slot.EyePupil, At(x, 107, -50), Oval(x, 107, 9, 11.2f, -50));
            mesh.Plate((int)Slot.EyeIris, At(x, 109.5f, -51), Oval(x, 109.5f, 6.6f, 8, -51));
            mesh.Plate((int)Slot.EyePupil, At(x, 107.5f, -52), Oval(x, 107.5f, 4.4f, 5.6f, -52));
            mesh.Plate((int)Slot.EyeWhite, At(x - 3, 102.5f, -53), Oval(x - 3, 102.5f, 3.2f, 3.2f, -53));
            mesh.Plate((int)Slot.EyeWhite, At(x + 3, 112, -53), Oval(x + 3, 112, 1.5f, 1.5f, -53));
        }
        mesh.Plate((int)Slot.Mouth, At(120, 138, -50), Outline(-50, (104, 129), (120, 133), (136, 129), (134, 147), (120, 147),
            (106, 147)));
        mesh.Plate((int)Slot.Tongue, At(120, 143, -51), Outline(-51, (111, 142), (120, 136), (129, 142), (126, 147), (120, 147),
            (114, 147)));
        mesh.Plate((int)Slot.Teeth, At(120, 134.5f, -51), Outline(-51, (107, 131), (120, 134), (133, 131), (132.5f, 133), (132, 135),
            (120, 138), (108, 135), (107.5f, 133)));
    }

    /// <summary>
    /// Says which part of a material's picture lies where. The front of the head has the upper left quarter for itself, clothes the lower
    /// half; other skin is plain.
    /// </summary>
    /// <param name="face">The points before this one are the head's.</param>
    static void Lay(Mesh mesh, int part, int face)
    {
        var (corners, places) = (mesh._parts[part].Corners, mesh._parts[part].Places);
        var isBelow = face == 0 || part is (int)Slot.Shorts or (int)Slot.Pants;
        for (var i = 0; i < corners.Count; i++)
        {
            var point = mesh._points[corners[i]];
            float x = point.X * Stage.PixelsPerUnit + MiddleX, y = MiddleY - point.Y * Stage.PixelsPerUnit;
            places[i] = part != (int)Slot.Skin || face == 0 ? new((x - 40) / 160, ((isBelow ? 330 : 251) - y) / 160)
                : corners[i] < face ? new((x - 60) / 240, 1 - (y - 42) / 240)
                : y is > 145 and < 183 && Math.Abs(x - 120) < 30 ? new(0.9f, 0.1f) : new(0.75f, 0.75f);
        }
    }

    static Vector3 At(float x, float y, float z = 0) => new Vector3(x - MiddleX, MiddleY - y, z) / Stage.PixelsPerUnit;

    static Vector3 Size(float x, float y, float z) => new Vector3(x, y, z) / Stage.PixelsPerUnit;

    static Ring Ring(float x, float y, float width, float depth, float z = 0) =>
        new(At(x, y, z), width / Stage.PixelsPerUnit, depth / Stage.PixelsPerUnit);

    static Vector3[] Oval(float x, float y, float width, float height, float z) => [.. Enumerable.Range(0, 28).Select(step =>
        At(x + width * MathF.Sin(MathF.Tau * step / 28), y - height * MathF.Cos(MathF.Tau * step / 28), z))];

    /// <summary>An outline that passes every other point at a distance, in a bend from one neighbour to the next.</summary>
    static Vector3[] Outline(float z, params (float X, float Y)[] points)
    {
        const int Steps = 8;
        var outline = new List<Vector3>();
        for (var i = 0; i < points.Length; i += 2)
        {
            Vector3 from = Point(i), via = Point(i + 1), to = Point(i + 2);
            for (var step = 0; step < Steps; step++)
            {
                var t = step / (float)Steps;
                outline.Add(Vector3.Lerp(Vector3.Lerp(from, via, t), Vector3.Lerp(via, to, t), t));
            }
        }
        return [.. outline];

        Vector3 Point(int index) => At(points[index % points.Length].X, points[index % points.Length].Y, z);
    }
}
