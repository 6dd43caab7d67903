using NV.Scripts.Video;
using NV.Video;

namespace NV.Activities;

/// <summary>An answer that is a film of the activity, called by its name.</summary>
public class FilmCard : ChoiceCard
{
    internal VideoPlayer _player = null!;

    public override IEnumerator<Wait> Say() => _player.PlayThrough();

    protected override void OnShown()
    {
        if (VideoJsonReader.Instance.VideoPath(Word) is not { } path) Log.Warning($"There is no film '{Word}'.");
        else _player.InitializeVideo($"{MediaServerSelector.Instance.Live?.GetVideoMediaServer().TrimEnd('/')}/{path}", null,
            showfirstframe: true);
    }
}
