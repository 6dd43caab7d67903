namespace NV.Input;

/// <summary>
/// The pointer component of everything that a student can touch. It adds the application's rules to what the engine reports: input can be
/// switched off for all, except for things that work during a pause; only one finger counts at a time; clicks on transparent places go to
/// the thing behind; a held press repeats; and everything that was touched is recorded.
/// </summary>
public class Clickable : Component, IPointerClick, IPointerUp, IPointerDown, IPointerEnter, IPointerExit, IDragStart, IDrag, IDragEnd
{
    const float MIN_ALPHA_FOR_CLICK = 0.15f;
    const int NoFinger = -1;

    /// <summary>Pixels of a screen of 1280 × 720.</summary>
    const float LongestRoll = 40;

    /// <summary>Seconds.</summary>
    const float ShortestRest = 0.4f;

    /// <summary>Seconds in which a thing may wake up below a finger that means it; later it is a hand that rests there.</summary>
    const float LongestWait = 1;

    static readonly PerRun<State> _shared = new(() => new());

    internal bool _clickThroughAlpha, _WorksWhenPaused;

    /// <summary>A press counts as a click at once, because the thing moves, and would be elsewhere when a small child lets go.</summary>
    internal bool _answersToPress;

    /// <summary>It is a sheet, or lies behind everything else: a hand that rests there and rolls a little drags nothing.</summary>
    internal bool _isGround;

    /// <summary>Seconds of real time after which a held press counts again, and so on; 0 for never.</summary>
    internal float _repeatDownSignalTime;

    Image? _uiSprite;
    ITakesClicks? _smrtText;
    PointerEvent? _dragging, _answered; // the press that drags it, and the one that has clicked it already
    (PointerEvent Press, double At)? _early; // it couldn't be used yet
    bool _dragBeginFired;
    Timer? _downRepeatTimer;

    /// <summary>What all clickables of a run share.</summary>
    sealed class State
    {
        public bool InputDisabled, ValidClick, HasTouchedScreen;
        public int FingerId = NoFinger;

        /// <summary>The last press that counted, and what it was on.</summary>
        public (Clickable Thing, PointerEvent Press, double At)? Held;

        /// <summary>A press that is no click any more.</summary>
        public PointerEvent? Outdated;
        public double HandsOffUntil;
        public SceneObject? PointerDown, PointerUp, Clicked;
        public Clickable? Unheard;
        public Vector2 ClickedPlace;

        /// <summary>The things under a click that missed the first one, nearest first, which haven't been tried yet.</summary>
        public (PointerEvent Click, List<SceneObject> Targets)? Passing;
    }

    public event EventHandler<PointerEventArgs>? PointerClick, PointerDown, PointerUp, PointerEnter, PointerExit, DragStart, Drag, DragEnd;
    public event EventHandler? OnDisableEvent, OnEnableEvent;

    /// <summary>While it is set, only things that work during a pause react.</summary>
    public static bool InputDisabled { get => _shared.Value.InputDisabled; set => SetInputStatus(value, false); }

    /// <summary>A game time. Until then the scene is still changing, and only the program's own buttons react.</summary>
    internal static double HandsOffUntil { get => _shared.Value.HandsOffUntil; set => _shared.Value.HandsOffUntil = value; }

    /// <summary>True while nothing in an activity reacts.</summary>
    internal static bool AnswersNobody => InputDisabled || Clock.Now < HandsOffUntil;

    public static bool HasTouchedScreen { get => _shared.Value.HasTouchedScreen; set => _shared.Value.HasTouchedScreen = value; }
    public static SceneObject? LastPointerDown => _shared.Value.PointerDown.Live;
    public static SceneObject? LastPointerUp => _shared.Value.PointerUp.Live;
    public static SceneObject? LastClicked => _shared.Value.Clicked.Live;

    /// <summary>The last thing that was clicked, until an action that waits for a click has taken it.</summary>
    internal static Clickable? Unheard { get => _shared.Value.Unheard.Live; set => _shared.Value.Unheard = value; }

