using NV.Actions.Modules;

/// <summary>Waits until a module tells something, and takes over the values that it tells along.</summary>
public class WaitForModuleEvent : ModuleAction
{
    public string? EventToCall;

    /// <summary>Holds the module where it is until <see cref="ResumeModule"/>.</summary>
    public Var<bool> PauseModule = false;

    /// <summary>Whether to wait for it; otherwise the action is done at once, and listens for as long as its state lasts.</summary>
    public Var<bool> WaitToFinish = true;

    public string? eventName;
    public StateMachine? eventSender;

    /// <summary>Variables of this machine, and for each the module's variable whose value it takes.</summary>
    [Output] public Var?[]? actionVars;
    public string[]? moduleVariableNames;

    // The scene editor's own.
    public int eventIndex;
    public bool HideTooltips;

    protected override void Enter()
    {
        if (Present(eventSender) is not { } module) return;
        Events.RegisterModuleEventListener(module, eventName!, Machine!, DesiredEventFired);
        if (!WaitToFinish.Value) Finish();
    }

    protected override void Exit()
    {
        if (eventSender.Live is { } module) FsmEventManager.Instance.Live?.DeregisterModuleEventListener(module, eventName!, Machine!);
    }

    public void DesiredEventFired(string eventName, Var[] data)
    {
        foreach (var told in data)
            if (Array.IndexOf(moduleVariableNames ?? [], told.Name) is >= 0 and var index && actionVars![index] is { } own
                && own.Type == told.Type) own.Take(told);
        Events.DeregisterModuleEventListener(eventSender!, eventName, Machine!);
        if (PauseModule.Value)
            eventSender!.ActiveState?.Actions.OfType<SendModuleEvent>().FirstOrDefault(action => action.IsFiring)?.Pause();
        Send(EventToCall);
        if (WaitToFinish.Value) Finish();
    }
}
