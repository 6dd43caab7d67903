namespace NV.Activities.JungleHabitat;

/// <summary>What to do for a while, such as in the shop: said the first time, and meanwhile to whoever asks for help.</summary>
public class IslandHelp : Component
{
    internal AudioClip _english = null!, _spanish = null!;

    bool _isTold;

    /// <summary>The clips that help said before.</summary>
    List<AudioClip>? _before;

    public void TakeOver()
    {
        if (AudioManager.Instance is not { } audio) return;
        _before = audio.TimeoutAudio;
        var clips = audio.ClipsOf(_english, _spanish, AudioChannel.SingleSound);
        audio.HelpWith(clips);
        if (!_isTold) audio.PlayAudioOnChannel(clips, AudioChannel.SingleSound, 1, null, null, 1, isLanguageAudio: true);
        _isTold = true;
    }

    public void GiveBack() => AudioManager.Instance?.HelpWith(_before ?? []);
}
