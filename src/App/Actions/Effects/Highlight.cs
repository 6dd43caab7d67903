namespace NV.FSMActions.Effects;

/// <summary>Highlights an object, for good or for some time.</summary>
public class Highlight : HighlightAction
{
    public enum HighlightBehavior { Blink, Solid, Pulsate, Outline, SpriteOutline }

    public Var<SceneObject?>? ObjectToHighlight;

    /// <summary>Whether it is also for what is right below the object; pulses reach that alone, as it moves with the object.</summary>
    public Var<bool> Recursive = false;

    protected virtual void GatherObjectsToHighlight(List<SceneObject> objects)
    {
        var target = ObjectToHighlight!.Value!;
        if (Recursive.Value) objects.AddRange(target.Children);
        if (HighlightType != HighlightBehavior.Pulsate || objects.Count == 0) objects.Add(target);
    }

    protected override void Act()
    {
        if (ObjectToHighlight?.Value == null)
        {
            Log.Warning($"Could not highlight gameobject due to null: {HighlightType}");
            return;
        }
        var objects = new List<SceneObject>();
        GatherObjectsToHighlight(objects);
        Show(objects.FindAll(static target => target.IsActiveInScene));
    }
}

public class ConditionalHighlight : Highlight
{
    public Var<bool> Condition = false;

    protected override void Act()
    {
        if (Condition.Value) base.Act();
    }
}
