using NV.Input;

namespace NV.Actions.Input;

/// <summary>Lets the student touch things, or silences them all.</summary>
public class PlayerInput : OneShotAction
{
    public Var<bool> IsEnabled = true;

    /// <summary>Whether the idle time-outs of the state still count.</summary>
    public Var<bool> PreservePauseTimer = false;

    protected override void Act() => Clickable.SetInputStatus(!IsEnabled.Value, PreservePauseTimer.Value);
}
