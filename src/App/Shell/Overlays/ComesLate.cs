namespace NV.Managers;

/// <summary>Stays invisible for a moment after it was switched on, so that short waits aren't announced.</summary>
public class ComesLate : Component
{
    const float FadeTime = 0.25f;

    internal float _delay = 0.4f;
    internal Group _group;

    Tween? _fading;

    protected override void SwitchedOn()
    {
        _group.Alpha = 0;
        _fading = Tween.Fade(_group, 1, FadeTime).Delay(_delay).InRealTime();
    }

    protected override void SwitchedOff() => _fading?.Stop();
}
