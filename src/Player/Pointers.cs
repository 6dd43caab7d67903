using System.Numerics;
using NV.Engine;
using SDL;
using static SDL.SDL3;
using static SDL.SDL_EventType;

namespace NV.Player;

/// <summary>
/// What somebody who plays without a window holds: fingers, which have numbers from 0, a mouse and a pen. They come in as the system tells
/// a window of them. Places are pixels from the bottom left.
/// </summary>
sealed class Pointers
{
    public const int Mouse = -1, Pen = -2;

    readonly WindowInput _input = new(static () => 1);
    readonly Dictionary<int, Vector2> _places = [];

    /// <summary>Where a pointer was last.</summary>
    public Vector2 PlaceOf(int pointer) => _places.GetValueOrDefault(pointer);

    public void Press(int pointer, Vector2 place)
    {
        if (pointer < 0) TellMouse(SDL_EVENT_MOUSE_MOTION, pointer, place);
        Tell(SDL_EVENT_MOUSE_BUTTON_DOWN, SDL_EVENT_FINGER_DOWN, pointer, place);
    }

    public void Move(int pointer, Vector2 place) => Tell(SDL_EVENT_MOUSE_MOTION, SDL_EVENT_FINGER_MOTION, pointer, place);

    /// <summary>Lifts a finger or a button where it is.</summary>
    public void Lift(int pointer) => Tell(SDL_EVENT_MOUSE_BUTTON_UP, SDL_EVENT_FINGER_UP, pointer, PlaceOf(pointer));

    /// <summary>Loses a finger: the system takes it for something else.</summary>
    public void Lose(int finger) => TellFinger(SDL_EVENT_FINGER_CANCELED, finger, PlaceOf(finger));

    /// <summary>Reports what a pointer does: a pen is told of as a mouse, and once more as a finger.</summary>
    void Tell(SDL_EventType asMouse, SDL_EventType asFinger, int pointer, Vector2 place)
    {
        _places[pointer] = place;
        if (pointer < 0) TellMouse(asMouse, pointer, place);
        if (pointer != Mouse) TellFinger(asFinger, pointer, place);
    }

    void TellMouse(SDL_EventType what, int pointer, Vector2 place)
    {
        var (which, x, y) = (pointer == Pen ? SDL_PEN_MOUSEID : (SDL_MouseID)1, place.X, Screen.Height - place.Y);
        _input.Take(what == SDL_EVENT_MOUSE_MOTION ? new() { motion = new() { type = what, which = which, x = x, y = y, xrel = 1 } }
            : new() { button = new() { type = what, which = which, button = (byte)SDLButton.SDL_BUTTON_LEFT,
                down = what == SDL_EVENT_MOUSE_BUTTON_DOWN, x = x, y = y } });
    }

    /// <summary>The system has no finger 0, and counts places from the top left, in parts of the screen.</summary>
    void TellFinger(SDL_EventType what, int finger, Vector2 place) => _input.Take(new()
    {
        tfinger = new() { type = what, touchID = finger == Pen ? SDL_PEN_TOUCHID : (SDL_TouchID)1,
            fingerID = (SDL_FingerID)(ulong)(finger == Pen ? 1 : finger + 1), x = place.X / Screen.Width, y = 1 - place.Y / Screen.Height },
    });
}
