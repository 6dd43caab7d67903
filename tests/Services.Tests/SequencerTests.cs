using System.Text.Json;
using System.Text.Json.Nodes;

namespace NV.Services.Tests;

public class SequencerTests
{
    [Fact]
    public async Task Activities_come_in_turn_with_the_next_dataset()
    {
        await using var test = await TestCloud.Start();
        var path = Sequence(await test.SignIn("mateo", "luna"));
        string[] expected = ["Rhymes 1 0", "PreAndPlacementTest 7 0", "Rhymes 3 1", "PreAndPlacementTest 7 1", "Rhymes 1 2"];
        foreach (var content in expected)
        {
            var assignment = await test.Get(path);
            Assert.Equal(content, Content(assignment));
            Assert.Equal(assignment.ToJsonString(), (await test.Get(path)).ToJsonString());
            await Complete(test, path, assignment, $"{Guid.NewGuid()}");
        }
        Assert.Equal("Rimas 1 0", Content(await test.Get(path.Replace("NVE", "Spanish"))));
        Assert.Equal("Rhymes 1 0", Content(await test.Get(Sequence(await test.SignIn("emma", "sun")))));

        Assert.Equal("PreAndPlacementTest 7 0", Content(await test.Get(Sequence(await test.SignIn("zoe", "wave")))));

        test.Cloud.Deal("emma", "NVE", "Rhymes", 3);
        Assert.Equal("Rhymes 3 0", Content(await test.Get(Sequence(await test.SignIn("emma", "sun")))));
        test.Cloud.Deal("emma", "NVE", "PreAndPlacementTest", 9); // an update has taken it away
        Assert.Equal("PreAndPlacementTest 7 0", Content(await test.Get(Sequence(await test.SignIn("emma", "sun")))));
    }

    [Fact]
    public async Task A_report_arrives_once_however_often_it_is_sent()
    {
        await using var test = await TestCloud.Start();
        var path = Sequence(await test.SignIn("emma", "sun"));
        var first = await test.Get(path);

        var answers = await Task.WhenAll(Enumerable.Range(0, 8).Select(_ => Complete(test, path, first, "one")));
        await test.Restart();
        answers = [.. answers, await Complete(test, path, first, "one")];
        Assert.All(answers, answer => Assert.Equal(answers[0], answer));
        Assert.Equal("PreAndPlacementTest 7 0", Content(JsonNode.Parse(answers[0])!));
        Assert.Single(test.Cloud.Arrived(ArrivalKind.Report));

        // A client that lost the answer may send the report again as a new call: it takes nobody's turn.
        Assert.Equal(answers[0], await Complete(test, path, first, "two"));
        Assert.Equal("", await Complete(test, path + "&omitNextActivity=True", await test.Get(path), "three"));
        Assert.Equal("Rhymes 3 2", Content(await test.Get(path)));

        // Nor does one that comes late, after the same activity has been dealt again.
        var last = await test.Get(path);
        test.Cloud.Deal("emma", "NVE", "Rhymes", 1);
        await Complete(test, path + "&omitNextActivity=True", last, "four");
        var dealt = await test.Get(path);
        Assert.Equal("Rhymes 1 3", Content(dealt));
        Assert.Equal("PreAndPlacementTest 7 1", Content(JsonNode.Parse(await Complete(test, path, dealt, "five"))!));
    }

    [Fact]
    public async Task What_comes_to_nothing_again_and_again_gives_way()
    {
        await using var test = await TestCloud.Start();
        var given = new List<string>();
        for (int signIn = 0; signIn < 3; signIn++)
        {
            var path = Sequence(await test.SignIn("zoe", "wave")); // who begins with a test
            for (int i = 0; i < 3; i++) given.Add(Content(await test.Get(path)));
            await test.Restart();
        }
        Assert.Equal([.. Enumerable.Repeat("PreAndPlacementTest 7 0", 7), "Rhymes 1 0", "Rhymes 1 0"], given);

        for (int signIn = 0; signIn < 9; signIn++) // somebody tries whether the password is right
        {
            test.Time.Now += TimeSpan.FromMinutes(1);
            Assert.Equal("Rhymes 1 0", Content(await test.Get(Sequence(await test.SignIn("emma", "sun")))));
        }
    }

