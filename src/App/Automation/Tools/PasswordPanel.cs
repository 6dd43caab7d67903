using NV.Input;

namespace NV.DebugTools;

/// <summary>Where the developers' password is typed; a click beside it takes it away.</summary>
public class PasswordPanel : Overlay
{
    const float SlideTime = 0.25f, Away = 2500;

    internal Clickable _catchAll;
    internal Rectangle _panel;
    internal TextField _passwordField;

    /// <summary>The text that says what to do, and the one that says what is missing where no password opens anything.</summary>
    internal SceneObject _hint, _noPassword;

    protected override SceneObject MainButton => _passwordField.Object;
    protected override bool PausesGame => false;

    public void Open(bool canOpen)
    {
        (_hint.IsActive, _noPassword.IsActive) = (canOpen, !canOpen);
        Enter(Object);
        _panel.AnchoredPosition = new(Away, _panel.AnchoredPosition.Y);
        Tween.MoveAnchored(_panel.Object, Axis.X, 0, SlideTime).Ease(Ease.OutQuad).InRealTime();
    }

    public void Close()
    {
        _passwordField.Text = "";
        Leave();
    }

    protected override void GoBack() => Close();
    protected override void Created() => _catchAll.PointerClick += CatchAll;

    void CatchAll(object? sender, PointerEventArgs args) => Close();
}
