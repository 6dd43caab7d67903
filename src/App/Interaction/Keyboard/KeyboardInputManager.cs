namespace NV.Input;

public class KeyPressedEventArgs : EventArgs
{
    /// <summary>The key's name: "a", "1", "ñ", "Space", "Return".</summary>
    public string InputString = "";
    public bool IsAlphanumeric;
}

/// <summary>Tells activities which keys are pressed, by names that are the same on every keyboard. Scripts can press keys, too.</summary>
public class KeyboardInputManager : Component
{
    static readonly ManagerInstance<KeyboardInputManager> _instance = new();

    /// <summary>
    /// What the keys that are down have typed, which their place on the keyboard doesn't tell: ñ, á, or the letters of another layout.
    /// </summary>
    readonly Dictionary<Key, string> _letters = [];

    public event EventHandler<KeyPressedEventArgs>? OnKeyPressedEvent, OnKeyUpEvent;

    public static KeyboardInputManager? Instance => _instance.Value;

    /// <summary>Reports a key as if it had been typed, also while the student's input is off.</summary>
    public void SendKeyPressedEvent(string keyPressed) => Raise(OnKeyPressedEvent, keyPressed, isLower: false);

    public static bool IsKeyAlphanumeric(string input) => input.Length == 1 || input == "Space";

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        Keys.WasPressed += OnKeyDown;
        Keys.WasReleased += OnKeyUp;
    }

    protected override void Destroyed()
    {
        Keys.WasPressed -= OnKeyDown;
        Keys.WasReleased -= OnKeyUp;
        OnKeyPressedEvent = OnKeyUpEvent = null;
    }

    protected override void Update() => Keys.AreRead = OnKeyPressedEvent != null;

    void OnKeyDown(KeyEvent key)
    {
        if (Clickable.AnswersNobody) return;
        TimerManager.Instance.Live?.RestartTimeoutTimer(false); // somebody is there
        var typed = Keys.Typed;
        if (typed.Length == 1 && char.IsLetter(typed[0])) _letters[key.Key] = typed;
        else _letters.Remove(key.Key);
        var name = _letters.GetValueOrDefault(key.Key) ?? NameOf(key);
        Raise(OnKeyPressedEvent, name, isLower: IsKeyAlphanumeric(name) && (typed == "" || char.IsLower(typed[0])));
    }

    void OnKeyUp(KeyEvent key)
    {
        if (Clickable.InputDisabled) return;
        if (!_letters.Remove(key.Key, out var name)) name = NameOf(key);
        Raise(OnKeyUpEvent, name, isLower: !Keys.CapsLock && !Keys.Shift);
    }

    void Raise(EventHandler<KeyPressedEventArgs>? handlers, string name, bool isLower) =>
        handlers.RaiseEvent(this, new() { InputString = isLower ? name.ToLowerInvariant() : name,
            IsAlphanumeric = IsKeyAlphanumeric(name) });

    static string NameOf(KeyEvent key) => key.Key.ToString().Replace("Alpha", "", StringComparison.Ordinal)
        .Replace("Keypad", "", StringComparison.Ordinal);
}
