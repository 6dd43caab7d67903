using NV.Network.Cloud.Session;

namespace NV.Managers;

/// <summary>
/// Says what a screen shows, for children who can't read it yet. It has a source of its own, since some screens pause all others, and
/// falls silent when the screen goes.
/// </summary>
public class ScreenVoice : Component, IGivesWay
{
    /// <summary>How many seconds it takes until the screen can be seen, and for how many it lets others speak first.</summary>
    const float Lead = 0.4f, Patience = 2;

    /// <summary>What is said as soon as the screen is there, if set.</summary>
    internal AudioClip? _english, _spanish;

    /// <summary>After how many seconds it is said again; 0 for never.</summary>
    internal float _pause;

    bool _isHeld;
    Routine? _greeting;

    internal AudioClip? Greeting => (IsSpanish ? _spanish : _english).Live;

    public void Say(AudioClip? clip)
    {
        var source = Object.GetOrAdd<AudioSource>();
        source.Stop();
        Log.Info($"The screen says: {clip.Live?.Name}");
        source.PlayOnce(clip, AudioManager.Instance?.InstructionVolume ?? 1);
    }

    /// <summary>Whether it speaks Spanish, as it does to students who speak that at home, even if the texts are English.</summary>
    static bool IsSpanish => ShellTexts.Language == Language.Spanish
        || SessionData.Instance is { StudentId: not "", LanguageNVW: Language.Spanish };

    /// <summary>Whether it belongs to a scene that is paused: the screen over that speaks now.</summary>
    bool StandsStill => Clock.Scale == 0 && Object.Scene != Scenes.Lasting;

    protected override void SwitchedOn() => _greeting = Start(Greet());

    bool IGivesWay.Hold()
    {
        if (Get<AudioSource>() is not { IsPlaying: true } source) return false;
        source.Pause();
        return _isHeld = true;
    }

    void IGivesWay.GoOn() => _isHeld = false;

    protected override void Update()
    {
        if (Get<AudioSource>() is not { } source) return;
        if (StandsStill) source.Pause();
        else if (!_isHeld) source.Resume();
        if (source.IsPlaying) ScreenReader.GiveWay();
    }

    protected override void SwitchedOff()
    {
        _greeting?.Stop();
        Object.Get<AudioSource>().Live?.Stop();
    }

    IEnumerator<Wait> Greet()
    {
        if (Greeting == null) yield break;
        for (var begin = Clock.RealNow + Lead; Clock.RealNow < begin;)
        {
            ScreenReader.GiveWay(); // first what the screen is, then where the keys are
            yield return Wait.Frame;
        }
        var other = AudioManager.Instance?.InstructionAndSingleSource; // the pointer may rest on something that says its name
        for (var end = Clock.RealNow + Patience; other.Live is { IsPlaying: true } && Clock.RealNow < end;) yield return Wait.Frame;
        while (StandsStill) yield return Wait.Frame;
        while (true)
        {
            Say(Greeting);
            if (_pause <= 0) yield break;
            yield return Wait.RealSeconds(_pause);
        }
    }
}
