using NV.Actions.Input;
using NV.Input;

/// <summary>Waits for a click on a button of the navigation bar.</summary>
public class SetNavbarButtonEvent : PointerWait
{
    public NavButtons Button;

    protected override bool Listen()
    {
        if (Button.Find() is not { } button) return false;
        Await(button);
        return true;
    }
}

/// <summary>Waits for a click on the next button.</summary>
public class SetNavbarNextButtonEvent : SetNavbarButtonEvent;

/// <summary>Lets a button breathe until it is pressed, also beyond the state.</summary>
public class NavBarPulsateButton : MachineAction
{
    public enum ClickPoint { ON_POINTER_DOWN, ON_CLICK }

    public NavButtons Button;
    public ClickPoint StopPluseOn;
    public Var<bool> Wait = true;

    /// <summary>Switches the button on.</summary>
    public Var<bool> ForceEnabled = true;

    InteractionStates Press => StopPluseOn == ClickPoint.ON_CLICK ? InteractionStates.PointerClick : InteractionStates.PointerDown;

    protected override void Enter()
    {
        var button = Button.Find();
        if (button != null)
        {
            if (ForceEnabled.Value) button.Enabled = true;
            button.Pulse(true);
            button.Unsubscribe(Press, EndPulse); // of an earlier visit that nobody ended
            button.Subscribe(Press, EndPulse);
            button.Offer();
        }
        if (button == null || !Wait.Value) Finish();
    }

    protected override void Exit()
    {
        // a machine that is off may go with its scene, all of which the button would hold
        if (Machine is { IsWorking: false } or { Object.Scene.IsLoaded: false }) Button.Find()?.Unsubscribe(Press, EndPulse);
    }

    void EndPulse(object? sender, PointerEventArgs e)
    {
        var button = (Clickable)sender!;
        button.Withdraw();
        button.Unsubscribe(Press, EndPulse);
        button.Pulse(false);
        if (Wait.Value) Finish();
    }
}
