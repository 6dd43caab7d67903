namespace NV.Engine;

public sealed class MoveTo : TweenAction
{
    public Var<Vector3> Position = default(Vector3);

    /// <summary>Counts from the parent, not from the middle of the world.</summary>
    public bool IsLocal;

    protected override Tween? Make(SceneObject target) =>
        IsLocal ? Tween.MoveLocal(target, Position, Seconds) : Tween.Move(target, Position, Seconds);
}

public sealed class ScaleTo : TweenAction
{
    public Var<Vector3> Scale = Vector3.One;
    protected override Tween? Make(SceneObject target) => Tween.Scale(target, Scale, Seconds);
}

public sealed class RotateTo : TweenAction
{
    /// <summary>The angles to turn to, in degrees below the parent, reached by the shortest way.</summary>
    public Var<Vector3> Angles = default(Vector3);
    protected override Tween? Make(SceneObject target) => Tween.RotateLocal(target, Angles, Seconds);
}
