using System.Runtime.InteropServices;

namespace NV.Engine;

/// <summary>
/// Sound to or from the system's sound server, where that speaks PulseAudio's protocol, as nearly all do. The server chooses the device,
/// and moves on to another when one is pulled out or plugged in. All calls wait for the server, however long it hangs: they belong on
/// threads for which nobody waits.
/// </summary>
sealed unsafe partial class PulseStream : ISpeaker
{
    const string Library = "libpulse-simple.so.0";
    const int Playing = 1, Recording = 2, LittleEndianFloats = 5;
    const uint ServersChoice = uint.MaxValue;

    /// <summary>
    /// How many seconds of sound the server keeps. When we are held up for longer, there is a gap. While anything sounds, what begins is
    /// heard that much later.
    /// </summary>
    const double Ahead = 0.12;

    readonly nint _stream;

    PulseStream(nint stream) => _stream = stream;

    /// <summary>Interleaved stereo. Null without a server, or when that has nothing to play on.</summary>
    public static PulseStream? Play() => Open(Playing, null, AudioMixer.Rate, 2, new() { Most = ServersChoice,
        Target = Bytes(Ahead, 2 * AudioMixer.Rate), Start = ServersChoice, Least = Bytes(0.01, 2 * AudioMixer.Rate) });

    /// <summary>Opens a stream that records one channel; null when nothing can record.</summary>
    /// <param name="device">Null is the server's choice.</param>
    public static PulseStream? Record(string? device, int rate) => Open(Recording, device, rate, 1, new() { Most = ServersChoice,
        Piece = Bytes(0.02, rate) });

    public bool Put(ReadOnlySpan<float> sound)
    {
        fixed (float* samples = sound) return pa_simple_write(_stream, samples, (nuint)(sound.Length * sizeof(float)), 0) >= 0;
    }

    /// <summary>Waits until all of it is filled; false when no more comes.</summary>
    public bool Take(Span<float> sound)
    {
        fixed (float* samples = sound) return pa_simple_read(_stream, samples, (nuint)(sound.Length * sizeof(float)), 0) >= 0;
    }

    public void Dispose() => pa_simple_free(_stream);

    static PulseStream? Open(int direction, string? device, int rate, byte channels, in Buffer buffer)
    {
        if (!PulseServer.IsUsed) return null;
        var format = new Format { Kind = LittleEndianFloats, Rate = (uint)rate, Channels = channels };
        var stream = pa_simple_new(0, "Nuvela", direction, device, "Nuvela", format, 0, buffer, 0);
        return stream == 0 ? null : new(stream);
    }

    static uint Bytes(double seconds, int rate) => (uint)(seconds * rate) * sizeof(float);

    struct Format
    {
        public int Kind;
        public uint Rate;
        public byte Channels;
    }

    struct Buffer
    {
        public uint Most, Target, Start, Least, Piece;
    }

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint pa_simple_new(nint server, string name, int direction, string? device, string stream,
        in Format format, nint channels, in Buffer buffer, nint error);

    [LibraryImport(Library)]
    private static partial int pa_simple_write(nint stream, float* data, nuint bytes, nint error);

    [LibraryImport(Library)]
    private static partial int pa_simple_read(nint stream, float* data, nuint bytes, nint error);

    [LibraryImport(Library)]
    private static partial void pa_simple_free(nint stream);
}
