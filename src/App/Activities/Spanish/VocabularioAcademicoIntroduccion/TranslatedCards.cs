namespace NV.Activities.vocabularioacademicointroduccion;

/// <summary>Cards whose texts are also there in English.</summary>
public class TranslatedCards : Component
{
    internal WordPicture[] _cards = [];
    internal TranslationSwitch _languages = null!;

    (string Spanish, string English)[] _texts = [];

    /// <summary>Shows the texts of two cards in the chosen language, or in Spanish where there is no other.</summary>
    public IEnumerator<Wait> Show(string first, string firstEnglish, string second, string secondEnglish)
    {
        _texts = [(first, firstEnglish), (second, secondEnglish)];
        return Write();
    }

    protected override void SwitchedOn() => _languages.Changed += OnChange;
    protected override void SwitchedOff() => _languages.Changed -= OnChange;

    void OnChange(object? sender, EventArgs e) => Start(Write());

    IEnumerator<Wait> Write()
    {
        foreach (var (card, text) in _cards.Zip(_texts))
        {
            var isSpanish = _languages.IsSpanish || text.English == "";
            card.ReadIn(isSpanish ? ScreenReaderLanguages.Spanish : ScreenReaderLanguages.English);
            yield return card.Start(card.Show(isSpanish ? text.Spanish : text.English));
        }
    }
}
