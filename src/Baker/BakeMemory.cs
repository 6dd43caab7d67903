using System.Text;
using System.Text.Json.Nodes;

namespace NV.Baker;

/// <summary>
/// What recipes came to the last time, and of which files: as long as these and the program are the same, a recipe isn't run again.
/// </summary>
sealed class BakeMemory
{
    static readonly string[] _pictures = [".svg", ".png", ".jpg", ".webp"];

    [ThreadStatic] static HashSet<string>? _used;

    readonly string _file, _shared;
    readonly Dictionary<string, JsonNode> _recipes = [];

    /// <param name="voices">Tells how texts would sound.</param>
    public BakeMemory(string file, string voices)
    {
        (_file, _shared) = (file, StampOfShared(Path.Combine(Stage.Folder, "..")) + voices);
        if (!Bakery.IsThere(file)) return;
        if (JsonNode.Parse(File.ReadAllBytes(file)) is not { } known || (string?)known["shared"] != _shared) return;
        foreach (var (recipe, entry) in known["recipes"]!.AsObject()) _recipes[recipe] = entry!;
        Shapes = [.. known["shapes"]!.AsArray().Select(name => (string)name!)];
    }

    /// <summary>The names of all shapes in the bundle that scenes share.</summary>
    public HashSet<string> Shapes { get; private set; } = [];

    /// <summary>Tells that the recipe which runs on this thread is made from a picture.</summary>
    public static string Using(string file)
    {
        _used?.Add(file);
        return file;
    }

    /// <summary>Runs a recipe and notes what it is made from.</summary>
    public static BakedRecipe Run(Recipe recipe, Sounds sounds, PartStore store)
    {
        _used = [];
        try { return new(recipe, sounds, store) { Sources = [.. _used] }; }
        finally { _used = null; }
    }

    public bool Holds(Recipe recipe) => _recipes.TryGetValue(recipe.Name, out var entry)
        && (string?)entry["stamp"] == StampOf(recipe, entry["sources"]!.AsArray().Select(file => (string)file!));

    /// <summary>The name of a recipe's scene.</summary>
    public string ContentOf(Recipe recipe) => (string)_recipes[recipe.Name]["content"]!;

    /// <summary>What the lists say of an activity; null for the program's own scenes.</summary>
    public ActivityEntry? EntryOf(Recipe recipe) =>
        _recipes[recipe.Name] is { } entry && entry["details"] is { } details ? new(details, entry["dealt"]!.AsArray()) : null;

    /// <summary>
    /// Notes what a recipe came to, unless activities stand in for one another: these share bundles, and are always baked together.
    /// </summary>
    /// <param name="entry">None for a scene of the program.</param>
    public void Keep(BakedRecipe recipe, ActivityEntry? entry)
    {
        _recipes.Remove(recipe.Recipe.Name);
        if (recipe.Content is Activity { VariantOf: not null } || entry?.Details["Variants"] is JsonArray { Count: > 0 }) return;
        _recipes[recipe.Recipe.Name] = new JsonObject
        {
            ["content"] = recipe.Content.Name, ["stamp"] = StampOf(recipe.Recipe, recipe.Sources),
            ["sources"] = new JsonArray([.. recipe.Sources.Select(file => (JsonNode)file)]),
            ["details"] = entry?.Details.DeepClone(), ["dealt"] = entry?.Dealt.DeepClone(),
        };
    }

    /// <summary>Forgets what was baked: until it is written again, all recipes are new.</summary>
    public void Forget() => File.Delete(_file);

    public void Write(IEnumerable<string> shapes) => SafeFile.Write(_file, Encoding.UTF8.GetBytes(new JsonObject
    {
        ["shared"] = _shared, ["shapes"] = new JsonArray([.. shapes.Select(name => (JsonNode)name)]),
        ["recipes"] = new JsonObject(_recipes.Select(entry => KeyValuePair.Create(entry.Key, (JsonNode?)entry.Value.DeepClone()))),
    }.ToJsonString()));

    /// <summary>Changes with the recipe's code, the files beside it, and the pictures that it uses.</summary>
    static string StampOf(Recipe recipe, IEnumerable<string> sources) => Part.KeyOf(string.Join('\n',
        [recipe.Version, .. new DirectoryInfo(recipe.Folder).EnumerateFiles().Where(file => file.Extension != ".cs")
            .Concat(sources.Select(file => new FileInfo(file))).Select(Stamp).Order(StringComparer.Ordinal)]));

    /// <summary>A key that changes with the program, all tables and texts, and the list of pictures.</summary>
    /// <param name="folder">The baker's own.</param>
    internal static string StampOfShared(string folder) => Part.KeyOf(string.Join('\n',
        [
            .. new[] { typeof(Stage), typeof(Activities.DatasetScript), typeof(SceneObject) }
                .Select(type => $"{type.Module.ModuleVersionId}"),
            .. new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories)
                .Where(file => file.Extension is not (".cs" or ".csproj" or ".md"))
                .Select(file => _pictures.Contains(file.Extension) ? file.FullName : Stamp(file))
                .Order(StringComparer.Ordinal),
        ]));

    static string Stamp(FileInfo file) => file.Exists ? $"{file.FullName} {file.Length} {file.LastWriteTimeUtc.Ticks}" : file.FullName;
}
