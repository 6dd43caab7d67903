using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;

namespace NV.Services.Tests;

public class RecordTests
{
    [Fact]
    public async Task Documents_belong_to_the_student_of_the_token_and_outlive_a_crash()
    {
        await using var test = await TestCloud.Start();
        await test.SignIn("emma", "sun");
        Assert.Equal((200, "null"), await test.Send("GET", "v1.2/studentData/AvatarData"));
        Assert.Equal(204, (await test.Send("PUT", "v1.2/studentData/AvatarData", """{"Hair": [1, 2], "Name":"Ñu"}""")).Status);
        await test.SignIn("mateo", "luna");
        Assert.Equal((200, "null"), await test.Send("GET", "v1.2/studentData/AvatarData"));

        // What a killed process leaves behind is the files as they are now.
        Directory.CreateDirectory($"{test.Folder}/copy");
        foreach (var file in Directory.GetFiles($"{test.Folder}/data")) File.Copy(file, $"{test.Folder}/copy/{Path.GetFileName(file)}");
        await using var copy = await LocalCloud.Start(new() { DataFolder = $"{test.Folder}/copy", ContentFolder = $"{test.Folder}/content",
            Time = test.Time });
        await test.SignIn("emma", "sun");
        using var answer = await test.Client.GetAsync(new Uri(copy.Address, "v1.2/studentData/AvatarData"));
        Assert.Equal("""{"Hair": [1, 2], "Name":"Ñu"}""", await answer.Content.ReadAsStringAsync());
    }

    /// <summary>The seats of a computer room begin as copies of one folder, and all want the port that it names.</summary>
    [Fact]
    public async Task Copies_of_a_folder_can_start_at_the_same_moment()
    {
        await using var test = await TestCloud.Start();
        await test.Cloud.DisposeAsync();
        var seats = Enumerable.Range(0, 8).Select(i => $"{test.Folder}/seat {i}").ToList();
        foreach (var seat in seats)
        {
            Directory.CreateDirectory(seat);
            foreach (var file in Directory.GetFiles($"{test.Folder}/data")) File.Copy(file, $"{seat}/{Path.GetFileName(file)}");
        }
        var clouds = await Task.WhenAll(seats.Select(seat => Task.Run(() =>
            LocalCloud.Start(new() { DataFolder = seat, ContentFolder = $"{test.Folder}/content" }))));
        Assert.Equal(seats.Count, clouds.Select(cloud => cloud.Address).Distinct().Count());
        foreach (var cloud in clouds) await cloud.DisposeAsync();
    }

    [Fact]
    public async Task A_second_start_in_a_folder_waits_until_the_first_has_written()
    {
        await using var test = await TestCloud.Start();
        await test.Cloud.DisposeAsync();
        using var first = new SqliteConnection($"Data Source={test.Folder}/data/services.db;Pooling=false");
        first.Open();
        using (var begun = first.BeginTransaction())
        {
            using var write = new SqliteCommand("INSERT INTO settings VALUES ('first', 1)", first, begun);
            write.ExecuteNonQuery();
            var second = Task.Run(test.Restart);
            await Task.Delay(500);
            begun.Commit();
            await second;
        }
    }

    [Fact]
    public async Task Session_totals_count_each_session_once_on_the_students_day()
    {
        await using var test = await TestCloud.Start();
        var id = await test.SignIn("emma", "sun");
        string friday = $"{Guid.NewGuid()}", saturday = $"{Guid.NewGuid()}";
        await Beat(friday, 60, "2026-03-06T23:30:00.0000000-08:00");
        await Beat(friday, 120, "2026-03-06T23:30:00.0000000-08:00");
        await Beat(friday, 60, "2026-03-06T23:30:00.0000000-08:00");
        await Beat(saturday, 30, "2026-03-07T10:00:00.0000000-08:00");
        Assert.Equal("120", await Total("2026%2F3%2F6", "2026%2F3%2F6", "false"));
        Assert.Equal("150", await Total("2026%2F3%2F1", "2026%2F3%2F7", "false"));
        Assert.Equal("120", await Total("2026%2F3%2F1", "2026%2F3%2F7", "true"));
        Assert.Equal("0", await Total("2026%2F3%2F8", "2026%2F3%2F8", "false"));

        async Task Beat(string session, int seconds, string start) =>
            Assert.Equal(204, (await test.Send("PUT", $"v0.1/session/{session}?ClientVersion=1.0",
            $$"""{"SessionTime":{{seconds}},"StartTime":"{{start}}","EndTime":"{{start}}","PrescribedSessionTime":1200,"ProductTag":"NVE","Status":"normal"}""")).Status);

        async Task<string> Total(string start, string end, string weekDays) =>
            (await test.Send("GET", $"v2.0/session/totals?studentIds={id}&start={start}&end={end}&weekDaysOnly={weekDays}")).Text;
    }

