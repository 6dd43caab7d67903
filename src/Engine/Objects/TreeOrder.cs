namespace NV.Engine;

/// <summary>
/// Working components in tree order: parents first, lasting objects before scenes. A list is gathered anew only after the
/// tree has changed, and never changes in anybody's hands.
/// </summary>
static class TreeOrder
{
    sealed class State
    {
        public int Version = 1;
        public readonly Dictionary<Type, (int Version, Array List)> ByType = [];
        public readonly Dictionary<HookKinds, (int Version, Component[] List)> ByHook = [];
    }

    static readonly PerRun<State> _state = new(() => new());

    public static void Changed()
    {
        if (Run.IsEntered) Interlocked.Increment(ref _state.Value.Version); // worker threads build trees, too
    }

    /// <summary>All that work now and are of the given type.</summary>
    public static T[] Of<T>() where T : class
    {
        var state = _state.Value;
        if (state.ByType.TryGetValue(typeof(T), out var known) && known.Version == state.Version) return (T[])known.List;
        var version = state.Version;
        var found = new List<T>();
        foreach (var root in Scenes.AllRoots()) Visit(root, found, ~default(HookKinds));
        var list = found.ToArray();
        state.ByType[typeof(T)] = (version, list);
        return list;
    }

    /// <summary>All that work now and have the hook.</summary>
    public static Component[] With(HookKinds hook)
    {
        var state = _state.Value;
        if (state.ByHook.TryGetValue(hook, out var known) && known.Version == state.Version) return known.List;
        var version = state.Version;
        var found = new List<Component>();
        foreach (var root in Scenes.AllRoots()) Visit(root, found, hook);
        var list = found.ToArray();
        state.ByHook[hook] = (version, list);
        return list;
    }

    static void Visit<T>(SceneObject target, List<T> found, HookKinds hooks) where T : class
    {
        if (!target.IsActiveInScene) return;
        foreach (var component in target.Components)
            if (component._isOn && component is T wanted && (hooks == ~default(HookKinds) || component.HasHook(hooks))) found.Add(wanted);
        foreach (var child in target.Children) Visit(child, found, hooks);
    }
}
