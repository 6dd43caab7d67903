using NV.FSMActions.Gameplay;

namespace NV.Activities;

/// <summary>Records an answer, unless it counts for nothing. Where wrong answers have no numbers, any of them is the first one.</summary>
public class SaveForSkill : AnswersSave
{
    protected override void Act()
    {
        if (IdString is { Value: "" }) return;
        ResponseNumber.Value = IsCorrect.Value ? 0 : Math.Max(1, ResponseNumber.Value);
        base.Act();
    }
}
