using SkiaSharp;

namespace NV.Engine;

/// <summary>How a camera, or a canvas over the screen, brings points of the world to pixels.</summary>
/// <param name="Matrix">To pixels from the bottom left, times the fourth part.</param>
/// <param name="Area">The pixels that it draws on, from the bottom left.</param>
/// <param name="IsFlat">Without perspective the third part is the distance and the fourth 1; with it, the other way round.</param>
readonly record struct View(Matrix4x4 Matrix, Rect Area, bool IsFlat)
{
    float Scale { get; init; }

    public float Near { get; init; } = float.NegativeInfinity;
    public float Far { get; init; } = float.PositiveInfinity;

    /// <summary>The layers that are seen.</summary>
    public int Mask { get; init; } = Layers.All;

    /// <param name="before">From the world to the space before the camera.</param>
    /// <param name="scale">Pixels to a unit.</param>
    public static View Flat(Matrix4x4 before, Rect area, float scale) => new(before * new Matrix4x4(
        scale, 0, 0, 0,
        0, scale, 0, 0,
        0, 0, 1, 0,
        area.Center.X, area.Center.Y, 0, 1), area, IsFlat: true) { Scale = scale };

    /// <param name="scale">Pixels to a unit at the distance of one unit.</param>
    public static View Perspective(Matrix4x4 before, Rect area, float scale) => new(before * new Matrix4x4(
        scale, 0, 0, 0,
        0, scale, 0, 0,
        area.Center.X, area.Center.Y, 0, 1,
        0, 0, 1, 0), area, IsFlat: false) { Scale = scale };

    public Vector3 ToScreen(Vector3 world)
    {
        var point = Vector4.Transform(world, Matrix);
        return new(point.X / point.W, point.Y / point.W, IsFlat ? point.Z : point.W);
    }

    public Vector3 ToWorld(Vector2 screen, float distance)
    {
        if (!Matrix4x4.Invert(Matrix, out var inverse)) return default;
        var point = Vector4.Transform(IsFlat ? new(screen, distance, 1) : new Vector4(screen * distance, 1, distance), inverse);
        return new(point.X, point.Y, point.Z);
    }

    /// <summary>How many pixels a unit has of what lies at that distance.</summary>
    public float ScaleAt(float distance) => IsFlat ? Scale : Scale / distance;

    /// <summary>
    /// Where the line of sight through a point of the screen meets an object's own plane, in the object's space; infinite if it never does.
    /// </summary>
    public Vector2 PointOn(SceneObject target, Vector2 screen)
    {
        var m = ToPixels(target.World, screenHeight: 0);
        var (x, y) = (screen.X, -screen.Y);
        // Two straight lines: the point's column of pixels and its row.
        float ax = m.ScaleX - x * m.Persp0, bx = m.SkewX - x * m.Persp1, cx = x * m.Persp2 - m.TransX,
            ay = m.SkewY - y * m.Persp0, by = m.ScaleY - y * m.Persp1, cy = y * m.Persp2 - m.TransY, area = ax * by - bx * ay;
        return new Vector2(cx * by - bx * cy, ax * cy - cx * ay) / area;
    }

    public bool Sees(float distance) => distance >= Near && distance <= Far;

    /// <summary>Leads from an object's own plane to pixels from the top left.</summary>
    public SKMatrix ToPixels(in Matrix4x4 world, int screenHeight)
    {
        var all = world * Matrix;
        return new(
            all.M11, all.M21, all.M41,
            screenHeight * all.M14 - all.M12, screenHeight * all.M24 - all.M22, screenHeight * all.M44 - all.M42,
            all.M14, all.M24, all.M44);
    }
}
