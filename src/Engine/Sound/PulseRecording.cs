namespace NV.Engine;

/// <summary>
/// What the sound server's microphone hears, taken by a thread of ours. SDL takes one piece each time that the server calls, however many
/// are there: it falls behind, and up to half of what was said is missing at the end.
/// </summary>
sealed class PulseRecording : IDisposable
{
    readonly Lock _taking = new();
    readonly Queue<float[]> _heard = [];
    volatile bool _isEnding;

    PulseRecording(Task<PulseStream?> connecting, int rate) =>
        new Thread(() => Listen(connecting.Result, rate / 50)) { Name = "Microphone", IsBackground = true }.Start();

    /// <summary>
    /// One channel. Null where no such server can record. One that hangs is waited for no longer than the program's patience: what it hears
    /// comes when it goes on.
    /// </summary>
    public static PulseRecording? Start(string? device, int rate)
    {
        var connecting = Task.Run(() => PulseStream.Record(device, rate));
        return connecting.Wait(SoundSystem.Patience) && connecting.Result == null ? null : new(connecting, rate);
    }

    /// <summary>What was heard since the last call, piece by piece; null when there is no more.</summary>
    public float[]? Take()
    {
        lock (_taking) return _heard.TryDequeue(out var piece) ? piece : null;
    }

    public void Dispose() => _isEnding = true;

    void Listen(PulseStream? stream, int samples)
    {
        using var server = stream;
        var piece = new float[samples];
        while (!_isEnding && server?.Take(piece) == true)
        {
            lock (_taking) _heard.Enqueue(piece);
            piece = new float[samples];
        }
    }
}
