/*
 * Finds, by type, the functions that interpolate two values and measure how far apart they are.
 * Mixing<T> looks them up in the table once per type and keeps them typed, so later calls need
 * neither lookup nor cast.
 */
namespace NV.Engine;

/// <summary>How values of a type change into each other.</summary>
static class Mixing<T>
{
    /// <summary>
    /// The cast needs the exact delegate type, so a table entry must take and return T itself.
    /// </summary>
    public static readonly Func<T, T, float, T> Mix = (Func<T, T, float, T>)Mixing.Of(typeof(T)).Mix;
    public static readonly Func<T, T, float> Distance = (Func<T, T, float>)Mixing.Of(typeof(T)).Distance;
}

static class Mixing
{
    /// <summary>
    /// Whole numbers are mixed in double and rounded, halves to even: 0 to 5 at 0.5 gives 2.
    /// </summary>
    static readonly Dictionary<Type, (Delegate Mix, Delegate Distance)> _known = new()
    {
        [typeof(float)] = (float.Lerp, (float a, float b) => MathF.Abs(b - a)),
        [typeof(int)] = ((int a, int b, float t) => (int)Math.Round(a + ((double)b - a) * t), (int a, int b) => MathF.Abs((float)b - a)),
        [typeof(Vector2)] = ((Vector2 a, Vector2 b, float t) => Vector2.Lerp(a, b, t), Vector2.Distance),
        [typeof(Vector3)] = ((Vector3 a, Vector3 b, float t) => Vector3.Lerp(a, b, t), Vector3.Distance),
        [typeof(Color)] = (Color.Lerp, (Color a, Color b) => Vector4.Distance(new(a.R, a.G, a.B, a.A), new(b.R, b.G, b.B, b.A))),
        [typeof(Quaternion)] = (Quaternion.Slerp, (Quaternion a, Quaternion b) => Angles.Between(a, b)),
    };

    public static (Delegate Mix, Delegate Distance) Of(Type type) =>
        _known.TryGetValue(type, out var known) ? known : throw new NotSupportedException($"{type.Name} can't change step by step.");
}
