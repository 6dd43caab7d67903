namespace NV.Engine;

/// <summary>What lies under a pointer.</summary>
/// <param name="Object">The object hit, or none.</param>
/// <param name="World">Where, in the world.</param>
/// <param name="Screen">Where, in pixels from the bottom left.</param>
public readonly record struct PointerHit(SceneObject? Object, Vector3 World, Vector2 Screen);

/// <summary>What a pointer did. One object serves a press, its release and its click.</summary>
public sealed class PointerEvent
{
    public const int Mouse = -1, RightButton = -2, MiddleButton = -3;

    /// <summary>The mouse and made-up pointers are −1, fingers 0 and up.</summary>
    public int Id { get; set; } = Mouse;

    /// <summary>Pixels from the bottom left.</summary>
    public Vector2 Position { get; set; }
    public Vector2 PressPosition { get; set; }
    public Vector2 Delta { get; set; }
    public Vector2 Scroll { get; set; }

    public PointerHit Hit { get; set; }
    public PointerHit PressHit { get; set; }

    /// <summary>The object with a pointer component that the pointer is over, set before enter handlers run.</summary>
    public SceneObject? Entered { get; set; }

    /// <summary>The object that took the press.</summary>
    public SceneObject? Pressed { get; set; }

    public bool IsDragging { get; set; }

    /// <summary>The pointer was taken away, not let go: what was dragged is not meant for what lies below it.</summary>
    public bool IsLost { get; set; }

    /// <summary>Somebody acted on it; what lies behind leaves it alone.</summary>
    public bool IsUsed { get; set; }

    public void Use() => IsUsed = true;
}
