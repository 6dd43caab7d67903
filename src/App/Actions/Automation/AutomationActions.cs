using NVEAutomation;

namespace NV.Actions.Automation;

/// <summary>Lets the auto-player wait for a target of the wanted kind where none is to be seen; until the scene ends.</summary>
public class AutomationUseStrictChoiceMode : OneShotAction
{
    public Var<bool> UseStrictChoiceMode = false;

    protected override void Act() => AutomationManager.Instance.Live?.Options.UseStrictChoiceMode = UseStrictChoiceMode.Value;
}

/// <summary>Tells the auto-player of something that can answer by itself.</summary>
public class TrackIAutomatable : OneShotAction
{
    public Var<Component?>? IAutomatableScript;

    protected override void Act() => AutomationManager.Instance.Live?.Track(IAutomatableScript?.Value as IAutomatable, false);
}

/// <summary>Takes such a thing back: it has answered, or need not any more.</summary>
public class UnTrackIAutomatable : OneShotAction
{
    public Var<Component?>? IAutomatableScript;

    protected override void Act()
    {
        if (IAutomatableScript?.Value is IAutomatable script) AutomationManager.Instance.Live?.Remove(script, true);
    }
}

/// <summary>Writes into a text field, if the auto-player plays.</summary>
public class AutomationSetText : OneShotAction
{
    public Var<string> TextToType = "";
    public TextField? InputField;

    protected override void Act() => Write(InputField, TextToType);

    internal static void Write(TextField? field, string text)
    {
        if (AutomationManager.Instance is { IsWorking: true }) field.Live?.Text = text;
    }
}

public class AutomationSetTextGameObject : OneShotAction
{
    public Var<string> TextToType = "";
    public Var<SceneObject?>? InputField;

    protected override void Act()
    {
        if (InputField?.Value is not { } target) Log.Error("No Object found for Automate Text Game Object.");
        else if (target.Get<TextField>() is { } field) AutomationSetText.Write(field, TextToType);
        else Log.Error($"'{target.Name}' does not contain an input field component.");
    }
}

/// <summary>Adds a word of a text to those that the auto-player selects.</summary>
public class AddTrackedWord : OneShotAction
{
    public Var<SceneObject?>? SmartTextGameObject;
    public Var<string> Word = "";
    public Var<int> Instance = 0;

    protected override void Act()
    {
        if (SmartTextGameObject?.Value?.Get<SmartText>() is { } text) text.AutomationTrackWord(Word.Value, Instance, renewValidList: true);
        else Log.Warning($"No smart text found on: {SmartTextGameObject?.Value?.Name}");
    }
}

/// <summary>Lets the auto-player select the words of a text.</summary>
public class AutomateText : OneShotAction
{
    public Var<SceneObject?>? SmartTextGameObject;

    /// <summary>Whether it is used only when nothing else is left to do.</summary>
    public Var<bool> RunLate = false;

    protected override void Act() => AutomationManager.Instance?.Track(SmartTextGameObject?.Value?.Get<SmartText>(), RunLate);
}

/// <summary>Tells the auto-player that what answers by itself on an object has done so.</summary>
public class UntrackAutomatable : OneShotAction
{
    public Var<SceneObject?>? TargetGameObject;

    protected override void Act()
    {
        foreach (var automatable in TargetGameObject?.Value?.GetAll<IAutomatable>() ?? [])
            AutomationManager.Instance?.Remove(automatable, trackRemoval: true);
    }
}
