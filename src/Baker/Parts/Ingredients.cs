using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace NV.Baker;

/// <summary>
/// Where the assets of a recipe come from: files beside it, then the kit's art, then the table of words. A file of one language or
/// dataset says so before its ending (<c>story.2.json</c>, <c>story.spanish.json</c>, <c>story.spanish_2.json</c>).
/// </summary>
sealed partial class Ingredients(string folder)
{
    static readonly string[] _pictures = [".svg", ".png", ".jpg", ".webp"], _texts = [".json", ".txt"];

    static readonly string _art = Path.Combine(Stage.Folder, "Art");

    /// <summary>Everything beside the recipe, and what the texts among it name, each with its variant or "".</summary>
    public List<(Part Part, string Variant)> FindBeside()
    {
        var found = new List<(Part Part, string Variant)>();
        foreach (var file in Directory.GetFiles(folder).Order(StringComparer.Ordinal))
        {
            var (name, variant) = Split(Path.GetFileNameWithoutExtension(file));
            if (OfFile(name, file) is { } part) found.Add((part, variant));
        }
        var names = found.Select(entry => (entry.Part.Name.ToLowerInvariant(), entry.Part.Type)).ToHashSet();
        foreach (var (text, variant) in found.Where(entry => entry.Part.Type == nameof(TextAsset)).ToList())
            foreach (var name in Strings(text.Make()))
                if (Words.Find(name) is { } word && names.Add((name.ToLowerInvariant(), nameof(Picture)))) found.Add((Pictures.OfWord(name, word.Emoji), variant));
        return found;
    }

    /// <summary>What a scene refers to by name, if it isn't beside the recipe.</summary>
    public static Part? Find(string name, Type type)
    {
        if (type != typeof(Picture) && type != typeof(Texture)) return null;
        var file = _pictures.Select(ending => Path.Combine(_art, name + ending)).FirstOrDefault(File.Exists);
        return file != null ? Pictures.OfFile(name, file) : Words.Find(name) is { } word ? Pictures.OfWord(name, word.Emoji) : null;
    }

    /// <summary>How large a picture is shown by itself, in pixels of the design; a square if there is no such picture.</summary>
    public static Vector2 SizeOf(string name, string folder)
    {
        var files = new[] { folder, _art }.SelectMany(place => _pictures.Select(ending => Path.Combine(place, name + ending)));
        return files.FirstOrDefault(File.Exists) is { } file ? Pictures.SizeOf(file) : new(Pictures.WordSize);
    }

    static Part? OfFile(string name, string file)
    {
        var ending = Path.GetExtension(file);
        return _pictures.Contains(ending) ? Pictures.OfFile(name, file) : _texts.Contains(ending) ? Part.Of(name, nameof(TextAsset), File.ReadAllBytes(file)) : null;
    }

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
