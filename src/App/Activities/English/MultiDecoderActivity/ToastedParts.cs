namespace NV.Activities;

/// <summary>The parts of a word on slices of bread, each of which jumps up out of its toaster.</summary>
public class ToastedParts : ReadParts
{
    const float JumpTime = 0.35f, Depth = 1.1f;

    internal SceneObject _toaster = null!;

    /// <summary>How far it is from the middle of a slice to that of the next.</summary>
    internal float _step;

    public override void Cheer()
    {
        foreach (var slice in _tiles[.._count]) slice.Jump(0.15f);
    }

    protected override void Bring(SceneObject tile, int part)
    {
        tile.LocalScale = new(_size, _size, 1);
        tile.LocalPosition = new((part - (_count - 1) / 2f) * _step * _size, -Depth, tile.LocalPosition.Z);
        Tween.MoveLocal(tile, Axis.Y, 0, JumpTime).Ease(Ease.OutBack);
        _toaster.Shake();
    }
}
