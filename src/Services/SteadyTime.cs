namespace NV.Services;

/// <summary>
/// Goes on from the time of the start, whatever the clock is set to meanwhile: a machine with an empty battery gets the right time while
/// children are signed in.
/// </summary>
sealed class SteadyTime(TimeProvider clock) : TimeProvider
{
    readonly DateTimeOffset _start = clock.GetUtcNow();
    readonly long _started = clock.GetTimestamp();

    public override DateTimeOffset GetUtcNow() => _start + clock.GetElapsedTime(_started);
}
