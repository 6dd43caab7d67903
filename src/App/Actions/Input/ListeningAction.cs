namespace NV.Actions.Input;

/// <summary>Listens until its state is left, even if it does not hold that state up, and sends events.</summary>
public abstract class ListeningAction : MachineAction
{
    /// <summary>Off, the action finishes at once, and reports all the same.</summary>
    public Var<bool> Wait = true;

    /// <summary>False when there is nothing to listen to.</summary>
    protected abstract bool Listen();

    /// <summary>Ends all that <see cref="Listen"/> began, whatever the variables say by now.</summary>
    protected abstract void StopListening();

    /// <summary>It has happened, and what is known of it is stored.</summary>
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
