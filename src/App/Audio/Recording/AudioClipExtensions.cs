using System.Buffers.Binary;

namespace NV.Recording;

public static class AudioClipExtensions
{
    const int HeaderLength = 44;

    /// <summary>The values of all channels, interleaved.</summary>
    public static float[] GetData(this AudioClip clip)
    {
        var values = new float[clip.Samples * clip.Channels];
        clip.GetSamples(values);
        return values;
    }

    /// <summary>A copy that ends with the last value that is louder than the threshold.</summary>
    public static AudioClip TrimSilence(this AudioClip clip, float threshold)
    {
        var values = clip.GetData();
        var last = Math.Max(0, Array.FindLastIndex(values, value => Math.Abs(value) > threshold));
        var samples = Math.Max(1, last / clip.Channels + 1);
        var trimmed = new AudioClip(clip.Name, samples, clip.Channels, clip.Rate);
        trimmed.SetSamples(values.AsSpan(0, Math.Min(samples * clip.Channels, values.Length)));
        return trimmed;
    }

    /// <summary>
    /// A WAV file with 16 bits for each value. The header replaces the first 22 values, which nobody hears, because the recording service
    /// expects that. The file is never shorter than the header.
    /// </summary>
    public static byte[] GetWavBytes(float[] values, int frequency, int channels)
    {
        var file = new byte[Math.Max(HeaderLength, values.Length * sizeof(short))];
        for (var i = 0; i < values.Length; i++)
            BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(i * sizeof(short)), (short)(Math.Clamp(values[i], -1, 1) * short.MaxValue));
        WriteHeader(file, frequency, channels);
        return file;
    }

    static void WriteHeader(Span<byte> file, int frequency, int channels)
    {
        "RIFF"u8.CopyTo(file);
        BinaryPrimitives.WriteInt32LittleEndian(file[4..], file.Length - 8);
        "WAVEfmt "u8.CopyTo(file[8..]);
        BinaryPrimitives.WriteInt32LittleEndian(file[16..], 16);
        BinaryPrimitives.WriteInt16LittleEndian(file[20..], 1);
        BinaryPrimitives.WriteInt16LittleEndian(file[22..], (short)channels);
        BinaryPrimitives.WriteInt32LittleEndian(file[24..], frequency);
        BinaryPrimitives.WriteInt32LittleEndian(file[28..], frequency * channels * sizeof(short));
        BinaryPrimitives.WriteInt16LittleEndian(file[32..], (short)(channels * sizeof(short)));
        BinaryPrimitives.WriteInt16LittleEndian(file[34..], 16);
        "data"u8.CopyTo(file[36..]);
        BinaryPrimitives.WriteInt32LittleEndian(file[40..], file.Length - HeaderLength);
    }
}
