using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace NV.Baker;

/// <summary>
/// Where the assets of a recipe come from: files beside it, words, the kit's art, and illustrations. A file of one language
/// or dataset says so before its ending (<c>story.2.json</c>, <c>story.spanish.json</c>, <c>story.spanish_2.json</c>).
/// </summary>
sealed partial class Ingredients(string folder, Sounds sounds)
{
    const string Questions = "questions";

    /// <summary>What scripts say by name: in each line the clip's name, a tab and the text, or a word that is both.</summary>
    const string SpeechFile = "speech.tsv";

    /// <summary>Pictures that scripts ask for by names of their own: in each line that name, a tab and a picture or an emoji.</summary>
    const string PicturesFile = "pictures.tsv";

    static readonly string[] _pictures = [".svg", ".png", ".jpg", ".webp"], _texts = [".json", ".txt"];

    /// <summary>What stands before the name of a picture of the kit's art for which there is a word, too: "art/fish".</summary>
    const string Art = "art/";

    static readonly string _art = Path.Combine(Stage.Folder, "Art");

    /// <summary>The files of all drawings of the kit.</summary>
    public static string[] Drawings => Directory.GetFiles(_art, "*.svg");

    readonly SpokenLanguage _language = LanguageOf(folder);
    Questionnaire? _questions;

    /// <summary>What belongs to no product, such as the program's own screens, is in English.</summary>
    public static SpokenLanguage LanguageOf(string folder) => Product.Match(folder).Groups[1].Value switch
    {
        "" or "English" => SpokenLanguage.English,
        "Spanish" => SpokenLanguage.Spanish,
        var other => throw new NotSupportedException($"No voice speaks {other}."),
    };

    /// <summary>How large a picture is shown by itself, in pixels of the design; a square if there is no such picture.</summary>
    public static Vector2 SizeOf(string name, string folder) =>
        People.SizeOf(name) ?? SceneThings.SizeOf(name)
            ?? (PictureFile(name, folder) is { } file ? Pictures.SizeOf(file) : new(Pictures.WordSize));

    /// <summary>The name of a thing of the art, whatever words there are; a file beside the recipe comes first.</summary>
    public static string ThingOf(string name, string folder) =>
        Beside(name, folder) == null && Beside(name, _art) != null ? Art + name : name;

    public static bool HasPicture(string name, string folder) => PictureFile(name, folder) != null;

    /// <summary>A file beside the recipe comes first, then words, the kit's art, and illustrations.</summary>
    static string? PictureFile(string name, string folder) =>
        name.StartsWith(Art, StringComparison.Ordinal) ? Beside(name[Art.Length..], _art)
        : Beside(name, folder) is { } own ? own
        : Words.Picture(name, LanguageOf(folder)) != null ? null
        : Beside(name, _art) ?? Illustrations.Find(Pictures.FileOf(name));

    static string? Beside(string name, string folder) =>
        new[] { Pictures.FileOf(name), People.DrawingOf(Pictures.FileOf(name)) }
            .SelectMany(file => _pictures.Select(ending => Path.Combine(folder, file + ending))).FirstOrDefault(File.Exists);

    /// <summary>Finds everything beside the recipe, and what the texts among it name, each with its variant or "".</summary>
    /// <param name="questions">What the recipe asks: each of its texts can be said. A reading in the speech file comes first.</param>
    public List<(Part Part, string Variant)> FindBeside(Questionnaire? questions = null)
    {
        _questions = questions;
        var found = new List<(Part Part, string Variant)>();
        if (questions != null) found.Add((Part.Of(Questions, nameof(TextAsset), questions.Data), ""));
        foreach (var file in Directory.GetFiles(folder).Order(StringComparer.Ordinal))
        {
            var (name, variant) = Split(Path.GetFileNameWithoutExtension(file));
            var ending = Path.GetExtension(file);
            if (name + ending == SpeechFile) found.AddRange(Speech(file, variant).Select(part => (part, variant)));
            else if (name + ending == PicturesFile) found.AddRange(Named(file).Select(part => (part, variant)));
            else if (_pictures.Contains(ending)) found.Add((Pictures.OfFile(name, file), variant));
            else if (_texts.Contains(ending)) found.Add((Part.Of(name, nameof(TextAsset),
                System.Text.Encoding.UTF8.GetBytes(Passages.Insert(File.ReadAllText(file)))), variant));
        }
        // Not in cue files: to read those, the texts would have to be spoken.
        var texts = found.Where(entry => entry.Part is { Type: nameof(TextAsset), IsReady: true } part
            && !part.Name.EndsWith(".json", StringComparison.Ordinal));
        foreach (var (text, variant) in texts.ToList())
            foreach (var name in Strings(text.Make()).SelectMany(SmartText.LinesOf).Distinct())
                if (Words.Picture(name, LanguageIn(variant)) is { } picture)
                    Add(name, sounds.OfText(name, name, LanguageIn(variant)).Prepend(picture), variant, text.Name == Questions);
                else if (Illustrations.Find(name) is { } file) Add(name, [Pictures.OfFile(name, file)], variant, text.Name == Questions);
        if (questions == null) return found;
        foreach (var text in questions.Spoken.SelectMany(SmartText.LinesOf).Distinct())
        {
            if (Passages.PictureOf(text) is { } picture) Add(text, [Pictures.OfFile(text, Illustrations.Find(picture)!)]);
            if (Illustrations.Find(text) == null)
                Add(text, sounds.OfText(text, LetterSounds.Reading(text, _language, questions), _language));
        }
        if (questions.SaysParts)
            foreach (var word in PictureWord.In(_language).Where(word => word.InParts != null && questions.Spoken.Contains(word.Text)))
                Add(word.Text, sounds.OfText(WordPicture.Slowly(word.Text), word.InParts!, _language,
                    word.LettersBySound == "" ? null : word.LettersBySound));
        return found;

        void Add(string text, IEnumerable<Part> parts, string variant = "", bool isAsked = true) =>
            found.AddRange(parts.Select(part => (isAsked ? InDatasets(text, part) : part, variant)));
    }

