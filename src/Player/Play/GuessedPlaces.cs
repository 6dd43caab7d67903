using NV.Managers;

namespace NV.Player;

/// <summary>Looks for patterns in the places of right answers. A child who sees one could answer without knowing anything.</summary>
static class GuessedPlaces
{
    /// <summary>The longest pattern to look for, and how unlikely it must be that chance alone makes one.</summary>
    const int Longest = 6;
    const double Seldom = 1e-6;

    /// <summary>Activities in which the right answer always stood where it had stood a fixed number of questions before.</summary>
    public static IEnumerable<string> Faults(IEnumerable<PlayResult> results) =>
        from plays in results.GroupBy(result => result.Activity)
        let asked = plays.SelectMany(play => play.Tracked).Select(data => data.ScoreData.Select(PlaceIn).ToList()).ToList()
        from step in Enumerable.Range(1, Longest)
        let pairs = asked.SelectMany(places => places.Zip(places.Skip(step)))
            .Where(pair => pair is { First.Place: >= 0, Second.Place: >= 0 }).ToList()
        where pairs.TrueForAll(pair => pair.First.Place == pair.Second.Place)
            && pairs.Aggregate(1.0, (chance, pair) => chance / pair.Second.Offered) < Seldom
        select $"{plays.Key}: the right answer always stands where it stood {step} questions before";

    /// <summary>
    /// The place of the right answer among those on the screen; none if there are several right ones, or only one answer.
    /// </summary>
    static (int Place, int Offered) PlaceIn(TrackedQuestionData question) =>
        question is { DataType: nameof(ScoredQuestionType.MultipleChoice), Targets: [var right] } && question.Order.Distinct().Count() > 1
            ? (question.Order.IndexOf(right), question.Order.Count) : (-1, 0);
}
