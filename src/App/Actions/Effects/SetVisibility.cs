namespace NV.FSMActions.Effects;

/// <summary>Shows or hides an object's look; the object itself stays as it is.</summary>
public class SetVisibility : MachineAction
{
    public Var<SceneObject?>? GameObject;
    public Var<bool> Visible = true;

    protected override void Enter()
    {
        if (GameObject?.Value?.Get<Visual>() is { } look) look.IsOn = Visible.Value;
        Finish();
    }
}
