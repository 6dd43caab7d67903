namespace NV.Managers;

/// <summary>
/// Counts down until nobody is expected to come back to a screen. It counts while the machine sleeps, too: no frame tells of that time,
/// only the clock on the wall.
/// </summary>
sealed class Absence(float seconds)
{
    const float LongestFrame = 1;

    DateTimeOffset _last = Clock.Wall.GetUtcNow();

    public float Left { get; private set; } = seconds;

    /// <summary>Called each frame. True once the time is over.</summary>
    public bool Tick()
    {
        var passed = (float)(Clock.Wall.GetUtcNow() - _last).TotalSeconds;
        _last = Clock.Wall.GetUtcNow();
        Left -= passed > LongestFrame ? passed : Clock.RealDelta;
        return Left <= 0;
    }
}
