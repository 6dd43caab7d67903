namespace NV.Engine;

/// <summary>The end of the track at which the highest value lies.</summary>
public enum TrackDirection { Right, Left, Up, Down }

/// <summary>A control whose handle runs along a track: the rectangle that holds the handle.</summary>
public abstract class TrackControl : Control, IDragStart, IDrag
{
    internal TrackDirection _direction;
    internal Rectangle? _handle, _fill;

    float _grip; // from the handle's middle to the pointer that holds it, as a part of the track

    /// <summary>
    /// The pointer let go, or a key moved it: whoever acts on the final value only, such as a sound sample, waits for this.
    /// </summary>
    public event EventHandler? Released;

    public TrackDirection Direction
    {
        get => _direction;
        set
        {
            _direction = value;
            Place();
        }
    }

    public Rectangle? Handle { get => _handle.Live; set => _handle = value; }

    /// <summary>Covers the track up to the value.</summary>
    public Rectangle? Fill { get => _fill.Live; set => _fill = value; }

    public override void PointerDown(PointerEvent e)
    {
        base.PointerDown(e);
        if (!IsUsable || !IsMain(e)) return;
        var (at, middle) = (PointOf(e), MiddleOf(Part));
        _grip = Math.Abs(at - middle) <= HandleLength / 2 ? at - middle : 0;
        Slide(e);
    }

    public override void PointerUp(PointerEvent e)
    {
        base.PointerUp(e);
        if (IsUsable && IsMain(e)) Callbacks.Raise(Released, this, EventArgs.Empty);
    }

    public void DragStart(PointerEvent e) => e.Use();

    public void Drag(PointerEvent e)
    {
        if (!IsUsable || !IsMain(e)) return;
        e.Use();
        Slide(e);
    }

    public override void KeyPressed(KeyEvent e)
    {
        if (!IsUsable || e.IsCommand) return;
        var isUpright = _direction >= TrackDirection.Up;
        var step = e.Key switch
        {
            Key.RightArrow when !isUpright => _direction == TrackDirection.Right ? KeyStep : -KeyStep,
            Key.LeftArrow when !isUpright => _direction == TrackDirection.Right ? -KeyStep : KeyStep,
            Key.UpArrow when isUpright => _direction == TrackDirection.Up ? KeyStep : -KeyStep,
            Key.DownArrow when isUpright => _direction == TrackDirection.Up ? -KeyStep : KeyStep,
            Key.Home => -1,
            Key.End => 1,
            _ => 0,
        };
        if (step == 0) return;
        e.Use();
        Part = Math.Clamp(Part + step, 0, 1);
        Callbacks.Raise(Released, this, EventArgs.Empty);
    }

    protected override void Created() => Place();

    private protected override bool HoldsPointer => true;

    /// <summary>How far along the track it is, from 0 to 1.</summary>
    private protected abstract float Part { get; set; }

    private protected abstract float KeyStep { get; }

    /// <summary>The part of the track that the handle takes up; 0 for one that keeps its own size and stands on the value.</summary>
    private protected virtual float Span => 0;

    /// <summary>Puts handle and filling where they belong.</summary>
    private protected void Place()
    {
        var middle = MiddleOf(Part);
        if (Handle is { } handle)
        {
            SetAnchors(handle, middle - Span / 2, middle + Span / 2);
            if (Span > 0) ClearSize(handle);
        }
        if (Fill is { } fill)
        {
            SetAnchors(fill, 0, middle);
            ClearSize(fill);
        }
    }

    int Axis => _direction >= TrackDirection.Up ? 1 : 0;

    bool IsReversed => _direction is TrackDirection.Left or TrackDirection.Down;

    Rectangle? Track => Handle?.Object.Parent?.Rectangle ?? Object.Rectangle;

    float HandleLength => Handle is { } handle && Track is { } track ? handle.Size[Axis] / track.Size[Axis] : 0;

    float MiddleOf(float part) => Span / 2 + part * (1 - Span);

    void Slide(PointerEvent e)
    {
        if (Span < 1) Part = Math.Clamp((PointOf(e) - _grip - Span / 2) / (1 - Span), 0, 1);
    }

    float PointOf(PointerEvent e)
    {
        if (Track is not { } track) return 0;
        var area = track.Rect;
        var part = ((Canvas.ViewOf(track.Object).PointOn(track.Object, e.Position) - new Vector2(area.X, area.Y)) / area.Size)[Axis];
        return IsReversed ? 1 - part : part;
    }

    void SetAnchors(Rectangle part, float from, float to)
    {
        if (IsReversed) (from, to) = (1 - to, 1 - from);
        Vector2 min = part.AnchorMin, max = part.AnchorMax;
        (min[Axis], max[Axis]) = (from, to);
        (part.AnchorMin, part.AnchorMax) = (min, max);
    }

    void ClearSize(Rectangle part)
    {
        Vector2 size = part.SizeDelta, place = part.AnchoredPosition;
        (size[Axis], place[Axis]) = (0, 0);
        (part.SizeDelta, part.AnchoredPosition) = (size, place);
    }
}
