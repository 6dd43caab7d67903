using NV.Input;
using static NV.FSMActions.Effects.Highlight;

namespace NV.FSMActions.Effects;

/// <summary>Highlights several objects, for good or for some time.</summary>
public class HighlightArray : OneShotAction
{
    public Var<SceneObject?[]>? ArrayToHighlight;
    public HighlightBehavior HighlightType;
    public Effect? CustomHighlightMaterial;
    public Var<Color> HighlightColor = Color.Cyan;
    public Var<bool> RequireClickable = false;

    /// <summary>Leaves out buttons that show themselves as selected.</summary>
    public Var<bool> ExcludeSelected = false;

    /// <summary>Seconds; 0 or less for good.</summary>
    public Var<float> Duration = -1;

    /// <summary>Those that are to be seen.</summary>
    IEnumerable<SceneObject> Shown => ArrayToHighlight!.Value.OfType<SceneObject>()
        .Where(static target => target is { IsDestroyed: false, IsActiveInScene: true });

    protected override void Act()
    {
        if (ArrayToHighlight?.Value == null)
        {
            Log.Warning($"Could not highlight gameobject due to null: {HighlightType}");
            return;
        }
        foreach (var target in Shown)
            if (!ExcludeSelected.Value || target.Get<NVButton>() is not { ButtonState: NVButtonState.Selected })
                HighlightHelpers.HighlightObject(HighlightType, target, RequireClickable, HighlightColor, CustomHighlightMaterial);
        if (Duration.Value > 0) Start(StopLater());
    }

    IEnumerator<Wait> StopLater()
    {
        yield return Wait.Seconds(Duration.Value);
        foreach (var target in Shown)
            HighlightHelpers.UnhighlightObject(target, false, HighlightHelpers.GetMatchingUnhighlightBehavior(HighlightType));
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
