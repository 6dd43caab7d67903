using Xunit;
using static NV.Engine.Tests.TestSounds;

namespace NV.Engine.Tests;

public class AudioClipTests
{
    [Theory]
    [InlineData(false, 1), InlineData(false, 2), InlineData(true, 1), InlineData(true, 2)]
    public void A_stored_clip_keeps_its_exact_length_and_its_sound(bool isCompressed, int channels)
    {
        var clip = Tone(0.7123, channels: channels);
        using var stream = new MemoryStream();
        (isCompressed ? clip.Compress(64000) : clip).Write(stream);
        stream.Position = 0;

        var read = AudioClip.Read(stream);

        Assert.Equal((clip.Samples, clip.Channels, clip.Rate, clip.Length), (read.Samples, read.Channels, read.Rate, read.Length));
        var difference = Samples(clip).Zip(Samples(read), (a, b) => a - b).ToArray();
        Assert.True(Loudness(difference) < (isCompressed ? 0.03 : 0.0001), $"off by {Loudness(difference)}");
        if (isCompressed) Assert.True(stream.Length < clip.Samples * channels / 4);
    }

    [Fact]
    public void A_compressed_clip_sounds_the_same_wherever_one_begins()
    {
        var clip = Tone(1).Compress(64000);
        var reader = new ClipReader(clip);
        var whole = Samples(clip);
        foreach (var from in new[] { 30000, 29998, 100, 47000, -10 })
        {
            var part = new float[2000];
            reader.Read(from, part);
            for (var i = 0; i < part.Length; i++)
                Assert.Equal(from + i >= 0 && from + i < whole.Length ? whole[from + i] : 0, part[i], 0.01);
        }
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void Broken_data_is_refused(bool isCompressed)
    {
        using var stream = new MemoryStream();
        var clip = Tone(0.1);
        (isCompressed ? clip.Compress(24000) : clip).Write(stream);
        var data = stream.ToArray();
        foreach (var length in new[] { 0, 5, 11, data.Length / 2, data.Length - 1 })
            Assert.Throws<InvalidDataException>(() => AudioClip.Read(new MemoryStream(data[..length])));
        Assert.Throws<InvalidDataException>(() => AudioClip.Read(new MemoryStream([9, .. data[1..]])));

        // Damage inside is heard as a gap at most.
        for (var i = 14; isCompressed && i < data.Length; i += 7) data[i] ^= 0x55;
        try { Assert.Equal(clip.Samples, Samples(AudioClip.Read(new MemoryStream(data))).Length); }
        catch (InvalidDataException) { }
    }

    [Fact]
    public void Samples_can_be_written()
    {
        var clip = new AudioClip("recording", 10, 1, 12000);
        clip.SetSamples([0.5f, -0.5f, 1], 8);
        Assert.Equal([0, 0.5f, -0.5f, 0, 0], Samples(clip, 7, 5));

        var compressed = Tone(0.1).Compress(64000);
        compressed.SetSamples([1], 100);
        Assert.Equal(1, Samples(compressed, 100, 1)[0]);
        Assert.Equal(4800, compressed.Samples);
    }
}
