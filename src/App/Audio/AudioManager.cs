using NV.Input;
using NV.Network.Cloud.Session;

namespace NV.Managers;

/// <summary>
/// The one place that plays sound. Four channels lie on four sources; every sound is a step that can be waited for, and pauses, skips
/// and changes of scene reach all of them. Sources are touched in the manager's update only, so that a sound which begins in the
/// callback of another is neither lost nor cut off.
/// </summary>
public partial class AudioManager : Component
{
    static readonly ManagerInstance<AudioManager> _instance = new();

    public LanguageSupportOptions LanguageSupportOption;

    internal AudioClip? _rightSound, _wrongSound;

    readonly SessionData _sessionData = SessionData.Instance;
    readonly List<SoundYieldable> _multiSoundChannel = [];
    readonly Queue<AudioSource> _markedForReset = [];
    readonly Queue<SoundYieldable> _markedForStart = [], _markedForPause = [];
    AudioSource _instructionSource = null!, _sfxSource = null!, _music1Source = null!, _music2Source = null!;
    SoundYieldable? _instructionChannel, _music1Channel, _music2Channel;
    float _instructionVolumeModifier = 1, _sfxVolumeModifier = 1, _musicVolumeModifier = 1;
    float _music1CurrentClipVolume = 1, _music2CurrentClipVolume = 1;
    int _numLoopingSounds;
    SoundYieldable? _aside; // the voice that was heard before waits for its end
    AudioClipYieldable? _heldVoice;
    IGivesWay[] _heldOthers = [];

    public event EventHandler<AudioEventArgs>? AudioQueued;
    public event EventHandler<ClipPlayedEventArgs>? ClipPlayed;

    public static AudioManager? Instance => _instance.Value;

    /// <summary>All sounds that have begun and not been disposed of.</summary>
    public List<SoundYieldable> ActiveYieldables { get; } = [];

    public AudioSource InstructionAndSingleSource => _instructionSource;

    /// <summary>Whether anything but music plays.</summary>
    public bool AudioPlaying => _instructionChannel != null || _multiSoundChannel.Count > 0;

    /// <summary>Whether anything but music can be heard now. Paused sounds can't.</summary>
    internal bool IsHeard => ActiveYieldables.Exists(static sound =>
        sound is AudioClipYieldable { IsOver: false, Paused: false, Channel: not AudioChannel.LoopingSound });

    public float InstructionVolume
    {
        get => _instructionVolumeModifier;
        set => _instructionSource.Volume = _instructionVolumeModifier = Math.Clamp(value, 0, 1);
    }

    public float SFXVolume
    {
        get => _sfxVolumeModifier;
        set => _sfxSource.Volume = _sfxVolumeModifier = Math.Clamp(value, 0, 1);
    }

    public float MusicVolume
    {
        get => _musicVolumeModifier;
        set
        {
            _musicVolumeModifier = Math.Clamp(value, 0, 1);
            _music1Source.Volume = _musicVolumeModifier * _music1CurrentClipVolume;
            _music2Source.Volume = _musicVolumeModifier * _music2CurrentClipVolume;
        }
    }

    /// <summary>Whether all sounds are paused, and those that begin meanwhile.</summary>
    internal bool IsPaused { get; private set; }

    /// <summary>What was said last, or is being said.</summary>
    internal SoundYieldable? Voice => _instructionChannel;

    /// <summary>Whether the voice or the screen reader is speaking: games wait for children who listen.</summary>
    internal static bool IsListenedTo => Instance is { Voice: not null } || ScreenReader.IsSpeaking;

    /// <summary>Whether the music that began last has one of the two music sources; the next will take the other.</summary>
    bool IsLatestMusicOnFirst => _numLoopingSounds % 2 == 1;

