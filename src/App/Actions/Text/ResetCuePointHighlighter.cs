using NV.Input;

namespace NV.Actions;

/// <summary>Lets a text no longer follow what is said.</summary>
public class ResetCuePointHighlighter : OneShotAction
{
    public Var<SceneObject?>? SmartText;

    protected override void Act() => SmartText?.Value?.Get<CuePointHighlighter>()?.Destroy();
}
