using NV.Input;

namespace NV.Managers;

/// <summary>The keyboard on the screen; there is none yet, so that everything about it is done at once.</summary>
public class KeyboardManager : Component
{
    internal Clickable? _keyboardButton;

    public void CloseKeyboardModule(Action? callback) => Callbacks.Run(callback);
    public void HideKeyboard(Action? callback) => Callbacks.Run(callback);

    public void ResetToDefaultState()
    {
        CloseKeyboardModule(null);
        HideKeyboard(null);
    }
}
