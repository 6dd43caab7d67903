namespace NV.Engine;

/// <summary>The finger that came last, or the mouse with its left button, for scripts that look instead of listening.</summary>
public static class Pointer
{
    /// <summary>Where it is, or was last: pixels from the bottom left.</summary>
    public static Vector2 Position => PointerInput.Place;

    /// <summary>Whether it is held: a hand that only rests on the screen holds nothing.</summary>
    public static bool IsHeld => Keys.IsHeld(Key.Mouse0) || Touches.AreActing;

    public static bool WentDown => Keys.WentDown(Key.Mouse0) || Touches.HaveBegun;
}
