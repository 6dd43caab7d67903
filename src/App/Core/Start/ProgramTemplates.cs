namespace NV.Managers;

/// <summary>Templates that come with the program itself, by their paths.</summary>
static class ProgramTemplates
{
    static readonly PerRun<Dictionary<string, SceneObject>> _trees = new(() => []);

    public static void Add(string path, SceneObject tree) => _trees.Value[path] = tree;

    /// <summary>Makes an object that is named like the template.</summary>
    public static SceneObject Place(string path, Vector3 position = default) =>
        _trees.Value[path].Copy(null, position, path[(path.LastIndexOf('/') + 1)..]);
}
