namespace NV.Engine.Tests;

static class Allocated
{
    /// <summary>
    /// Bytes that some work takes each time it is done. What the runtime itself needs once, such as while it compiles a busy loop anew,
    /// comes late on a busy machine and doesn't count.
    /// </summary>
    public static long By(Action work)
    {
        var least = long.MaxValue;
        for (var i = 0; i < 3 && least > 0; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
