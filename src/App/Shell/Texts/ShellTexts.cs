using System.Collections.Frozen;
using System.Text.RegularExpressions;
using NV.Settings;

namespace NV.Managers;

/// <summary>
/// The texts of the application's own screens, in the language chosen on the sign-in screen. Code and scenes name a text by its
/// English form, which is what is shown in English and where the table has no other. Activities and student records don't depend on it.
/// </summary>
public static partial class ShellTexts
{
    const string Preference = "ShellLanguage";

    static readonly PerRun<EventHandler?> _changed = new();
    static readonly FrozenDictionary<string, string> _spanish = ShellTextTable.All.ToFrozenDictionary(text => text.English, text => text.Spanish);

    /// <summary>Texts with places for values: how to find the values, and the Spanish form.</summary>
    static readonly (Regex English, string Spanish)[] _forms =
        [.. ShellTextTable.All.Where(text => text.English.Contains("{0}")).Select(text => (new Regex($"^{Place().Replace(Regex.Escape(text.English), "(.+?)")}$"), text.Spanish))];

    /// <summary>The language is another one now.</summary>
    public static event EventHandler? Changed
    {
        add => _changed.Value += value;
        remove => _changed.Value -= value;
    }

    /// <summary>English or Spanish; kept on this machine.</summary>
    public static Language Language
    {
        get => EnginePreferencesProvider.Instance.GetString(Preference) == nameof(Language.Spanish) ? Language.Spanish : Language.English;
        set
        {
            if (value == Language) return;
            EnginePreferencesProvider.Instance.SetString(Preference, value.ToString());
            _changed.Value.RaiseEvent(null, EventArgs.Empty);
        }
    }

    /// <summary>Whether the table has the text, which may hold values already.</summary>
    public static bool Has(string english) => _spanish.ContainsKey(english) || Array.Exists(_forms, form => form.English.IsMatch(english));

    /// <summary>The text as it is shown now. Values in it stay as they are.</summary>
    public static string Show(string english)
    {
        if (Language != Language.Spanish) return english;
        if (_spanish.TryGetValue(english, out var spanish)) return spanish;
        foreach (var form in _forms)
            if (form.English.Match(english) is { Success: true } match)
                return string.Format(null, form.Spanish, [.. match.Groups.Values.Skip(1).Select(group => group.Value)]);
        return english;
    }

    /// <summary>A place for a value, as it stands in an escaped text.</summary>
    [GeneratedRegex(@"\\\{\d}")]
    private static partial Regex Place();
}
