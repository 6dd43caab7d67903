namespace NV.Actions.Audio;

/// <summary>Plays an instruction whose clips are in array variables.</summary>
public class PlayLanguageAudio : LanguageAudioAction
{
    public Var? L1AudioClips, L2AudioClips;

    protected override void Enter()
    {
        var (l1, l2) = (ItemsOf(L1AudioClips, "L1"), ItemsOf(L2AudioClips, "L2"));
        if (Array.TrueForAll([.. l1, .. l2], static item => item == null)) FinishWithoutAudio();
        else Play(ClipsOf(l1), ClipsOf(l2));
    }

    object?[] ItemsOf(Var? array, string language)
    {
        object?[] items = [.. (array?.Boxed as Array ?? Array.Empty<object>()).Cast<object?>().Select(static item => item.Live)];
        if (Array.Exists(items, static item => item is not (null or AudioClip)))
            Log.Warning($"Language Audio action contains some objects not of type 'AudioClip' in {language} Array in {Place}");
        return items;
    }

    static AudioClip?[] ClipsOf(object?[] items) => Array.ConvertAll(items, static item => item as AudioClip);
}
