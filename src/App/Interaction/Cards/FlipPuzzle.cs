namespace NV.Input;

/// <summary>
/// The pieces of a picture as cards, face down. Two players turn them; a turned card also wins its neighbours from the other player. The
/// scene's machine turns them on the screen, and counts.
/// </summary>
public class FlipPuzzle : SpriteSplitter
{
    /// <summary>The owner's number of the card that nobody can turn; 0 is nobody, other numbers are players.</summary>
    const int Wild = 3;

    const int MostTries = 1002;

    public Picture? CardBackSprite, WildCardSprite;

    /// <summary>How far the cards stand apart.</summary>
    public float Offset = 1;

    /// <summary>Makes the backs larger or smaller than a piece.</summary>
    public float CardScaleNudge = 1;

    int[,] _state = new int[0, 0];

    public void SplitSprite(SceneObject go)
    {
        if (go.Get<Sprite>() is { } sprite) SplitSprite(sprite);
    }

    public override void SplitSprite(Sprite source)
    {
        foreach (var piece in Segments) piece.Live?.Destroy();
        base.SplitSprite(source);
        if (CardBackSprite.Live is not { } back || Segments.Length == 0) return;
        var wild = Segments.GetRandomObject();
        var scale = Segments[0].Get<Sprite>()!.Size / back.Size * CardScaleNudge;
        foreach (var piece in Segments)
        {
            var picture = back;
            if (piece == wild)
            {
                picture = WildCardSprite.Live ?? back;
                piece.Get<Clickable>()!.IsOn = false;
                var (x, y) = PlaceOf(piece);
                SetAt(x, y, Wild);
            }
            var side = new SceneObject("back") { new Sprite(picture) { FlipY = true } };
            piece.Add(side);
            (side.LocalPosition, side.LocalScale) = (new(0, 0, 0.01f), new(scale, 1));
            piece.LocalRotation = Angles.ToRotation(new(-180, 0, 0));
        }
    }

    public void SetAt(int x, int y, int value) => _state[y, x] = value;
    public int GetAt(int x, int y) => _state[y, x];
    public int SpacesOwned(int player) => _state.Cast<int>().Count(owner => owner == player);

    /// <summary>Gives a card to a player, unless it is theirs.</summary>
    /// <param name="initialMove">The player has chosen it: then it must be free.</param>
    /// <returns>The card, if it has to be turned.</returns>
    public SceneObject? FlipSingle(SceneObject card, int player, bool initialMove)
    {
        var (x, y) = PlaceOf(card);
        var owner = GetAt(x, y);
        if (owner == player || (initialMove && owner != 0)) return null;
        SetAt(x, y, player);
        card.Get<Clickable>()!.IsOn = false;
        return card;
    }

    /// <summary>Wins a card from its owner.</summary>
    public SceneObject? FlipAt(int x, int y, int player)
    {
        if (x < 0 || y < 0 || x >= _columns || y >= _rows) return null;
        return GetAt(x, y) == 0 ? null : FlipSingle(_grid[y][x], player, false);
    }

    /// <summary>Wins the cards to the left and right, below and above; where there is nothing to win, it answers none.</summary>
    public SceneObject?[] PropegateFlip(SceneObject card, int player)
    {
        var (x, y) = PlaceOf(card);
        return [FlipAt(x - 1, y, player), FlipAt(x + 1, y, player), FlipAt(x, y - 1, player), FlipAt(x, y + 1, player)];
    }

    /// <summary>Picks any free card, for the computer.</summary>
    public SceneObject AiPick()
    {
        for (var tries = 0; ; tries++)
        {
            var (x, y) = (Chance.Int(0, _columns), Chance.Int(0, _rows));
            if (GetAt(x, y) == 0) return _grid[y][x];
            if (tries < MostTries) continue;
            Log.Warning("No valid move found!");
            return _grid[y][x];
        }
    }

    protected override void OnSegmentCreate(int x, int y, SceneObject go)
    {
        go.Add(new BoxCollider { IsTrigger = true });
        go.Add(new Clickable());
        go.Add(new CorrectAnswer { AdvanceActivity = true });
        go.Add(new NVButton { HoverScale = new(1.05f) });
        go.LocalPosition *= Offset;
        base.OnSegmentCreate(x, y, go);
    }

    protected override void Completed() => _state = new int[_rows, _columns];

    (int X, int Y) PlaceOf(SceneObject card)
    {
        var (y, x) = Math.DivRem(Array.IndexOf(Segments, card), _columns);
        return (x, y);
    }
}
