namespace NV.Engine;

public sealed class MoveTo : TweenAction
{
    public Var<Vector3> Position = default(Vector3);

    /// <summary>Brings it to where this object is, instead of to <see cref="Position"/>.</summary>
    public Var<SceneObject?>? Place;

    /// <summary>Counts from the parent, not from the middle of the world.</summary>
    public bool IsLocal;

    protected override Tween? Make(SceneObject target) =>
        Place?.Value is { } place ? Tween.Move(target, place.Position, Seconds)
        : IsLocal ? Tween.MoveLocal(target, Position, Seconds) : Tween.Move(target, Position, Seconds);
}

public sealed class ScaleTo : TweenAction
{
    public Var<Vector3> Scale = Vector3.One;
    protected override Tween? Make(SceneObject target) => Tween.Scale(target, Scale, Seconds);
}

public sealed class RotateTo : TweenAction
{
    /// <summary>Degrees below the parent, reached by the shortest way.</summary>
    public Var<Vector3> Angles = default(Vector3);
    protected override Tween? Make(SceneObject target) => Tween.RotateLocal(target, Angles, Seconds);
}

public sealed class FadeTo : TweenAction
{
    public Var<float> Alpha = 0;
    protected override Tween? Make(SceneObject target) => target.GetBelow<Visual>() is { } visual
        ? Tween.Fade(visual, Alpha, Seconds) : null;
}

public sealed class ColorTo : TweenAction
{
    public Var<Color> Color = NV.Engine.Color.White;
    protected override Tween? Make(SceneObject target) => target.GetBelow<Visual>() is { } visual
        ? Tween.Tint(visual, Color, Seconds) : null;
}
