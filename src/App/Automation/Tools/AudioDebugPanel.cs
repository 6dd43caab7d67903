using NV.DebugTools;

/// <summary>Shows one source of sound with its clip and all settings, so that developers see why something isn't heard.</summary>
public class AudioDebugPanel : AudioPanel
{
    const string NoClip = "No Clip Loaded";

    internal AudioClip _testClip;
    internal string _sourceName = "Instruction";

    /// <summary>The source that is tested. It is made anew now and then.</summary>
    AudioSource? Source => Scenes.FindObject(_sourceName)?.Get<AudioSource>();

    public void PlayLoadedClip() => Source?.Play();
    public void PlayTestClip() => Source?.PlayOnce(_testClip);

    public void ResetSource()
    {
        if (Source is not { } source) return;
        source.Stop();
        (source.Clip, source.Volume) = (null, 1);
    }

    protected override void Created()
    {
        OnClick("Play Existing Clip", PlayLoadedClip);
        OnClick("Play Test Clip", PlayTestClip);
        OnClick("Reset Source", ResetSource);
    }

    protected override void Update()
    {
        if (Source is not { } source) return;
        var clip = source.Clip;
        Show("Current Clip", clip?.Name ?? NoClip);
        Show("Play Existing Clip", clip?.Name ?? NoClip);
        Object.Child("Play Existing Clip")!.Get<PressButton>()!.IsInteractable = clip != null;
        Show("Clip Length", clip?.Length);
        Show("Clip Load State", clip == null ? null : clip.IsReference ? "Unloaded" : "Loaded");
        Show("Clip Samples Count", clip?.Samples);
        Show("Volume", source.Volume);
        Show("Pitch", source.Pitch);
        Show("Time", source.Time);
        Show("Time Samples", source.TimeSamples);
        Show("Is Playing", source.IsPlaying);
        Show("Loop", source.Loop);
        Show("Mute", source.Mute);
        Show("Play On Start", source.PlayOnStart);
        Show("Is Active And Enabled", source.IsWorking);
        Show("Is Enabled", source.IsOn);
        Show("Name", source.Object.Name);
        Show("Hash", source.GetHashCode());
        ShowPlaceless();
    }

    /// <summary>
    /// Shows settings that only sources with a place in the room have. Sources here sound the same from everywhere, and all of them can be
    /// paused.
    /// </summary>
    void ShowPlaceless()
    {
        Show("Doppler Level", 0);
        Show("Min Distance", 0);
        Show("Max Distance", float.PositiveInfinity);
        Show("Rolloff Mode", "None");
        Show("Velocity Update Mode", "None");
        Show("Ignore Listener Pause", false);
        Show("Ignore Listener Volume", false);
    }
}
