namespace NV.Engine;

/// <summary>
/// Takes what a window reports of mouse, fingers and keys, and turns it into events at the start of the next frame. Places
/// are pixels from the bottom left.
/// </summary>
public static class PointerInput
{
    enum Kind { Move, Button, Wheel, FingerDown, FingerMove, FingerUp, FingerLost, Left, FocusLost, Key, Text, Composition }

    /// <param name="Id">A button or finger.</param>
    readonly record struct Report(Kind Kind, int Id = 0, Vector2 Place = default, bool IsDown = false, bool IsRepeated = false, Key Key = 0,
        KeyModifiers Modifiers = 0, string Text = "")
    {
        public bool IsPress => Kind == Kind.FingerDown || (Kind == Kind.Button && IsDown);
    }

    sealed class State
    {
        public List<Report> Reports = [], Handled = [];
        public readonly PointerTrack Left = new(PointerEvent.Mouse), Right = new(PointerEvent.RightButton),
            Middle = new(PointerEvent.MiddleButton);
        public readonly List<PointerHit> Hits = [];
        public bool IsInside;
        public Vector2 Place;

        /// <summary>When reports were taken last; and, while new ones are handled, when those before them were.</summary>
        public double? TakenAt, ToldSince;

        public bool IsHeld => Left.IsDown || Right.IsDown || Middle.IsDown;
    }

    static readonly PerRun<State> _state = new(() => new());

    public static void ReportMove(Vector2 place) => Add(new(Kind.Move, Place: place));

    /// <param name="button">One of the constants of <see cref="PointerEvent"/>.</param>
    public static void ReportButton(int button, bool isDown, Vector2 place) => Add(new(Kind.Button, button, place, isDown));

    /// <summary>Takes turns of the wheel: notches to the right and away from the user.</summary>
    public static void ReportWheel(Vector2 amount) => Add(new(Kind.Wheel, Place: amount));

    /// <summary>The mouse has left the window.</summary>
    public static void ReportLeft() => Add(new(Kind.Left));

    public static void ReportFingerDown(int finger, Vector2 place) => Add(new(Kind.FingerDown, finger, place));
    public static void ReportFingerMove(int finger, Vector2 place) => Add(new(Kind.FingerMove, finger, place));
    public static void ReportFingerUp(int finger, Vector2 place) => Add(new(Kind.FingerUp, finger, place));

    /// <summary>The system has taken the finger over.</summary>
    public static void ReportFingerLost(int finger) => Add(new(Kind.FingerLost, finger));

    /// <summary>Tells that another window has the keys now: whatever is held counts as let go.</summary>
    public static void ReportFocusLost() => Add(new(Kind.FocusLost));

    /// <param name="isRepeated">The system repeats a key that is held.</param>
    public static void ReportKey(Key key, bool isDown, KeyModifiers modifiers = KeyModifiers.None, bool isRepeated = false) =>
        Add(new(Kind.Key, IsDown: isDown, IsRepeated: isRepeated, Key: key, Modifiers: modifiers));

    /// <summary>Takes typed text, accents put together; it follows the key that finished it.</summary>
    public static void ReportText(string text) => Add(new(Kind.Text, Text: text));

    /// <summary>What is being put together; empty when that has ended.</summary>
    public static void ReportComposition(string text) => Add(new(Kind.Composition, Text: text));

    /// <summary>
    /// Everything under a point of the screen that has a pointer component, itself or above it, from front to back; what is seen there
    /// comes before what only reaches there.
    /// </summary>
    public static List<PointerHit> HitsAt(Vector2 place)
    {
        var hits = new List<PointerHit>();
        FindHits(place, hits);
        return hits;
    }

    /// <summary>The first thing that a pointer hits at a place.</summary>
    internal static PointerHit HitAt(Vector2 place)
    {
        var hits = _state.Value.Hits;
        FindHits(place, hits);
        return hits.Count > 0 ? hits[0] : new(null, Camera.Main?.ScreenToWorld(place) ?? default, place);
    }

    static void FindHits(Vector2 place, List<PointerHit> hits)
    {
        Display.HitsAt(place, hits);
        hits.RemoveAll(static hit => !TakesPointers(hit));
        if (SeenAmong(hits) is not (> 0 and var seen)) return;
        var hit = hits[seen];
        hits.RemoveAt(seen);
        hits.Insert(0, hit);
    }

    /// <summary>
    /// Areas are larger than what is drawn in them. Where the foremost one only reaches over something else that can be clicked and is seen
    /// there, a finger means that.
    /// </summary>
    static int SeenAmong(List<PointerHit> hits)
    {
        SceneObject? first = null;
        for (var i = 0; i < hits.Count; i++)
        {
            if (ClickedBy(hits[i].Object) is not { } thing) return 0; // it keeps clicks from what lies behind it
            if (ReferenceEquals(thing, first)) continue;
            if (first is null) first = thing;
            else if (first.IsBelow(thing) || thing.IsBelow(first) || Shows(first, hits[0].World) != false) return 0;
            else if (Shows(thing, hits[i].World) == true) return i;
        }
        return 0;
    }

