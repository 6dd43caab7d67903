namespace NV.Engine;

/// <summary>
/// A loaded file of scenes, templates, pictures, sounds and texts. Its assets are found by name (case, file ending, the look of
/// apostrophes and the sign at the end of a text don't matter) and type, are made when first asked for, and end with it.
/// </summary>
public sealed class Bundle : EngineObject
{
    static readonly PerRun<Bundle[]> _loaded = new(static () => []);
    static readonly Lock _changing = new();

    readonly BundleFile _file;
    readonly Dictionary<string, List<Entry>> _entries = new(StringComparer.OrdinalIgnoreCase);

    /// <param name="isKept">Otherwise the asset goes once nobody refers to it, and is made anew for the next one who asks.</param>
    sealed class Entry(BundleItem item, bool isKept)
    {
        public readonly BundleItem Item = item;
        object? _asset;

        public Asset? Asset
        {
            get => (_asset as WeakReference)?.Target as Asset ?? _asset as Asset;
            set => _asset = isKept ? value : new WeakReference(value);
        }
    }

    Bundle(BundleFile file, bool keepsPictures)
    {
        _file = file;
        foreach (var item in file.Items)
        {
            var name = AssetNames.KeyOf(item.Name);
            if (!_entries.TryGetValue(name, out var entries)) _entries.Add(name, entries = []);
            entries.Add(new(item, keepsPictures || item.Type != nameof(Picture)));
        }
    }

    /// <summary>The loaded bundles, in the order of loading.</summary>
    public static IReadOnlyList<Bundle> Loaded => _loaded.Value;

    public string Name => _file.Name;

    /// <summary>The hash of the content: 128 bits as 32 hexadecimal digits, which change whenever it does.</summary>
    public string Hash => _file.Hash;

    /// <summary>Loads a file; without a result, the log says why.</summary>
    public static Loading<Bundle> Load(string path) => new(() => Read(path), Open);

    /// <summary>Loads a file that is in memory already.</summary>
    /// <param name="source">Where it came from, for the log.</param>
    public static Loading<Bundle> Load(byte[] bytes, string source) => new(() => Read(bytes, source), Open);

    /// <summary>Whether it has an asset, or a <see cref="Scene"/>, of that name; of whatever type, if none is given.</summary>
    public bool Contains(string name, Type? type = null) => FindEntry(name, type) != null;

    /// <summary>Finds an asset and makes it ready for use; none when there is none of that name and type.</summary>
    public Loading<T> Load<T>(string name) where T : Asset => new(() =>
    {
        var asset = Find(name, typeof(T));
        asset?.Prepare();
        return (T?)asset;
    });

