namespace NV.Engine;

/// <summary>The one random source of a run: the same seed gives the same run.</summary>
public static class Chance
{
    static readonly PerRun<Random> _random = new(() => new());

    /// <summary>
    /// A whole number from <paramref name="from"/> up to, not including, <paramref name="below"/>; <paramref name="from"/> when there is
    /// none.
    /// </summary>
    public static int Int(int from, int below) => below <= from ? from : _random.Value.Next(from, below);

    /// <summary>A number between the two, both included.</summary>
    public static float Float(float from = 0, float to = 1) => from + (to - from) * (float)_random.Value.NextDouble();

    /// <summary>Does something in which chance decides, always in the same way for one seed.</summary>
    public static void Repeat(int seed, Action action)
    {
        var outer = _random.Value;
        _random.Value = new(seed);
        try { action(); }
        finally { _random.Value = outer; }
    }

    internal static void Seed(int seed) => _random.Value = new(seed);
}
