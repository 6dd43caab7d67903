namespace NV.Actions.Input;

/// <summary>Gives an object the keyboard; without one, nothing has it.</summary>
public class SetFocus : OneShotAction
{
    public Var<SceneObject?>? FocusOn;

    protected override void Act() => Focus.Current = FocusOn?.Value;
}
