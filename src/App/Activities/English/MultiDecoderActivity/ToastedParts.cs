namespace NV.Activities;

/// <summary>The parts of a word on slices of bread, each of which jumps up out of its toaster.</summary>
public class ToastedParts : PartsRow
{
    const float JumpTime = 0.35f, Depth = 1.1f;

    public override IEnumerator<Wait> Join()
    {
        for (var i = 0; i < _shown; i++) _tiles[i].Jump(0.15f);
        yield return Wait.Seconds(JumpTime);
    }

    protected override void Bring(SceneObject tile, int part)
    {
        var place = PlaceOf(part, _step);
        tile.LocalScale = new(_size, _size, 1);
        tile.LocalPosition = place with { Y = place.Y - Depth };
        Tween.MoveLocal(tile, place, JumpTime).Ease(Ease.OutBack);
        _source.Shake();
    }
}
