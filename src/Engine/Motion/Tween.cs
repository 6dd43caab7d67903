namespace NV.Engine;

/// <summary>
/// A change over time. It runs from the moment it is made and takes its first step in the same frame; what it starts from is
/// read then. A routine can wait for it. When its target is destroyed it ends without a word: callbacks are not called, but
/// <see cref="IsDone"/> is true and waits end.
/// </summary>
public abstract partial class Tween : IStep
{
    /// <summary>Frame times don't add up exactly: a tween must not need one more frame for that.</summary>
    const double Almost = 1 - 1e-6;

    EngineObject? _owner;
    float _delay, _speed;
    int _plays = 1;
    bool _isThereAndBack, _isInRealTime, _hasClaimed, _hasBegun, _isStopped, _isComplete;
    double _time;
    long _play;
    Ease _ease;
    Action? _then;

    private protected Tween(float seconds)
    {
        Seconds = Math.Max(0, seconds);
        Tweens.Add(this);
    }

    public bool IsDone => _isComplete || IsStopped;

    /// <summary>Whether it stands still until this is set back.</summary>
    public bool IsPaused { get; set; }

    /// <summary>Where a tween of a position brings its object, in the world; stays readable when it is stopped. Others have none.</summary>
    public virtual Vector3? Destination => null;

    public Tween Ease(Ease ease)
    {
        _ease = ease;
        return this;
    }

    /// <summary>Begins later; what it starts from is read only then.</summary>
    public Tween Delay(float seconds)
    {
        _delay = Math.Max(0, seconds);
        return this;
    }

    /// <summary>Takes as long as the way needs, in units (or degrees) a second.</summary>
    public Tween AtSpeed(float perSecond)
    {
        _speed = perSecond;
        return this;
    }

    /// <summary>Plays several times, −1 for ever: always from the start, or there and back, which makes two times.</summary>
    public Tween Repeat(int times = -1, bool thereAndBack = false)
    {
        (_plays, _isThereAndBack) = (times, thereAndBack);
        return this;
    }

    /// <summary>Goes on while the game is paused.</summary>
    public Tween InRealTime(bool isInRealTime = true)
    {
        _isInRealTime = isInRealTime;
        return this;
    }

    /// <summary>Calls back in the frame in which it completes. Several callbacks are called in order.</summary>
    public Tween Then(Action callback)
    {
        _then += callback;
        return this;
    }

    /// <summary>Ends with the given object or component, which is also what <see cref="Tweens.Stop"/> knows it by.</summary>
    public Tween For(EngineObject owner)
    {
        _owner = owner;
        return this;
    }

    /// <summary>Ends it as it is, without callbacks.</summary>
    public void Stop() => _isStopped = true;

    /// <summary>
    /// Jumps to the end and calls back. An endless one ends with the play that runs, or back at its start if it goes there and back.
    /// </summary>
    public void Finish()
    {
        if (IsDone) return;
        var isOddWay = _isThereAndBack && _plays > 0 && _plays % 2 == 1;
        _plays = (int)_play + 1; // what is left of this play
        if (_isThereAndBack && _plays % 2 == 1 != isOddWay) _plays++;
        Seek(double.PositiveInfinity);
    }

    bool IStep.Advance() => !IsDone;

    /// <summary>How long one play takes.</summary>
    private protected float Seconds { get; set; }

    /// <summary>How long the way is that <see cref="AtSpeed"/> means.</summary>
    private protected virtual float Distance => 0;

    /// <summary>Reads what it starts from.</summary>
    private protected virtual void Begin() { }

    /// <summary>Shows the state after a part of one play, from 0 to 1.</summary>
    private protected abstract void Show(double part);

    /// <summary>Called when one play is over and another begins.</summary>
    private protected virtual void Turn(bool wasBack) { }

    /// <summary>Where it brings its object if that is at a place of the world by then, because of what else moves it.</summary>
    private protected virtual Vector3 EndFrom(Vector3 place) => Destination ?? place;