    [Fact]
    public async Task Recordings_come_after_their_ids()
    {
        await using var test = await TestCloud.Start();
        await test.SignIn("emma", "sun");
        var (_, text) = await test.Send("POST", "v1.1/activities/recordings", """{"Product":"NVE","Activity":"Rhymes","DataSetNum":1,"RecordingDatas":[{"Id":"","Name":"Rhymes - 1 (Why: cat?)"}]}""");
        var id = JsonNode.Parse(text)!["recordingIds"]![0];
        var path = $"v1.1/activities/recordings/{id}";
        await test.SignIn("mateo", "luna");
        Assert.Equal(404, (await test.Send("PUT", path, "his")).Status);
        await test.SignIn("emma", "sun");
        var inTheWay = Directory.CreateDirectory(
            $"{test.Folder}/data/recordings/Emma Walker 2026-03-04 Rhymes - 1 (Why_ cat_) {id}.wav");
        Assert.Equal(500, (await test.Send("PUT", path, "hers")).Status);
        inTheWay.Delete();
        test.Time.Now += TimeSpan.FromDays(1);
        await test.SignIn("emma", "sun");
        Assert.Equal(204, (await test.Send("PUT", path, "hers")).Status); // under the name that it got at first
        Assert.Equal(204, (await test.Send("PUT", path, "hers")).Status); // the answer got lost
        Assert.Equal(("Rhymes - 1 (Why: cat?)", "hers"), test.Cloud.Recordings()
            .Select(one => (one.Name, System.Text.Encoding.UTF8.GetString(one.Sound))).Single());
        var file = Directory.GetFiles($"{test.Folder}/data/recordings").Single();
        Assert.StartsWith("Emma Walker 2026-03-04 Rhymes - 1 (Why_ cat_) ", Path.GetFileName(file)); // which a stick takes, too
        File.Delete(file); // whoever needs the room may do so
        Assert.Empty(test.Cloud.Recordings());
        Directory.CreateDirectory(file);
        Assert.Equal(500, (await test.Send("PUT", path, "hers")).Status);
        Assert.Empty(Directory.GetFiles($"{test.Folder}/data/recordings")); // what can't be kept takes no room from others

        (_, text) = await test.Send("POST", "v1.1/activities/recordings", $$"""{"RecordingDatas":[{"Name":"{{new string('เ', 100)}}"}]}""");
        Assert.Equal(204, (await test.Send("PUT", $"v1.1/activities/recordings/{JsonNode.Parse(text)!["recordingIds"]![0]}", "hers")).Status);
    }

    [Fact]
    public void On_a_full_disk_old_recordings_make_way_as_far_as_needed()
    {
        var folder = Directory.CreateTempSubdirectory("recordings");
        var now = new DateTime(2026, 3, 4, 9, 0, 0, DateTimeKind.Utc);
        // Before some of them were made, the clock was wrong.
        var recordings = ((string, int)[])[("first", -3), ("next", -2), ("ahead", 9), ("third", -2), ("recent", 0), ("back", -20),
            .. Enumerable.Range(0, StudentRecords.LastKept).Select(i => ($"today {i}", 0))];
        foreach (var (name, year) in recordings)
        {
            File.WriteAllText($"{folder}/{name}", "");
            File.SetLastWriteTimeUtc($"{folder}/{name}", now.AddYears(year));
        }
        Assert.Equal(["ahead", "back", "first", "next", "recent", "third"], Left(6));
        Assert.Equal(["ahead", "back", "next", "recent", "third"], Left(5));
        Assert.Equal(["ahead", "back", "recent"], Left(0)); // the last year's stay
        Assert.Equal(["ahead"], Left(0, ahead: 5)); // the clock is wrong now
        folder.Delete(recursive: true);

        IEnumerable<string> Left(int most, int ahead = 0)
        {
            StudentRecords.MakeRoom(recordings.Select(one => new FileInfo($"{folder}/{one.Item1}")).Where(file => file.Exists),
                () => folder.GetFiles().Length <= most + StudentRecords.LastKept, now.AddYears(ahead));
            var names = folder.GetFiles().Select(file => file.Name).ToLookup(name => name.StartsWith("today"));
            Assert.Equal(StudentRecords.LastKept, names[true].Count());
            return names[false].Order();
        }
    }

