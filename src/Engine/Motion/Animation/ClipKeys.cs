namespace NV.Engine;

/// <summary>The values that one property of a thing has at certain times of a clip.</summary>
public abstract class ClipKeys
{
    internal abstract float Seconds { get; }

    /// <summary>Lets all keys come later.</summary>
    public abstract ClipKeys After(float seconds);
    internal abstract void Bind();
    internal abstract void Show(float time, float part);
    internal abstract void Rest(float part);

    /// <summary>Whether both change the same property of the same thing.</summary>
    internal abstract bool IsSame(ClipKeys other);
}

/// <summary>Holds keys between which values change into each other.</summary>
public abstract class ClipKeys<TTarget, T> : ClipKeys where TTarget : EngineObject
{
    internal TTarget _target = null!;
    internal float[] _times = [];
    internal T[] _values = [];
    internal Ease _ease = Ease.InOutSine;

    T _rest = default!;

    private protected ClipKeys() { }
    private protected ClipKeys(TTarget target, (float At, T Value)[] keys) =>
        (_target, _times, _values) = (target, [.. keys.Select(key => key.At)], [.. keys.Select(key => key.Value)]);

    /// <summary>How each value becomes the next.</summary>
    public Ease Ease { get => _ease; set => _ease = value; }

    protected abstract T Get(TTarget target);
    protected abstract void Set(TTarget target, T value);
    protected virtual T Mix(T from, T to, float part) => Mixing<T>.Mix(from, to, part);

    /// <summary>A value on the way from how the thing is now to how the new state has it.</summary>
    protected virtual T Approach(T from, T to, float part) => Mix(from, to, part);

    internal override float Seconds => _times[^1];

    public override ClipKeys After(float seconds)
    {
        for (var i = 0; i < _times.Length; i++) _times[i] += seconds;
        return this;
    }

    internal override bool IsSame(ClipKeys other) => other is ClipKeys<TTarget, T> same && same.GetType() == GetType()
        && ReferenceEquals(same._target, _target);

    internal override void Bind()
    {
        if (_target != null) _rest = Get(_target);
    }

    internal override void Show(float time, float part) => Bring(At(time), part);
    internal override void Rest(float part) => Bring(_rest, part);

    void Bring(T value, float part)
    {
        if (_target != null) Set(_target, part >= 1 ? value : Approach(Get(_target), value, part));
    }

    T At(float time)
    {
        var next = 0;
        while (next < _times.Length && _times[next] <= time) next++;
        if (next == 0) return _values[0];
        if (next == _times.Length) return _values[^1];
        var before = _times[next - 1];
        return Mix(_values[next - 1], _values[next], _ease.At((time - before) / (_times[next] - before)));
    }
}
