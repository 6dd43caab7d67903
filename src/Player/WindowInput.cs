using System.Numerics;
using System.Runtime.InteropServices;
using NV.Engine;
using SDL;
using static SDL.SDL3;
using static SDL.SDL_Scancode;

namespace NV.Player;

/// <summary>Hands what a window reports of mouse, fingers and keys to the engine.</summary>
/// <param name="density">Pixels that are drawn for a unit of the system's.</param>
sealed unsafe class WindowInput(Func<float> density)
{
    static readonly Dictionary<SDL_Scancode, Key> _keys = MapKeys();

    readonly List<SDL_FingerID> _fingers = [];

    public void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            // A pen is told of as a mouse and once more as a finger: what it taps must not be tapped twice.
            case SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_MOTION or SDL_EventType.SDL_EVENT_FINGER_UP
                or SDL_EventType.SDL_EVENT_FINGER_CANCELED when e.tfinger.touchID == SDL_PEN_TOUCHID: break;
            // Where a mouse lies that nobody has moved means nothing: it would mark what the window shows there.
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION when e.motion is { xrel: 0, yrel: 0 }: break;
            // What SDL makes up for programs that know no fingers is left out.
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION
                when e.motion.which != SDL_TOUCH_MOUSEID: PointerInput.ReportMove(Pixels(e.motion.x, e.motion.y)); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP
                when e.button.which != SDL_TOUCH_MOUSEID && Button(e.button.Button) is { } button:
                PointerInput.ReportButton(button, e.button.down, Pixels(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                PointerInput.ReportWheel(e.wheel.direction == SDL_MouseWheelDirection.SDL_MOUSEWHEEL_FLIPPED ? new(-e.wheel.x, -e.wheel.y)
                    : new(e.wheel.x, e.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN: PointerInput.ReportFingerDown(Finger(e.tfinger.fingerID), Place(e.tfinger)); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: PointerInput.ReportFingerMove(Finger(e.tfinger.fingerID), Place(e.tfinger)); break;
            case SDL_EventType.SDL_EVENT_FINGER_UP: PointerInput.ReportFingerUp(Release(e.tfinger.fingerID), Place(e.tfinger)); break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED: PointerInput.ReportFingerLost(Release(e.tfinger.fingerID)); break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE or SDL_EventType.SDL_EVENT_PEN_PROXIMITY_OUT: PointerInput.ReportLeft(); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: PointerInput.ReportFocusLost(); break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP when _keys.TryGetValue(e.key.scancode, out var key):
                PointerInput.ReportKey(key, e.key.down, Modifiers(e.key.mod), e.key.repeat);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: PointerInput.ReportText(Text(e.text.text)); break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING: PointerInput.ReportComposition(Text(e.edit.text)); break;
        }
    }

    /// <summary>Window coordinates count from the top left, in points of which the screen may have more than one pixel.</summary>
    Vector2 Pixels(float x, float y)
    {
        var pixels = density();
        return new(x * pixels, Screen.Height - y * pixels);
    }

    static Vector2 Place(in SDL_TouchFingerEvent finger) => new(finger.x * Screen.Width, (1 - finger.y) * Screen.Height);

    /// <summary>A number for a finger: the lowest that no other one has.</summary>
    int Finger(SDL_FingerID id)
    {
        var index = _fingers.IndexOf(id);
        if (index >= 0) return index;
        index = _fingers.IndexOf(default);
        if (index < 0)
        {
            _fingers.Add(id);
            return _fingers.Count - 1;
        }
        _fingers[index] = id;
        return index;
    }

    int Release(SDL_FingerID id)
    {
        var index = Finger(id);
        _fingers[index] = default;
        return index;
    }

    static string Text(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";

    static int? Button(SDLButton button) => button switch
    {
        SDLButton.SDL_BUTTON_LEFT => PointerEvent.Mouse,
        SDLButton.SDL_BUTTON_RIGHT => PointerEvent.RightButton,
        SDLButton.SDL_BUTTON_MIDDLE => PointerEvent.MiddleButton,
        _ => null,
    };

    static KeyModifiers Modifiers(SDL_Keymod held)
    {
        var modifiers = KeyModifiers.None;
        if ((held & SDL_Keymod.SDL_KMOD_SHIFT) != 0) modifiers |= KeyModifiers.Shift;
        if ((held & SDL_Keymod.SDL_KMOD_CTRL) != 0) modifiers |= KeyModifiers.Control;
        if ((held & SDL_Keymod.SDL_KMOD_ALT) != 0) modifiers |= KeyModifiers.Alt;
        if ((held & SDL_Keymod.SDL_KMOD_GUI) != 0) modifiers |= KeyModifiers.Command;
        if ((held & SDL_Keymod.SDL_KMOD_CAPS) != 0) modifiers |= KeyModifiers.CapsLock;
        return modifiers;
    }

    /// <summary>Pairs the system's keys with the engine's. Most have the same names on both sides, but for their prefix.</summary>
    static Dictionary<SDL_Scancode, Key> MapKeys()
    {
        var keys = new Dictionary<SDL_Scancode, Key>
        {
            [SDL_SCANCODE_GRAVE] = Key.BackQuote, [SDL_SCANCODE_APOSTROPHE] = Key.Quote, [SDL_SCANCODE_LCTRL] = Key.LeftControl,
            [SDL_SCANCODE_RCTRL] = Key.RightControl,
            [SDL_SCANCODE_LSHIFT] = Key.LeftShift, [SDL_SCANCODE_RSHIFT] = Key.RightShift, [SDL_SCANCODE_LALT] = Key.LeftAlt,
            [SDL_SCANCODE_RALT] = Key.RightAlt,
            [SDL_SCANCODE_LGUI] = Key.LeftCommand, [SDL_SCANCODE_RGUI] = Key.RightCommand, [SDL_SCANCODE_LEFT] = Key.LeftArrow,
            [SDL_SCANCODE_RIGHT] = Key.RightArrow,
            [SDL_SCANCODE_UP] = Key.UpArrow, [SDL_SCANCODE_DOWN] = Key.DownArrow,
        };
        foreach (var key in Enum.GetValues<Key>())
        {
            var name = key.ToString().ToUpperInvariant().Replace("ALPHA", "").Replace("KEYPAD", "KP_");
            if (Enum.TryParse<SDL_Scancode>("SDL_SCANCODE_" + name, out var code)) keys.TryAdd(code, key);
        }
        return keys;
    }
}
