namespace NV.Baker;

/// <summary>What a row of a table says, for questions that are dealt.</summary>
interface IFromTable
{
    /// <summary>How often the table had been added to before: see <see cref="Table"/>.</summary>
    int Addition { get; }
}

/// <summary>Makes datasets of rows and words, always the same ones. Students' records name them by their numbers.</summary>
static class Dealing
{
    /// <summary>
    /// Sets of this many, each from one grade. Those that are left over aren't dealt, until an addition to the table fills up their set.
    /// </summary>
    public static IEnumerable<T[]> InGrades<T>(this IEnumerable<T> things, Func<T, string> gradeOf, int each, string deal = "")
        where T : notnull => things.GroupBy(gradeOf).SelectMany(grade => grade.InChanceOrder(deal).Chunk(each))
            .Where(set => set.Length == each).OrderBy(set => AdditionOf(set[^1]));

    /// <summary>
    /// The order for scripts whose datasets take records in turns, the second one the 2nd, the 6th and so on: each gets things that lay
    /// together.
    /// </summary>
    /// <param name="each">Records in a dataset.</param>
    public static IEnumerable<T> TakenInTurns<T>(this IEnumerable<T> things, int each) =>
        things.Index().OrderBy(thing => thing.Index % each).Select(thing => thing.Item);

    /// <summary>An order without a pattern that is the same in every build. What was added to a table comes last.</summary>
    /// <param name="deal">Another one gives another order.</param>
    public static IEnumerable<T> InChanceOrder<T>(this IEnumerable<T> things, string deal = "") where T : notnull =>
        things.OrderBy(AdditionOf).ThenBy(thing => Part.KeyOf(deal + thing), StringComparer.Ordinal);

    static int AdditionOf<T>(T thing) => thing is IFromTable { Addition: var addition } ? addition : 0;
}
