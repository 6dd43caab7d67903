namespace NV.Engine;

/// <summary>A loaded scene. Two of one name may be loaded at once, so scenes are told apart by this object.</summary>
public sealed class Scene(string name)
{
    internal readonly List<SceneObject> RootList = [];

    public string Name { get; } = name;

    /// <summary>The objects at the top, in order.</summary>
    public IReadOnlyList<SceneObject> Roots => RootList;

    public bool IsLoaded { get; internal set; }

    /// <summary>The scene beside which it came, and with which it goes, if there is one.</summary>
    public Scene? Host { get; internal init; }

    /// <summary>Wakes a tree at the root of this scene.</summary>
    public SceneObject Add(SceneObject tree)
    {
        tree.MoveTo(this, keepPlace: false);
        return tree;
    }

    /// <summary>Ends all that its machines and routines do. It is still seen.</summary>
    public void Halt()
    {
        foreach (var machine in Machines.Running.Where(machine => machine.Object.Scene == this).ToList()) machine.IsOn = false;
        Routines.StopAll(this);
    }

    public override string ToString() => Name;
}
