using System.Text.Json.Nodes;

namespace NV.Baker;

/// <summary>A recipe that was run: its trees as data, and all that they need.</summary>
sealed class BakedRecipe
{
    readonly List<string> _errors = [];
    readonly Dictionary<(string Name, string Type), (Part Part, string Variant)> _parts = [];
    bool _usesStage;

    public BakedRecipe(Recipe recipe)
    {
        using var run = new Run();
        using var entered = run.Enter();
        Product = recipe.Folder.Contains("/Spanish", StringComparison.Ordinal) ? "Spanish" : "NVE";
        try
        {
            Content = recipe.Run();
            if (Content is Activity { TestSection: { } file }) TestSection = JsonNode.Parse(File.ReadAllBytes(Path.Combine(recipe.Folder, file)));
            foreach (var (part, variant) in new Ingredients(recipe.Folder).FindBeside()) _parts.TryAdd((part.Name.ToLowerInvariant() + "." + variant, part.Type), (part, variant));
            foreach (var template in Content.Templates) Write(recipe, template.Name, nameof(Template), [template]);
            if (Content is not ProgramTemplate) Write(recipe, Content.Name, nameof(Scene), WithCamera(Content.Roots));
            else Write(recipe, Content.Name, nameof(Template), Content.Roots);
        }
        catch (RecipeException exception) { _errors.Add(recipe.Error(exception)); }
    }

    public Content Content { get; } = null!;

    /// <summary>The product that deals it, by its folder.</summary>
    public string Product { get; }

    /// <summary>What the sequencer sends along with a test.</summary>
    public JsonNode? TestSection { get; }

    /// <summary>In the build's form, with file and line.</summary>
    public IReadOnlyList<string> Errors => _errors;

    /// <summary>All parts, each with its language and dataset, or "" for those that count everywhere.</summary>
    public IEnumerable<(Part Part, string Variant)> Parts => _parts.Values;

    /// <summary>The kit's shapes are in a bundle that all scenes share.</summary>
    public string[] Shared => _usesStage ? ["stage"] : [];

    void Write(Recipe recipe, string name, string type, IReadOnlyList<SceneObject> trees)
    {
        var writer = new SceneWriter();
        var data = writer.Write(trees);
        foreach (var (message, texts) in RecipeCheck.Find(trees)) _errors.Add(recipe.Error(message, texts));
        foreach (var problem in writer.Problems) _errors.Add(recipe.Error(problem));
        foreach (var asset in writer.Assets)
            if (!Take(asset)) _errors.Add(recipe.Error($"There is no {asset.GetType().Name} '{asset.Name}'.", $"\"{asset.Name}\""));
        var part = Part.Of(name, type, data);
        _parts[(name, type)] = (part, "");
    }

    /// <summary>Brings an asset along that a tree refers to; false when there is none of that name.</summary>
    bool Take(Asset asset)
    {
        if (asset is FontFace) return true;
        if (asset is Template && (Content.Templates.Any(template => template.Name == asset.Name))) return true;
        if (Shapes.Find(asset.Name) != null) return _usesStage = true;
        var name = AssetNames.WithoutEnding(asset.Name);
        var type = asset is Texture ? nameof(Picture) : asset.GetType().Name;
        if (_parts.Values.Any(entry => entry.Part.Type == type && AssetNames.WithoutEnding(entry.Part.Name).Equals(name, StringComparison.OrdinalIgnoreCase))) return true;
        if (Ingredients.Find(name, asset.GetType()) is not { } part) return false;
        _parts[(name.ToLowerInvariant(), type)] = (part, "");
        return true;
    }

    /// <summary>A scene that names no camera gets one.</summary>
    static IReadOnlyList<SceneObject> WithCamera(IReadOnlyList<SceneObject> roots) =>
        roots.Any(root => root.GetBelow<Camera>(withInactive: true) is not null) ? roots : [new("Main Camera") { new Camera() }, .. roots];
}
