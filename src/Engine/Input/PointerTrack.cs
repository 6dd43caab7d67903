namespace NV.Engine;

/// <summary>One mouse button, finger or made-up pointer: turns its movements into the events of what it meets.</summary>
sealed class PointerTrack(int id)
{
    /// <summary>How far a pressed pointer has to go before it drags, on a screen of 1280 × 720.</summary>
    const float DragStart = 10;

    /// <summary>The same for a finger on something that can also be tapped: that of a small child slips.</summary>
    const float Slip = 24;

    /// <summary>How many seconds a tap takes at most: a small child that presses slowly is faster than a hand that lies there.</summary>
    const double LongestTap = 2.5;

    /// <summary>How many seconds lie between taps in a row, from letting go to the next press: small children press slowly.</summary>
    const double LongestPause = 0.4;

    /// <summary>The last presses of all hands: one may come down to rest between two taps of another.</summary>
    static readonly PerRun<List<PointerEvent>> _lastPresses = new(() => []);

    SceneObject? _clicked, _dragged; // what will get the click and the drag

    /// <summary>When the press was told of: in a slow frame it may have come only just before, and is no long one yet.</summary>
    double _toldAt;

    /// <summary>A new one for each press, so that two clicks can be told apart.</summary>
    public PointerEvent Event { get; private set; } = new() { Id = id };

    public int Id => id;

    /// <summary>Whether no hand moves it: each of its presses is meant for what is there.</summary>
    public bool IsMadeUp { get; init; }
    public bool IsDown => Event.IsHeld;
    public Vector2 Position => Event.Position;

    /// <summary>Whether a finger drags something, or may be about to tap.</summary>
    public bool IsActing => !Event.IsResting && (Event.IsDragging || Clock.BeganAt - _toldAt <= LongestTap);

    /// <summary>Whether it shows where the mouse is: only the left button does.</summary>
    bool Hovers => id is PointerEvent.Mouse or >= 0;

    public void Move(Vector2 position)
    {
        Event.Delta = position - Event.Position;
        Event.Position = position;
        Look();
        if (!IsDown || Event.Delta == default) return;
        Event.Reach = Math.Max(Event.Reach, Vector2.Distance(position, Event.PressPosition) / Screen.Scale);
        if (_dragged is null) return;
        if (!Event.IsDragging)
        {
            var isTapped = !ReferenceEquals(_dragged, Event.Pressed) || _dragged.Get<IDragStart>() is { IsTapped: true };
            var start = id >= 0 && isTapped ? Slip : DragStart;
            if (Event.Reach < start) return;
            Event.IsDragging = true;
            Send<IDragStart>(_dragged, static (handler, e) => handler.DragStart(e));
            if (Event.IsUsed) Touches.LetRest(except: Event);
            if (!ReferenceEquals(_dragged, Event.Pressed)) EndPress(); // a list is pulled, not the button in it
        }
        Send<IDrag>(_dragged, static (handler, e) => handler.Drag(e));
    }

    public void Press(Vector2 position)
    {
        if (IsDown) Release(position);
        var last = Event;
        Event = new() { Id = id, Position = position, Delta = position - last.Position, Entered = last.Entered, PressPosition = position,
            IsHeld = true, PressedAt = PointerInput.ToldSince, ReleasedAt = PointerInput.ToldSince };
        if (!IsMadeUp) Event.First = FirstOf(Event);
        _toldAt = Clock.BeganAt;
        Look();
        Event.PressHit = Event.Hit;
        var hit = Event.Hit.Object;
        _clicked = Find<IPointerClick>(hit);
        _dragged = Find<IDrag>(hit) ?? Find<IDragStart>(hit);
        var pressed = Event.Pressed = Find<IPointerDown>(hit) ?? _clicked;
        if (Find<ScrollView>(hit)?.Get<ScrollView>()?.Hold() == true) _clicked = null;
        Focus.Press(hit);
        Send<IPointerDown>(pressed, static (handler, e) => handler.PointerDown(e));
    }

    public void Release(Vector2 position)
    {
        if (!IsDown) return;
        if (position != Position) Move(position);
        else Look();
        if (!Event.IsDragging && Event.Reach < (id >= 0 ? Slip : DragStart) && IsPressedThingThere())
            (Event.Position, Event.Hit) = (Event.PressPosition, Event.PressHit); // it taps what it came down on
        End(isClick: true);
    }

    /// <summary>Whether somebody has tapped since then or longer, without a pause, and hasn't seen yet what has come up.</summary>
    public static bool IsTappedOnSince(double time) => _lastPresses.Value is [.., var last] && last.TapsSince <= time
        && Clock.BeganAt - last.ReleasedAt < LongestPause;

    /// <summary>Presses an object and lets go, whatever lies before it.</summary>
    public static void Click(SceneObject target)
    {
        var place = Display.PlaceOf(target);
        var hit = new PointerHit(target, target.Position, place);
        var track = new PointerTrack(PointerEvent.Mouse) { Event = new() { Position = place, PressPosition = place, Hit = hit,
            PressHit = hit, Pressed = target } };
        track.Send<IPointerDown>(target, static (handler, e) => handler.PointerDown(e));
        track.Send<IPointerUp>(target, static (handler, e) => handler.PointerUp(e));
        track.Send<IPointerClick>(target, static (handler, e) => handler.PointerClick(e));
    }

