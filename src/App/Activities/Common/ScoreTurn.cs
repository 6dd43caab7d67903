namespace NV.Activities;

/// <summary>
/// Where things come by until the time is over, each catch is on record, and the question counts once, in the end. Who has caught nothing
/// doesn't know it.
/// </summary>
public sealed class ScoreTurn : SaveForSkill
{
    protected override void Act()
    {
        if (TrackingManager.Instance is { } tracking && tracking.AttemptsAt(tracking.QuestionIdentifier).Count == 0)
        {
            tracking.QuestionChoice = [TrackingManager.Nothing];
            tracking.ScoreQuestion(IdString?.Value ?? "", correct: false);
        }
        AttemptNumber.Value = 1;
        base.Act();
    }
}
