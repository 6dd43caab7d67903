namespace NV;

/// <summary>Does its work when its state is entered, and is done.</summary>
public abstract class OneShotAction : MachineAction
{
    protected abstract void Act();

    protected sealed override void Enter()
    {
        Act();
        Finish();
    }
}
