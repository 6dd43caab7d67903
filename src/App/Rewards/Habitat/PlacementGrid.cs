using NV.Input;

namespace NV.Activities.JungleHabitat;

public enum TileType { GROUND, WATER }

/// <summary>A square of an island's floor.</summary>
public class PlacementTile(int column, int row, TileType type)
{
    public int Column => column;
    public int Row => row;
    public TileType GetTileType() => type;

    /// <summary>Whether nothing stands on it.</summary>
    public bool IsValid { get; set; } = true;

    public bool CanBeWalkedOn => IsValid && type == TileType.GROUND;
}

public class TileEventArgs : EventArgs
{
    public PlacementTile Tile = null!;
    public bool ValidTile => Tile.IsValid;
}

/// <summary>The floor of an island, seen from above one of its corners: columns lead down to the right, rows down to the left.</summary>
public class PlacementGrid : Component
{
    /// <summary>A text for each row, with a "~" for each tile of water.</summary>
    internal string[] _plan = [];

    /// <summary>Half the size of a tile, as it is seen.</summary>
    internal Vector2 _tileSize;

    /// <summary>The object with all that stands there, the farthest first.</summary>
    internal SceneObject _things = null!;

    PlacementTile[][] _tiles = [];

    public event EventHandler<TileEventArgs>? TileInGridClicked;

    public int Length => _plan.Length;
    public int Width => _plan[0].Length;
    public IEnumerable<PlacementTile> Tiles => _tiles.SelectMany(static row => row);

    public PlacementTile? TileAt(int column, int row) =>
        row >= 0 && row < Length && column >= 0 && column < Width ? _tiles[row][column] : null;

    /// <summary>Where the middle of a tile is among the things.</summary>
    public Vector3 PlaceOf(float column, float row) => new((column - row) * _tileSize.X, -(column + row) * _tileSize.Y, 0);

    /// <summary>The column and row under a pointer.</summary>
    /// <param name="pixel">Where it is on the screen.</param>
    public Vector2 Under(Vector2 pixel)
    {
        var place = _things.ToLocal(Camera.Main!.ScreenToWorld(pixel));
        float across = place.X / _tileSize.X, down = -place.Y / _tileSize.Y;
        return new Vector2(down + across, down - across) / 2;
    }

    /// <summary>The shortest way over free ground, without its beginning. Null if there is none.</summary>
    public List<PlacementTile>? Way(PlacementTile from, PlacementTile to)
    {
        Dictionary<PlacementTile, PlacementTile?> before = new() { [to] = null };
        Queue<PlacementTile> next = new([to]);
        while (next.TryDequeue(out var tile))
        {
            if (tile == from)
            {
                List<PlacementTile> way = [];
                for (var step = before[from]; step != null; step = before[step]) way.Add(step);
                return way;
            }
            foreach (var (column, row) in ((int, int)[])[(1, 0), (0, 1), (-1, 0), (0, -1)])
                if (TileAt(tile.Column + column, tile.Row + row) is { } near && (near == from || near.CanBeWalkedOn)
                    && before.TryAdd(near, tile)) next.Enqueue(near);
        }
        return null;
    }

    /// <summary>Orders the things, so that what is nearer hides what is farther away, and is touched first.</summary>
    public void Sort()
    {
        var things = _things.Children.OrderByDescending(static thing => thing.LocalPosition.Y).ToList();
        for (var i = 0; i < things.Count; i++)
            if (_things.Children[i] != things[i]) things[i].Index = i;
    }

    /// <summary>Lays the tiles of the plan anew.</summary>
    public void GenerateGrid() => _tiles = [.. _plan.Select((line, row) =>
        line.Select((kind, column) => new PlacementTile(column, row, kind == '~' ? TileType.WATER : TileType.GROUND)).ToArray())];

    public void NotifyOfClick(TileEventArgs tileEventArgs) => TileInGridClicked.RaiseEvent(this, tileEventArgs);

    protected override void Created()
    {
        GenerateGrid();
        Get<Clickable>()!.PointerClick += (_, args) =>
        {
            var place = Under(args.EventData!.Position);
            if (TileAt((int)MathF.Round(place.X), (int)MathF.Round(place.Y)) is { } tile) NotifyOfClick(new() { Tile = tile });
        };
    }
}
