namespace NV.Engine;

/// <summary>
/// A sound: interleaved samples from −1 to 1. Bundles hold long ones as Opus, which is decoded while it plays; a clip that is
/// made or written to at run time holds plain samples.
/// </summary>
public sealed class AudioClip : Asset
{
    const byte PlainKind = 1, OpusKind = 2;
    const int MostSamples = 30 * 60 * OpusSound.Rate;

    float[] _plain = [];

    AudioClip() { }

    /// <summary>A clip of silence, to be written to.</summary>
    /// <param name="samples">Per channel.</param>
    public AudioClip(string name, int samples, int channels, int rate) : this(name, new float[samples * channels], channels, rate) { }

    /// <summary>Takes over the samples.</summary>
    internal AudioClip(string name, float[] samples, int channels, int rate)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(channels, 1);
        ArgumentOutOfRangeException.ThrowIfLessThan(rate, 1);
        (Name, Samples, Channels, Rate, _plain) = (name, samples.Length / channels, channels, rate, samples);
    }

    public static implicit operator AudioClip(string name) => new() { Name = name, IsReference = true };

    /// <summary>Its length in seconds.</summary>
    public float Length => Samples / (float)Rate;

    /// <summary>How many samples each channel has.</summary>
    public int Samples { get; private init; }

    public int Channels { get; private init; } = 1;

    /// <summary>How many samples a second has.</summary>
    public int Rate { get; private init; } = OpusSound.Rate;

    /// <summary>The packets of its sound; null when the samples are plain.</summary>
    internal OpusSound? Opus { get; private set; }

    internal float[] Plain => _plain;

    /// <summary>Copies samples of all channels; after the clip's end come zeros.</summary>
    /// <param name="from">The first sample, counted per channel.</param>
    public void GetSamples(Span<float> values, int from = 0) => new ClipReader(this).Read(from, values);

    /// <summary>Overwrites samples of all channels, also while they play. What goes beyond the clip's end is left out.</summary>
    /// <param name="from">The first sample, counted per channel.</param>
    public void SetSamples(ReadOnlySpan<float> values, int from = 0)
    {
        if (Opus != null)
        {
            var plain = new float[Samples * Channels];
            GetSamples(plain);
            (_plain, Opus) = (plain, null);
        }
        var room = _plain.AsSpan(Math.Min(from * Channels, _plain.Length));
        values[..Math.Min(values.Length, room.Length)].CopyTo(room);
    }

    /// <summary>The same sound as Opus. It must have <see cref="OpusSound.Rate"/> samples a second.</summary>
    /// <param name="bitRate">Bits a second: 36,000 do for speech.</param>
    internal AudioClip Compress(int bitRate)
    {
        if (Rate != OpusSound.Rate)
            throw new ArgumentException($"Only sound with {OpusSound.Rate} samples a second can become Opus; '{Name}' has {Rate}.");
        return new() { Name = Name, Samples = Samples, Channels = Channels, Opus = OpusSound.Encode(_plain, Channels, bitRate) };
    }

    /// <summary>Writes the clip without its name, plain samples as 16 bits.</summary>
    public void Write(Stream stream)
    {
        using var writer = new BinaryWriter(stream, System.Text.Encoding.UTF8, leaveOpen: true);
        writer.Write(Opus == null ? PlainKind : OpusKind);
        writer.Write((byte)Channels);
        writer.Write(Rate);
        writer.Write(Samples);
        if (Opus != null) Opus.Write(writer);
        else
            foreach (var value in _plain) writer.Write((short)MathF.Round(Math.Clamp(value, -1, 1) * short.MaxValue));
    }

    /// <summary>Reads what <see cref="Write"/> wrote.</summary>
    /// <exception cref="InvalidDataException">The data is broken.</exception>
    public static AudioClip Read(Stream stream)
    {
        using var reader = new BinaryReader(stream, System.Text.Encoding.UTF8, leaveOpen: true);
        try
        {
            var kind = reader.ReadByte();
            int channels = reader.ReadByte(), rate = reader.ReadInt32(), samples = reader.ReadInt32();
            if (kind is not (PlainKind or OpusKind) || channels is 0 or > 2 || rate is < 1000 or > 192000 || samples is < 0 or > MostSamples
                || (kind == OpusKind && rate != OpusSound.Rate))
                throw new InvalidDataException("This is no sound clip.");
            return kind == OpusKind
                ? new() { Samples = samples, Channels = channels, Opus = OpusSound.Read(reader, samples) }
                : new("", ReadPlain(reader, samples * channels), channels, rate);
        }
        catch (EndOfStreamException exception)
        {
            throw new InvalidDataException("The sound clip ends too early.", exception);
        }
    }

    protected override void Release() => (_plain, Opus) = ([], null);

    static float[] ReadPlain(BinaryReader reader, int count)
    {
        var bytes = reader.ReadBytes(count * sizeof(short));
        if (bytes.Length < count * sizeof(short)) throw new EndOfStreamException();
        var samples = new float[count];
        for (var i = 0; i < count; i++) samples[i] = BitConverter.ToInt16(bytes, i * sizeof(short)) / (float)short.MaxValue;
        return samples;
    }
}
