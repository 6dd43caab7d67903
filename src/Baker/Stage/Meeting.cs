namespace NV.Baker;

/// <summary>How answers come to their place, or something to them.</summary>
public static class Meeting
{
    /// <summary>The things stand in the picture for good, such as the cars of a train: only what is on them changes.</summary>
    public static ChoiceBoard Standing(this ChoiceBoard board)
    {
        board._stands = true;
        return board;
    }

    /// <summary>Lets all answers be said after the question, until the child chooses one: it need not read them.</summary>
    public static ChoiceBoard Spoken(this ChoiceBoard board)
    {
        board._saysAll = true;
        return board;
    }

    /// <summary>Lets the green frame alone show that an answer is right.</summary>
    public static ChoiceBoard WithoutChecks(this ChoiceBoard board)
    {
        foreach (var card in board._cards) card._right.FindBelow("Mark")!.Destroy();
        return board;
    }

    /// <summary>Lets the right answer go to its place, or be dragged there.</summary>
    /// <param name="triesAll">Wrong answers do so, too, and return.</param>
    public static ChoiceBoard GoTo(this ChoiceBoard board, SceneObject place, float seconds = 0.6f, bool triesAll = false)
    {
        board.GoTo([place], seconds)._way!._triesAll = triesAll;
        return board;
    }

    /// <summary>The right answer goes to the next one of several places: what was right stays to be seen there.</summary>
    public static ChoiceBoard GoTo(this ChoiceBoard board, SceneObject[] places, float seconds = 0.6f)
    {
        var isDragged = board._way == null;
        var way = board.Way(seconds);
        way._places = places;
        if (!isDragged) return board; // something else is
        way._zones = [.. places.Select(place => place.Get<DropZone>()!)];
        foreach (var card in board._cards) card.Object.Add(Dragging.Loose());
        return board;
    }

    /// <summary>Something comes to the answer that is chosen, or is dragged there, and goes back if that is wrong.</summary>
    /// <param name="to">Where it comes to lie on an answer; left out, in its middle.</param>
    /// <param name="above">How far above that place, in pixels of the screen.</param>
    public static ChoiceBoard Bring(this ChoiceBoard board, Layer thing, Func<SceneObject>? to = null, float seconds = 0.5f,
        float above = 0)
    {
        var carried = thing.Thing;
        if (carried.Get<Collider>() == null) carried.Add(new BoxCollider());
        carried.Add(Dragging.Loose());
        var way = board.Way(seconds);
        (way._carried, way._above) = (carried, above / Stage.PixelsPerUnit);
        way._zones = [.. board._cards.Select(card =>
        {
            if (to?.Invoke() is not { } place)
            {
                card.Object.Add(new DropZone());
                return card.Object.Get<DropZone>()!;
            }
            card.Object.Add(place);
            Cover(place, card);
            return place.Get<DropZone>()!;
        })];
        return board;
    }

    /// <summary>What is dropped anywhere on an answer or its word has come to the answer, wherever on it that will lie.</summary>
    static void Cover(SceneObject place, ChoiceCard card)
    {
        var (zone, answer, word) = (place.Get<BoxCollider>()!, card.Get<BoxCollider>()!, card._word);
        var line = word.MaxSize * Stage.PixelsPerFontSize / Stage.PixelsPerUnit;
        var all = Rect.FromCenter(zone.Offset, zone.Size)
            .Union(Rect.FromCenter(From(card.Object) + answer.Offset, answer.Size))
            .Union(Rect.FromCenter(From(word.Object), new(word.BoxSize.X, Math.Max(word.BoxSize.Y, line))));
        (zone.Size, zone.Offset) = (all.Size, all.Center);

        Vector2 From(SceneObject thing) => place.ToLocal(thing.Position) is var at ? new(at.X, at.Y) : default;
    }

    /// <summary>
    /// An answer that is dropped on the gap of a sentence has come to its place, too. Where something comes to the answers, nothing can be
    /// dropped on the gap.
    /// </summary>
    internal static void TakeFrom(this ChoiceBoard board, SceneObject gap)
    {
        if (gap.Get<DropZone>() is not { } zone) return;
        if (board._way is not { _carried: null } way) zone.Destroy();
        else if (!way._zones.Contains(zone)) way._zones = [.. way._zones, zone];
    }

    /// <summary>Answers that something moves are chosen by the press: they are elsewhere when a small child lets go.</summary>
    public static ChoiceBoard OnTheMove(this ChoiceBoard board)
    {
        foreach (var card in board._cards) card.Get<Clickable>()!._answersToPress = true;
        return board;
    }

    /// <summary>Lets each answer be dragged to a place of its own.</summary>
    public static PlacingBoard PutInto(this ChoiceBoard answers, params SceneObject[] places) => answers.PutInto(1, places);

    /// <summary>Lets each answer be dragged to a place that holds several. It may show what belongs there.</summary>
    public static PlacingBoard PutInto(this ChoiceBoard answers, int each, params SceneObject[] places)
    {
        foreach (var card in answers._cards) card.ToBeDragged();
        foreach (var place in places)
        {
            place.GetOrAdd<DropZone>();
            place.Add(new CorrectAnswer());
            var width = place.Get<BoxCollider>()!.Size.X / each;
            place.Add(new TilePlace { _heading = place.Get<WordPicture>(),
                _spots = [.. Enumerable.Range(0, each).Select(i => new Vector2((i - (each - 1) / 2f) * width, 0))] });
        }
        var board = new PlacingBoard { _tiles = [.. answers._cards.Select(card => card.Object.Get<DragTile>()!)],
            _places = [.. places.Select(place => place.Get<TilePlace>()!)], _saysAll = answers._saysAll };
        Stage.Group("Board", [.. places, answers.Object]).Add(board);
        answers.Destroy();
        return board;
    }

    /// <summary>Lets each answer come to lie beside its partner, and not on it.</summary>
    /// <param name="right">From the middle of its place, in pixels of the screen.</param>
    public static PlacingBoard Beside(this PlacingBoard board, float right)
    {
        foreach (var place in board._places) place._spots = [.. place._spots.Select(spot => spot + Stage.Units(right, 0))];
        return board;
    }

    static Way Way(this ChoiceBoard board, float seconds)
    {
        if (board._way == null) board.Object.Add(board._way = new() { _seconds = seconds });
        return board._way;
    }

    /// <summary>Places a board on the screen.</summary>
    public static ChoiceBoard At(this ChoiceBoard board, float x, float y)
    {
        board.Object.At(x, y);
        return board;
    }
}
