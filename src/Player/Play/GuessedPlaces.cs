using NV.Managers;

namespace NV.Player;

/// <summary>Where the right answer stands is no pattern: a child who sees one needs to know nothing.</summary>
static class GuessedPlaces
{
    /// <summary>The longest pattern that is looked for, and how seldom chance alone may look like one.</summary>
    const int Longest = 6;
    const double Seldom = 1e-6;

    /// <summary>Activities in which the right place was always that of so many questions before.</summary>
    public static IEnumerable<string> Faults(IEnumerable<PlayResult> results) =>
        from plays in results.GroupBy(result => result.Activity)
        let asked = plays.SelectMany(play => play.Tracked).Select(data => data.ScoreData.Select(PlaceIn).ToList()).ToList()
        from step in Enumerable.Range(1, Longest)
        let pairs = asked.SelectMany(places => places.Zip(places.Skip(step)))
            .Where(pair => pair is { First.Place: >= 0, Second.Place: >= 0 }).ToList()
        where pairs.TrueForAll(pair => pair.First.Place == pair.Second.Place)
            && pairs.Aggregate(1.0, (chance, pair) => chance / pair.Second.Offered) < Seldom
        select $"{plays.Key}: the right answer always stands where it stood {step} questions before";

    /// <summary>Of the only right answer among several, as they stood on the screen; else none.</summary>
    static (int Place, int Offered) PlaceIn(TrackedQuestionData question) =>
        question is { DataType: nameof(ScoredQuestionType.MultipleChoice), Targets: [var right] } && question.Order.Distinct().Count() > 1
            ? (question.Order.IndexOf(right), question.Order.Count) : (-1, 0);
}
