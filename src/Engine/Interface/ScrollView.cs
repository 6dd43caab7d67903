namespace NV.Engine;

/// <summary>
/// Shows a part of something larger: its content, a rectangle held by the viewport, which usually has a <see cref="Clip"/>.
/// Positions run from 0 to 1, the vertical one from the bottom up: 1 shows the top.
/// </summary>
public class ScrollView : LayoutPart, IKeyHandler, IPointerScroll, IPointerDown, IDragStart, IDrag, IDragEnd
{
    /// <summary>How much of the speed is left after a second to a content that was let go.</summary>
    const float Slowing = 0.01f;
    const float SlowestSpeed = 20, LongestPause = 0.1f;

    /// <summary>In interface units a second: whoever stops a content that is faster means no single thing in it.</summary>
    const float FastSpeed = 120;

    /// <summary>How many interface units a notch of the wheel scrolls.</summary>
    const float WheelStep = 60;

    internal Rectangle? _content, _viewport;
    internal ScrollBar? _horizontalBar, _verticalBar;
    internal bool _scrollsX, _scrollsY = true, _hidesBars;

    /// <summary>What is revealed keeps this distance from the upper and the lower end, where there is room for it.</summary>
    internal float _edge;

    Vector2 _position = new(0, 1), _speed, _held, _pulled;
    double _heldAt;
    bool _isTelling;

    /// <summary>The pointer that pulls the content; other fingers only lie there.</summary>
    int? _holder;
    Tween? _tween;

    /// <summary>When somebody has last scrolled it, by hand or with keys.</summary>
    internal double PulledAt { get; private set; } = double.NegativeInfinity;

    /// <summary>Raised when the position is another one now.</summary>
    public event EventHandler<Vector2>? Changed;

    public Rectangle? Content { get => _content.Live; set => _content = value; }

    /// <summary>What the content is seen through; the rectangle that holds it if nothing else is said.</summary>
    public Rectangle? Viewport { get => _viewport.Live ?? Content?.Object.Parent?.Rectangle; set => _viewport = value; }

    public ScrollBar? HorizontalBar { get => _horizontalBar.Live; set => SetBar(ref _horizontalBar, value); }
    public ScrollBar? VerticalBar { get => _verticalBar.Live; set => SetBar(ref _verticalBar, value); }

    public bool ScrollsX { get => _scrollsX; set => _scrollsX = value; }
    public bool ScrollsY { get => _scrollsY; set => _scrollsY = value; }

    /// <summary>Whether bars are there only while there is something to scroll.</summary>
    public bool HidesBars { get => _hidesBars; set => _hidesBars = value; }

    public Vector2 NormalizedPosition
    {
        get => new(HorizontalPosition, VerticalPosition);
        set
        {
            SetPosition(0, value.X);
            SetPosition(1, value.Y);
            Tell();
        }
    }

    /// <summary>How far it is scrolled to the right: 0 at the left, 1 at the right.</summary>
    public float HorizontalPosition
    {
        get => PositionOf(0);
        set
        {
            SetPosition(0, value);
            Tell();
        }
    }

    /// <summary>How far up it is scrolled: 1 at the top, 0 at the bottom.</summary>
    public float VerticalPosition
    {
        get => PositionOf(1);
        set
        {
            SetPosition(1, value);
            Tell();
        }
    }

    /// <summary>Brings something in the content to the middle, as far as that goes.</summary>
    public void ScrollTo(Rectangle target, float seconds = 0)
    {
        if (Content is null || Viewport is not { } view) return;
        Go(view.Rect.Center - PlaceOf(target, view).Center, seconds);
    }

    /// <param name="place">In the world.</param>
    public void ScrollTo(Vector3 place, float seconds)
    {
        if (Viewport is not { } view) return;
        var now = view.Object.ToLocal(place);
        Go(view.Rect.Center - new Vector2(now.X, now.Y), seconds);
    }

    /// <summary>Scrolls no further than needed to show something in the content as a whole.</summary>
    public void Reveal(Rectangle target, float seconds = 0.2f)
    {
        if (Content is not { } content || Viewport is not { } view || !target.Object.IsBelow(content.Object)) return;
        Rect room = view.Rect, place = PlaceOf(target, view);
        var free = Math.Clamp((room.Height - place.Height) / 2, 0, _edge);
        room = Rect.FromEdges(room.Left, room.Bottom + free, room.Right, room.Top - free);
        Go(new(Way(place.Left, place.Right, room.Left, room.Right), Way(place.Bottom, place.Top, room.Bottom, room.Top)), seconds);
    }

