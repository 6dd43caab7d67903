using NV.Actions.Input;

namespace NV.Input;

/// <summary>Plays one clip when its object is touched in one chosen way.</summary>
public class PlayAudioOnClick : Component
{
    public AudioClip? AudioClip;
    public bool StopAllAudioOnClick;

    internal InteractionStates _mode = InteractionStates.None;
    internal AudioChannel _channel = AudioChannel.SingleSound;

    /// <summary>Whether what is being said waits meanwhile, and goes on then.</summary>
    internal bool _isAside;

    bool _wired;

    public Action? OnStart { get; set; }
    public Action? OnEnd { get; set; }
    public AudioChannel Channel { get => _channel; set => _channel = value; }

    public InteractionStates Mode
    {
        get => _mode;
        set
        {
            if (_wired) UnWire();
            _mode = value;
            WireUp();
        }
    }

    public void PlayAudio(object? sender, PointerEventArgs? e)
    {
        if (!IsOn || AudioClip == null || AudioManager.Instance is not { } manager) return;
        if (StopAllAudioOnClick) manager.StopAll();
        Callbacks.Run(OnStart);
        if (_isAside) manager.PlayAside([AudioClip], OnEnd);
        else manager.PlayAudioOnChannel(AudioClip, _channel, callback: OnEnd);
    }

    public void WireUp()
    {
        if (_wired) return;
        _wired = true;
        Get<Clickable>()?.Subscribe(_mode, PlayAudio);
    }

    public void UnWire()
    {
        _wired = false;
        Get<Clickable>()?.Unsubscribe(_mode, PlayAudio);
    }

    protected override void SwitchedOn() => WireUp();
    protected override void SwitchedOff() => UnWire();
}
