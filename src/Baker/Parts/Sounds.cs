using System.Text;

namespace NV.Baker;

/// <summary>The clips that bundles hold: spoken texts, with the times of their words, and effects.</summary>
sealed class Sounds(string folder) : IDisposable
{
    readonly SoundCache _cache = new(folder);
    readonly Lazy<Speech> _speech = new(() => new(new(folder)));

    /// <summary>The version of all speech: another one when texts would sound otherwise.</summary>
    public string Version => _speech.Value.KeyOf("", SpokenLanguage.English) + _speech.Value.KeyOf("", SpokenLanguage.Spanish);

    /// <summary>A clip, and beside it the cue file that lets words light up while they are heard.</summary>
    /// <param name="written">The word that is shown, where others are only read.</param>
    public IEnumerable<Part> OfText(string name, string text, SpokenLanguage language, string? written = null)
    {
        if (UnfitWords.FindIn(text, language.Code()) is { } unfit)
            throw new RecipeException($"Nobody may hear '{unfit}', and '{name}' says it: let it say something else.");
        var key = Part.KeyOf(_speech.Value.KeyOf(text, language));
        yield return new(name, nameof(AudioClip), key, () => Write(_speech.Value.Say(text, language).Clip)) { IsReady = true };
        yield return new(name + ".json", nameof(TextAsset), Part.KeyOf($"cues {Cues.Version} {written}{key}"),
            () => Encoding.UTF8.GetBytes(Cues.ToJson(Spoken(), written ?? text))) { IsReady = true };

        IReadOnlyList<SpokenWord> Spoken()
        {
            var words = _speech.Value.Say(text, language).Words;
            if (written == null) return words;
            if (words is [var only]) return [only with { Text = written }];
            var sounds = words.Where(word => word.Text is not ("short" or "long")); // "/short a/" is a single one
            return written.Split(' ') is var parts && parts.Length == sounds.Count()
                ? [.. sounds.Zip(parts, (sound, part) => sound with { Text = part })] : words;
        }
    }

    public IEnumerable<Part> OfEffects() =>
        Effects.Names.Select(name => new Part(name, nameof(AudioClip), Part.KeyOf($"effect {Effects.Version} {name}"),
            () => Write(Effects.Make(name, _cache))) { IsReady = true });

    public void Dispose()
    {
        if (_speech.IsValueCreated) _speech.Value.Dispose();
    }

    static byte[] Write(AudioClip clip)
    {
        using var stream = new MemoryStream();
        clip.Write(stream);
        return stream.ToArray();
    }
}
