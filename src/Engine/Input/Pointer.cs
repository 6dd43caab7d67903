namespace NV.Engine;

/// <summary>The first finger, or else the mouse with its left button, for scripts that look instead of listening.</summary>
public static class Pointer
{
    /// <summary>Pixels from the bottom left.</summary>
    public static Vector2 Position => Touches.Count > 0 ? Touches.At(0).Position : PointerInput.Mouse;

    public static bool IsHeld => Keys.IsHeld(Key.Mouse0) || Touches.Count > 0;

    public static bool WentDown => Keys.WentDown(Key.Mouse0) || (Touches.Count > 0 && Touches.At(0).Phase == TouchPhase.Began);
}
