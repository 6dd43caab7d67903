namespace NV.Common;

/// <summary>Lets a drawn keyboard write into a text field, and buttons scroll it. Here 0 is the top and 1 the bottom.</summary>
public class InputFieldHelper : ScrollButtons
{
    static readonly PerRun<InputFieldHelper?> _current = new();

    internal TextField _inputField;

    bool _capsLockOn;

    public InputFieldHelper() => _buttonMoveAmount = 0.1f;

    /// <summary>The helper whose field was used last.</summary>
    public static InputFieldHelper? Current => _current.Value.Live;

    public string Text { get => _inputField.Text; set => _inputField.Text = value; }

    public float NormalizedPosition
    {
        get => _inputField.ScrollBar?.Value ?? 0;
        set => _inputField.ScrollBar?.Value = value;
    }

    protected override Vector2 Position { get => new(0, 1 - NormalizedPosition); set => NormalizedPosition = 1 - value.Y; }

    public void ToggleCaps()
    {
        _capsLockOn = !_capsLockOn;
        Focus.Set(_inputField.Object, isShown: false);
    }

    public void SendBackspace() => SendToText(new(Key.Backspace));
    public void SendReturn() => SendToText(new(Key.Return));

    public void SendKey(string value)
    {
        if (value.Length == 1) Send(new(Key.None) { Text = _capsLockOn ? value.ToUpperInvariant() : value });
        else Log.Error($"Ignoring spurious multi-character key value: {value}");
    }

    /// <summary>Does what a key does, by its name.</summary>
    public void Type(string key)
    {
        switch (key)
        {
            case "Space": SendKey(" "); break;
            case "Backspace": SendBackspace(); break;
            case "Return": SendReturn(); break;
            default: SendKey(key); break;
        }
    }

    public override void UpdateStates(bool state) => _inputField.ScrollBar?.IsOn = state || _workWhenPaused;

    protected override void Started()
    {
        base.Started();
        _inputField.HidesKeyboard = true;
        _inputField.FocusTaken += OnFocusTaken;
        _inputField.Changed += OnChanged;
        NormalizedPosition = 0;
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        if (_current.Value == this) _current.Value = null; // or its whole scene would stay in memory
    }

    void OnFocusTaken(object? sender, EventArgs e) => _current.Value = this;

    /// <summary>A student who writes is there, so the idle time starts anew.</summary>
    void OnChanged(object? sender, string text) => TimerManager.Instance.Live?.RestartTimeoutTimer(false);

    void SendToText(KeyEvent key)
    {
        if (Text != "") Send(key);
    }

    void Send(KeyEvent key)
    {
        Focus.Set(_inputField.Object, isShown: false);
        _inputField.Process(key);
    }
}
