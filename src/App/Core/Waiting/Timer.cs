/// <summary>
/// A countdown that its owner ticks each frame. It fires once and then stays paused until it is restarted. Dispose of it: until then,
/// <see cref="PauseAll"/> reaches it.
/// </summary>
public class Timer : Disposable
{
    static readonly PerRun<HashSet<Timer>> AllTimers = new(() => []);

    readonly HashSet<Timer> _timers = AllTimers.Value;
    float _value, _max;
    bool _pause;

    public Timer(float max)
    {
        _max = max;
        _timers.Add(this);
    }

    /// <summary>How much time is left. Writing 0 makes the next tick fire.</summary>
    public float TimeRemaining { get => _max - _value; set => _value = _max - value; }

    /// <summary>Whether it has fired and wasn't started again.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Lets time pass; true in the tick that reaches the end.</summary>
    public bool Tick(float delta)
    {
        if (_pause) return false;
        _value += delta;
        if (_value < _max) return false;
        _value = 0;
        _pause = IsOver = true;
        return true;
    }

    public void Pause() => _pause = true;
    public void Resume() => _pause = IsOver = false;
    public void Restart() => ResetInterval(_max);

    public void ResetInterval(float interval) => (_max, _value, _pause, IsOver) = (interval, 0, false, false);

    public static void PauseAll()
    {
        foreach (var timer in AllTimers.Value) timer.Pause();
    }

    public static void ResumeAll()
    {
        foreach (var timer in AllTimers.Value) timer.Resume();
    }

    protected override void InternalDispose() => _timers.Remove(this);
}
