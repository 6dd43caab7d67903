namespace NV.Engine;

/// <summary>What can be changed: <c>Tween.Move(card, to, 0.25f).Ease(Ease.OutBack).Then(Settle)</c>.</summary>
public abstract partial class Tween
{
    // Places. An object follows one tween on each axis: a new one, or a grab, ends the old.

    public static Tween Move(SceneObject target, Vector3 to, float seconds = 0) => new MoveTween(target, Space.World, Axis.All, to, seconds)
        .For(target);
    public static Tween Move(SceneObject target, Axis axis, float to, float seconds = 0) =>
        new MoveTween(target, Space.World, axis, new(to), seconds).For(target);
    public static Tween MoveLocal(SceneObject target, Vector3 to, float seconds = 0) => new MoveTween(target, Space.Local, Axis.All, to,
        seconds).For(target);
    public static Tween MoveLocal(SceneObject target, Axis axis, float to, float seconds = 0) =>
        new MoveTween(target, Space.Local, axis, new(to), seconds).For(target);

    /// <summary>Moves an interface element in relation to its anchors.</summary>
    public static Tween MoveAnchored(SceneObject target, Axis axis, float to, float seconds = 0) =>
        new MoveTween(target, Space.Anchored, axis, new(to), seconds).For(target);

    /// <param name="isFacing">Turns the object so that its right side shows where the path leads.</param>
    public static Tween Follow(SceneObject target, MotionPath path, float seconds = 0, bool isFacing = false) =>
        new PathTween(target, path, seconds, isFacing).For(target);

    // Scale and rotation

    public static Tween Scale(SceneObject target, Vector3 to, float seconds = 0) =>
        Value(target, static o => o.LocalScale, static (o, scale) => o.LocalScale = scale, to, seconds);
    public static Tween Scale(SceneObject target, float to, float seconds = 0) => Scale(target, new Vector3(to), seconds);

    public static Tween Scale(SceneObject target, Axis axis, float to, float seconds = 0) => axis switch
    {
        Axis.X => Value(target, static o => o.LocalScale.X, static (o, x) => o.LocalScale = o.LocalScale with { X = x }, to, seconds),
        Axis.Y => Value(target, static o => o.LocalScale.Y, static (o, y) => o.LocalScale = o.LocalScale with { Y = y }, to, seconds),
        _ => Value(target, static o => o.LocalScale.Z, static (o, z) => o.LocalScale = o.LocalScale with { Z = z }, to, seconds),
    };

    /// <summary>Turns to the given degrees in the world by the shortest way.</summary>
    public static Tween Rotate(SceneObject target, Vector3 angles, float seconds = 0) =>
        Value(target, static o => o.Rotation, static (o, rotation) => o.Rotation = rotation, Angles.ToRotation(angles), seconds);

    /// <summary>Turns to the given degrees below its parent by the shortest way.</summary>
    public static Tween RotateLocal(SceneObject target, Vector3 angles, float seconds = 0) =>
        Value(target, static o => o.LocalRotation, static (o, rotation) => o.LocalRotation = rotation, Angles.ToRotation(angles), seconds);

    /// <summary>Turns on by this many degrees, also by more than a full turn.</summary>
    public static Tween Spin(SceneObject target, Vector3 degrees, float seconds = 0) => new SpinTween(target, degrees, seconds).For(target);

    /// <summary>Turns on in the picture plane, counter-clockwise.</summary>
    public static Tween Spin(SceneObject target, float degrees, float seconds = 0) => Spin(target, new Vector3(0, 0, degrees), seconds);

    // Looks

    public static Tween Fade(Visual target, float alpha, float seconds = 0) =>
        Value(target, static v => v.Color.A, static (v, alpha) => v.Color = v.Color.WithAlpha(alpha), alpha, seconds);
    public static Tween Fade(Group target, float alpha, float seconds = 0) =>
        Value(target, static g => g.Alpha, static (g, alpha) => g.Alpha = alpha, alpha, seconds);
    public static Tween Resize(Rectangle target, Vector2 to, float seconds = 0) =>
        Value(target, static r => r.Size, static (r, size) => r.Size = size, to, seconds);
    public static Tween Resize(Camera target, float to, float seconds = 0) =>
        Value(target, static c => c.Size, static (c, size) => c.Size = size, to, seconds);

    // Any value: a whole number, float, vector, colour or rotation

    /// <summary>Changes a value of a target: <c>Tween.Value(source, s => s.Pitch, (s, pitch) => s.Pitch = pitch, 2, 0.5f)</c>.</summary>
    public static Tween Value<TTarget, T>(TTarget target, Func<TTarget, T> get, Action<TTarget, T> set, T to, float seconds = 0)
        where TTarget : EngineObject =>
        new ValueTween<TTarget, T>(target, get, set, to, seconds).For(target);

    /// <summary>
    /// Changes a value that only the caller can reach; it ends with the component whose method <paramref name="set"/> is.
    /// </summary>
    public static Tween Value<T>(Func<T> get, Action<T> set, T to, float seconds = 0)
    {
        var tween = new ValueTween<(Func<T> Get, Action<T> Set),
            T>((get, set), static way => way.Get(), static (way, value) => way.Set(value), to, seconds);
        return set.Target is EngineObject owner ? tween.For(owner) : tween;
    }
}