    /// <summary>What a scene refers to by name, if it isn't beside the recipe.</summary>
    public IEnumerable<Part> Find(string name, Type type)
    {
        var word = Words.Picture(name, _language);
        if (type == typeof(AudioClip))
            return Voice.FindSpoken(name) is { } spoken ? sounds.OfText(name, spoken.Text, spoken.Language)
                : word != null ? sounds.OfText(name, name, _language) : [];
        if (type != typeof(Picture) && type != typeof(Texture)) return [];
        if (AvatarDrawings.Find(name) is { } drawing) return [drawing];
        return PictureFile(name, folder) is { } file ? [Pictures.OfFile(name, file)] : word != null ? [word] : [];
    }

    /// <summary>Any picture that a recipe can name, under a name of its own.</summary>
    /// <param name="radius">Of the corners that are cut off.</param>
    /// <param name="width">Left out, its own size.</param>
    public Part Picture(string name, string picture, float radius = 0, float width = 0) => InDatasets(name,
        PictureFile(picture, folder) is { } file ? Pictures.OfFile(name, file, picture, radius, width)
        : Words.Picture(picture, _language) is { } word ? word with { Name = name }
        : picture != "" && !picture.Any(char.IsAsciiLetter) ? Pictures.OfWord(name, picture)
        : throw new RecipeException($"There is no picture '{picture}' for '{name}'."));

    public IEnumerable<Part> VoiceOf(string name, string text, SpokenLanguage language) =>
        sounds.OfText(name, text, language).Select(part => InDatasets(text, part));

    /// <summary>What belongs to a text is only for the datasets that alone have it.</summary>
    Part InDatasets(string text, Part part) => part with { Datasets = _questions?.DatasetsWith(text) ?? [] };

    IEnumerable<Part> Speech(string file, string variant) =>
        File.ReadLines(file).Where(line => line != "").Select(line => line.Split('\t'))
            .SelectMany(cells => sounds.OfText(cells[0], cells[^1], LanguageIn(variant), Written(cells)));

    /// <summary>
    /// What captions write instead of the reading: "A" for the letter "A.", and for a syllable that is spoken by letters that sound like
    /// it ("gur") the syllable itself ("ger").
    /// </summary>
    static string? Written(string[] cells) => cells is not [var name, var reading] ? null
        : reading is [var letter, '.'] ? $"{letter}" : (name + reading).All(char.IsLetter) ? name : null;

    IEnumerable<Part> Named(string table) => File.ReadLines(table).Where(line => line != "").Select(line => line.Split('\t'))
        .Select(cells => Picture(cells[0], cells[1]));

    SpokenLanguage LanguageIn(string variant) => variant.StartsWith("spanish", StringComparison.Ordinal) ? SpokenLanguage.Spanish
        : variant.StartsWith("english", StringComparison.Ordinal) ? SpokenLanguage.English : _language;

    static (string Name, string Variant) Split(string name) =>
        Variant.Match(name) is { Success: true } match ? (name[..match.Index], match.Groups[1].Value) : (name, "");

    static IEnumerable<string> Strings(byte[] text)
    {
        var strings = new HashSet<string>();
        if (text.AsSpan().TrimStart(Encoding.UTF8.GetBytes(" \r\n\t\uFEFF")) is not [(byte)'{' or (byte)'[', ..]) return strings;
        var reader = new Utf8JsonReader(text, new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        while (reader.Read())
            if (reader.TokenType == JsonTokenType.String) strings.Add(reader.GetString()!);
        return strings;
    }

    [GeneratedRegex("/Activities/([^/]+)")]
    private static partial Regex Product { get; }

    [GeneratedRegex(@"\.((?:english|spanish)(?:_\d+)?|\d+)$")]
    private static partial Regex Variant { get; }
}
