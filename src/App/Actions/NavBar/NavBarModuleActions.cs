/*
 * Moves the rating and keyboard parts of the navigation bar through their managers, and handles
 * the keyboard's capitals and open state. The moving actions only supply Move: the base class
 * finishes at once without a bar or when Wait is false, and otherwise when the manager calls
 * moved. ModuleAction means the one in NV.Actions.NavBar; importing NV.Actions.Modules here as
 * well would make the name ambiguous.
 */
using NV.Actions.NavBar;

public class OpenStudentRatingModule : ModuleAction
{
    protected override void Move(NavBarManager bar, Action moved) => bar.StudentRatingManager.OpenStudentRatingModule(moved);
}

public class CloseStudentRatingModule : ModuleAction
{
    protected override void Move(NavBarManager bar, Action moved) => bar.StudentRatingManager.CloseStudentRatingModule(moved);
}

/// <summary>Brings the button that brings the keyboard.</summary>
public class OpenKeyboardModule : ModuleAction
{
    protected override void Move(NavBarManager bar, Action moved)
    {
        // Enabled before the movement starts, so the button is already on when moved is called.
        bar.KeyboardManager.KeyboardButton.Enabled = true;
        bar.KeyboardManager.OpenKeyboardModule(moved);
    }
}

public class CloseKeyboardModule : ModuleAction
{
    protected override void Move(NavBarManager bar, Action moved) => bar.KeyboardManager.CloseKeyboardModule(moved);
}

/// <summary>Brings the keyboard itself.</summary>
public class DisplayKeyboard : ModuleAction
{
    public Var<KeyboardManager.KeyboardType> KeyboardType = KeyboardManager.KeyboardType.Spanish;

    protected override void Move(NavBarManager bar, Action moved) => bar.KeyboardManager.DisplayKeyboard(KeyboardType.Value, moved);
}

public class HideKeyboard : ModuleAction
{
    protected override void Move(NavBarManager bar, Action moved) => bar.KeyboardManager.HideKeyboard(moved);
}

/// <summary>Changes between capital and small letters on the drawn keyboard.</summary>
public class TurnCapsOnOrOff : OneShotAction
{
    public Var<bool> activate = false;

    protected override void Act() => NavBarManager.Instance?.KeyboardManager.ToggleCaps(activate);
}

public class IsKeyboardOpen : OneShotAction
{
    [Output] public Var<bool>? KeyboardOpen;

    /// <summary>
    /// Without a bar the pattern fails and false is stored, so no answer from an earlier run
    /// lingers.
    /// </summary>
    protected override void Act() => KeyboardOpen?.Value = NavBarManager.Instance is { KeyboardManager.KeyboardOpen: true };
}
