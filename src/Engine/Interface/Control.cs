namespace NV.Engine;

/// <summary>
/// Something that people use with pointer or keys. It draws nothing itself: its parts are objects of the scene, and
/// <see cref="Looks"/> says how they go along with its state.
/// </summary>
public abstract class Control : Component, IFocusable, IKeyHandler, IPointerDown, IPointerUp, IPointerClick, IPointerEnter, IPointerExit
{
    internal bool _isInteractable = true;
    internal int _focusOrder;
    internal StateLook[] _looks = [];
    internal CallMethod[] _calls = [];

    /// <summary>Whether several taps in a row are several: of keys, and of what goes one step further. Elsewhere they are one.</summary>
    internal bool _countsEachTap;

    bool _isHovered, _isHeld, _isFocused, _isMoving;
    double _isOnSince;

    public event EventHandler? StateChanged;

    /// <summary>Raised by a click, a tap, or Enter or Space while it has the focus.</summary>
    public event EventHandler? Clicked;

    /// <summary>Whether its own switch lets it be used. Those of the groups around it count, too: see <see cref="IsUsable"/>.</summary>
    public bool IsInteractable
    {
        get => _isInteractable;
        set
        {
            _isInteractable = value;
            Refresh();
        }
    }

    /// <summary>Whether it can be used now.</summary>
    public bool IsUsable
    {
        get
        {
            if (!_isInteractable || !IsWorking) return false;
            for (var above = Object; above is not null; above = above.Parent)
                if (above.Get<Group>() is { IsOn: true, IsInteractable: false }) return false;
            return true;
        }
    }

    public ControlState State { get; private set; }

    /// <summary>Lower ones get the focus first; equal ones in the order in which they are read.</summary>
    public int FocusOrder { get => _focusOrder; set => _focusOrder = value; }

    public StateLook[] Looks { get => _looks; set => _looks = value; }

    /// <summary>What the scene wants to have called when a button is clicked or another control has changed.</summary>
    public CallMethod[] Calls { get => _calls; set => _calls = value; }

    public bool IsFocused => _isFocused;

    bool IFocusable.CanFocus => IsUsable;

    /// <summary>Uses it as a click would, if it can be used.</summary>
    public void Click()
    {
        if (!IsUsable) return;
        Act();
        Callbacks.Raise(Clicked, this, EventArgs.Empty);
    }

    public virtual void PointerDown(PointerEvent e)
    {
        if (!IsUsable || !IsMain(e)) return;
        e.Use();
        _isHeld = true;
        Refresh();
    }

    public virtual void PointerUp(PointerEvent e)
    {
        _isHeld = false;
        Refresh();
    }

    public virtual void PointerClick(PointerEvent e)
    {
        if (!IsUsable || !IsMain(e) || !e.IsMeantFor(_isOnSince)) return;
        e.Use();
        if (this is PressButton && Clicked == null && _calls.Length == 0) return; // it is there for keys: others on its object take taps
        if (e.Take() || _countsEachTap) Click();
    }

    public virtual void PointerEnter(PointerEvent e)
    {
        _isHovered = true;
        Refresh();
    }

    public virtual void PointerExit(PointerEvent e)
    {
        _isHovered = false;
        Refresh();
    }

    public virtual void KeyPressed(KeyEvent e) { }

    void IFocusable.FocusChanged(bool isFocused)
    {
        var isNew = _isFocused != isFocused;
        _isFocused = isFocused;
        Refresh();
        if (isNew) OnFocus(isFocused);
    }

    void IFocusable.Activate() => Click();

    protected override void SwitchedOn()
    {
        _isOnSince = Clock.BeganAt;
        Refresh();
        MoveOn(); // it may have been on its way when it was switched off
    }

    protected override void SwitchedOff()
    {
        _isHovered = _isHeld = _isMoving = false;
        Focus.Leave(Object);
        Refresh();
    }

    /// <summary>What a click does besides telling of it.</summary>
    protected virtual void Act() { }

    protected virtual void OnFocus(bool isFocused) { }

    /// <summary>Whether the focus shows although a pointer gave it.</summary>
    private protected virtual bool AlwaysShowsFocus => false;

    /// <summary>Whether it stays pressed while the pointer has left it.</summary>
    private protected virtual bool HoldsPointer => false;

    private protected static bool IsMain(PointerEvent e) => e.Id is not (PointerEvent.RightButton or PointerEvent.MiddleButton);

    private protected void Call(object? value = null)
    {
        foreach (var call in _calls) call.Run(this, value);
    }

    /// <summary>Tells of a new value, whoever set it.</summary>
    private protected void Tell<T>(EventHandler<T>? changed, T value)
    {
        Callbacks.Raise(changed, this, value);
        Call(value);
    }

    /// <summary>Finds out its state and shows it.</summary>
    internal void Refresh()
    {
        if (Object is not { IsActiveInScene: true }) return;
        var state = !IsUsable ? ControlState.Disabled
            : _isHeld && (_isHovered || HoldsPointer) ? ControlState.Pressed
            : _isHovered ? ControlState.Hovered : ControlState.Normal;
        if (_isFocused && (Focus.IsShown || AlwaysShowsFocus)) state |= ControlState.Focused;
        if (state == State) return;
        var isFirst = State == ControlState.None;
        State = state;
        foreach (var look in _looks) look.Show(state);
        if (!isFirst) Callbacks.Raise(StateChanged, this, EventArgs.Empty);
        MoveOn();
    }

    void MoveOn()
    {
        if (!_isMoving && !MoveParts(0)) Start(KeepMoving());
    }

    IEnumerator<Wait> KeepMoving()
    {
        _isMoving = true;
        do yield return Wait.Frame;
        while (!MoveParts(Clock.RealDelta));
        _isMoving = false;
    }

    bool MoveParts(float seconds)
    {
        var isDone = true;
        foreach (var look in _looks) isDone &= look.Move(State, seconds);
        return isDone;
    }
}

/// <summary>
/// A button: <see cref="Control.Clicked"/> says that it was pressed. Keys press it like a pointer, so that whatever else on its object
/// waits for one hears of it, too.
/// </summary>
public sealed class PressButton : Control, IFocusable
{
    void IFocusable.Activate() => PointerTrack.Click(Object);

    protected override void Act() => Call();
}
