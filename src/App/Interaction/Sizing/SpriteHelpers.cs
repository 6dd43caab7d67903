namespace NV.Common;

public static class SpriteHelpers
{
    /// <summary>By how much an object has to be scaled so that its picture fits into a box, from what it covers now.</summary>
    public static Vector3 ScaleTo(Sprite image, float newWidth, float newHeight)
    {
        var size = image.Bounds.Size;
        if (size.X <= 0 || size.Y <= 0) return image.Object.LocalScale; // there is nothing to be seen of it
        var scale = Math.Min(newWidth / size.X, newHeight / size.Y);
        return new(scale, scale, image.Object.LocalScale.Z);
    }
}
