using System.Runtime.InteropServices;

namespace NV.Engine;

/// <summary>
/// What the sound server's microphone hears, taken by a thread of ours. SDL takes one piece each time that the server calls, however many
/// are there: it falls behind, and up to half of what was said is missing at the end.
/// </summary>
sealed partial class PulseRecording : IDisposable
{
    const string Library = "libpulse-simple.so.0";
    const int Recording = 2, LittleEndianFloats = 5;

    readonly Lock _taking = new();
    readonly Queue<float[]> _heard = [];
    volatile bool _isEnding;

    PulseRecording(Task<nint> connecting, int rate) =>
        new Thread(() => Listen(connecting.Result, rate / 50)) { Name = "Microphone", IsBackground = true }.Start();

    /// <summary>
    /// One channel. Null where no such server can record. One that hangs is waited for no longer than the program's patience: what it hears
    /// comes when it goes on.
    /// </summary>
    public static PulseRecording? Start(int rate)
    {
        if (!NativeLibrary.TryLoad(Library, out _)) return null;
        var connecting = Task.Run(() => Connect(rate));
        return connecting.Wait(SoundSystem.Patience) && connecting.Result == 0 ? null : new(connecting, rate);
    }

    /// <summary>What was heard since the last call, piece by piece; null when there is no more.</summary>
    public float[]? Take()
    {
        lock (_taking) return _heard.TryDequeue(out var piece) ? piece : null;
    }

    public void Dispose() => _isEnding = true;

    static nint Connect(int rate)
    {
        var format = new Format { Kind = LittleEndianFloats, Rate = (uint)rate, Channels = 1 };
        var buffer = new Buffer { Most = uint.MaxValue, Piece = (uint)(rate / 50 * sizeof(float)) };
        return pa_simple_new(0, "Nuvela", Recording, 0, "Microphone", format, 0, buffer, 0);
    }

    void Listen(nint server, int samples)
    {
        if (server == 0) return;
        var piece = new float[samples];
        while (!_isEnding && pa_simple_read(server, piece, (nuint)(samples * sizeof(float)), 0) >= 0)
        {
            lock (_taking) _heard.Enqueue(piece);
            piece = new float[samples];
        }
        pa_simple_free(server);
    }

    struct Format
    {
        public int Kind;
        public uint Rate;
        public byte Channels;
    }

    struct Buffer
    {
        public uint Most, Target, Ahead, Least, Piece;
    }

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint pa_simple_new(nint server, string name, int direction, nint device, string stream, in Format format,
        nint channels, in Buffer buffer, nint error);

    [LibraryImport(Library)]
    private static partial int pa_simple_read(nint server, [Out] float[] data, nuint bytes, nint error);

    [LibraryImport(Library)]
    private static partial void pa_simple_free(nint server);
}
