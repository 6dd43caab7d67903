namespace NV.Common;

public static partial class YieldableHelpers
{
    const float LongestWait = 3; // seconds

    /// <summary>Waits until all steps are complete. They must have been started already; this only looks at them.</summary>
    public static IEnumerator<Wait> WaitAll(params Yieldable[] args)
    {
        while (!args.All(step => step.IsComplete())) yield return Wait.Frame;
    }

    /// <summary>
    /// Waits a few seconds at most for something that a child can do without. If it comes later, the caller has to make use of it then.
    /// </summary>
    public static IEnumerator<Wait> WaitShortly(Func<bool> isThere)
    {
        for (var until = Clock.RealNow + LongestWait; !isThere() && Clock.RealNow < until;) yield return Wait.Frame;
    }
}
