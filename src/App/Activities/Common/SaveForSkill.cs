using NV.FSMActions.Gameplay;

namespace NV.Activities;

/// <summary>
/// Records an answer, unless it counts for no skill. If wrong answers have no numbers, they are recorded as the first one.
/// </summary>
public class SaveForSkill : AnswersSave
{
    /// <summary>Skills for which this answer has been recorded already: the data may name one twice.</summary>
    public Var<string>[] Before = [];

    protected override void Act()
    {
        if (IdString is not { Value: not "" and var skill } || Array.Exists(Before, known => known.Value == skill)) return;
        ResponseNumber.Value = IsCorrect.Value ? 0 : Math.Max(1, ResponseNumber.Value);
        base.Act();
    }
}
