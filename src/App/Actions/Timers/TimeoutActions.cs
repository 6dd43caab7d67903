namespace NV.Actions.Timers;

/// <summary>Sets after how many idle seconds a student is reminded, and begins to count.</summary>
public class SetTimeoutInterval : OneShotAction
{
    public Var<float> Duration = 15;

    protected override void Act()
    {
        var timers = TimerManager.Instance!;
        timers.TimeoutTime = Duration.Value;
        timers.StartTimeOutTimer(null);
    }
}

public class PauseTimeout : OneShotAction
{
    /// <summary>Whether nothing but <see cref="ResumeTimeout"/> starts it again.</summary>
    public Var<bool> DisableUntilResumed = false;

    protected override void Act() => TimerManager.Instance!.PauseTimeoutTimer(DisableUntilResumed.Value);
}

public class ResumeTimeout : OneShotAction
{
    protected override void Act() => TimerManager.Instance!.ResumeTimeoutTimer();
}

public class RestartTimeout : OneShotAction
{
    /// <summary>Whether the time-outs so far still count.</summary>
    public Var<bool> PreservePauseCount = false;

    protected override void Act() => TimerManager.Instance!.RestartTimeoutTimer(PreservePauseCount.Value);
}

/// <summary>Asks at once whether somebody is there.</summary>
public class ForcePauseTimeout : OneShotAction
{
    protected override void Act() => TimerManager.Instance!.ForcePauseTimeout();
}
