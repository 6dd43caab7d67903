namespace NV.Engine;

/// <summary>Sends an event to this machine, or to another.</summary>
public sealed class Send : MachineAction
{
    public string Event = "";
    public StateMachine? To;

    internal Send() { }
    public Send(string @event, StateMachine? to = null) => (Event, To) = (@event, to);

    protected override void Enter()
    {
        if (To is null) Send(Event);
        else To.Live?.Send(Event);
        Finish();
    }

    protected internal override string? ErrorCheck() => Event == "" ? "No event is named" : null;
}

/// <summary>Sends an event to every machine that works now.</summary>
public sealed class Broadcast : MachineAction
{
    public string Event = "";

    internal Broadcast() { }
    public Broadcast(string @event) => Event = @event;

    protected override void Enter()
    {
        Machines.Broadcast(Event);
        Finish();
    }

    protected internal override string? ErrorCheck() => Event == "" ? "No event is named" : null;
}
