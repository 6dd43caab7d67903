using System.Collections;
using System.Runtime.CompilerServices;

namespace NV.Engine;

/// <summary>
/// A thing in a scene: a place in the tree, and components that make it look and do something. A tree built with
/// <c>new</c> sleeps, with no hook called, until it is added to a scene or to an object that lives in one.
/// </summary>
public sealed partial class SceneObject : EngineObject, IEnumerable
{
    readonly List<Component> _components = [];
    readonly List<SceneObject> _children = [];
    bool _isActive = true, _isEnding;

    public SceneObject(string name = "") => Name = name;

    public string Name { get; set; }

    /// <summary>A word by which scripts tell kinds of objects apart.</summary>
    public string Tag { get; set; } = "";

    /// <summary>Its layer, by which cameras and searches choose: see <see cref="Layers"/>.</summary>
    public int Layer { get; set; }

    /// <summary>The object above this one, or null for a root.</summary>
    public SceneObject? Parent { get; private set; }

    /// <summary>The scene that the object lives in, or null while its tree sleeps.</summary>
    public Scene? Scene { get; private set; }

    public IReadOnlyList<SceneObject> Children => _children;
    public IReadOnlyList<Component> Components => _components;

    /// <summary>The object's own switch. It works only while those above it are on, too: see <see cref="IsActiveInScene"/>.</summary>
    public bool IsActive
    {
        get => _isActive;
        set
        {
            if (_isActive == value) return;
            _isActive = value;
            RefreshActive();
        }
    }

    public bool IsActiveInScene { get; private set; }

    /// <summary>The names from the root down, for messages.</summary>
    public string Path => Parent is null ? Name : Parent.Path + "/" + Name;

