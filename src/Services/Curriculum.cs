using System.Text.RegularExpressions;

namespace NV.Services;

/// <summary>How a student did with a dataset the last time.</summary>
/// <param name="Turn">Counts all that the student has completed of the product.</param>
/// <param name="Times">How often it was played.</param>
sealed record Result(string Activity, int Dataset, bool IsMastered, int Turn, int Times);

/// <summary>
/// Chooses what a student is dealt next, of what fits its grade: each activity once before any comes with its next dataset, the kinds in
/// turn, and what wasn't mastered again after three others. Datasets for other grades come later, the further the later.
/// </summary>
sealed partial class Curriculum
{
    /// <summary>Turns between two that bring something again.</summary>
    const int Others = 3;

    /// <summary>Within so many turns all that fits has come once, whatever has to come again.</summary>
    const int Season = 60;

    /// <summary>How much sooner kinds of which there is little come than they would by their share.</summary>
    const int Mix = 4;

    /// <summary>Rounds of the student's own grade before something comes that is one grade away.</summary>
    const int Ahead = 3;

    const string Placement = "Placement";

    static readonly string[] _grades =
    [
        "Kindergarten", "First", "Second", "Third", "Fourth", "Fifth", "Sixth", "Seventh", "Eighth", "Ninth", "Tenth", "Eleventh",
        "Twelfth",
    ];

    readonly List<CatalogueActivity> _activities;
    readonly int _grade;

    /// <param name="all">Of the student's product.</param>
    /// <param name="above">How many grades above the student's own a test has found it, or below.</param>
    public Curriculum(IReadOnlyCollection<CatalogueActivity> all, string grade, int above = 0)
    {
        var dealt = all.Where(activity => activity.Trains != Placement && activity.Datasets.Length > 0).ToList();
        if (dealt.Count == 0) dealt = [.. all];
        _grade = NumberOf(grade);
        int own = _grade;
        if (own >= 0) _grade = Math.Clamp(own + above, 0, _grades.Length - 1);
        // Where nothing is for a grade, it gets what comes closest.
        if (dealt.Count > 0) dealt = [.. dealt.GroupBy(activity => activity.DistanceTo(_grade)).MinBy(group => group.Key)!];
        _activities = [.. dealt.OrderByDescending(IsGained).ThenBy(activity => above > 0 ? -activity.FirstGrade : activity.FirstGrade)
            .ThenBy(activity => activity.LastGrade).ThenBy(StepOf)];

        // What comes of the test is seen at once, also where the same activities are for several grades.
        bool IsGained(CatalogueActivity activity) => _grade != own && activity.Datasets.Any(dataset => IsFor(activity, dataset, _grade)
            && !IsFor(activity, dataset, own));

        static bool IsFor(CatalogueActivity activity, int dataset, int grade) =>
            activity.DistanceTo(grade) == 0 && activity.DistanceTo(grade, dataset) == 0;
    }

    /// <summary>Kindergarten is 0, an unknown grade -1.</summary>
    public static int NumberOf(string grade) => grade == "PreK" ? 0 : Array.IndexOf(_grades, grade);

    /// <summary>What a test says of the grade: one more for those who know nearly all, one less for those who know less than half.</summary>
    public static int GradesAbove(double shareRight) => shareRight >= CompletedActivityData.Enough ? 1 : shareRight < 0.5 ? -1 : 0;

