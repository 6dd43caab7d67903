namespace NV.Engine;

/// <summary>Rotations as degrees about x, y and z, turned in the order z, x, y.</summary>
public static class Angles
{
    const float ToRadians = MathF.PI / 180;

    public static Quaternion ToRotation(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * ToRadians, degrees.X * ToRadians, degrees.Z * ToRadians);

    public static Vector3 Of(Quaternion q)
    {
        var sinX = 2 * (q.W * q.X - q.Y * q.Z);
        if (MathF.Abs(sinX) > 0.99999f) // looking straight up or down: all turning counts as one about y
            return new(Wrap(MathF.CopySign(90, sinX)), Wrap(2 * MathF.Atan2(q.Y, q.W) / ToRadians), 0);
        return new(
            Wrap(MathF.Asin(sinX) / ToRadians),
            Wrap(MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)) / ToRadians),
            Wrap(MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)) / ToRadians));
    }

    /// <summary>How many degrees lie between two rotations, the shortest way.</summary>
    public static float Between(Quaternion a, Quaternion b) => 2 * MathF.Acos(Math.Min(1, MathF.Abs(Quaternion.Dot(a, b)))) / ToRadians;

    /// <summary>Brings an angle between 0 and 360 degrees.</summary>
    public static float Wrap(float degrees)
    {
        var wrapped = degrees % 360;
        return wrapped < 0 ? wrapped + 360 : wrapped;
    }
}