    /// <summary>
    /// Plays clips one after another, as one sound. Missing ones are left out; with none left, the step is complete at once.
    /// </summary>
    /// <param name="callback">When the sound has ended or was replaced.</param>
    /// <param name="audioSourceCallback">Gets the source before it plays, for those who follow its position.</param>
    /// <param name="isLanguageAudio">What the translate button offers has been chosen with the clips and stays.</param>
    public Yieldable PlayAudioOnChannel(IReadOnlyList<AudioClip?> clips, AudioChannel channel, float volume, Action? callback,
        Action<AudioSource?>? audioSourceCallback, float pitch, bool isLanguageAudio)
    {
        var playable = clips.OfType<AudioClip>().Where(clip => clip is { IsDestroyed: false, Length: > 0 }).ToList();
        if (playable.Count == 0)
        {
            Log.Warning("Audio manager - No audio source found!");
            Callbacks.Run(audioSourceCallback, null);
            Callbacks.Run(callback);
            return new NoOpYieldable();
        }
        var source = Prepare(channel, volume, pitch);
        var sound = Begin(new AudioClipYieldable(this, channel, source, playable, callback, RemoveFromTracked));
        switch (channel)
        {
            case AudioChannel.Instruction:
                TimeoutAudio = playable;
                if (!isLanguageAudio) TranslateAudio = null;
                Replace(ref _instructionChannel, sound);
                break;
            case AudioChannel.SingleSound: Replace(ref _instructionChannel, sound); break;
            case AudioChannel.MultiSound: _multiSoundChannel.Add(sound); break;
            default:
                if (ReferenceEquals(source, _music1Source)) Replace(ref _music1Channel, sound);
                else Replace(ref _music2Channel, sound);
                break;
        }
        if (channel != AudioChannel.MultiSound) CuePointManager.Instance?.LetGo(source);
        Callbacks.Run(audioSourceCallback, source);
        AudioQueued.RaiseEvent(this, new() { AudioToPlay = [.. clips], AudioChannel = channel, TranslationAudio = TranslateAudio });
        return sound;
    }

    public Yieldable PlayAudioOnChannel(AudioClip? clip, AudioChannel channel, float volume = 1, Action? callback = null,
        Action<AudioSource?>? audioSourceCallback = null, float pitch = 1) =>
        PlayAudioOnChannel([clip], channel, volume, callback, audioSourceCallback, pitch, false);

    /// <summary>
    /// Says something in between, such as the instruction once more. What was being told waits, films included, and then goes on from the
    /// phrase that was cut off. Its end comes later, and code that waits for it needn't know. If something else is said instead, both end.
    /// </summary>
    internal Yieldable PlayAside(IReadOnlyList<AudioClip?> clips, Action? callback = null)
    {
        var told = _aside == null ? _instructionChannel as AudioClipYieldable : null;
        if (told is { IsOver: false })
        {
            told.GiveWay();
            (_heldVoice, _instructionChannel) = (told, null);
        }
        _heldOthers = [.. _heldOthers, .. Scenes.FindAll<IGivesWay>().Where(static other => other.Hold())];
        _aside = null; // the last one ends, and what has waited for it waits for the next
        var sound = PlayAudioOnChannel(clips, AudioChannel.SingleSound, 1, callback, null, 1, false);
        _aside = sound as SoundYieldable;
        if (_aside == null) EndAside();
        else _aside.AudioFinished += (ended, _) =>
        {
            if (ReferenceEquals(ended, _aside)) EndAside();
        };
        return sound;
    }

    /// <summary>Plays the sound for a right or a wrong answer, which is the same everywhere.</summary>
    public static void PlayOutcome(bool isRight) => PlayEffect(isRight ? Instance.Live?._rightSound : Instance.Live?._wrongSound);

    /// <summary>Plays a short sound, if the scene has one.</summary>
    public static void PlayEffect(AudioClip? sound)
    {
        if (sound.Live is { } clip) Instance.Live?.PlayAudioOnChannel(clip, AudioChannel.MultiSound);
    }

    /// <summary>Lets the screen reader say a text.</summary>
    public Yieldable PlayAudioOnChannel(string text, Language language, AudioChannel channel, Action? callback)
    {
        var speech = Begin(new ScreenReadableYieldable(text, language, callback, RemoveFromTracked));
        if (channel == AudioChannel.MultiSound) _multiSoundChannel.Add(speech);
        return speech;
    }

    public void PlayMusic(AudioClip? clip, float volume) => PlayAudioOnChannel(clip, AudioChannel.LoopingSound, volume);

    public void PauseMusic()
    {
        _music1Channel?.Pause(false);
        _music2Channel?.Pause(false);
    }

    public void ResumeMusic()
    {
        _music1Channel?.Resume(false);
        _music2Channel?.Resume(false);
    }

