namespace NV.Rewards;

/// <summary>The second tap of a double one must not reach what the first has brought up, which may cost bits, nor undo the first.</summary>
sealed class DoubleTap
{
    const float LongestTime = 0.4f;

    double _until;

    public bool IsOver => Clock.RealNow >= _until;

    /// <summary>A tap comes after it. One that doesn't belongs to it: who goes on tapping hasn't seen anything yet.</summary>
    public bool IsLeftBehind()
    {
        if (IsOver) return true;
        Begin();
        return false;
    }

    /// <param name="seconds">Of what else has to be seen before.</param>
    public void Begin(float seconds = LongestTime) => _until = Clock.RealNow + seconds;
}