    /// <summary>What comes after these results; null when the product has no activities.</summary>
    public (CatalogueActivity Activity, int Dataset)? Next(IReadOnlyCollection<Result> results)
    {
        int turn = results.Select(result => result.Turn).DefaultIfEmpty().Max();
        string? last = results.FirstOrDefault(result => result.Turn == turn)?.Activity;
        var played = results.ToLookup(result => result.Activity);
        var others = _activities.Where(activity => activity.Activity != last).ToList();
        if (others.Count == 0) others = _activities;
        var fresh = others.Where(activity => DatasetsLeft(activity).Any()).ToList();

        int untouched = fresh.Count(activity => !played[activity.Activity].Any() && Distance(activity) == 0);
        bool mayRepeat = fresh.Count == 0 || ((untouched == 0 || untouched < Season - turn)
            && !results.Any(result => result.Times > 1 && turn - result.Turn < Others));
        var again = results.Where(result => !result.IsMastered && turn - result.Turn >= Others).OrderBy(result => result.Turn)
            .Select(result => (others.Find(activity => activity.Activity == result.Activity), result.Dataset))
            .FirstOrDefault(dealt => dealt.Item1?.Datasets.Contains(dealt.Dataset) == true);
        if (mayRepeat && again.Item1 != null) return again!;

        if (fresh.Count == 0) // all is known: what was played longest ago
            return others.SelectMany(activity => activity.Datasets, (activity, dataset) => (activity, dataset))
                .OrderBy(dealt => played[dealt.activity.Activity].FirstOrDefault(result => result.Dataset == dealt.dataset)?.Turn)
                .Select(dealt => ((CatalogueActivity, int)?)dealt).FirstOrDefault();

        int round = fresh.Min(Due);
        string? lastKind = _activities.Find(activity => activity.Activity == last)?.Trains;
        var next = fresh.FindAll(activity => Due(activity) == round).GroupBy(activity => activity.Trains)
            .OrderBy(kind => kind.Key == lastKind).ThenBy(kind => Share(kind.Key)).First().First();
        // what leads to it comes first, whatever its grade
        for (HashSet<CatalogueActivity> seen = []; seen.Add(next);)
            next = fresh.Find(before => IsBefore(before, next) && Rounds(before) <= Rounds(next)) ?? next;
        return (next, DatasetsLeft(next).First());

        IEnumerable<int> DatasetsLeft(CatalogueActivity activity) => activity.Datasets
            .Except(played[activity.Activity].Where(result => result.Times >= activity.Parts).Select(result => result.Dataset))
            .OrderBy(dataset => activity.DistanceTo(_grade, dataset)).ThenBy(dataset => activity.IsBelow(_grade, dataset));

        int Rounds(CatalogueActivity activity) => played[activity.Activity].Sum(result => Math.Min(result.Times, activity.Parts));

        int Distance(CatalogueActivity activity) => activity.DistanceTo(_grade, DatasetsLeft(activity).First());

        int Due(CatalogueActivity activity) => Rounds(activity) + Ahead * Distance(activity);

        // How much of a kind has come in this round.
        double Share(string? kind)
        {
            var ofKind = _activities.FindAll(activity => activity.Trains == kind);
            return (ofKind.Count(activity => Rounds(activity) > round) + 1.0) / (ofKind.Count + Mix);
        }
    }

    /// <summary>Whether one leads to the other: an introduction to its practice, that to its test, or as the other says.</summary>
    static bool IsBefore(CatalogueActivity before, CatalogueActivity activity) =>
        before != activity && (before.Activity == activity.After
            || (StepOf(before) < StepOf(activity) && SubjectOf(before) == SubjectOf(activity)));

    static int StepOf(CatalogueActivity activity) => Steps.Match(activity.Activity) switch
    {
        { Groups: [_, _, { Success: true }, ..] } => 0,
        { Groups: [_, _, _, { Success: true }] } => 2,
        _ => 1,
    };

    static string SubjectOf(CatalogueActivity activity) =>
        Steps.Match(activity.Activity) is { Success: true, Groups: [_, { Length: > 0 }, ..] } name
        ? name.Groups[1].Value.ToLowerInvariant() : activity.Activity;

    /// <summary>The subject's name, and behind it introduction, practice, or test and review.</summary>
    [GeneratedRegex("^(.*?)(?:(Intro)|Practica|Practice|(Prueba|Repaso|Test|Check))", RegexOptions.IgnoreCase)]
    private static partial Regex Steps { get; }
}
