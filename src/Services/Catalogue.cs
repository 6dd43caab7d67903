using System.Text.Json;

namespace NV.Services;

/// <summary>The activities that the sequencer may deal.</summary>
public sealed record Catalogue(CatalogueActivity[] Activities)
{
    public static Catalogue Load(string contentFolder)
    {
        using var file = File.OpenRead(Path.Combine(contentFolder, "catalogue.json"));
        return JsonSerializer.Deserialize(file, Json.Default.Catalogue)!;
    }

    public List<CatalogueActivity> Of(string product) => [.. Activities.Where(activity => activity.Product == product)];
}

/// <param name="TestSections">What a test asks, by dataset.</param>
/// <param name="Grades">The first and the last one that it is for, kindergarten being 0.</param>
/// <param name="Trains">Its kind: these are dealt in turn.</param>
/// <param name="After">The activity that comes before it.</param>
/// <param name="DatasetGrades">The same as <paramref name="Grades"/> for each of the datasets.</param>
/// <param name="Tried">The datasets that the auto-player plays, if not all.</param>
public sealed record CatalogueActivity(
    string Activity, string Product, int[] Datasets, CatalogueSkill[] Skills, Dictionary<string, string> ActivitySpecificData,
    Dictionary<string, JsonElement>? TestSections = null, int[]? Grades = null, string? Trains = null, string? After = null,
    int[][]? DatasetGrades = null, int[]? Tried = null)
{
    /// <summary>The datasets that the auto-player plays.</summary>
    public int[] Played => Tried ?? Datasets;

    /// <summary>The skills that answers in a dataset count for.</summary>
    /// <param name="sent">The values that are sent along with it.</param>
    public IEnumerable<CatalogueSkill> SkillsIn(int dataset, IEnumerable<string> sent) =>
        Skills.Where(skill => skill.Datasets?.Contains(dataset) != false && (skill.With == null || sent.Contains(skill.With)));

    public int FirstGrade => Grades?[0] ?? 0;
    public int LastGrade => Grades?[1] ?? int.MaxValue;

    /// <summary>How many grades lie between a student and those that the activity is for.</summary>
    public int DistanceTo(int grade) => Distance(grade, FirstGrade, LastGrade);

    /// <summary>How many grades lie between a student and those that one of its datasets is for.</summary>
    public int DistanceTo(int grade, int dataset) => DatasetGrades?[Array.IndexOf(Datasets, dataset)] is [var first, var last]
        ? Distance(grade, first, last) : 0;

    /// <summary>The first and the last grade that one of its datasets is for.</summary>
    public (int First, int Last) GradesOf(int dataset) =>
        DatasetGrades?.ElementAtOrDefault(Array.IndexOf(Datasets, dataset)) is [var first, var last] ? (first, last)
        : (FirstGrade, LastGrade);

    /// <summary>
    /// The test that follows another, an easier one where that was too hard; null where the grade is found. Whoever knew hardly more than
    /// a guesser passes one over, but gets it after all if the next is too easy.
    /// </summary>
    /// <param name="own">The student's grade.</param>
    /// <param name="taken">The tests that the student has just taken, this one included.</param>
    public int? TestAfter(int dataset, double shareRight, int own, IEnumerable<int> taken)
    {
        var last = GradesOf(dataset).Last;
        var next = shareRight < 0.5 ? EasierThan(dataset)
            : shareRight >= CompletedActivityData.Enough && last < own ? DatasetAfter(0, last + 1) : null;
        if (shareRight < 0.35 && EasierThan(next) is { } easier && EasierThan(easier) != null) next = easier; // not the easiest at once
        return next is { } test && !taken.Contains(test) ? test : null;
    }

    /// <summary>Null for the easiest test, and for that of second grade: where it is too hard, first grade is right.</summary>
    int? EasierThan(int? dataset) => dataset is { } test && GradesOf(test).First is > 2 and var first
        && DatasetAfter(0, first - 1) is var easier && IsBelow(first, easier) ? easier : null;

    /// <summary>Whether one of its datasets is for younger students.</summary>
    public bool IsBelow(int grade, int dataset) =>
        DatasetGrades?[Array.IndexOf(Datasets, dataset)] is [_, var last] && last < grade;

    /// <summary>The one that follows another, among those that suit a grade best; those for few grades come first.</summary>
    public int DatasetAfter(int last, int grade)
    {
        var fitting = Datasets.GroupBy(dataset => DistanceTo(grade, dataset)).MinBy(group => group.Key)!
            .OrderBy(dataset => DatasetGrades?[Array.IndexOf(Datasets, dataset)] is [var first, var until] ? until - first : 0).ToList();
        return fitting[(fitting.IndexOf(last) + 1) % fitting.Count];
    }

    /// <summary>
    /// The share of a test's questions that were answered right: all right options were chosen, and no others. Null where there was nothing to
    /// be answered.
    /// </summary>
    internal static double? ShareRight(JsonElement section, ReportedAnswer[] answers)
    {
        var right = section.GetProperty("testQuestions").EnumerateArray().ToDictionary(
            question => question.GetProperty("testQuestionID").GetString()!,
            question => question.GetProperty("testQuestionTestOptions").EnumerateArray()
                .Where(option => option.GetProperty("target").GetBoolean())
                .Select(option => option.GetProperty("testOptionId").GetString()!).ToHashSet());
        var asked = answers.Where(answer => right.GetValueOrDefault(answer.TestQuestionId) is { Count: > 0 }).ToList();
        return asked.Count == 0 ? null : asked.Count(answer => right[answer.TestQuestionId].SetEquals(answer.Chosen)) / (double)asked.Count;
    }

    /// <summary>
    /// How often a dataset has to come before the next one does: the parts of what is sent along, such as "Segment=Pre>Mid>End".
    /// </summary>
    public int Parts => ActivitySpecificData.Values.Select(value => value.Split('|')[0].Split('>').Length).DefaultIfEmpty(1).Max();

    /// <summary>How often a dataset has to be played until all its parts have come; 1 where it has none.</summary>
    public int TurnsOfParts =>
        Parts == 1 ? 1 : ActivitySpecificData.Values.Max(value => value.Split('|').Sum(parts => parts.Split('>').Length));

    /// <summary>
    /// What is sent along with a dataset that was played this often. Values with "|" between them take turns, also from one dataset to the
    /// next; where they have parts, with ">" between them, each dataset begins with the first.
    /// </summary>
    public IEnumerable<KeyValuePair<string, string>> DataOf(int dataset, int times) => ActivitySpecificData.Select(data =>
    {
        string[][] turns = [.. data.Value.Split('|').Select(value => value.Split('>'))];
        var turn = Parts > 1 ? 0 : Array.IndexOf(Datasets, dataset);
        for (; times >= turns[turn % turns.Length].Length; turn++) times -= turns[turn % turns.Length].Length;
        return KeyValuePair.Create(data.Key, turns[turn % turns.Length][times]);
    });

    /// <summary>How many grades lie between one and a span of them; 0 if nothing is known of the student's.</summary>
    static int Distance(int grade, int first, int last) => grade < 0 ? 0 : Math.Max(0, Math.Max(first - grade, grade - last));
}

/// <param name="Datasets">Those that practise it; left out, all.</param>
/// <param name="With">They do so only where this is sent along.</param>
public sealed record CatalogueSkill(string SkillId, string SkillType, int[]? Datasets = null, string? With = null);
