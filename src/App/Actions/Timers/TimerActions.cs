namespace NV.Actions.Timers;

/// <summary>Does something with one of the four countdowns. Machines hear "Timer0Expired" to "Timer3Expired" when they run out.</summary>
public abstract class TimerAction : OneShotAction
{
    public Var<int> TimerNumber = 0;

    protected abstract void Act(TimerManager timers, int number);

    protected sealed override void Act() => Act(TimerManager.Instance!, TimerNumber.Value);

    protected internal override string? ErrorCheck() =>
        TimerNumber.Value is >= 0 and < TimerManager.MAX_TIMERS ? null
            : $"Timer Number must be between 0 (inclusive) and {TimerManager.MAX_TIMERS} (exclusive).";
}

public class StartTimer : TimerAction
{
    public Var<float> Duration = 1;

    protected override void Act(TimerManager timers, int number) => timers.StartTimer(number, Duration.Value);
}

public class PauseTimer : TimerAction
{
    protected override void Act(TimerManager timers, int number) => timers.PauseTimer(number);
}

public class ResumeTimer : TimerAction
{
    protected override void Act(TimerManager timers, int number) => timers.ResumeTimer(number);
}

/// <summary>Starts a countdown again from its full length.</summary>
public class ResetTimer : TimerAction
{
    protected override void Act(TimerManager timers, int number) => timers.RestartTimer(number);
}

public class GetTimeRemaining : TimerAction
{
    [Output] public Var<float>? TimeRemaining;

    protected override void Act(TimerManager timers, int number) => TimeRemaining?.Value = timers.GetTimeToShow(number);
}

/// <summary>Writes minutes and seconds into a text: 01:30.</summary>
public class DisplayTimeRemaining : TimerAction
{
    public Var<SceneObject?>? TimerDisplay;

    protected override void Act(TimerManager timers, int number)
    {
        var seconds = (int)MathF.Round(timers.GetTimeToShow(number), MidpointRounding.AwayFromZero);
        Given(TimerDisplay)?.Get<SmartText>()?.Text = $"{seconds / 60:00}:{seconds % 60:00}";
    }
}
