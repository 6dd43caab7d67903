namespace NV.Activities.HaciendoInferencias;

/// <summary>
/// Short texts whose clues lead to what they don't say; each question may bring two examples that are worked out before.
/// </summary>
public class HaciendoInferencias : DatasetScript<HaciendoInferenciasQuestionData>
{
    internal StateMachine _introFSM = null!;

    protected internal override int AnswersPerQuestion => 2;

    protected override StateMachine[] Machines => [_gameplayFSM, _introFSM];

    protected override bool MayLack(string field) => field.StartsWith("IntroExample", StringComparison.Ordinal);
}

public class HaciendoInferenciasQuestionData : InferenceInvestigations.InferenceInvestigationsQuestionData;
