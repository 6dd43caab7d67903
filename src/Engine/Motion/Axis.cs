namespace NV.Engine;

[Flags]
public enum Axis { X = 1, Y = 2, Z = 4, All = X | Y | Z }

static class AxisExtensions
{
    /// <summary>The first vector, with the named parts taken from the second.</summary>
    public static Vector3 With(this Vector3 vector, Axis axes, Vector3 other) => new(
        (axes & Axis.X) != 0 ? other.X : vector.X, (axes & Axis.Y) != 0 ? other.Y : vector.Y, (axes & Axis.Z) != 0 ? other.Z : vector.Z);
}
