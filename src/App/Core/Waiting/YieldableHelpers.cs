namespace NV.Common;

public static partial class YieldableHelpers
{
    /// <summary>Waits until all are complete. They must run already: nothing here starts or steps them.</summary>
    public static IEnumerator<Wait> WaitAll(params Yieldable[] args)
    {
        while (!args.All(step => step.IsComplete())) yield return Wait.Frame;
    }
}
