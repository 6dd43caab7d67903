using NV.Scripts.Video;

namespace NV.Activities;

/// <summary>Shows a film in place of a picture, and plays it in place of a voice.</summary>
public class FilmPicture : WordPicture
{
    internal VideoPlayer _player = null!;

    public override IEnumerator<Wait> Say()
    {
        var isOver = false;
        _player.Rewind();
        _player.Play();
        _player.WaitForFinish(() => isOver = true);
        while (!isOver && _player.Live is { IsWorking: true }) yield return Wait.Frame;
    }

    /// <summary>It is opened while nobody sees it yet.</summary>
    protected override void ShowParts(bool areSeen) => _picture!.Color = Color.White.WithAlpha(areSeen ? 1 : 0);
}
