namespace NV.Engine;

/// <summary>Which kinds of things bundles hold, and how each is made of its data.</summary>
static class BundledTypes
{
    delegate Asset Maker(Bundle bundle, BundleItem item);

    static readonly Dictionary<string, (Type Type, Maker Make)> _types = new()
    {
        [nameof(Scene)] =
            (typeof(Scene), static (_, item) => throw new InvalidOperationException($"'{item.Name}' is a scene: load it as one.")),
        [nameof(Template)] = (typeof(Template), static (bundle, item) => new Template(item.Name, () => bundle.Build(item))),
        [nameof(TextAsset)] = (typeof(TextAsset), static (_, item) =>
            new TextAsset { Name = item.Name, Text = System.Text.Encoding.UTF8.GetString(item.Data.Span) }),
        [nameof(Picture)] = (typeof(Picture), static (_, item) => PictureData.Read(item.Name, item.Data)),
        [nameof(AudioClip)] = (typeof(AudioClip), static (_, item) => ReadClip(item)),
        [nameof(BundleManifest)] = (typeof(BundleManifest), static (_, item) => BundleManifest.Read(item.Name, item.Data)),
    };

    static AudioClip ReadClip(BundleItem item)
    {
        var clip = AudioClip.Read(new MemoryStream(item.Data.ToArray()));
        clip.Name = item.Name;
        return clip;
    }

    /// <summary>A picture also serves whoever asks for its texture.</summary>
    public static bool Fits(Type wanted, string type) =>
        _types.TryGetValue(type, out var known)
            && (known.Type.IsAssignableTo(wanted) || (wanted == typeof(Texture) && known.Type == typeof(Picture)));

    public static Asset Make(Bundle bundle, BundleItem item) => _types[item.Type].Make(bundle, item);

    public static Asset As(Type wanted, Asset asset) => wanted == typeof(Texture) && asset is Picture picture ? picture.Texture : asset;
}
