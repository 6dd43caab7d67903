namespace NV.Input;

public class TriggerableEventArgs : EventArgs
{
    public required SceneObject OtherGameObject;
}

/// <summary>Tells others what touches its object, for as long as it is on.</summary>
public class Triggerable : Component
{
    public event EventHandler<TriggerableEventArgs>? TriggerEnter2DEvent, TriggerExit2DEvent, TriggerStay2DEvent;

    protected override void TriggerEnter(Collider other) => Raise(TriggerEnter2DEvent, other);
    protected override void TriggerExit(Collider other) => Raise(TriggerExit2DEvent, other);
    protected override void TriggerStay(Collider other) => Raise(TriggerStay2DEvent, other);
    protected override void Destroyed() => TriggerEnter2DEvent = TriggerExit2DEvent = TriggerStay2DEvent = null;

    void Raise(EventHandler<TriggerableEventArgs>? handlers, Collider other)
    {
        if (IsOn && handlers != null) handlers.RaiseEvent(this, new() { OtherGameObject = other.Object });
    }
}
