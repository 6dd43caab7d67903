namespace NV.Actions.Modules;

/// <summary>Speaks to the machine of a module.</summary>
public abstract class ModuleAction : MachineAction
{
    protected const string IsSetUp = "Setup Complete";

    public Var<SceneObject?>? Module;

    // What the scene editor notes for itself: which of the module's machines was chosen, and what it shows of the inputs.
    public int fsmIndex;
    public string? fsmName;
    public string[]? variableNames, tooltips;
    public bool ViewData = true;

    protected static FsmEventManager Events => FsmEventManager.Instance;

    /// <summary>The module's machine, if it is still there. The log says if it isn't, and nobody waits for it.</summary>
    protected StateMachine? Present(StateMachine? machine)
    {
        if (machine.Live is { } present) return present;
        Log.Warning($"TargetFSM on {Module?.Value?.Name}is null. Does the FSM still exist?");
        Finish();
        return null;
    }

    /// <summary>A variable of exactly this name and type.</summary>
    protected static Var? Find(StateMachine machine, string name, Type type) =>
        machine.Variables.FirstOrDefault(variable => variable.Name == name && variable.Type == type);
}
