namespace NVEAutomation;

/// <summary>Something with a fixed course, of which the auto-player waits only for the end.</summary>
public interface ITimeline
{
    bool IsPlaying { get; }

    /// <summary>Seconds.</summary>
    double Duration { get; }

    /// <summary>Set to the duration, it ends as if it had played until there.</summary>
    double Time { get; set; }
}
