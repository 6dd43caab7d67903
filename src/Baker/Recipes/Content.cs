using System.Collections;

namespace NV.Baker;

/// <summary>What a recipe returns: a scene's trees, listed in braces.</summary>
public abstract class Content(string name, SceneObject[]? templates = null) : IEnumerable
{
    readonly List<SceneObject> _roots = [];
    SceneObject? _scripts;

    public string Name { get; } = name;

    internal IReadOnlyList<SceneObject> Roots => _roots;

    /// <summary>The trees that scripts place later, by name.</summary>
    internal IReadOnlyList<SceneObject> Templates { get; } = templates ?? [];

    public void Add(SceneObject root) => _roots.Add(root);
    public void Add(params IEnumerable<SceneObject> roots) => _roots.AddRange(roots);

    /// <summary>Scripts and machines that need no object of their own share one, named after the scene.</summary>
    public void Add(Component script)
    {
        if (_scripts is null) _roots.Add(_scripts = new(Name));
        _scripts.Add(script);
    }

    IEnumerator IEnumerable.GetEnumerator() => _roots.GetEnumerator();
}

/// <summary>A scene that comes with the program and needs no download.</summary>
public sealed class ProgramScene(string name) : Content(name);

/// <summary>
/// A tree that comes with the program, to be placed by name: <c>new("Prefabs/NavBar") { … }</c>. Its root is the first object.
/// </summary>
public sealed class ProgramTemplate(string name) : Content(name);