    /// <summary>Where the press of the last click began, in pixels.</summary>
    public static Vector2 LastClickedScreenLocation => _shared.Value.ClickedPlace;

    public bool WorksWhenPaused => _WorksWhenPaused;

    /// <summary>It stays switched on or off, whatever others set.</summary>
    internal bool IsKept { get; set; }

    /// <summary>Whether it reacts now. Setting it tells those who show it, also when nothing changed.</summary>
    public bool Enabled
    {
        get => IsOn && (WorksWhenPaused || !InputDisabled) && (Clock.Now >= HandsOffUntil || Object.Scene == Scenes.Lasting);
        set
        {
            if (IsKept) return;
            IsOn = value;
            (value ? OnEnableEvent : OnDisableEvent).RaiseEvent(this, EventArgs.Empty);
        }
    }

    public static void SetInputStatus(bool disable, bool preserveTimeoutTimer)
    {
        var shared = _shared.Value;
        if (disable == shared.InputDisabled || (!disable && GlobalEventManager.Instance is { Departure.HasLeft: true })) return;
        shared.InputDisabled = disable;
        shared.ValidClick = false;
        ResetInstanceID();
        GlobalEventManager.Instance?.InputStateChanged(disable, preserveTimeoutTimer);
    }

    /// <summary>Somebody listens to taps.</summary>
    internal bool IsAwaited => PointerClick != null || PointerDown != null;

    /// <summary>Forgets which finger came first, so that any other one counts.</summary>
    public static void ResetInstanceID() => _shared.Value.FingerId = NoFinger;

    /// <summary>Drops everybody who listens to the pointer.</summary>
    public void Unwire() => PointerClick = PointerDown = PointerUp = PointerEnter = PointerExit = DragStart = Drag = DragEnd = null;

    public void OnPointerDown(PointerEvent? eventData)
    {
        ReplaceRestingFinger(eventData);
        ClaimFinger(eventData);
        if (!IsValidPointerInstance(eventData)) return;
        var shared = _shared.Value;
        if (eventData != null) shared.Held = (this, eventData, Clock.RealNow);
        if (Touches.Count > 0) shared.HasTouchedScreen = true;
        TimerManager.Instance?.RestartTimeoutTimer(false);
        if (_repeatDownSignalTime > 0)
        {
            _downRepeatTimer ??= new(_repeatDownSignalTime);
            _downRepeatTimer.ResetInterval(_repeatDownSignalTime);
        }
        (_dragging, _dragBeginFired) = (null, false);
        _early = Enabled || eventData == null ? null : (eventData, Clock.RealNow);
        if (!Enabled) return;
        shared.PointerDown = Object;
        shared.ValidClick = true;
        Raise(PointerDown, eventData);
        TrackingManager.Instance?.TrackInteractedItem(Object);
        if (!_answersToPress || eventData == null) return;
        OnPointerClick(eventData);
        _answered = eventData;
    }

    /// <summary>Something new begins: a finger that is still down from before hasn't meant it.</summary>
    public static void ForgetPress() => _shared.Value.Outdated = _shared.Value.Held?.Press;

    /// <summary>Down, up and click at once.</summary>
    public void Tap(PointerEvent eventData)
    {
        OnPointerDown(eventData);
        OnPointerUp(eventData);
        OnPointerClick(eventData);
    }

    public void OnPointerUp(PointerEvent? eventData)
    {
        if (!IsValidPointerInstance(eventData)) return;
        TimerManager.Instance?.RestartTimeoutTimer(false);
        StopRepeating();
        if (!Enabled) return;
        _shared.Value.PointerUp = Object;
        Raise(PointerUp, eventData);
    }

    /// <summary>Entering something below the object does not count.</summary>
    public void OnPointerEnter(PointerEvent? eventData)
    {
        if (eventData != null && !ReferenceEquals(eventData.Entered, Object)) return;
        ClaimFinger(eventData);
        if (IsValidPointerInstance(eventData) && Enabled) Raise(PointerEnter, eventData);
    }

