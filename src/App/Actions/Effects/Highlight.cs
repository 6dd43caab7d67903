namespace NV.FSMActions.Effects;

/// <summary>Highlights an object, for good or for some time.</summary>
public class Highlight : OneShotAction
{
    public enum HighlightBehavior { Blink, Solid, Pulsate, Outline, SpriteOutline }

    public Var<SceneObject?>? ObjectToHighlight;
    public HighlightBehavior HighlightType;
    public Effect? CustomHighlightMaterial;
    public Var<Color> HighlightColor = Color.Cyan;
    public Var<bool> RequireClickable = false;

    /// <summary>Also what is right below the object; pulses reach that alone, as it moves with the object.</summary>
    public Var<bool> Recursive = false;

    /// <summary>Seconds; 0 or less for good.</summary>
    public Var<float> Duration = -1;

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
        foreach (var target in objects)
            if (target.IsActiveInScene)
                HighlightHelpers.HighlightObject(HighlightType, target, RequireClickable, HighlightColor, CustomHighlightMaterial);
        if (Duration.Value > 0) Start(StopLater(objects));
    }

    IEnumerator<Wait> StopLater(List<SceneObject> objects)
    {
        yield return Wait.Seconds(Duration.Value);
        foreach (var target in objects)
            if (!target.IsDestroyed)
                HighlightHelpers.UnhighlightObject(target, RequireClickable,
                    HighlightHelpers.GetMatchingUnhighlightBehavior(HighlightType));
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
