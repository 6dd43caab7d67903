using System.Runtime.InteropServices;

namespace NV.Engine;

/// <summary>
/// The system's sound server, where it speaks PulseAudio's protocol. SDL crashes when one has no device at all, be it from the start or
/// because the last one was pulled out. Nearly all servers load a module that puts a silent device in its place; the others are asked to.
/// Nor does SDL tell that a server has ended: of several devices, it still lists all but one. So a connection of ours stays open.
/// </summary>
static partial class PulseServer
{
    const string Library = "libpulse.so.0";
    const int Ready = 4, Running = 0;

    static readonly Lock _using = new();
    static nint _loop, _server;

    /// <summary>The server that was there has ended, perhaps to start again.</summary>
    public static bool HasEnded
    {
        get
        {
            lock (_using)
            {
                if (_server == 0) return false;
                while (pa_mainloop_iterate(_loop, 0, 0) > 0) { }
                return pa_context_get_state(_server) != Ready;
            }
        }
    }

    public static void KeepDevice()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad(Library, out _)) return;
        lock (_using)
        {
            Leave();
            _loop = pa_mainloop_new();
            _server = pa_context_new(pa_mainloop_get_api(_loop), "Nuvela");
            if (_server != 0 && pa_context_connect(_server, 0, 0, 0) >= 0)
                while (pa_context_get_state(_server) is > 0 and < Ready && pa_mainloop_iterate(_loop, 1, 0) >= 0) { }
            if (_server == 0 || pa_context_get_state(_server) != Ready)
            {
                Leave();
                return;
            }
            var loading = pa_context_load_module(_server, "module-always-sink", "", 0, 0); // fails where it is loaded already
            while (loading != 0 && pa_operation_get_state(loading) == Running && pa_mainloop_iterate(_loop, 1, 0) >= 0) { }
            if (loading != 0) pa_operation_unref(loading);
        }
    }

    /// <summary>Ends the connection.</summary>
    public static void Leave()
    {
        lock (_using)
        {
            if (_server != 0)
            {
                pa_context_disconnect(_server);
                pa_context_unref(_server);
            }
            if (_loop != 0) pa_mainloop_free(_loop);
            (_loop, _server) = (0, 0);
        }
    }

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

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint pa_context_load_module(nint context, string name, string argument, nint done, nint data);

    [LibraryImport(Library)]
    private static partial void pa_context_disconnect(nint context);

    [LibraryImport(Library)]
    private static partial void pa_context_unref(nint context);

    [LibraryImport(Library)]
    private static partial int pa_operation_get_state(nint operation);

    [LibraryImport(Library)]
    private static partial void pa_operation_unref(nint operation);
}
