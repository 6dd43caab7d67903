using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Player;
using NV.Services;
using NV.Settings;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

/// <summary>A device without a student works through what lies in the server's folder, and tells of each job once and truly.</summary>
public sealed class JobTests : IDisposable
{
    const string Runner = "nuvelapp://?automationrunnername=lab&automationrunnerid=7";

    readonly string _folder = Directory.CreateTempSubdirectory("nv-jobs").FullName;
    int _jobs;

    public JobTests() => File.WriteAllText(Path.Combine(_folder, "cloud.json"), """{ "allowAutomation": true }""");

    public void Dispose()
    {
        foreach (var copy in Directory.GetDirectories(Path.GetTempPath(), Path.GetFileName(_folder) + "*")) Directory.Delete(copy, true);
    }

    [Fact]
    public void Jobs_are_done_one_after_the_other_and_leave_nothing_behind()
    {
        const string student = """ "siteCode":"SCHOOL1","sessionMinutes":4 """;
        Add("SimpleAutomation", """
            {"activities":[{"activityName":"RimasPractica","dataSets":[1]},{"activityName":"PreAndPlacementTest","dataSets":[27]},
                {"activityName":"GalacticGoal_Secondary","activityMode":"incorrectonly","dataSets":[2]}]}
            """);
        Add("nonsense", "{}");
        Add("simpleautomation", """{"activities":[]}""");
        Add("StudentSequenceAutomation",
            $$"""{"studentId":"emma","studentPw":"sun","correctAnswers":1,"incorrectAnswers":1,"sessionCount":2,{{student}}}""");
        Add("StudentSequenceAutomation", $$"""{"studentId":"emma","studentPw":"not-hers","sessionCount":1,{{student}}}""");
        Add("StudentSequenceAutomation", $$"""{"studentId":"emma","studentPw":"sun","sessionCount":0,{{student}}}""");
        Add("SimpleAutomation", """{"activities":[{"activityName":"CoolCars","dataSets":[1,99]}]}""");
        Add("StudentSequenceAutomation", $$"""{"studentId":"emma","studentPw":"sun","sessionCount":1,{{student}}}""", "NT"); // not hers
        File.WriteAllText(Path.Combine(Folder, "0.json"), "{ no job");

        var log = new ConcurrentQueue<string>(); // other threads write, too
        using var application = new SteppedApplication(BakedContent.Folder, Runner, dataFolder: _folder);
        Log.Written += line => log.Enqueue(line.Message);
        var preferences = EnginePreferencesProvider.Instance;
        var before = State();
        // until the last word has arrived, however often it had to be sent
        Assert.True(application.Stepped.PlayUntil(() => Directory.GetFiles(Folder).Length == 0
            && TypesOf(Told(application), 8).EndsWith(" complete"), 3000));
        application.Stepped.Play(1);

        var told = Told(application);
        Assert.Equal("rimaspractica_1_complete preandplacementtest_27_complete galacticgoal_secondary_2_complete complete", Types(1));
        Assert.Equal("error", Types(2));
        Assert.Equal("error", Types(3));
        Assert.Matches(@"^(\w+_complete )+sessioncompleted (\w+_complete )+complete$", Types(4));
        Assert.Matches("failed$", Types(5));
        Assert.Equal("error", Types(6));
        Assert.Equal("failed", Types(7));
        Assert.Equal("error failed complete", Types(8));
        Assert.StartsWith("Ended after a failure", told[^1].Message);
        Assert.Equal(before, State());
        Assert.DoesNotContain(log, line => line.Contains("not-hers") || line.Contains("Unexpected logout")
            || (line.Contains("retries exhausted") && line.Contains("endsession")));

        string Types(int job) => TypesOf(told, job);
        string State() => $"{SessionData.Instance.SiteCode} {preferences.GetInt(PreferenceKeys.OverrideSessionTime)} "
            + $"{TokenData.Instance.access_token} {Clock.Scale} {AutomationManager.Instance!.IsOn} "
            + AutomationManager.Instance.Options.InitialChoiceMode;
    }

