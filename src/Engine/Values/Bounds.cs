/*
 * Keeps a box as its centre and full size and derives the corners; FromCorners doesn't sort its
 * arguments, so swapped ones give a negative size.
 */
namespace NV.Engine;

/// <summary>An upright box in world space.</summary>
public readonly record struct Bounds(Vector3 Center, Vector3 Size)
{
    public Vector3 Min => Center - Size / 2;
    public Vector3 Max => Center + Size / 2;
    public Rect Face => Rect.FromCenter(new(Center.X, Center.Y), new(Size.X, Size.Y));

    public static Bounds FromCorners(Vector3 min, Vector3 max) => new((min + max) / 2, max - min);
}
