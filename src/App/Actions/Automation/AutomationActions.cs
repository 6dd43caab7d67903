using NVEAutomation;

namespace NV.Actions.Automation;

/// <summary>Lets the auto-player wait for a target of the wanted kind where none is to be seen; until the scene ends.</summary>
public class AutomationUseStrictChoiceMode : OneShotAction
{
    public Var<bool> UseStrictChoiceMode = false;

    protected override void Act() => AutomationManager.Instance.Live?.Options.UseStrictChoiceMode = UseStrictChoiceMode.Value;
}
