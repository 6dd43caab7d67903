namespace NV.Activities;

/// <summary>Two halves of a thing side by side. They part, and come together again.</summary>
public class Halves : Component
{
    internal SceneObject _left = null!, _right = null!;

    /// <summary>How far the middle of each half is from that of the thing: while it is whole, and in parts.</summary>
    internal float _whole, _parted;

    /// <summary>How far parted halves lean apart, in degrees.</summary>
    internal float _lean;
    internal float _seconds = 0.2f;

    public void Part() => Move(_parted, _lean, _seconds);

    public void Join() => Move(_whole, 0, _seconds);

    /// <summary>Makes the thing whole at once, before a question begins.</summary>
    public void Restore() => Move(_whole, 0, 0);

    void Move(float aside, float lean, float seconds)
    {
        foreach (var (half, side) in (IEnumerable<(SceneObject, int)>)[(_left, -1), (_right, 1)])
        {
            Tween.MoveLocal(half, Axis.X, side * aside, seconds).Ease(Ease.OutSine);
            Tween.RotateLocal(half, new(0, 0, -side * lean), seconds).Ease(Ease.OutSine);
        }
    }
}