    public void StopMusic()
    {
        _music1Channel?.Interupt(false);
        _music2Channel?.Interupt(false);
    }

    /// <summary>Ends all sounds without calling back.</summary>
    public void StopAll()
    {
        StopMusic();
        foreach (var sound in ActiveYieldables.ToArray()) sound.Interupt(false);
    }

    /// <summary>Ends all sounds except for music, and calls back whoever waits for them.</summary>
    public void Interupt()
    {
        foreach (var sound in ActiveYieldables.ToArray())
            if (sound != _music1Channel && sound != _music2Channel) sound.Interupt(true);
    }

    public void StopAudioClipOnChannel(AudioChannel channel)
    {
        switch (channel)
        {
            case AudioChannel.LoopingSound:
                KillAudioSource(_music1Channel);
                KillAudioSource(_music2Channel);
                break;
            case AudioChannel.MultiSound:
                foreach (var sound in _multiSoundChannel.ToArray()) KillAudioSource(sound);
                break;
            default: KillAudioSource(_instructionChannel); break;
        }
    }

    public void KillAudioSource(SoundYieldable? sound)
    {
        if (sound == null) return;
        Log.Info("Stopping audio: " + sound);
        sound.Interupt(true);
    }

    public void Pause()
    {
        IsPaused = true;
        foreach (var sound in ActiveYieldables.ToArray()) sound.Pause(false);
    }

    public void Resume()
    {
        IsPaused = false;
        _markedForPause.Clear(); // a pause that was still to come would never end
        foreach (var sound in ActiveYieldables.ToArray()) sound.Resume(false);
    }

    /// <summary>Whether something sounds in a channel, or begins with the next frame.</summary>
    public bool IsAudioPlayingInChannel(AudioChannel channel) => GetAudioSourceByChannel(channel).Live is { } source
        && (source.IsPlaying || ActiveYieldables.Exists(sound => sound is AudioClipYieldable { IsOver: false, Paused: false } next
            && next.Source == source));

    /// <summary>The source of a channel; for looping sounds that of the latest.</summary>
    public AudioSource? GetAudioSourceByChannel(AudioChannel channel) => channel switch
    {
        AudioChannel.Instruction or AudioChannel.SingleSound => _instructionSource,
        AudioChannel.LoopingSound => IsLatestMusicOnFirst ? _music1Source : _music2Source,
        AudioChannel.MultiSound => _sfxSource,
        _ => null,
    };

    /// <summary>Whether something sounds from a source, or is about to.</summary>
    internal bool IsTaken(AudioSource? source) =>
        ActiveYieldables.Exists(sound => sound is AudioClipYieldable { IsOver: false } other && other.Source == source);

    public AudioSource? GetAudioSourceForClip(AudioClip clip) =>
        Array.Find([_instructionSource, _music1Source, _music2Source, _sfxSource], source => source.Clip == clip);

    public void ClipPlayedRaiseEvent(AudioClip clip, AudioChannel channel) =>
        ClipPlayed.RaiseEvent(this, new() { ClipToPlay = clip, AudioChannel = channel });

    public void QueueForStart(SoundYieldable sound) => _markedForStart.Enqueue(sound);
    public void QueueForPause(SoundYieldable sound) => _markedForPause.Enqueue(sound);
    public void QueueForCleanup(AudioSource source) => _markedForReset.Enqueue(source);

    public void RemoveFromTracked(SoundYieldable sound)
    {
        if (_instructionChannel == sound) _instructionChannel = null;
        if (_music1Channel == sound) _music1Channel = null;
        if (_music2Channel == sound) _music2Channel = null;
        _multiSoundChannel.Remove(sound);
        ActiveYieldables.Remove(sound);
    }

    /// <summary>Ends all sounds that a scene has started, even those that began while the next scene was loading.</summary>
    public void Silence(Scene scene)
    {
        ScreenReader.Silence(scene);
        foreach (var sound in ActiveYieldables.ToArray())
            if (sound is AudioClipYieldable && ReferenceEquals(sound.Home, scene)) sound.Interupt(false);
    }

