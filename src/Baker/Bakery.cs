using System.Collections.Concurrent;
using NV.Network.MediaSet;

namespace NV.Baker;

/// <param name="DependsOn">The bundles that it takes assets from.</param>
sealed record BundlePlan(string Name, IReadOnlyList<string> DependsOn, IReadOnlyList<Part> Parts)
{
    /// <summary>A key that changes whenever the bundle would.</summary>
    public string Key { get; } = Part.KeyOf(string.Join('\n',
        [$"{BundleFile.Mark}", Name, .. DependsOn, .. Ordered(Parts).Select(part => $"{part.Name} {part.Type} {part.Key}")]));

    public static IEnumerable<Part> Ordered(IEnumerable<Part> parts) =>
        parts.OrderBy(part => part.Name, StringComparer.Ordinal).ThenBy(part => part.Type, StringComparer.Ordinal);
}

/// <summary>
/// Runs all recipes and brings the content folder up to date with them; only what changed is written. First comes what the window needs:
/// the program's own scenes and the lists.
/// </summary>
/// <param name="window">Opens when it can; left out, nobody waits.</param>
sealed class Bakery(string folder, IReadOnlyList<Recipe> recipes, WaitingWindow? window = null)
{
    /// <summary>How many work at once: whoever waits for a voice or a film keeps its thread, and some must be left for these.</summary>
    static readonly ParallelOptions _byCores = new() { MaxDegreeOfParallelism = System.Environment.ProcessorCount };

    readonly PartStore _store = new(Path.Combine(folder, ".parts"));
    readonly string _indexFile = Path.Combine(folder, ".index");
    readonly ConcurrentDictionary<string, Baked> _files = new();
    Dictionary<string, Baked> _before = [];
    bool _hasChanged;

    /// <param name="Key">Of all that went into the file; empty when it isn't sure what the file holds.</param>
    /// <param name="Hash">Of the bundle that came out.</param>
    readonly record struct Baked(string Key, string Hash);

    /// <summary>Bakes all that is due; false when something is wrong, and then the build shows what to mend.</summary>
    public bool Bake()
    {
        using var alone = WaitForOthers();
        using var sounds = new Sounds(Path.Combine(folder, ".sounds"));
        _before = ReadIndex();
        var memory = new BakeMemory(Path.Combine(folder, ".recipes"), sounds.Version);
        var isWhole = _before.Count > 0 && _before.Keys.All(path => IsThere(Path.Combine(folder, path)));
        var due = recipes.Where(recipe => !isWhole || !memory.Holds(recipe)).ToList();
        if (!Run(due, sounds, out var baked)) return false;
        // Shapes that are new have to be baked with those of all other scenes.
        if (due.Count < recipes.Count && baked.SelectMany(recipe => recipe.AskedShapes.Keys).Any(name => !memory.Shapes.Contains(name)))
        {
            due = [.. recipes];
            if (!Run(due, sounds, out baked)) return false;
        }

        try
        {
            var batches = WriteFirst(baked, [.. recipes.Except(due)], memory, sounds);
            if (batches.Count > 0)
            {
                // Whoever stops here begins with all recipes again, and finds what is ready by then.
                memory.Forget();
                WriteIndex();
            }
            if (window == null) MakeAll(batches, Make);
            else window.Open(batches, Make);
        }
        catch (AggregateException exception) when (exception.Flatten().InnerExceptions.All(inner => inner is RecipeException))
        {
            foreach (var inner in exception.Flatten().InnerExceptions) Console.Error.WriteLine(inner.Message);
            return false;
        }
        RemoveOld();
        WriteIndex();
        if (due.Count > 0) memory.Write(due.Count < recipes.Count ? memory.Shapes : ShapesOf(baked).Keys);
        return true;

        void Make(Batch batch)
        {
            batch.Make();
            if (window != null) WriteIndex();
        }
    }

    /// <summary>Two that baked at once would leave bundles that don't suit their manifest: the second one waits.</summary>
    FileStream WaitForOthers()
    {
        const int Moment = 100; // milliseconds
        var file = Path.Combine(Directory.CreateDirectory(folder).FullName, ".lock");
        for (var isTold = false; ; isTold = true)
            try { return new(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); }
            catch (IOException) when (File.Exists(file))
            {
                if (!isTold) Console.Error.WriteLine("Another command is baking; this one waits for it …");
                Thread.Sleep(Moment);
            }
    }

