using NV.FSMActions.Gameplay;

namespace NV.Activities;

/// <summary>
/// Records an attempt at one of several parts that count for skills of their own. Tracking knows one for each question: that of the part
/// which was tried first.
/// </summary>
public class ScorePart : ScoringAttempt
{
    protected override void Act()
    {
        if (TrackingManager.Instance is { } tracking)
            tracking.ScoreQuestion(tracking.SkillOfQuestion == "" ? SkillName?.Value ?? "" : "", IsCorrect.Value);
    }
}
