using NV.Effects;

namespace NV.Actions.Engine;

/// <summary>Shows how many questions there are: a coin for each, or a bar.</summary>
public class SetupProgress : OneShotAction
{
    public Var<int> Count = 0;
    public Var<bool> UseBar = false;

    protected override void Act() => ProgressManager.Instance.Live?.Begin(Count.Value, UseBar.Value);
}

/// <summary>Records how a question went.</summary>
public class SetProgress : OneShotAction
{
    public Var<ProgressState> Value = ProgressState.Incomplete;
    public Var<bool> AdvanceToNext = true;

    protected override void Act() => ProgressManager.Instance.Live?.EnterProgress(Value.Value, AdvanceToNext.Value);
}

/// <summary>Records how a question went by the number of wrong answers.</summary>
public class SetProgressByNumber : OneShotAction
{
    public Var<int> Value = 0;
    public Var<bool> AdvanceToNext = true;

    protected override void Act() => ProgressManager.Instance.Live?.EnterProgress(StateAfter(Value.Value), AdvanceToNext.Value);

    internal static ProgressState StateAfter(int misses) => misses switch { < 1 => ProgressState.Correct, 1 => ProgressState.Almost,
        _ => ProgressState.Incorrect };
}

/// <summary>Records the question before this one anew.</summary>
public class ResetPreviousProgressByNumber : OneShotAction
{
    public Var<int> Value = 0;

    protected override void Act()
    {
        if (ProgressManager.Instance is not { } progress) return;
        progress.GoToPreviousProgress();
        progress.EnterProgress(SetProgressByNumber.StateAfter(Value.Value), true);
    }
}

public class SetProgressToPrevious : OneShotAction
{
    protected override void Act() => ProgressManager.Instance.Live?.GoToPreviousProgress();
}

public class SetProgressIndex : OneShotAction
{
    public Var<int> Index = 0;

    /// <summary>Whether it never goes back.</summary>
    public Var<bool> OnlyIfGreater = false;

    protected override void Act() => ProgressManager.Instance.Live?.GoToProgress(Index.Value, OnlyIfGreater.Value);
}

public class HideProdessIndicators : OneShotAction
{
    protected override void Act() => ProgressManager.Instance.Live?.HideAllProgress();
}

/// <summary>Shows a part of a bar that stands in the scene.</summary>
public class ProgressTimerSetPercentage : OneShotAction
{
    public Var<SceneObject?>? ProgressTimer;
    public Var<float> Percentage = 0;

    protected override void Act()
    {
        if (ProgressTimer?.Value?.Get<ProgressTimer>() is { } timer) timer.SetPercentage(Percentage.Value);
        else Log.Warning("ProgressTimer is null in " + Machine!.Name);
    }
}
