namespace NV.Engine;

/// <summary>What takes our sound and plays it: the sound server, or a device.</summary>
interface ISpeaker : IDisposable
{
    /// <summary>Waits for room, and takes interleaved stereo. False once nobody hears it, or somebody else should.</summary>
    bool Put(ReadOnlySpan<float> sound);
}