    /// <summary>The place among the children of the same parent; a negative one counts from the end.</summary>
    public int Index
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (Siblings is not { } siblings || !siblings.Remove(this)) return;
            siblings.Insert(Math.Clamp(value < 0 ? siblings.Count + 1 + value : value, 0, siblings.Count), this);
            if (IsActiveInScene) TreeOrder.Changed();
        }
    }

    List<SceneObject>? Siblings => Parent is null ? Scene?.RootList : Parent._children;

    /// <summary>Adds a component made for this object; on a living object it is created inside the call.</summary>
    public T Add<T>(T component) where T : Component
    {
        if (component.Object is not null)
            throw new InvalidOperationException($"{component.GetType().Name} belongs to '{component.Object.Name}' already.");
        component.Object = this;
        _components.Add(component);
        if (component is Rectangle rectangle)
        {
            Rectangle = rectangle;
            rectangle.Settle();
        }
        if (IsDestroyed) component.SetDestroyed(true);
        else if (IsActiveInScene)
        {
            TreeOrder.Changed();
            Wake([component]);
        }
        return component;
    }

    public T Add<T>() where T : Component, new() => Add(new T());

    /// <summary>Makes the object a child of this one, at the same local place.</summary>
    public SceneObject Add(SceneObject child)
    {
        child.MoveTo(this, keepPlace: false);
        return child;
    }

    /// <summary>
    /// Moves the object below another, or to the root of its scene; it keeps its place in the world unless told otherwise.
    /// </summary>
    [OverloadResolutionPriority(1)] // for MoveTo(null)
    public void MoveTo(SceneObject? parent, bool keepPlace = true)
    {
        if (parent is null) MoveTo(Scene ?? Parent?.Scene, null, keepPlace);
        else MoveTo(parent.Scene, parent, keepPlace);
    }

    /// <summary>Moves the object to the root of a scene, and wakes its tree if it was asleep.</summary>
    public void MoveTo(Scene scene, bool keepPlace = true) => MoveTo(scene, null, keepPlace);

    void MoveTo(Scene? scene, SceneObject? parent, bool keepPlace)
    {
        if (parent is not null && parent.IsBelow(this)) throw new InvalidOperationException($"'{Name}' can't move below itself.");
        if (_isEnding) return;
        if (IsDestroyed || parent is { IsDestroyed: true } || scene is { IsLoaded: false })
        {
            Destroy(); // it went where nothing lives any more
            return;
        }
        var (position, rotation, scale) = keepPlace ? (Position, Rotation, Scale) : default;
        Siblings?.Remove(this);
        Parent = parent;
        SetScene(scene);
        Siblings?.Add(this);
        Moved();
        if (keepPlace)
        {
            (Position, Rotation, Scale) = (position, rotation, scale);
            Rectangle?.Follow();
        }
        Rectangle?.Refit();
        if (IsActiveInScene) TreeOrder.Changed();
        RefreshActive();
    }

    /// <summary>Keeps the object over changes of scene.</summary>
    public void KeepAlive()
    {
        if (Scene != Scenes.Lasting) MoveTo(Scenes.Lasting);
    }

    /// <summary>
    /// Destroys the object. From this call on, nothing finds or calls it any more. Its last hooks run at the end of the frame.
    /// </summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        Siblings?.Remove(this);
        SetDestroyed(true);
        if (IsActiveInScene) TreeOrder.Changed();
        Graveyard.Add(this);
    }

    /// <summary>Destroys the object after some game seconds.</summary>
    public void Destroy(float seconds) => Graveyard.Add(this, seconds);

    /// <summary>Destroys the object with all its last hooks inside the call.</summary>
    public void DestroyNow()
    {
        Destroy();
        Graveyard.Bury(this);
    }

    /// <summary>
    /// A copy of the whole tree. References inside the tree lead to the copied objects. The copy sleeps until it is added somewhere.
    /// </summary>
    public SceneObject Copy() => TreeCopy.Of(this);

    /// <summary>Places a copy below a parent, or at the root of the active scene, and wakes it.</summary>
    public SceneObject Copy(SceneObject? parent, Vector3? position = null, string? name = null)
    {
        var copy = Copy();
        if (name != null) copy.Name = name;
        if (parent is null)
        {
            if (position is { } place) copy.LocalPosition = place;
            copy.MoveTo(Scenes.Home, keepPlace: false);
            return copy;
        }
        if (position is { } at) copy.LocalPosition = parent.ToLocal(at);
        return parent.Add(copy);
    }

    public override string ToString() => IsDestroyed ? "null" : Name;

    IEnumerator IEnumerable.GetEnumerator() => _children.GetEnumerator();

    internal void Remove(Component component)
    {
        _components.Remove(component);
        if (ReferenceEquals(component, Rectangle)) Rectangle = null;
        if (IsActiveInScene) TreeOrder.Changed();
    }

    internal void SetDestroyed(bool isDestroyed)
    {
        IsDestroyed = isDestroyed;
        foreach (var component in _components) component.SetDestroyed(isDestroyed);
        foreach (var child in _children) child.SetDestroyed(isDestroyed);
    }

    /// <summary>Calls the last hooks of the whole tree. While they run, the objects don't count as destroyed.</summary>
    internal void End()
    {
        _isEnding = true;
        SetDestroyed(false);
        var components = new List<Component>();
        Collect(components);
        SetActiveInScene(false);
        foreach (var component in components) component.RefreshSwitch();
        foreach (var component in components)
            if (component.Object.IsBelow(this)) component.End(); // a last hook may have moved something out
        SetDestroyed(true);
    }

    /// <summary>Makes the sleeping tree part of a scene, without waking it.</summary>
    internal void Join(Scene scene) => SetScene(scene);

    /// <summary>Wakes several trees as one: all are created before any is switched on.</summary>
    internal static void Wake(IReadOnlyList<SceneObject> roots)
    {
        var components = new List<Component>();
        foreach (var root in roots)
        {
            if (!root._isActive) continue;
            root.SetActiveInScene(true);
            root.Collect(components);
        }
        TreeOrder.Changed();
        Wake(components);
    }

    void SetScene(Scene? scene)
    {
        if (ReferenceEquals(Scene, scene)) return;
        Scene = scene;
        foreach (var child in _children) child.SetScene(scene);
    }

    /// <summary>Brings the tree in line with the switches above it: first all are created, then all are switched.</summary>
    void RefreshActive()
    {
        var isActive = _isActive && Scene is not null && (Parent is null || Parent.IsActiveInScene);
        if (isActive == IsActiveInScene || IsDestroyed || _isEnding) return;
        SetActiveInScene(isActive);
        TreeOrder.Changed();
        var components = new List<Component>();
        Collect(components);
        Wake(components);
    }

    static void Wake(List<Component> components)
    {
        Hooks.BeginWaking();
        foreach (var component in components)
            if (component.Object.IsActiveInScene) component.Create();
        foreach (var component in components) component.Wake();
        Hooks.EndWaking();
    }

    void SetActiveInScene(bool isActive)
    {
        IsActiveInScene = isActive;
        foreach (var child in _children)
            if (child._isActive) child.SetActiveInScene(isActive);
    }

    void Collect(List<Component> components)
    {
        components.AddRange(_components);
        foreach (var child in _children) child.Collect(components);
    }
}
