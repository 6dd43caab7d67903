namespace NV.Input;

/// <summary>Shows something as long as what is dragged would be dropped here.</summary>
public class ShownWhileAbove : Component
{
    internal SceneObject _shown = null!;

    protected override void Update() => _shown.IsActive = DropZone._target.Live?.Object == Object;

    protected override void SwitchedOff() => _shown.IsActive = false;
}