    /// <summary>The object whose position it sets, and on which axes.</summary>
    private protected virtual (SceneObject? Target, Axis Axes) Moves => default;

    private protected float Eased(double part) => _ease.At((float)part);

    internal EngineObject? Owner => _owner;

    /// <summary>Whether it was stopped, or left without its target, before it was complete.</summary>
    internal bool IsStopped => _isStopped || (!_isComplete && _owner is { IsDestroyed: true });

    /// <summary>The sequence that plays it, if one does.</summary>
    internal Sequence? Sequence { get; set; }

    internal bool HasBegun => _hasBegun;
    private protected bool IsThereAndBack => _isThereAndBack;

    internal virtual bool IsOf(EngineObject target) =>
        ReferenceEquals(_owner, target) || (_owner is Component component && ReferenceEquals(component.Object, target));

    /// <summary>Stops what belongs to the target; returns the number of tweens that it stopped.</summary>
    internal virtual int Stop(EngineObject target)
    {
        if (IsDone || !IsOf(target)) return 0;
        Stop();
        return 1;
    }

    /// <summary>The length of all plays, for the sequence that takes it in, where nothing is endless.</summary>
    internal float Settle()
    {
        if (_plays < 0) _plays = 1;
        Measure();
        return _delay + Seconds * _plays;
    }

    internal void Step()
    {
        if (IsPaused || IsDone) return;
        _time += _isInRealTime ? Clock.RealDelta : Clock.Delta;
        Seek(_time);
    }

    /// <summary>
    /// Shows the state after this many seconds, delay and all plays included. Only a sequence that plays back goes backwards.
    /// </summary>
    internal void Seek(double time)
    {
        if (IsStopped) return;
        var played = time - _delay;
        if (!_hasBegun)
        {
            if (played < 0) return;
            Claim();
            if (Sequence == null) Measure();
            Begin();
            _hasBegun = true;
        }
        var isOver = _plays >= 0 && played >= Seconds * (double)_plays * Almost;
        if (isOver && _isComplete) return;
        _isComplete = false;
        var plays = played <= 0 ? 0 : Seconds > 0 ? played / Seconds : _play + 1;
        var play = isOver ? Math.Max(0, _plays - 1) : (long)plays;
        if (play != _play)
        {
            if (play > _play) Turn(wasBack: _isThereAndBack && _play % 2 == 1);
            _play = play;
        }
        var part = isOver ? 1 : plays - play;
        Show(_isThereAndBack && play % 2 == 1 ? 1 - part : part);
        if (!isOver || IsDone) return;
        _isComplete = true;
        Callbacks.Run(_then);
    }

    /// <summary>Makes it ready to be played again by its sequence.</summary>
    internal virtual void Rewind() => (_isComplete, _play) = (false, 0);

    /// <summary>Claims the position before older tweens take another step, if it begins at once.</summary>
    internal virtual void Prepare()
    {
        if (_delay == 0) Claim();
    }

    /// <summary>Where it brings the object, if it sets its position on one of the axes.</summary>
    internal virtual Vector3? DestinationOf(SceneObject target, Axis axes, Vector3 from) =>
        !IsDone && ReferenceEquals(Moves.Target, target) && (Moves.Axes & axes) != 0 ? EndFrom(from) : null;

    /// <summary>Stops what sets the object's position, but for the tween that takes it over.</summary>
    internal virtual void StopMoves(SceneObject target, Axis axes, Tween? successor)
    {
        if (!ReferenceEquals(this, successor) && DestinationOf(target, axes, default) != null) Stop();
    }

    /// <summary>Ends other tweens that set the same position: each object and axis has one, and this takes over.</summary>
    void Claim()
    {
        if (_hasClaimed) return;
        _hasClaimed = true;
        if (Moves is ({ } target, var axes)) Tweens.StopMoves(target, axes, successor: this);
    }

    void Measure()
    {
        if (_speed > 0) Seconds = Distance / _speed;
    }
}
