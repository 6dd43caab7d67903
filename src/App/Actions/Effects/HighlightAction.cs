namespace NV.FSMActions.Effects;

/// <summary>Highlights objects, for good or for some time.</summary>
public abstract class HighlightAction : OneShotAction
{
    public Highlight.HighlightBehavior HighlightType;
    public Effect? CustomHighlightMaterial;
    public Var<Color> HighlightColor = Color.Cyan;
    public Var<bool> RequireClickable = false;

    /// <summary>For how many seconds it lasts; 0 or less for good.</summary>
    public Var<float> Duration = -1;

    /// <summary>Together with which others each object was highlighted last: only the end of that counts.</summary>
    readonly Dictionary<SceneObject, List<SceneObject>> _last = [];

    protected void Show(List<SceneObject> targets)
    {
        foreach (var target in targets)
            HighlightHelpers.HighlightObject(HighlightType, target, RequireClickable, HighlightColor, CustomHighlightMaterial);
        if (Duration.Value <= 0) return;
        foreach (var target in targets) _last[target] = targets;
        Start(StopLater(targets));
    }

    /// <summary>Ends it after its time, also for what can't be clicked any more.</summary>
    IEnumerator<Wait> StopLater(List<SceneObject> targets)
    {
        yield return Wait.Seconds(Duration.Value);
        foreach (var target in targets)
        {
            if (_last.GetValueOrDefault(target) != targets) continue;
            _last.Remove(target);
            if (!target.IsDestroyed)
                HighlightHelpers.UnhighlightObject(target, false, HighlightHelpers.GetMatchingUnhighlightBehavior(HighlightType));
        }
    }
}
