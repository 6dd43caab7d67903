namespace NV.Managers;

/// <summary>Chooses the language of the application's own screens. Its buttons have the parts "Chosen" and "Other".</summary>
public class LanguageSwitch : Component
{
    internal PressButton _english = null!, _spanish = null!;

    public void ChooseEnglish() => ShellTexts.Language = Language.English;
    public void ChooseSpanish() => ShellTexts.Language = Language.Spanish;

    protected override void Created()
    {
        ShellTexts.Changed += Show;
        Show(null, EventArgs.Empty);
    }

    protected override void Destroyed() => ShellTexts.Changed -= Show;

    void Show(object? sender, EventArgs args)
    {
        foreach (var (button, language) in new[] { (_english, Language.English), (_spanish, Language.Spanish) })
        {
            var isChosen = ShellTexts.Language == language;
            button.Object.Child("Chosen")!.IsActive = isChosen;
            button.Object.Child("Other")!.IsActive = !isChosen;
        }
    }
}
