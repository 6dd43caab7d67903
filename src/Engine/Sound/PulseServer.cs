using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace NV.Engine;

/// <summary>The system's sound server, where it speaks PulseAudio's protocol: what there is beside its streams.</summary>
static partial class PulseServer
{
    const string Library = "libpulse.so.0";
    const int Ready = 4, Running = 0;

    /// <summary>Whether it is used: not if it can't be spoken to, or whoever started the program has chosen another way.</summary>
    public static readonly bool IsUsed = SDL_GetHint(SDL_HINT_AUDIO_DRIVER) == null && NativeLibrary.TryLoad(Library, out _);

    /// <summary>Names of its microphones; null without a server. Waits for one that hangs.</summary>
    public static string[]? FindMicrophones()
    {
        if (!IsUsed) return null;
        List<string>? names = null;
        var loop = pa_mainloop_new();
        var server = pa_context_new(pa_mainloop_get_api(loop), "Nuvela");
        if (pa_context_connect(server, 0, 0, 0) >= 0)
            while (pa_context_get_state(server) is > 0 and < Ready && pa_mainloop_iterate(loop, 1, 0) >= 0) { }
        if (pa_context_get_state(server) == Ready)
        {
            names = [];
            Told add = (_, source, _, _) =>
            {
                if (source == 0) return; // that was all
                var name = Marshal.PtrToStringUTF8(Marshal.ReadIntPtr(source)) ?? "";
                if (!name.EndsWith(".monitor")) names.Add(name); // a monitor hears what the machine plays
            };
            var asking = pa_context_get_source_info_list(server, add, 0);
            while (pa_operation_get_state(asking) == Running && pa_mainloop_iterate(loop, 1, 0) >= 0) { }
            pa_operation_unref(asking);
            GC.KeepAlive(add);
        }
        pa_context_disconnect(server);
        pa_context_unref(server);
        pa_mainloop_free(loop);
        return names?.ToArray();
    }

    delegate void Told(nint server, nint source, int isLast, nint data);

    [LibraryImport(Library)]
    private static partial nint pa_mainloop_new();

    [LibraryImport(Library)]
    private static partial nint pa_mainloop_get_api(nint loop);

    [LibraryImport(Library)]
    private static partial int pa_mainloop_iterate(nint loop, int waits, nint result);

    [LibraryImport(Library)]
    private static partial void pa_mainloop_free(nint loop);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint pa_context_new(nint api, string name);

    [LibraryImport(Library)]
    private static partial int pa_context_connect(nint context, nint server, int flags, nint spawning);

    [LibraryImport(Library)]
    private static partial int pa_context_get_state(nint context);

    [LibraryImport(Library)]
    private static partial nint pa_context_get_source_info_list(nint context, Told told, nint data);

    [LibraryImport(Library)]
    private static partial void pa_context_disconnect(nint context);

    [LibraryImport(Library)]
    private static partial void pa_context_unref(nint context);

    [LibraryImport(Library)]
    private static partial int pa_operation_get_state(nint operation);

    [LibraryImport(Library)]
    private static partial void pa_operation_unref(nint operation);
}
