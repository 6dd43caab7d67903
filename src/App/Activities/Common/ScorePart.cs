using NV.FSMActions.Gameplay;

namespace NV.Activities;

/// <summary>
/// Records an attempt at one of several parts, each of which counts for its own skill. Tracking takes only one skill for each question: the
/// first one that is recorded.
/// </summary>
public class ScorePart : ScoringAttempt
{
    protected override void Act()
    {
        if (TrackingManager.Instance is { } tracking)
            tracking.ScoreQuestion(tracking.SkillOfQuestion == "" ? SkillName?.Value ?? "" : "", IsCorrect.Value);
    }
}
