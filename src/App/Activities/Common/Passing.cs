namespace NV.Activities;

/// <summary>An answer that comes by again and again. What is chosen stops at once.</summary>
public class Passing : Component
{
    internal ChoiceCard _card = null!;
    internal Vector3 _way;
    internal float _seconds;

    /// <summary>From 0 to 1: how far the first answer has gone when this one starts.</summary>
    internal float _waits;

    Vector3 _home;
    float _gone;

    protected override void SwitchedOn() => (_home, _gone) = (Object.LocalPosition, -_waits);

    protected override void Update()
    {
        if (_card.IsHeld || ScreenReader.IsSpeaking) return;
        _gone += Clock.Delta / _seconds;
        if (_gone >= 1) _gone--;
        Object.LocalPosition = _home + _way * Math.Max(0, _gone);
    }
}
