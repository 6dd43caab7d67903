using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace NV.Baker;

/// <summary>
/// Where the assets of a recipe come from: files beside it, then the kit's art, then what is made of words. A file of one language
/// or dataset says so before its ending (<c>story.2.json</c>, <c>story.spanish.json</c>, <c>story.spanish_2.json</c>).
/// </summary>
sealed partial class Ingredients(string folder, SpokenLanguage language, Sounds sounds)
{
    /// <summary>What scripts say by name: in each line the clip's name, a tab and the text, or a word that is both.</summary>
    const string SpeechFile = "speech.tsv";

    static readonly string[] _pictures = [".svg", ".png", ".jpg", ".webp"], _texts = [".json", ".txt"];

    static readonly string _art = Path.Combine(Stage.Folder, "Art");

    /// <summary>How large a picture is shown by itself, in pixels of the design; a square if there is no such picture.</summary>
    public static Vector2 SizeOf(string name, string folder) => PictureFile(name, folder) is { } file ? Pictures.SizeOf(file) : new(Pictures.WordSize);

    public static bool HasPicture(string name, string folder) => PictureFile(name, folder) != null;

    /// <summary>A file beside the recipe comes before the kit's art.</summary>
    static string? PictureFile(string name, string folder) =>
        new[] { folder, _art }.SelectMany(place => _pictures.Select(ending => Path.Combine(place, Pictures.FileOf(name) + ending))).FirstOrDefault(File.Exists);

    /// <summary>Everything beside the recipe, and what the texts among it name, each with its variant or "".</summary>
    public List<(Part Part, string Variant)> FindBeside()
    {
        var found = new List<(Part Part, string Variant)>();
        foreach (var file in Directory.GetFiles(folder).Order(StringComparer.Ordinal))
        {
            var (name, variant) = Split(Path.GetFileNameWithoutExtension(file));
            var ending = Path.GetExtension(file);
            if (name + ending == SpeechFile) found.AddRange(Speech(file, variant).Select(part => (part, variant)));
            else if (_pictures.Contains(ending)) found.Add((Pictures.OfFile(name, file), variant));
            else if (_texts.Contains(ending)) found.Add((Part.Of(name, nameof(TextAsset), File.ReadAllBytes(file)), variant));
        }
        foreach (var (text, variant) in found.Where(entry => entry.Part.Type == nameof(TextAsset) && entry.Part.IsReady).ToList())
            foreach (var name in Strings(text.Make()).SelectMany(entry => SmartText.StripTags(entry).Split('\n')).Distinct())
                if (Words.Find(name) is { } word)
                {
                    found.Add((Pictures.OfWord(name, word.Emoji), variant));
                    found.AddRange(sounds.OfText(name, name, LanguageOf(name, word)).Select(part => (part, variant)));
                }
        return found;
    }

    /// <summary>What a scene refers to by name, if it isn't beside the recipe.</summary>
    public IEnumerable<Part> Find(string name, Type type)
    {
        var word = Words.Find(name);
        if (type == typeof(AudioClip))
            return Stage.FindSpoken(name) is { } spoken ? sounds.OfText(name, spoken.Text, spoken.Language) : word != null ? sounds.OfText(name, name, LanguageOf(name, word)) : [];
        if (type != typeof(Picture) && type != typeof(Texture)) return [];
        return PictureFile(name, folder) is { } file ? [Pictures.OfFile(name, file)] : word != null ? [Pictures.OfWord(name, word.Emoji)] : [];
    }

    IEnumerable<Part> Speech(string file, string variant)
    {
        var spoken = variant.StartsWith("spanish", StringComparison.Ordinal) ? SpokenLanguage.Spanish : variant.StartsWith("english", StringComparison.Ordinal) ? SpokenLanguage.English : language;
        return File.ReadLines(file).Where(line => line != "").Select(line => line.Split('\t')).SelectMany(cells => sounds.OfText(cells[0], cells[^1], spoken));
    }

    /// <summary>A few words are the same in both.</summary>
    SpokenLanguage LanguageOf(string name, Word word) =>
        !name.Equals(word.Spanish, StringComparison.OrdinalIgnoreCase) ? SpokenLanguage.English
        : !name.Equals(word.English, StringComparison.OrdinalIgnoreCase) ? SpokenLanguage.Spanish : language;

    static (string Name, string Variant) Split(string name) =>
        Variant().Match(name) is { Success: true } match ? (name[..match.Index], match.Groups[1].Value) : (name, "");

    static IEnumerable<string> Strings(byte[] text)
    {
        var strings = new HashSet<string>();
        if (text.AsSpan().TrimStart(Encoding.UTF8.GetBytes(" \r\n\t\uFEFF")) is not [(byte)'{' or (byte)'[', ..]) return strings;
        var reader = new Utf8JsonReader(text, new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        while (reader.Read())
            if (reader.TokenType == JsonTokenType.String) strings.Add(reader.GetString()!);
        return strings;
    }

    [GeneratedRegex(@"\.((?:english|spanish)(?:_\d+)?|\d+)$")]
    private static partial Regex Variant();
}
