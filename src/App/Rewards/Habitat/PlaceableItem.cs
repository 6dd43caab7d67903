using NV.Cloud;
using NV.Input;
using NV.Rewards;

namespace NV.Activities.JungleHabitat;

/// <summary>
/// A thing that a student puts on an island. While it is held it floats, and each tile below it says whether it can stay. Then nothing else
/// can be put there.
/// </summary>
public class PlaceableItem : Component
{
    /// <summary>How many ways it can be turned: by quarters.</summary>
    const int Rotations = 4;

    const float FlyTime = 0.25f;

    /// <summary>Its name in the shop.</summary>
    internal string _id = "";

    /// <summary>How many tiles lie below it.</summary>
    internal int _columns = 1, _rows = 1;

    internal TileType _targetTileType;

    /// <summary>Holds the picture; a quarter turn mirrors it.</summary>
    internal SceneObject _rotationTransform = null!;

    /// <summary>The picture that can be touched.</summary>
    internal Sprite _look = null!;
    internal Picture? _lively;

    /// <summary>The marks: one for each tile below it.</summary>
    internal Sprite[] _marks = [];

    internal Picture _validMat = null!, _invalidMat = null!;

    /// <summary>How high it floats.</summary>
    internal float _height;

    readonly List<PlacementTile> _occupiedTiles = [];
    PlacementGrid _grid = null!;
    (int Column, int Row) _place, _preDragPlace;
    Vector2 _offset;

    /// <summary>Where it stands in the student's record; null until it is paid for.</summary>
    public Item? PIData { get; set; }

    /// <summary>What was paid for it in this visit.</summary>
    public Parcel? Payment { get; set; }

    public ShopItemData Data { get; private set; } = null!;
    public int RotationNumber { get; private set; }
    public bool IsPlacing { get; private set; }
    public Clickable Handle => _look.Get<Clickable>()!;
    public bool IsInValidLocation => TilesBelow().All(CanStand);

    bool IsTurned => RotationNumber % 2 != 0;
    int Columns => IsTurned ? _rows : _columns;
    int Rows => IsTurned ? _columns : _rows;

    public void Belong(ShopItemData data, PlacementGrid grid)
    {
        (Data, _grid) = (data, grid);
        _look.Get<ScreenReaderElement>()!.Text = data.Name;
    }

    /// <summary>The thing as the record is to have it.</summary>
    public Item ToItem() => new() { itemID = _id, xPosition = _place.Column, zPosition = _place.Row, rotationSetting = RotationNumber };

    /// <summary>Puts it where it was stored. False if it can't be there any more.</summary>
    public bool ForcePlace(Item stored)
    {
        PIData = stored;
        SetRotation(stored.rotationSetting);
        _place = ((int)MathF.Round(stored.xPosition), (int)MathF.Round(stored.zPosition));
        if (!TilesBelow().All(static tile => tile is { IsValid: true })) return false;
        DeselectItem();
        return true;
    }

    /// <summary>Floats above the free place that is nearest to the middle.</summary>
    public void ReadyForInitialPlacementOnGrid()
    {
        var middle = new Vector2(_grid.Width - Columns, _grid.Length - Rows) / 2;
        foreach (var tile in _grid.Tiles.OrderBy(tile => Vector2.DistanceSquared(new(tile.Column, tile.Row), middle)))
        {
            _place = (tile.Column, tile.Row);
            if (IsInValidLocation) break;
        }
        if (!IsInValidLocation) MoveTo(middle);
    }

    /// <summary>Lets it float, and frees the tiles below it.</summary>
    public void SelectItem()
    {
        foreach (var tile in _occupiedTiles) tile.IsValid = true;
        _occupiedTiles.Clear();
        IsPlacing = true;
        Show();
    }

    /// <summary>Lets it stand on the tiles below it.</summary>
    public void DeselectItem()
    {
        _occupiedTiles.AddRange(TilesBelow()!);
        foreach (var tile in _occupiedTiles) tile.IsValid = false;
        IsPlacing = false;
        Show();
    }

    /// <summary>Leaves it where it is. False if it can't stay there.</summary>
    public bool AttemptPlace()
    {
        if (!IsInValidLocation) return false;
        DeselectItem();
        return true;
    }

    public void RotateLeft() => SetRotation(RotationNumber - 1);
    public void RotateRight() => SetRotation(RotationNumber + 1);

    /// <param name="rotationNumber">Quarters; after the last one comes the first.</param>
    public void SetRotation(int rotationNumber)
    {
        RotationNumber = (rotationNumber % Rotations + Rotations) % Rotations;
        Step(0, 0);
    }

    public void BeginDrag(PointerEventArgs pointer) =>
        (_preDragPlace, _offset) = (_place, _grid.Under(pointer.EventData!.PressPosition) - new Vector2(_place.Column, _place.Row));

    /// <summary>Lets it follow the pointer from tile to tile.</summary>
    public void DoPlacing(PointerEventArgs pointer) => MoveTo(_grid.Under(pointer.EventData!.Position) - _offset);

    /// <summary>Where it can't stay it flies back.</summary>
    public void EndDrag()
    {
        if (IsInValidLocation) return;
        var from = Object.LocalPosition;
        _place = _preDragPlace;
        Show();
        var to = Object.LocalPosition;
        Object.LocalPosition = from;
        Tween.MoveLocal(Object, to, FlyTime);
    }

    /// <summary>Moves it to a place, or as near as it can be on the island.</summary>
    public void MoveTo(Vector2 place)
    {
        _place = (Math.Clamp((int)MathF.Round(place.X), 0, _grid.Width - Columns),
            Math.Clamp((int)MathF.Round(place.Y), 0, _grid.Length - Rows));
        Show();
    }

    public void Step(int columns, int rows) => MoveTo(new(_place.Column + columns, _place.Row + rows));

    /// <summary>Shows for a while what it can do.</summary>
    public IEnumerator<Wait> ComeAlive(float seconds)
    {
        var calm = _look.Picture;
        _look.Picture = _lively;
        yield return Wait.Seconds(seconds);
        _look.Live?.Picture = calm;
    }

    protected override void Destroyed()
    {
        foreach (var tile in _occupiedTiles) tile.IsValid = true;
    }

    bool CanStand(PlacementTile? tile) => tile is { IsValid: true } && tile.GetTileType() == _targetTileType;

    IEnumerable<PlacementTile?> TilesBelow() => from column in Enumerable.Range(_place.Column, Columns)
        from row in Enumerable.Range(_place.Row, Rows) select _grid.TileAt(column, row);

    void Show()
    {
        Tweens.Stop(Object);
        Object.LocalPosition = _grid.PlaceOf(_place.Column + (Columns - 1) / 2f, _place.Row + (Rows - 1) / 2f);
        _rotationTransform.LocalPosition = new(0, IsPlacing ? _height : 0, 0);
        _rotationTransform.LocalScale = new(IsTurned ? -1 : 1, 1, 1);
        SetTileStates();
        _grid.Sort();
        if (IsPlacing) Object.Index = Object.Parent!.Children.Count - 1;
    }

    /// <summary>Marks each tile below it while it floats: it can stand there, or not.</summary>
    void SetTileStates()
    {
        foreach (var (mark, tile) in _marks.Zip(TilesBelow()))
        {
            mark.Object.IsActive = IsPlacing;
            if (tile != null) mark.Object.LocalPosition = _grid.PlaceOf(tile.Column, tile.Row) - Object.LocalPosition;
            mark.Picture = CanStand(tile) ? _validMat : _invalidMat;
        }
    }
}
