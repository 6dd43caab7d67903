using System.Text.Json;
using System.Text.Json.Nodes;

namespace NV.Baker;

/// <summary>A recipe that was run: its trees as data, and all that they need.</summary>
sealed class BakedRecipe
{
    readonly Recipe _recipe;
    readonly Ingredients _ingredients;
    readonly List<string> _errors = [], _warnings = [];
    readonly Dictionary<(string Name, string Type, string Variant), Part> _parts = [];
    readonly Dictionary<string, Part> _films = [];

    /// <summary>What the scene or a file beside the recipe asks for, too, whatever the dataset, by the keys of its names.</summary>
    readonly HashSet<string> _common = new(StringComparer.OrdinalIgnoreCase);

    bool _usesStage;

    public BakedRecipe(Recipe recipe, Sounds sounds, PartStore store)
    {
        Product = Ingredients.LanguageOf(recipe.Folder).Choose("NVE", "Spanish");
        (_recipe, _ingredients) = (recipe, new(recipe.Folder, sounds));
        using var run = new Run();
        using var entered = run.Enter();
        try
        {
            Content = recipe.Run();
            if (Content is Activity) Art.JoinPlaces(Content.Roots);
            _warnings.AddRange(Sketch.Unseen.Select(table => recipe.Warning($"Nobody sees the picture of '{table}': is `.In(picture)` missing?")));
            if (Content is Activity dealt && (dealt.Dealt.Length > 0 || dealt.VariantOf != null)) StudentStates.AddTo(dealt);
            AskedShapes = Shapes.Asked;
            _ = recipe.Grades;
            if (recipe.Trains == Trains.Unsaid && Content is Activity { Dealt.Length: > 0, VariantOf: null, Roots.Count: > 0 })
                throw new RecipeException("It has to say for which grades it is and what it trains: [Recipe(\"K-1\", Trains.Sounds)].");
            foreach (var (part, variant) in _ingredients.FindBeside((Content as Activity)?.Questions)) Add(part, variant);
            foreach (var template in Content.Templates) Write(template.Name, nameof(Template), [template]);
            if (Content is Activity { Films.Length: > 0 } showing) AddFilms(showing, store);
            if (Content is ProgramTemplate { Roots.Count: not 1 })
                throw new RecipeException($"The template '{Content.Name}' needs one root that holds the rest.");
            if (Content is Activity activity) MakeBundles(activity);
            if (Content is ProgramTemplate) Write(Content.Name, nameof(Template), Content.Roots);
            else if (Content.Roots.Count > 0) Write(Content.Name, nameof(Scene), WithCamera(Content.Roots));
            if (Content is Activity told)
                _errors.AddRange(QuestionCheck.FindUnfit(told, Ingredients.LanguageOf(recipe.Folder)).Select(fault => recipe.Error(fault)));
            if (Content is Activity { Dealt.Length: > 0 } asking)
                _errors.AddRange(QuestionCheck.Find(asking, HasPicture).Select(fault => recipe.Error(fault)));
        }
        catch (RecipeException exception) { _errors.Add(recipe.Error(exception)); }
        catch (Exception exception) when (exception is IOException or JsonException) { _errors.Add(recipe.Error(exception.Message)); }
    }

    /// <summary>The scene of a film, with all that it needs in one bundle.</summary>
    BakedRecipe(Recipe recipe, Ingredients ingredients, Film film)
    {
        (_recipe, _ingredients, Content, Product) = (recipe, ingredients, film, "");
        foreach (var line in film.Lines)
            if (line.Clip is { } clip) Take(clip);
        Write(film.Name, nameof(Scene), WithCamera(film.Roots));
    }

    public Recipe Recipe => _recipe;

    public Content Content { get; } = null!;

    /// <summary>The pictures that the recipe is made from.</summary>
    public IReadOnlyList<string> Sources { get; init; } = [];

    /// <summary>The kit's shapes that it is drawn with, by name; they lie in the bundle that all scenes share.</summary>
    public IReadOnlyDictionary<string, Shape> AskedShapes { get; } = new Dictionary<string, Shape>();

    /// <summary>The product that deals it, by its folder.</summary>
    public string Product { get; }

    /// <summary>What is wrong, in the build's form, with file and line.</summary>
    public IReadOnlyList<string> Errors => _errors;

    /// <summary>Warnings of what can be played, but not by everybody.</summary>
    public IReadOnlyList<string> Warnings => _warnings;

    /// <summary>The parts, each with its language and dataset, or "" for those that count everywhere.</summary>
    public IEnumerable<(Part Part, string Variant)> Parts => _parts.SelectMany(entry => entry.Key.Variant == "" && IsOfDatasets(entry.Value)
        ? entry.Value.Datasets.Select(number => (entry.Value, $"{number}")) : [(entry.Value, entry.Key.Variant)]);

    /// <summary>What its scripts load by the name of a bundle.</summary>
    public List<(string Name, IReadOnlyList<Part> Parts)> Bundles { get; } = [];

    /// <summary>The files for the media server, by their path there.</summary>
    public IReadOnlyDictionary<string, Part> Films => _films;

    /// <summary>The bundles that all scenes share: shapes and effects of the kit are in one.</summary>
    public string[] Shared => _usesStage ? ["stage"] : [];

    /// <summary>Whether only some datasets need it.</summary>
    bool IsOfDatasets(Part part) => part.Datasets.Count > 0 && !_common.Contains(AssetNames.KeyOf(part.Name));

