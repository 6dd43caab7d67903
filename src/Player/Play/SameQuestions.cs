using NV.Managers;

namespace NV.Player;

/// <summary>
/// Records of the same question have to agree, whatever the order of questions was in a play: under one number they name one skill and one
/// right answer. And nothing can be chosen that wasn't offered.
/// </summary>
static class SameQuestions
{
    /// <summary>Questions whose records differ from one play to another, or say what can't have been.</summary>
    public static IEnumerable<string> Faults(IEnumerable<PlayResult> results) =>
        results.GroupBy(result => result.Activity).SelectMany(plays => plays.SelectMany(play => play.Tracked)
            .GroupBy(data => (data.DataSet, data.Extra)).SelectMany(FaultsIn).Select(fault => $"{plays.Key} {fault}"));

    /// <param name="plays">
    /// Plays of the same part of a dataset, which `Extra` names: a book has other questions in its middle than at its end.
    /// </param>
    static IEnumerable<string> FaultsIn(IGrouping<(int DataSet, string Extra), DataWrapper> plays)
    {
        var (dataset, part) = plays.Key;
        foreach (var records in plays.SelectMany(play => play.ScoreData).Where(question => question.Attempts.Count > 0)
            .GroupBy(question => question.QuestionIdentifier))
        {
            var which = $"{dataset}{(part == "" ? "" : $" ({part})")}, question {records.Key}";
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

    /// <summary>Some texts as one, whatever their order.</summary>
    static string Text(IEnumerable<string> texts) => $"'{string.Join("', '", texts.Distinct().Order(StringComparer.Ordinal))}'";
}
