namespace NV.Activities;

/// <summary>Things along a way, one for each question. A few are seen at once: the next ones come up as the child goes on.</summary>
public class StopsOnTheWay : Component
{
    const float MoveTime = 0.5f;

    internal SceneObject[] _stops = [];

    /// <summary>The places of the stops that can be seen at the same time.</summary>
    internal Vector3[] _places = [];

    /// <summary>A figure that walks from stop to stop, and how far beside a stop it stands.</summary>
    internal SceneObject? _walker;
    internal Vector3 _beside;

    int _current;

    /// <summary>Names the stops: there is one for each question, which says what is asked for there.</summary>
    public void Name(string[] names)
    {
        foreach (var stop in _stops) stop.IsActive = false;
        _stops = [.. _stops.Grown(names.Length).Take(names.Length)];
        foreach (var (name, stop) in names.Zip(_stops)) stop.Get<WordPicture>()!._word.Text = name;
    }

    public void GoTo(int stop)
    {
        _current = stop;
        stop = Math.Min(stop, _stops.Length - 1); // whoever asks more than that stays there
        var first = Math.Clamp(stop - 1, 0, Math.Max(0, _stops.Length - _places.Length));
        foreach (var (i, thing) in _stops.Index())
        {
            var place = i - first;
            var isSeen = place >= 0 && place < _places.Length;
            if (isSeen && !thing.IsActive)
            {
                thing.LocalPosition = _places[place] - new Vector3(0, 1, 0);
                thing.LocalScale = new(0, 0, 1);
                Tween.Scale(thing, 1, MoveTime);
            }
            thing.IsActive = isSeen;
            if (isSeen) Tween.Move(thing, Object.ToWorld(_places[place]), MoveTime);
        }
        if (_walker.Live is { } walker) Tween.Move(walker, Object.ToWorld(_places[stop - first] + _beside), MoveTime);
    }

    /// <summary>Marks the present stop as reached.</summary>
    public void Reach() => _stops[Math.Min(_current, _stops.Length - 1)].Get<Animator>()!.Play("right");

    protected override void Created()
    {
        foreach (var stop in _stops) stop.IsActive = false;
    }
}
