using NV.FSMActions.Gameplay;

namespace NV.Activities;

/// <summary>
/// Records an attempt at one of several parts that count for skills of their own. Tracking knows one for each question: the first
/// that is named.
/// </summary>
public class ScorePart : ScoringAttempt
{
    protected override void Act()
    {
        if (TrackingManager.Instance is { } tracking)
            tracking.ScoreQuestion(tracking.SkillOfQuestion == "" ? SkillName?.Value ?? "" : "", IsCorrect.Value);
    }
}
