using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace NV.Baker;

/// <summary>Sounds that took a while to make, in a folder that many threads and processes may share.</summary>
sealed class SoundCache(string folder)
{
    readonly ConcurrentDictionary<string, Lazy<SpokenText>> _making = new();

    /// <param name="recipe">All that decides how the sound comes out, versions included.</param>
    public SpokenText Get(string recipe, Func<SpokenText> make)
    {
        var hash = SHA256.HashData(Encoding.UTF8.GetBytes(recipe));
        var file = Path.Combine(folder, Convert.ToHexStringLower(hash.AsSpan(0, 16)) + ".sound");
        if (Load(file) is { } known) return known;
        // A clip and its cue file want the same sound at the same time.
        var making = _making.GetOrAdd(file, _ => new(() =>
        {
            if (Load(file) is { } sooner) return sooner;
            var made = make();
            Store(file, made);
            return made;
        }));
        try { return making.Value; }
        finally { _making.TryRemove(file, out _); }
    }

    static SpokenText? Load(string file)
    {
        if (!File.Exists(file)) return null;
        try
        {
            using var stream = new MemoryStream(File.ReadAllBytes(file));
            using var reader = new BinaryReader(stream);
            var words = new SpokenWord[reader.ReadUInt16()];
            for (var i = 0; i < words.Length; i++) words[i] = new(reader.ReadString(), reader.ReadSingle(), reader.ReadSingle());
            return new(AudioClip.Read(stream), words);
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException) { return null; } // damaged: made again
    }

    static void Store(string file, SpokenText sound)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write((ushort)sound.Words.Length);
        foreach (var word in sound.Words)
        {
            writer.Write(word.Text);
            writer.Write(word.Start);
            writer.Write(word.End);
        }
        sound.Clip.Write(stream);
        SafeFile.Write(file, stream.ToArray());
    }
}
