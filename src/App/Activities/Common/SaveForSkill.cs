using NV.FSMActions.Gameplay;

namespace NV.Activities;

/// <summary>Records an answer, unless it counts for nothing. Where wrong answers have no numbers, any of them is the first one.</summary>
public class SaveForSkill : AnswersSave
{
    /// <summary>What it has been recorded for already: the data may say the same twice.</summary>
    public Var<string>[] Before = [];

    protected override void Act()
    {
        if (IdString is not { Value: not "" and var skill } || Array.Exists(Before, known => known.Value == skill)) return;
        ResponseNumber.Value = IsCorrect.Value ? 0 : Math.Max(1, ResponseNumber.Value);
        base.Act();
    }
}