    /// <summary>Makes all batches. Whoever waits for that at a terminal sees how far it is.</summary>
    static void MakeAll(List<Batch> batches, Action<Batch> make)
    {
        const int NewsTime = 500; // milliseconds
        if (batches.Count == 0) return;
        using (new System.Threading.Timer(_ => Tell($"{batches.Average(batch => batch.Percent):0} %"), null, NewsTime, NewsTime))
            Parallel.ForEach(Partitioner.Create(batches, EnumerablePartitionerOptions.NoBuffering), _byCores, make);
        Tell("");

        static void Tell(string news)
        {
            if (!Console.IsErrorRedirected) Console.Error.Write($"\r{news,-5}\r");
        }
    }

    /// <summary>Runs the recipes that are due; false when one of them is wrong.</summary>
    bool Run(IReadOnlyList<Recipe> due, Sounds sounds, out BakedRecipe[] baked)
    {
        var all = baked = new BakedRecipe[due.Count];
        Parallel.For(0, due.Count, i => all[i] = BakeMemory.Run(due[i], sounds, _store));
        var errors = baked.SelectMany(recipe => recipe.Errors).Distinct().ToList();
        foreach (var told in errors.Concat(baked.SelectMany(recipe => recipe.Warnings))) Console.Error.WriteLine(told);
        return errors.Count == 0;
    }

    /// <summary>Writes what the window needs, and answers the rest.</summary>
    /// <param name="same">Recipes whose bundles stay as they are.</param>
    List<Batch> WriteFirst(BakedRecipe[] baked, IReadOnlyList<Recipe> same, BakeMemory memory, Sounds sounds)
    {
        // Before anything else: an older program that is still open notices by it that the rest isn't for it.
        var version = ActivityMetaManager.ProgramVersion;
        Write("version", version, () => System.Text.Encoding.UTF8.GetBytes(version), survivesPowerCut: true);
        if (same.Count == 0)
        {
            Write("program/stage",
                new("stage", [], [.. ShapesOf(baked).Select(shape => Pictures.OfShape(shape.Key, shape.Value)), .. sounds.OfEffects()]));
            foreach (var face in (FontFace[])[FontFace.Reading, new($"{FontFace.Reading.Name} Bold"), FontFace.Title])
            {
                var font = face.Read();
                Write(FontFace.FileBelow("", face.Name), Part.KeyOf(font), () => font);
            }
        }
        var names = same.Select(memory.ContentOf).Append("stage").ToHashSet(StringComparer.OrdinalIgnoreCase);
        foreach (var (path, known) in _before.Where(file => same.Count > 0 && names.Contains(OwnerOf(file.Key)))) _files[path] = known;

        var activities = baked.Where(recipe => recipe.Content is Activity).ToList();
        var planned = activities.AsParallel().AsOrdered().Select(activity => ActivityBundles.Plan(activity, activities)).ToList();
        var entries = planned.ToDictionary(activity => activity.Recipe.Content.Name, activity => activity.Entry);
        foreach (var recipe in baked) memory.Keep(recipe, entries.GetValueOrDefault(recipe.Content.Name));
        foreach (var recipe in same)
            if (memory.EntryOf(recipe) is { } entry) entries[memory.ContentOf(recipe)] = entry;
        var catalogue = ActivityBundles.WriteLists([.. entries.OrderBy(entry => entry.Key, StringComparer.Ordinal)
            .Select(entry => entry.Value)], Write);
        // Its time is the content's version for clients.
        var catalogueFile = Path.Combine(folder, "catalogue.json");
        if (_hasChanged || !File.Exists(catalogueFile) || !File.ReadAllBytes(catalogueFile).AsSpan().SequenceEqual(catalogue))
            SafeFile.Write(catalogueFile, catalogue);

        var scenes = baked.Where(recipe => recipe.Content is not Activity).ToLookup(recipe => recipe.Recipe.IsOfProgram);
        Parallel.ForEach(scenes[true], WriteScene);
        return
        [
            .. planned.OrderBy(activity => !OwnScenes.Contains(activity.Recipe.Content.Name))
                .ThenBy(activity => !activity.Recipe.Recipe.IsOfProgram).Select(BatchOf),
            .. scenes[false].Select(recipe => new Batch(recipe.Content.Name, "", recipe.Parts.Count(), _ => WriteScene(recipe))),
        ];

        Batch BatchOf(ActivityBundles activity) =>
            new(activity.Recipe.Content.Name, ((Activity)activity.Recipe.Content).Sequence, activity.Size, batch =>
            {
                Parallel.ForEach(activity.Recipe.Films, _byCores, film => Write(film.Key, film.Value.Key, () => _store.Get(film.Value)));
                activity.Write((path, plan) => Write(path, plan, batch));
            });

        void WriteScene(BakedRecipe recipe)
        {
            var name = recipe.Content.Name.ToLowerInvariant();
            Write($"program/{name}", new(name, recipe.Shared, [.. recipe.Parts.Select(entry => entry.Part)]));
        }
    }