    [Fact]
    public async Task A_new_school_year_changes_names_grades_and_passwords_but_no_records()
    {
        const string ann = """{ "id": "1", "name": "ann", "password": "sun", "firstName": "Ann", "lastName": "Lee", "gradeLevel": "First", "products": [] }""",
            ben = """{ "id": "2", "name": "ben", "password": "sun", "firstName": "Ben", "lastName": "Ray", "gradeLevel": "First", "products": [] }""",
            teacher = """{ "id": "3", "name": "kim", "password": "sun", "firstName": "Kim", "lastName": "Fox", "gradeLevel": "Other", "products": [], "role": "Teacher" }""";
        await using var test = await TestCloud.Start();
        await Begin(ann, ben, teacher);
        foreach (var name in (string[])["ben", "ann"])
        {
            await test.SignIn(name, "sun");
            await test.Send("PUT", "v1.2/studentData/AvatarData", $"\"{name}\"");
            await test.Send("POST", "v1.0/DataGathering", "{}");
        }

        await Begin(ann.Replace("\"ann\"", "\"anna\"").Replace("sun", "moon").Replace("Lee", "Ray").Replace("First\"", "Second\""), teacher);
        Assert.Equal(400, (await test.Grant(new() { ["grant_type"] = "password", ["username"] = "anna@SCHOOL1", ["password"] = "sun" })).Status);
        await test.SignIn("anna", "moon");
        Assert.Equal("\"ann\"", (await test.Send("GET", "v1.2/studentData/AvatarData")).Text);
        Assert.Contains("Second", (await test.Send("GET", "v2.2/students/1")).Text);

        await test.Client.PostAsync("signin", new FormUrlEncodedContent(new Dictionary<string, string> { ["site"] = "SCHOOL1",
            ["name"] = "kim", ["password"] = "sun" }));
        Assert.Matches("(?s)>Ann Ray<.*>Ben Ray<", await test.Client.GetStringAsync("arrivals?kind=Tracking"));
        Assert.DoesNotContain(">Ann Ray<", await test.Client.GetStringAsync("arrivals?student=2"));
        Assert.DoesNotContain(">Ann Ray<", await test.Client.GetStringAsync("arrivals?skip=1"));
        Assert.DoesNotContain("Ann Ray", await test.Client.GetStringAsync("arrivals?kind=Log&student=1")); // of which nobody says whose it is

        var refused = await Assert.ThrowsAsync<InvalidDataException>(() => Begin(ann, ben.Replace("\"2\"", "\"1\""), teacher));
        Assert.Contains("Ann Lee, Ben Ray", refused.Message);
        await Begin(ann, ben, teacher);

        Task Begin(params string[] people)
        {
            test.Write("data/school.json", $$"""
                { "siteCode": "SCHOOL1", "organizationIds": [], "verboseLogging": "", "products": {}, "flags": [],
                  "people": [{{string.Join(',', people)}}] }
                """);
            return test.Restart();
        }
    }

