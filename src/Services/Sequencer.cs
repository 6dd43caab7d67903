using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace NV.Services;

sealed record CompletedActivity(string Product, CompletedActivityData CompletedActivityData);

sealed record CompletedActivityData(string Activity, int DataSetNum, SavedValue[]? ActivitySavedDataCollection = null,
    ReportedScore[]? Scores = null, ReportedTest? TestSectionInstance = null)
{
    /// <summary>The part of all answers that has to be right: four of five.</summary>
    public const double Enough = 0.8;

    /// <summary>Whether enough was right, also where nothing is scored.</summary>
    public bool IsMastered => (Scores ?? []).Sum(score => score.Right) >= Enough * (Scores ?? []).Sum(score => score.Possible);
}

/// <summary>What was answered in a test. Its id is that of the turn, on whichever machine it ends.</summary>
sealed record ReportedTest(string TestSectionInstanceId = "", ReportedAnswer[]? TestQuestionInstances = null);

sealed record ReportedAnswer(string TestQuestionId = "", ReportedOption[]? TestOptionInstances = null)
{
    public IEnumerable<string> Chosen =>
        (TestOptionInstances ?? []).Where(option => option.IsSelected).Select(option => option.TestOptionId);
}

sealed record ReportedOption(string TestOptionId = "", bool IsSelected = false);

/// <param name="Mastered">Said of skills that one has or hasn't, such as a word: each is one answer.</param>
sealed record ReportedScore(int NumPossible = 0, int NumCorrect = 0, bool? Mastered = null)
{
    public int Possible => Mastered == null ? NumPossible : 1;
    public int Right => Mastered switch { null => NumCorrect, true => 1, false => 0 };
}

sealed record ActivityProgress(string Activity, string Product, SavedValue[] ActivitySavedDataCollection);

sealed record SavedValue(string Key, string? Value = null);

sealed record SupportedActivities(int ClientActivitySupport);

/// <summary>Deals each student what its <see cref="Curriculum"/> says, and takes in what they did.</summary>
sealed class Sequencer(Database database, Lazy<Catalogue> catalogue, Arrivals arrivals, TimeProvider time, Baking baking)
{
    /// <summary>How often a student gets the same activity again without beginning it.</summary>
    const int Tries = 5;

    /// <summary>
    /// Whoever masters this many activities in a row comes a grade nearer to its own: it has learnt, or didn't try when it was tested.
    /// Whoever masters less than a fifth of those with scores has guessed well in the test, and gets those of the grade below: down to
    /// first grade, or to its own if that is kindergarten.
    /// </summary>
    const int ToChange = 10;

    /// <summary>The sign-in in which each student asked for the present turn last.</summary>
    readonly Dictionary<(string Person, string Product), string?> _asked = [];

    public IResult Next(Call call)
    {
        var (student, product) = Asked(call);
        if (student.MustPostSupport && database.Value<long>(
            $"SELECT count(*) FROM supported WHERE person = {student.Id} AND number = {call.Query("clientActivitySupport")}") == 0)
            throw new Refusal(404, "unknown_activity_support");
        CheckVersion(call);
        return Answer.Json(database.Together(() =>
        {
            var assignment = Assignment(student, product);
            return CountRequestInVain(student, product, signIn: call.Header("Authorization")) >= Tries
                ? PassOver(student, product, assignment) : assignment;
        }));
    }

    /// <summary>
    /// Takes a report in and deals the next activity. The same call sent again leaves no second trace, nor does a test that ends on two
    /// machines: both get what the student's turn is by then.
    /// </summary>
    public IResult Complete(Call call)
    {
        var (student, product) = Asked(call);
        var identifier = call.Header("callIdentifier") ?? throw new Refusal(400, "invalid_request", "callIdentifier is missing.");
        var omitNext = bool.TryParse(call.Query("omitNextActivity"), out var omit) && omit;
        var report = call.Read(Json.Default.CompletedActivity).CompletedActivityData;

        database.Together(() =>
        {
            var isNew = IsFirst(student, identifier);
            if (report.TestSectionInstance is { TestSectionInstanceId: { Length: > 0 } test }) isNew &= IsFirst(student, "test " + test);
            if (isNew)
            {
                arrivals.Add(ArrivalKind.Report, student.Id, call.JsonText());
                Finish(student, product, report);
            }
            return isNew;
        });
        if (omitNext) return Answer.Done;
        CheckVersion(call);
        return Answer.Json(database.Together(() => Assignment(student, product)));
    }

