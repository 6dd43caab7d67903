namespace NV.Engine;

/// <summary>
/// A run whose clock is stepped by hand, as fast as the machine can, with the same result every time: for tests, pictures and the
/// auto-player. However busy the machine is, time stands still while a request, load or decode is under way, and between two frames
/// nothing is.
/// </summary>
public sealed class SteppedRun : IDisposable
{
    public const double FrameTime = 1 / 60.0;

    readonly SteppedTime _time;
    readonly Run.Entered _entered;

    /// <summary>The calling thread is in the run until it is disposed.</summary>
    public SteppedRun(RunOptions? options = null)
    {
        _time = options?.Time as SteppedTime ?? new();
        Run = new((options ?? new() { Seed = 1 }) with { Time = _time, IsHeadless = true });
        _entered = Run.Enter();
    }

    public Run Run { get; }

    public void Frame() => Frame(FrameTime);

    /// <summary>A frame that takes this long, as on a machine that is busy with other things.</summary>
    public void Frame(double seconds)
    {
        Run.AwaitWork();
        _time.Advance(TimeSpan.FromSeconds(seconds));
        Run.Frame(seconds);
        Run.AwaitWork();
    }

    public void Play(double seconds)
    {
        for (var frames = (int)Math.Round(seconds / FrameTime); frames > 0 && !Run.WantsToQuit; frames--) Frame();
    }

    /// <summary>Plays until the condition holds; false when that took longer than allowed.</summary>
    public bool PlayUntil(Func<bool> condition, double mostSeconds)
    {
        for (var frames = (int)Math.Round(mostSeconds / FrameTime); frames > 0; frames--)
        {
            if (condition()) return true;
            Frame();
        }
        return condition();
    }

    public void Dispose()
    {
        Run.Dispose();
        _entered.Dispose();
    }
}
