using NV.Scripts.Video;
using NV.Video;

namespace NV.Activities;

/// <summary>An answer that is a film of the activity, called by its name.</summary>
public class FilmCard : ChoiceCard
{
    internal VideoPlayer _player = null!;

    internal override bool CanShow(string word) => VideoJsonReader.Instance.VideoPath(word) != null;

    public override IEnumerator<Wait> Say() => _player.PlayThrough();

    protected override void OnShown()
    {
        _player.Open(Word, null);
        var read = Get<ScreenReaderElement>()!; // with what is said in it
        (read.Prefix, read.PrefixIsPostfix) = (Object.GetAbove<ChoiceBoard>()?._contents.Live?.Find(Word) ?? "", true);
    }
}