    /// <summary>A best time says nothing of the present turn; what was saved in it does.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public async Task Only_a_turn_that_was_begun_waits_for_the_student(bool isBegun)
    {
        await using var test = await TestCloud.Start();
        string id = await test.SignIn("emma", "sun"), path = Sequence(id);
        var first = await test.Get(path);
        await Save("Best", "3");
        await Complete(test, path, first, "one");
        test.Cloud.Deal("emma", "NVE", "Rhymes", 1);
        var given = new List<string>();
        for (int i = 0; i < 6; i++)
        {
            given.Add(Content(await test.Get(path)));
            if (isBegun && i == 0) await Save("Page", "4");
        }
        Assert.Equal(isBegun, given[^1] == given[0]);

        async Task Save(string key, string value) => Assert.Equal(204, (await test.Send("PUT", $"v2.0/students/{id}/activitySavedData",
            $$"""{"Activity":"Rhymes","Product":"NVE","ActivitySavedDataCollection":[{"Key":"{{key}}","Value":"{{value}}"}]}""")).Status);
    }

    [Fact]
    public async Task Saved_progress_comes_back_until_it_is_emptied()
    {
        await using var test = await TestCloud.Start();
        string id = await test.SignIn("emma", "sun"), path = Sequence(id);
        await Save("Rhymes", """{"Key":"Page","Value":"3"}""", "three");
        await Save("Rhymes", """{"Key":"Page","Value":"4"}""");
        await Save("Rhymes", """{"Key":"Page","Value":"3"}""", "three"); // the answer had got lost, and so it is tried again
        await Save("TheScenesOwnName", """{"Key":"Words","Value":"ñu \"x\""}""");
        await test.Restart();
        Assert.Equal("Mode=easy, Page=4, Words=ñu \"x\"", await Data());
        await Save("Rhymes", """{"Key":"Page","Value":""},{"Key":"Words"}""");
        Assert.Equal("Mode=easy", await Data());

        async Task Save(string activity, string values, string? callIdentifier = null) =>
            Assert.Equal(204, (await test.Send("PUT", $"v2.0/students/{id}/activitySavedData",
            $$"""{"Activity":"{{activity}}","Product":"NVE","ActivitySavedDataCollection":[{{values}}]}""", callIdentifier)).Status);

        async Task<string> Data() => string.Join(", ", (await test.Get(path))["selectedContent"]!["activitySpecificDatas"]!.AsArray()
            .Select(data => $"{data!["name"]}={data["value"]}"));
    }

    /// <summary>
    /// Of a student who thinks for over a minute before each answer, the turn is asked for each time; and so it is of one who looks in
    /// again and again, and answers nothing. Then an update changes the test.
    /// </summary>
    [Fact]
    public async Task A_test_that_begins_anew_is_not_passed_over()
    {
        await using var test = await TestCloud.Start();
        string id = await test.SignIn("emma", "sun"), path = Sequence(id);
        test.Cloud.Deal("emma", "NVE", "PreAndPlacementTest", 7);
        foreach (var saved in (string[])["1", "2", "3", "4", "5", "6", "", "1"])
        {
            for (int asked = 0; asked < (saved == "" ? 6 : 1); asked++)
                Assert.Equal("PreAndPlacementTest 7 0", Content(await test.Get(path)));
            await test.Send("PUT", $"v2.0/students/{id}/activitySavedData", $$"""
                {"Activity":"PreAndPlacementTest","Product":"NVE","ActivitySavedDataCollection":[{"Key":"Answers","Value":"{{saved}}"}]}
                """);
        }
    }

