namespace NV.Input;

/// <summary>
/// The pointer component of everything that a student can touch. It adds the application's rules to what the engine reports: input can be
/// switched off for all, except for things that work during a pause; only one finger counts at a time; clicks on transparent places go to
/// the thing behind; a held press repeats; and everything that was touched is recorded.
/// </summary>
public class Clickable : Component, IPointerClick, IPointerUp, IPointerDown, IPointerEnter, IPointerExit, IDragStart, IDrag, IDragEnd
{
    const float MIN_ALPHA_FOR_CLICK = 0.15f;

    /// <summary>How far a resting hand rolls, in pixels of a screen of 1280 × 720.</summary>
    const float LongestRoll = 40;

    static readonly PerRun<State> _shared = new(() => new());

    internal bool _clickThroughAlpha, _WorksWhenPaused;

    /// <summary>
    /// A press counts as a click at once: of things that move, and would be elsewhere when a small child lets go, and of keys, since
    /// whoever types with two fingers presses the next one before that.
    /// </summary>
    internal bool _answersToPress;

    /// <summary>Whether several taps in a row are several: of keys, and of arrows that go one step further.</summary>
    internal bool _countsEachTap;

    /// <summary>After how many seconds of real time a held press counts again, and so on; 0 for never.</summary>
    internal float _repeatDownSignalTime;

    Image? _uiSprite;
    ITakesClicks? _smrtText;
    PointerEvent? _dragging; // the press that drags it
    readonly HashSet<PointerEvent> _answered = []; // those that have clicked it already: several fingers may
    double _onSince;
    bool _dragBeginFired;
    Timer? _downRepeatTimer;

    /// <summary>What all clickables of a run share.</summary>
    sealed class State
    {
        public bool InputDisabled, ValidClick, HasTouchedScreen;

        /// <summary>The finger that counts, and what it is on.</summary>
        public (PointerEvent Press, Clickable Thing)? Finger;
        public double HandsOffUntil, HandsOnSince, InputSince, SeenSince;
        public SceneObject? PointerDown, PointerUp, Clicked;
        public Clickable? Unheard;
        public Vector2 ClickedPlace;

        /// <summary>The things under a click that missed the first one, nearest first, which haven't been tried yet.</summary>
        public (PointerEvent Click, List<SceneObject> Targets)? Passing;
    }

    public event EventHandler<PointerEventArgs>? PointerClick, PointerDown, PointerUp, PointerEnter, PointerExit, DragStart, Drag, DragEnd;
    public event EventHandler? OnDisableEvent, OnEnableEvent;

    /// <summary>Whether only things that work during a pause react.</summary>
    public static bool InputDisabled { get => _shared.Value.InputDisabled; set => SetInputStatus(value, false); }

    /// <summary>A game time. Until then the scene is still changing, and only the program's own buttons react.</summary>
    internal static double HandsOffUntil
    {
        get => _shared.Value.HandsOffUntil;
        set => (_shared.Value.HandsOffUntil, _shared.Value.HandsOnSince) = (value, Clock.BeganAt);
    }

    /// <summary>When what is there now could first be seen: earlier taps were meant for something else.</summary>
    internal static double SeenSince { get => _shared.Value.SeenSince; set => _shared.Value.SeenSince = value; }

    /// <summary>Whether nothing in an activity reacts now.</summary>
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

    /// <summary>Whether it stays switched on or off, whatever others set.</summary>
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

    /// <summary>Since when it reacts, if it does: what was pressed before that wasn't meant for it.</summary>
    double EnabledSince => Math.Max(_onSince, Math.Max(WorksWhenPaused ? 0 : _shared.Value.InputSince,
        Object.Scene == Scenes.Lasting ? 0 : _shared.Value.HandsOnSince));

    /// <summary>Whether a click is meant for it: whoever taps and taps until the next question is there hasn't answered that.</summary>
    bool IsMeant(PointerEvent click) => click.IsMeantFor(EnabledSince)
        && (Object.Scene == Scenes.Lasting || !(click.GoesOnSince(_shared.Value.HandsOnSince) || click.IsBefore(SeenSince)));

    public static void SetInputStatus(bool disable, bool preserveTimeoutTimer)
    {
        var shared = _shared.Value;
        if (disable == shared.InputDisabled || (!disable && GlobalEventManager.Instance is { Departure.HasLeft: true })) return;
        (shared.InputDisabled, shared.InputSince) = (disable, Clock.BeganAt);
        shared.ValidClick = false;
        ResetInstanceID();
        GlobalEventManager.Instance?.InputStateChanged(disable, preserveTimeoutTimer);
    }

    /// <summary>Whether somebody listens to taps.</summary>
    internal bool IsAwaited => PointerClick != null || PointerDown != null;

    /// <summary>Forgets which finger came first, so that any other one counts.</summary>
    public static void ResetInstanceID() => _shared.Value.Finger = null;

