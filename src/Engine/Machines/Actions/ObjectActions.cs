namespace NV.Engine;

/// <summary>Switches objects on.</summary>
public sealed class Show : MachineAction
{
    public Var<SceneObject?>[] Objects = [];

    internal Show() { }
    public Show(params Var<SceneObject?>[] objects) => Objects = objects;

    protected override void Enter()
    {
        foreach (var target in Objects) target.Value?.IsActive = true;
        Finish();
    }
}

/// <summary>Switches objects off, with all below them.</summary>
public sealed class Hide : MachineAction
{
    public Var<SceneObject?>[] Objects = [];

    internal Hide() { }
    public Hide(params Var<SceneObject?>[] objects) => Objects = objects;

    protected override void Enter()
    {
        foreach (var target in Objects) target.Value?.IsActive = false;
        Finish();
    }
}

/// <summary>Switches a single component on or off.</summary>
public sealed class Turn : MachineAction
{
    public Component Component = null!;
    public Var<bool> On = true;

    internal Turn() { }
    public Turn(Component component, Var<bool> on) => (Component, On) = (component, on);

    protected override void Enter()
    {
        Component.Live?.IsOn = On.Value;
        Finish();
    }
}

/// <summary>Moves an object below another, or to the root of its scene.</summary>
public sealed class Reparent : MachineAction
{
    public Var<SceneObject?> Target = null!;
    public Var<SceneObject?>? Parent;

    /// <summary>Off, it stands to the new parent as it stood to the old one.</summary>
    public bool KeepPlace = true;

    internal Reparent() { }
    public Reparent(Var<SceneObject?> target, Var<SceneObject?>? parent) => (Target, Parent) = (target, parent);

    protected override void Enter()
    {
        Target.Value?.MoveTo(Parent?.Value, KeepPlace);
        Finish();
    }
}