    [Fact]
    public async Task A_test_keeps_its_instance_for_one_turn()
    {
        await using var test = await TestCloud.Start();
        var path = Sequence(await test.SignIn("emma", "sun"));
        var instances = new string[2];
        for (int turn = 0; turn < 2; turn++)
        {
            await Complete(test, path, await test.Get(path), $"{Guid.NewGuid()}");
            var assignment = await test.Get(path);
            test.Time.Now += TimeSpan.FromMinutes(1);
            instances[turn] = Instance(assignment);
            Assert.Equal(instances[turn], Instance(await test.Get(path)));
            await Complete(test, path, assignment, $"{Guid.NewGuid()}");
        }
        Assert.NotEqual(instances[0], instances[1]);
        Assert.Equal("First test",
            (string?)(await test.Get($"{test.Cloud.Address}/v1.1/testSections?testSectionIdentifier=First%20test"))["testSectionName"]);

        static string Instance(JsonNode assignment) => (string)assignment["testSection"]!["testSectionInstanceId"]!;
    }

    /// <summary>
    /// Emma is in first grade. The same test may end on two machines: the first report counts. So it does after an update that has changed
    /// the questions.
    /// </summary>
    [Theory, InlineData(10, "Second"), InlineData(8, "First"), InlineData(0, "Kindergarten")]
    [InlineData(10, "Second", "a", "new"), InlineData(0, "Kindergarten", "b"), InlineData(10, "Second", "a", "", true)]
    public async Task A_placement_test_moves_the_grade_and_counts_once(int right, string next, string updated = "a",
        string ids = "", bool isDealtByOlderServices = false)
    {
        await using var test = await TestCloud.Start();
        await OfferTests(test, "a", "");
        var path = Sequence(await test.SignIn("emma", "sun"));
        test.Cloud.Deal("emma", "NVE", "PreAndPlacementTest", 1);
        var instance = (string)(await test.Get(path))["testSection"]!["testSectionInstanceId"]!;
        if (isDealtByOlderServices) instance = $"{Guid.NewGuid()}"; // which they have kept nothing of
        await OfferTests(test, updated, ids);
        foreach (var count in (int[])[right, 10 - right])
            Assert.Equal($"{next} 1 0", Content(await CompleteTest(test, path, 1, instance, count)));
        Assert.Single(test.Cloud.Arrived(ArrivalKind.Report));
    }

    /// <summary>Nobody who can't read gets a test or texts for readers for long: easier tests follow, and first grade at the latest.</summary>
    [Theory]
    [InlineData("hana", "snow", "4:10", "Eighth"), InlineData("hana", "snow", "4:5", "Seventh")]
    [InlineData("hana", "snow", "4:4 3:9", "Sixth"), InlineData("hana", "snow", "4:4 3:5", "Fifth")]
    [InlineData("hana", "snow", "4:2 3:2 2:6", "Third"), InlineData("hana", "snow", "4:0 3:0 2:0", "First")]
    [InlineData("jack", "road", "5:4 4:2 3:2 2:6", "Third"), InlineData("jack", "road", "5:3 3:0 2:0", "First")]
    [InlineData("jack", "road", "5:3 3:8 4:3", "Fifth"), InlineData("jack", "road", "5:0 3:10 4:10", "Ninth")] // a bad start
    [InlineData("omar", "kite", "3:4 2:10", "Fourth"), InlineData("zoe", "wave", "2:3", "First")]
    [InlineData("ruby", "leaf", "1:0", "Kindergarten"), InlineData("ruby", "leaf", "1:9", "First")]
    public async Task After_a_test_that_was_too_hard_an_easier_one_finds_the_grade(string name, string password, string tests, string grade)
    {
        await using var test = await TestCloud.Start();
        await OfferTests(test, "a", "");
        var path = Sequence(await test.SignIn(name, password));
        var dealt = await test.Get(path);
        foreach (var part in tests.Split(' '))
        {
            var (dataset, right) = (part[0] - '0', int.Parse(part[2..]));
            Assert.Equal($"PreAndPlacementTest {dataset}", Content(dealt)[..^2]);
            dealt = await CompleteTest(test, path, dataset, (string)dealt["testSection"]!["testSectionInstanceId"]!, right);
        }
        Assert.Equal($"{grade} 1 0", Content(dealt));
    }

