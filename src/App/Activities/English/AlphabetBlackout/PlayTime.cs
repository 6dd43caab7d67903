namespace NV.Activities.AlphabetBlackout;

/// <summary>How long the child has played, on the way to a time of its own. It stands still while somebody speaks.</summary>
public class PlayTime : Component
{
    internal Label _time = null!, _best = null!;

    /// <summary>The way to the time to beat, which is seen only if there is one, and the clock.</summary>
    internal SceneObject _way = null!, _clock = null!;

    /// <summary>The knob that moves along the way, and the part of the way behind it.</summary>
    internal SceneObject _knob = null!, _gone = null!;
    internal float _length;

    float _played;
    int _bestSeconds;
    bool _isRunning;

    public int Seconds => (int)_played;

    public void SetBest(int seconds)
    {
        _bestSeconds = seconds;
        _way.IsActive = seconds > 0;
        _clock.LocalPosition = new(0, seconds > 0 ? 0 : -0.42f, 0);
        _best.Text = Written(seconds);
    }

    public void Begin() => _isRunning = true;
    public void Stop() => _isRunning = false;

    protected override void Update()
    {
        if (!_isRunning || AudioManager.IsListenedTo) return;
        var before = Seconds;
        _played += Clock.Delta;
        if (Seconds != before) _time.Text = Written(Seconds);
        if (_bestSeconds == 0) return;
        var part = Math.Min(1, _played / _bestSeconds);
        _knob.LocalPosition = _knob.LocalPosition with { X = _length * (part - 0.5f) };
        _gone.LocalPosition = _gone.LocalPosition with { X = _length * (part - 1) / 2 };
        _gone.LocalScale = new(part, 1, 1);
    }

    static string Written(int seconds) => string.Create(null, $"{seconds / 60}:{seconds % 60:00}");
}
