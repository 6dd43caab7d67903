using Concentus;
using Concentus.Enums;

namespace NV.Engine;

/// <summary>Sound as Opus packets of 20 ms.</summary>
sealed class OpusSound
{
    public const int Rate = 48000;

    /// <summary>How many samples of each channel a packet has.</summary>
    public const int PacketSamples = Rate / 50;

    const int LargestPacket = 1275;

    readonly byte[][] _packets;

    // The same packets on every machine, whatever libraries it has.
    static OpusSound() => OpusCodecFactory.AttemptToUseNativeLibrary = false;

    OpusSound(int delay, byte[][] packets) => (Delay, _packets) = (delay, packets);

    /// <summary>How many samples a decoder gives before the first of the sound.</summary>
    public int Delay { get; }

    public ReadOnlySpan<byte> this[int packet] => packet < _packets.Length ? _packets[packet] : [];

    public static OpusSound Encode(ReadOnlySpan<float> samples, int channels, int bitRate)
    {
        // The way for little delay takes a third of the time of the one for speech, and at half as many bits again sounds closer.
        using var encoder = OpusCodecFactory.CreateEncoder(Rate, channels, OpusApplication.OPUS_APPLICATION_RESTRICTED_LOWDELAY);
        encoder.Bitrate = bitRate;
        encoder.UseVBR = true;
        encoder.Complexity = 2; // more takes longer, and nobody hears it
        var delay = encoder.Lookahead;
        var packets = new byte[CountPackets(samples.Length / channels, delay)][];
        var input = new float[PacketSamples * channels];
        var output = new byte[LargestPacket];
        for (var i = 0; i < packets.Length; i++)
        {
            var rest = samples[Math.Min(i * input.Length, samples.Length)..];
            rest = rest[..Math.Min(rest.Length, input.Length)];
            rest.CopyTo(input);
            input.AsSpan(rest.Length).Clear();
            packets[i] = output[..encoder.Encode(input, PacketSamples, output, output.Length)];
        }
        return new(delay, packets);
    }

    public static IOpusDecoder CreateDecoder(int channels) => OpusCodecFactory.CreateDecoder(Rate, channels);

    public void Write(BinaryWriter writer)
    {
        writer.Write((ushort)Delay);
        foreach (var packet in _packets)
        {
            writer.Write((ushort)packet.Length);
            writer.Write(packet);
        }
    }

    /// <param name="samples">Per channel; they tell how many packets there are.</param>
    public static OpusSound Read(BinaryReader reader, int samples)
    {
        var delay = reader.ReadUInt16();
        var packets = new byte[CountPackets(samples, delay)][];
        for (var i = 0; i < packets.Length; i++)
        {
            var length = reader.ReadUInt16();
            packets[i] = reader.ReadBytes(length);
            if (packets[i].Length < length) throw new EndOfStreamException();
        }
        return new(delay, packets);
    }

    static int CountPackets(int samples, int delay) => (samples + delay + PacketSamples - 1) / PacketSamples;
}
