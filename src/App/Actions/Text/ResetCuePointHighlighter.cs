using NV.Input;

namespace NV.Actions;

/// <summary>A text no longer follows what is said.</summary>
public class ResetCuePointHighlighter : OneShotAction
{
    public Var<SceneObject?>? SmartText;

    protected override void Act() => SmartText?.Value?.Get<CuePointHighlighter>()?.Destroy();
}
