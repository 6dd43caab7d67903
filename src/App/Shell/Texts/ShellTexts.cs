using System.Collections.Frozen;

namespace NV.Managers;

/// <summary>
/// The texts of the application's own screens, in the language chosen on the sign-in screen. Code and scenes name a text by its
/// English form, which is what is shown in English and where the table has no other. Activities and student records don't depend on it.
/// </summary>
public static class ShellTexts
{
    static readonly PerRun<EventHandler?> _changed = new();
    static readonly PerRun<Language> _language = new(static () => Language.English);
    static readonly FrozenDictionary<string, string> _spanish = ShellTextTable.All.ToFrozenDictionary(text => text.English,
        text => text.Spanish);

    /// <summary>Raised when the language is another one now.</summary>
    public static event EventHandler? Changed
    {
        add => _changed.Value += value;
        remove => _changed.Value -= value;
    }

    /// <summary>English or Spanish. Whoever has chosen Spanish takes that along: the next student begins in English.</summary>
    public static Language Language
    {
        get => _language.Value;
        set
        {
            if (value == Language) return;
            _language.Value = value;
            _changed.Value.RaiseEvent(null, EventArgs.Empty);
        }
    }

    /// <summary>Whether the table has the text.</summary>
    public static bool Has(string english) => _spanish.ContainsKey(english);

    /// <summary>A text with values in it: <c>With($"Version: {version}")</c>. The table has it with {0}, {1} … in their places.</summary>
    public static ShellMessage With(FormattableString text) => new(text.Format, text.GetArguments());

    /// <summary>A text without values as it is shown now.</summary>
    public static string Show(string english) => Show(english, Language);

    public static string Show(string english, Language language) =>
        language.Choose(english, _spanish.GetValueOrDefault(english, english));
}
