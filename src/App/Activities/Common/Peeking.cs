namespace NV.Activities;

/// <summary>An answer that comes out and hides again, until the question is over. What is chosen stays.</summary>
public class Peeking : Component
{
    /// <summary>Seconds to come out, and to stay hidden.</summary>
    const float Coming = 0.25f, Hidden = 0.8f;

    internal ChoiceCard _card = null!;

    /// <summary>To where it hides.</summary>
    internal Vector3 _way;
    internal float _seconds;

    /// <summary>From 0 to 1: how much of the first answer's time is over when this one comes out.</summary>
    internal float _waits;

    Vector3 _home;
    float _time;

    protected override void SwitchedOn()
    {
        (_home, _time) = (Object.LocalPosition, -_waits * _seconds);
        Object.LocalPosition = _home + _way;
    }

    protected override void Update()
    {
        if (_card.IsHeld || ScreenReader.IsSpeaking) return;
        _time += Clock.Delta;
        if (_time > 2 * Coming + _seconds + Hidden) _time = 0;
        var hidden = 1 - Math.Clamp(Math.Min(_time, 2 * Coming + _seconds - _time) / Coming, 0, 1);
        Object.LocalPosition = _home + _way * hidden * hidden;
        // nobody taps what isn't seen, or drops anything there
        foreach (var area in Object.GetAllBelow<Collider>()) area.IsOn = hidden < 0.5f;
    }
}
