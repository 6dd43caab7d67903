namespace NV.Managers;

/// <summary>Says that Caps Lock is on while a password is typed, whose dots don't show it.</summary>
public class CapsLockNotice : Component
{
    internal TextField _password = null!;
    internal SceneObject _notice = null!;

    protected override void Update()
    {
        var isOn = Keys.CapsLock && _password.IsFocused && _password.IsUsable;
        if (isOn == _notice.IsActive) return;
        _notice.IsActive = isOn;
        if (isOn && ScreenReader.IsActive)
            ScreenReader.Say(_notice.GetBelow<ShellText>()!.Text.In(ShellTexts.Language), ShellTexts.Language, _password.Object);
    }
}
