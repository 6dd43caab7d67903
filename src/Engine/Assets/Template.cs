namespace NV.Engine;

/// <summary>A sleeping tree in a bundle, to be placed as often as one likes.</summary>
public sealed class Template : Asset
{
    readonly Lock _building = new();
    readonly Func<(IReadOnlyList<SceneObject> Trees, IReadOnlyCollection<Asset> Uses)>? _build;
    IReadOnlyCollection<Asset> _uses = [];
    SceneObject? _tree;
    int _isPrepared;

    internal Template() { }

    /// <summary>The tree is built when first needed: templates may refer to each other.</summary>
    internal Template(string name, Func<(IReadOnlyList<SceneObject> Trees, IReadOnlyCollection<Asset> Uses)> build) =>
        (Name, _build) = (name, build);

    public static implicit operator Template(string name) => new() { Name = name, IsReference = true };

    public SceneObject Tree
    {
        get
        {
            lock (_building)
            {
                if (_tree is null && _build != null)
                {
                    (var trees, _uses) = _build();
                    _tree = trees[0];
                }
                return _tree!;
            }
        }
        internal init => _tree = value;
    }

    /// <summary>Places a copy below a parent, or at the root of the active scene, and wakes it.</summary>
    public SceneObject Place(SceneObject? parent = null, Vector3? position = null, string? name = null) =>
        Tree.Copy(parent, position, name ?? Name);

    internal override void Prepare()
    {
        if (Interlocked.Exchange(ref _isPrepared, 1) != 0) return;
        _ = Tree;
        foreach (var asset in _uses) asset.Prepare();
    }
}
