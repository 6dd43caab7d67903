using NV.Managers;

namespace NV.Player;

/// <summary>
/// What records say of a question doesn't depend on chance: it has the same number in each play, whatever the order in which questions are
/// dealt, and with that the same skill and the same right answer. What was chosen had been offered.
/// </summary>
static class SameQuestions
{
    /// <summary>What differs between the plays of each activity, and what a question can't have been like.</summary>
    public static IEnumerable<string> Faults(IEnumerable<PlayResult> results) =>
        results.GroupBy(result => result.Activity).SelectMany(plays => plays.SelectMany(play => play.Tracked)
            .GroupBy(data => data.DataSet).SelectMany(FaultsIn).Select(fault => $"{plays.Key} {fault}"));

    static IEnumerable<string> FaultsIn(IGrouping<int, DataWrapper> plays)
    {
        foreach (var records in plays.SelectMany(play => play.ScoreData).Where(question => question.Attempts.Count > 0)
            .GroupBy(question => question.QuestionIdentifier))
        {
            var which = $"{plays.Key}, question {records.Key}";
            // the last of several cards leaves no choice, and counts for no skill, whichever it is
            var judged = records.Where(question => question.SkillName != "" || records.All(other => other.SkillName == ""));
            if (judged.Select(question => (question.SkillName, Text(question.Targets))).Distinct().ToList() is { Count: > 1 } others)
                yield return $"{which}: is {string.Join(" in one play, and in another ", others)}";
            foreach (var question in records.Where(question => question.DataType == nameof(ScoredQuestionType.MultipleChoice)))
                if (question.Attempts.SelectMany(attempt => attempt.Choice).Concat(question.Distractors).Where(text => !WasThere(text, question))
                    .ToList() is { Count: > 0 } strange)
                    yield return $"{which}: {Text(strange)} can't have been chosen among {Text(question.Order)}";
        }
    }

    /// <summary>
    /// A word that was spelled, or a thing that was put somewhere, has in it what stood there. One can always choose nothing.
    /// </summary>
    static bool WasThere(string text, TrackedQuestionData question) => text == TrackingManager.Nothing || question.Order.Exists(offered => text.Contains(offered, StringComparison.Ordinal));

    /// <summary>Whatever the order.</summary>
    static string Text(IEnumerable<string> texts) => $"'{string.Join("', '", texts.Distinct().Order(StringComparer.Ordinal))}'";
}
