/*
 * Checks or changes one button of the navigation bar, chosen by the inherited Button. The base
 * class looks it up with Find and calls the override only if there is one, so the overrides need
 * no null check. Without a button, outputs keep their old values and no event is sent.
 */
using NV.Actions.Input;
using NV.Actions.NavBar;
using NV.Input;

public class SetNavBarNextButtonEnabled : NavBarButtonAction
{
    public Var<bool> IsEnabled = true;

    protected override void Act(Clickable button)
    {
        button.Enabled = IsEnabled.Value;
        // Disabling the keyboard's button also puts the keyboard away; null, as nobody waits for
        // the movement. The bar can't be null here, since Find takes buttons only from an existing
        // bar.
        if (Button == NavButtons.KeyboardButton && !IsEnabled.Value) NavBarManager.Instance!.KeyboardManager.HideKeyboard(null);
    }
}

public class IsNavBarButtonEnabled : NavBarButtonAction
{
    public string? TrueEvent, FalseEvent;
    [Output] public Var<bool>? IsEnabled;

    protected override void Act(Clickable button)
    {
        IsEnabled?.Value = button.IsOn;
        // Sent after the output is stored, so whatever reacts to the event reads the new value.
        Send(button.IsOn ? TrueEvent : FalseEvent);
    }
}

public class NavBarGetButton : NavBarButtonAction
{
    [Output] public Var<SceneObject?>? SaveToGameObject;
    [Output] public Var<Clickable?>? SaveToClickable;

    protected override void Act(Clickable button)
    {
        SaveToGameObject?.Value = button.Object;
        SaveToClickable?.Value = button;
    }
}

/// <summary>Shows or hides a button.</summary>
public class NavBarTurnButtonOnOrOff : NavBarButtonAction
{
    public Var<bool> IsOn = false;

    protected override void Reset() => Button = NavButtons.TranslateInstruction;
    protected override void Act(Clickable button) => button.Object.IsActive = IsOn.Value;
}

public class NavBarStopPulsateButton : NavBarButtonAction
{
    public Var<bool> DisableButton = false;

    protected override void Act(Clickable button)
    {
        button.Pulse(false);
        // The pulse stops either way, but the button stays enabled and tracked for automation
        // unless DisableButton is set.
        if (!DisableButton.Value) return;
        button.Enabled = false;
        button.Withdraw();
    }
}

/// <summary>Shows a button as it looks in one of its states.</summary>
public class NavBarButtonVisualStyle : NavBarButtonAction
{
    public NVButtonState Style;

    /// <summary>Shows a button as switched off that isn't.</summary>
    public Var<bool> ForceDisabled = false;

    protected override void Act(Clickable button)
    {
        // Disable on a button that is on returns here unless ForceDisabled is set; other styles
        // are shown whether it is on or off.
        if (button.Get<NVButton>() is not { } look || (Style == NVButtonState.Disable && button.IsOn && !ForceDisabled.Value)) return;
        if (!look.Show(Style)) ButtonStates.WarnOf(Style, nameof(NVButtonVisualStateAsGameObject));
    }
}