    public virtual void PointerDown(PointerEvent e) => Stop();

    /// <summary>
    /// Stops the content because a finger came down on something in it. True if that is all that the finger can have been meant for.
    /// </summary>
    internal bool Hold()
    {
        var wasFast = _speed.Length() > FastSpeed;
        Stop();
        return wasFast;
    }

    public virtual void PointerScroll(PointerEvent e)
    {
        if (!IsOn || Overflow(_scrollsY ? 1 : 0) <= 0) return;
        e.Use();
        Stop();
        PulledAt = Clock.RealNow;
        MoveBy((_scrollsY ? -e.Scroll : new(e.Scroll.Y - e.Scroll.X, 0)) * WheelStep);
    }

    public virtual void DragStart(PointerEvent e)
    {
        if (!IsOn || e.IsResting || Viewport is not { } view) return;
        e.Use();
        Stop();
        (_holder, _pulled) = (e.Id, default);
        _held = Canvas.ViewOf(view.Object).PointOn(view.Object, e.PressPosition);
        _heldAt = Clock.RealNow;
    }

    public virtual void Drag(PointerEvent e)
    {
        if (_holder != e.Id || Viewport is not { } view) return;
        e.Use();
        var point = Canvas.ViewOf(view.Object).PointOn(view.Object, e.Position);
        _pulled += point - _held;
        PulledAt = Clock.RealNow;
        MoveBy(point - _held);
        _held = point;
    }

    public virtual void DragEnd(PointerEvent e)
    {
        if (_holder != e.Id) return;
        MeasureSpeed();
        _holder = null;
        if (Clock.RealNow - _heldAt > LongestPause) _speed = default; // it had come to rest in the hand
    }

    void IKeyHandler.KeyPressed(KeyEvent e)
    {
        if (!IsOn || Viewport is not { } view || Overflow(1) <= 0) return;
        var way = e.Key switch
        {
            Key.PageDown => view.Size.Y * 0.9f,
            Key.PageUp => view.Size.Y * -0.9f,
            Key.End => float.MaxValue,
            Key.Home => float.MinValue,
            _ => 0,
        };
        if (way == 0) return;
        e.Use();
        Stop();
        PulledAt = Clock.RealNow;
        MoveBy(new(0, Math.Clamp(way, -Overflow(1), Overflow(1))));
    }

    protected override void Created()
    {
        Listen(_horizontalBar);
        Listen(_verticalBar);
    }

    /// <summary>Where the program scrolls to, it still arrives, unless the page closes.</summary>
    protected override void SwitchedOff()
    {
        (_holder, _speed) = (null, default);
        if (!Object.IsActiveInScene) Stop();
    }

    protected override void LateUpdate()
    {
        if (_holder != null) MeasureSpeed();
        if (_holder != null || _speed == default) return;
        MoveBy(_speed * Clock.RealDelta);
        _speed *= MathF.Pow(Slowing, Clock.RealDelta);
        if (_speed.Length() < SlowestSpeed) _speed = default;
    }

    /// <summary>Measures its speed by all that it was pulled in a frame, however often the pointer told of it.</summary>
    void MeasureSpeed()
    {
        if (_pulled == default) return;
        var seconds = Math.Max(Clock.RealDelta, (float)(Clock.RealNow - _heldAt));
        if (seconds > 0) _speed = Vector2.Lerp(_speed, _pulled / seconds, 0.6f);
        (_pulled, _heldAt) = (default, Clock.RealNow);
    }

    /// <summary>Keeps the content within its limits and the bars up to date: the content may have grown or shrunk.</summary>
    internal override void Place(int axis)
    {
        if (axis == 0) return;
        MoveBy(default);
        PlaceBar(HorizontalBar, 0);
        PlaceBar(VerticalBar, 1);
    }

    /// <summary>How much of the content doesn't fit.</summary>
    float Overflow(int axis) => Content is { } content && Viewport is { } view ? Math.Max(0, content.Size[axis] - view.Size[axis]) : 0;