    [Fact]
    public async Task What_the_school_file_says_is_answered()
    {
        await using var test = await TestCloud.Start();
        var id = await test.SignIn("lucas", "tree");
        Assert.Equal($$"""{"username":"lucas","firstName":"Lucas","lastName":"Murphy","gradeLevel":"Third","firstLanguage":"English","writtenLanguage":"English","espanolLanguage":"","sessionTime":20,"id":"{{id}}","products":["NVE","Sextant"],"organizationIds":["maple-street","maple-street-readers"]}""",
            (await test.Send("GET", $"v2.2/students/{id}")).Text);
        Assert.Equal($$$"""{"products":[{"product":"NVE","description":"Nuvela Wordcraft","status":"Disabled","disabledReason":"PendingAssessmentLockout","assessmentLockout":{"provider":"STX","status":"None","url":"{{{test.Cloud.Address}}}web/sextant"}},{"product":"Sextant","description":"Sextant","status":"Enabled"}]}""",
            (await test.Send("GET", $"v1.0/permissions/user/{id}/products")).Text);

        var (_, text) = await test.Send("POST", "lang-client/api/v1/evaluation/batch",
            """{"entities":[{"entityID":"x","entityType":"system","entityContext":{}}],"flagKeys":["kb3qw44qpn66b54qz","kpscd2f6z51djwvvu","unknown"],"enableDebug":false,"stripEvalContext":true}""");
        Assert.Equal(["1 kb3qw44qpn66b54qz Disabled null", """9 kpscd2f6z51djwvvu Enabled {"frameRate":60}"""],
            JsonNode.Parse(text)!["evaluationResults"]!.AsArray()
                .Select(flag =>
                $"{flag!["flagID"]} {flag["flagKey"]} {flag["variantKey"]} {flag["variantAttachment"]?.ToJsonString() ?? "null"}"));
        Assert.Equal(404, (await test.Send("GET", "v2.2/sitecodes/SCHOOL2")).Status);
        Assert.Equal(200, (await test.Send("GET", "v2.2/sitecodes/SCHOOL1")).Status);
    }

    [Theory]
    [InlineData("school.json")]
    [InlineData("School.json")]
    public async Task A_school_file_in_the_data_folder_takes_the_samples_place(string name)
    {
        await using var test = await TestCloud.Start();
        test.Write($"data/{name}", """
            { "siteCode": "HILL", "organizationIds": [], "verboseLogging": "", "products": {}, "people": [], // nobody yet
              "flags": [{ "key": "kb3qw44qpn66b54qz", "variant": "Enabled", "what": "universal login page" }] }
            """);
        await test.Restart();
        Assert.Equal(200, (await test.Send("GET", "v2.2/sitecodes/hill")).Status);
        Assert.Contains("\"Enabled\"", (await test.Send("POST", "lang-client/api/v1/evaluation/batch",
            """{"entities":[{"entityID":"x","entityType":"system"}],"flagKeys":["kb3qw44qpn66b54qz"]}""")).Text);
    }

    [Theory]
    [InlineData("""{ "name": "ann", "password": "sun", "lastName": "Lee" }""", "ann Lee has no id.")]
    [InlineData("""{ "name": "ann", "password": "sun", "id": "1", "gradeLevel": "3" }""", "ann has the grade '3'")]
    [InlineData("""{ "name": "ann", "password": "sun", "id": "1", "role": "student" }""", "ann has the role 'student'")]
    [InlineData("""{ "name": "ann", "password": "sun", "id": "1", "products": ["NVX"] }""", "ann has the product 'NVX'")]
    [InlineData("{ \"name\": \"ann\"\n \"password\": \"sun\" }", "school.json, line 2: ")]
    public async Task A_mistake_in_the_list_is_told_with_where_it_is(string person, string told)
    {
        await using var test = await TestCloud.Start();
        test.Write("data/school.json", $$"""
            { "siteCode": "HILL", "organizationIds": [], "verboseLogging": "", "products": {}, "flags": [], "people": [{{person}}] }
            """);
        Assert.Contains(told, Assert.Throws<InvalidDataException>(() => School.Load($"{test.Folder}/data")).Message);
    }

    /// <summary>A damaged file locks nobody out: the last copy takes its place, and the damaged one is kept.</summary>
    [Theory]
    [InlineData("emptied")]
    [InlineData("cut off")]
    [InlineData("overwritten")]
    [InlineData("damaged inside")]
    [InlineData("put aside by a run that was killed then")]
    [InlineData("without a column")]
    public async Task A_damaged_database_gives_way_to_its_copy(string damage)
    {
        await using var test = await TestCloud.Start();
        await test.SignIn("emma", "sun");
        await test.Send("PUT", "v1.2/studentData/AvatarData", """{"Hair":3}""");
        await test.Cloud.DisposeAsync();
        var file = $"{test.Folder}/data/services.db";
        var bytes = File.ReadAllBytes(file);
        File.WriteAllBytes(file, damage switch
        {
            "emptied" => [],
            "cut off" => bytes[..(bytes.Length / 2)],
            "overwritten" => new byte[bytes.Length],
            "damaged inside" => [.. bytes[..4096], .. Enumerable.Repeat((byte)0xA5, bytes.Length - 4096)],
            _ => bytes,
        });
        if (damage == "without a column")
        {
            using var connection = new SqliteConnection($"Data Source={file};Pooling=false");
            connection.Open();
            using var drop = new SqliteCommand("DROP INDEX arrivals_by_kind; ALTER TABLE arrivals DROP COLUMN kind", connection);
            drop.ExecuteNonQuery();
        }
        if (damage.StartsWith("put aside")) File.Move(file, $"{file}.damaged-20260304-090000");
        await test.Restart();
        Assert.Contains("took its place", test.Cloud.Repair);
        Assert.Single(Directory.GetFiles($"{test.Folder}/data", "services.db.damaged-*"), part => !part.EndsWith("-wal")
            && !part.EndsWith("-shm"));
        await test.SignIn("emma", "sun");
        Assert.Equal("""{"Hair":3}""", (await test.Send("GET", "v1.2/studentData/AvatarData")).Text);
    }

