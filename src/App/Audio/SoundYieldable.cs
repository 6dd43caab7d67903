namespace NV.Common;

/// <summary>
/// A sound that can be waited for. It ends by itself, is cut short, or has nothing to play. It is updated once a frame, and once it is
/// over, it stays over.
/// </summary>
public abstract class SoundYieldable : Yieldable
{
    readonly Action<SoundYieldable>? _soundDisposeCallback;
    int _lastLook = -1;

    protected SoundYieldable(Action? callback, Action<SoundYieldable>? soundDisposeCallback)
    {
        ID = GenerateUniqueId();
        Callback = callback;
        _soundDisposeCallback = soundDisposeCallback;
    }

    /// <summary>Raised once, also when the sound is cut short and nobody is called back.</summary>
    public event EventHandler? AudioFinished;

    /// <summary>The scene that started it.</summary>
    internal Scene Home { get; } = Scenes.Home;

    internal double BegunAt { get; } = Clock.Now;

    /// <summary>Whether it has ended or was cut short.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Whether it didn't end by itself: something newer took its place, or nobody wanted it any more.</summary>
    public bool WasCutShort { get; private set; }

    /// <summary>Whether it was cut short, and nobody is called back.</summary>
    internal bool WasSilenced { get; private set; }

    public static string GenerateUniqueId() => Guid.NewGuid().ToString();

    /// <summary>Plays the sound: the manager calls this when its turn has come.</summary>
    public abstract void Play();

    public sealed override bool IsComplete()
    {
        if (IsOver || Paused || _lastLook == Clock.Frame) return IsOver;
        _lastLook = Clock.Frame;
        if (HasEnded()) End();
        return IsOver;
    }

    public override bool Pause(bool force) => !IsOver && base.Pause(force);
    public override bool Resume(bool force) => !IsOver && base.Resume(force);

    /// <summary>What is over already can only lose its callback.</summary>
    public override void Interupt(bool withCallback)
    {
        if (IsOver && withCallback) return;
        WasCutShort |= !IsOver;
        WasSilenced |= !IsOver && !withCallback;
        End();
        base.Interupt(withCallback);
    }

    /// <summary>Whether it has ended: asked once a frame until it has, but not while the sound is paused.</summary>
    protected abstract bool HasEnded();

    protected override void InternalDispose()
    {
        base.InternalDispose();
        _soundDisposeCallback?.Invoke(this);
    }

    void End()
    {
        if (IsOver) return;
        IsOver = true;
        AudioFinished.RaiseEvent(this, EventArgs.Empty);
    }
}
