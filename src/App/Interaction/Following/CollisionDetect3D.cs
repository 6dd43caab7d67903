namespace NV.Common;

public class ColliderEventArgs : EventArgs
{
    public required Collider Other;
}

/// <summary>Passes on the engine's call, whose name <see cref="CollisionDetect3D"/> needs for its event.</summary>
public abstract class ColliderRelay : Component
{
    protected abstract void Entered(Collider other);
    protected override void TriggerEnter(Collider other) => Entered(other);
}

/// <summary>Tells others what has begun to touch its object.</summary>
public class CollisionDetect3D : ColliderRelay
{
    public new event EventHandler<ColliderEventArgs>? TriggerEnter;

    protected override void Entered(Collider other) => TriggerEnter.RaiseEvent(this, new() { Other = other });
}
