namespace NV.Engine;

/// <summary>
/// Leads an animator to a state while a parameter compares like this: <c>new When("Speed", "&gt;", 0.5f, "run")</c>. What
/// <see cref="Flow"/> says does the same for a trigger or bool that is set, and for the end of a clip.
/// </summary>
public sealed class When
{
    internal string _parameter = "", _is = "!=", _target = "";
    internal float _value;

    internal When() { }
    public When(string parameter, string comparison, float value, string target) => (_parameter, _is, _value, _target) =
        (parameter, comparison, value, target);

    public static implicit operator When(Transition way) => new(way.Event == Transition.Finished ? "" : way.Event, "!=", 0, way.Target);

    /// <summary>The parameter that it asks about; empty for the end of the clip.</summary>
    public string Parameter => _parameter;
    public string Target => _target;

    internal bool Holds(float value) => Numbers.Holds(value, _is, _value);
}
