using NV.Input;

namespace NV.Common;

/// <summary>Lets two buttons scroll what its object shows. As long as that moves, the student isn't idle.</summary>
public abstract class ScrollButtons : Component
{
    const float NoDistance = 1e-10f; // squared
    const float AtEnd = 0.001f;

    /// <summary>How far a press of a button goes.</summary>
    internal float _buttonMoveAmount;

    /// <summary>The buttons that scroll up and down.</summary>
    internal Clickable? _positiveButton, _negativeButton;
    internal bool _workWhenPaused;

    Vector2 _positionLastFrame;

    /// <summary>How far it is scrolled: from 0 to 1, which is the top.</summary>
    protected abstract Vector2 Position { get; set; }

    /// <summary>Whether the student may scroll now.</summary>
    public abstract void UpdateStates(bool state);

    protected static bool IsSame(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) < NoDistance;

    protected override void Started()
    {
        _positiveButton.Live?.PointerDown += MoveUp;
        _negativeButton.Live?.PointerDown += MoveDown;
        GlobalEventManager.Instance.Live?.OnInputStateChanged += OnInputStateChanged;
        _positionLastFrame = Position;
    }

    protected override void Update()
    {
        var position = Position;
        Switch(_negativeButton, position.Y > AtEnd);
        Switch(_positiveButton, position.Y < 1 - AtEnd);
        if (!Clickable.InputDisabled && !IsSame(position, _positionLastFrame)) TimerManager.Instance.Live?.RestartTimeoutTimer(false);
        _positionLastFrame = position;
    }

    protected override void Destroyed()
    {
        _positiveButton.Live?.PointerDown -= MoveUp;
        _negativeButton.Live?.PointerDown -= MoveDown;
        GlobalEventManager.Instance.Live?.OnInputStateChanged -= OnInputStateChanged;
    }

    /// <summary>Notes where the view is now: what was set up anew hasn't been scrolled there.</summary>
    protected void ForgetMove() => _positionLastFrame = Position;

    /// <summary>Switches a button on or off. Told again that it is on, it would forget that it is pressed.</summary>
    static void Switch(Clickable? button, bool isOn)
    {
        if (button.Live is { } live && live.IsOn != isOn) live.Enabled = isOn;
    }

    void OnInputStateChanged(object? sender, InputArgs args) => UpdateStates(!args.Disabled);
    void MoveUp(object? sender, PointerEventArgs args) => Position += new Vector2(0, _buttonMoveAmount);
    void MoveDown(object? sender, PointerEventArgs args) => Position -= new Vector2(0, _buttonMoveAmount);
}
