/*
 * Switches scene objects and components on and off when a machine enters the action, which then
 * finishes at once. Show and Hide read their variables on each entry, so the same action can reach
 * another object the next time.
 */
namespace NV.Engine;

/// <summary>Switches objects on.</summary>
public sealed class Show : MachineAction
{
    public Var<SceneObject?>[] Objects = [];

    internal Show() { }
    public Show(params Var<SceneObject?>[] objects) => Objects = objects;

    protected override void Enter()
    {
        // A variable that holds no object is skipped, and the rest are still switched.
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
        // If Live gives null, nothing is switched and On isn't read.
        Component.Live?.IsOn = On.Value;
        Finish();
    }
}
