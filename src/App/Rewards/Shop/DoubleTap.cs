namespace NV.Rewards;

/// <summary>The second tap of a double one must not reach what the first has brought up, which may cost bits, nor undo the first.</summary>
sealed class DoubleTap
{
    const float LongestTime = 0.4f;

    double _begun, _until;

    /// <summary>Whether what comes now is another tap. Whoever taps on and on hasn't seen anything yet.</summary>
    public bool IsOver => Clock.RealNow >= _until && !PointerTrack.IsTappedOnSince(_begun);

    /// <param name="seconds">Of what else has to be seen before.</param>
    public void Begin(float seconds = LongestTime) => (_begun, _until) = (Clock.BeganAt, Clock.RealNow + seconds);

    /// <summary>Notes that what has come up is used: whoever does that has seen it, and may go on as quickly.</summary>
    public void Use() => _begun = 0;
}
