/*
 * Waits for keys in three ways, each calling Report once the right key was heard. DesktopKeyPress
 * and NavigationKeyPress leave subscribing to KeyWait, name a key for the auto-player through
 * Expected and judge each press in OnKeyPressed. DesktopDefinedKeyPress subscribes by itself, as
 * it also needs key releases.
 */
using NV.Actions.Input;
using NV.Input;
using NVEAutomation;

/// <summary>Waits until something is typed.</summary>
public class DesktopKeyPress : KeyWait
{
    public Var<bool> AlphanumericInputOnly = true, PermitSpace = false, PermitBackspace = false, PermitEnter = false;
    [Output] public Var<string>? StoreValue;
    public Var<string> ExpectedCharacter = "";

    /// <summary>Whether only the auto-player needs it: students type otherwise.</summary>
    public Var<bool> IsOnlyForAutomation = false;

    protected override string Expected => ExpectedCharacter.Value;

    /// <summary>
    /// If only the auto-player needs the key and it is off, nothing is subscribed or tracked.
    /// </summary>
    protected override bool Listen() => (!IsOnlyForAutomation.Value || AutomationManager.Instance is { IsOn: true }) && base.Listen();

    protected override void OnKeyPressed(KeyPressedEventArgs key)
    {
        var isPermitted = key.InputString switch { "Backspace" => PermitBackspace.Value, "Return" => PermitEnter.Value, _ => false };
        // The permissions for Backspace and Return matter only while AlphanumericInputOnly is set;
        // without it, any key with a name passes.
        if (key.InputString == "" || (AlphanumericInputOnly.Value && !key.IsAlphanumeric && !isPermitted)) return;
        // Stored before Report, so that whatever follows the report finds the new value.
        StoreValue?.Value = key.InputString == "Space" && PermitSpace.Value ? " " : key.InputString;
        Report();
    }
}

/// <summary>Waits for an arrow key, or the letter that lies where it would.</summary>
public class NavigationKeyPress : KeyWait
{
    public Var<ArrowDirections> DesiredDirection = ArrowDirections.None;
    public Var<bool> DoNotAutomate = false;

    /// <summary>
    /// The auto-player types a single letter, so for All one direction is enough. Other
    /// combinations give an empty string, for which KeyWait tracks nothing.
    /// </summary>
    protected override string Expected => DoNotAutomate.Value ? "" : DesiredDirection.Value switch
    {
        ArrowDirections.Right or ArrowDirections.All => "d",
        ArrowDirections.Up => "w",
        ArrowDirections.Left => "a",
        ArrowDirections.Down => "s",
        _ => "",
    };

    protected override void OnKeyPressed(KeyPressedEventArgs key)
    {
        var direction = key.InputString.ToLowerInvariant() switch
        {
            "d" or "rightarrow" => ArrowDirections.Right,
            "w" or "uparrow" => ArrowDirections.Up,
            "a" or "leftarrow" => ArrowDirections.Left,
            "s" or "downarrow" => ArrowDirections.Down,
            _ => ArrowDirections.None,
        };
        // Compares bits: if Left and Right are both desired, either key will do.
        if ((direction & DesiredDirection.Value) != 0) Report();
    }
}

/// <summary>Waits for one key: until it goes down, up, or both.</summary>
public class DesktopDefinedKeyPress : WaitingAction
{
    public Var<string> Character = "";
    public InputType inputType;

    public enum InputType { KEY_DOWN, KEY_PRESSED, KEY_UP }

    protected override bool Listen()
    {
        // KEY_DOWN reports on the press and KEY_UP on the release, while KEY_PRESSED starts with
        // OnKey and needs both in turn.
        if (inputType == InputType.KEY_UP) KeyboardInputManager.Instance?.OnKeyUpEvent += OnKeyUp;
        else KeyboardInputManager.Instance?.OnKeyPressedEvent += inputType == InputType.KEY_DOWN ? OnKeyPressed : OnKey;
        return true;
    }

    protected override void StopListening()
    {
        // Removes all three handlers, since OnKey may have swapped them meanwhile; removing one
        // that was not added does nothing.
        if (KeyboardInputManager.Instance is not { } keys) return;
        keys.OnKeyPressedEvent -= OnKeyPressed;
        keys.OnKeyPressedEvent -= OnKey;
        keys.OnKeyUpEvent -= OnKeyUp;
    }

    void OnKeyPressed(object? sender, KeyPressedEventArgs key)
    {
        if (IsMeant(key)) Report();
    }

    /// <summary>
    /// First half of KEY_PRESSED: swaps itself for OnKeyUp, so a further press can't add that
    /// handler twice.
    /// </summary>
    void OnKey(object? sender, KeyPressedEventArgs key)
    {
        if (!IsMeant(key)) return;
        KeyboardInputManager.Instance?.OnKeyPressedEvent -= OnKey;
        KeyboardInputManager.Instance?.OnKeyUpEvent += OnKeyUp;
    }

    /// <summary>
    /// Checks the key again, so letting go of another one does not count.
    /// </summary>
    void OnKeyUp(object? sender, KeyPressedEventArgs key) => OnKeyPressed(sender, key);

    bool IsMeant(KeyPressedEventArgs key) => key.InputString.Equals(Character.Value, StringComparison.OrdinalIgnoreCase);
}
