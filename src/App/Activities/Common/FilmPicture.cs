using NV.Scripts.Video;

namespace NV.Activities;

/// <summary>Shows a film in place of a picture, and plays it in place of a voice.</summary>
public class FilmPicture : WordPicture
{
    internal VideoPlayer _player = null!;

    internal override bool IsEmpty => _player.Url == "";

    public override IEnumerator<Wait> Say() => _player.PlayThrough();
    internal override void FallSilent() => _player.BreakOff();

    /// <summary>It is opened while nobody sees it yet.</summary>
    protected override void ShowParts(bool areSeen) => _picture!.Color = Color.White.WithAlpha(areSeen ? 1 : 0);
}