    /// <summary>The content's lower left corner, as the viewport sees it.</summary>
    Vector2 Corner(Rectangle content) => new Vector2(content.Object.LocalPosition.X, content.Object.LocalPosition.Y)
        + new Vector2(content.Rect.X, content.Rect.Y);

    float PositionOf(int axis)
    {
        if (Overflow(axis) is var overflow && (overflow <= 0 || Content is not { } content || Viewport is not { } view)) return axis;
        var start = axis == 0 ? view.Rect.Left : view.Rect.Bottom;
        return Math.Clamp((start - Corner(content)[axis]) / overflow, 0, 1);
    }

    void SetPosition(int axis, float position)
    {
        if (Overflow(axis) is not (> 0 and var overflow)) return;
        Stop();
        var way = Vector2.Zero;
        way[axis] = (PositionOf(axis) - Math.Clamp(position, 0, 1)) * overflow;
        Shift(way);
    }

    void Go(Vector2 way, float seconds)
    {
        Stop();
        if (seconds <= 0)
        {
            MoveBy(way);
            return;
        }
        var gone = Vector2.Zero;
        _tween = Tween.Value(() => gone, now =>
        {
            MoveBy(now - gone);
            gone = now;
        }, way, seconds).InRealTime().For(this);
    }

    void Stop()
    {
        _speed = default;
        _tween?.Stop();
        _tween = null;
    }

    void MoveBy(Vector2 way)
    {
        if (!_scrollsX) way.X = 0;
        if (!_scrollsY) way.Y = 0;
        Shift(way);
        Tell();
    }

    /// <summary>Moves the content and keeps it within its limits; one that fits stands at the left and the top.</summary>
    void Shift(Vector2 way)
    {
        if (Content is not { } content || Viewport is not { } view) return;
        Vector2 corner = Corner(content), target = corner + way;
        var room = view.Rect;
        target.X = content.Size.X <= room.Width ? _scrollsX ? room.Left : corner.X
            : Math.Clamp(target.X, room.Right - content.Size.X, room.Left);
        target.Y = content.Size.Y <= room.Height ? _scrollsY ? room.Top - content.Size.Y : corner.Y
            : Math.Clamp(target.Y, room.Top - content.Size.Y, room.Bottom);
        if (Vector2.DistanceSquared(target, corner) > 1e-6f) content.Object.LocalPosition += new Vector3(target - corner, 0);
    }

    void Tell()
    {
        var position = NormalizedPosition;
        if (Vector2.DistanceSquared(position, _position) < 1e-10f) return;
        _position = position;
        _isTelling = true;
        HorizontalBar?.Value = position.X;
        VerticalBar?.Value = position.Y;
        _isTelling = false;
        Callbacks.Raise(Changed, this, position);
    }

    void PlaceBar(ScrollBar? bar, int axis)
    {
        if (bar is null || Content is not { } content || Viewport is not { } view) return;
        bar.HandleSize = content.Size[axis] <= 0 ? 1 : view.Size[axis] / content.Size[axis];
        if (_hidesBars) bar.Object.IsActive = Overflow(axis) > 0.5f;
        _isTelling = true;
        bar.Value = PositionOf(axis);
        _isTelling = false;
    }

    void SetBar(ref ScrollBar? place, ScrollBar? bar)
    {
        place.Live?.Changed -= FollowBar;
        place = bar;
        Listen(bar);
    }

    void Listen(ScrollBar? bar)
    {
        if (bar.Live is not { } live) return;
        live.Changed -= FollowBar;
        live.Changed += FollowBar;
    }

    void FollowBar(object? sender, float value)
    {
        if (_isTelling) return;
        PulledAt = Clock.RealNow;
        SetPosition(ReferenceEquals(sender, _horizontalBar) ? 0 : 1, value);
        Tell();
    }

    static Rect PlaceOf(Rectangle target, Rectangle view)
    {
        var corners = target.WorldCorners();
        Vector3 low = view.Object.ToLocal(corners[0]), high = view.Object.ToLocal(corners[2]);
        return Rect.FromEdges(low.X, low.Y, high.X, high.Y);
    }

    static float Way(float low, float high, float from, float to) => low < from ? Math.Min(from - low, to - high) : high > to
        ? Math.Max(to - high, from - low) : 0;
}
