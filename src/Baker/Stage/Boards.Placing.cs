namespace NV.Baker;

// Questions that are answered by dragging words to where they belong. What is dropped wrong goes back.
public static partial class Boards
{
    /// <summary>Between tiles, and between places.</summary>
    const float BetweenTiles = 20;

    /// <summary>Tiles below a row of gaps, for the parts of a whole: letters, syllables, words. Dealt by "DealInOrder".</summary>
    /// <param name="most">Tiles at once.</param>
    public static PlacingBoard Gaps(int most = 6)
    {
        var width = WidthOfTiles(most, 178);
        var row = Stage.Group("Places", Enumerable.Range(0, most).Select(_ => Place(Dragging.EmptyGap(width, 84), width, 84))).At(640, 306);
        var board = PlacingBoard(Tiles(most, width, 84), row, width + BetweenTiles);
        PutUnder(board, Paper.Card(most * (width + BetweenTiles) + 48, 164).At(640, 306));
        return board;
    }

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

    /// <summary>Tiles below named baskets for several of them. Dealt by "DealGroups".</summary>
    /// <param name="tileHeight">Of tiles that are wide enough for two lines.</param>
    public static PlacingBoard Baskets(int most, int mostGroups = 2, float tileWidth = 178, float tileHeight = 62)
    {
        const float Height = 290, Top = 81;
        float width = WidthOfTiles(mostGroups, 480), tile = Math.Min(WidthOfTiles(most, tileWidth), (width - 48) / 2);
        var baskets = Stage.Group("Places", Enumerable.Range(0, mostGroups).Select(_ =>
        {
            var name = Texts.Fitting(42, width - 48);
            var basket = Paper.Card(width, Height, 32, Stage.Group("Name", Paper.Panel(width - 24, 60, 20, Colors.LeafTint), name)
                .Beside(0, 42 - Height / 2));
            return Place(basket, width, Height, new() { _word = name.Get<Label>()! }, [.. Enumerable.Range(0, most)
                .Select(i => new Vector2((i % 2 - 0.5f) * (tile + 12), (Height - tileHeight) / 2 - Top - i / 2 * (tileHeight + 12)))]);
        })).At(640, 332);
        return PlacingBoard(Tiles(most, tile, tileHeight, hasLines: tileHeight > 62), baskets, width + BetweenTiles);
    }

    /// <summary>Tiles below a sentence with gaps, which is heard once it is whole. Dealt by "DealGaps".</summary>
    /// <param name="most">Words at once.</param>
    public static PlacingBoard GappedSentence(int most = 4, int mostGaps = 2)
    {
        const float Width = 178, Height = 70;
        var text = Texts.Of("", 45, width: 880, alignment: TextAlignment.Left).Named("Sentence");
        text.Get<Label>()!.LineSpacing = 1.5f;
        var gaps = Stage.Group("Places", Enumerable.Range(0, mostGaps).Select(_ => Place(Dragging.EmptyGap(Width, Height), Width, Height)))
            .At(640, 306);
        var board = PlacingBoard(Tiles(most, Width, Height), gaps, 0);
        var paper = Paper.Card(944, 236, 36, text).At(640, 306);
        PutUnder(board, paper);
        (board._sentence, board._whole) = (text.Get<Label>(), new() { _word = new("") });
        paper.Add(new("Whole") { board._whole, board._whole._word });
        board._whole._word.IsOn = false;
        return board;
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

    static void PutUnder(PlacingBoard board, SceneObject paper)
    {
        board.Object.AddBehind(paper);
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
