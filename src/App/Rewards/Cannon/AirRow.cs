namespace NV.Rewards.Cannon;

/// <summary>
/// Things of one kind that hang in the air one behind the other. What was left behind hangs ahead again, each time a little further away:
/// so each flight ends.
/// </summary>
sealed class AirRow
{
    /// <summary>How many units to the left a thing can still be seen, and after how many there is half as much in the air.</summary>
    const float Behind = 7, Thins = 45;

    readonly SceneObject[] _things;
    readonly Vector2[] _places;
    readonly Vector2 _heights;
    readonly float _gap;
    readonly Random _random;
    float _last;

    /// <param name="first">Where the first one hangs.</param>
    /// <param name="gap">From one to the next.</param>
    /// <param name="heights">The lowest and the highest.</param>
    public AirRow(SceneObject[] things, float first, float gap, Vector2 heights, int seed)
    {
        (_things, _places, _gap, _heights, _random, _last) = (things, new Vector2[things.Length], gap, heights, new(seed), first - gap);
        for (var i = 0; i < things.Length; i++) Place(i);
    }

    /// <summary>The one that is touched there, or null. It hangs further ahead from then on.</summary>
    public SceneObject? Meet(Vector2 place, float reach)
    {
        SceneObject? met = null;
        for (var i = 0; i < _places.Length; i++)
        {
            var isMet = met == null && Vector2.DistanceSquared(place, _places[i]) < reach * reach;
            if (isMet) met = _things[i];
            if (isMet || _places[i].X < place.X - Behind) Place(i);
        }
        return met;
    }

    void Place(int i)
    {
        _last += _gap * (1 + Math.Max(0, _last) / Thins) * (0.7f + 0.6f * _random.NextSingle());
        _places[i] = new(_last, float.Lerp(_heights.X, _heights.Y, _random.NextSingle()));
        _things[i].LocalPosition = CannonFlight.Begin + new Vector3(_places[i], 0);
    }
}
