namespace NVEAutomation;

/// <summary>How the auto-player plays.</summary>
public struct AutomationOptions()
{
    /// <summary>How many frames lie between two actions.</summary>
    public int WaitForFrames = 10, FramesUntilAction = 1;

    /// <summary>How many seconds a drag takes, from where a thing is taken to where it is dropped.</summary>
    public float DragTime = 0.5f;
    public int Threshold = 30;

    /// <summary>
    /// How many seconds the auto-player thinks. If it isn't 0, it plays like a child: it cuts nothing short, and waits this long before it
    /// does something.
    /// </summary>
    public float ThinkingTime;

    /// <summary>Whether that child hears out what the voice says before it thinks.</summary>
    public bool Listens;

    /// <summary>Whether it has no pointer, only keys; for a child that takes its time.</summary>
    public bool UsesKeys;

    /// <summary>What it touches the screen with, in place of telling things directly; for a child that takes its time.</summary>
    public IHand? Hand;

    /// <summary>Whether it thinks before each move of an answer, too, and first takes what it sees.</summary>
    public bool TakesItsTime;

    /// <summary>For how many frames nothing at all is done.</summary>
    public int ForcedWait;
    public float TimeScale = 1;
    public AutomationManager.Mode InitialChoiceMode;

    /// <summary>Whether the navigation bar's next button may be clicked.</summary>
    public bool UseCenterButton = true;
    public bool SkipAudios = true, SkipTweens = true, ShouldClickThings = true;

    /// <summary>How many seconds a countdown has left at most.</summary>
    public float ForceTimersTo = 1;
    public bool OverrideModeToCorrect;

    /// <summary>Whether it does nothing if there is no target of the wanted kind.</summary>
    public bool UseStrictChoiceMode;

    /// <summary>How many wrong answers in a row come before a right one; 0 or less for no limit.</summary>
    public int MaxIncorrectAttempts = -1;

    /// <summary>How many seconds a job may spend in one scene.</summary>
    public int RunnerTimeout = 600;
    public bool VisualizeClicks;

    /// <summary>Whether sounds are cut short only when nothing else is left to do.</summary>
    public bool SkipAudioLast;
}

public static class Extensions
{
    extension(AutomationOptions options)
    {
        public AutomationOptions Default() => new();
    }
}
