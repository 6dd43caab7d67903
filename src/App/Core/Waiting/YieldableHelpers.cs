namespace NV.Common;

public static partial class YieldableHelpers
{
    const float LongestWait = 3; // seconds

    /// <summary>Waits until all are complete. They must run already: nothing here starts or steps them.</summary>
    public static IEnumerator<Wait> WaitAll(params Yieldable[] args)
    {
        while (!args.All(step => step.IsComplete())) yield return Wait.Frame;
    }

    /// <summary>
    /// Waits a few seconds at most, for something that a child can do without. Callers see to it that it still takes effect later.
    /// </summary>
    public static IEnumerator<Wait> WaitShortly(Func<bool> isThere)
    {
        for (var until = Clock.RealNow + LongestWait; !isThere() && Clock.RealNow < until;) yield return Wait.Frame;
    }
}