    /// <summary>Ends the bundle and all assets that came from it.</summary>
    public void Unload()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        lock (_changing) _loaded.Value = [.. _loaded.Value.Where(bundle => !ReferenceEquals(bundle, this))];
        foreach (var entry in _entries.Values.SelectMany(entries => entries))
            lock (entry)
            {
                if (entry.Asset is Picture picture) picture.Texture.Destroy();
                entry.Asset?.Destroy();
            }
    }

    /// <summary>
    /// The text that lies beside an asset in its bundle, named like it but for an ending of its own, such as a clip's cue file.
    /// </summary>
    public static TextAsset? FindBeside(Asset asset, string ending)
    {
        var name = asset.Name + ending;
        foreach (var bundle in _loaded.Value)
            if (bundle._entries.TryGetValue(AssetNames.KeyOf(asset.Name), out var entries)
                && entries.Exists(entry => ReferenceEquals(entry.Asset, asset)))
                return entries.Exists(entry => entry.Item.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
                    ? (TextAsset?)bundle.Find(name, typeof(TextAsset)) : null;
        return null;
    }

    public override string ToString() => IsDestroyed ? "null" : Name;

    internal IEnumerable<string> NamesOf<T>() where T : Asset =>
        _file.Items.Where(item => BundledTypes.Fits(typeof(T), item.Type)).Select(item => item.Name);

    /// <summary>The asset, perhaps not decoded yet. Any thread that has entered the run may ask.</summary>
    internal Asset? Find(string name, Type type)
    {
        if (FindEntry(name, type) is not { } entry) return null;
        lock (entry)
        {
            if (IsDestroyed) return null;
            return BundledTypes.As(type, entry.Asset ??= BundledTypes.Make(this, entry.Item)); // asked once more, it might be gone
        }
    }

    /// <summary>What a scene or template of this bundle means by a name: its own asset, or that of a bundle it depends on.</summary>
    internal Asset? Resolve(string name, Type type)
    {
        if (type == typeof(FontFace)) return FontFace.Named(name);
        if (Find(name, type) is { } own) return own;
        foreach (var wanted in _file.DependsOn)
        {
            var isLoaded = false;
            foreach (var bundle in _loaded.Value)
            {
                if (!IsVariantOf(bundle.Name, wanted)) continue;
                isLoaded = true;
                if (bundle.Find(name, type) is { } found) return found;
            }
            if (!isLoaded && ProgramContent.Open(wanted)?.Find(name, type) is { } shipped) return shipped;
        }
        return null;
    }

    internal static Bundle Read(string path, bool keepsPictures = true)
    {
        using var file = File.OpenRead(path);
        var bytes = GC.AllocateUninitializedArray<byte>((int)file.Length);
        SystemMemory.UseLargePages(bytes);
        file.ReadExactly(bytes);
        return Read(bytes, path, keepsPictures);
    }

    /// <param name="keepsPictures">Until it is unloaded. Not for what stays open for long: decoded pictures are large.</param>
    internal static Bundle Read(byte[] bytes, string source, bool keepsPictures = true)
    {
        try { return new(BundleFile.Read(bytes), keepsPictures); }
        catch (InvalidDataException exception) { throw new InvalidDataException($"'{source}' is no whole bundle: {exception.Message}"); }
    }

    internal static void Open(Bundle bundle)
    {
        lock (_changing) _loaded.Value = [.. _loaded.Value, bundle];
    }

    /// <summary>Builds the trees of a scene, with its pictures decoded; the newest bundle that has it counts.</summary>
    internal static Task<IReadOnlyList<SceneObject>>? BuildScene(string name)
    {
        var bundle = _loaded.Value.LastOrDefault(bundle => bundle.Contains(name, typeof(Scene))) ?? ProgramContent.Open(name);
        if (bundle?.Contains(name, typeof(Scene)) != true) return null;
        var run = Run.Current;
        return Task.Run(() =>
        {
            using var entered = run.Enter();
            var (trees, uses) = bundle.Build(bundle.FindEntry(name, typeof(Scene))!.Item);
            Parallel.ForEach(uses, asset =>
            {
                using var alsoEntered = run.Enter();
                try { asset.Prepare(); }
                catch (Exception exception) { Log.Exception(exception, asset); } // the scene goes on without it
            });
            return trees;
        });
    }

    /// <summary>The trees of a scene or template, and the assets that they refer to.</summary>
    internal (IReadOnlyList<SceneObject> Trees, IReadOnlyCollection<Asset> Uses) Build(BundleItem item)
    {
        var uses = new HashSet<Asset>();
        var trees = SceneReader.Read(item.Data, $"{Name}, {item.Name}", (name, type) =>
        {
            var asset = Resolve(name, type);
            if (asset is not null) uses.Add(asset);
            return asset;
        });
        return (trees, uses);
    }

    /// <summary>An exact name comes before one that differs by its file ending, and that before one with another sign at its end.</summary>
    Entry? FindEntry(string name, Type? type)
    {
        if (!_entries.TryGetValue(AssetNames.KeyOf(name), out var entries)) return null;
        var fitting = entries.FindAll(entry => type == null || BundledTypes.Fits(type, entry.Item.Type));
        return fitting.Count < 2 ? fitting.FirstOrDefault() : fitting.MinBy(entry => (!AssetNames.AreSame(entry.Item.Name, name),
            !AssetNames.EndingOf(entry.Item.Name).Equals(AssetNames.EndingOf(name), StringComparison.OrdinalIgnoreCase)));
    }

    /// <summary>
    /// The same bundle, in whatever language and for whatever dataset: <c>words.spanish_3</c> stands in for <c>words.1</c>.
    /// </summary>
    static bool IsVariantOf(string name, string wanted) => Path.ChangeExtension(name, null) == Path.ChangeExtension(wanted, null);
}
