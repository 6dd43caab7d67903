using NV.Input;

namespace NV.Managers;

/// <summary>The parts of the drawn keyboards, which come only when somebody wants to type.</summary>
public class DrawnKeyboards : Component
{
    internal SceneObject _keyboardPanel, _spanishKeyboard, _englishKeyboard;

    /// <summary>The keys that type something.</summary>
    internal Clickable[] _spanishClickables = [], _englishClickables = [];

    /// <summary>The keys with capital letters.</summary>
    internal Clickable[] _capsKeys = [];
    internal Clickable _keyboardButton;

    /// <summary>The keys that bring digits and signs in the place of letters, and take them away again.</summary>
    internal Clickable[] _signKeys = [];

    /// <summary>What stands on the keys then, in their order.</summary>
    internal string _spanishSigns = "", _englishSigns = "";

    /// <summary>The arrow that points to where the keyboard goes.</summary>
    internal SceneObject _arrow;

    // Heights above the lower edge of the window.
    internal float _moduleButtonOpenPosition, _moduleButtonClosedPosition, _keyboardOpenPosition, _keyboardClosedPosition;
}
