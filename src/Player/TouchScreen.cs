using System.Numerics;
using NV.Engine;
using SDL;
using static SDL.SDL3;
using static SDL.SDL_EventType;

namespace NV.Player;

/// <summary>The fingers and the pen of somebody who plays without a window. They come in as the system tells a window of them.</summary>
sealed class TouchScreen
{
    readonly WindowInput _input = new(static () => 1);
    readonly Dictionary<int, Vector2> _places = [];
    Vector2 _pen;

    /// <summary>Where a finger was last; places are pixels from the bottom left.</summary>
    public Vector2 PlaceOf(int finger) => _places.GetValueOrDefault(finger);

    public void Press(int finger, Vector2 place) => Tell(SDL_EVENT_FINGER_DOWN, finger, place);
    public void Move(int finger, Vector2 place) => Tell(SDL_EVENT_FINGER_MOTION, finger, place);

    /// <summary>Where it is.</summary>
    public void Lift(int finger) => Tell(SDL_EVENT_FINGER_UP, finger, PlaceOf(finger));

    public void PressPen(Vector2 place)
    {
        MovePen(place);
        TellPen(SDL_EVENT_MOUSE_BUTTON_DOWN, SDL_EVENT_FINGER_DOWN, place);
    }

    public void MovePen(Vector2 place) => TellPen(SDL_EVENT_MOUSE_MOTION, SDL_EVENT_FINGER_MOTION, place);
    public void LiftPen() => TellPen(SDL_EVENT_MOUSE_BUTTON_UP, SDL_EVENT_FINGER_UP, _pen);

    void Tell(SDL_EventType what, int finger, Vector2 place)
    {
        _places[finger] = place;
        _input.Take(Touch(what, (SDL_TouchID)1, finger, place));
    }

    /// <summary>As a mouse and once more as a finger.</summary>
    void TellPen(SDL_EventType asMouse, SDL_EventType asFinger, Vector2 place)
    {
        _pen = place;
        var (x, y) = (place.X, Screen.Height - place.Y);
        _input.Take(asMouse == SDL_EVENT_MOUSE_MOTION
            ? new() { motion = new() { type = asMouse, which = SDL_PEN_MOUSEID, x = x, y = y } }
            : new() { button = new() { type = asMouse, which = SDL_PEN_MOUSEID, button = (byte)SDLButton.SDL_BUTTON_LEFT,
                down = asMouse == SDL_EVENT_MOUSE_BUTTON_DOWN, x = x, y = y } });
        _input.Take(Touch(asFinger, SDL_PEN_TOUCHID, 0, place));
    }

    /// <summary>Fingers count from 1 there, and places from the top left, in parts of the screen.</summary>
    static SDL_Event Touch(SDL_EventType what, SDL_TouchID device, int finger, Vector2 place) => new()
    {
        tfinger = new() { type = what, touchID = device, fingerID = (SDL_FingerID)(ulong)(finger + 1), x = place.X / Screen.Width,
            y = 1 - place.Y / Screen.Height },
    };
}
