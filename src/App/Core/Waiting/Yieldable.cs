using System.Diagnostics.CodeAnalysis;

namespace NV.Common;

/// <summary>
/// Something that takes time and that a routine can wait for: a sound, a request, an asset. It starts with its first step. Reading <see
/// cref="Current"/> notices that it has finished, and the step after that calls back.
/// </summary>
public abstract class Yieldable : Disposable, IStep
{
    public Action? Callback;
    public Action<Yieldable>? OnDisposeCallback;
    public bool Paused;

    bool _setup, _isDone, _fireCallback = true;

    /// <summary>Steps with the same ID are equal. A step without an ID is equal only to itself.</summary>
    public string ID { get; set; } = "";

    public bool Completed => IsComplete() && !Paused;

    public object? Current
    {
        get
        {
            if (Completed) _isDone = true;
            return null;
        }
    }

    public bool Advance()
    {
        if (_isDone)
        {
            var callback = _fireCallback ? Callback : null;
            _fireCallback = false; // several routines may wait for the step
            Callbacks.Run(callback);
            Dispose();
        }
        if (!_setup)
        {
            OnStart();
            _setup = true;
        }
        return !_isDone;
    }

    /// <summary>How a routine that waits for the step moves it on.</summary>
    bool IStep.Advance()
    {
        if (!Advance()) return false;
        _ = Current;
        return true;
    }

    public void Reset() => throw new NotImplementedException();

    public abstract bool IsComplete();
    public abstract void OnStart();
    public abstract void Restart();

    public virtual bool Pause(bool force)
    {
        if (!force && (_isDone || Paused)) return false;
        Paused = true;
        return true;
    }

    public virtual bool Resume(bool force)
    {
        if (!force && (_isDone || !Paused)) return false;
        Paused = false;
        return true;
    }

    /// <summary>Ends the step when it next moves on, with or without its callback.</summary>
    public virtual void Interupt(bool withCallback)
    {
        _fireCallback = withCallback;
        _isDone = true;
    }

    public static bool operator ==(Yieldable? a, Yieldable? b) =>
        ReferenceEquals(a, b) || (a is not null && b is not null && a.ID != "" && a.ID == b.ID);

    public static bool operator !=(Yieldable? a, Yieldable? b) => !(a == b);

    public override bool Equals([NotNullWhen(true)] object? other) => this == other as Yieldable;
    public override int GetHashCode() => ID == "" ? System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this) : ID.GetHashCode();

    public static implicit operator Wait(Yieldable? step) => Wait.For(step);

    protected override void InternalDispose() => OnDisposeCallback?.Invoke(this);
}
