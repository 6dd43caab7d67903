using System.Globalization;

namespace NV.Managers;

/// <summary>A text of the application's own screens with its values, composed in whichever language it is shown.</summary>
/// <param name="form">As the table has it in English, with {0}, {1} … in the places of the values.</param>
public class ShellMessage(string form, params object?[] values)
{
    public string English => In(Language.English);

    public static implicit operator ShellMessage(string text) => new(text);

    /// <summary>The message in a language. Values in it stay as they are.</summary>
    public string In(Language language) => values.Length == 0 ? ShellTexts.Show(form, language)
        : string.Format(CultureInfo.InvariantCulture, ShellTexts.Show(form, language), values);
}
