namespace NV.Common;

/// <summary>Reports when the machine runs out of memory, and lets go what nobody needs.</summary>
public class MemoryPressureWarning : Component
{
    const string Message = "Low memory event received";
    const float SecondsBetweenLooks = 5;

    protected override void Started() => Start(Watch());

    /// <summary>Warns of scarce memory, once each time that it becomes scarce.</summary>
    IEnumerator<Wait> Watch()
    {
        for (var wasLow = false;; wasLow = Device.IsLowOnMemory)
        {
            if (Device.IsLowOnMemory && !wasLow) Warn();
            yield return Wait.RealSeconds(SecondsBetweenLooks);
        }
    }

    internal static void Warn()
    {
        LogHandler.ForceLog(new() { Severity = "Warning", Message = Message });
        Log.Warning(Message);
        GC.Collect();
    }
}
