namespace NV.Activities;

/// <summary>The picture of the word, and what all but names it, also in the child's own language.</summary>
public class TargetClue : WordPicture
{
    AudioClip? _own, _taught;

    /// <param name="own">In Spanish.</param>
    /// <param name="taught">In English.</param>
    public void Take(AudioClip? own, AudioClip? taught) => (_own, _taught) = (own, taught);

    public override IEnumerator<Wait> Say() => SpokenText.Help(_taught, _own);
}