    [Fact]
    public async Task Who_masters_all_after_a_bad_test_comes_back_to_its_own_grade()
    {
        await using var test = await TestCloud.Start();
        await OfferTests(test, "a", "");
        var path = Sequence(await test.SignIn("zoe", "wave"));
        var dealt = await test.Get(path);
        dealt = await CompleteTest(test, path, 2, (string)dealt["testSection"]!["testSectionInstanceId"]!, 0);
        var grades = new List<string>();
        for (var turn = 2; turn < 40; turn++)
        {
            grades.Add(Content(dealt).Split(' ')[0]);
            dealt = JsonNode.Parse(await Complete(test, path, dealt, $"{turn}"))!;
        }
        Assert.Equal([.. Enumerable.Repeat("First", 19), .. Enumerable.Repeat("Second", 19)], grades);
    }

    /// <summary>One of thirteen who only guess gets half of a test right.</summary>
    [Theory]
    [InlineData("hana", "snow", 4, 5, "Seventh Sixth Fifth Fourth Third Second First")]
    [InlineData("ruby", "leaf", 1, 9, "First Kindergarten")]
    public async Task Who_masters_nothing_after_a_lucky_test_gets_easier_activities(string name, string password, int dataset, int right,
        string expected)
    {
        await using var test = await TestCloud.Start();
        await OfferTests(test, "a", "");
        var path = Sequence(await test.SignIn(name, password));
        var dealt = await test.Get(path);
        dealt = await CompleteTest(test, path, dataset, (string)dealt["testSection"]!["testSectionInstanceId"]!, right);
        var grades = new List<string>();
        var unscored = JsonNode.Parse("""{"selectedContent":{"activity":"Ninth","dataSetNum":1}}""")!; // nobody can fail there
        for (var turn = 2; turn < 90; turn++)
        {
            grades.Add(Content(dealt).Split(' ')[0]);
            if (turn % 4 == 0) await Complete(test, path, unscored, $"unscored {turn}");
            dealt = JsonNode.Parse(await Complete(test, path, dealt, $"{turn}", """{"Mastered":false}"""))!;
        }
        Assert.Equal(expected.Split(' '), grades.Distinct());
        Assert.Equal(expected.Split(' ')[^1], grades[^1]);
    }

    [Fact]
    public async Task One_miss_among_activities_that_nobody_can_fail_changes_no_grade()
    {
        await using var test = await TestCloud.Start();
        await OfferTests(test, "a", "");
        var path = Sequence(await test.SignIn("hana", "snow"));
        var dealt = await test.Get(path);
        dealt = await CompleteTest(test, path, 4, (string)dealt["testSection"]!["testSectionInstanceId"]!, 5);
        for (var turn = 2; turn < 10; turn++)
            await Complete(test, path, JsonNode.Parse($$$"""{"selectedContent":{"activity":"Ninth","dataSetNum":{{{turn}}}}}""")!, $"{turn}");
        dealt = JsonNode.Parse(await Complete(test, path, dealt, "10", """{"Mastered":false}"""))!;
        Assert.StartsWith("Seventh", Content(dealt));
    }

    /// <summary>What was missed until a test has led to the grade that it found. One that is passed over has found none.</summary>
    [Theory, InlineData(true, "Fifth"), InlineData(false, "Sixth")]
    public async Task What_was_missed_before_a_test_makes_the_grade_that_it_found_no_lower(bool isTaken, string grade)
    {
        await using var test = await TestCloud.Start();
        await OfferTests(test, "a", "");
        var path = Sequence(await test.SignIn("hana", "snow"));
        var dealt = await test.Get(path);
        dealt = await CompleteTest(test, path, 4, (string)dealt["testSection"]!["testSectionInstanceId"]!, 5);
        for (var turn = 2; turn < 9; turn++)
            await Miss(JsonNode.Parse($$$"""{"selectedContent":{"activity":"Ninth","dataSetNum":{{{turn}}}}}""")!);
        test.Cloud.Deal("hana", "NVE", "PreAndPlacementTest", 3);
        dealt = await test.Get(path);
        if (isTaken) dealt = await CompleteTest(test, path, 3, (string)dealt["testSection"]!["testSectionInstanceId"]!, 6);
        while (dealt["testSection"] != null) dealt = await test.Get(path);
        Assert.StartsWith(grade, Content(JsonNode.Parse(await Miss(dealt))!));

        Task<string> Miss(JsonNode assignment) => Complete(test, path, assignment, $"{Guid.NewGuid()}", """{"Mastered":false}""");
    }

