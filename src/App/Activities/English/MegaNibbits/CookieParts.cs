namespace NV.Activities;

/// <summary>
/// A cookie that breaks into the parts of a word: each bite opens it further, and fills somebody's cheeks. Then it closes, and makes room.
/// </summary>
public class CookieParts : ReadParts
{
    const float BiteTime = 0.3f, RestTime = 0.4f, RestScale = 0.75f, Opening = 0.25f;

    /// <summary>How far it is from the middle of a piece to that of the next one while the cookie is whole.</summary>
    const float ToMiddle = 1.52f, Between = 1.5f, ToEnd = 1.45f, EndToEnd = 1.47f;

    /// <summary>Where the cookie is while the child looks for the word.</summary>
    internal Vector3 _restPlace;

    /// <summary>The one who eats; in its state "right" it has a full mouth.</summary>
    internal SceneObject _eater = null!;

    Vector3 _home, _eaterHome;

    /// <summary>The tile of a part. The ends come first among the tiles: further ones are copies of the middle.</summary>
    protected override SceneObject TileOf(int part) => _tiles[part == 0 ? 0 : part == _count - 1 ? 1 : part + 1];

    public override void Clear(int count)
    {
        base.Clear(count);
        Tweens.Stop(Object);
        (Object.LocalPosition, Object.LocalScale) = (_home, new(_size, _size, 1));
        for (var part = 0; part < count; part++) TileOf(part).IsActive = true;
        Open(0, 0);
        _eater.LocalPosition = _eaterHome;
        _eater.Get<Animator>()!.Play("waits");
    }

    public override void Rest()
    {
        const float Away = 8;
        Open(0, RestTime);
        Tween.MoveLocal(Object, _restPlace, RestTime).Ease(Ease.InOutSine);
        Tween.Scale(Object, RestScale * _size, RestTime);
        Tween.MoveLocal(_eater, Axis.X, Away, RestTime).Ease(Ease.InQuad);
    }

    public override void Cheer() => Object.Jump(0.12f);

    protected override void Created()
    {
        base.Created();
        (_home, _eaterHome) = (Object.LocalPosition, _eater.LocalPosition);
    }

    protected override void Bring(SceneObject tile, int part)
    {
        Open(part + 1, BiteTime);
        tile.Jump(0.1f);
        _eater.Get<Animator>()!.Play("right");
    }

    /// <summary>Opens this many of the gaps between the cookie's pieces.</summary>
    void Open(int gaps, float seconds)
    {
        var places = new float[_count];
        for (var part = 1; part < _count; part++)
        {
            var isLast = part == _count - 1;
            places[part] = places[part - 1] + (part <= gaps ? Opening : 0)
                + (part > 1 ? isLast ? ToEnd : Between : isLast ? EndToEnd : ToMiddle);
        }
        for (var part = 0; part < _count; part++) Tween.MoveLocal(TileOf(part), Axis.X, places[part] - places[^1] / 2, seconds);
    }
}
