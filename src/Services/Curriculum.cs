using System.Text.RegularExpressions;

namespace NV.Services;

/// <summary>How a student did with a dataset the last time.</summary>
/// <param name="Turn">Counts all that the student has completed of the product.</param>
/// <param name="Times">How often it was played.</param>
sealed record Result(string Activity, int Dataset, bool IsMastered, int Turn, int Times);

/// <summary>
/// Chooses what a student is dealt next, of what fits its grade: each activity once before any comes with its next dataset, the kinds in
/// turn, and what wasn't mastered again after three others, then later and later. When little is new, known things come in between.
/// Datasets for other grades come later, the further away the later.
/// </summary>
sealed partial class Curriculum
{
    /// <summary>Turns between two that bring something again; one where more than these wait for a second try.</summary>
    const int Others = 3;

    /// <summary>
    /// Within this many turns all that fits has come once, whatever has to come again; where more fits, within twice as many.
    /// </summary>
    const int Season = 60;

    /// <summary>How much sooner kinds of which there is little come than they would by their share.</summary>
    const int Mix = 4;

    /// <summary>How many others come before an activity does again, or two thirds of all where there are few.</summary>
    const int Rest = 12;

    /// <summary>What is for students who are more grades ahead is <see cref="TooHard"/>, and comes only where nothing else is.</summary>
    const int MostAhead = 2, TooHard = 1000;

    const string Placement = "Placement";

    /// <summary>Of teachers, and of students whose grade nobody knows.</summary>
    public const string NoGrade = "Other";

    static readonly string[] _grades =
    [
        "Kindergarten", "First", "Second", "Third", "Fourth", "Fifth", "Sixth", "Seventh", "Eighth", "Ninth", "Tenth", "Eleventh",
        "Twelfth",
    ];

    readonly List<CatalogueActivity> _activities;
    readonly int _grade, _closest;

    /// <param name="all">Of the student's product.</param>
    /// <param name="above">How many grades above the student's own a test has found it, or below.</param>
    public Curriculum(IReadOnlyCollection<CatalogueActivity> all, string grade, int above = 0)
    {
        var dealt = all.Where(activity => activity.Trains != Placement && activity.Datasets.Length > 0).ToList();
        if (dealt.Count == 0) dealt = [.. all.Where(activity => activity.Datasets.Length > 0)];
        _grade = NumberOf(grade);
        var own = _grade;
        if (own >= 0) _grade = Math.Clamp(own + above, 0, _grades.Length - 1);
        // Where nothing is for a grade, it gets what comes closest.
        if (dealt.Count > 0) dealt = [.. dealt.GroupBy(activity => activity.DistanceTo(_grade)).MinBy(group => group.Key)!];
        var isAhead = above > 0 && own >= 0; // without a grade, an easy test says nothing of hard activities
        _activities = [.. dealt.OrderByDescending(IsGained).ThenBy(activity => isAhead ? -activity.FirstGrade : activity.FirstGrade)
            .ThenBy(activity => activity.LastGrade).ThenBy(StepOf)];
        _closest = _activities.SelectMany(activity => activity.Datasets, Distance).DefaultIfEmpty().Min();

        // What comes of the test is seen at once, also where the same activities are for several grades.
        bool IsGained(CatalogueActivity activity) => _grade != own && activity.Datasets.Any(dataset => IsFor(activity, dataset, _grade)
            && !IsFor(activity, dataset, own));

        static bool IsFor(CatalogueActivity activity, int dataset, int grade) =>
            activity.DistanceTo(grade) == 0 && activity.DistanceTo(grade, dataset) == 0;
    }

    /// <summary>The number of a grade: kindergarten is 0, an unknown one -1.</summary>
    public static int NumberOf(string grade) => grade == "PreK" ? 0 : Array.IndexOf(_grades, grade);

    public static bool IsGrade(string grade) => grade == NoGrade || NumberOf(grade) >= 0;

    /// <summary>
    /// The grade whose activities suit a student after a test: one more for those who miss one question at most, and what comes before the
    /// test's own grades for those who know less than half.
    /// </summary>
    /// <param name="own">The student's grade.</param>
    /// <param name="tested">The grades that the test is for.</param>
    public static int GradeFound(int own, (int First, int Last) tested, double shareRight) =>
        shareRight < 0.5 ? (tested.First > 0 ? tested.First : own) - 1
        : Math.Clamp(own, tested.First, tested.Last) + (shareRight > 0.85 ? 1 : 0);

