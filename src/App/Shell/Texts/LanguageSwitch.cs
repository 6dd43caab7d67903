using NV.Input;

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
        _english.Object.ShowChosen(ShellTexts.Language == Language.English);
        _spanish.Object.ShowChosen(ShellTexts.Language == Language.Spanish);
    }
}
