using NV.Input;

namespace NV.Actions.Input;

/// <summary>Lets a thing be dragged, or not.</summary>
public class EnableDragable : OneShotAction
{
    public Var<SceneObject?>? Gameobject;
    public bool EnabledDrag = true;

    /// <summary>Whether all below the object is meant, too, shown or not.</summary>
    public Var<bool> ApplyToChildDraggables = false;

    protected override void Act() => Given(Gameobject)?.Switch<Dragable>(EnabledDrag, ApplyToChildDraggables.Value);
}

public class EnableDragables : OneShotAction
{
    public Var<SceneObject?[]> GameObjects = Array.Empty<SceneObject?>();
    public bool EnabledDrag = true;

    protected override void Act()
    {
        foreach (var target in GameObjects.Value) target.Live?.Switch<Dragable>(EnabledDrag, withBelow: false);
    }
}

/// <summary>Lets things be dropped on a zone, or not.</summary>
public class EnableDropZone : OneShotAction
{
    public Var<SceneObject?>? Gameobject;

    /// <summary>Whether all below the object is meant, too, shown or not.</summary>
    public Var<bool> ApplyToChildDropZones = false;
    public bool EnabledDrag = true;

    protected override void Act() => Given(Gameobject)?.Switch<DropZone>(EnabledDrag, ApplyToChildDropZones.Value);
}

public class EnableDropZoneArray : OneShotAction
{
    public Var<SceneObject?[]> DropZones = Array.Empty<SceneObject?>();
    public Var<bool> ApplyToChildDropZones = false;
    public bool EnabledDrag = true;

    protected override void Act()
    {
        foreach (var zone in DropZones.Value) zone.Live?.Switch<DropZone>(EnabledDrag, ApplyToChildDropZones.Value);
    }
}

static class DragSwitches
{
    extension(SceneObject target)
    {
        public void Switch<T>(bool isOn, bool withBelow) where T : Component
        {
            foreach (var component in withBelow ? target.GetAllBelow<T>(withInactive: true) : target.GetAll<T>()) component.IsOn = isOn;
        }
    }
}
