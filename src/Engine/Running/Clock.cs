namespace NV.Engine;

/// <summary>The time of the run. Game time follows <see cref="Scale"/> and stands still while it is 0.</summary>
public static class Clock
{
    /// <summary>How many game seconds lie between two fixed steps.</summary>
    public const float FixedDelta = 0.02f;

    const int MostFixedSteps = 10;

    /// <summary>How many seconds a frame counts for at most, however long the machine was busy.</summary>
    const double LongestFrame = 0.25;

    /// <summary>How many seconds without a frame mean that the machine was asleep: however busy it is, one comes sooner.</summary>
    internal const double ShortestSleep = 5;

    sealed class State
    {
        public float Delta, RealDelta, Scale = 1;
        public double Now, RealNow, Owed, Slept, SleptSoFar;
        public int Frame, FrameRate = 60;
        public TimeProvider Time = MachineTime.Instance;
        public long Last;
    }

    static readonly PerRun<State> _state = new(() => new());

    /// <summary>How many game seconds the last frame took.</summary>
    public static float Delta => _state.Value.Delta;

    /// <summary>How many real seconds the last frame took.</summary>
    public static float RealDelta => _state.Value.RealDelta;

    /// <summary>Game seconds since the run began.</summary>
    public static double Now => _state.Value.Now;

    /// <summary>Real seconds since the run began.</summary>
    public static double RealNow => _state.Value.RealNow;

    /// <summary>
    /// How many seconds there were before this frame in which nobody could play: the machine was asleep, or the program stood still. Mostly
    /// 0; no other time here knows of them.
    /// </summary>
    public static double Slept => _state.Value.Slept;

    /// <summary>How many seconds the machine has slept since the run began.</summary>
    public static double SleptSoFar => _state.Value.SleptSoFar;

    /// <summary>When this frame began, in seconds of the machine's own clock: there, slow frames and sleep count in full.</summary>
    public static double BeganAt => _state.Value.Time.GetElapsedTime(0, _state.Value.Last).TotalSeconds;

    /// <summary>The number of this frame.</summary>
    public static int Frame => _state.Value.Frame;

    /// <summary>How fast game time runs; 0 is a pause.</summary>
    public static float Scale { get => _state.Value.Scale; set => _state.Value.Scale = Math.Max(0, value); }

    /// <summary>How many frames a second the window aims at.</summary>
    public static int FrameRate { get => _state.Value.FrameRate; set => _state.Value.FrameRate = Math.Clamp(value, 1, 240); }

    /// <summary>How much of the next fixed step has passed, from 0 to 1.</summary>
    internal static float PartOfStep => Math.Clamp((float)(_state.Value.Owed / FixedDelta), 0, 1);

    /// <summary>
    /// Date and time of day, and time stamps that go on in sleep, which nobody can set: replaced in tests and stepped runs.
    /// </summary>
    public static TimeProvider Wall => _state.Value.Time;

    internal static void Start(TimeProvider time) => (_state.Value.Time, _state.Value.Last) = (time, time.GetTimestamp());

    internal static void Begin(double realSeconds)
    {
        var state = _state.Value;
        var now = state.Time.GetTimestamp();
        var passed = state.Time.GetElapsedTime(state.Last, now).TotalSeconds;
        (state.Last, state.Slept) = (now, passed < ShortestSleep ? 0 : passed);
        state.SleptSoFar += state.Slept;
        realSeconds = Math.Clamp(realSeconds, 0, LongestFrame);
        state.Frame++;
        state.RealDelta = (float)realSeconds;
        state.RealNow += realSeconds;
        var delta = realSeconds * state.Scale;
        state.Delta = (float)delta;
        state.Now += delta;
        state.Owed += delta;
    }

    internal static int TakeFixedSteps()
    {
        var state = _state.Value;
        var steps = (int)(state.Owed / FixedDelta + 1e-6);
        if (steps == 0) return 0;
        state.Owed = steps > MostFixedSteps ? 0 : Math.Max(0, state.Owed - steps * (double)FixedDelta);
        return Math.Min(steps, MostFixedSteps);
    }
}
