namespace NV.Engine.Tests;

/// <summary>Writes down its hooks, and does in each of them what a test asks for.</summary>
public class Probe : Component
{
    static readonly PerRun<List<string>> _heard = new(() => []);

    internal string _name = "";
    readonly Dictionary<string, Action<Probe>> _then = [];

    public Probe() { }
    public Probe(string name) => _name = name;

    /// <summary>What all probes of the run have said since the last look.</summary>
    public static string Heard
    {
        get
        {
            var heard = string.Join(", ", _heard.Value);
            _heard.Value.Clear();
            return heard;
        }
    }

    public static void Say(string line) => _heard.Value.Add(line);

    public Probe When(string hook, Action<Probe> action)
    {
        _then[hook] = action;
        return this;
    }

    protected override void Created() => Hear("created");
    protected override void SwitchedOn() => Hear("on");
    protected override void Started() => Hear("started");
    protected override void SwitchedOff() => Hear("off");
    protected override void Destroyed() => Hear("destroyed");

    protected void Hear(string hook)
    {
        _heard.Value.Add($"{_name} {hook}{(this == null || Object == null ? " as none" : "")}");
        if (_then.TryGetValue(hook, out var action)) action(this);
    }
}

/// <summary>One that also tells of every frame.</summary>
public sealed class BusyProbe : Probe
{
    public BusyProbe() { }
    public BusyProbe(string name) : base(name) { }

    protected override void FixedUpdate() => Hear("fixed");
    protected override void Update() => Hear("update");
    protected override void LateUpdate() => Hear("late");
}
