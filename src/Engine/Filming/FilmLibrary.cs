using System.Runtime.InteropServices;

namespace NV.Engine;

/// <summary>
/// The system's library for films, libvlc, as far as it is needed here. It is opened with the first film; without it, films are shown as
/// stills.
/// </summary>
static unsafe partial class FilmLibrary
{
    const string Name = "libvlc.so.5";

    /// <summary>
    /// Options that save time with each film. They leave out what isn't used: a device for sound, a font for titles, a filter for other
    /// speeds. They also use fewer threads, since eight that wait for each other are slower than one, and show colours less smoothly, which
    /// nobody sees.
    /// </summary>
    static readonly string[] _options = ["--quiet", "--no-video-title-show", "--no-osd", "--no-spu", "--no-stats", "--no-lua",
        "--avcodec-hw=none", "--network-caching=300", "--aout=none", "--text-renderer=none", "--no-audio-time-stretch",
        "--avcodec-threads=1", "--swscale-mode=0"];

    static readonly Lazy<bool> _isThere = new(static () => NativeLibrary.TryLoad(Name, out _));
    static readonly Lazy<nint> _opened = new(static () =>
    {
        var options = Array.ConvertAll(_options, Marshal.StringToCoTaskMemUTF8);
        fixed (nint* all = options) return New(options.Length, all);
    });

    /// <summary>What the library says of a film, in its own numbers.</summary>
    public enum State { Nothing, Opening, Buffering, Playing, Paused, Stopped, Ended, Error }

    public static bool IsThere => _isThere.Value;

    /// <summary>Takes a while the first time; 0 when the library lacks its parts.</summary>
    public static nint Opened => _opened.Value;

    /// <summary>
    /// Loads ahead of time what the first film needs. Most of that is the decoder with its hundred libraries, a part of the film library in
    /// a folder beside it. If it isn't there, the first film looks for it.
    /// </summary>
    public static void LoadAhead()
    {
        if (!IsThere || Opened == 0) return;
        var core = File.ReadLines("/proc/self/maps").FirstOrDefault(static line => line.Contains("/libvlccore.so"));
        if (core != null)
            NativeLibrary.TryLoad(Path.Combine(Path.GetDirectoryName(core[core.IndexOf('/')..])!, "vlc/plugins/codec/libavcodec_plugin.so"),
                out _);
    }

    /// <summary>
    /// Tells the library, before each film, whether its address is reached through a proxy, as all other requests of the program do. The
    /// library has only one setting for all addresses, and reads it when it connects.
    /// </summary>
    public static void ChooseProxy(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https")) return;
        var proxies = HttpClient.DefaultProxy;
        if (!uri.IsLoopback && !proxies.IsBypassed(uri) && proxies.GetProxy(uri) is { } proxy)
            SetVariable("http_proxy", proxy.AbsoluteUri, overwrite: 1);
        else RemoveVariable("http_proxy");
    }

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int overwrite);
    [LibraryImport("libc", EntryPoint = "unsetenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int RemoveVariable(string name);

    [LibraryImport(Name, EntryPoint = "libvlc_new")] private static partial nint New(int count, nint* options);
    [LibraryImport(Name, EntryPoint = "libvlc_media_new_location", StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint NewMedia(nint library, string address);
    [LibraryImport(Name, EntryPoint = "libvlc_media_add_option", StringMarshalling = StringMarshalling.Utf8)]
    public static partial void AddOption(nint media, string option);
    [LibraryImport(Name, EntryPoint = "libvlc_media_release")] public static partial void ReleaseMedia(nint media);
    [LibraryImport(Name, EntryPoint = "libvlc_media_player_new_from_media")] public static partial nint NewPlayer(nint media);
    [LibraryImport(Name, EntryPoint = "libvlc_media_player_set_media")] public static partial void SetMedia(nint player, nint media);
    [LibraryImport(Name, EntryPoint = "libvlc_media_player_release")] public static partial void ReleasePlayer(nint player);
    [LibraryImport(Name, EntryPoint = "libvlc_media_player_play")] public static partial int Play(nint player);
    [LibraryImport(Name, EntryPoint = "libvlc_media_player_set_pause")] public static partial void SetPause(nint player, int isPaused);
    [LibraryImport(Name, EntryPoint = "libvlc_media_player_stop")] public static partial void Stop(nint player);
    [LibraryImport(Name, EntryPoint = "libvlc_media_player_get_state")] public static partial State StateOf(nint player);
    [LibraryImport(Name, EntryPoint = "libvlc_media_player_get_time")] public static partial long TimeOf(nint player);
    [LibraryImport(Name, EntryPoint = "libvlc_media_player_get_length")] public static partial long LengthOf(nint player);
    [LibraryImport(Name, EntryPoint = "libvlc_audio_set_format", StringMarshalling = StringMarshalling.Utf8)]
    public static partial void SetSound(nint player, string format, uint rate, uint channels);
    [LibraryImport(Name, EntryPoint = "libvlc_audio_set_callbacks")]
    public static partial void SetSpeaker(nint player, delegate* unmanaged<nint, short*, uint, long, void> play, nint pause, nint resume,
        nint flush, nint drain, nint owner);
    [LibraryImport(Name, EntryPoint = "libvlc_video_set_format_callbacks")]
    public static partial void SetFormat(nint player, delegate* unmanaged<nint*, byte*, uint*, uint*, uint*, uint*, uint> setUp,
        delegate* unmanaged<nint, void> cleanUp);
    [LibraryImport(Name, EntryPoint = "libvlc_video_set_callbacks")]
    public static partial void SetScreen(nint player, delegate* unmanaged<nint, nint*, nint> begin,
        delegate* unmanaged<nint, nint, nint*, void> end, delegate* unmanaged<nint, nint, void> show, nint owner);
}
