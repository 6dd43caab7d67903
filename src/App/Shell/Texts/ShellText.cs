namespace NV.Managers;

/// <summary>Shows its label's text in the language of the application's own screens, and changes with it.</summary>
public class ShellText : Component
{
    ShellMessage? _text;

    public ShellMessage Text
    {
        get => _text ??= Label.Text;
        set
        {
            _text = value;
            Label.Text = value.In(ShellTexts.Language);
        }
    }

    public Label Label => Get<Label>()!;

    protected override void Created()
    {
        ShellTexts.Changed += ShowAgain;
        ShowAgain(null, EventArgs.Empty);
    }

    protected override void Destroyed() => ShellTexts.Changed -= ShowAgain;

    void ShowAgain(object? sender, EventArgs args) => Text = Text;
}
