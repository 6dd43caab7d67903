namespace NV.Engine;

/// <summary>
/// The one made-up pointer: for the auto-player, forced drags and tests. What it meets hears of it inside the call, in the same
/// way and order as of a mouse; scripts that look at <see cref="Pointer"/> or <see cref="Keys"/> don't see it. Places are pixels
/// from the bottom left: <see cref="PlaceOf(SceneObject)"/> finds them.
/// </summary>
public static class SyntheticPointer
{
    static readonly PerRun<PointerTrack> _track = new(() => new(PointerEvent.Mouse) { IsMadeUp = true });

    public static bool IsDown => _track.Value.IsDown;

    public static PointerEvent Press(Vector2 place)
    {
        _track.Value.Press(place);
        return _track.Value.Event;
    }

    public static void Move(Vector2 place) => _track.Value.Move(place);

    /// <summary>Lets go where the pointer is.</summary>
    public static void Release()
    {
        _track.Value.Release(_track.Value.Position);
        _track.Value.Leave();
    }

    /// <summary>Ends a press or a drag without a click.</summary>
    public static void Cancel() => _track.Value.Lose();

    /// <summary>Presses and lets go; the event tells who took it.</summary>
    public static PointerEvent Click(Vector2 place)
    {
        var e = Press(place);
        Release();
        return e;
    }

    public static PointerEvent Click(SceneObject target) => Click(PlaceOf(target));

    /// <summary>
    /// A routine that drags from the start of a path in the world to its end, one step a frame. Stopped, it lets go without a click.
    /// </summary>
    public static IEnumerator<Wait> Drag(MotionPath path, int steps)
    {
        Press(PlaceOf(path.At(0)));
        try
        {
            for (var step = 1; step <= steps; step++)
            {
                yield return Wait.Frame;
                Move(PlaceOf(path.At(step / (float)steps)));
            }
            yield return Wait.Frame; // so that what it was brought to has noticed it
            Release();
        }
        finally { Cancel(); }
    }

    /// <summary>An event as this pointer would send it there, for handlers that are called directly.</summary>
    public static PointerEvent EventAt(Vector2 place)
    {
        var hit = PointerInput.HitAt(place);
        return new() { Position = place, PressPosition = place, Hit = hit, PressHit = hit };
    }

    /// <summary>Where the main camera shows a point of the world.</summary>
    public static Vector2 PlaceOf(Vector3 world) => Camera.Main?.WorldToScreen(world) is { } place ? new(place.X, place.Y) : default;

    /// <summary>Where the middle of an object is seen, also one of an interface over the screen.</summary>
    public static Vector2 PlaceOf(SceneObject target) => Display.PlaceOf(target);
}
