namespace NV.Activities;

/// <summary>
/// For games in which things come by until the time is over: each catch is recorded, and at the end the whole question counts once. A child
/// who has caught nothing doesn't know the answer.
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
