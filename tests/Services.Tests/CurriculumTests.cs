namespace NV.Services.Tests;

public class CurriculumTests
{
    static readonly string[] _kinds =
    [
        .. Enumerable.Repeat("Sounds", 9), .. Enumerable.Repeat("Words", 7), "Letters", "Letters", "Letters", "Sentences", "Sentences",
        "Texts", "Books", "Games",
    ];

    /// <summary>
    /// Many activities of two datasets for each pair of grades, a subject in three steps, one that says what it follows, and a test.
    /// </summary>
    static readonly CatalogueActivity[] _all =
    [
        .. from grade in Enumerable.Range(0, 5)
           from i in Enumerable.Range(0, _kinds.Length)
           select Activity($"{_kinds[i]}-{grade}-{i}", _kinds[i], grade, grade + 1),
        Activity("RimasPrueba", "Sounds", 0, 0), Activity("RimasPractica", "Sounds", 0, 1), Activity("RimasIntroduccion", "Sounds", 0, 5),
        Activity("First", "Words", 2, 5, after: "Second"), Activity("Second", "Words", 2, 5), Activity("WhereToBegin", "Placement", 0, 12),
    ];

    static CatalogueActivity Activity(string name, string trains, int first, int last, string after = "") =>
        new(name, "NVE", [1, 2], [], [], null, [first, last], trains, after);

    [Theory]
    [InlineData("Kindergarten", 0, 1.0)]
    [InlineData("Second", 2, 0.0)]
    [InlineData("Second", 2, 0.4)]
    [InlineData("Fifth", 5, 0.8)]
    [InlineData("Ninth", 5, 0.8)]
    public void A_year_brings_all_that_fits_and_again_what_was_not_mastered(string grade, int number, double mastered)
    {
        var (curriculum, random, results) = (new Curriculum(_all, grade), new Random(1), new List<Result>());
        var dealt = new List<(CatalogueActivity Activity, int Dataset, bool IsMastered)>();
        for (int turn = 1; turn <= 300; turn++)
        {
            var (activity, dataset) = curriculum.Next(results)!.Value;
            var known = results.Find(result => (result.Activity, result.Dataset) == (activity.Activity, dataset));
            if (known != null) results.Remove(known);
            dealt.Add((activity, dataset, random.NextDouble() < mastered));
            results.Add(new(activity.Activity, dataset, dealt[^1].IsMastered, turn, (known?.Times ?? 0) + 1));
        }

        var names = dealt.ConvertAll(turn => turn.Activity.Activity);
        var fitting = _all.Where(activity => activity.DistanceTo(number) == 0 && activity.Trains != "Placement")
            .Select(activity => activity.Activity);
        Assert.Equal(fitting.Order(), names.Distinct().Order());
        Assert.Equal(fitting.Order(), names.Take(60).Distinct().Order());
        Assert.DoesNotContain(names.Zip(names.Skip(1)), pair => pair.First == pair.Second);
        Assert.True(dealt.Take(10).Select(turn => turn.Activity.Trains).Distinct().Count() >= 5);
        foreach (var (before, after) in new[] { ("RimasIntroduccion", "RimasPractica"), ("RimasPractica", "RimasPrueba"),
            ("Second", "First") })
            if (names.Contains(after)) Assert.True(names.IndexOf(before) < names.IndexOf(after), $"{after} comes before {before}");

        if (dealt.FindIndex(turn => !turn.IsMastered) is >= 0 and var missed)
            Assert.Equal(missed + 4, dealt.FindIndex(missed + 1, turn =>
                (turn.Activity, turn.Dataset) == (dealt[missed].Activity, dealt[missed].Dataset)));
        if (mastered == 0) return;
        // in the end nothing is left out, and the second try comes soon
        Assert.All(results, result => Assert.True(result.IsMastered || 300 - result.Turn < 100, $"{result} didn't come again"));
        var plays = dealt.Index().ToLookup(play => (play.Item.Activity, play.Item.Dataset));
        Assert.All(plays.Where(play => play.First() is { Index: > 60 and < 250, Item.IsMastered: false }),
            play => Assert.InRange(play.ElementAt(1).Index - play.First().Index, 4, 40));
    }