    public IResult SaveProgress(Call call)
    {
        var student = call.Student();
        var progress = call.Read(Json.Default.ActivityProgress);
        return database.Together(() =>
        {
            // The same call sent again may come after newer progress.
            if (call.Header("callIdentifier") is { } identifier && !IsFirst(student, identifier)) return Answer.Done;
            arrivals.Add(ArrivalKind.Progress, student.Id, call.JsonText());
            // Clients name the scene here; where that isn't the sequencer's name, it is the activity being played.
            var activity = catalogue.Value.Of(progress.Product).Any(known => known.Activity == progress.Activity)
                ? progress.Activity : Current(student, progress.Product).Activity;
            Save(student, progress.Product, activity, progress.ActivitySavedDataCollection);
            if (activity != Current(student, progress.Product).Activity) return Answer.Done;
            if (progress.ActivitySavedDataCollection.All(saved => string.IsNullOrEmpty(saved.Value)))
                ForgetBegun(student, progress.Product);
            else
            {
                database.Run($"INSERT OR IGNORE INTO begun VALUES ({student.Id}, {progress.Product})");
                database.Run($"DELETE FROM vain WHERE person = {student.Id} AND product = {progress.Product}");
            }
            return Answer.Done;
        });
    }

    public IResult Support(Call call)
    {
        var (student, supported) = (call.Student(), call.Read(Json.Default.SupportedActivities));
        database.Run($"INSERT OR IGNORE INTO supported VALUES ({student.Id}, {supported.ClientActivitySupport})");
        return Answer.Done;
    }

    /// <summary>A test section by name, for developers who start a test without a sequence.</summary>
    public IResult TestSection(Call call)
    {
        var name = call.Needed("testSectionIdentifier");
        var sections = catalogue.Value.Activities.SelectMany(activity => activity.TestSections ?? [])
            .Select(test => test.Value).Where(section => section.GetProperty("testSectionName").GetString() == name).ToList();
        return Answer.Json(Begun(sections.Count > 0 ? sections[0] : throw new Refusal(404, "unknown_test_section"), Guid.NewGuid()));
    }

    /// <summary>
    /// Makes an activity the student's next one, with this dataset or the one whose turn it is. It stays that until the student gets it: a
    /// report that is still on its way then is of an earlier turn.
    /// </summary>
    /// <param name="times">As if the dataset had been played this often: other data come along.</param>
    public void Deal(Person student, CatalogueActivity activity, int? dataset, int times = 0) => database.Together(() =>
    {
        if (times > 0) database.Run($"""
            INSERT OR REPLACE INTO results VALUES ({student.Id}, {activity.Product}, {activity.Activity}, {dataset}, {true}, 0, {times})
            """);
        GiveTurn(student, (activity, dataset));
        return database.Run($"INSERT OR IGNORE INTO dealt VALUES ({student.Id}, {activity.Product})");
    });

    /// <summary>Lets what the students are dealt next be baked first, where it isn't yet.</summary>
    public void WantNext(IEnumerable<Person> students)
    {
        if (!baking.IsUnderWay) return;
        baking.Want(students.Where(student => student.IsStudent).SelectMany(student => student.Products
            .Where(product => catalogue.Value.Of(product).Count > 0).Select(product => Current(student, product).Activity)).Distinct());
    }

    /// <summary>Lets what a student has got now, and the next two if all goes well, be baked first.</summary>
    void WantNext(Person student, string product, string current)
    {
        if (!baking.IsUnderWay) return;
        var (curriculum, results, wanted) = (CurriculumOf(student, product), Results(student, product), new List<string> { current });
        for (int turn = results.Count == 0 ? 1 : results.Max(result => result.Turn) + 1; wanted.Count < 3; turn++)
        {
            results.Add(new(wanted[^1], 0, true, turn, 1));
            if (curriculum.Next(results) is not { } next) break;
            wanted.Add(next.Activity.Activity);
        }
        baking.Want(wanted.AsEnumerable().Reverse());
    }

