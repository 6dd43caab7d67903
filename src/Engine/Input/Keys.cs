namespace NV.Engine;

/// <summary>
/// Keys and mouse buttons as the application sees them: what the focused element used is left out. For one frame, they went down or up.
/// </summary>
public static class Keys
{
    sealed class State
    {
        public readonly HashSet<Key> Held = [], Down = [], Up = [];
        public readonly List<(KeyEvent Event, bool IsDown)> News = [];
        public string Typed = "";
        public bool AnyDown, AreRead;
        public KeyModifiers Modifiers;
        public Vector2 Wheel;
        public Action<KeyEvent>? WasPressed, WasReleased;
    }

    static readonly PerRun<State> _state = new(() => new());

    /// <summary>Raised when a key went down. Held keys don't repeat; <see cref="Typed"/> already has all of this frame's text.</summary>
    public static event Action<KeyEvent>? WasPressed
    {
        add => _state.Value.WasPressed += value;
        remove => _state.Value.WasPressed -= value;
    }

    public static event Action<KeyEvent>? WasReleased
    {
        add => _state.Value.WasReleased += value;
        remove => _state.Value.WasReleased -= value;
    }

    /// <summary>Whether a key is held now. Even the shortest press lasts one frame.</summary>
    public static bool IsHeld(Key key) => _state.Value.Held.Contains(key) || WentDown(key);
    public static bool WentDown(Key key) => _state.Value.Down.Contains(key);
    public static bool WentUp(Key key) => _state.Value.Up.Contains(key);

    /// <summary>Whether any key, button or finger went down, also one that the focused element used: somebody is there.</summary>
    public static bool AnyWentDown => _state.Value is { AnyDown: true } or { Down.Count: > 0 } || Pointer.WentDown;

    /// <summary>Whether somebody reads single keys, and wants to know what they type; text fields need not ask.</summary>
    public static bool AreRead { get => _state.Value.AreRead; set => _state.Value.AreRead = value; }

    /// <summary>What was typed in this frame, accents and all.</summary>
    public static string Typed => _state.Value.Typed;

    public static KeyModifiers Modifiers => _state.Value.Modifiers;
    public static bool Shift => (Modifiers & KeyModifiers.Shift) != 0;
    public static bool CapsLock => (Modifiers & KeyModifiers.CapsLock) != 0;

    /// <summary>How many notches the wheel was turned in this frame.</summary>
    public static Vector2 Wheel { get => _state.Value.Wheel; internal set => _state.Value.Wheel = value; }

    internal static void BeginFrame()
    {
        var state = _state.Value;
        state.Down.Clear();
        state.Up.Clear();
        (state.Typed, state.AnyDown, state.Wheel) = ("", false, default);
    }

    internal static void Take(Key key, bool isDown, KeyModifiers modifiers, bool isRepeated)
    {
        var state = _state.Value;
        state.Modifiers = modifiers;
        var e = new KeyEvent(key, modifiers);
        if (isDown) Focus.Send(e);
        if (!isRepeated) state.News.Add((e, isDown));
        state.AnyDown |= isDown && !isRepeated;
    }

    internal static void Take(string text)
    {
        var state = _state.Value;
        var e = new KeyEvent(Key.None, state.Modifiers) { Text = text };
        Focus.Send(e);
        if (!e.IsUsed) state.Typed += text;
        else if (state.News.FindLast(static news => news.IsDown).Event is { } key) key.Use(); // that typed it
    }

    /// <summary>Tells the application what the focused element has left.</summary>
    internal static void Tell()
    {
        var state = _state.Value;
        if (state.News.Count == 0) return;
        foreach (var (e, isDown) in state.News)
            if (!e.IsUsed) Set(e.Key, isDown);
        for (var i = 0; i < state.News.Count; i++)
        {
            var (e, isDown) = state.News[i];
            if (!e.IsUsed && (isDown || state.Up.Contains(e.Key))) Callbacks.Run(isDown ? state.WasPressed : state.WasReleased, e);
        }
        state.News.Clear();
    }

    internal static void Set(Key key, bool isDown)
    {
        var state = _state.Value;
        if (isDown ? state.Held.Add(key) : state.Held.Remove(key)) (isDown ? state.Down : state.Up).Add(key);
    }

    internal static void LoseAll()
    {
        var state = _state.Value;
        foreach (var key in state.Held) state.News.Add((new(key), false));
    }
}
