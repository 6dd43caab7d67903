namespace NV.Common;

public static class FlagEnumExtensions
{
    /// <summary>Whether every bit of <paramref name="check"/> is set.</summary>
    public static bool HasFlag<T>(T value, T check) where T : struct, IConvertible =>
        (value.ToInt32(null) & check.ToInt32(null)) == check.ToInt32(null);
}
