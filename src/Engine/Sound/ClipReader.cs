using Concentus;

namespace NV.Engine;

/// <summary>
/// Reads a clip for one listener, mostly onwards, and decodes as it goes. It keeps the samples of a clip that is destroyed meanwhile.
/// </summary>
sealed class ClipReader(AudioClip clip)
{
    /// <summary>How many packets a decoder needs after a jump until it sounds right.</summary>
    const int LeadIn = 8;

    readonly int _channels = clip.Channels, _end = clip.IsDestroyed ? 0 : clip.Samples;
    readonly float[] _plain = clip.Plain;
    readonly OpusSound? _opus = clip.Opus;

    // The last two packets: whoever interpolates reads a few samples again.
    readonly float[][] _decoded = clip.Opus == null ? [] : [new float[OpusSound.PacketSamples * clip.Channels],
        new float[OpusSound.PacketSamples * clip.Channels]];
    IOpusDecoder? _decoder;
    int _next;

    /// <summary>Fills the span with samples of all channels; before the clip's start and after its end there is silence.</summary>
    /// <param name="from">The first sample, counted per channel.</param>
    public void Read(int from, Span<float> values)
    {
        var before = Math.Clamp(-from * _channels, 0, values.Length);
        values[..before].Clear();
        values = values[before..];
        from = Math.Max(from, 0);
        var count = Math.Clamp((_end - from) * _channels, 0, values.Length);
        values[count..].Clear();
        values = values[..count];
        if (_opus == null)
        {
            if (count > 0) _plain.AsSpan(from * _channels, count).CopyTo(values);
            return;
        }
        for (var at = from + _opus.Delay; values.Length > 0;)
        {
            var part = Packet(at / OpusSound.PacketSamples).AsSpan(at % OpusSound.PacketSamples * _channels);
            part = part[..Math.Min(part.Length, values.Length)];
            part.CopyTo(values);
            values = values[part.Length..];
            at += part.Length / _channels;
        }
    }

    float[] Packet(int index)
    {
        if (index >= _next || index < _next - 2)
        {
            _decoder ??= OpusSound.CreateDecoder(_channels);
            if (index < _next || index > _next + LeadIn)
            {
                _decoder.ResetState();
                _next = Math.Max(0, index - LeadIn);
            }
            while (_next <= index) Decode(_next++);
        }
        return _decoded[index & 1];
    }

    void Decode(int index)
    {
        var into = _decoded[index & 1];
        try { _decoder!.Decode(_opus![index], into, OpusSound.PacketSamples, false); }
        catch (Exception) { into.AsSpan().Clear(); } // a damaged packet is 20 ms of silence, whatever the decoder makes of it
    }
}
