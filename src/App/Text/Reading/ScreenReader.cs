using System.Text.RegularExpressions;
using NV.Input;
using NV.Settings;

namespace NV.Managers;

/// <summary>The languages in which the screen reader speaks.</summary>
public enum ScreenReaderLanguages { English, Spanish }

/// <summary>
/// Reads aloud what is on the screen. While it is on, the keys also go to every <see cref="ScreenReaderElement"/>, and whatever they come
/// to is said. It gives way to the activity's own voice: what there is to say meanwhile waits, and the latest of it is said afterwards,
/// as it is by then. Only keys that lead on are answered at once: the activity's voice stops, or doesn't begin, for that long.
/// </summary>
public static partial class ScreenReader
{
    /// <param name="About">Had the focus: if that is elsewhere by now, nobody has to hear it any more.</param>
    /// <param name="Find">What there is to say now.</param>
    sealed record Speech(SceneObject? About, Func<string> Find, Action<string> Say)
    {
        /// <summary>The scene in which there was something to say.</summary>
        public readonly Scene Home = About?.Scene ?? Scenes.Home;
        public readonly bool IsWanted = Focus.Pressed is Key.Tab or Key.LeftArrow or Key.RightArrow or Key.UpArrow or Key.DownArrow;
        public bool HasBegun, IsKnown;
        string _said = "";

        /// <summary>Whether it still holds, and whoever has pressed a key wants to hear it.</summary>
        public bool IsListenedTo => IsWanted && HasBegun && !IsKnown && !HasChanged;

        /// <summary>A text that can't be pressed goes on with what is told, where it is heard already.</summary>
        public bool IsTold => IsKnown || (HasChanged && About?.Get<Clickable>() == null);

        bool HasChanged => Find() != _said;

        public void Begin()
        {
            HasBegun = true;
            Say(_said = Find());
        }
    }

    sealed class State
    {
        public Speech? Speech;
        public SoundYieldable? Held;
        public IGivesWay[] Others = []; // that are held, too
        public double QuietUntil, NewsUntil;
        public string News = "";
        public bool IsOn, IsForAll, IsPaused, IsActivating;
        public int SpeechRate = 50;
        public IReadingVoice Voice = new SilentVoice();
    }

    /// <summary>How many seconds lie between two voices, and between two sentences of one that go together.</summary>
    const double Breath = 0.3;

    static readonly PerRun<State> _state = new(() => new());

    static bool MustWait => Clock.RealNow < _state.Value.QuietUntil;

    public static bool IsOn
    {
        get => _state.Value.IsOn;
        set
        {
            if (!value) Stop();
            _state.Value.IsOn = value;
        }
    }

    /// <summary>Whether the launch address has asked for it: whoever signs in has it, until somebody switches it off.</summary>
    public static bool IsForAll
    {
        get => _state.Value.IsForAll;
        set
        {
            _state.Value.IsForAll = value;
            if (!value) return;
            IsOn = true;
            Read(Focus.Current);
        }
    }

    /// <summary>Keeps quiet of what has the focus, until an activity has said what it has to say.</summary>
    public static bool IsPaused { get => _state.Value.IsPaused; set => _state.Value.IsPaused = value; }

    public static bool IsActive => _state.Value is { IsOn: true, IsPaused: false };

    /// <summary>How fast the reader speaks: from 25 to 100, and 50 is normal.</summary>
    public static int SpeechRate { get => _state.Value.SpeechRate; set => _state.Value.SpeechRate = value; }

    /// <summary>The voice that reads. Without one of its own, a run only counts how long speech would take.</summary>
    public static IReadingVoice Voice { get => _state.Value.Voice; set => _state.Value.Voice = value; }

    /// <summary>Whether the reader speaks, or waits to speak.</summary>
    public static bool IsSpeaking => IsOn && (Voice.IsSpeaking || _state.Value.Speech is { HasBegun: false });

    /// <summary>Whether the click that goes on comes from a key, not from a place: it hits whatever it is meant for.</summary>
    public static bool IsActivating { get => _state.Value.IsActivating; internal set => _state.Value.IsActivating = value; }

    /// <summary>The language of the activity that is played.</summary>
    public static Language ContentLanguage => ProductSetting.Instance.DefaultLanguage;

    /// <summary>Finds where a word or letters are missing. Unseen letters keep the room for what will stand there.</summary>
    [GeneratedRegex(" *_+ *| {3,}| *n{4,} *")]
    private static partial Regex Gap { get; }

    /// <summary>The sign between two syllables, as in "com·par·tir".</summary>
    [GeneratedRegex(@"(?<=\p{L})[·•](?=\p{L})")]
    private static partial Regex SyllableEnd { get; }

    /// <summary>Says a text in the place of the one before.</summary>
    /// <param name="about">What has the focus, if it says something of that.</param>
    public static void Say(string text, Language language, SceneObject? about = null)
    {
        Say(() => text, language, about);
    }

    static void Say(Func<string> find, Language language, SceneObject? about) => Begin(about, WithNews(find), text =>
    {
        text = SyllableEnd.Replace(Gap.Replace(text, $" {ShellTexts.Show("blank", language)} ").Trim(), ", ");
        Log.Info($"Reading aloud: {text}");
        Voice.Say(text, language);
    });

    static Func<string> WithNews(Func<string> find)
    {
        var news = _state.Value.News;
        return Clock.RealNow < _state.Value.NewsUntil ? () => $"{news}, {find()}" : find;
    }

