namespace NV.Activities;

/// <summary>Shows the flight: after each answer the horns go to their ledge, and the yaks float down among stars.</summary>
public class YakFlight : Component
{
    const float FlightTime = 12, MoveTime = 0.5f, Tilt = 7, HornSize = 0.45f;

    /// <summary>Where the stars of each flight are, in units from the middle.</summary>
    static readonly Vector2[][] _skies =
    [
        [new(-1.2f, 0.6f), new(-0.3f, 0), new(0.6f, -0.5f), new(1.5f, -1), new(2.4f, -1.2f), new(3.3f, -0.7f)],
        [new(2.6f, 0.7f), new(1.8f, 0.2f), new(0.9f, -0.2f), new(0, -0.6f), new(-0.9f, -1), new(-1.8f, -1.3f)],
        [new(-1.5f, 0.5f), new(0, 0.2f), new(1.5f, 0), new(3, -0.4f), new(1.6f, -1.1f), new(0.2f, -1.4f)],
        [new(3, 0.8f), new(2.2f, 0), new(3.2f, -0.8f), new(0.4f, -0.4f), new(-0.6f, -1), new(-1.6f, -1.4f)],
        [new(0, 0.7f), new(1.2f, 0.3f), new(2.4f, 0), new(-0.8f, -0.6f), new(-2, -1), new(-3, -1.4f)],
    ];

    internal YakkityYak _script = null!;
    internal ChoiceBoard _horns = null!;
    internal SceneObject _letter = null!, _ledge = null!;
    internal SceneObject[] _stars = [];

    /// <summary>The hints that are shown beside the yaks until they are steered.</summary>
    internal SceneObject _hints = null!;

    /// <summary>The star on its way to the score, and the score.</summary>
    internal SceneObject _caught = null!, _score = null!;
    internal AskedQuestion _asks = null!;
    internal AudioClip _invites = null!;

    /// <summary>The letters of each question, with others that sound unlike the first: "mst".</summary>
    internal string[] _sounds = [];

    int _flights;
    float _tilt;

    /// <summary>Keeps the sounds out of captions, which would answer the question beside the letter.</summary>
    public void KeepSoundsUnwritten() => SubtitleManager.Instance.Live?.Unwritten = [.. _horns._cards.SelectMany(horn => horn.Clips)];

    /// <summary>What the horns play, in their order.</summary>
    /// <param name="skill">Begins with the letter.</param>
    /// <param name="right">The index of the right one.</param>
    public string[] SoundsOf(string skill, int right)
    {
        var own = char.ToLowerInvariant(skill[0]);
        var alone = $"{own}{_sounds.First(known => !known.Contains(own))[..2]}"; // of a letter that isn't known any other sounds unlike it
        var sounds = (Array.Find(_sounds, known => known[0] == own) ?? alone)[1..].Select(sound => $"{sound}").ToList();
        sounds.Insert(Math.Min(right, sounds.Count), $"{own}");
        return [.. sounds];
    }

    /// <summary>Marks the right horn, and lets the yaks jump.</summary>
    /// <param name="heights">From the first to the last one.</param>
    public IEnumerator<Wait> Fly(float[] heights)
    {
        yield return Start(_horns.ShowRight());
        var yaks = _script._yaks;
        var catching = yaks.Child("para")!;
        catching.IsActive = false; // a star that they touch now would cut off what is said
        Focus.Clear(); // the arrows steer now
        _letter.IsActive = false;
        Tween.Move(_horns.Object, _ledge.Position, MoveTime);
        Tween.Scale(_horns.Object, HornSize, MoveTime);
        var sky = _skies[_flights % _skies.Length];
        foreach (var (star, place) in _stars.Zip(sky))
        {
            (star.IsActive, star.LocalScale, star.Position) = (true, Vector3.Zero, new(place, star.Position.Z));
            Tween.Scale(star, 1, MoveTime);
        }
        (yaks.LocalPosition, yaks.IsActive, _hints.IsActive) = (yaks.LocalPosition with { X = 0.9f, Y = heights[0] }, true, true);
        _script.FlipYaks(_flights++ == 0);
        Tween.MoveLocal(yaks, Axis.Y, heights[0] - 1.7f, 1); // below the bubble and the score
        yield return _asks.Start(_asks.Tell("Catch the stars!"));
        if (_flights == 1) yield return Start(SpokenText.Read((_invites, null)));
        catching.IsActive = true;
        _script.BeginParachuting();
        yield return Tween.MoveLocal(yaks, Axis.Y, heights[^1], FlightTime);
        _script.EndParachuting();
        _hints.IsActive = false;
        yaks.Jump(0.2f);
        yield return Wait.Seconds(MoveTime);
        foreach (var star in _stars) star.IsActive = false;
    }

    /// <summary>Lets the horns come back for the next letter.</summary>
    public void Return()
    {
        _script._yaks.IsActive = false;
        (_horns.Object.LocalPosition, _horns.Object.LocalScale, _letter.IsActive) = (Vector3.Zero, Vector3.One, true);
    }

    protected override void SwitchedOn() => _script.StarCaught += OnCaught;
    protected override void SwitchedOff() => _script.StarCaught -= OnCaught;

    protected override void Update()
    {
        if (_script.Direction != 0) _hints.IsActive = false;
        _tilt += (_script.Direction * -Tilt - _tilt) * Math.Min(1, Clock.Delta * 5);
        _script._yaks.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(_tilt));
    }

    void OnCaught(Vector3 place)
    {
        (_caught.Position, _caught.IsActive, _caught.LocalScale) = (place, true, Vector3.One);
        Tween.Scale(_caught, 0.7f, MoveTime);
        Tween.Move(_caught, _score.Position, MoveTime).Ease(Ease.InOutQuad).Then(() =>
        {
            _caught.IsActive = false;
            _score.Jump(0.08f);
        });
    }
}
