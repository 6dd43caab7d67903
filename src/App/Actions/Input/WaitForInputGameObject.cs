using NV.Input;

namespace NV.Actions.Input;

/// <summary>Waits until an object is touched that a variable names.</summary>
public class WaitForInputGameObject : PointerWait
{
    public Var<SceneObject?>? ClickableGameObject;

    /// <summary>The object's clickable; what is missing stands in the log.</summary>
    internal static Clickable? Find(SceneObject? target)
    {
        var clickable = target?.Get<Clickable>();
        if (clickable == null)
            Log.Warning($"WaitForInputGameObject: Game object must {(target == null ? "not be null" : "have a clickable component")}.");
        return clickable;
    }

    protected override bool Listen()
    {
        if (Find(ClickableGameObject?.Value) is not { } clickable) return false;
        Await(clickable);
        return true;
    }

    protected override void StopListening()
    {
        Find(ClickableGameObject?.Value);
        base.StopListening();
    }
}
