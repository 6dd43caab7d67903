using System.Collections.Concurrent;
using NV.Baker;
using NV.Common;
using NV.Engine;
using NV.Managers;

namespace NV.Player;

/// <summary>Lets the screen reader speak with the voices that the activities have. They wake with the first text.</summary>
sealed class SpeakingVoice : IReadingVoice
{
    /// <summary>The reader's rate for normal speech.</summary>
    const double NormalRate = 50;

    readonly Run _run = Run.Current;
    readonly ConcurrentDictionary<(Language, double), IVoice> _voices = [];
    AudioSource? _player;
    int _turn;
    bool _isPreparing, _isPaused;

    public bool IsSpeaking => _isPreparing || _player is { IsPlaying: true };

    public void Say(string text, Language language)
    {
        Stop();
        (_isPreparing, _isPaused) = (true, false);
        var (turn, speed) = (_turn, ScreenReader.SpeechRate / NormalRate);
        Task.Run(() =>
        {
            AudioClip? clip = null;
            var form = SpokenForm.Of(text, language.Choose(SpokenLanguage.English, SpokenLanguage.Spanish));
            try { clip = Speak(form, _voices.GetOrAdd((language, speed), static key => VoiceOf(key.Item1, key.Item2))); }
            catch (Exception exception) { _run.Post(() => Log.Exception(exception)); }
            _run.Post(() => Play(clip, turn));
        });
    }

    public void Say(AudioClip? clip)
    {
        Stop();
        _isPaused = false;
        Play(clip, _turn);
    }

    public void Pause()
    {
        _isPaused = true;
        _player?.Pause();
    }

    public void Resume()
    {
        if (!_isPaused) return;
        _isPaused = false;
        if (!_isPreparing) _player?.Resume();
    }

    public void Stop()
    {
        _turn++;
        _isPreparing = false;
        _player?.Stop();
    }

    void Play(AudioClip? clip, int turn)
    {
        if (turn != _turn) return; // something else is to be said by now
        _isPreparing = false;
        if (_player == null)
        {
            _player = new();
            Scenes.Active.Add(new SceneObject("ReadingVoice") { _player }).KeepAlive();
        }
        _player.Clip = clip;
        _player.Play();
        if (_isPaused) _player.Pause(); // it was not ready yet
    }

    static IVoice VoiceOf(Language language, double speed) => language.Choose<Func<IVoice>>(
        () => new BetterVoice(RhVoice.IsInstalled ? new RhVoice(speed: 0.85 * speed) : null, new EnglishVoice()),
        () => new BetterVoice(Pico.IsInstalled ? new Pico((int)(100 * speed)) : null, new SpanishVoice()))();

    static AudioClip? Speak(SpokenForm form, IVoice voice)
    {
        var (samples, rate, pieces) = voice.Say(form);
        if (pieces.Count == 0) return null;
        Waveform.Even(samples, rate, Waveform.SpeechLevel);
        Waveform.Fade(samples, rate);
        return new("speech", samples, 1, rate);
    }
}
