using NVEAutomation;

namespace NV.Actions.Automation;

/// <summary>Lets the auto-player wait for a target of the wanted kind where none is to be seen; until the scene ends.</summary>
public class AutomationUseStrictChoiceMode : OneShotAction
{
    public Var<bool> UseStrictChoiceMode = false;

    protected override void Act() => AutomationManager.Instance.Live?.Options.UseStrictChoiceMode = UseStrictChoiceMode.Value;
}

/// <summary>Something that can answer by itself is awaited now.</summary>
public class TrackIAutomatable : OneShotAction
{
    public Var<Component?>? IAutomatableScript;

    protected override void Act() => AutomationManager.Instance.Live?.Track(IAutomatableScript?.Value as IAutomatable, false);
}

/// <summary>It has answered, or need not any more.</summary>
public class UnTrackIAutomatable : OneShotAction
{
    public Var<Component?>? IAutomatableScript;

    protected override void Act()
    {
        if (IAutomatableScript?.Value is IAutomatable script) AutomationManager.Instance.Live?.Remove(script, true);
    }
}
