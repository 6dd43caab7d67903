using AssetBundles;
using NV.Input;
using NV.Settings;

namespace NV.Managers;

/// <summary>
/// Instructions come in the student's own language (L1) and in the product's (L2). This chooses between them, and keeps what the idle
/// time-out and the translate button say.
/// </summary>
public partial class AudioManager
{
    /// <summary>How the name of a clip ends that says the same as another one in the student's own language.</summary>
    internal const string Translated = ".own";

    const string PromptHasEnded = "TimeoutAudioFinished";

    List<AudioClip>? _timeoutAudio;
    Yieldable? _prompt;

    /// <summary>The instruction that was repeated after a wrong move, and the game time until which that isn't done again.</summary>
    (List<AudioClip>? Instruction, double Until) _reminded;

    /// <summary>What is repeated when the student does nothing for a while. Setting it starts that time anew.</summary>
    public List<AudioClip>? TimeoutAudio
    {
        get => _timeoutAudio;
        set
        {
            _timeoutAudio = value;
            ForceTimeout = false;
            if (TimerManager.Instance is not { } timers) return;
            timers.StartTimeOutTimer(value);
            if (Clickable.InputDisabled) timers.PauseTimeoutTimer(false);
        }
    }

    /// <summary>What the translate button says.</summary>
    public AudioClip[]? TranslateAudio { get; set; }

    /// <summary>Whether something happens after that time even if there are no clips.</summary>
    public bool ForceTimeout { get; set; }

    public bool HasTimeoutAudio => HasPrompt || ForceTimeout;
    public bool HasTranslationAudio => IsThere(TranslateAudio);

    /// <summary>
    /// Whether a story is being told, or an answer read: a student who listens isn't idle. A prompt that is repeated for idle students
    /// doesn't count.
    /// </summary>
    internal bool IsTelling => Voice is AudioClipYieldable { Channel: AudioChannel.SingleSound } voice && voice != _prompt;

    bool HasPrompt => IsThere(_timeoutAudio);

    /// <summary>Plays an instruction in the language that suits the student.</summary>
    public Yieldable PlayLanguageAudio(IReadOnlyList<AudioClip?> l1Clips, IReadOnlyList<AudioClip?> l2Clips, AudioChannel channel,
        bool forceL1, Action? callback) =>
        PlayLanguageAudioWithCuePoints(l1Clips, l2Clips, channel, forceL1, callback, null);

    public Yieldable PlayLanguageAudioWithCuePoints(IReadOnlyList<AudioClip?> l1Clips, IReadOnlyList<AudioClip?> l2Clips,
        AudioChannel channel, bool forceL1, Action? callback, Action<AudioSource?>? audioSourceCallback) =>
        PlayAudioOnChannel(GetLanguageAudioClips(l1Clips, l2Clips, channel, forceL1), channel, 1, callback, audioSourceCallback, 1, true);

    public List<AudioClip> GetLanguageAudioClips(IReadOnlyList<AudioClip?> l1Clips, IReadOnlyList<AudioClip?> l2Clips, AudioChannel channel,
        bool forceL1)
    {
        if (channel == AudioChannel.Instruction) TranslateAudio = null;
        if (_sessionData.ProductLanguageIsSupportLanguage) return Present(l2Clips);
        if (forceL1) return GetPlayableLanguageAudioWithL2Fallbacks(l1Clips, l2Clips);
        return LanguageSupportOption switch
        {
            LanguageSupportOptions.AutotranslateFade => [.. Present(l2Clips), .. Present([.. Translations(l1Clips, l2Clips)])],
            LanguageSupportOptions.Immersion => Present(l2Clips),
            _ => GetL1FadeClip(l1Clips, l2Clips, _sessionData.TimesThrough, channel),
        };
    }

    /// <summary>What the student hears of a text that exists in English and Spanish.</summary>
    internal List<AudioClip> ClipsOf(AudioClip? english, AudioClip? spanish, AudioChannel channel)
    {
        var language = ProductSetting.Instance.DefaultLanguage;
        var (taught, other) = language.Choose((english, spanish), (spanish, english));
        return GetLanguageAudioClips(_sessionData.SupportLanguage == language.Other() ? [other] : [], [taught], channel, forceL1: false);
    }

    internal Yieldable PlayLanguageAudio(AudioClip? english, AudioClip? spanish, AudioChannel channel) =>
        PlayAudioOnChannel(ClipsOf(english, spanish, channel), channel, 1, null, null, 1, true);

    /// <summary>Sets what is said to a student who asks what to do, or does nothing for long.</summary>
    internal void HelpWith(List<AudioClip> clips)
    {
        TimeoutAudio = clips;
        if (Clickable.InputDisabled || NavBarManager.Instance.Live is not { } bar) return;
        (bar.TimedOutButtonEnabled, bar.TranslateButtonEnabled) = (true, HasTranslationAudio);
    }

    /// <summary>Adds clips that are also heard when the student asks for the instruction again.</summary>
    internal void AddToInstruction(IEnumerable<AudioClip?> clips)
    {
        if (TimeoutAudio is { } instruction) TimeoutAudio = [.. instruction, .. clips.OfType<AudioClip>()];
    }

