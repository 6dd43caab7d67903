namespace NV.Engine;

/// <summary>
/// Working components in tree order: parents first, lasting objects before scenes. Lists are gathered anew only after the
/// tree has changed, and never change in anybody's hands.
/// </summary>
static class TreeOrder
{
    sealed class State
    {
        public int Version = 1, GatheredAt;
        public readonly Dictionary<Type, Array> ByType = [];
        public readonly Dictionary<HookKinds, Component[]> ByHook = [];
    }

    static readonly PerRun<State> _state = new(() => new());

    public static void Changed()
    {
        if (Run.IsEntered) Interlocked.Increment(ref _state.Value.Version); // worker threads build trees, too
    }

    /// <summary>All working components of a type.</summary>
    public static T[] Of<T>() where T : class
    {
        var lists = Current().ByType;
        if (!lists.TryGetValue(typeof(T), out var list)) lists[typeof(T)] = list = Gather<T>(~default(HookKinds));
        return (T[])list;
    }

    /// <summary>All working components that have a hook.</summary>
    public static Component[] With(HookKinds hook)
    {
        var lists = Current().ByHook;
        if (!lists.TryGetValue(hook, out var list)) lists[hook] = list = Gather<Component>(hook);
        return list;
    }

    /// <summary>
    /// Drops all lists as soon as the tree has changed. A list that is seldom used would otherwise keep an old scene in memory.
    /// </summary>
    static State Current()
    {
        var state = _state.Value;
        if (state.GatheredAt == state.Version) return state;
        state.GatheredAt = state.Version;
        state.ByType.Clear();
        state.ByHook.Clear();
        return state;
    }

    static T[] Gather<T>(HookKinds hooks) where T : class
    {
        var found = new List<T>();
        foreach (var root in Scenes.AllRoots()) Visit(root, found, hooks);
        return [.. found];
    }

    static void Visit<T>(SceneObject target, List<T> found, HookKinds hooks) where T : class
    {
        if (!target.IsActiveInScene) return;
        foreach (var component in target.Components)
            if (component._isOn && component is T wanted && (hooks == ~default(HookKinds) || component.HasHook(hooks))) found.Add(wanted);
        foreach (var child in target.Children) Visit(child, found, hooks);
    }
}