    public void OnPointerExit(PointerEvent? eventData)
    {
        if (!IsValidPointerInstance(eventData)) return;
        StopRepeating();
        if (Enabled) Raise(PointerExit, eventData);
    }

    public void OnPointerClick(PointerEvent eventData)
    {
        if (!IsValidPointerInstance(eventData)) return;
        StopRepeating();
        TimerManager.Instance?.RestartTimeoutTimer(false);
        if (ReferenceEquals(_dragging, eventData) || ReferenceEquals(_answered, eventData)
            || ReferenceEquals(_shared.Value.Outdated, eventData)
            || (_early is var (early, at) && ReferenceEquals(early, eventData) && Clock.RealNow > at + LongestWait)) return;
        LogTouch("clicked on", eventData);
        if (!Enabled || !HitSprite(eventData))
        {
            PropegateClick(eventData);
            return;
        }
        if (!Focus.StaysWithText(Object)) Focus.Set(Object, Focus.IsShown);
        eventData.Use();
        var shared = _shared.Value;
        shared.Passing = null;
        shared.Clicked = Object;
        shared.Unheard = this;
        shared.ClickedPlace = eventData.PressPosition;
        ScreenReader.Know(Object);
        TrackingManager.Instance?.TrackChoice(Object);
        Raise(PointerClick, eventData);
    }

    /// <param name="force">Also while it is silenced.</param>
    public void OnBeginDrag(PointerEvent eventData, bool force = false)
    {
        if (!IsValidPointerInstance(eventData)) return;
        StopRepeating();
        TimerManager.Instance?.RestartTimeoutTimer(false);
        if ((!Enabled && !force) || !_shared.Value.ValidClick) return;
        _dragBeginFired = true;
        if (DragStart == null && Drag == null) return;
        LogTouch("began dragging", eventData);
        _dragging = eventData;
        Focus.Set(Object, Focus.IsShown);
        Raise(DragStart, eventData);
    }

    public void OnDrag(PointerEvent eventData, bool force = false)
    {
        if (!IsValidPointerInstance(eventData) || (!force && !(Enabled && _dragBeginFired))) return;
        TimerManager.Instance?.RestartTimeoutTimer(false);
        Raise(Drag, eventData);
    }

    public void OnEndDrag(PointerEvent eventData, bool force = false)
    {
        if (!IsValidPointerInstance(eventData) || (!Enabled && !force) || !_dragBeginFired) return;
        LogTouch("end dragging", eventData);
        TimerManager.Instance?.RestartTimeoutTimer(false);
        Raise(DragEnd, eventData);
    }

    /// <summary>Whether a pointer counts: the left mouse button, a simulated pointer, or the first finger.</summary>
    public static bool IsValidPointerInstance(PointerEvent? eventData) =>
        eventData == null || eventData.Id == PointerEvent.Mouse
            || (eventData.Id >= 0 && (Touches.Count == 0 || eventData.Id == _shared.Value.FingerId));

    /// <summary>Whether a click hits something: a word that can be clicked, or a place that is not transparent.</summary>
    public bool HitSprite(PointerEvent eventData)
    {
        if (_smrtText.Live is { } text)
        {
            text.OnClick(eventData);
            return eventData.IsUsed || ScreenReader.IsActivating;
        }
        return !_clickThroughAlpha || ScreenReader.IsActivating || _uiSprite.Live is not { Picture: { } picture }
            || AlphaAt(picture, eventData.Hit.World) >= MIN_ALPHA_FOR_CLICK;
    }

    /// <summary>Hands a click that missed to the next thing under the pointer.</summary>
    public void PropegateClick(PointerEvent eventData)
    {
        var shared = _shared.Value;
        if (shared.Passing is not { } passing || !ReferenceEquals(passing.Click, eventData))
        {
            var targets = PointerInput.HitsAt(eventData.Position).Select(hit => hit.Object).OfType<SceneObject>()
                .TakeWhile(target => target.GetAbove<IPointerHandler>() is not PointerBlocker)
                .Where(target => target.Get<IPointerClick>() != null);
            shared.Passing = passing = (eventData, [.. targets.Distinct()]);
        }
        passing.Targets.Remove(Object);
        if (passing.Targets.Count == 0)
        {
            shared.Passing = null;
            return;
        }
        var next = passing.Targets[0];
        passing.Targets.RemoveAt(0);
        next.Get<IPointerClick>()?.PointerClick(eventData);
    }