    /// <summary>What a student gets after these results; null when the product has no activities.</summary>
    public (CatalogueActivity Activity, int Dataset)? Next(IReadOnlyCollection<Result> results)
    {
        if (_activities.Count == 0) return null;
        var (turn, rest) = (results.Select(result => result.Turn).DefaultIfEmpty().Max(), Math.Min(Rest, 2 * _activities.Count / 3));
        var last = results.FirstOrDefault(result => result.Turn == turn)?.Activity;
        var played = results.ToLookup(result => result.Activity);
        var knowsMost = 2 * results.Count(result => result.IsMastered) >= results.Count;
        var rested = _activities.FindAll(activity => HasRested(activity, rest));
        var due = (rested.Count > 0 ? rested : _activities).ToDictionary(activity => activity, DatasetDue);
        var level = due.Min(dealt => Level(dealt.Key, dealt.Value));
        var fresh = due.Keys.Where(activity => Level(activity, due[activity]) == level).ToList();

        var untouched = fresh.Count(activity => !played[activity.Activity].Any());
        var missed = results.Where(result => !result.IsMastered && turn - result.Turn >= Others * result.Times * result.Times)
            .OrderByDescending(result => (double)(turn - result.Turn) / (result.Times * result.Times))
            .Select(result => (Activity: _activities.Find(activity => activity.Activity == result.Activity), result.Dataset))
            .Where(dealt => dealt.Activity?.Datasets.Contains(dealt.Dataset) == true).ToList();
        var season = _activities.Count > Season ? 2 * Season : Season;
        var between = missed.Count > Others ? 1 : Others; // whoever still has much to learn gets other things, too
        var mayRepeat = level > 1 ? turn % 2 == 0
            : (turn >= season || untouched < season - turn) && !results.Any(result => result.Times > 1 && turn - result.Turn < between);
        var again = missed.Find(dealt => HasRested(dealt.Activity!, level > 1 ? rest : Math.Min(rest, Others)));
        if (mayRepeat && again.Activity != null) return again!;

        var round = fresh.Min(Rounds);
        var lastKind = _activities.Find(activity => activity.Activity == last)?.Trains;
        var next = fresh.FindAll(activity => Rounds(activity) == round).GroupBy(activity => activity.Trains)
            .OrderBy(kind => kind.Key == lastKind).ThenBy(kind => Share(kind.Key)).First().First();
        // what leads to it comes first, whatever its grade
        for (HashSet<CatalogueActivity> seen = []; seen.Add(next);)
            next = due.Keys.FirstOrDefault(before => IsBefore(before, next) && Times(before, due[before]) == 0
                && Rounds(before) <= Rounds(next)) ?? next;
        return (next, due[next]);

        bool HasRested(CatalogueActivity activity, int turns) =>
            played[activity.Activity].All(result => turn - result.Turn >= turns);

        // How often all parts of a dataset have come.
        int Times(CatalogueActivity activity, int dataset) =>
            (played[activity.Activity].FirstOrDefault(result => result.Dataset == dataset)?.Times ?? 0) / activity.Parts;

        // 1 is what is new and for the grade; 2 comes the second time, or is one grade away; and so on.
        int Level(CatalogueActivity activity, int dataset) => 1 + Times(activity, dataset) + Distance(activity, dataset) - _closest;

        // Of what is new and equally far away, whoever knows little gets the easier one.
        int DatasetDue(CatalogueActivity activity) => activity.Datasets.OrderBy(dataset => Level(activity, dataset))
            .ThenBy(dataset => Times(activity, dataset)).ThenBy(dataset => activity.IsBelow(_grade, dataset) == knowsMost).First();

        int Rounds(CatalogueActivity activity) =>
            played[activity.Activity].Sum(result => Math.Min(result.Times, activity.Parts * level));

        // How much of a kind has come in this round.
        double Share(string? kind)
        {
            var ofKind = _activities.FindAll(activity => activity.Trains == kind);
            return (ofKind.Count(activity => Rounds(activity) > round) + 1.0) / (ofKind.Count + Mix);
        }
    }

    int Distance(CatalogueActivity activity, int dataset) =>
        activity.DistanceTo(_grade, dataset) is var grades && (grades <= MostAhead || activity.IsBelow(_grade, dataset)) ? grades : TooHard;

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

    /// <summary>The subject's name, and after it introduction, practice, or test and review.</summary>
    [GeneratedRegex("^(.*?)(?:(Intro)|Practica|Practice|(Prueba|Repaso|Test|Check))", RegexOptions.IgnoreCase)]
    private static partial Regex Steps { get; }
}
