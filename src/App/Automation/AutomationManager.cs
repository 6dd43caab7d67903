namespace NVEAutomation;

/// <summary>How the auto-player plays.</summary>
public class AutomationOptions
{
    public int WaitForFrames = 10, FramesUntilAction = 1;
    public float DragTime = 0.5f;
    public int Threshold = 30, ForcedWait;
    public float TimeScale = 1;
    public AutomationManager.Mode InitialChoiceMode;
    public bool UseCenterButton = true, SkipAudios = true, SkipTweens = true, ShouldClickThings = true;
    public float ForceTimersTo = 1;
    public bool OverrideModeToCorrect, UseStrictChoiceMode;

    /// <summary>Wrong answers in a row before a right one; −1 for no limit.</summary>
    public int MaxIncorrectAttempts = -1;
    public int RunnerTimeout = 600;
    public bool VisualizeClicks, SkipAudioLast;
}

/// <summary>The auto-player. It plays while it is switched on.</summary>
public partial class AutomationManager : Component
{
    public enum Mode { CorrectOnly, IncorrectOnly, Random }

    static readonly ManagerInstance<AutomationManager> _instance = new();

    public static AutomationManager? Instance => _instance.Value;

    public AutomationOptions Options { get; } = new();

    /// <summary>It has acted in the current activity.</summary>
    public bool UsedInActivity => false;

    /// <summary>Whether the next answer is to be right. Where chance decides, each look is a new toss.</summary>
    public bool UseCorrect => Options.OverrideModeToCorrect || (Options.MaxIncorrectAttempts > 0 && _incorrectAttempts >= Options.MaxIncorrectAttempts) || Options.InitialChoiceMode switch
    {
        Mode.CorrectOnly => true,
        Mode.Random => Chance.Int(0, 2) == 0,
        _ => false,
    };

    public void SetAutomationModeFromInt(int automationMode) => Options.InitialChoiceMode = (Mode)automationMode;

    public void SetDesiredTimeScale(float timeScale)
    {
        Log.Info($"Automation time scale set to '{timeScale}'");
        Options.TimeScale = timeScale;
    }

    public void SetDelay(int frames)
    {
        frames = Math.Max(0, frames);
        Log.Info($"Automation frame delay set to '{frames}'");
        (Options.WaitForFrames, Options.Threshold) = (frames, frames * 3);
    }

    public void DragTime(float dragTime)
    {
        Log.Info($"Automation Dragtime set to '{dragTime}'");
        Options.DragTime = dragTime;
    }

    public void VisualizeClicks(bool showclicks)
    {
        Log.Info($"Automation ShowTouches set to '{showclicks}'");
        Options.VisualizeClicks = showclicks;
    }

    protected override void Created() => _instance.Claim(this);
}
