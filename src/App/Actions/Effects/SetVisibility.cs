namespace NV.FSMActions.Effects;

/// <summary>Shows or hides an object's look; the object itself stays as it is.</summary>
public class SetVisibility : MachineAction
{
    public Var<SceneObject?>? GameObject;
    public Var<bool> Visible = true;

    protected override void Enter()
    {
        Component? look = GameObject?.Value?.Get<Visual>();
        if ((look ?? GameObject?.Value?.Get<Model>()) is { } seen) seen.IsOn = Visible.Value;
        Finish();
    }
}
