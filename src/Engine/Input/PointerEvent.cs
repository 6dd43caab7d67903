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

    /// <summary>How many seconds most taps take at most, also those of small children.</summary>
    public const double QuickTap = 0.6;

    /// <summary>The mouse and made-up pointers are −1, fingers 0 and up.</summary>
    public int Id { get; set; } = Mouse;

    /// <summary>Where the pointer is, in pixels from the bottom left.</summary>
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

    /// <summary>Whether it is held: from the press until it is let go.</summary>
    public bool IsHeld { get; internal set; }

    /// <summary>Whether the finger was there already when another one tapped or dragged something: a hand lies there.</summary>
    public bool IsResting { get; internal set; }

    /// <summary>Whether the pointer was taken away, not let go: what was dragged is not meant for what lies below it.</summary>
    public bool IsLost { get; set; }

    /// <summary>The farthest that it has been from where it was pressed, in pixels of a screen of 1280 × 720.</summary>
    public float Reach { get; internal set; }

    /// <summary>
    /// When somebody pressed at the earliest, as <see cref="Clock.BeganAt"/> counts: nobody can have seen what came onto the screen since.
    /// What is made up is always in time.
    /// </summary>
    internal double PressedAt { get; set; } = double.MaxValue;
    internal double ReleasedAt { get; set; } = double.MaxValue;

    public bool IsQuick => Clock.BeganAt - PressedAt <= QuickTap;

    /// <summary>
    /// Whether it may be meant for something that can be used since then. A quick tap may come a little early; but a finger or button that
    /// is held from before, or a tap on a picture that stood still, was for something else.
    /// </summary>
    public bool IsMeantFor(double since) => PressedAt > since || IsQuick;

    /// <summary>Whether a hand has pressed before that time.</summary>
    public bool IsBefore(double time) => Math.Max(PressedAt, TapsSince) < time;

    /// <summary>
    /// Whether this is one more of many taps without a pause, which began well before that time: nobody can have seen yet what came there
    /// then.
    /// </summary>
    public bool GoesOnSince(double time) => TapsSince < time - QuickTap && PressedAt < time + QuickTap;

    /// <summary>When those taps began. What is made up belongs to none.</summary>
    internal double TapsSince { get; set; } = double.MaxValue;

    /// <summary>
    /// The first of several presses at one place, one right after another; otherwise itself. Small children tap several times, and nobody
    /// can have seen what has come there since.
    /// </summary>
    public PointerEvent First { get => field ?? this; internal set; }

    /// <summary>The one that has clicked something, among the presses of which this is the first.</summary>
    internal PointerEvent? Taken { get; private set; }

    internal bool HasClicked => ReferenceEquals(First.Taken, this);

    /// <summary>Whether another one of the same taps in a row has clicked something, here or there.</summary>
    internal bool IsRepeated => First.Taken is { } taken && !ReferenceEquals(taken, this);

    /// <summary>Whether somebody has acted on it; what lies behind leaves it alone.</summary>
    public bool IsUsed { get; set; }

    public void Use() => IsUsed = true;

    /// <summary>Lets it click something; false if another one of the same taps has done that: they are one.</summary>
    internal bool Take() => ReferenceEquals(First.Taken ??= this, this);
}
