namespace NV.Input;

/// <summary>Something that is played with a pointer, for those who use keys. A frame shows where they are.</summary>
public abstract class KeyboardTarget : Component, IFocusable, IKeyHandler
{
    /// <summary>How many units the frame is away from the thing, and how thick it is.</summary>
    const float Gap = 0.05f, Thickness = 0.035f;

    static readonly Color _color = "#2F6FED";

    RoundedBox? _frame;

    bool IFocusable.CanFocus => IsWorking && CanUse;

    protected abstract bool CanUse { get; }

    /// <summary>Where on the thing the keys are, for those who don't see the frame; empty where they are just at the thing.</summary>
    protected virtual string Spot => "";

    /// <summary>What the frame is around.</summary>
    protected virtual Bounds? Place => Get<Collider>()?.Bounds
        ?? (Object.Rectangle?.WorldCorners() is { } corners ? Bounds.FromCorners(corners[0], corners[2]) : null);

    /// <summary>Where on the thing the keys are.</summary>
    internal Bounds? Area => Place;

    void IFocusable.FocusChanged(bool isFocused)
    {
        if (!isFocused) GiveUp();
    }

    void IFocusable.Activate() => Use();

    void IKeyHandler.KeyPressed(KeyEvent e)
    {
        if (!Focus.IsShown || !IsWorking || !CanUse || e.IsCommand) return;
        if (e.Key is Key.Return or Key.KeypadEnter or Key.Space)
        {
            e.Use();
            Use();
            Tell();
            return;
        }
        var direction = e.Key switch
        {
            Key.LeftArrow => -Vector2.UnitX, Key.RightArrow => Vector2.UnitX, Key.UpArrow => Vector2.UnitY, Key.DownArrow => -Vector2.UnitY,
            _ => default,
        };
        if (direction != default ? !Move(direction) : e.Key != Key.Escape || !GiveUp()) return;
        e.Use();
        Tell();
    }

    void Tell()
    {
        if (ScreenReader.IsActive && Spot is { Length: > 0 } spot) ScreenReader.Say(spot, ScreenReader.ContentLanguage);
    }

    /// <summary>Does what Enter or Space does on it.</summary>
    protected virtual void Use() { }

    /// <summary>Goes where an arrow points; false when that leads to another thing.</summary>
    protected abstract bool Move(Vector2 direction);

    /// <summary>Gives up what was begun; false when there was nothing to give up.</summary>
    protected virtual bool GiveUp() => false;

    /// <summary>Hides the frame while somebody uses a pointer.</summary>
    protected override void LateUpdate()
    {
        var isSeen = Focus.IsShown && Focus.Current == Object;
        if (!isSeen) GiveUp();
        if (!isSeen || !CanUse) _frame.Live?.Object.IsActive = false;
        else if (Dragable.Selected != Object) ShowFrame(); // a dragged thing is smaller for what it meets
    }

    protected override void SwitchedOff()
    {
        GiveUp();
        _frame.Live?.Object.IsActive = false;
    }

    /// <summary>Presses on it; false when something else lies over it or is being dragged.</summary>
    protected bool Take()
    {
        if (SyntheticPointer.IsDown) return false;
        var isHit = SyntheticPointer.Press(SyntheticPointer.PlaceOf(Object)).Hit.Object?.IsBelow(Object) == true;
        if (!isHit) SyntheticPointer.Cancel();
        Focus.Set(Object); // a pointer hides it
        return isHit;
    }

    void ShowFrame()
    {
        if (Place is not { } place) return;
        var unit = Object.Rectangle == null ? 1 : 1 / Object.Scale.X;
        if (_frame == null)
        {
            _frame = new() { Color = _color, Edge = Thickness * unit, Order = 8 };
            Object.Add(new SceneObject("KeyFrame") { _frame });
        }
        Vector3 corner = Object.ToLocal(place.Min), other = Object.ToLocal(place.Max);
        _frame.Area = Rect.FromEdges(corner.X, corner.Y, other.X, other.Y).Grow(Gap * unit);
        _frame.Radius = 3 * Gap * unit;
        _frame.Object.IsActive = true;
    }
}
