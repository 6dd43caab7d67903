namespace NV.Common;

/// <summary>Slides its object along a straight line to where that comes nearest to a target.</summary>
public class MoveOnRailTowardsTarget : TargetFollower
{
    public Vector3 RailDirection;

    public void DoMovement()
    {
        if (Target.Live is { } target) Follow(target);
    }

    public void MoveInstantlyTowardsTarget()
    {
        if (Target.Live is { } target) Object.Position += WayTo(target);
    }

    protected override void Follow(SceneObject target) => Object.Position += WayTo(target) * Part;

    Vector3 WayTo(SceneObject target)
    {
        var length = RailDirection.Length();
        if (length <= 1e-5f) return default;
        var direction = RailDirection / length;
        return direction * Vector3.Dot(target.Position - Object.Position, direction);
    }
}
