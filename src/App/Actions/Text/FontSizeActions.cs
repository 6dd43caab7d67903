namespace NV.Actions.Text;

/// <summary>Gives several texts one size: each first fits itself to its place.</summary>
public abstract class FontSizeAction : MachineAction
{
    public Var<FontBehaviourEnum> FontSizingBehaviour = FontBehaviourEnum.Shrink;

    /// <summary>Whether all take the smallest size that one of them needs, or the largest.</summary>
    public enum FontBehaviourEnum { Shrink, Grow }

    /// <summary>How large each text could be before anybody matched it.</summary>
    readonly Dictionary<Label, float> _most = [];

    protected abstract IEnumerable<Label> FindTexts();

    /// <summary>Whether texts still shrink to fit if their words change.</summary>
    protected virtual bool StaysAutomatic => false;

    protected override void Enter()
    {
        List<Label> texts = [.. FindTexts()];
        foreach (var text in texts)
        {
            if (!_most.TryAdd(text, text.MaxSize)) text.MaxSize = _most[text]; // with shorter words they grow again
            text.AutoSize = true;
        }
        if (texts.Count == 0) Finish();
        else Start(Match(texts));
    }

    IEnumerator<Wait> Match(List<Label> texts)
    {
        yield return Wait.Frame;
        var sizes = texts.Select(text => text.Layout.Size).ToList();
        var size = FontSizingBehaviour.Value == FontBehaviourEnum.Shrink ? sizes.Min() : sizes.Max();
        foreach (var text in texts)
        {
            if (StaysAutomatic) text.MaxSize = size;
            else text.AutoSize = false;
            text.Size = size;
        }
        yield return Wait.Frame;
        Finish();
    }
}

public class MatchFontSize : FontSizeAction
{
    public SceneObject?[] Items = [];
    public Var<bool> UseAutoSizing = false;

    protected override bool StaysAutomatic => UseAutoSizing.Value;

    protected override IEnumerable<Label> FindTexts() => Items.Select(item => item.Live?.Get<Label>()).OfType<Label>();
}

/// <summary>Gives all texts on and below an object one size.</summary>
public class NormalizeFontSize : FontSizeAction
{
    public Var<SceneObject?>? Parent;
    public Var<bool> IncludeInactives = false;

    protected override IEnumerable<Label> FindTexts() => Parent?.Value?.GetAllBelow<Label>(IncludeInactives.Value) ?? [];
}