    /// <summary>
    /// Clients send many times more of it than of all else, which would be read at each start and copied while children play.
    /// </summary>
    [Fact]
    public async Task The_log_has_a_file_of_its_own_and_a_damaged_one_begins_anew()
    {
        await using var test = await TestCloud.Start();
        var entry = $$"""{"Message":"{{new string('x', 100_000)}}"}""";
        await test.Send("POST", "v0.2/logs", $"[{string.Join(',', Enumerable.Repeat(entry, 20))}]");
        Assert.Equal(20, test.Cloud.Arrived(ArrivalKind.Log).Count);
        Assert.Equal(20, test.Cloud.Arrived().Count);
        await test.Cloud.DisposeAsync();
        Assert.InRange(new FileInfo($"{test.Folder}/data/services.copy.db").Length, 1, 500_000);

        File.WriteAllText($"{test.Folder}/data/services.log.db", new('x', 10_000));
        await test.Restart();
        Assert.Contains("services.log.db.damaged", test.Cloud.Repair);
        await test.Send("POST", "v0.2/logs", """[{"Message":"new"}]""");
        Assert.Single(test.Cloud.Arrived(ArrivalKind.Log));
    }

    /// <summary>No start reads all of it, but whoever looks for today's reports would never find them.</summary>
    [Fact]
    public async Task A_log_that_is_damaged_inside_is_put_aside_once_somebody_needs_it()
    {
        await using var test = await TestCloud.Start();
        await test.SignIn("emma", "sun");
        for (var i = 0; i < 40; i++) await test.Send("POST", "v1.0/DataGathering", $"\"{new string('x', 10_000)}\"");
        test.Time.Now += TimeSpan.FromDays(8);
        await test.Send("POST", "v0.2/logs", "[{}]");
        await test.Cloud.DisposeAsync();
        var file = $"{test.Folder}/data/services.log.db";
        var bytes = File.ReadAllBytes(file);
        Array.Fill(bytes, (byte)0xA5, bytes.Length / 2, bytes.Length / 4);
        File.WriteAllBytes(file, bytes);
        await test.Restart();
        await test.SignIn("emma", "sun");
        await test.Send("POST", "v1.0/DataGathering", "\"today's\"");

        await test.Client.PostAsync("signin", new FormUrlEncodedContent(new Dictionary<string, string> { ["site"] = "SCHOOL1",
            ["name"] = "rivera", ["password"] = "school" }));
        Assert.Equal(500, (await test.Send("GET", "arrivals")).Status);
        var (_, page) = await test.Send("GET", "arrivals");
        Assert.Contains("today", page);
        Assert.Contains("services.log.db.damaged", page);
    }

    /// <summary>Nor does the rest grow for ever, and all of it is kept.</summary>
    [Fact]
    public async Task What_clients_told_some_time_ago_lies_with_the_log()
    {
        const int weeks = 6, answers = 10;
        await using var test = await TestCloud.Start();
        for (var i = 0; i < weeks * answers; i++)
        {
            if (i % answers == 0) await test.SignIn("emma", "sun");
            await test.Send("POST", "v1.0/DataGathering", $$"""{"Number":{{i}},"Text":"{{new string('x', 100_000)}}"}""");
            if (i % answers < answers - 1) continue;
            test.Time.Now += TimeSpan.FromDays(8);
            await test.Send("POST", "v0.2/logs", "[{}]");
        }
        var numbers = test.Cloud.Arrived(ArrivalKind.Tracking).Select(arrival => (int)JsonNode.Parse(arrival.Json)!["Number"]!);
        Assert.Equal(Enumerable.Range(0, weeks * answers).Reverse(), numbers);
        await test.Cloud.DisposeAsync();
        Assert.InRange(new FileInfo($"{test.Folder}/data/services.copy.db").Length, 1, 500_000);
        await test.Restart();
        await test.Cloud.DisposeAsync();
        Assert.InRange(new FileInfo($"{test.Folder}/data/services.db").Length, 1, 500_000);
    }

