using NV.Input;
using NV.Network.Cloud.Session;

namespace NV.Managers;

/// <summary>Keys and gestures that work everywhere: for students the way back, for administrators short cuts.</summary>
static class HubKeys
{
    /// <summary>The width of a corner's bands as a part of the screen.</summary>
    const float CornerPercentage = 0.15f;
    const int CornerFingers = 3;

    /// <summary>Does what the keys of a frame ask for; called each frame.</summary>
    public static void Read(GlobalEventManager hub)
    {
        if (IsDeveloperChord || (AreCornersTouched() && NavBarManager.Instance is { _passwordBox.CanOpen: true })) AskForDeveloperMenu();
        if (Keys.AnyWentDown) hub.InvokeInput();
        if (Keys.WentDown(Key.Escape)) hub.InvokeNavigateBack();
        if (!hub.IsAdmin) return;
        if (Keys.WentDown(Key.F2) && SessionData.Instance.Activity != "") hub.ChangeActivity(true);
        if (Keys.WentDown(Key.F6)) NavBarManager.Instance.Live?.DevMenu.SkipActivityClick(hub, new PointerEventArgs());
        if (Keys.WentDown(Key.F7)) TimerManager.Instance.Live?.ForceAllTimeout();
        if (Keys.WentDown(Key.F8)) hub.Interupt();
        if (Keys.WentDown(Key.F9)) TimerManager.Instance.Live?.ForceTimeout();
    }

    static bool IsDeveloperChord => Keys.WentDown(Key.E) && IsEitherHeld(Key.LeftShift, Key.RightShift)
        && (IsEitherHeld(Key.LeftControl, Key.RightControl) || Keys.IsHeld(Key.LeftCommand));

    static bool IsEitherHeld(Key left, Key right) => Keys.IsHeld(left) || Keys.IsHeld(right);

    /// <summary>Whether fingers are in three of the corners, the last of which has just come; a resting hand doesn't count.</summary>
    static bool AreCornersTouched()
    {
        if (Touches.Count < CornerFingers) return false;
        var (corners, hasBegun) = (0, false);
        for (var i = 0; i < Touches.Count; i++)
        {
            var touch = Touches.At(i);
            var (x, y) = (touch.Position.X / Screen.Width, touch.Position.Y / Screen.Height);
            if (IsAtEdge(x) && IsAtEdge(y)) corners |= 1 << ((x > 0.5f ? 1 : 0) + (y > 0.5f ? 2 : 0));
            hasBegun |= touch.Phase == TouchPhase.Began;
        }
        return BitOperations.PopCount((uint)corners) >= CornerFingers && hasBegun;
    }

    static bool IsAtEdge(float place) => place is < CornerPercentage or > 1 - CornerPercentage;

    static void AskForDeveloperMenu()
    {
        if (NavBarManager.Instance is { } bar) bar._passwordBox.DoWhenAuthorized(() => bar.DevMenu.ToggleDevMode());
    }
}
