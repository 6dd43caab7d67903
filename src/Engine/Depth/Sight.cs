namespace NV.Engine;

/// <summary>How a view sees a <see cref="Diorama"/>. Two that are equal see the same pixels, wherever these lie on the screen.</summary>
/// <param name="Matrix">
/// From the world around the diorama's own point to pixels right of it and below it, times the fourth part. What has the greater third
/// part lies in front.
/// </param>
/// <param name="HazeTo">Without haze it is 0.</param>
sealed record Sight(Matrix4x4 Matrix, bool IsFlat, float Near, Color Haze, float HazeFrom, float HazeTo)
{
    /// <param name="place">Where on the screen the diorama's own point is seen.</param>
    public static Sight Of(in View view, Vector3 origin, Vector2 place, Color haze, float hazeFrom, float hazeTo)
    {
        var matrix = Matrix4x4.CreateTranslation(origin) * view.Matrix * new Matrix4x4(
            1, 0, 0, 0,
            0, -1, 0, 0,
            0, 0, view.IsFlat ? -1 : 1, 0,
            -place.X, place.Y, 0, 1);
        if (view.IsFlat) matrix.Translation = default; // it is that already, but for rounding
        return new(matrix, view.IsFlat, view.Near, haze, hazeFrom, view.IsFlat ? 0 : hazeTo);
    }

    /// <summary>The area of the screen, grown to include a point; one that lies too near may be seen anywhere.</summary>
    public Rect Widen(Rect area, Vector3 point)
    {
        var seen = Vector4.Transform(point, Matrix);
        if (seen.W < Near && !IsFlat) return Rect.FromEdges(-1e6f, -1e6f, 1e6f, 1e6f);
        var (x, y) = (seen.X / seen.W, seen.Y / seen.W);
        return Rect.FromEdges(Math.Min(area.Left, x), Math.Min(area.Bottom, y), Math.Max(area.Right, x), Math.Max(area.Top, y));
    }

    /// <summary>How much of the haze's colour something takes on.</summary>
    public float HazeAt(float distance) => HazeTo <= 0 ? 0 : Math.Clamp((distance - HazeFrom) / (HazeTo - HazeFrom), 0, 1);
}