    [Fact]
    public async Task A_grade_that_was_too_high_in_the_list_holds_nobody_back_once_it_is_right()
    {
        await using var test = await TestCloud.Start();
        await OfferTests(test, "a", "");
        var path = await SignIn("Eighth");
        var dealt = await test.Get(path);
        foreach (var dataset in (int[])[4, 3, 2])
            dealt = await CompleteTest(test, path, dataset, (string)dealt["testSection"]!["testSectionInstanceId"]!, 0);
        await SignIn("First");
        for (var turn = 4; turn <= 20; turn++) dealt = JsonNode.Parse(await Complete(test, path, dealt, $"{turn}"))!;
        Assert.Equal("First", Content(dealt).Split(' ')[0]);

        async Task<string> SignIn(string grade)
        {
            test.Write("data/school.json", $$"""
                { "siteCode": "SCHOOL1", "organizationIds": [], "verboseLogging": "", "products": { "NVE": "" }, "flags": [],
                  "people": [{ "id": "1", "name": "ann", "password": "sun", "gradeLevel": "{{grade}}", "products": ["NVE"],
                  "startsWith": "PreAndPlacementTest" }] }
                """);
            await test.Restart();
            return Sequence(await test.SignIn("ann", "sun"));
        }
    }

    /// <summary>An activity for each grade, and tests of ten questions for K-1, 2-3, 4-5, 6-8 and 9-12.</summary>
    static async Task OfferTests(TestCloud test, string target, string ids)
    {
        string[] grades = ["Kindergarten", "First", "Second", "Third", "Fourth", "Fifth", "Sixth", "Seventh", "Eighth", "Ninth"];
        var questions = new JsonArray([.. Enumerable.Range(0, 10).Select(i => new JsonObject
        {
            ["testQuestionID"] = $"{ids}{i}",
            ["testQuestionTestOptions"] = new JsonArray(Option("a", "target", target == "a"), Option("b", "target", target == "b")),
        })]).ToJsonString();
        test.Write("content/catalogue.json", $$"""
            { "activities": [ {{string.Concat(grades.Select((grade, i) => $$"""
              { "activity": "{{grade}}", "product": "NVE", "datasets": [1], "skills": [], "activitySpecificData": {}, "grades": [{{i}}, {{i}}] },
              """))}} { "activity": "PreAndPlacementTest", "product": "NVE", "datasets": [1, 2, 3, 4, 5], "skills": [],
              "activitySpecificData": {}, "trains": "Placement", "datasetGrades": [[0, 1], [2, 3], [4, 5], [6, 8], [9, 12]],
              "testSections": { {{string.Join(',', Enumerable.Range(1, 5).Select(dataset => $$"""
              "{{dataset}}": { "testQuestions": {{questions}} }
              """))}} } } ] }
            """);
        await test.Restart();
    }

    static async Task<JsonNode> CompleteTest(TestCloud test, string path, int dataset, string instance, int right)
    {
        var answers = new JsonArray([.. Enumerable.Range(0, 10).Select(i => new JsonObject
        {
            ["TestQuestionId"] = $"{i}",
            ["TestOptionInstances"] = new JsonArray(Option("a", "IsSelected", i < right), Option("b", "IsSelected", i >= right)),
        })]);
        var (_, dealt) = await test.Send("POST", path, $$$"""
            {"Product":"NVE","CompletedActivityData":{"Activity":"PreAndPlacementTest","DataSetNum":{{{dataset}}},
            "TestSectionInstance":{"TestSectionInstanceId":"{{{instance}}}","TestQuestionInstances":{{{answers.ToJsonString()}}} } } }
            """, $"{Guid.NewGuid()}");
        return JsonNode.Parse(dealt)!;
    }

