namespace NV.FSMActions.Gameplay;

/// <summary>Adds something to what the student has touched on the way to an answer.</summary>
public class PushTrackedPathItem : OneShotAction
{
    public Var<string> Item = "";

    protected override void Act() => TrackingManager.Instance.Live?.TrackInteractedItem(Item.Value);
}

/// <summary>Takes the last thing back.</summary>
public class PopTrackedPathItem : OneShotAction
{
    protected override void Act() => TrackingManager.Instance.Live?.PopTrackedList();
}
