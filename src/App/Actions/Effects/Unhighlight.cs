namespace NV.FSMActions.Effects;

/// <summary>Takes highlights away from an object.</summary>
public class Unhighlight : OneShotAction
{
    public Var<SceneObject?>? ObjectToUnHighlight;

    /// <summary>Whether it is also taken from what is right below the object.</summary>
    public Var<bool> Recursive = false;
    public Var<bool> RequireClickable = false;
    public UnHighlightBehavior UnHighlightType;

    protected virtual void GatherObjectsToUnhightlight(List<SceneObject> objects)
    {
        var target = ObjectToUnHighlight!.Value!;
        objects.Add(target);
        if (Recursive.Value) objects.AddRange(target.Children);
    }

    protected override void Act()
    {
        if (ObjectToUnHighlight?.Value == null)
        {
            Log.Warning("Could not unhighlight gameobject due to null");
            return;
        }
        var objects = new List<SceneObject>();
        GatherObjectsToUnhightlight(objects);
        foreach (var target in objects) HighlightHelpers.UnhighlightObject(target, RequireClickable, UnHighlightType);
    }
}

public class ConditionalUnhighlight : Unhighlight
{
    public Var<bool> Condition = false;

    protected override void Act()
    {
        if (Condition.Value) base.Act();
    }
}

/// <summary>Takes highlights away from several objects.</summary>
public class UnhighlightArray : OneShotAction
{
    public Var<SceneObject?[]>? ArrayToUnhighlight;
    public Var<bool> RequireClickable = false;
    public UnHighlightBehavior UnHighlightType;

    protected override void Act()
    {
        if (ArrayToUnhighlight?.Value is not { } objects) Log.Warning("Could not unhighlight array due to null");
        else
            foreach (var target in objects)
                if (target != null) HighlightHelpers.UnhighlightObject(target, RequireClickable, UnHighlightType);
    }
}

public class ConditionalUnhighlightArray : UnhighlightArray
{
    public Var<bool> Condition = false;

    protected override void Act()
    {
        if (Condition.Value) base.Act();
    }
}
