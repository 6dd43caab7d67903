using NV.Input;

namespace NV.Managers;

/// <summary>Plays the clip of its own source, and lets the student drag a slider through it.</summary>
public class AudioPlayer : Component
{
    internal AudioSource? _audioSource;
    internal SceneObject? _sliderObject;

    /// <summary>Where the slider stands at the clip's start and end, in the space of what holds it.</summary>
    internal float _xMin, _xMax;

    /// <summary>How many seconds before the clip's end count as the end.</summary>
    internal float _endAudioBuffer = 0.1f;

    Vector3 _originalSliderPos;
    float _time, _audioLength;
    bool _isPlaying; // though the source may have come to its end by now
    bool _pausedLocally, _audioPausedFromNavBar, _audioPausedForDrag;

    /// <summary>Raised when the clip has come to its end, or there was none to play.</summary>
    public event EventHandler? AudioFinished;

    public bool IsAtAudioEnd => _audioLength - _time < _endAudioBuffer;

    AudioSource Source => _audioSource.Live ?? (_audioSource = Object.GetOrAdd<AudioSource>());

    public void Play()
    {
        _pausedLocally = _audioPausedFromNavBar = _audioPausedForDrag = false;
        _audioLength = Source.Clip.Live?.Length ?? 0;
        if (IsAtAudioEnd) _time = 0;
        Begin();
        TimerManager.Instance?.PauseTimeoutTimer(false);
    }

    /// <param name="isLocal">Whoever paused it lets it go on, too; otherwise it follows the pause of the whole application.</param>
    public void Pause(bool isLocal)
    {
        _pausedLocally = isLocal;
        Halt();
        TimerManager.Instance?.RestartTimeoutTimer(false);
    }

    /// <summary>Begins anew, perhaps with another clip.</summary>
    public void Reset()
    {
        _pausedLocally = false;
        _audioLength = Source.Clip.Live?.Length ?? 0;
        _time = 0;
        if (_sliderObject != null) _sliderObject.LocalPosition = _originalSliderPos;
    }

    protected override void Created()
    {
        if (GlobalEventManager.Instance is { } hub)
        {
            hub.OnPause += PauseWithAll;
            hub.OnPauseEnd += ResumeWithAll;
        }
        if (_sliderObject == null) return;
        _originalSliderPos = _sliderObject.LocalPosition;
        if (_sliderObject.Get<Clickable>() is not { } slider) return;
        slider.Drag += Scrub;
        slider.DragEnd += EndScrubbing;
    }

    protected override void Update()
    {
        _isPlaying |= Source.IsPlaying;
        if (!_isPlaying) return;
        _time = Source.IsPlaying ? Source.Time : _audioLength;
        if (IsAtAudioEnd)
        {
            Source.Stop();
            _isPlaying = false;
            AudioFinished.RaiseEvent(this, EventArgs.Empty);
            return;
        }
        TimerManager.Instance?.PauseTimeoutTimer(false);
        MoveSlider(float.Lerp(_xMin, _xMax, Math.Clamp(_time / _audioLength, 0, 1)));
    }

    protected override void Destroyed()
    {
        if (GlobalEventManager.Instance is { } hub)
        {
            hub.OnPause -= PauseWithAll;
            hub.OnPauseEnd -= ResumeWithAll;
        }
        if (_sliderObject.Live?.Get<Clickable>() is not { } slider) return;
        slider.Drag -= Scrub;
        slider.DragEnd -= EndScrubbing;
    }

    void Begin()
    {
        Source.Play();
        Source.Time = _time;
        _isPlaying = true;
    }

    void Halt()
    {
        if (Source.IsPlaying) _time = Source.Time;
        Source.Stop();
        _isPlaying = false;
    }

    void MoveSlider(float x)
    {
        if (_sliderObject != null) _sliderObject.LocalPosition = _originalSliderPos with { X = x };
    }

    void Scrub(object? sender, PointerEventArgs e)
    {
        if (e.EventData is not { } pointer || Camera.Main is not { } camera || _xMax <= _xMin) return;
        var world = camera.ScreenToWorld(pointer.Position);
        var x = Math.Clamp((_sliderObject!.Parent?.ToLocal(world) ?? world).X, _xMin, _xMax);
        MoveSlider(x);
        if (_isPlaying)
        {
            Halt();
            _audioPausedForDrag = true;
        }
        _time = Math.Clamp(_audioLength * (x - _xMin) / (_xMax - _xMin), 0, Math.Max(_audioLength - _endAudioBuffer, 0));
    }

    void EndScrubbing(object? sender, PointerEventArgs e)
    {
        if (!_audioPausedForDrag) return;
        _audioPausedForDrag = false;
        Begin();
    }

    /// <summary>Forgets a finger on the slider, because nobody would hear when it is lifted during a pause.</summary>
    void PauseWithAll(object? sender, EventArgs e)
    {
        if (_pausedLocally) return;
        var wasPlaying = _isPlaying || _audioPausedForDrag;
        Pause(false);
        (_audioPausedFromNavBar, _audioPausedForDrag) = (wasPlaying, false);
    }

    void ResumeWithAll(object? sender, EventArgs e)
    {
        if (!_pausedLocally && _audioPausedFromNavBar) Play();
        _audioPausedFromNavBar = false;
    }
}