    /// <summary>The pointer is gone: nothing is clicked, but presses and drags end.</summary>
    public void Lose()
    {
        Event.IsLost = IsDown;
        End(isClick: false);
        Leave();
    }

    /// <summary>Leaves what lies under it, so that it is over nothing any more.</summary>
    public void Leave()
    {
        Event.Hit = default;
        Enter(null);
    }

    public void Scroll(Vector2 amount)
    {
        Look();
        Event.Scroll = amount;
        for (var target = Find<IPointerScroll>(Event.Hit.Object); target is not null; target = Find<IPointerScroll>(target.Parent))
        {
            Send<IPointerScroll>(target, static (handler, e) => handler.PointerScroll(e));
            if (Event.IsUsed) break; // one that has nothing to scroll leaves it to those around it
        }
        Event.Scroll = default;
    }

    /// <summary>Finds what lies under it now: things move also under a still pointer.</summary>
    public void Look()
    {
        Event.Hit = PointerInput.HitAt(Event.Position);
        if (Hovers) Enter(Find<IPointerEnter>(Event.Hit.Object) ?? Find<IPointerExit>(Event.Hit.Object));
    }

    static PointerEvent FirstOf(PointerEvent press)
    {
        const double Longest = 1.5;
        const float Near = 30;
        var others = _lastPresses.Value;
        others.RemoveAll(other => !other.IsHeld && press.PressedAt - other.ReleasedAt >= LongestPause);
        var before = others.FindLast(other => IsRecent(other) && (IsNear(other) || other.HasClicked));
        var last = before != null && IsNear(before) ? before : null; // whoever has tapped something else comes back on purpose
        others.Add(press);
        press.TapsSince = before?.TapsSince ?? press.PressedAt;
        return last != null && press.PressedAt - (last.First.Taken ?? press).PressedAt < Longest ? last.First : press;

        // a hand that has lain there for longer only rests
        bool IsRecent(PointerEvent other) => !other.IsHeld || press.PressedAt - other.PressedAt < LongestPause;
        bool IsNear(PointerEvent other) => Vector2.Distance(press.PressPosition, other.PressPosition) < Near * Screen.Scale;
    }

    /// <summary>Whether the pressed thing is there: a finger may have slipped off it, but nothing has come before it.</summary>
    bool IsPressedThingThere() => _clicked is { IsDestroyed: false } thing
        && (ReferenceEquals(thing, Find<IPointerClick>(PointerInput.HitAt(Event.PressPosition).Object))
            || ReferenceEquals(thing, Find<IPointerClick>(PointerInput.HitAt(Display.PlaceOf(thing)).Object)));

    void End(bool isClick)
    {
        if (!IsDown) return;
        Event.IsHeld = false;
        Event.ReleasedAt = PointerInput.ToldSince;
        if (isClick && Event is { IsQuick: true, IsResting: false, PressHit.Object: null }) Focus.TapBeside();
        Send<IPointerUp>(Event.Pressed, static (handler, e) => handler.PointerUp(e));
        var hasRested = id >= 0 && (Event.IsResting || Event.ReleasedAt - _toldAt > LongestTap);
        if (isClick && !hasRested && _clicked is not null && ReferenceEquals(_clicked, Find<IPointerClick>(Event.Hit.Object)))
        {
            Send<IPointerClick>(_clicked, static (handler, e) => handler.PointerClick(e));
            if (Event.IsUsed) Touches.LetRest(except: Event);
        }
        if (Event.IsDragging) Send<IDragEnd>(_dragged, static (handler, e) => handler.DragEnd(e));
        Event.IsDragging = false;
        (_clicked, _dragged) = (null, null);
    }

    void EndPress()
    {
        var pressed = Event.Pressed;
        (Event.Pressed, _clicked) = (null, null);
        Send<IPointerUp>(pressed, static (handler, e) => handler.PointerUp(e));
    }

    void Enter(SceneObject? target)
    {
        var last = Event.Entered;
        if (ReferenceEquals(last, target)) return;
        Event.Entered = target;
        Send<IPointerExit>(last, static (handler, e) => handler.PointerExit(e));
        Send<IPointerEnter>(target, static (handler, e) => handler.PointerEnter(e));
    }

    static SceneObject? Find<T>(SceneObject? hit) where T : class
    {
        for (; hit is not null; hit = hit.Parent)
            if (hit.Get<T>() is not null) return hit;
        return null;
    }

    /// <summary>Tells all such components of an object, unless it has gone or been switched off since the pointer met it.</summary>
    void Send<T>(SceneObject? target, Action<T, PointerEvent> call) where T : class
    {
        Event.IsUsed = false;
        if (target is null) return;
        var e = Event;
        for (var i = 0; i < target.Components.Count && target is { IsDestroyed: false, IsActiveInScene: true }; i++)
            if (target.Components[i] is T handler) Callbacks.Call(handler, handler, e, call);
    }
}
