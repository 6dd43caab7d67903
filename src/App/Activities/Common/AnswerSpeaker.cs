namespace NV.Activities;

/// <summary>Says an answer without choosing it. It comes and goes with the answer, wherever that moves.</summary>
public class AnswerSpeaker : Component
{
    const float Before = -0.1f;

    internal ChoiceCard _answer = null!;

    /// <summary>Where the speaker is, from the answer's middle.</summary>
    internal Vector2 _place;

    protected override void Created() => Get<PressButton>()!.Clicked += (_, _) => _answer.Start(_answer.Say());

    protected override void LateUpdate()
    {
        var answer = _answer.Object;
        (Object.Position, Object.LocalAngles) = (answer.ToWorld(new(_place, Before)), answer.LocalAngles);
        Object.LocalScale = answer.IsActive ? answer.LocalScale : new(0, 0, 1);
        Get<ScreenReaderElement>()?.IsOn = answer.IsActive; // nobody comes to what isn't seen
    }
}