    /// <summary>
    /// Counts how often the student has asked for the same activity again without beginning it: perhaps nothing of it can be played.
    /// The first request of a sign-in doesn't count, and gives 0: many sign in only to leave soon.
    /// </summary>
    long CountRequestInVain(Person student, string product, string? signIn)
    {
        var isAgain = _asked.TryGetValue((student.Id, product), out var last) && last == signIn;
        _asked[(student.Id, product)] = signIn;
        var isBegun = database.Value<long>($"SELECT count(*) FROM begun WHERE person = {student.Id} AND product = {product}") > 0;
        if (!isAgain || isBegun) return 0;
        database.Run($"INSERT INTO vain VALUES ({student.Id}, {product}, 1) ON CONFLICT DO UPDATE SET times = times + 1");
        return database.Value<long>($"SELECT times FROM vain WHERE person = {student.Id} AND product = {product}");
    }

    /// <summary>Assigns another activity, and leaves this one until all others are known.</summary>
    JsonObject PassOver(Person student, string product, JsonObject assignment)
    {
        var (activity, dataset) = ((string)assignment["selectedContent"]!["activity"]!, (int)assignment["selectedContent"]!["dataSetNum"]!);
        Add(student, product, activity, dataset, isMastered: true);
        GiveTurn(student, Next(student, product));
        return Assignment(student, product);
    }

    /// <summary>A program of another version couldn't play what it gets, and would seem to have tried.</summary>
    void CheckVersion(Call call)
    {
        if (!baking.Suits(call.Header("X-Client-Version"))) throw new Refusal(426, "other_version");
    }

    /// <summary>Whether nothing of that name has come from the student before.</summary>
    bool IsFirst(Person student, string name) => database.Run($"INSERT OR IGNORE INTO answers VALUES ({student.Id}, {name}, '')") > 0;

    static (Person Student, string Product) Asked(Call call)
    {
        var student = call.Student();
        var product = call.Needed("product");
        if (product is not ("NVE" or "Spanish")) throw new Refusal(400, "invalid_request", "product must be NVE or Spanish.");
        return student.Products.Contains(product) ? (student, product) : throw new Refusal(403, "product_not_assigned");
    }

    void GiveTurn(Person student, (CatalogueActivity Activity, int? Dataset) next)
    {
        database.Run(
            $"INSERT OR REPLACE INTO turns VALUES ({student.Id}, {next.Activity.Product}, {next.Activity.Activity}, {next.Dataset})");
        ForgetBegun(student, next.Activity.Product);
        database.Run($"DELETE FROM vain WHERE person = {student.Id} AND product = {next.Activity.Product}");
        _asked.Remove((student.Id, next.Activity.Product));
    }

    /// <summary>Forgets values that older turns have left behind: they say nothing of the present one.</summary>
    void ForgetBegun(Person student, string product) =>
        database.Run($"DELETE FROM begun WHERE person = {student.Id} AND product = {product}");

    CatalogueActivity Current(Person student, string product)
    {
        var current = database.Value<string>($"SELECT activity FROM turns WHERE person = {student.Id} AND product = {product}")
            ?? student.StartsWith;
        return catalogue.Value.Of(product).Find(activity => activity.Activity == current) ?? Next(student, product).Activity;
    }

    (CatalogueActivity Activity, int Dataset) Next(Person student, string product) =>
        CurriculumOf(student, product).Next(Results(student, product)) ?? throw new Refusal(404, "no_activities");

    Curriculum CurriculumOf(Person student, string product) => new(catalogue.Value.Of(product), student.GradeLevel,
        database.Value<int>($"SELECT above FROM levels WHERE person = {student.Id} AND product = {product}"));

