namespace NV.Engine;

/// <summary>An event, and the state that it leads to.</summary>
public sealed class Transition
{
    /// <summary>The event that the machine itself sends when all actions of a state have finished.</summary>
    public const string Finished = "FINISHED";

    /// <summary>Sent by the machine itself as soon as an action of a state breaks. Where it leads nowhere, the others go on.</summary>
    public const string Failed = "FAILED";

    internal string _event = "", _target = "";

    internal Transition() { }
    public Transition(string onEvent, string target) => (_event, _target) = (onEvent, target);

    public string Event => _event;
    public string Target => _target;
}
