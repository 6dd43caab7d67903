namespace NV.Engine;

/// <summary>How a thrown thing flies while it hits nothing: for dots that show where a throw would end, and for aims.</summary>
public static class Throw
{
    /// <summary>The pull of gravity: by how many units a second the speed changes in each second.</summary>
    public const float Gravity = -9.81f;

    /// <summary>Where a <see cref="Weight"/> is after that time.</summary>
    public static Vector2 At(Vector2 from, Vector2 speed, float seconds, float gravity = 1) =>
        from + speed * seconds + new Vector2(0, Gravity * gravity * seconds * (seconds + Clock.FixedDelta) / 2);

    /// <summary>The speed with which it has to start, to be there after this many seconds.</summary>
    public static Vector2 SpeedTo(Vector2 from, Vector2 to, float seconds, float gravity = 1) => (to - At(from, default, seconds, gravity))
        / seconds;
}
