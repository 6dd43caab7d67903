using NV.Cloud;

namespace NV.Managers;

/// <summary>Counts down until nobody is expected to come back to a screen, also while the machine sleeps.</summary>
sealed class Absence(float seconds)
{
    readonly double _end = Now + seconds, _slept = Clock.SleptSoFar;

    public float Left => (float)(_end - Now);
    public bool IsOver => Left <= 0;

    /// <summary>Whether the machine has slept meanwhile: perhaps its lid was shut.</summary>
    public bool HasSlept => Clock.SleptSoFar > _slept;

    static double Now => Clock.RealNow + Clock.SleptSoFar;

    /// <summary>Signs out whoever has been gone for long, and may have gone on elsewhere meanwhile.</summary>
    public static void SignOut()
    {
        Outbox.Instance.HoldProgress();
        GlobalEventManager.Instance!.Logout(true, false);
    }
}