    List<Result> Results(Person student, string product) => database.Rows(
        $"SELECT activity, dataset, mastered, turn, times FROM results WHERE person = {student.Id} AND product = {product}",
        row => new Result(row.GetString(0), row.GetInt32(1), row.GetBoolean(2), row.GetInt32(3), row.GetInt32(4)));

    JsonObject Assignment(Person student, string product)
    {
        var activity = Current(student, product);
        WantNext(student, product, activity.Activity);
        database.Run($"DELETE FROM dealt WHERE person = {student.Id} AND product = {product}");
        var (last, times) = database.Rows(
            $"SELECT dataset, times FROM plays WHERE person = {student.Id} AND product = {product} AND activity = {activity.Activity}",
            row => (row.GetInt32(0), row.GetInt32(1))).FirstOrDefault();
        int? given =
            database.Value<int?>($"SELECT dataset FROM turns WHERE person = {student.Id} AND product = {product} AND activity = {activity.Activity}");
        // An update may have taken the dataset away since the turn was given.
        var dataset = given is { } known && activity.Datasets.Contains(known) ? known
            : activity.DatasetAfter(last, Curriculum.NumberOf(student.GradeLevel));
        var played = database.Value<int>(
            $"SELECT times FROM results WHERE person = {student.Id} AND product = {product} AND activity = {activity.Activity} AND dataset = {dataset}");
        var saved = database.Rows(
            $"SELECT key, value FROM progress WHERE person = {student.Id} AND product = {product} AND activity = {activity.Activity}",
            row => KeyValuePair.Create(row.GetString(0), row.GetString(1)));

        var sent = activity.DataOf(dataset, played).ToList();
        var assignment = new JsonObject
        {
            ["selectedContent"] = new JsonObject
            {
                ["activity"] = activity.Activity,
                ["dataSetNum"] = dataset,
                ["timesPlayed"] = times,
                ["activitySpecificDatas"] = Json.Array(sent.Concat(saved)
                    .Select(data => new JsonObject { ["name"] = data.Key, ["value"] = data.Value })),
            },
            ["diagnosticData"] = new JsonObject
            {
                ["expectedSkillsToBeScored"] = Json.Array(activity.SkillsIn(dataset, sent.Select(data => data.Value))
                    .Select(skill => new JsonObject { ["skillId"] = skill.SkillId, ["skillType"] = skill.SkillType })),
                ["isPlayListContent"] = false,
            },
        };
        if (activity.TestSections?.GetValueOrDefault($"{dataset}") is { ValueKind: JsonValueKind.Object } section)
        {
            // The same for as long as this turn lasts, and no update changes the test: clients resume it by it.
            var asked = Json.Text(JsonObject.Create(section)!);
            var turn = SHA256.HashData(Encoding.UTF8.GetBytes($"{student.Id} {product} {activity.Activity} {dataset} {times} {asked}"));
            var instance = new Guid(turn.AsSpan(0, 16));
            database.Run($"INSERT OR IGNORE INTO asked VALUES ({instance.ToString()}, {asked})");
            assignment["testSection"] = Begun(section, instance);
        }
        return assignment;
    }

    JsonObject Begun(JsonElement section, Guid instance)
    {
        var begun = JsonObject.Create(section)!;
        begun["testSectionInstanceId"] = instance.ToString();
        begun["serverDateTime"] = time.GetUtcNow().ToString("o");
        return begun;
    }