    /// <summary>Some kinds hardly ever come, and stay where they are.</summary>
    [Fact]
    public void What_came_last_is_told_first_wherever_it_lies()
    {
        var (folder, time) = (Directory.CreateTempSubdirectory("arrivals"), new ManualTime());
        using (var database = new Database(folder.FullName))
        {
            var arrivals = new Arrivals(database, time);
            foreach (var kind in (ArrivalKind[])[ArrivalKind.Recording, ArrivalKind.Recording, ArrivalKind.Report, ArrivalKind.Log])
            {
                arrivals.Add(kind, null, ["{}"]);
                time.Now += TimeSpan.FromDays(8);
            }
            Assert.Equal([ArrivalKind.Log, ArrivalKind.Report], arrivals.Last(null, 2).Select(arrival => arrival.Kind));

            // Of these, each kind comes to the log at once.
            foreach (var kind in (ArrivalKind[])[ArrivalKind.Report, ArrivalKind.Heartbeat, ArrivalKind.Report])
            {
                arrivals.Add(kind, "ann", "{}");
                time.Now += TimeSpan.FromMinutes(1);
            }
            time.Now += TimeSpan.FromDays(8);
            arrivals.Add(ArrivalKind.Log, null, ["{}"]);
            Assert.Equal([ArrivalKind.Report, ArrivalKind.Heartbeat], arrivals.Last(null, 2, "ann").Select(arrival => arrival.Kind));
            Assert.Empty(arrivals.Last(ArrivalKind.Log, 1, "ann"));
        }
        folder.Delete(recursive: true);
    }

