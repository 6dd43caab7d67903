using System.Text.RegularExpressions;

namespace NV.Engine;

/// <summary>Masks what must never be read by anybody: in addresses, JSON, forms and headers. Every log line passes through it.</summary>
public static partial class Secrets
{
    // The number in "Error Code: 500" is no secret.
    const string Keys =
        "password|studentpw|ott|code(?!: \\d{1,3}\\b)|signature|responsedetails|(?:access_|refresh_|id_|sso|encrypted|subject_)?token|id_token_hint|client_secret|code_verifier|ottcode|(?:set-)?cookie";

    public static string Mask(string text) => text.Length == 0 ? text : Bearer.Replace(Pairs.Replace(text, "$1***"), "$1***");

    /// <summary>The key in whatever case, with its "=", ":" or '":"', then the value up to where its form ends it.</summary>
    [GeneratedRegex(@"((?<![\w@])(?:" + Keys
        + @")(?:\\?""\s*:\s*\\?""|=|%3D|-V:|:\s*))(?!\*\*\*)(?:(?<="")(?:[^""\\]|\\.)*|[^\s&""',;}\]]+)", RegexOptions.IgnoreCase)]
    private static partial Regex Pairs { get; }

    [GeneratedRegex(@"(bearer\s+)[\w\-.~+/=]+", RegexOptions.IgnoreCase)]
    private static partial Regex Bearer { get; }
}