    void MakeBundles(Activity activity)
    {
        foreach (var bundle in activity.Bundles)
            if (bundle.Name.Contains('/')) Bundles.Add((bundle.Name, bundle.Make(_ingredients)));
            else
                foreach (var part in bundle.Make(_ingredients))
                {
                    if (bundle.Name != "" && _parts.TryGetValue((part.Name.ToLowerInvariant(), part.Type, ""), out var other)
                        && other.Key != part.Key)
                        _errors.Add(_recipe.Error($"Nobody would find the {part.Type} '{part.Name}' of '{bundle.Name}': there is another for all."));
                    Add(part, bundle.Name);
                }
        var made = Bundles.SelectMany(bundle => bundle.Parts).Select(part => KeyOf(part.Name, part.Type)).ToHashSet();
        foreach (var asset in activity.Asked.DistinctBy(asset => KeyOf(asset.Name, asset.GetType().Name)))
            if (!made.Contains(KeyOf(asset.Name, asset.GetType().Name)))
                _errors.Add(_recipe.Error($"Nobody made the {asset.GetType().Name} '{asset.Name}' that its scripts ask for."));

        static (string, string) KeyOf(string name, string type) => (AssetNames.WithoutEnding(name).ToLowerInvariant(), type);
    }

    void AddFilms(Activity activity, PartStore store)
    {
        var lists = new JsonObject { ["common"] = new JsonArray() };
        foreach (var film in activity.Films)
        {
            var scene = new BakedRecipe(_recipe, _ingredients, film);
            _errors.AddRange(scene._errors);
            var (file, beside) = Filmed.Of(film, [.. scene.Parts.Select(entry => entry.Part)], store);
            var dataset = film.Dataset == 0 ? "" : $"{film.Dataset}";
            foreach (var part in beside) Add(part with { Datasets = activity.Questions?.DatasetsWith(film.Name) ?? [] }, dataset);
            var path = Filmed.PathOf(activity.Name, film);
            _films.Add(path, file);
            var list = dataset == "" ? "common" : dataset;
            if (!lists.ContainsKey(list)) lists[list] = new JsonArray();
            lists[list]!.AsArray().Add(new JsonObject { ["MediaName"] = film.Name, ["MP4"] = path });
        }
        Add(Part.Of("Videos.json", nameof(TextAsset), JsonSerializer.SerializeToUtf8Bytes(lists)), "");
    }

    void Write(string name, string type, IReadOnlyList<SceneObject> trees)
    {
        if (trees.FirstOrDefault(tree => trees.Count(other => ReferenceEquals(other, tree) || tree.IsBelow(other)) > 1) is { } twice)
            throw new RecipeException($"'{twice.Path}' is in the scene twice.");
        var writer = new SceneWriter();
        var data = writer.Write(trees);
        foreach (var (message, texts) in RecipeCheck.Find(trees,
            type == nameof(Scene) && Content is Activity { Dealt.Length: > 0 } activity ? activity : null))
            _errors.Add(_recipe.Error(message, texts));
        if (Content is Activity) _warnings.AddRange(PlayArea.FindBeyond(trees)
            .Select(thing => _recipe.Warning(thing.Message, $"\"{thing.Name}\"")));
        foreach (var problem in writer.Problems) _errors.Add(_recipe.Error(problem));
        foreach (var asset in writer.Assets)
            if (!Take(asset))
                _errors.Add(_recipe.Error(RecipeException.Likest($"There is no {asset.GetType().Name} '{asset.Name}'.", asset.Name,
                        asset is Picture ? Ingredients.Drawings.Select(file => Path.GetFileNameWithoutExtension(file)) : []),
                    $"\"{asset.Name}\"", $"\"{asset.Name[(asset.Name.IndexOf('-') + 1)..]}\"")); // "background-sea" is written "sea"
        Add(Part.Of(name, type, data), "");
    }

    bool HasPicture(string name) => _parts.Keys.Any(part => part.Type == nameof(Picture)
        && AssetNames.WithoutEnding(part.Name).Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>What comes first counts: a file beside the recipe takes the place of what would be made.</summary>
    void Add(Part part, string variant)
    {
        if (variant == "" && part.Datasets.Count == 0) _common.Add(AssetNames.KeyOf(part.Name));
        _parts.TryAdd((part.Name.ToLowerInvariant(), part.Type, variant), part);
    }

    /// <summary>Brings an asset along that a tree refers to; false when there is none of that name.</summary>
    bool Take(Asset asset)
    {
        if (asset is FontFace || (asset is Template && Content.Templates.Any(template => template.Name == asset.Name))) return true;
        var type = asset is Texture ? nameof(Picture) : asset.GetType().Name;
        var name = AssetNames.WithoutEnding(asset.Name);
        _common.Add(AssetNames.KeyOf(name));
        if (_parts.Keys.Any(key => key.Type == type && AssetNames.WithoutEnding(key.Name).Equals(name, StringComparison.OrdinalIgnoreCase)))
            return true;
        if (Content is Film && Shapes.Find(asset.Name) is { } shape)
        {
            Add(Pictures.OfShape(asset.Name, shape), "");
            return true;
        }
        if (Shapes.Find(asset.Name) != null || (asset is AudioClip && Effects.Names.Contains(asset.Name))) return _usesStage = true;
        var parts = _ingredients.Find(name, asset.GetType()).ToList();
        foreach (var part in parts) Add(part, "");
        return parts.Count > 0;
    }

    /// <summary>A scene that names no camera gets one.</summary>
    static IReadOnlyList<SceneObject> WithCamera(IReadOnlyList<SceneObject> roots) =>
        roots.Any(root => root.GetBelow<Camera>(withInactive: true) is not null) ? roots : [new("Main Camera") { new Camera() }, .. roots];
}
