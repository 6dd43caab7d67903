using System.Collections;

namespace NV.Engine;

/// <summary>
/// Tweens, pauses and callbacks one after the other, or at given times, played as one tween:
/// <c>new Sequence { Tween.Scale(card, 1.2f, 0.1f), 0.5f, Settle, { 0.3f, Tween.Fade(glow, 0, 0.2f) } }</c>
/// </summary>
public sealed class Sequence() : Tween(0), IEnumerable
{
    readonly List<(double At, Tween Tween)> _steps = []; // by time; those of the same time as they were added
    double _now;

    /// <summary>Adds a tween after all that the sequence has so far. An endless tween plays once.</summary>
    public void Add(Tween tween) => Add(Seconds, tween);

    public void Add(Action callback) => Add(Seconds, callback);

    /// <summary>Adds a pause.</summary>
    public void Add(float seconds) => Seconds += seconds;

    public void Add(float at, Action callback) => Add(at, new Call().Then(callback));

    public void Add(float at, Tween tween)
    {
        Tweens.Remove(tween);
        tween.Sequence = this;
        Seconds = Math.Max(Seconds, at + tween.Settle());
        var place = _steps.Count;
        while (place > 0 && _steps[place - 1].At > at) place--;
        _steps.Insert(place, (at, tween));
    }

    IEnumerator IEnumerable.GetEnumerator() => _steps.GetEnumerator();

    private protected override void Show(double part)
    {
        StopIfBroken();
        var before = _now;
        _now = part >= 1 ? double.PositiveInfinity : part * Seconds;
        if (_now >= before)
            for (var i = 0; i < _steps.Count && _steps[i].At <= _now && !IsDone; i++) _steps[i].Tween.Seek(_now - _steps[i].At);
        else
            for (var i = _steps.Count - 1; i >= 0 && !IsDone; i--) _steps[i].Tween.Seek(_now - _steps[i].At);
    }

    private protected override void Turn(bool wasBack)
    {
        Show(wasBack ? 0 : 1);
        if (!IsThereAndBack) RewindSteps();
    }

    internal override void Rewind()
    {
        base.Rewind();
        RewindSteps();
    }

    internal override void Prepare()
    {
        foreach (var (at, tween) in _steps)
            if (at == 0) tween.Prepare();
    }

    /// <summary>Whether the sequence belongs to the target: by its own choice, or because all its tweens do.</summary>
    internal override bool IsOf(EngineObject target) => base.IsOf(target)
        || (HasTweens && _steps.TrueForAll(step => step.Tween is Call || step.Tween.IsOf(target)));

    internal override int Stop(EngineObject target)
    {
        var stopped = base.Stop(target);
        if (!IsDone)
            foreach (var (_, tween) in _steps) stopped += tween.Stop(target);
        return stopped;
    }

    internal override Vector3? DestinationOf(SceneObject target, Axis axes, Vector3 from)
    {
        Vector3? destination = null;
        if (!IsDone)
            foreach (var (_, tween) in _steps) destination = tween.DestinationOf(target, axes, destination ?? from) ?? destination;
        return destination;
    }

    /// <summary>Stops its moves, also tweens that haven't begun yet, unless the new one is part of this sequence.</summary>
    internal override void StopMoves(SceneObject target, Axis axes, Tween? successor)
    {
        if (IsDone) return;
        var isOwn = false;
        for (var around = successor?.Sequence; around != null; around = around.Sequence) isOwn |= ReferenceEquals(around, this);
        foreach (var (_, tween) in _steps)
            if (!isOwn || tween.HasBegun) tween.StopMoves(target, axes, successor);
    }

    bool HasTweens => _steps.Exists(step => step.Tween is not Call);

    void RewindSteps()
    {
        _now = 0;
        foreach (var (_, tween) in _steps) tween.Rewind();
    }

    /// <summary>Stops the sequence if all its tweens were stopped: what was to follow them must not happen.</summary>
    void StopIfBroken()
    {
        if (HasTweens && _steps.TrueForAll(step => step.Tween is Call || step.Tween.IsStopped)) Stop();
    }

    sealed class Call() : Tween(0)
    {
        private protected override void Show(double part) { }
    }
}
