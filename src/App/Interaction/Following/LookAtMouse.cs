namespace NV.Common;

/// <summary>Moves its object after the pointer, but never far from where it began. It keeps still while the game does.</summary>
public class LookAtMouse : Component
{
    public float Factor = 1, MovementLimit = 10;

    Vector3 _startPosition;

    protected override void Started() => _startPosition = Object.Position;

    protected override void Update()
    {
        if (Clock.Delta <= 0 || Camera.Main is not { } camera) return;
        var pointer = camera.ScreenToWorld(Pointer.Position);
        var way = new Vector2(pointer.X - _startPosition.X, pointer.Y - _startPosition.Y) * Factor;
        if (way.Length() > MovementLimit) way *= MovementLimit / way.Length();
        Object.Position = _startPosition + new Vector3(way, 0);
    }
}
