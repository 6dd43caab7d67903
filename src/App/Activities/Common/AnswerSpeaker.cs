using NV.Input;

namespace NV.Activities;

/// <summary>Says an answer without choosing it. It comes and goes with the answer.</summary>
public class AnswerSpeaker : Component
{
    internal ChoiceCard _answer = null!;

    protected override void Created() => Get<Clickable>()!.PointerClick += (_, _) => _answer.Start(_answer.Say());

    protected override void LateUpdate() => Object.LocalScale = _answer.Object.IsActive ? _answer.Object.LocalScale : new(0, 0, 1);
}