    void IPointerClick.PointerClick(PointerEvent e) => OnPointerClick(e);
    void IPointerUp.PointerUp(PointerEvent e) => OnPointerUp(e);
    void IPointerDown.PointerDown(PointerEvent e) => OnPointerDown(e);
    void IPointerEnter.PointerEnter(PointerEvent e) => OnPointerEnter(e);
    void IPointerExit.PointerExit(PointerEvent e) => OnPointerExit(e);
    void IDragStart.DragStart(PointerEvent e) => OnBeginDrag(e);
    bool IDragStart.IsTapped => PointerClick != null;
    void IDrag.Drag(PointerEvent e) => OnDrag(e);
    void IDragEnd.DragEnd(PointerEvent e) => OnEndDrag(e);

    protected override void Created()
    {
        _uiSprite = Get<Image>();
        _smrtText = Get<ITakesClicks>();
    }

    protected override void Update()
    {
        if (_downRepeatTimer?.Tick(Clock.RealDelta) == true) OnPointerDown(null);
    }

    protected override void LateUpdate()
    {
        var shared = _shared.Value;
        if (shared.FingerId >= 0 && !Touches.Has(shared.FingerId)) ResetInstanceID();
    }

    protected override void SwitchedOff()
    {
        StopRepeating();
        if (Unheard == this) Unheard = null; // it may come back as something else
    }

    protected override void Destroyed()
    {
        Unwire();
        _downRepeatTimer?.Dispose();
    }

    void StopRepeating() => _downRepeatTimer?.Pause();

    void Raise(EventHandler<PointerEventArgs>? handlers, PointerEvent? eventData)
    {
        if (handlers != null) handlers.RaiseEvent(this, new() { EventData = eventData });
    }

    void LogTouch(string what, PointerEvent eventData) =>
        Log.Info($"User {what} {(IsOn ? "" : "DISABLED")} '{Object.Name}' at {eventData.Position}");

    /// <summary>
    /// A hand that rests on the screen must not keep a finger from tapping: unless the first one is dragging something, the next one to
    /// press what reacts counts in its place.
    /// </summary>
    void ReplaceRestingFinger(PointerEvent? eventData)
    {
        var shared = _shared.Value;
        if (eventData is not { Id: >= 0 } || shared.FingerId < 0 || eventData.Id == shared.FingerId || !Touches.Has(shared.FingerId)
            || !Enabled) return;
        if (shared.Held is var (thing, press, at) && press.Id == shared.FingerId && thing.Live != null)
        {
            var isRolling = thing._isGround && Clock.RealNow > at + ShortestRest
                && Vector2.Distance(press.Position, press.PressPosition) < LongestRoll * Screen.Scale;
            if (press.IsDragging && ReferenceEquals(thing._dragging, press) && !isRolling) return;
            press.IsLost = true;
            if (thing != this) thing.OnPointerUp(press); // else it would look pressed for ever
        }
        shared.FingerId = eventData.Id;
    }

    static void ClaimFinger(PointerEvent? eventData)
    {
        if (eventData != null && _shared.Value.FingerId < 0) _shared.Value.FingerId = eventData.Id;
    }

    /// <summary>Beside the picture counts as solid.</summary>
    float AlphaAt(Picture picture, Vector3 world)
    {
        var rectangle = Object.Rectangle!.Rect;
        var local = Object.ToLocal(world);
        var area = picture.Area;
        var x = area.X + (local.X - rectangle.X) / rectangle.Width * area.Width;
        var y = area.Y + (local.Y - rectangle.Y) / rectangle.Height * area.Height;
        return x < area.Left || y < area.Bottom || x >= area.Right || y >= area.Top ? 1 : picture.Texture[(int)x, (int)y].A;
    }
}
