namespace NV.Actions.Input;

/// <summary>Listens until its state is left, even if it does not hold that state up, and sends events.</summary>
public abstract class ListeningAction : MachineAction
{
    /// <summary>Whether to wait for it; off, the action finishes at once, and reports all the same.</summary>
    public Var<bool> Wait = true;

    /// <summary>Begins to listen; false when there is nothing to listen to.</summary>
    protected abstract bool Listen();

    /// <summary>Ends all that <see cref="Listen"/> began, whatever the variables say by now.</summary>
    protected abstract void StopListening();

    /// <summary>Tells that it has happened, once what is known of it is stored.</summary>
    protected void Report(string? eventName)
    {
        Send(eventName);
        if (Wait.Value) Finish();
    }

    protected override void Enter()
    {
        if (!Listen() || !Wait.Value) Finish();
    }

    protected override void Exit() => StopListening();
}
