using System.Diagnostics;

namespace NV.Player;

/// <summary>One figure of <c>./run bench</c>: what is measured, how much it may be, and how it is taken.</summary>
/// <param name="Budget">In the unit; more than this is over.</param>
sealed record Measure(string Name, double Budget, string Unit, Func<double> Take)
{
    /// <summary>For one time, of the best round in half a second: the first ones run code that isn't optimised yet.</summary>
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