    /// <summary>Lets new scenes begin in silence, with sources as new.</summary>
    public void RecreateAudioSources()
    {
        foreach (var sound in ActiveYieldables.ToArray())
            if (sound is AudioClipYieldable) sound.Interupt(false);
        foreach (var source in (AudioSource[])[_instructionSource, _sfxSource, _music1Source, _music2Source]) source.Live?.Object.Destroy();
        CreateSources();
    }

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        CreateSources();
        GlobalEventManager.WhenPresent(hub =>
        {
            hub.Skip += SkipSounds;
            hub.OnSceneChange += ForgetPrompt;
            hub.OnPause += PauseSounds;
            hub.OnPauseEnd += ResumeSounds;
        });
    }

    protected override void Update()
    {
        for (var count = _markedForReset.Count; count > 0; count--) Reset(_markedForReset.Dequeue());
        for (var count = _markedForStart.Count; count > 0; count--) _markedForStart.Dequeue().Play();
        for (var count = _markedForPause.Count; count > 0; count--) _markedForPause.Dequeue().Pause(false);
        ScreenReader.TakeTurn(Voice);
    }

    protected override void Destroyed()
    {
        if (GlobalEventManager.Instance is not { } hub) return;
        hub.Skip -= SkipSounds;
        hub.OnSceneChange -= ForgetPrompt;
        hub.OnPause -= PauseSounds;
        hub.OnPauseEnd -= ResumeSounds;
    }

    void CreateSources()
    {
        _instructionSource = Create("Instruction", false);
        _sfxSource = Create("SFX", false);
        _music1Source = Create("Music 1", true);
        _music2Source = Create("Music 2", true);

        AudioSource Create(string name, bool loops)
        {
            var source = new AudioSource { Loop = loops };
            Object.Add(new SceneObject(name) { source });
            return source;
        }
    }

    AudioSource Prepare(AudioChannel channel, float volume, float pitch)
    {
        if (channel == AudioChannel.LoopingSound) _numLoopingSounds++;
        var source = GetAudioSourceByChannel(channel) ?? throw new ArgumentOutOfRangeException(nameof(channel));
        if (channel == AudioChannel.LoopingSound)
        {
            if (IsLatestMusicOnFirst) _music1CurrentClipVolume = volume;
            else _music2CurrentClipVolume = volume;
        }
        source.Volume = volume * channel switch
        {
            AudioChannel.LoopingSound => _musicVolumeModifier,
            AudioChannel.MultiSound => _sfxVolumeModifier,
            _ => _instructionVolumeModifier,
        };
        if (channel != AudioChannel.MultiSound) (source.Time, source.Pitch) = (0, pitch);
        return source;
    }

    T Begin<T>(T sound) where T : SoundYieldable
    {
        ActiveYieldables.Add(sound);
        Start(Run(sound));
        if (IsPaused) QueueForPause(sound);
        return sound;

        static IEnumerator<Wait> Run(T sound)
        {
            yield return sound;
        }
    }

    void EndAside()
    {
        var (aside, told, others) = (_aside as AudioClipYieldable, _heldVoice, _heldOthers);
        (_aside, _heldVoice, _heldOthers) = (null, null, []);
        foreach (var other in others)
            if (other is not Component { IsDestroyed: true }) other.GoOn();
        if (told is not { IsOver: false }) return;
        if (aside is { WasCutShort: true }) told.Interupt(!aside.WasSilenced);
        else
        {
            _instructionChannel = told;
            told.GoOn(isSaid: told.Channel == AudioChannel.Instruction || aside?.SaysRestOf(told) == true);
        }
    }

    /// <summary>The old sound calls back in its next step.</summary>
    void Replace(ref SoundYieldable? slot, SoundYieldable sound)
    {
        var old = slot;
        slot = sound; // whoever hears of the old one's end may want a sound, too
        KillAudioSource(old);
    }

    /// <summary>Lets go of a clip that has ended, unless the source has a newer sound by now.</summary>
    void Reset(AudioSource source)
    {
        if (source == null)
        {
            Log.Info("Tried to reset a destroyed source");
            return;
        }
        if (source.IsPlaying || IsTaken(source)) return;
        source.Stop();
        source.Clip = null;
    }

    void SkipSounds(object? sender, EventArgs e) => Interupt();
    void ForgetPrompt(object? sender, EventArgs e) => TimeoutAudio = null;
    void PauseSounds(object? sender, EventArgs e) => Pause();
    void ResumeSounds(object? sender, EventArgs e) => Resume();
}
