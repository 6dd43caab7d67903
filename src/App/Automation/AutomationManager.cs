namespace NVEAutomation;

public enum ChoiceMode { CorrectOnly, IncorrectOnly, Random }

public enum AutomationUpdateState { Failed, Complete, Update, Error, SessionCompleted }

public class AutomationOptions
{
    static readonly PerRun<ChoiceMode> _initialChoiceMode = new();

    /// <summary>How the auto-player answers when an activity begins.</summary>
    public static ChoiceMode InitialChoiceMode { get => _initialChoiceMode.Value; set => _initialChoiceMode.Value = value; }
}

/// <summary>The auto-player.</summary>
public static class AutomationManager
{
    static readonly PerRun<AutomationOptions> _options = new(() => new());

    public static AutomationOptions Options => _options.Value;

    /// <summary>It has acted in the current activity.</summary>
    public static bool UsedInActivity => false;
}
