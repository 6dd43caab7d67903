namespace NV.Engine;

/// <summary>Somebody who hears us.</summary>
interface ISpeaker : IDisposable
{
    /// <summary>Waits for room, and takes interleaved stereo. False once nobody hears it, or somebody else should.</summary>
    bool Put(ReadOnlySpan<float> sound);
}
