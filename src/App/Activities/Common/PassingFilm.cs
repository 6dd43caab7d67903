using NV.Scripts.Video;

namespace NV.Activities;

/// <summary>A card with a film, which is there for as long as that plays.</summary>
public class PassingFilm : Component
{
    internal SceneObject _card = null!;
    internal VideoPlayer _player = null!;

    /// <param name="film">A film of the activity; not every question has one.</param>
    public IEnumerator<Wait> Play(string film)
    {
        if (film == "") yield break;
        _card.IsActive = true;
        try
        {
            var isOpen = false;
            if (!_player.Open(film, () => isOpen = true)) yield break;
            while (!isOpen && _player.Live is { IsWorking: true }) yield return Wait.Frame;
            yield return Start(_player.PlayThrough());
        }
        finally
        {
            _player.Live?.Pause();
            _card.Live?.IsActive = false;
        }
    }

    protected override void Created() => _card.IsActive = false;
}
