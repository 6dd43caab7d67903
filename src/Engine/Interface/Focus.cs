namespace NV.Engine;

/// <summary>Something that keys can go to.</summary>
public interface IFocusable
{
    bool CanFocus { get; }

    /// <summary>Lower ones come first; equal ones in the order in which they are read on the screen.</summary>
    int FocusOrder => 0;

    void FocusChanged(bool isFocused);

    /// <summary>Does what Enter or Space does on it.</summary>
    void Activate();
}

/// <summary>
/// The one element that keys go to. Tab and Shift+Tab go through all elements as they are read, arrows to the next one in their
/// direction, Enter and Space use it. Whatever nobody takes, Escape among it, is left to the application.
/// </summary>
public static class Focus
{
    sealed class State
    {
        public SceneObject? Current, Container;
        public bool IsShown;
        public Key? Pressed;
        public Action? Changed;
    }

    readonly record struct Element(SceneObject Object, int Order, Rect Place);

    static readonly PerRun<State> _state = new(() => new());

    /// <summary>The element that has the focus; none when it is gone or switched off.</summary>
    public static SceneObject? Current
    {
        get => _state.Value.Current is { IsDestroyed: false, IsActiveInScene: true } current ? current : null;
        set => Set(value);
    }

    /// <summary>Whether keys were used last, so that people look for the focus; a pointer hides it, but for text fields.</summary>
    public static bool IsShown => _state.Value.IsShown;

    /// <summary>The open dialog: while it is active, only elements below it can be reached by keys.</summary>
    public static SceneObject? Container
    {
        get => _state.Value.Container is { IsDestroyed: false, IsActiveInScene: true } container ? container : null;
        set => _state.Value.Container = value;
    }

    /// <summary>The text field that has the focus; the host then asks the system for text.</summary>
    public static TextField? TextField => Current?.Get<TextField>();

    /// <summary>Raised after the focus has gone elsewhere.</summary>
    public static event Action? Changed
    {
        add => _state.Value.Changed += value;
        remove => _state.Value.Changed -= value;
    }

    public static void Set(SceneObject? target, bool isShown = true)
    {
        var state = _state.Value;
        var last = state.Current;
        (state.Current, state.IsShown) = (target.Live, isShown);
        if (!ReferenceEquals(last, state.Current)) Tell(last, false);
        if (!ReferenceEquals(state.Current, target)) return; // somebody who was told has moved it on
        Tell(target, true);
        if (ReferenceEquals(last, target)) return;
        if (isShown && target?.Rectangle is { } rectangle) target.Parent?.GetAbove<ScrollView>()?.Reveal(rectangle);
        Callbacks.Run(state.Changed);
    }

    public static void Clear() => Set(null, IsShown);

    /// <summary>Goes to the next element, or the one before; from the last to the first.</summary>
    public static void Step(bool isBack = false)
    {
        var elements = Elements();
        if (elements.Count == 0) return;
        var at = elements.FindIndex(element => ReferenceEquals(element.Object, Current));
        at = at < 0 ? isBack ? elements.Count - 1 : 0 : (at + (isBack ? elements.Count - 1 : 1)) % elements.Count;
        Set(elements[at].Object);
    }

    /// <summary>Goes to the nearest element in a direction, if there is one.</summary>
    public static void Move(Vector2 direction)
    {
        if (Current is not { } current) return;
        var from = PlaceOf(current).Center;
        SceneObject? nearest = null;
        var least = float.PositiveInfinity;
        foreach (var element in Elements())
        {
            var way = element.Place.Center - from;
            float along = Vector2.Dot(way, direction), beside = (way - along * direction).Length();
            if (along < 1 || along + 3 * beside >= least || ReferenceEquals(element.Object, current)) continue;
            (nearest, least) = (element.Object, along + 3 * beside);
        }
        if (nearest is not null) Set(nearest);
    }

    /// <summary>The key from which comes whatever happens just now.</summary>
    public static Key? Pressed => _state.Value.Pressed;

    /// <summary>Hands a key to the focused element, then to what lies around it; what nobody used is the application's.</summary>
    public static void Send(KeyEvent e)
    {
        _state.Value.Pressed = e.Key;
        try { Take(e); }
        finally { _state.Value.Pressed = null; }
    }

    static void Take(KeyEvent e)
    {
        for (var target = Current; target is not null && !e.IsUsed; target = target.Parent)
            for (var i = 0; i < target.Components.Count && !e.IsUsed; i++)
                if (target.Components[i] is IKeyHandler handler) Callbacks.Run(handler.KeyPressed, e);
        if (!e.IsUsed && !e.IsCommand) Navigate(e);
    }

    /// <summary>Whether somebody writes, and may go on doing so after a pointer has pressed that.</summary>
    internal static bool StaysWithText(SceneObject? pressed) => TextField != null && pressed?.GetAbove<LeavesTyping>() != null;

