namespace NV.Input;

/// <summary>
/// A button that turns pages, for those who use keys: while it has the focus, the arrow that points its way presses it, too, and when it
/// comes back after the turn, it has the focus again.
/// </summary>
public sealed class PageCorner : Component, IKeyHandler
{
    /// <summary>The arrow that presses it.</summary>
    public Key Arrow = Key.RightArrow;

    bool _wasPressed;

    void IKeyHandler.KeyPressed(KeyEvent e)
    {
        if (!Focus.IsShown || e.IsCommand || Get<Control>() is not IFocusable { CanFocus: true } button) return;
        _wasPressed = e.Key is Key.Return or Key.KeypadEnter or Key.Space || e.Key == Arrow;
        if (e.Key != Arrow) return;
        e.Use();
        button.Activate();
    }

    protected override void SwitchedOn()
    {
        if (_wasPressed && Focus.IsShown && Focus.Current == null) Focus.Set(Object);
        _wasPressed = false;
    }
}
