using System.Collections.Concurrent;

namespace NV.Baker;

/// <summary>The kit's pictures, which many recipes use: each file is read once.</summary>
static class Art
{
    static readonly Dictionary<string, string> _files = Directory.GetFiles(Path.Combine(Stage.Folder, "Art")).ToDictionary(file => Path.GetFileNameWithoutExtension(file));
    static readonly ConcurrentDictionary<string, Part> _parts = new();
    static readonly ConcurrentDictionary<string, Vector2> _sizes = new();

    public static Part? Find(string name) => _files.TryGetValue(name, out var file) ? _parts.GetOrAdd(name, name => Pictures.OfFile(name, file)) : null;

    /// <summary>In pixels of the design.</summary>
    public static Vector2? SizeOf(string name) => _files.TryGetValue(name, out var file) ? _sizes.GetOrAdd(name, _ => Pictures.SizeOf(file)) : null;
}
