namespace NV.Rewards;

/// <summary>Names one thing after the other, for those who can't read. Each grows meanwhile, and an island shines.</summary>
public class GuidedTour : Component
{
    const float Growth = 1.15f, GrowTime = 0.2f;

    /// <summary>Said first.</summary>
    internal AudioClip? _greeting;

    internal SceneObject[] _things = [];

    /// <summary>What is said of each.</summary>
    internal AudioClip[] _names = [];

    /// <summary>Said in the end, once the next button leads on.</summary>
    internal AudioClip? _goOn;

    /// <summary>Whoever touches the screen has heard enough.</summary>
    internal bool _endsWithTouch;

    Routine? _telling;
    SoundYieldable? _voice;
    SceneObject? _shown;

    /// <summary>Begins again, too, and nobody has to hear it out.</summary>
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
        for (var i = 0; i < _things.Length; i++)
        {
            Show(_things[i]);
            for (var voice = Say(_names[i]); !voice.IsComplete();)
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
