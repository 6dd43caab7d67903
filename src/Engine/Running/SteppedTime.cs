namespace NV.Engine;

/// <summary>A wall clock that somebody moves by hand; it begins on a school morning.</summary>
public sealed class SteppedTime : TimeProvider
{
    long _ticks = new DateTime(2026, 3, 4, 9, 0, 0, DateTimeKind.Utc).Ticks, _ahead;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;
    public override DateTimeOffset GetUtcNow() => new(Interlocked.Read(ref _ticks) + Interlocked.Read(ref _ahead), TimeSpan.Zero);
    public override long GetTimestamp() => Interlocked.Read(ref _ticks);

    public void Advance(TimeSpan by) => Interlocked.Add(ref _ticks, by.Ticks);

    /// <summary>Sets the clock on the wall, as somebody might, which makes no time pass.</summary>
    public void Set(TimeSpan ahead) => Interlocked.Exchange(ref _ahead, ahead.Ticks);
}
