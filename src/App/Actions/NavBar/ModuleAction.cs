namespace NV.Actions.NavBar;

/// <summary>Moves a part of the navigation bar, and waits until it is in its place if so wanted.</summary>
public abstract class ModuleAction : MachineAction
{
    public Var<bool> Wait = true;

    /// <param name="moved">Called once it is there; at once if it is already.</param>
    protected abstract void Move(NavBarManager bar, Action moved);

    protected override void Enter()
    {
        if (NavBarManager.Instance is not { } bar)
        {
            Finish();
            return;
        }
        Move(bar, MovementFinished);
        if (!Wait.Value) Finish();
    }

    void MovementFinished() => Finish();
}