    [Fact]
    public void A_broken_connection_and_a_student_in_between_disturb_no_report_and_no_later_student()
    {
        Add("StudentSequenceAutomation",
            """{"studentId":"emma","studentPw":"sun","siteCode":"SCHOOL1","sessionMinutes":4,"sessionCount":1}""");
        using var application = new SteppedApplication(BakedContent.Folder, Runner, dataFolder: _folder);
        using var connection = new Connection(application.Cloud.Address);
        CloudDeployment.UseLocal(connection.Address);
        SessionData.Instance.SiteCode = "OWN";
        AutomationServerManager.Instance!.ProductsToRun = [Product.NVW]; // as somebody has chosen on the screen
        Assert.True(application.Stepped.PlayUntil(() => Scenes.Active.Name is not ("Root" or "Automation"), 60));
        var stored = File.ReadAllText(Path.Combine(_folder, "preferences.json")); // for whoever comes after a power cut
        Assert.Contains("\"OWN\"", stored);
        Assert.Contains("\"OverrideSessionTime\":-1", stored);
        connection.IsBroken = true;
        Assert.True(application.Stepped.PlayUntil(() => !AutomationServerManager.HasJob, 120));
        connection.IsBroken = false;
        application.Stepped.Play(60);
        Assert.Matches("^(error )+failed complete$", TypesOf(Told(application), 1));
        Assert.Equal((false, true), (Screen.BothToggle.IsChecked, Screen.NvwToggle.IsChecked));

        DeepLinks.Open(application.Cloud.SingleSignOnLink("mia", "Spanish"));
        Assert.True(application.Stepped.PlayUntil(() => Scenes.Active.Name is not ("Root" or "Automation"), 60));
        Add("SimpleAutomation", """{"activities":[{"activityName":"CoolCars","dataSets":[1]}]}""");
        application.Stepped.Play(60);
        Assert.Equal(("Mia", 1), (SessionData.Instance.StudentName, Directory.GetFiles(Folder).Length));
        GlobalEventManager.Instance!.Logout(true, false);
        Assert.True(application.Stepped.PlayUntil(() => TypesOf(Told(application), 2) == "coolcars_1_complete complete", 120));
    }

    /// <summary>Whatever starts the program may do so again, to be sure that it runs.</summary>
    [Fact]
    public void The_address_that_a_device_has_already_ends_no_job()
    {
        const string address = "https://app.example.org/?automationrunnername=lab&automationrunnerid=7";
        Add("SimpleAutomation", """{"activities":[{"activityName":"CoolCars","dataSets":[1]}]}""");
        using var application = new SteppedApplication(BakedContent.Folder, address, dataFolder: _folder);
        Assert.True(application.Stepped.PlayUntil(() => Scenes.Active.Name == "CoolCars" && Scenes.Loaded.Count == 1, 120));
        DeepLinks.Open(address);
        Assert.True(application.Stepped.PlayUntil(() => TypesOf(Told(application), 1) == "coolcars_1_complete complete", 120),
            TypesOf(Told(application), 1));
    }

    [Fact]
    public void Whenever_the_device_stops_each_job_is_told_of_once_and_truly()
    {
        Add("SimpleAutomation", """{"activities":[{"activityName":"CoolCars","dataSets":[1]}]}""");
        Add("nonsense", "{}");
        List<string> moments = [], endings = [];
        using (var application = new SteppedApplication(BakedContent.Folder, Runner, dataFolder: _folder))
        {
            var last = "";
            var job = Path.Combine(_folder, "job.json");
            application.Stepped.PlayUntil(() =>
            {
                var now = $"{application.Cloud.Arrived(ArrivalKind.Job).Count} {Directory.GetFiles(Folder).Length} "
                    + (File.Exists(job) ? File.ReadAllText(job) : "");
                if (now != last) moments.Add(Copy(_folder, $"{_folder}-{moments.Count}"));
                last = now;
                return TypesOf(Told(application), 2) != "" && !File.Exists(job);
            }, 300);
            Assert.Equal("coolcars_1_complete complete", TypesOf(Told(application), 1));
        }
        foreach (var moment in moments)
        {
            using (var application = new SteppedApplication(BakedContent.Folder, Runner, dataFolder: moment))
            {
                Assert.True(application.Stepped.PlayUntil(() => TypesOf(Told(application), 2) != "", 300));
                application.Stepped.Play(5);
                endings.Add(TypesOf(Told(application), 1));
                Assert.Equal("error", TypesOf(Told(application), 2));
            }
            Assert.False(File.Exists(Path.Combine(moment, "job.json")));
        }
        Assert.Equal(["coolcars_1_complete complete", "failed", "coolcars_1_complete failed", "coolcars_1_complete complete"],
            endings.Where((ending, i) => i == 0 || ending != endings[i - 1]));
    }

