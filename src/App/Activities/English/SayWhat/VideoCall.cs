namespace NV.Activities.SayWhat;

/// <summary>
/// A film that is a call. The child may answer while it is on; whoever sees it to its end hears the phrases, one after the other.
/// </summary>
public class VideoCall : Component
{
    internal FilmScreen _screen = null!;
    internal ChoiceBoard _phrases = null!;

    Routine? _call;
    bool _isNew;

    /// <summary>Notes that another film has been opened.</summary>
    public void Ring() => _isNew = true;

    /// <summary>Plays the film, and then says the phrases. After a wrong answer only those are said that are left.</summary>
    public void Listen()
    {
        _call = Start(Show(_isNew));
        _isNew = false;
    }

    public void HangUp()
    {
        _call?.Stop();
        _screen._player.Pause();
    }

    IEnumerator<Wait> Show(bool isNew)
    {
        if (isNew)
            foreach (var wait in _screen._player.PlayThrough()) yield return wait;
        _phrases.SayUntilChosen();
    }
}