    [Fact]
    public void Pages_of_all_that_arrived_miss_nothing_though_the_clock_was_wrong_on_some_days()
    {
        const int count = 60, most = 2;
        var (folder, time) = (Directory.CreateTempSubdirectory("arrivals"), new ManualTime());
        using (var database = new Database(folder.FullName))
        {
            var (arrivals, start) = (new Arrivals(database, time), time.Now);
            time.Now = start.AddDays(-20_001);
            arrivals.Add(ArrivalKind.Recording, null, "-3"); // the clock was wrong on the first day, too
            time.Now = start.AddDays(-20);
            arrivals.Add(ArrivalKind.Log, null, "-2");
            time.Now = start.AddDays(-10);
            arrivals.Add(ArrivalKind.Report, null, "-1");
            time.Now = start;
            arrivals.Add(ArrivalKind.Log, null, ["0"]); // the report goes to the log
            for (var i = 1; i < count; i++)
            {
                time.Now = start.AddMinutes(i).AddDays((i / 10) switch { 1 => 400, 3 => -20_000, _ => 0 });
                arrivals.Add(i % 3 == 0 ? ArrivalKind.Log : ArrivalKind.Recording, null, $"{i}");
            }
            int[] shown = [.. Enumerable.Range(0, count / most + 2)
                .SelectMany(page => arrivals.Last(null, (page + 1) * most).Skip(page * most)).Select(arrival => int.Parse(arrival.Json))];
            Assert.Equal(Enumerable.Range(-3, count + 3), shown.Order());
            Assert.Equal([0, -1, -2], shown[^3..]);
            Assert.All(shown.Reverse().Index(), arrival => Assert.InRange(arrival.Item, arrival.Index - 12, arrival.Index + 8));
        }
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task What_a_killed_run_was_putting_there_is_neither_lost_nor_doubled()
    {
        await using var test = await TestCloud.Start();
        await test.SignIn("emma", "sun");
        for (var i = 0; i < 3; i++) await test.Send("POST", "v1.0/DataGathering", $"{i}");
        await test.Cloud.DisposeAsync();
        var (file, before) = ($"{test.Folder}/data/services.db", File.ReadAllBytes($"{test.Folder}/data/services.db"));
        test.Time.Now += TimeSpan.FromDays(8);
        await test.Restart();
        await test.Send("POST", "v0.2/logs", "[{}]");
        await test.Cloud.DisposeAsync();
        File.WriteAllBytes(file, before); // it had come to the log already, and was still here
        await test.Restart();
        await test.Send("POST", "v0.2/logs", "[{}]");
        Assert.Equal(["2", "1", "0"], test.Cloud.Arrived(ArrivalKind.Tracking).Select(arrival => arrival.Json));
    }

    /// <summary>Some of it comes from a machine with an empty battery, before its clock is right.</summary>
    [Fact]
    public async Task The_log_is_kept_for_a_month_also_what_has_a_wrong_date()
    {
        await using var test = await TestCloud.Start();
        var start = test.Time.Now;
        await Log("first", 0);
        await Log("early", -20_000);
        await Log("now", 1);
        Assert.Equal(["now", "early", "first"], Kept());
        await Log("later", 30.5);
        Assert.Equal(["later", "now"], Kept());

        async Task Log(string text, double day)
        {
            test.Time.Now = start.AddDays(day);
            Assert.Equal(204, (await test.Send("POST", "v0.2/logs", $$"""[{"Message":"{{text}}"}]""")).Status);
        }

        IEnumerable<string> Kept() => test.Cloud.Arrived(ArrivalKind.Log).Select(log => (string)JsonNode.Parse(log.Json)!["Message"]!);
    }

    /// <summary>A run that is killed makes no copy; the next one does, before anything can happen to the file.</summary>
    [Fact]
    public async Task What_a_killed_run_has_left_is_copied_at_the_next_start()
    {
        await using var test = await TestCloud.Start();
        await test.SignIn("emma", "sun");
        await test.Send("PUT", "v1.2/studentData/AvatarData", """{"Hair":3}""");
        var folder = Directory.CreateDirectory($"{test.Folder}/killed").FullName;
        foreach (var part in (string[])["services.db", "services.db-wal"]) File.Copy($"{test.Folder}/data/{part}", $"{folder}/{part}");
        var options = new LocalCloudOptions { DataFolder = folder, ContentFolder = $"{test.Folder}/content", Time = test.Time };
        await using (await LocalCloud.Start(options))
        {
            for (var tries = 0; tries < 3000 && !File.Exists($"{folder}/services.copy.db"); tries++) await Task.Delay(10);
            File.Copy($"{folder}/services.copy.db", $"{folder}/kept.db");
        }
        File.Move($"{folder}/kept.db", $"{folder}/services.copy.db", overwrite: true);
        File.WriteAllBytes($"{folder}/services.db", []);

        await using var restored = await LocalCloud.Start(options);
        Assert.Contains("took its place", restored.Repair);
        var (_, text) = await test.Send("GET", new Uri(restored.Address, "v1.2/studentData/AvatarData").ToString());
        Assert.Equal("""{"Hair":3}""", text);
    }

    /// <summary>Of a killed run some lies beside the file, which was cut off in the middle of something.</summary>
    [Fact]
    public async Task A_file_that_was_cut_off_after_a_kill_gives_way_to_its_copy()
    {
        const int documents = 40;
        await using var test = await TestCloud.Start();
        await test.SignIn("emma", "sun");
        for (var i = 0; i < documents; i++) await test.Send("PUT", $"v1.2/studentData/{i}", Text('a'));
        await test.Restart();
        await test.Send("PUT", "v1.2/studentData/0", Text('b'));
        byte[] file = ReadOpen("services.db"), beside = ReadOpen("services.db-wal");
        for (var cut = 300; cut < file.Length / 2; cut += 7000)
        {
            await test.Cloud.DisposeAsync();
            File.WriteAllBytes($"{test.Folder}/data/services.db", file[..^cut]);
            File.WriteAllBytes($"{test.Folder}/data/services.db-wal", beside);
            await test.Restart();
            for (var i = 1; i < documents; i++)
                Assert.Equal((200, Text('a')), await test.Send("GET", $"v1.2/studentData/{i}"));
        }

        static string Text(char letter) => $"\"{new string(letter, 3000)}\"";

        byte[] ReadOpen(string name)
        {
            using var stream = new FileStream($"{test.Folder}/data/{name}", FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            var bytes = new byte[stream.Length];
            stream.ReadExactly(bytes);
            return bytes;
        }
    }
}
