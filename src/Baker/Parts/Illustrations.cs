namespace NV.Baker;

/// <summary>
/// The pictures of passages (<c>en-g23-01</c>), of the pages of books and comics (<c>en-book-01/page-1</c>), and of scenes with things to
/// find (<c>scenes/farm</c>, <c>scenes/farm/cow</c>). Recipes and datasets use them by these names, and only what is used is baked.
/// </summary>
static class Illustrations
{
    static readonly string _folder = Path.Combine(Stage.Folder, "..", "Illustrations");

    static readonly Lazy<Dictionary<string, string>> _all = new(() => Directory.GetFiles(_folder, "*.svg", SearchOption.AllDirectories)
        .ToDictionary(file => Path.ChangeExtension(Path.GetRelativePath(_folder, file), null), StringComparer.OrdinalIgnoreCase));

    /// <summary>The file of an illustration; null if there is none of that name.</summary>
    public static string? Find(string name) => _all.Value.GetValueOrDefault(SceneThings.Has(name) ? SceneThings.SceneOf(name) : name);
}
