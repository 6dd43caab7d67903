namespace NV.Baker;

// Questions that are answered by dragging words to where they belong. What is dropped wrong goes back.
public static partial class Boards
{
    /// <summary>How much room is between tiles, and between places.</summary>
    const float BetweenTiles = 20;

    /// <summary>
    /// Tiles below as many partners, which are shown by their pictures if they have some, and written with a gap for what the tile says.
    /// Dealt by "DealPairs".
    /// </summary>
    public static PlacingBoard PairsBoard(int most)
    {
        var width = WidthOfTiles(most, 260);
        var row = Stage.Group("Places", Enumerable.Range(0, most).Select(_ =>
        {
            var size = Math.Min(110, width - 12);
            SceneObject picture = new("Picture") { new Sprite { Size = Stage.Units(size, size) } }, word = Texts.Fitting(42, width - 32),
                written = Texts.Fitting(36, width - 8, 48);
            word.Get<Label>()!.IsOn = false;
            var partner = Paper.Card(width, 276, 32, picture.Beside(0, -70), word.Beside(0, -70), written.Beside(0, 14),
                Dragging.EmptyGap(width - 36, 76).Beside(0, 84));
            var place = Place(partner, width, 276, new() { _picture = picture.Get<Sprite>(), _word = word.Get<Label>()! },
                new Vector2(0, -84));
            place.Get<TilePlace>()!._written = written.Get<Label>();
            return place;
        })).At(640, 312);
        return PlacingBoard(Tiles(most, width - 36, 76), row, width + BetweenTiles);
    }

    /// <summary>The width at which this many fit side by side.</summary>
    static float WidthOfTiles(int count, float widest) => Math.Min(widest, 900 / count - BetweenTiles);

    /// <summary>Words that wait to be dragged.</summary>
    /// <param name="size">Of the letters where each may take several lines.</param>
    internal static SceneObject Tiles(int count, float width, float height, bool hasLines = false, float size = 30) =>
        Stage.Group("Tiles", Enumerable.Range(0, count).Select(_ =>
    {
        var word = hasLines ? Texts.Fitting(size, width - 20, height + 6) : Texts.Fitting(40, width - 20);
        var outcomes = Paper.Outcomes(width, height, 20, 5, 44, hasLines ? height * 0.85f : 40 * Paper.Capitals);
        var tile = Paper.Touchable("Tile", new(width, height, 20, Colors.Sun, Lip: 5), [.. outcomes, word]);
        tile.Draggable().Get<Dragable>()!.dropZoneBehavior = DropZoneBehavior.STAY_WHERE_DROPPED;
        tile.Add(new CorrectAnswer());
        tile.Add(new DragTile
        {
            _word = word.Get<Label>()!, _right = tile.Child("Face/Right")!, _wrong = tile.Child("Face/Wrong")!,
        });
        return tile;
    })).At(640, 550);

    /// <summary>Makes a thing of that size a place for tiles.</summary>
    /// <param name="heading">What it shows of what belongs there.</param>
    /// <param name="spots">Where the tiles lie, from its middle; left out, there is one in the middle.</param>
    internal static SceneObject Place(SceneObject thing, float width, float height, WordPicture? heading = null, params Vector2[] spots)
    {
        var above = Art.Shaped("Above", new(width + 8, height + 8, 24, Color.Clear) { Edge = 6, EdgeColor = Colors.BlueColor, Ring = 5,
            RingColor = Colors.BlueColor.WithAlpha(0.25f) }, Color.Clear);
        thing.Add(above);
        thing.Add(new BoxCollider(width / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit));
        thing.Add(new DropZone());
        thing.Add(new CorrectAnswer());
        if (heading != null) thing.Add(heading);
        thing.Add(new TilePlace
        {
            _heading = heading, _above = above.Get<Sprite>()!,
            _spots = spots.Length > 0 ? [.. spots.Select(spot => spot / Stage.PixelsPerUnit)] : [default],
        });
        return thing;
    }

    internal static PlacingBoard PlacingBoard(SceneObject tiles, SceneObject places, float placeStep)
    {
        var board = new PlacingBoard
        {
            _tiles = [.. tiles.Children.Select(tile => tile.Get<DragTile>()!)], _placeStep = placeStep / Stage.PixelsPerUnit,
            _places = [.. places.Children.Select(place => place.Get<TilePlace>()!)],
        };
        board._tileStep = Dragging.SizeOf(tiles.Children[0]).X + BetweenTiles / Stage.PixelsPerUnit;
        _ = new SceneObject("Board") { board, places, tiles };
        return board;
    }
}
