using NV.Recording;
using NV.Rewards;
using NV.Scripts.Video;

namespace NV.Activities;

/// <summary>Lets the child see a film again and hold it, and shows how far it is.</summary>
public class FilmScreen : Component
{
    internal VideoPlayer _player = null!;
    internal PressButton _rewind = null!, _hold = null!;
    internal Sprite _holdIcon = null!;
    internal Picture _playIcon = null!, _pauseIcon = null!;
    internal Slider? _track;

    readonly DoubleTap _tap = new();

    Routine? _waiting;

    public SceneObject Film => _player.Object;

    /// <summary>Describes the film to those who can't see it.</summary>
    public void Describe(string text) => _player.Get<ScreenReaderElement>()?.Text = text;

    protected override void Created()
    {
        _rewind.Clicked += (_, _) => PlayAgain();
        _hold.Clicked += (_, _) => HoldOrGoOn();
    }

    protected override void Update()
    {
        var film = _player.Get<FilmPlayer>();
        var isRecording = RecordingManager.Instance is { IsRecording: true }; // it would be heard there
        if (isRecording && film is { IsPlaying: true }) _player.Pause();
        if (_hold.IsInteractable == isRecording) _hold.IsInteractable = _rewind.IsInteractable = !isRecording;
        _track.Live?.Value = film is { Length: > 0 } ? (float)(film.Position / film.Length) : 0;
        (_holdIcon.Picture, var does) = film is { IsPlaying: true } ? (_pauseIcon, "Pause") : (_playIcon, "Play");
        _hold.Get<ScreenReaderElement>()?.Text = does;
    }

    /// <summary>Begins the film as soon as nobody speaks any more.</summary>
    public void PlayWhenQuiet()
    {
        _waiting = Start(WaitForQuiet());

        IEnumerator<Wait> WaitForQuiet()
        {
            while (AudioManager.Instance is { Voice: not null }) yield return Wait.Frame;
            _waiting = null;
            Play();
        }
    }

    /// <summary>Holds the film, and one that was to begin doesn't begin any more.</summary>
    public void Hold()
    {
        _waiting?.Stop();
        _player.Pause();
    }

    void PlayAgain()
    {
        _player.Rewind();
        Play();
    }

    void HoldOrGoOn()
    {
        var isNew = _tap.IsOver;
        _tap.Begin();
        if (!isNew) return;
        if (_player.Get<FilmPlayer>() is { IsPlaying: true }) _player.Pause();
        else Play();
    }

    /// <summary>Plays the film, and lets nobody talk over it.</summary>
    public void Play()
    {
        _waiting?.Stop();
        AudioManager.Instance?.StopAudioClipOnChannel(AudioChannel.Instruction);
        _player.Play();
    }
}
