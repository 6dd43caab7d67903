namespace NV.Engine;

/// <summary>Looks things up by class or interface. What is destroyed is never found.</summary>
public sealed partial class SceneObject
{
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found) return found;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>All components of a kind on this object, in the order in which they were added.</summary>
    public IEnumerable<T> GetAll<T>() where T : class => _components.OfType<T>().ToList();

    /// <summary>The first on this object or below it, parents first; what is switched off only if asked for.</summary>
    public T? GetBelow<T>(bool withInactive = false) where T : class
    {
        if (!withInactive && !_isActive) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in _children)
            if (child.GetBelow<T>(withInactive) is { } found) return found;
        return null;
    }

    /// <summary>All components of a kind on this object and below it, parents first; those on inactive objects only if asked for.</summary>
    public List<T> GetAllBelow<T>(bool withInactive = false) where T : class
    {
        var found = new List<T>();
        AddBelow(found, withInactive);
        return found;
    }

    /// <summary>The nearest on this object or above it.</summary>
    public T? GetAbove<T>() where T : class => Get<T>() ?? Parent?.GetAbove<T>();

    /// <summary>A child by its name, or one further down by a path: <c>"Label/Text"</c>.</summary>
    public SceneObject? Child(string path)
    {
        foreach (var child in _children)
        {
            if (child.Name == path) return child;
            if (path.Length > child.Name.Length && path[child.Name.Length] == '/' && path.StartsWith(child.Name, StringComparison.Ordinal)
                && child.Child(path[(child.Name.Length + 1)..]) is { } found) return found;
        }
        return null;
    }

    /// <summary>The first object of that name on this one or below, inactive ones included.</summary>
    public SceneObject? FindBelow(string name)
    {
        if (Name == name) return this;
        foreach (var child in _children)
            if (child.FindBelow(name) is { } found) return found;
        return null;
    }

    /// <summary>Whether it is that object or lies anywhere below it.</summary>
    public bool IsBelow(SceneObject other) => ReferenceEquals(this, other) || (Parent is not null && Parent.IsBelow(other));

    internal void AddBelow<T>(List<T> found, bool withInactive) where T : class
    {
        if (!withInactive && !_isActive) return;
        foreach (var component in _components)
            if (component is T wanted) found.Add(wanted);
        foreach (var child in _children) child.AddBelow(found, withInactive);
    }
}
