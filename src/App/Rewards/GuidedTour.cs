namespace NV.Rewards;

/// <summary>A thing, and what is said of it.</summary>
public readonly record struct TourStop(SceneObject Thing, AudioClip Words);

/// <summary>Names one thing after the other, for those who can't read. Each grows meanwhile, and an island shines.</summary>
public class GuidedTour : Component
{
    const float Growth = 1.15f, GrowTime = 0.2f;

    /// <summary>What is said first.</summary>
    internal AudioClip? _greeting;

    internal TourStop[] _stops = [];

    /// <summary>What is said in the end, once the next button leads on.</summary>
    internal AudioClip? _goOn;

    /// <summary>Whether a touch ends it: whoever touches the screen has heard enough.</summary>
    internal bool _endsWithTouch;

    Routine? _telling;
    SoundYieldable? _voice;
    SceneObject? _shown;

    /// <summary>Begins the tour, also once more. Nobody has to hear it out.</summary>
    public void Begin()
    {
        Stop();
        _telling = Start(Tell());
    }

    public void Stop()
    {
        _telling?.Stop();
        _voice?.Interupt(false);
        Show(null);
    }

    /// <summary>Waits for the end of what was begun.</summary>
    public IEnumerator<Wait> HearOut()
    {
        while (_telling is { IsDone: false }) yield return Wait.Frame;
    }

    public IEnumerator<Wait> Tell()
    {
        if (_greeting.Live is { } greeting) yield return Say(greeting);
        foreach (var (thing, words) in _stops)
        {
            Show(thing);
            for (var voice = Say(words); !voice.IsComplete();)
            {
                yield return Wait.Frame;
                if (_endsWithTouch && Pointer.WentDown) voice.Interupt(false);
            }
        }
        Show(null);
        if (_goOn.Live is { } goOn && NavButtons.CenterButton.Find() is { Enabled: true }) yield return Say(goOn);
    }

    Yieldable Say(AudioClip clip)
    {
        var voice = OwnLanguage.Say(clip);
        AudioManager.Instance!.TimeoutAudio = OwnLanguage.Of(_greeting.Live ?? clip);
        _voice = voice as SoundYieldable;
        return voice;
    }

    void Show(SceneObject? thing)
    {
        Grow(_shown, false);
        _shown = thing;
        Grow(thing, true);

        static void Grow(SceneObject? thing, bool isShown)
        {
            if (thing.Live?.Get<FloatingIsland>() is { } island) island.Show(isShown);
            else if (thing.Live is { } other) Tween.Scale(other, isShown ? Growth : 1, GrowTime);
        }
    }
}
