namespace NV.Engine;

/// <summary>Brings an object along a path, from its first point to its last.</summary>
sealed class PathTween(SceneObject target, MotionPath path, float seconds, bool isFacing) : Tween(seconds)
{
    public override Vector3? Destination => path.End;

    private protected override (SceneObject?, Axis) Moves => (target, Axis.All);
    private protected override float Distance => path.Length;

    private protected override void Show(double part)
    {
        var done = Eased(part);
        target.Position = path.At(done);
        if (isFacing) target.Rotation = Angles.ToRotation(new(0, 0, path.AngleAt(done)));
    }
}
