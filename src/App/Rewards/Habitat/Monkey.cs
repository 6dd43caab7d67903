namespace NV.Activities.JungleHabitat;

/// <summary>Walks to the free tile that the student touches, around water and all that stands there.</summary>
public class Monkey : Component
{
    /// <summary>How many seconds it takes for a tile.</summary>
    const float StepTime = 0.3f;

    const float Waddle = 4;

    internal PlacementGrid _placementGrid = null!;
    internal Sprite _look = null!;
    internal Picture _stands = null!, _walks = null!;

    /// <summary>The mark that shows where it goes.</summary>
    internal SceneObject _target = null!;

    /// <summary>Where it stands at first.</summary>
    internal int _column, _row;

    bool _monkeyActive = true;
    Routine? _walking;

    public PlacementTile Tile { get; private set; } = null!;

    /// <summary>Sets the monkey going, or not. It goes out of the way of what was put where it stands, or jumps.</summary>
    public void SetMonkeyActive(bool active)
    {
        _monkeyActive = active;
        if (!active || Tile.IsValid) return;
        if (Free.Select(tile => _placementGrid.Way(Tile, tile)).OfType<List<PlacementTile>>().MinBy(static way => way.Count) is { } way)
            Go(way);
        else if (NearestFree is { } nearest) Go([nearest]);
    }

    /// <summary>
    /// Called when the island has come as it was left: the monkey stands beside what is there, as if it had always done so.
    /// </summary>
    public void StandAside()
    {
        if (!Tile.IsValid && NearestFree is { } free) StandOn(free);
    }

    public void TileClicked(object? sender, TileEventArgs args)
    {
        if (_monkeyActive && args.Tile.CanBeWalkedOn && _placementGrid.Way(Tile, args.Tile) is { } way) Go(way);
    }

    protected override void Started()
    {
        StandOn(_placementGrid.TileAt(_column, _row)!);
        _placementGrid.TileInGridClicked += TileClicked;
        Rest();
    }

    /// <summary>Lets it rest, since the island was hidden.</summary>
    protected override void SwitchedOff() => Rest();

    IEnumerable<PlacementTile> Free => _placementGrid.Tiles.Where(static tile => tile.CanBeWalkedOn);

    /// <summary>The nearest free tile: rather one before a thing than one behind it, where it would be hidden.</summary>
    PlacementTile? NearestFree => Free.MinBy(tile =>
        (Math.Abs(tile.Column - Tile.Column) + Math.Abs(tile.Row - Tile.Row), -tile.Column - tile.Row));

    void StandOn(PlacementTile tile)
    {
        Tile = tile;
        Object.LocalPosition = _placementGrid.PlaceOf(tile.Column, tile.Row);
        _placementGrid.Sort();
    }

    void Go(List<PlacementTile> way)
    {
        _walking?.Stop();
        _walking = Start(Walk(way));
    }

    IEnumerator<Wait> Walk(List<PlacementTile> way)
    {
        _look.Picture = _walks;
        if (way.Count > 0) _target.LocalPosition = _placementGrid.PlaceOf(way[^1].Column, way[^1].Row);
        _target.IsActive = way.Count > 0;
        foreach (var tile in way)
        {
            if (!tile.CanBeWalkedOn) break; // something was put there meanwhile
            Tile = tile;
            Vector3 from = Object.LocalPosition, to = _placementGrid.PlaceOf(tile.Column, tile.Row);
            _look.FlipX = to.X < from.X;
            for (var time = 0f; time < StepTime; time += Clock.Delta)
            {
                Object.LocalPosition = Vector3.Lerp(from, to, time / StepTime);
                _look.Object.LocalAngle = MathF.Sin(time / StepTime * MathF.Tau) * Waddle;
                _placementGrid.Sort();
                yield return Wait.Frame;
            }
            Object.LocalPosition = to;
        }
        Rest();
    }

    void Rest()
    {
        _look.Picture = _stands;
        _look.Object.LocalAngle = 0;
        _target.IsActive = false;
    }
}
