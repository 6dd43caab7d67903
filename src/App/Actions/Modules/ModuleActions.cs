using NV.Actions.Modules;

/// <summary>Lets a module go on that <see cref="WaitForModuleEvent"/> holds.</summary>
public class ResumeModule : ModuleAction
{
    public StateMachine? TargetFSM;

    protected override void Enter()
    {
        if (Module?.Value == null || Present(TargetFSM) is not { } module) { }
        else if (!module.IsWorking || module.ActiveState is not { } state)
            Log.Warning($"No active states found on {module.Object.Name}. Cannot Resume FSM Module. Is the FSM turned off?");
        else state.Actions.OfType<SendModuleEvent>().FirstOrDefault(action => action.IsActive)?.ForceFinish();
        Finish();
    }
}

/// <summary>Sends a module an event that it takes in any state.</summary>
public class TriggerGlobalTransition : ModuleAction
{
    public StateMachine? TargetFSM;
    public string? transitionName;
    public int transitionIndex;

    protected override void Enter()
    {
        TargetFSM.Live?.Send(transitionName!);
        Finish();
    }
}

/// <summary>Reads variables of a module.</summary>
public class GetPublicModuleData : ModuleAction
{
    public StateMachine? targetFSM;

    /// <summary>Variables of this machine, and for each the module's variable whose value it takes.</summary>
    [Output] public Var?[]? actionVars;
    public string[]? moduleVariableNames;

    protected override void Enter()
    {
        if (Present(targetFSM) is not { } module) return;
        foreach (var (i, own) in (actionVars ?? []).Index())
            if (own != null && Find(module, moduleVariableNames![i], own.Type) is { } read) own.Take(read);
        Finish();
    }
}

/// <summary>Whether the first machine of an object starts afresh when it is switched on again.</summary>
public class SetFsmRestartOnEnable : MachineAction
{
    public Var<bool> ShouldRestartOnEnable = true;
    public Var<SceneObject?>? FsmOwner;

    /// <summary>Takes the setting as it was before.</summary>
    [Output] public Var<bool>? PreviousValue;

    protected override void Enter()
    {
        if (FsmOwner?.Value is not { } owner) Log.Error("Failed to find fsm, owner is null");
        else if (owner.Get<StateMachine>() is not { } machine) Log.Error("Failed to find fsm, component is null");
        else
        {
            PreviousValue?.Value = machine.RestartOnEnable;
            machine.RestartOnEnable = ShouldRestartOnEnable.Value;
        }
        Finish();
    }
}

/// <summary>Switches a module on or off.</summary>
public class EnableModuleFSM : ModuleAction
{
    public Var<bool> EnableFSM = true;

    /// <summary>Whether a module that is switched off starts afresh the next time.</summary>
    public Var<bool> RestartOnReenable = false;
    [Output] public Var<bool>? PreviousRestartOnReenableValue;
    public StateMachine? targetFSM;

    protected override void Enter()
    {
        if (Present(targetFSM) is not { } module) return;
        PreviousRestartOnReenableValue?.Value = module.RestartOnEnable;
        if (!EnableFSM.Value) module.RestartOnEnable = RestartOnReenable.Value;
        module.IsOn = EnableFSM.Value;
        Finish();
    }
}
