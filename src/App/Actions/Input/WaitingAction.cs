namespace NV.Actions.Input;

/// <summary>Waits for something that a student does, and sends an event then.</summary>
public abstract class WaitingAction : ListeningAction
{
    public string? EventToCall = Transition.Finished;

    protected void Report() => Report(EventToCall);
}
