namespace NV.Activities;

/// <summary>The alphabet in the order in which children learn it, once in capitals and once in small letters: a dataset for each.</summary>
static class LearnedLetters
{
    const string InOrder = "AMDSTPBONHCFVIURGKELJYWZQX";

    public static int Datasets => 2 * InOrder.Length;

    /// <summary>The letter of a dataset, then others of the same case by chance.</summary>
    public static string[] Choose(int dataset, int count)
    {
        var isSmall = dataset > InOrder.Length;
        var letter = InOrder[isSmall ? dataset - InOrder.Length - 1 : dataset - 1];
        var others = InOrder.Where(other => other != letter).ToList();
        others.Shuffle();
        return [.. others.Take(count - 1).Prepend(letter).Select(chosen => (isSmall ? char.ToLowerInvariant(chosen) : chosen).ToString())];
    }
}