    /// <summary>Drops everybody who listens to the pointer.</summary>
    public void Unwire() => PointerClick = PointerDown = PointerUp = PointerEnter = PointerExit = DragStart = Drag = DragEnd = null;

    public void OnPointerDown(PointerEvent? eventData)
    {
        ClaimFinger(eventData, isActing: true);
        if (!IsValidPointerInstance(eventData)) return;
        var shared = _shared.Value;
        if (Touches.Count > 0) shared.HasTouchedScreen = true;
        TimerManager.Instance?.RestartTimeoutTimer(false);
        if (_repeatDownSignalTime > 0)
        {
            _downRepeatTimer ??= new(_repeatDownSignalTime);
            _downRepeatTimer.ResetInterval(_repeatDownSignalTime);
        }
        (_dragging, _dragBeginFired) = (null, false);
        if (!Enabled) return;
        shared.PointerDown = Object;
        shared.ValidClick = true;
        Raise(PointerDown, eventData);
        TrackingManager.Instance?.TrackInteractedItem(Object);
        if (!_answersToPress || eventData == null) return;
        OnPointerClick(eventData);
        _answered.RemoveWhere(static press => !press.IsHeld);
        _answered.Add(eventData);
    }

    /// <summary>Presses it, lets it go and clicks it at once.</summary>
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

    /// <summary>Notes that a pointer enters it. Entering something below the object does not count.</summary>
    public void OnPointerEnter(PointerEvent? eventData)
    {
        if (eventData != null && !ReferenceEquals(eventData.Entered, Object)) return;
        ClaimFinger(eventData, isActing: false);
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
        ClaimFinger(eventData, isActing: true);
        if (!IsValidPointerInstance(eventData)) return;
        StopRepeating();
        TimerManager.Instance?.RestartTimeoutTimer(false);
        if (ReferenceEquals(_dragging, eventData) || _answered.Contains(eventData)
            || (Enabled && (!IsMeant(eventData) || (eventData.IsRepeated && !_countsEachTap)))) return;
        LogTouch("clicked on", eventData);
        if (!Enabled || !HitSprite(eventData))
        {
            PropegateClick(eventData);
            return;
        }
        var shared = _shared.Value;
        if (!Focus.StaysWithText(Object)) Focus.Set(Object, Focus.IsShown);
        eventData.Use();
        eventData.Take();
        shared.Passing = null;
        (shared.Clicked, shared.Unheard) = (Object, this);
        shared.ClickedPlace = eventData.PressPosition;
        ScreenReader.Know(Object);
        TrackingManager.Instance?.TrackChoice(Object);
        Raise(PointerClick, eventData);
    }

    /// <param name="force">Also while it is silenced.</param>
    public void OnBeginDrag(PointerEvent eventData, bool force = false)
    {
        ClaimFinger(eventData, isActing: true);
        if (!IsValidPointerInstance(eventData)) return;
        StopRepeating();
        TimerManager.Instance?.RestartTimeoutTimer(false);
        if ((!Enabled && !force) || !_shared.Value.ValidClick) return;
        _dragBeginFired = true;
        if (DragStart == null && Drag == null) return;
        LogTouch("began dragging", eventData);
        eventData.Use();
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

    /// <summary>Whether a pointer counts: the left mouse button, a simulated pointer, or one of the fingers.</summary>
    public static bool IsValidPointerInstance(PointerEvent? eventData) =>
        eventData == null || eventData.Id == PointerEvent.Mouse
            || (eventData.Id >= 0 && (Touches.Count == 0 || ReferenceEquals(eventData, _shared.Value.Finger?.Press)));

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
    bool IDragStart.IsTapped => PointerClick != null || _smrtText.Live != null;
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

    protected override void SwitchedOn() => _onSince = Clock.BeganAt;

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
    /// One finger counts at a time: the first one, until another one presses, drags or taps something that reacts. That one may have come
    /// just before it; but one that has been there for longer only rests.
    /// </summary>
    void ClaimFinger(PointerEvent? finger, bool isActing)
    {
        var shared = _shared.Value;
        if (finger is not { Id: >= 0, IsResting: false } || ReferenceEquals(finger, shared.Finger?.Press)) return;
        if (shared.Finger is ({ IsHeld: true } last, var thing)
            && (!isActing || !Enabled || last.PressedAt - finger.PressedAt > PointerEvent.QuickTap || thing.Live?.LetGo(last) == false))
            return;
        shared.Finger = (finger, this);
    }

    /// <summary>Lets go of a finger that another one relieves, unless it carries something away.</summary>
    bool LetGo(PointerEvent finger)
    {
        var isDragging = ReferenceEquals(_dragging, finger);
        if (isDragging && (finger.IsQuick || finger.Reach > LongestRoll)) return false;
        finger.IsLost = true;
        OnPointerUp(finger);
        if (isDragging) OnEndDrag(finger);
        finger.IsLost = false;
        return true;
    }

    /// <summary>How solid the picture is at a place; beside it counts as solid.</summary>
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
