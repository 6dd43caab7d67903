using System.Globalization;
using NV.Input;

namespace NV.FSMActions.Gameplay;

/// <summary>Forgets the answers of whatever was played before.</summary>
public class AnswersSetup : OneShotAction
{
    /// <summary>What older scenes have in its place: nothing.</summary>
    public static List<MachineAction> UpgradeAction() => [];

    protected override void Act() => Answers.Instance.Reset();
}

/// <summary>An answer to be recorded: the chosen object says by its mark whether it is right, and perhaps what for.</summary>
public abstract class JudgedAction : OneShotAction
{
    /// <summary>The object that was answered; left out, <see cref="IsCorrect"/> decides.</summary>
    public Var<SceneObject?>? GameObject;
    public Var<bool> UseIdFromGameObject = false;
    public Var<bool> IsCorrect = false;

    protected (string Id, bool IsRight) Judge(string id)
    {
        if (GameObject?.Value is not { } chosen) return (id, IsCorrect.Value);
        return (UseIdFromGameObject.Value && chosen.Get<CorrectAnswer>() is { Id: { Length: > 0 } marked } ? marked : id,
            CorrectAnswer.IsRight(chosen));
    }
}

/// <summary>Records an answer for the report to the sequencer.</summary>
public class AnswersSave : JudgedAction
{
    /// <summary>The skill; the text counts unless it is empty.</summary>
    public Var<int> IntId = 0;
    public Var<string>? IdString;

    /// <summary>Has no effect: scenes keep it.</summary>
    public Var<AudioClip?>? AnswerAudio;

    /// <summary>What skills end with: one answer is recorded for each, under the skill with this at its end.</summary>
    public Var<string[]> AppendStrings = Array.Empty<string>();

    /// <summary>The number of the question; −1 for none.</summary>
    public Var<int> QuestionNumber = -1;

    /// <summary>
    /// The number of the response, from 0 for the right one, and of the attempt; −1 for none. Actions that build on this one count them.
    /// </summary>
    [Output] public Var<int> ResponseNumber = -1, AttemptNumber = -1;

    protected override void Act()
    {
        var (id, isRight) = Judge(IdString is { Value: { Length: > 0 } text } ? text : IntId.Value.ToString(CultureInfo.InvariantCulture));
        foreach (var ending in AppendStrings.Value is { Length: > 0 } endings ? endings : [""])
            Answers.Instance.SetQuestionAnswered(id + ending, isRight, ResponseNumber.Value, QuestionNumber.Value, AttemptNumber.Value);
    }
}
