using System.Collections.Concurrent;

namespace NV.Baker;

public static partial class Stage
{
    const int LongestClipName = 60;

    static readonly ConcurrentDictionary<string, (string Text, SpokenLanguage Language)> _spoken = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The clip of a text, spoken when baking; beside it lies a cue file of the same name. A recording of that name takes its place.</summary>
    public static AudioClip Say(string text) => Spoken(text, SpokenLanguage.English);

    /// <summary>The same in Spanish.</summary>
    public static AudioClip Di(string text) => Spoken(text, SpokenLanguage.Spanish);

    internal static (string Text, SpokenLanguage Language)? FindSpoken(string clip) => _spoken.TryGetValue(clip, out var spoken) ? spoken : null;

    /// <summary>Named after its first words, so that a recording can be made for it.</summary>
    static AudioClip Spoken(string text, SpokenLanguage language)
    {
        var name = string.Join('-', TextLayout.WordPattern.Matches(text).Select(word => word.Value.ToLowerInvariant()));
        if (name.Length > LongestClipName) name = $"{name[..LongestClipName]}-{Part.KeyOf(text)[..6]}";
        return _spoken.GetOrAdd(name, (text, language)) is var known && known.Language == language ? name : throw new RecipeException($"'{text}' is said in both languages: the clip needs two names.");
    }
}