    /// <summary>The clips in the languages that suit the student, and the cue files that belong to them.</summary>
    public List<AudioClip> GetLanguageAudioClipsWithCuePoints(IReadOnlyList<AudioClip?> l1Clips, IReadOnlyList<AudioClip?> l2Clips,
        IReadOnlyList<TextAsset?> l1Cues, IReadOnlyList<TextAsset?> l2Cues, out TextAsset?[] cues, AudioChannel channel, bool forceL1)
    {
        var chosen = GetLanguageAudioClips(l1Clips, l2Clips, channel, forceL1);
        var files = new Dictionary<AudioClip, TextAsset?>();
        Pair(l2Clips, l2Cues);
        Pair(l1Clips, l1Cues);
        cues = [.. chosen.Select(clip => files.GetValueOrDefault(clip))];
        if (Array.TrueForAll(cues, static cue => cue == null)) cues = [];
        return chosen;

        void Pair(IReadOnlyList<AudioClip?> clips, IReadOnlyList<TextAsset?> cues)
        {
            for (var i = 0; i < clips.Count; i++)
                if (clips[i].Live is { } clip) files[clip] = i < cues.Count ? cues[i].Live : null;
        }
    }

    /// <summary>
    /// The first times through an activity in the student's language, later in the product's, with the translation, if there is one, on its
    /// button.
    /// </summary>
    public List<AudioClip> GetL1FadeClip(IReadOnlyList<AudioClip?> l1Clips, IReadOnlyList<AudioClip?> l2Clips, int timesThrough,
        AudioChannel channel)
    {
        var translated = GetPlayableLanguageAudioWithL2Fallbacks(l1Clips, l2Clips);
        if (timesThrough <= ProductSetting.Instance.TranslationFadeTimesThrough) return translated;
        var taught = Present(l2Clips);
        if (channel == AudioChannel.Instruction && !translated.SequenceEqual(taught)) TranslateAudio = [.. translated];
        return taught;
    }

    /// <summary>The clips in the student's language, or else at the same place those in the product's.</summary>
    public List<AudioClip> GetPlayableLanguageAudioWithL2Fallbacks(IReadOnlyList<AudioClip?> l1Clips, IReadOnlyList<AudioClip?> l2Clips) =>
        Present([.. Translations(l1Clips, l2Clips).Select((clip, i) => clip ?? At(l2Clips, i))]);

    /// <summary>
    /// The clips in the student's language, each at its place, if there is one. Tasks and hints that are said like any text of the activity
    /// have their translation beside them.
    /// </summary>
    static IEnumerable<AudioClip?> Translations(IReadOnlyList<AudioClip?> l1Clips, IReadOnlyList<AudioClip?> l2Clips) =>
        Enumerable.Range(0, Math.Max(l1Clips.Count, l2Clips.Count)).Select(i => At(l1Clips, i) ?? TranslationOf(At(l2Clips, i)?.Name));

    static AudioClip? At(IReadOnlyList<AudioClip?> clips, int index) => index < clips.Count ? clips[index].Live : null;

    /// <summary>The translation of a clip: only students who have help in their own language have the bundle with these.</summary>
    internal static AudioClip? TranslationOf(string? clip) => clip == null ? null
        : AssetBundleManager.Instance.Live?.GetBundleNameForAsset(clip + Translated, limitToCurrentActivity: false, typeof(AudioClip))
            ?.Find(clip + Translated, typeof(AudioClip)) as AudioClip;

    /// <summary>Waits until nobody has said anything for that long.</summary>
    internal static IEnumerator<Wait> Silence(float seconds)
    {
        for (var left = seconds; left > 0; left -= Clock.Delta)
        {
            if (IsListenedTo) left = seconds;
            yield return Wait.Frame;
        }
    }

    /// <summary>Repeats the instruction. Machines hear when that has ended, or that there was nothing to say.</summary>
    public void PlayTimeoutAudio()
    {
        _prompt = HasPrompt ? PlayAside(_timeoutAudio!) : null;
        if (_prompt is SoundYieldable prompt) prompt.AudioFinished += TellPromptHasEnded;
        else Run.Current.Post(static () => Machines.Broadcast(PromptHasEnded)); // not before they hear of the time-out itself
    }

    /// <summary>
    /// Repeats the instruction to a student who does something else, unless somebody speaks. Whoever goes on like that has just heard it.
    /// </summary>
    internal void Remind()
    {
        const float Remembered = 15;
        if (IsListenedTo || (ReferenceEquals(_reminded.Instruction, _timeoutAudio) && Clock.Now < _reminded.Until)) return;
        _reminded = (_timeoutAudio, Clock.Now + Remembered);
        PlayTimeoutAudio();
    }

    public void PlayTranslation()
    {
        if (HasTranslationAudio) PlayAside(TranslateAudio!);
    }

    /// <summary>Whether any clip is still there. Clips end with their scene, and the next scene may say nothing for a while.</summary>
    static bool IsThere(IEnumerable<AudioClip>? clips) => clips?.Any(static clip => clip is { IsDestroyed: false, Length: > 0 }) == true;

    static void TellPromptHasEnded(object? sender, EventArgs e) => Machines.Broadcast(PromptHasEnded);

    static List<AudioClip> Present(IReadOnlyList<AudioClip?> clips) => [.. clips.OfType<AudioClip>().Where(clip => !clip.IsDestroyed)];
}