    /// <summary>Answers are cut off, the connection breaks, the device stops, and a student comes in between or in the middle.</summary>
    [Fact]
    public void A_hundred_jobs_in_a_row_are_each_told_of_once_and_truly()
    {
        for (var i = 0; i < 20; i++)
        {
            Add("SimpleAutomation", """{"activities":[{"activityName":"CoolCars","dataSets":[1]}]}""");
            Add("StudentSequenceAutomation",
                """{"studentId":"emma","studentPw":"not-hers","siteCode":"SCHOOL1","sessionMinutes":4,"sessionCount":1}""");
            Add("SimpleAutomation", """{"activities":[{"activityName":"CoolCars","dataSets":[1,99]}]}""");
            Add("SimpleAutomation", """{"activities":7}""");
            File.WriteAllText(Path.Combine(Folder, $"{++_jobs:000}.json"), "{ no job");
        }
        var random = new Random(1);
        var folder = _folder;
        List<(string Job, string Type, string Message)> told = [];
        for (var (life, isOver) = (1, false); !isOver; life++)
        {
            using var application = new SteppedApplication(BakedContent.Folder, Runner, dataFolder: folder);
            using var connection = new Connection(application.Cloud.Address);
            CloudDeployment.UseLocal(connection.Address);
            double end = random.Next(50, 150), comes = random.Next(15, 80), leaves = comes + 20;
            application.Stepped.PlayUntil(() =>
            {
                var hasStudent = Clock.RealNow > leaves - 20 && Clock.RealNow <= leaves;
                connection.CutsAnswers = !hasStudent && Clock.RealNow % 37 < 5;
                var breaks = !hasStudent && Clock.RealNow % 59 > 50;
                if (connection.IsBroken != breaks) connection.IsBroken = breaks;
                Scenes.Find<NV.Activities.Automation.Automation>()?.QueueAutomation(); // rather than in half a minute
                if (Clock.RealNow > comes)
                {
                    DeepLinks.Open(application.Cloud.SingleSignOnLink("mia", "Spanish"));
                    comes = double.MaxValue;
                }
                if (Clock.RealNow > leaves)
                {
                    Assert.Equal(("Mia", "", false, 1), (SessionData.Instance.StudentName, AutomationServerManager.Instance!.JobId,
                        AutomationManager.Instance!.IsOn, Clock.Scale));
                    GlobalEventManager.Instance!.Logout(true, false);
                    leaves = double.MaxValue;
                }
                return Clock.RealNow > end
                    || (isOver = Directory.GetFiles(Path.Combine(folder, "services", "jobs")).Length == 0);
            }, 1000);
            told = Told(application);
            if (!isOver) folder = Copy(folder, $"{_folder}-{life}");
            Assert.InRange(life, 1, 30);
        }
        for (var job = 1; job <= 100; job += 5)
        {
            Assert.Matches("^(error )*(coolcars_1_complete (error )*complete|(coolcars_1_complete (error )*)?failed( complete)?)$",
                TypesOf(told, job));
            Assert.Matches("^error (error )*failed$", TypesOf(told, job + 1));
            Assert.Matches("^(error )*failed$", TypesOf(told, job + 2));
            Assert.Equal("error", TypesOf(told, job + 3));
            Assert.Single(told, update => update.Job == $"{job + 4:000}.json");
        }
        Assert.Contains(told, update => update.Message == "Somebody else has taken the device.");
        Assert.Contains(told, update => update.Message == "The device stopped before the job ended.");
        Assert.False(File.Exists(Path.Combine(folder, "job.json")));
    }

    /// <summary>As a power cut leaves it.</summary>
    static string Copy(string from, string to)
    {
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        return to;
    }

    static List<(string Job, string Type, string Message)> Told(SteppedApplication application) =>
        [.. application.Cloud.Arrived(ArrivalKind.Job).Reverse().Select(update => JsonNode.Parse(update.Json)!)
            .Select(update => ((string)update["job"]!, (string)update["update"]!["UpdateType"]!,
                (string)update["update"]!["Message"]!))];

    static string TypesOf(List<(string Job, string Type, string Message)> told, int job) =>
        string.Join(' ', told.Where(update => update.Job == IdOf(job)).Select(update => update.Type));

    static string IdOf(int job) => $"00000000-0000-0000-0000-{job:000000000000}";

    static NV.Activities.Automation.Automation Screen => Scenes.Find<NV.Activities.Automation.Automation>()!;

    string Folder => Directory.CreateDirectory(Path.Combine(_folder, "services", "jobs")).FullName;

    void Add(string type, string instructions, string product = "NVW")
    {
        File.WriteAllText(Path.Combine(Folder, $"{++_jobs:000}.json"), new JsonObject
        {
            ["jobId"] = IdOf(_jobs), ["product"] = product, ["jobType"] = type,
            ["instructions"] = instructions,
        }.ToJsonString());
    }
}