    /// <summary>
    /// A pointer went down on something: what lies elsewhere loses the focus. Beside everything it may be a hand that somebody rests while
    /// writing.
    /// </summary>
    internal static void Press(SceneObject? hit)
    {
        if (StaysWithText(hit) || (hit is null && TextField != null)) return;
        for (; hit is not null; hit = hit.Parent)
            if (hit.GetAll<IFocusable>().Any(static focusable => focusable.CanFocus)) break;
        Set(hit, isShown: false);
    }

    /// <summary>A tap beside everything, on the other hand, ends the writing where a device's own keyboard is to go.</summary>
    internal static void TapBeside()
    {
        if (TextField is { HidesKeyboard: false }) Clear();
    }

    /// <summary>Takes the focus away from an element that is being switched off.</summary>
    internal static void Leave(SceneObject target)
    {
        if (ReferenceEquals(_state.Value.Current, target)) Clear();
    }

    static void Navigate(KeyEvent e)
    {
        if (e.Key == Key.Tab)
        {
            var last = Current;
            Step(e.Shift);
            if (!ReferenceEquals(last, Current)) e.Use();
            return;
        }
        // Somebody who plays with the pointer uses these keys for the game.
        if (!IsShown || Current is not { } current) return;
        if (e.Key is Key.Return or Key.KeypadEnter or Key.Space)
        {
            if (current.GetAll<IFocusable>().FirstOrDefault(static focusable => focusable.CanFocus) is not { } focusable) return;
            e.Use();
            Callbacks.Run(focusable.Activate);
            return;
        }
        Vector2 direction = e.Key switch
        {
            Key.LeftArrow => new(-1, 0),
            Key.RightArrow => new(1, 0),
            Key.UpArrow => new(0, 1),
            Key.DownArrow => new(0, -1),
            _ => default,
        };
        if (direction == default) return;
        e.Use();
        Move(direction);
    }

    static void Tell(SceneObject? target, bool isFocused)
    {
        foreach (var focusable in target?.GetAll<IFocusable>() ?? []) Callbacks.Run(focusable.FocusChanged, isFocused);
    }

    /// <summary>The elements that can have the focus, in order. What is still on its way to the screen, or has left it, can't.</summary>
    static List<Element> Elements()
    {
        var elements = new List<Element>();
        var container = Container;
        foreach (var focusable in TreeOrder.Of<IFocusable>())
            if (focusable is Component { IsDestroyed: false, Object: var target } && focusable.CanFocus
                && (container is null || target.IsBelow(container)) && IsInSight(target))
                elements.Add(new(target, focusable.FocusOrder, PlaceOf(target)));

        // What lasts, such as a bar with buttons, comes after the scene; what scrolls stays together, wherever it has been scrolled to.
        return [.. elements.OrderBy(element => element.Order).DistinctBy(element => element.Object)
            .GroupBy(element => (element.Order, !Scenes.Loaded.Contains(element.Object.Scene!))).OrderBy(group => group.Key)
            .SelectMany(group => ReadingOrder.Of([.. group.GroupBy(element => BlockOf(element.Object))],
                static block => PlaceOf(block.Key)))
            .SelectMany(block => ReadingOrder.Of([.. block], static element => element.Place))];
    }

    /// <summary>The view in which an element scrolls, or the element itself.</summary>
    static SceneObject BlockOf(SceneObject target) =>
        target.GetAbove<ScrollView>() is { Content: { } content } view && target.IsBelow(content.Object) ? view.Object : target;

    /// <summary>Whether enough of an element is seen to know what it is, or it can be scrolled to.</summary>
    public static bool IsInSight(SceneObject target) =>
        new Rect(0, 0, Screen.Width, Screen.Height).Contains(PlaceOf(BlockOf(target)).Center) && !IsFolded(target);

    /// <summary>Whether all that there is to see of it has no height or no width: it lies in a drawer that is shut.</summary>
    static bool IsFolded(SceneObject target) => target.GetAllBelow<Visual>() is { Count: > 0 } looks
        && looks.TrueForAll(static look => look.Object.Scale is { X: 0 } or { Y: 0 });

    /// <summary>Where an element is seen, in pixels from the bottom left.</summary>
    public static Rect PlaceOf(SceneObject target)
    {
        var view = Canvas.ViewOf(target);
        var place = target.Rectangle is { } rectangle ? rectangle.Rect : default;
        Vector3 a = view.ToScreen(target.ToWorld(new(place.Left, place.Bottom, 0))),
            b = view.ToScreen(target.ToWorld(new(place.Right, place.Top, 0)));
        if (target.Rectangle is null && (target.Get<Collider>()?.Bounds ?? target.GetBelow<Visual>()?.Bounds) is { } bounds)
            (a, b) = (view.ToScreen(bounds.Min), view.ToScreen(bounds.Max));
        return Rect.FromEdges(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y), Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));
    }
}
