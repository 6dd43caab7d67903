using NV.Input;

namespace NV.FSMActions.Effects;

/// <summary>Highlights several objects, for good or for some time.</summary>
public class HighlightArray : HighlightAction
{
    public Var<SceneObject?[]>? ArrayToHighlight;

    /// <summary>Leaves out buttons that show themselves as selected.</summary>
    public Var<bool> ExcludeSelected = false;

    protected override void Act()
    {
        if (ArrayToHighlight?.Value == null)
        {
            Log.Warning($"Could not highlight gameobject due to null: {HighlightType}");
            return;
        }
        Show([.. ArrayToHighlight.Value.OfType<SceneObject>().Where(target => target is { IsDestroyed: false, IsActiveInScene: true }
            && !(ExcludeSelected.Value && target.Get<NVButton>() is { ButtonState: NVButtonState.Selected }))]);
    }
}

public class ConditionalHighlightArray : HighlightArray
{
    public Var<bool> Condition = false;

    protected override void Act()
    {
        if (Condition.Value) base.Act();
    }
}
