namespace NV.Engine;

[Flags]
public enum KeyModifiers { None, Shift = 1, Control = 2, Alt = 4, Command = 8, CapsLock = 16 }

/// <summary>
/// What a keyboard did: a key went down, or text arrived. A key that types something reports both, one after the other;
/// an event made by a script may hold both at once.
/// </summary>
public sealed class KeyEvent(Key key = Key.None, KeyModifiers modifiers = KeyModifiers.None)
{
    public Key Key { get; } = key;
    public KeyModifiers Modifiers { get; } = modifiers;

    /// <summary>What was typed.</summary>
    public string Text { get; init; } = "";

    /// <summary>
    /// What is being put together (an accent and its letter, a sign) and isn't part of the text yet; empty when that ended.
    /// </summary>
    public string? Composition { get; init; }

    /// <summary>Whether somebody has acted on it; nobody else should.</summary>
    public bool IsUsed { get; private set; }

    public bool Shift => (Modifiers & KeyModifiers.Shift) != 0;

    /// <summary>Whether the key stands for a command, such as copying.</summary>
    public bool IsCommand => (Modifiers & (KeyModifiers.Control | KeyModifiers.Command)) != 0 && (Modifiers & KeyModifiers.Alt) == 0;

    public void Use() => IsUsed = true;
}

/// <summary>A component that takes keys while its object has the focus, or one below it that left them alone.</summary>
public interface IKeyHandler
{
    void KeyPressed(KeyEvent e);
}
