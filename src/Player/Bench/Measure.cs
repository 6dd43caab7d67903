using System.Diagnostics;

namespace NV.Player;

/// <summary>One figure of <c>./run bench</c>: what is measured, how much it may be, and how it is taken.</summary>
/// <param name="Budget">In the unit, on the machine that budgets are made for; more than this is over.</param>
sealed record Measure(string Name, double Budget, string Unit, Func<double> Take)
{
    /// <summary>A measure that is drawing for the most part, which all processors share.</summary>
    public static Measure Drawn(string name, double milliseconds, Func<double> take) =>
        new(name, milliseconds, "ms", take) { IsDrawn = true };

    public bool IsDrawn { get; private init; }

    /// <summary>Whether it is a measure of time, not of memory: a slower machine takes more.</summary>
    public bool IsOfTime => Unit is not ("B" or "MB");

    /// <summary>How long one time takes, of the best round in half a second: the first ones run code that isn't optimised yet.</summary>
    public static double Milliseconds(int times, Action action)
    {
        var best = double.MaxValue;
        for (var begun = Stopwatch.StartNew(); begun.ElapsedMilliseconds < 500;)
        {
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < times; i++) action();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds / times);
        }
        return best;
    }
}
