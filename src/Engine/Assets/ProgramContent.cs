namespace NV.Engine;

/// <summary>
/// What comes with the program and needs no download: a bundle for each scene and template in the content folder's "program",
/// named after it and opened when something first needs it.
/// </summary>
public static class ProgramContent
{
    static readonly PerRun<Dictionary<string, Bundle?>> _opened = new(static () => []);

    /// <summary>
    /// Places a copy of a template at once, for what nothing can start without; it is named like the end of the template's path.
    /// </summary>
    public static SceneObject Place(string template, Vector3 position = default) =>
        (Find(template) ?? throw new FileNotFoundException($"The program's content has no template '{template}'."))
        .Place(null, position, template[(template.LastIndexOf('/') + 1)..]);

    /// <summary>Reads templates that will be placed soon, on other threads.</summary>
    public static Task Warm(params string[] templates)
    {
        var run = Run.Current;
        return Task.WhenAll(templates.Select(template => Task.Run(() =>
        {
            using var entered = run.Enter();
            _ = Find(template)?.Tree;
        })));
    }

    static Template? Find(string template) => (Template?)Open(template)?.Find(template, typeof(Template));

    /// <summary>
    /// Closes the bundle of a scene that has gone, and so frees its pictures. The next scene of that name reads them anew.
    /// </summary>
    internal static void Close(string scene)
    {
        scene = scene.ToLowerInvariant();
        var opened = _opened.Value;
        lock (opened)
            if (opened.GetValueOrDefault(scene) is { } bundle && opened.Remove(scene)) bundle.Unload();
    }

    /// <summary>
    /// The bundle of that name; none if it isn't there or is damaged, which is logged once. Any thread that has entered the run may ask.
    /// </summary>
    internal static Bundle? Open(string name)
    {
        if (Run.Current.Options.ContentFolder is not { Length: > 0 } content) return null;
        name = AssetNames.WithoutEnding(name).ToLowerInvariant();
        var opened = _opened.Value;
        lock (opened)
        {
            if (opened.TryGetValue(name, out var known)) return known.Live;
            var folder = Path.GetFullPath(Path.Combine(content, "program")) + Path.DirectorySeparatorChar;
            var file = Path.GetFullPath(folder + name);
            if (!file.StartsWith(folder, StringComparison.Ordinal) || !File.Exists(file)) return null;
            try { Bundle.Open(opened[name] = Bundle.Read(file, keepsPictures: false)); }
            catch (Exception exception) when (exception is IOException or InvalidDataException or UnauthorizedAccessException)
            {
                opened[name] = null;
                Log.Error($"{exception.Message}.");
            }
            return opened[name];
        }
    }
}