    [Fact]
    public void Datasets_of_the_own_grade_come_first_and_parts_of_one_before_the_next()
    {
        var words = Activity("WordsPractice", "Words", 0, 5) with { DatasetGrades = [[4, 4], [2, 2]] };
        var book = Activity("Book", "Books", 0, 5) with { ActivitySpecificData = new() { ["Part"] = "first>second" } };
        var introduction = Activity("WordsIntro", "Words", 0, 5) with { DatasetGrades = [[5, 5], [5, 5]] };
        CatalogueActivity[] all = [words, book, introduction, .. Enumerable.Range(0, 9).Select(i => Activity($"Other{i}", "Games", 0, 5))];
        var (curriculum, results, dealt) = (new Curriculum(all, "Second"), new List<Result>(), new List<(string, int)>());
        for (int turn = 1; turn <= 28; turn++)
        {
            var (activity, dataset) = curriculum.Next(results)!.Value;
            dealt.Add((activity.Activity, dataset));
            var known = results.Find(result => (result.Activity, result.Dataset) == dealt[^1]);
            if (known != null) results.Remove(known);
            results.Add(new(activity.Activity, dataset, true, turn, (known?.Times ?? 0) + 1));
        }
        Assert.Equal([("Book", 1), ("Book", 1), ("Book", 2)], dealt.Where(play => play.Item1 == "Book").Take(3));
        Assert.Equal([("WordsIntro", 1), ("WordsPractice", 2)], dealt.Where(play => play.Item1.StartsWith("Words")).Take(2));
        Assert.True(dealt.IndexOf(("WordsPractice", 1)) is -1 or > 20, "What is for older ones came too soon.");
    }

    [Theory, InlineData(true, 1), InlineData(false, 3)]
    public void Behind_the_own_grade_comes_something_harder_for_who_knows_it_and_else_something_easier(bool isMastered, int dataset)
    {
        var activity = Activity("Only", "Words", 0, 5) with { Datasets = [1, 2, 3], DatasetGrades = [[3, 3], [2, 2], [1, 1]] };
        Assert.Equal((activity, dataset), new Curriculum([activity], "Second").Next([new("Only", 2, isMastered, 1, 1)]));
    }

    /// <summary>For the highest grades there are few texts.</summary>
    [Fact]
    public void Something_new_that_is_much_easier_comes_before_the_same_for_the_tenth_time()
    {
        var activity = Activity("Only", "Texts", 0, 12) with { DatasetGrades = [[9, 12], [5, 5]] };
        int? Next(int times) => new Curriculum([activity], "Ninth").Next([new("Only", 1, true, times, times)])?.Dataset;
        Assert.Equal((1, 2), (Next(2), Next(9)));
    }

    /// <summary>In most activities soon nothing is new, in two there is for long; one thing the child never learns.</summary>
    [Fact]
    public void Late_in_the_year_the_days_are_as_varied_as_at_first()
    {
        const int turns = 600, aDay = 10;
        CatalogueActivity[] all =
        [
            .. Enumerable.Range(0, 24).Select(i => Activity($"Short{i}", _kinds[i], 0, 5)),
            .. Enumerable.Range(0, 2).Select(i => Activity($"Long{i}", "Letters", 0, 5) with { Datasets = [.. Enumerable.Range(1, 60)] }),
            Activity("Wide", "Words", 0, 12) with { DatasetGrades = [[0, 3], [11, 12]] },
        ];
        var (curriculum, results, dealt) = (new Curriculum(all, "First"), new List<Result>(), new List<(string Activity, int Dataset)>());
        for (int turn = 1; turn <= turns; turn++)
        {
            var (activity, dataset) = curriculum.Next(results)!.Value;
            dealt.Add((activity.Activity, dataset));
            int times = results.Find(result => (result.Activity, result.Dataset) == dealt[^1])?.Times ?? 0;
            results.RemoveAll(result => (result.Activity, result.Dataset) == dealt[^1]);
            results.Add(new(activity.Activity, dataset, dealt[^1] != ("Short3", 1), turn, times + 1));
        }
        Assert.All(dealt.Chunk(aDay), day => Assert.InRange(day.DistinctBy(turn => turn.Activity).Count(), aDay - 1, aDay));
        Assert.InRange(dealt.Count(turn => turn == ("Short3", 1)), 5, 25);
        Assert.DoesNotContain(("Wide", 2), dealt);
    }

    [Fact]
    public void What_a_test_has_found_is_seen_at_once_also_where_several_grades_have_the_same()
    {
        CatalogueActivity[] all = [Activity("Wide", "Words", 3, 12), Activity("Narrow", "Words", 6, 12)];
        string Next(int above, string grade = "Seventh") => new Curriculum(all, grade, above).Next([])!.Value.Activity.Activity;
        Assert.Equal(("Wide", "Wide", "Narrow"), (Next(-1), Next(0), Next(1)));
        Assert.Equal("Wide", Next(1, Curriculum.NoGrade)); // whose test was for kindergarten
    }

    [Fact]
    public void What_says_nothing_is_for_everybody_and_a_single_activity_comes_again()
    {
        CatalogueActivity only = new("Only", "NVE", [4], [], []);
        var curriculum = new Curriculum([only], "Twelfth");
        Assert.Equal((only, 4), curriculum.Next([]));
        Assert.Equal((only, 4), curriculum.Next([new("Only", 4, true, 1, 1)]));
        Assert.Null(new Curriculum([], "First").Next([]));
    }
}
