using NV.FSMActions.Gameplay;

namespace NV.Activities;

/// <summary>Records an answer, unless it counts for nothing.</summary>
public class SaveForSkill : AnswersSave
{
    protected override void Act()
    {
        if (IdString is not { Value: "" }) base.Act();
    }
}
