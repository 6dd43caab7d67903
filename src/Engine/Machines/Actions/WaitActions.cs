namespace NV.Engine;

/// <summary>Lets time pass.</summary>
public sealed class Delay : MachineAction
{
    public Var<float> Seconds = 1;

    double _until;

    internal Delay() { }
    public Delay(Var<float> seconds) => Seconds = seconds;

    protected override void Enter() => _until = Clock.Now + Seconds.Value - 1e-6;

    protected override void Update()
    {
        if (Clock.Now >= _until) Finish();
    }
}

/// <summary>Waits until a variable says something else than on entry, and sends an event if one is given.</summary>
public sealed class WaitForChange : MachineAction
{
    public Var Variable = null!;
    public string? Event;

    object? _first;

    internal WaitForChange() { }
    public WaitForChange(Var variable, string? @event = null) => (Variable, Event) = (variable, @event);

    protected override void Enter() => _first = Variable.Box(_first);

    protected override void Update()
    {
        if (ReferenceEquals(Variable.Box(_first), _first)) return;
        Send(Event);
        Finish();
    }

    protected internal override string? ErrorCheck() => Variable.IsLiteral ? "Nothing but a variable can change" : null;
}