    /// <summary>The object that would get the click, unless something else takes pointers before it.</summary>
    static SceneObject? ClickedBy(SceneObject? hit) =>
        hit?.GetAbove<IPointerHandler>() is Component { Object: var taker } && taker.Get<IPointerClick>() is not null ? taker : null;

    /// <summary>Whether a thing is seen at a place of the world; null for one that is never seen.</summary>
    static bool? Shows(SceneObject thing, Vector3 place)
    {
        bool? shows = null;
        for (var i = 0; i < thing.Components.Count; i++)
            if (thing.Components[i] is Visual { IsWorking: true } visual)
            {
                if (visual.IsSeenAt(place)) return true;
                shows = false;
            }
        for (var i = 0; i < thing.Children.Count; i++)
            if (thing.Children[i] is { IsActive: true } child && Shows(child, place) is { } part)
            {
                if (part) return true;
                shows = false;
            }
        return shows;
    }

    /// <summary>The time since which everything has happened that is told of now.</summary>
    internal static double ToldSince => _state.Value.ToldSince ?? Clock.BeganAt;

    internal static void Dispatch()
    {
        var state = _state.Value;
        Keys.BeginFrame();
        Touches.BeginFrame();
        if (Clock.Slept > 0) return; // whoever wakes the machine may be somebody else: the application sees to that first
        (state.Reports, state.Handled) = (state.Handled, state.Reports);
        state.ToldSince = state.TakenAt;
        var presses = MeantIn(Clock.BeganAt - ToldSince);
        for (var i = 0; i < state.Handled.Count; i++)
        {
            var report = state.Handled[i];
            // a mouse reports more often than anybody looks; but what it draws while it is held needs the whole way
            if (report.Kind == Kind.Move && !state.IsHeld && i + 1 < state.Handled.Count && state.Handled[i + 1].Kind == Kind.Move) continue;
            if (report.IsPress && --presses < 0) continue;
            Callbacks.Call(null, state, report, static (state, report) => Handle(state, report));
        }
        state.Handled.Clear();
        (state.TakenAt, state.ToldSince) = (Clock.BeganAt, null);
        if (state.IsInside) state.Left.Look();
        Keys.Tell();
    }

    /// <summary>
    /// How many of the presses that came within this time mean something. When the picture stands still, a child taps again because nothing
    /// happens; when the machine sleeps, somebody wakes it.
    /// </summary>
    static int MeantIn(double seconds) => seconds <= PointerEvent.QuickTap ? int.MaxValue : seconds < Clock.ShortestSleep ? 1 : 0;

    static void Add(Report report) => _state.Value.Reports.Add(report);

    static bool TakesPointers(PointerHit hit) => hit.Object.Live?.GetAbove<IPointerHandler>() is not null;

    static void Handle(State state, in Report report)
    {
        switch (report.Kind)
        {
            case Kind.Move: Move(state, report.Place); break;
            case Kind.Button: Press(state, report); break;
            case Kind.Wheel:
                Keys.Wheel += report.Place;
                state.Left.Scroll(report.Place);
                break;
            case Kind.Left: Lose(state); break;
            case Kind.FocusLost:
                Lose(state);
                Touches.LoseAll();
                Keys.LoseAll();
                break;
            case Kind.Key: Keys.Take(report.Key, report.IsDown, report.Modifiers, report.IsRepeated); break;
            case Kind.Text: Keys.Take(report.Text); break;
            case Kind.Composition: Focus.Send(new() { Composition = report.Text }); break;
            case Kind.FingerDown:
                if (state.IsInside && !state.IsHeld) Lose(state); // a mouse that lies there unused points at nothing
                Touches.Press(report.Id, report.Place);
                break;
            case Kind.FingerMove: Touches.Move(report.Id, report.Place); break;
            case Kind.FingerUp: Touches.Release(report.Id, report.Place); break;
            case Kind.FingerLost: Touches.Lose(report.Id); break;
        }
    }

    static void Move(State state, Vector2 place)
    {
        (state.IsInside, state.Place) = (true, place);
        state.Left.Move(place);
        if (state.Right.IsDown) state.Right.Move(place);
        if (state.Middle.IsDown) state.Middle.Move(place);
    }

    static void Press(State state, in Report report)
    {
        if (state.Left.Position != report.Place || !state.IsInside) Move(state, report.Place);
        var (track, key) = report.Id switch
        {
            PointerEvent.Mouse => (state.Left, Key.Mouse0),
            PointerEvent.RightButton => (state.Right, Key.Mouse1),
            _ => (state.Middle, Key.Mouse2),
        };
        Keys.Set(key, report.IsDown);
        if (report.IsDown) track.Press(report.Place);
        else track.Release(report.Place);
    }

    /// <summary>Counts all buttons as let go, since nothing will tell when they are.</summary>
    static void Lose(State state)
    {
        state.IsInside = false;
        foreach (var (track, key) in (ReadOnlySpan<(PointerTrack, Key)>)[(state.Left, Key.Mouse0), (state.Right, Key.Mouse1),
            (state.Middle, Key.Mouse2)])
        {
            Keys.Set(key, isDown: false);
            track.Lose();
        }
    }

    /// <summary>Where the mouse or a finger was last.</summary>
    internal static Vector2 Place { get => _state.Value.Place; set => _state.Value.Place = value; }
}