    static Dictionary<string, Shape> ShapesOf(IEnumerable<BakedRecipe> recipes)
    {
        var shapes = new Dictionary<string, Shape>();
        foreach (var (name, shape) in recipes.SelectMany(recipe => recipe.AskedShapes)) shapes[name] = shape;
        return shapes;
    }

    /// <summary>The scene that a file belongs to: "program/prefabs/navbar", "assetbundles/linux/rimas_root/…", "videos/rimas/…".</summary>
    static string OwnerOf(string path) => path.Split('/') switch
    {
        ["assetbundles", _, var root, ..] => root[..^"_root".Length],
        ["videos", var activity, ..] => activity,
        ["fonts", ..] => "stage",
        [_, .. var name] => string.Join('/', name),
        _ => "",
    };

    string Write(string path, BundlePlan plan) => Write(path, plan, null);

    /// <summary>Writes a bundle unless the one that is there was made of the same; answers its hash.</summary>
    string Write(string path, BundlePlan plan, Batch? batch)
    {
        return Write(path, plan.Key, () =>
        {
            var parts = BundlePlan.Ordered(plan.Parts).ToList();
            var items = new BundleItem[parts.Count];
            Parallel.For(0, items.Length, _byCores, i =>
            {
                items[i] = new(parts[i].Name, parts[i].Type, _store.Get(parts[i]));
                batch?.Count();
            });
            return new BundleFile(plan.Name, plan.DependsOn, items).Write();
        }, data => BundleFile.HashIn(data));
    }

    /// <summary>Writes a file unless the one that is there was made of the same; the hash is only wanted of bundles.</summary>
    string Write(string path, string key, Func<byte[]> make, Func<byte[], string>? hash = null, bool survivesPowerCut = false)
    {
        var file = Path.Combine(folder, path);
        if (!_before.TryGetValue(path, out var baked) || baked.Key != key || !IsThere(file))
        {
            var data = make();
            SafeFile.Write(file, data, survivesPowerCut);
            baked = new(key, hash?.Invoke(data) ?? "");
            _hasChanged = true;
        }
        _files[path] = baked;
        return baked.Hash;
    }

    /// <summary>Whether a file is there and has content: a power cut may leave it empty.</summary>
    internal static bool IsThere(string file) => new FileInfo(file) is { Exists: true, Length: > 0 };

    Dictionary<string, Baked> ReadIndex()
    {
        if (!File.Exists(_indexFile)) return [];
        return File.ReadLines(_indexFile).Select(line => line.Split('\t'))
            .ToDictionary(cells => cells[0], cells => new Baked(cells[1], cells[2]));
    }

    /// <summary>Lists all files with their keys. Those of an earlier time get none: they may have been overwritten by now.</summary>
    void WriteIndex()
    {
        var lines = _before.Keys.Union(_files.Keys).Order(StringComparer.Ordinal)
            .Select(path => (Path: path, Baked: _files.GetValueOrDefault(path)))
            .Select(file => $"{file.Path}\t{file.Baked.Key}\t{file.Baked.Hash}\n");
        SafeFile.Write(_indexFile, System.Text.Encoding.UTF8.GetBytes(string.Concat(lines)));
    }

    /// <summary>Removes bundles whose recipe is gone.</summary>
    void RemoveOld()
    {
        foreach (var path in _before.Keys.Where(path => !_files.ContainsKey(path)))
        {
            File.Delete(Path.Combine(folder, path));
            _before.Remove(path);
        }
    }
}
