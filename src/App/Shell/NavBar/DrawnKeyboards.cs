using NV.Input;

namespace NV.Managers;

/// <summary>The parts of the drawn keyboards, which come only when somebody wants to type.</summary>
public class DrawnKeyboards : Component
{
    internal SceneObject _keyboardPanel, _spanishKeyboard, _englishKeyboard;

    /// <summary>The keys that type something.</summary>
    internal Clickable[] _spanishClickables = [], _englishClickables = [];

    /// <summary>Those for capital letters.</summary>
    internal Clickable[] _capsKeys = [];
    internal Clickable _keyboardButton;

    /// <summary>Points to where the keyboard goes.</summary>
    internal SceneObject _arrow;

    // Heights above the lower edge of the window.
    internal float _moduleButtonOpenPosition, _moduleButtonClosedPosition, _keyboardOpenPosition, _keyboardClosedPosition;
}
