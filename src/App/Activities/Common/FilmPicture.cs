using NV.Scripts.Video;

namespace NV.Activities;

/// <summary>Shows a film in place of a picture, and plays it in place of a voice.</summary>
public class FilmPicture : WordPicture
{
    internal VideoPlayer _player = null!;

    /// <summary>Where a small film plays, and how much larger than in its place, so that what is said in it can be read.</summary>
    internal Vector3 _near;
    internal float _growth = 1;

    internal override bool IsEmpty => _player.Url == "";

    public override IEnumerator<Wait> Say()
    {
        const float Time = 0.3f;
        var (film, order) = (_picture!.Object, _picture.Order);
        var home = film.LocalPosition;
        try
        {
            if (_growth > 1)
            {
                _picture.Order = order + 50; // before all answers
                Tween.Move(film, _near, Time);
                yield return Wait.For(Tween.Scale(film, _growth, Time));
            }
            foreach (var wait in _player.PlayThrough()) yield return wait;
        }
        finally
        {
            _player.Live?.BreakOff();
            if (_picture.Live is { } picture) picture.Order = order;
            if (film.Live != null && _growth > 1)
            {
                Tweens.Stop(film);
                (film.LocalPosition, film.LocalScale) = (home, Vector3.One);
            }
        }
    }

    /// <summary>Shows the film or not: it is opened while nobody sees it yet.</summary>
    protected override void ShowParts(bool areSeen) => _picture!.Color = Color.White.WithAlpha(areSeen ? 1 : 0);
}
