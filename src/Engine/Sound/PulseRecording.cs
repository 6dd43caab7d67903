namespace NV.Engine;

/// <summary>
/// What the sound server's microphone hears, taken by a thread of ours. SDL takes one piece each time that the server calls, however many
/// are there: it falls behind, and up to half of what was said is missing at the end.
/// </summary>
sealed class PulseRecording : IDisposable
{
    /// <summary>How long it takes until a server that has ended is looked for again: what is said from then on is recorded, too.</summary>
    static readonly TimeSpan _rest = TimeSpan.FromSeconds(0.5);

    readonly Lock _taking = new();
    readonly Queue<float[]> _heard = [];
    volatile bool _isEnding;

    PulseRecording(Task<PulseStream?> connecting, Func<PulseStream?> connect, int samples) =>
        new Thread(() => Listen(connecting.Result, connect, samples)) { Name = "Microphone", IsBackground = true }.Start();

    /// <summary>
    /// Records one channel; null where no such server can. One that hangs is waited for no longer than the program's patience: what it
    /// hears comes when it goes on.
    /// </summary>
    public static PulseRecording? Start(string? device, int rate)
    {
        var connect = () => PulseStream.Record(device, rate);
        var connecting = Task.Run(connect);
        return connecting.Wait(SoundSystem.Patience) && connecting.Result == null ? null : new(connecting, connect, rate / 50);
    }

    /// <summary>What was heard since the last call, piece by piece; null when there is no more.</summary>
    public float[]? Take()
    {
        lock (_taking) return _heard.TryDequeue(out var piece) ? piece : null;
    }

    public void Dispose() => _isEnding = true;

    void Listen(PulseStream? server, Func<PulseStream?> connect, int samples)
    {
        while (!_isEnding)
        {
            var piece = new float[samples];
            if (server?.Take(piece) == true)
            {
                lock (_taking) _heard.Enqueue(piece);
                continue;
            }
            server?.Dispose();
            Thread.Sleep(_rest);
            server = connect();
        }
        server?.Dispose();
    }
}
