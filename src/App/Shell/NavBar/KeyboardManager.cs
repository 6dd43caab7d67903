using NV.Input;

namespace NV.Managers;

/// <summary>
/// The keyboard on the screen: a small panel with the button that brings it, and the keys in English and Spanish. Each comes and goes by
/// itself. A key is an object by whose name activities know what was typed: "a", "A", "Space", "Backspace", "Return".
/// </summary>
public class KeyboardManager : Component
{
    const string WithoutBottomRow = "Disable Bottom Row", WithBottomRow = "Enable Bottom Row";

    const string Template = "Prefabs/Keyboards";

    /// <summary>Takes in the keyboards.</summary>
    internal SceneObject _place;
    internal float _tweenSpeed = 0.5f;

    readonly Dictionary<SceneObject, Action?> _waiting = [];

    /// <summary>The keyboards on their way down. One that is wanted again meanwhile comes back.</summary>
    readonly HashSet<SceneObject> _leaving = [];

    /// <summary>The keys that have one, with their letters.</summary>
    readonly List<(SceneObject Key, string Letter)> _letters = [];
    DrawnKeyboards? _drawn;
    SceneObject? _activeKeyboard;
    bool _keyboardModuleOpen, _isUpper, _hasSigns;

    public enum KeyboardType { Spanish, English }

    /// <summary>Whether a keyboard is up, or on its way.</summary>
    public bool KeyboardOpen => _activeKeyboard != null;

    public Clickable KeyboardButton => Drawn._keyboardButton;
    public SceneObject KeyboardModule => Drawn._keyboardPanel;
    public SceneObject SpanishKeyboard => Drawn._spanishKeyboard;
    public SceneObject EnglishKeyboard => Drawn._englishKeyboard;
    public List<Clickable> SpanishClickables => [.. Drawn._spanishClickables];
    public List<Clickable> EnglishClickables => [.. Drawn._englishClickables];

    DrawnKeyboards Drawn => _drawn.Live ?? (_drawn = Draw());

    public void OpenKeyboardModule(Action? callback)
    {
        if (_keyboardModuleOpen && !_leaving.Contains(KeyboardModule))
        {
            Callbacks.Run(callback);
            return;
        }
        KeyboardModule.IsActive = true;
        Slide(KeyboardModule, Drawn._moduleButtonOpenPosition, callback, () => _keyboardModuleOpen = true);
    }

    public void CloseKeyboardModule(Action? callback)
    {
        if (!_keyboardModuleOpen && (_drawn == null || !_waiting.ContainsKey(KeyboardModule)))
        {
            Callbacks.Run(callback);
            return;
        }
        Slide(KeyboardModule, Drawn._moduleButtonClosedPosition, callback, () => KeyboardModule.IsActive = _keyboardModuleOpen = false,
            isLeaving: true);
    }

    public void DisplayKeyboard(KeyboardType type, Action? callback)
    {
        if (KeyboardOpen && !_leaving.Contains(_activeKeyboard!))
        {
            Callbacks.Run(callback);
            return;
        }
        _activeKeyboard.Live?.IsActive = false; // it was on its way down
        _activeKeyboard = type == KeyboardType.English ? EnglishKeyboard : SpanishKeyboard;
        _activeKeyboard.IsActive = true;
        ToggleCaps(false);
        FlipButton(-1);
        if (!_keyboardModuleOpen) SendKeyboardFsmEvent(WithoutBottomRow);
        Slide(_activeKeyboard, Drawn._keyboardOpenPosition, callback, null);
    }

    public void HideKeyboard(Action? callback)
    {
        if (_activeKeyboard.Live is not { } keyboard)
        {
            Callbacks.Run(callback);
            return;
        }
        SendKeyboardFsmEvent(WithBottomRow);
        FlipButton(1);
        Slide(keyboard, Drawn._keyboardClosedPosition, callback, () =>
        {
            keyboard.IsActive = false;
            if (_activeKeyboard == keyboard) _activeKeyboard = null;
        }, isLeaving: true);
    }

    /// <summary>Changes between capital and small letters.</summary>
    public void ToggleCaps(bool activate)
    {
        if (!KeyboardOpen) return;
        (_isUpper, _hasSigns) = (activate, false);
        WriteKeys();
    }

    void WriteKeys()
    {
        var keyboard = _activeKeyboard!;
        var signs = keyboard == EnglishKeyboard ? Drawn._englishSigns : Drawn._spanishSigns;
        foreach (var (i, (key, letter)) in _letters.Where(key => key.Key.IsBelow(keyboard)).Index())
            key.Name = key.GetBelow<Label>(withInactive: true)!.Text = _hasSigns ? signs[i..(i + 1)]
                : _isUpper ? letter.ToUpperInvariant() : letter;
    }

    public void SendKeyboardFsmEvent(string eventName) => _activeKeyboard.Live?.Get<StateMachine>()?.Send(eventName);

    /// <param name="yScale">−1 turns the arrow over, 1 back.</param>
    public void FlipButton(int yScale) => Drawn._arrow.LocalScale = new(1, yScale, 1);

    public void ResetToDefaultState()
    {
        CloseKeyboardModule(null);
        HideKeyboard(null);
        _drawn.Live?._keyboardButton.Object.IsActive = true;
    }

    DrawnKeyboards Draw()
    {
        var placed = ProgramContent.Place(Template);
        placed.MoveTo(_place, keepPlace: false);
        var drawn = placed.Get<DrawnKeyboards>()!;
        drawn._keyboardPanel.IsActive = drawn._spanishKeyboard.IsActive = drawn._englishKeyboard.IsActive = false;
        drawn._keyboardButton.PointerClick += OnButton;
        foreach (var key in drawn._capsKeys) key.PointerClick += OnCaps;
        foreach (var key in drawn._signKeys) key.PointerClick += OnSigns;
        foreach (var key in drawn._spanishClickables.Concat(drawn._englishClickables))
        {
            key.PointerClick += OnKey;
            if (key.Object.Name.Length == 1) _letters.Add((key.Object, key.Object.Name));
        }
        return drawn;
    }

    /// <summary>
    /// Moves a keyboard. A move that is still going on ends, and its callers are called back, too. Everything is set by then, since a
    /// callback may open or close something again.
    /// </summary>
    void Slide(SceneObject target, float height, Action? callback, Action? arrived, bool isLeaving = false)
    {
        if (isLeaving) _leaving.Add(target);
        else _leaving.Remove(target);
        _waiting[target] = _waiting.GetValueOrDefault(target) + callback;
        Tween.MoveAnchored(target, Axis.Y, height, _tweenSpeed).Ease(Ease.OutSine).InRealTime().Then(() =>
        {
            _leaving.Remove(target);
            arrived?.Invoke();
            _waiting.Remove(target, out var callbacks);
            Callbacks.Run(callbacks);
        });
    }

    void OnButton(object? sender, PointerEventArgs args)
    {
        if (KeyboardOpen) HideKeyboard(null);
        else DisplayKeyboard(ScreenReader.ContentLanguage.Choose(KeyboardType.English, KeyboardType.Spanish), null);
    }

    void OnCaps(object? sender, PointerEventArgs args) => ToggleCaps(!_isUpper);

    void OnSigns(object? sender, PointerEventArgs args)
    {
        _hasSigns = !_hasSigns;
        WriteKeys();
    }

    /// <summary>What is typed goes into the text field that was used last, if the scene has one for it.</summary>
    void OnKey(object? sender, PointerEventArgs args) => InputFieldHelper.Current?.Type(((Clickable)sender!).Object.Name);
}
