namespace NV.Managers;

/// <summary>Shows its label's text in the language of the application's own screens, and changes with it.</summary>
public class ShellText : Component
{
    string? _english;

    /// <summary>The English form, with all values in it.</summary>
    public string Text
    {
        get => _english ??= Label.Text;
        set
        {
            _english = value;
            Label.Text = ShellTexts.Show(value);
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
