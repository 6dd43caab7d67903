namespace NV.Common;

/// <summary>A text that the screen reader says. With the reader off it is complete at once.</summary>
public class ScreenReadableYieldable(string readableText, Language language, Action? callback, Action<SoundYieldable>? soundDisposeCallback)
    : SoundYieldable(callback, soundDisposeCallback)
{
    public override void OnStart() => Play();
    public override void Play() => ScreenReader.Say(readableText, language);

    public override bool Pause(bool force)
    {
        if (!base.Pause(force)) return false;
        ScreenReader.Pause();
        return true;
    }

    public override bool Resume(bool force)
    {
        if (!base.Resume(force)) return false;
        ScreenReader.Resume();
        return true;
    }

    public override void Restart() => Resume(true);

    public override void Interupt(bool withCallback)
    {
        if (!IsOver) ScreenReader.Stop();
        base.Interupt(withCallback);
    }

    protected override bool HasEnded() => !ScreenReader.IsSpeaking;
}