    static JsonObject Option(string id, string member, bool value) => new() { ["testOptionId"] = id, [member] = value };

    [Fact]
    public async Task One_student_must_post_the_supported_activities_first()
    {
        await using var test = await TestCloud.Start();
        var path = Sequence(await test.SignIn("ethan", "frog"));
        Assert.Equal(404, (await test.Send("GET", path)).Status);
        await test.Send("POST", "v2.0/activities/support", """{"ClientActivitySupport":-5,"SupportedActivities":[],"Product":"NVE"}""");
        Assert.Equal("Rhymes 1 0", Content(await test.Get(path)));
        Assert.Equal(404, (await test.Send("GET", path.Replace("=-5", "=6"))).Status);
    }

    static string Sequence(string id) => $"v2.0/students/{id}/sequenceAssignment?product=NVE&clientActivitySupport=-5";

    static string Content(JsonNode assignment)
    {
        var content = assignment["selectedContent"]!;
        return $"{content["activity"]} {content["dataSetNum"]} {content["timesPlayed"]}";
    }

    static async Task<string> Complete(TestCloud test, string path, JsonNode assignment, string call, string scores = "")
    {
        var content = assignment["selectedContent"]!;
        var (status, text) = await test.Send("POST", path, $$$"""
            {"Product":"NVE","CompletedActivityData":{"Activity":"{{{content["activity"]}}}","DataSetNum":{{{content["dataSetNum"]}}},"ElapsedTime":"00:00:09","Scores":[{{{scores}}}],"ActivitySavedDataCollection":[]}}
            """, call);
        Assert.True(status is 200 or 204, $"{status} {text}");
        return text;
    }

    [Theory]
    [InlineData("""{"Skill":"a","NumPossible":5,"NumCorrect":4}""", true)]
    [InlineData("""{"Skill":"a","NumPossible":5,"NumCorrect":5},{"Skill":"b","NumPossible":5,"NumCorrect":2}""", false)]
    [InlineData("""{"Skill":"a","Mastered":false,"QuestionResponses":[]}""", false)]
    [InlineData("""{"Skill":"a","Mastered":false},{"Mastered":true},{"Mastered":true},{"Mastered":true},{"Mastered":true}""", true)]
    [InlineData("", true)]
    public void Scores_tell_what_has_to_come_again(string scores, bool isMastered)
    {
        var report = $$$"""{"Product":"NVE","CompletedActivityData":{"Activity":"Rhymes","DataSetNum":1,"Scores":[{{{scores}}}]}}""";
        Assert.Equal(isMastered, JsonSerializer.Deserialize(report, Json.Default.CompletedActivity)!.CompletedActivityData.IsMastered);
    }

    [Fact]
    public void A_skill_is_expected_where_it_is_practised()
    {
        var rhymes = new CatalogueActivity("Rhymes", "NVE", [1, 2], [new("ends", "Percentage"), new("cat", "Percentage", [2]),
            new("hat", "Mastery", With: "hunt")], []);
        Assert.Equal(["ends"], rhymes.SkillsIn(1, ["read"]).Select(skill => skill.SkillId));
        Assert.Equal(["ends", "cat", "hat"], rhymes.SkillsIn(2, ["hunt"]).Select(skill => skill.SkillId));
    }

    [Fact]
    public void Values_take_turns_and_parts_come_with_each_dataset()
    {
        Assert.Equal(["read 2", "listen 2", "listen 2", "read 2"], Data("read|listen", (1, 0), (2, 0), (1, 1), (2, 1)));
        Assert.Equal(["before 2", "after 2", "all 2", "before 2", "before 2"],
            Data("before>after|all", (1, 0), (1, 1), (1, 2), (1, 3), (2, 0)));

        static string[] Data(string mode, params (int Dataset, int Times)[] plays) => [.. plays.Select(play => string.Join(' ',
            new CatalogueActivity("Books", "NVE", [1, 2], [], new() { ["Mode"] = mode, ["Speed"] = "2" })
                .DataOf(play.Dataset, play.Times).Select(data => data.Value)))];
    }
}
