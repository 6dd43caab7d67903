using System.Collections;

namespace NV.Engine;

/// <summary>
/// What a machine does until an event moves it on: <c>new("Ask") { new Say { … }, Then("Listen") }</c>. Its actions start in their order,
/// and none waits for the one before.
/// </summary>
public sealed class State : IEnumerable
{
    internal string _name = "";
    internal List<MachineAction> _actions = [];
    internal List<Transition> _transitions = [];

    internal State() { }
    public State(string name) => _name = name;

    public string Name => _name;
    public IReadOnlyList<MachineAction> Actions => _actions;
    public IReadOnlyList<Transition> Transitions => _transitions;

    public void Add(MachineAction action) => _actions.Add(action);
    public void Add(IEnumerable<MachineAction> actions) => _actions.AddRange(actions);
    public void Add(Transition transition) => _transitions.Add(transition);
    public void Add(IEnumerable<Transition> transitions) => _transitions.AddRange(transitions);

    IEnumerator IEnumerable.GetEnumerator() => _actions.GetEnumerator();
}