    void Finish(Person student, string product, CompletedActivityData report)
    {
        var waits = database.Value<long>($"SELECT count(*) FROM dealt WHERE person = {student.Id} AND product = {product}") > 0;
        var isCurrent = !waits && Current(student, product).Activity == report.Activity;
        database.Run($"""
            INSERT INTO plays VALUES ({student.Id}, {product}, {report.Activity}, {report.DataSetNum}, 1)
            ON CONFLICT DO UPDATE SET dataset = excluded.dataset, times = times + 1
            """);
        double? found = report.TestSectionInstance is { TestQuestionInstances: { } answers }
            && TakeAsked(product, report) is { ValueKind: JsonValueKind.Object } section
            ? CatalogueActivity.ShareRight(section, answers) : null;
        Add(student, product, report.Activity, report.DataSetNum, report.IsMastered && !(found < CompletedActivityData.Enough));
        var results = Results(student, product);
        var turn = results.Max(result => result.Turn);
        var own = Math.Max(0, Curriculum.NumberOf(student.GradeLevel));
        (CatalogueActivity, int?)? another = null;
        if (found is { } share && catalogue.Value.Of(product).Find(known => known.Activity == report.Activity) is { } test)
        {
            var grade = Curriculum.GradeFound(own, test.GradesOf(report.DataSetNum), share);
            database.Run($"INSERT OR REPLACE INTO levels VALUES ({student.Id}, {product}, {grade - own})");
            database.Run($"INSERT OR REPLACE INTO graded VALUES ({student.Id}, {product}, {turn})");
            var taken = results.OrderByDescending(result => result.Turn).TakeWhile(result => result.Activity == test.Activity);
            if (test.TestAfter(report.DataSetNum, share, own, taken.Select(result => result.Dataset)) is { } next) another = (test, next);
        }
        if (turn % ToChange == 0) ChangeLevel(student, product, own, results.FindAll(result => result.Turn > turn - ToChange));
        if (isCurrent) GiveTurn(student, another ?? Next(student, product));
        Save(student, product, report.Activity, report.ActivitySavedDataCollection ?? []);
    }

    void ChangeLevel(Person student, string product, int own, List<Result> latest)
    {
        var graded = database.Value<int>($"SELECT turn FROM graded WHERE person = {student.Id} AND product = {product}");
        var since = latest.FindAll(result => result.Turn > graded); // what was missed until then says nothing against the grade found there
        var missed = since.Count(result => !result.IsMastered);
        var mastered = since.Count(result => result.IsMastered
            && catalogue.Value.Of(product).Exists(activity => activity.Activity == result.Activity && activity.Skills.Length > 0));
        if (latest.TrueForAll(result => result.IsMastered))
            database.Run($"""
                UPDATE levels SET above = min(0, max(above, {-own}) + 1) WHERE person = {student.Id} AND product = {product} AND above < 0
                """); // nor does it take longer where the school's list had too high a grade at the test
        else if (missed > 4 * mastered && 2 * missed >= latest.Count) // one that is missed among nine books tells little
            database.Run($"""
                UPDATE levels SET above = above - 1 WHERE person = {student.Id} AND product = {product} AND above > {Math.Min(0, 1 - own)}
                """);
    }

    /// <summary>The test as it was when the student got it: an update may have changed it since.</summary>
    JsonElement? TakeAsked(string product, CompletedActivityData report)
    {
        var test = report.TestSectionInstance!.TestSectionInstanceId;
        var asked = database.Value<string>($"SELECT section FROM asked WHERE test = {test}");
        database.Run($"DELETE FROM asked WHERE test = {test}");
        return asked != null ? JsonElement.Parse(asked) : catalogue.Value.Of(product).Find(activity => activity.Activity == report.Activity)
            ?.TestSections?.GetValueOrDefault($"{report.DataSetNum}");
    }

    void Add(Person student, string product, string activity, int dataset, bool isMastered) => database.Run($"""
        INSERT INTO results
        SELECT {student.Id}, {product}, {activity}, {dataset}, {isMastered}, 1 + ifnull(max(turn), 0), 1
        FROM results WHERE person = {student.Id} AND product = {product}
        ON CONFLICT DO UPDATE SET mastered = excluded.mastered, turn = excluded.turn, times = times + 1
        """);

    /// <summary>Saved values come back with the activity's next turn, until an empty one takes their place.</summary>
    void Save(Person student, string product, string activity, SavedValue[] values)
    {
        foreach (var (key, value) in values)
            if (string.IsNullOrEmpty(value))
                database.Run($"DELETE FROM progress WHERE person = {student.Id} AND product = {product} AND activity = {activity} AND key = {key}");
            else database.Run($"INSERT OR REPLACE INTO progress VALUES ({student.Id}, {product}, {activity}, {key}, {value})");
    }
}
