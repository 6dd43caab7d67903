using System.Diagnostics;

namespace NV.Engine.Tests;

static class Allocated
{
    /// <summary>
    /// Bytes that some work takes each time it is done. What the runtime itself needs once doesn't count, nor what code takes
    /// that isn't optimised yet: on a busy machine that can last for seconds.
    /// </summary>
    public static long By(Action work) => (long)Least(() =>
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        work();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    });

    public static double Least(Func<double> taken)
    {
        var (least, time) = (taken(), Stopwatch.StartNew());
        for (; least > 0 && time.Elapsed < TimeSpan.FromSeconds(15); least = Math.Min(least, taken())) Thread.Sleep(50);
        return least;
    }
}
