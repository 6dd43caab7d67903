namespace NV.Engine;

/// <summary>The loaded scenes, side by side, and the objects that outlive them.</summary>
public static class Scenes
{
    sealed class State
    {
        public readonly Scene Lasting = new("Lasting") { IsLoaded = true };
        public readonly List<Scene> Loaded = [];
        public Scene? Active, Home;
        public Action<Scene>? WasLoaded;
        public Func<string, Task<IReadOnlyList<SceneObject>>?> Source = Bundle.BuildScene;
    }

    static readonly PerRun<State> _state = new(() => new());

    /// <summary>The scene of objects that outlive other scenes. It isn't among <see cref="Loaded"/>.</summary>
    public static Scene Lasting => _state.Value.Lasting;

    /// <summary>The loaded scenes, in the order of loading.</summary>
    public static IReadOnlyList<Scene> Loaded => _state.Value.Loaded;

    /// <summary>Where new objects go. When it is unloaded, the oldest remaining one takes its place.</summary>
    public static Scene Active
    {
        get => _state.Value.Active ?? Create("");
        set => _state.Value.Active = value.IsLoaded ? value : throw new InvalidOperationException($"Scene '{value}' is not loaded.");
    }

    /// <summary>
    /// The scene in which a new object without a parent is placed: that of the component whose code makes it. While scenes change, that may
    /// be another one than the active scene.
    /// </summary>
    internal static Scene Home => _state.Value.Home is { IsLoaded: true } home ? home : Active;

    /// <summary>Raised after a scene's objects have been created.</summary>
    public static event Action<Scene>? WasLoaded
    {
        add => _state.Value.WasLoaded += value;
        remove => _state.Value.WasLoaded -= value;
    }

    /// <summary>Builds the sleeping trees of a scene by its name, off the main thread; null when no bundle has it.</summary>
    internal static Func<string, Task<IReadOnlyList<SceneObject>>?> Source
    {
        get => _state.Value.Source;
        set => _state.Value.Source = value;
    }

    /// <summary>An empty scene beside the others.</summary>
    public static Scene Create(string name) => Create(name, null);

    static Scene Create(string name, Scene? host)
    {
        var state = _state.Value;
        var scene = new Scene(name) { IsLoaded = true, Host = host };
        state.Loaded.Add(scene);
        state.Active ??= scene;
        return scene;
    }

    /// <summary>Loads a scene of a loaded bundle, beside the others or in their place.</summary>
    public static SceneLoading Load(string name, bool beside = false) => new(name, beside, null);

    /// <summary>
    /// Loads a scene that belongs to another one: it comes only while that is there, and goes with it.
    /// </summary>
    public static SceneLoading LoadGuest(string name, Scene host) => new(name, beside: true, host);

    /// <summary>Destroys the scene's objects. The last scene stays: then the answer is false.</summary>
    public static bool Unload(Scene scene)
    {
        if (!scene.IsLoaded || _state.Value.Loaded.Count < 2 || ReferenceEquals(scene, Lasting)) return false;
        End(scene);
        return true;
    }

    /// <summary>The first of a kind in all loaded scenes.</summary>
    public static T? Find<T>(bool withInactive = false) where T : class => FindAll<T>(withInactive).FirstOrDefault();

    public static List<T> FindAll<T>(bool withInactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var root in AllRoots()) root.AddBelow(found, withInactive);
        return found;
    }

    /// <summary>The first active object of that name in all loaded scenes.</summary>
    public static SceneObject? FindObject(string name)
    {
        foreach (var root in AllRoots())
            if (FindActive(root, name) is { } found) return found;
        return null;
    }

    /// <summary>Sets the scene to which new objects belong until <see cref="LeaveHome"/>. Null keeps the present one.</summary>
    internal static Scene? EnterHome(Scene? scene)
    {
        var state = _state.Value;
        var outer = state.Home;
        if (scene != null) state.Home = ReferenceEquals(scene, state.Lasting) ? null : scene;
        return outer;
    }

    internal static void LeaveHome(Scene? outer) => _state.Value.Home = outer;

    internal static IEnumerable<SceneObject> AllRoots()
    {
        var state = _state.Value;
        foreach (var root in state.Lasting.RootList) yield return root;
        foreach (var scene in state.Loaded)
            foreach (var root in scene.RootList) yield return root;
    }

    internal static Scene Place(string name, IReadOnlyList<SceneObject> roots, bool beside, Scene? host = null)
    {
        var state = _state.Value;
        var earlier = state.Loaded.ToList();
        var scene = Create(name, host);
        if (!beside) state.Active = scene;
        foreach (var root in roots) scene.RootList.Add(root);
        foreach (var root in roots) root.Join(scene);
        SceneObject.Wake(roots);
        if (!beside)
            foreach (var old in earlier) Unload(old);
        Callbacks.Run(state.WasLoaded, scene);
        return scene;
    }

    internal static void UnloadAll()
    {
        var state = _state.Value;
        for (var round = 0; round < 3; round++) // last hooks may make new objects
        {
            while (state.Loaded.Count > 0) End(state.Loaded[^1]);
            foreach (var root in state.Lasting.RootList.ToArray()) root.Destroy();
            Graveyard.Bury();
        }
    }

    static void End(Scene scene)
    {
        var state = _state.Value;
        scene.IsLoaded = false;
        state.Loaded.Remove(scene);
        foreach (var guest in state.Loaded.FindAll(other => ReferenceEquals(other.Host, scene))) End(guest);
        if (ReferenceEquals(state.Active, scene)) state.Active = state.Loaded.FirstOrDefault();
        foreach (var root in scene.RootList.ToArray()) root.Destroy();
        if (!state.Loaded.Exists(other => other.Name == scene.Name)) ProgramContent.Close(scene.Name);
    }

    static SceneObject? FindActive(SceneObject target, string name)
    {
        if (!target.IsActiveInScene) return null;
        if (target.Name == name) return target;
        foreach (var child in target.Children)
            if (FindActive(child, name) is { } found) return found;
        return null;
    }
}
