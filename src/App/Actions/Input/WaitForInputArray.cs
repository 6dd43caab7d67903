using NV.Input;

namespace NV.Actions.Input;

/// <summary>Waits until one of several objects is touched. Those after one that can't be touched are left out.</summary>
public class WaitForInputArray : PointerWait
{
    public Var<SceneObject?[]> ClickableGameObjects = Array.Empty<SceneObject?>();
    [Output] public Var<SceneObject?>? ClickedObject;
    public Var<bool> DoNotAutomate = false;

    protected override bool IsAutomated => base.IsAutomated && !DoNotAutomate.Value;

    protected override bool Listen()
    {
        foreach (var target in ClickableGameObjects.Value)
        {
            if (WaitForInputGameObject.Find(target.Live) is not { } clickable) return false;
            Await(clickable);
        }
        return true;
    }

    protected override void Store(Clickable touched) => ClickedObject?.Value = touched.Object;

    protected override void StopListening()
    {
        Array.TrueForAll(ClickableGameObjects.Value, static target => WaitForInputGameObject.Find(target.Live) != null);
        base.StopListening();
    }
}
