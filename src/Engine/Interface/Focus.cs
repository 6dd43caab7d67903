namespace NV.Engine;

/// <summary>The one element that keys go to.</summary>
public static class Focus
{
    /// <summary>Hands a key to the focused element first; what nobody used (<see cref="KeyEvent.IsUsed"/>) is the application's.</summary>
    public static void Send(KeyEvent e) { }
}
