namespace NV.Managers;

/// <summary>
/// Says what a screen shows, for children who can't read it yet. It has a source of its own, since some screens pause all others, and
/// falls silent when the screen goes.
/// </summary>
public class ScreenVoice : Component
{
    /// <summary>Until the screen can be seen.</summary>
    const float Lead = 0.4f;

    /// <summary>Said as soon as the screen is there, if set.</summary>
    internal AudioClip? _english, _spanish;

    public void Say(AudioClip? clip)
    {
        var source = Object.GetOrAdd<AudioSource>();
        source.Stop();
        source.PlayOnce(clip, AudioManager.Instance?.InstructionVolume ?? 1);
    }

    protected override void SwitchedOn() => Start(Greet());

    protected override void SwitchedOff() => Object.Get<AudioSource>().Live?.Stop();

    IEnumerator<Wait> Greet()
    {
        yield return Wait.RealSeconds(Lead);
        if ((ShellTexts.Language == Language.Spanish ? _spanish : _english).Live is { } greeting) Say(greeting);
    }
}
