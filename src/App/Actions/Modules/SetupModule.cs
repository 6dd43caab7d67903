using NV.Actions.Modules;

/// <summary>Gives a module its inputs and starts it.</summary>
public class SetupModule : ModuleAction
{
    public Var<bool> WaitForSetupComplete = false;

    /// <summary>
    /// The inputs, and for each the module's variable that takes it. Without <see cref="ModuleAction.variableNames"/> none is passed on.
    /// </summary>
    public Var?[]? fsmVars;
    public string[]? moduleVariableNames;
    public StateMachine? moduleFSM;

    /// <summary>The event that is sent to the module once it is set up, unless the index is 0.</summary>
    public string? transitionName;
    public int transitionIndex;

    // The scene editor's own.
    public bool[]? isDataVariable;
    public string? fsmDescription;
    public bool ViewOptions, HideDataTooltips, HideOptionsTooltips;

    protected override void Enter()
    {
        if (Present(moduleFSM) is not { } module) return;
        if (fsmVars != null && variableNames != null)
            foreach (var (i, value) in fsmVars.Index())
                if (value != null) Pass(value, module, moduleVariableNames![i]);
        if (WaitForSetupComplete.Value || transitionIndex != 0)
            Events.RegisterModuleEventListener(module, IsSetUp, Machine!, SetupComplete);
        module.Send("SETUP");
        if (!WaitForSetupComplete.Value) Finish();
    }

    public void SetupComplete(string setupEventName, Var[] data)
    {
        Events.DeregisterModuleEventListener(moduleFSM!, setupEventName, Machine!);
        if (transitionIndex != 0) moduleFSM!.Send(transitionName!);
        if (WaitForSetupComplete.Value) Finish();
    }

    static void Pass(Var value, StateMachine module, string name)
    {
        if (Find(module, name, value.Type) is { } input) input.Take(value);
        else Log.Warning($"{module.Describe()} has no input '{name}' for {value.Type.Name}.");
    }
}
