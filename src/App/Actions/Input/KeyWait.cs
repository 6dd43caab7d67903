using NV.Input;
using NVEAutomation;

namespace NV.Actions.Input;

/// <summary>Waits for a key of the real keyboard, or for one that a script presses.</summary>
public abstract class KeyWait : WaitingAction
{
    string _expected = "";

    /// <summary>What the auto-player types; it may be nothing.</summary>
    protected virtual string Expected => "";

    protected abstract void OnKeyPressed(KeyPressedEventArgs key);

    protected override bool Listen()
    {
        KeyboardInputManager.Instance?.OnKeyPressedEvent += OnKey;
        if ((_expected = Expected) != "") AutomationManager.Instance?.Track(_expected);
        return true;
    }

    protected override void StopListening()
    {
        KeyboardInputManager.Instance?.OnKeyPressedEvent -= OnKey;
        if (_expected != "") AutomationManager.Instance?.Remove(_expected);
    }

    void OnKey(object? sender, KeyPressedEventArgs key) => OnKeyPressed(key);
}
