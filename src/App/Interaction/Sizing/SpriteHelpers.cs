namespace NV.Common;

public static class SpriteHelpers
{
    /// <summary>The scale at which an object's picture fits into a box, whatever scale it has now.</summary>
    public static Vector3 ScaleTo(Sprite image, float newWidth, float newHeight)
    {
        var (covered, now) = (image.Bounds.Size, image.Object.LocalScale);
        if (covered.X <= 0 || covered.Y <= 0) return now; // there is nothing to be seen of it
        var size = new Vector2(covered.X / MathF.Abs(now.X), covered.Y / MathF.Abs(now.Y));
        var scale = Math.Min(newWidth / size.X, newHeight / size.Y);
        return new(scale, scale, now.Z);
    }
}
