using NVEAutomation;

namespace NV.Actions.Automation;

/// <summary>Steers the auto-player, whether it is switched on or not. Where there is none, nothing happens.</summary>
public abstract class AutoPlayerAction : OneShotAction
{
    protected sealed override void Act()
    {
        if (AutomationManager.Instance is { } player) Act(player);
    }

    protected abstract void Act(AutomationManager player);
}

/// <summary>Cuts every timer of the activity to this many seconds.</summary>
public class AutomationSetTimerTimeTo : AutoPlayerAction
{
    public Var<float> TimeoutTime = 1;

    protected override void Act(AutomationManager player) => player.Options.ForceTimersTo = TimeoutTime.Value;
}

public class AutomationWait : AutoPlayerAction
{
    public Var<float> WaitTime = 1;

    protected override void Act(AutomationManager player) => player.ForceWaitFor(WaitTime.Value);
}

/// <summary>Lets a right answer come after this many wrong ones in a row.</summary>
public class AutomationSetNumIncorrectAttempts : AutoPlayerAction
{
    public Var<int> IncorrectAttempts = 1;

    protected override void Act(AutomationManager player) => player.Options.MaxIncorrectAttempts = IncorrectAttempts.Value;
}

public class AutomationSetDragTime : AutoPlayerAction
{
    public Var<float> DragTime = 0.5f;

    protected override void Act(AutomationManager player) => player.Options.DragTime = DragTime.Value;
}

public class AutomationEnableCorrectOverride : AutoPlayerAction
{
    public Var<bool> EnableOverride = true;

    protected override void Act(AutomationManager player) => player.Options.OverrideModeToCorrect = EnableOverride.Value;
}

/// <summary>Lets the auto-player click all things again.</summary>
public class AutomationResetAlreadyClicked : AutoPlayerAction
{
    protected override void Act(AutomationManager player) => player.ResetAlreadyClicked();
}

/// <summary>Sets whether the auto-player may click the large button of the bar.</summary>
public class AutomationUseCenterButton : AutoPlayerAction
{
    public Var<bool> UseCenterButton = true;

    protected override void Act(AutomationManager player) => player.Options.UseCenterButton = UseCenterButton.Value;
}

/// <summary>Sets whether the auto-player knows of the large button of the bar.</summary>
public class AutomationTrackCenterButton : AutoPlayerAction
{
    public Var<bool> TrackCenterButton = true;

    protected override void Act(AutomationManager player)
    {
        if (NavBarManager.Instance is not { } bar) return;
        if (TrackCenterButton.Value) player.Track(bar.nextButton);
        else player.Remove(bar.nextButton);
    }
}

/// <summary>Finds out whether the auto-player's next answer will be right; each look may give another result.</summary>
public class AutomationUseCorrect : AutoPlayerAction
{
    [Output] public Var<bool>? UseCorrect;

    protected override void Act(AutomationManager player) => UseCorrect?.Value = player.UseCorrect;
}

/// <summary>Lets things that have answered by themselves do so again.</summary>
public class AutomationResetAutomatables : AutoPlayerAction
{
    protected override void Act(AutomationManager player) => player.ResetAutomatables();
}

public class AutomationShouldClickThings : AutoPlayerAction
{
    public Var<bool> ShouldClickThings = true;

    protected override void Act(AutomationManager player) => player.Options.ShouldClickThings = ShouldClickThings.Value;
}

/// <summary>Tells whether the auto-player is playing.</summary>
public class AutomationEnabledTest : OneShotAction
{
    [Output] public Var<bool>? enabled;
    public string? isTrue, isFalse;

    protected override void Act()
    {
        var isPlaying = AutomationManager.Instance is { IsOn: true };
        enabled?.Value = isPlaying;
        Send(isPlaying ? isTrue : isFalse);
    }
}

/// <summary>Keeps all options, for <see cref="AutomationLoadOptions"/>.</summary>
public class AutomationSaveOptions : AutoPlayerAction
{
    protected override void Act(AutomationManager player) => player.SaveCurrentOptions();
}

public class AutomationLoadOptions : AutoPlayerAction
{
    protected override void Act(AutomationManager player) => player.LoadPreviousOptions();
}

/// <summary>Takes one of the auto-player's wrong answers back.</summary>
public class AutomationDecrementCurrentIncorrect : AutoPlayerAction
{
    protected override void Act(AutomationManager player) => player.DecrementCurrentNumIncorrectAttempts();
}

/// <summary>Sets whether the auto-player ends motions at once.</summary>
public class AutomationSkipTweens : AutoPlayerAction
{
    public Var<bool> SkipTweens = false;

    protected override void Act(AutomationManager player) => player.Options.SkipTweens = SkipTweens.Value;
}
