namespace NV.Managers;

/// <summary>Chooses the language of the application's own screens. Its buttons have the parts "Chosen" and "Other".</summary>
public class LanguageSwitch : Component
{
    internal PressButton _english = null!, _spanish = null!;

    protected override void Created()
    {
        _english.Clicked += ChooseEnglish;
        _spanish.Clicked += ChooseSpanish;
        ShellTexts.Changed += Show;
        Show(null, EventArgs.Empty);
    }

    protected override void Destroyed() => ShellTexts.Changed -= Show;

    void ChooseEnglish(object? sender, EventArgs args) => ShellTexts.Language = Language.English;
    void ChooseSpanish(object? sender, EventArgs args) => ShellTexts.Language = Language.Spanish;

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