    /// <summary>Tells whoever has done something with keys what came of it.</summary>
    /// <param name="text">One of the application's own.</param>
    internal static void Tell(string text)
    {
        if (!IsActive || !Focus.IsShown || Focus.Current is not { } current) return;
        var language = current.Get<ScreenReaderElement>()?.SpokenLanguage ?? LanguageOf(current);
        Say(ShellTexts.Show(text, language), language, current);
    }

    /// <summary>Tells what came of keys that change more: whatever is said in the next moment begins with it.</summary>
    internal static void TellFirst(string text)
    {
        const double Moment = 0.5;
        Tell(text);
        var language = Focus.Current is { } current ? LanguageOf(current) : ContentLanguage;
        (_state.Value.News, _state.Value.NewsUntil) = (ShellTexts.Show(text, language), Clock.RealNow + Moment);
    }

    /// <summary>Keeps quiet for a moment, since somebody else is heard just now.</summary>
    internal static void GiveWay() => _state.Value.QuietUntil = Clock.RealNow + Breath;

    /// <summary>Notes that a thing is known: whoever has clicked it doesn't have to hear anew what it was.</summary>
    internal static void Know(SceneObject clicked)
    {
        if (_state.Value.Speech is { } speech && ReferenceEquals(speech.About, clicked)) speech.IsKnown = true;
    }

    /// <summary>Lets the reader and the activity's voice take turns, in each frame: what was cut short begins anew.</summary>
    /// <param name="voice">What the activity says.</param>
    internal static void TakeTurn(SoundYieldable? voice)
    {
        var state = _state.Value;
        if ((state.Held != null || state.Others.Length > 0) && !Voice.IsSpeaking && state.Speech is not { HasBegun: false }) GoOn();
        if (voice is { IsOver: false, Paused: false })
            if (Voice.IsSpeaking && state.Speech is { IsListenedTo: true }) Hold();
            else GiveWay();
        if (state.Speech is not { } speech) return;
        if (speech.HasBegun && !Voice.IsSpeaking) state.Speech = null;
        else if (speech.HasBegun && MustWait)
        {
            Voice.Stop();
            speech.HasBegun = false;
            if (speech.IsTold) state.Speech = null;
        }
        else if (!speech.HasBegun && !MustWait)
        {
            if (speech.About is null || ReferenceEquals(speech.About, Focus.Current)) speech.Begin();
            else state.Speech = null;
        }
    }

    /// <summary>Moves the focus to an object, which is then read.</summary>
    /// <param name="again">Also if it has the focus already.</param>
    public static void Select(SceneObject? target, bool again = false)
    {
        if (again && ReferenceEquals(Focus.Current, target)) Read(target);
        else Focus.Set(target);
    }

    /// <summary>Says what an object is: what its element says, else what can be read on it, else what a tap on it would say.</summary>
    public static void Read(SceneObject? target)
    {
        if (!IsActive || target == null) return;
        var language = target.Get<ScreenReaderElement>()?.SpokenLanguage ?? LanguageOf(target);
        if (TextOf(target, language) != "" || target.Get<PlayAudioOnClick>() is not { } page)
            Say(() => target.IsDestroyed ? "" : TextOf(target, language), language, Focus.Current);
        else Begin(Focus.Current, () => page.Live is { IsOn: true } ? page.AudioClip.Live?.Name ?? "" : "", name =>
        {
            Log.Info($"Reading aloud: {name}");
            Voice.Say(name == "" ? null : page.AudioClip.Live);
        });
    }

    internal static string TextOf(SceneObject target, Language language) =>
        target.Get<ScreenReaderElement>()?.TextToRead ?? ScreenReaderElement.TextOn(target, language);

    public static void Pause() => Voice.Pause();
    public static void Resume() => Voice.Resume();

    public static void Stop()
    {
        Voice.Stop();
        _state.Value.Speech = null;
        GoOn();
    }

    /// <summary>Stops what there was to say in a scene, as it is nobody's business in the next.</summary>
    internal static void Silence(Scene scene)
    {
        if (_state.Value.Speech is { } speech && ReferenceEquals(speech.Home, scene)) Stop();
    }

    static void Begin(SceneObject? about, Func<string> find, Action<string> say)
    {
        if (!IsOn) return;
        var state = _state.Value;
        state.Speech = new(about, find, say);
        if (state.Speech.IsWanted) Hold();
        if (MustWait) Voice.Stop();
        else state.Speech.Begin();
    }

    /// <summary>Holds other voices: whoever presses a key wants to know where that led, however long the question is.</summary>
    static void Hold()
    {
        var state = _state.Value;
        state.Others = [.. state.Others, .. Scenes.FindAll<IGivesWay>().Where(static other => other.Hold())];
        if (AudioManager.Instance?.Voice is not { IsOver: false, Paused: false } voice || !voice.Pause(false)) return;
        (state.Held, state.QuietUntil) = (voice, 0);
    }

    static void GoOn()
    {
        if (AudioManager.Instance is { IsPaused: false }) _state.Value.Held?.Resume(false); // else it goes on with all others
        foreach (var other in _state.Value.Others)
            if (other is not Component { IsDestroyed: true }) other.GoOn();
        (_state.Value.Held, _state.Value.Others) = (null, []);
    }

    /// <summary>
    /// The language in which an object is read. What lasts longer than an activity belongs to the application's own screens, as signing in
    /// does.
    /// </summary>
    internal static Language LanguageOf(SceneObject target) =>
        Scenes.Loaded.Contains(target.Scene!) && !OwnScenes.IsStart(target.Scene!.Name) ? ContentLanguage : ShellTexts.Language;

    public static Language ToLanguage(this ScreenReaderLanguages language) => language.ToString().ToEnum<Language>();
}
