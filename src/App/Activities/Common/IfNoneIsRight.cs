using NV.Input;

namespace NV.Activities;

/// <summary>Sends an event where no answer is marked right, on whichever page it may be: then there is nothing to ask.</summary>
public sealed class IfNoneIsRight : OneShotAction
{
    public Var<SceneObject?> Answers = null!;
    public string Then = "";

    protected override void Act()
    {
        if (Answers.Value.Live?.GetAllBelow<CorrectAnswer>(withInactive: true).Exists(answer => answer.IsOn) != false) return;
        Send(Then);
    }
}
