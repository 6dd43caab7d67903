namespace NV.Common;

/// <summary>Turns its object so that it looks at a target.</summary>
public class LookAtTarget : TargetFollower
{
    public void DoRotate()
    {
        if (Target.Live is { } target) Follow(target);
    }

    public void LookAtTargetInstantly()
    {
        if (Target.Live is { } target) Object.Rotation = Towards(target);
    }

    protected override void Follow(SceneObject target) => Object.Rotation = Quaternion.Slerp(Object.Rotation, Towards(target), Part);

    /// <summary>Forward is into the picture; the object's own up stays as near to the world's as that allows.</summary>
    Quaternion Towards(SceneObject target)
    {
        var way = target.Position - Object.Position;
        if (way.LengthSquared() < 1e-10f) return Object.Rotation;
        var forward = Vector3.Normalize(way);
        var right = Vector3.Normalize(Vector3.Cross(MathF.Abs(forward.Y) > 0.99999f ? -Vector3.UnitZ : Vector3.UnitY, forward));
        var up = Vector3.Cross(forward, right);
        return Quaternion.CreateFromRotationMatrix(new(
            right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, forward.X, forward.Y, forward.Z, 0, 0, 0, 0, 1));
    }
}
