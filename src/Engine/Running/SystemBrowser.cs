using static SDL.SDL3;

namespace NV.Engine;

/// <summary>The system's browser. It opens only in a run that somebody watches.</summary>
public static class SystemBrowser
{
    static readonly PerRun<string> _last = new(static () => "");

    /// <summary>The page that was asked for last.</summary>
    public static string LastAddress => _last.Value;

    /// <summary>Shows a web page; false when the address is none, or no browser took it.</summary>
    public static bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page)
            || (page.Scheme != Uri.UriSchemeHttps && page.Scheme != Uri.UriSchemeHttp))
        {
            Log.Warning($"'{address}' is no web page to open");
            return false;
        }
        _last.Value = page.AbsoluteUri;
        if (Run.Current.Options.IsHeadless || SDL_OpenURL(page.AbsoluteUri)) return true;
        Log.Warning($"No browser opened {page.AbsoluteUri}: {SDL_GetError()}");
        return false;
    }
}
