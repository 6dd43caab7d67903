namespace NV.Player;

/// <summary>A frame of the engine with all that lives in it, but without drawing.</summary>
static class FrameMeasures
{
    public static readonly Measure[] All =
    [
        new("frame: 900 components, 20 machines, 50 routines", 0.2, "ms", () =>
        {
            using var run = BusyScene.Start();
            return Measure.Milliseconds(60, run.Frame);
        }),
        new("frame: memory taken in two seconds of that", 0, "B", () =>
        {
            using var run = BusyScene.Start();
            Measure.Milliseconds(60, run.Frame); // only optimised code counts
            var before = GC.GetAllocatedBytesForCurrentThread();
            run.Play(2);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }),
    ];
}
