using NV.Actions.Modules;

/// <summary>Tells whoever drives this module that something has happened.</summary>
public class SendModuleEvent : ModuleAction
{
    public string? eventName;
    public int eventIndex;

    /// <summary>Tells instead that the module is set up.</summary>
    public Var<bool> SendSetupCompleteEvent = false;

    /// <summary>The variables of this machine that are told along.</summary>
    public Var[] data = [];

    /// <summary>Whether the module stays in this state until <see cref="ResumeModule"/>.</summary>
    [Output] public Var<bool> WaitToContinue = false;

    bool _isHeld;

    internal bool IsFiring { get; private set; }

    public void ForceFinish()
    {
        WaitToContinue.Value = _isHeld = false;
        Finish();
    }

    public void Pause() => WaitToContinue.Value = _isHeld = true;

    protected override void Enter()
    {
        if (SendSetupCompleteEvent.Value) Start(FireEvent(IsSetUp));
        else if (eventName != null) Start(FireEvent(eventName));
        else Finish();
    }

    /// <summary>Leaves the module to itself, as whoever held it won't be there to resume it the next time.</summary>
    protected override void Exit()
    {
        if (_isHeld) WaitToContinue.Value = _isHeld = false;
    }

    IEnumerator<Wait> FireEvent(string nameOfEvent)
    {
        if (SendSetupCompleteEvent.Value) yield return Wait.Frame;
        IsFiring = true;
        Events.FireModuleEvent(Machine!, nameOfEvent, data);
        IsFiring = false;
        yield return Wait.Frame;
        if (!WaitToContinue.Value) Finish();
    }
}
