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

namespace NV.App.Tests.Automation;

/// <summary>A device without a student works through what lies in the server's folder, and tells of each job once and truly.</summary>
public sealed class JobTests : IDisposable
{
    const string Runner = "nuvelapp://?automationrunnername=lab&automationrunnerid=7";

    readonly string _folder = Directory.CreateTempSubdirectory("nv-jobs").FullName;
    int _jobs;

    public void Dispose() => Directory.Delete(_folder, true);

    [Fact]
    public void Jobs_are_done_one_after_the_other_and_leave_nothing_behind()
    {
        const string student = """ "siteCode":"SCHOOL1","sessionMinutes":4 """;
        Add("SimpleAutomation", """
            {"activities":[{"activityName":"RimasPractica","dataSets":[1]},
                {"activityName":"CoolCars","activityMode":"incorrectonly","dataSets":[2]}]}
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

        var log = new List<string>();
        using var application = new SteppedApplication(BakedContent.Folder, Runner, dataFolder: _folder);
        Log.Written += line => log.Add(line.Message);
        var preferences = EnginePreferencesProvider.Instance;
        var before = State();
        Assert.True(application.Stepped.PlayUntil(() => Directory.GetFiles(Folder).Length == 0, 3000));
        application.Stepped.Play(1);
        Assert.True(application.Stepped.PlayUntil(() => !AutomationServerManager.HasJob, 300));
        application.Stepped.Play(5);

        var told = Told(application);
        Assert.Equal("rimaspractica_1_complete coolcars_2_complete complete", Types('1'));
        Assert.Equal("error", Types('2'));
        Assert.Equal("error", Types('3'));
        Assert.Matches(@"^(\w+_complete )+sessioncompleted (\w+_complete )+complete$", Types('4'));
        Assert.Matches("failed$", Types('5'));
        Assert.Equal("error", Types('6'));
        Assert.Equal("failed", Types('7'));
        Assert.Equal("error failed complete", Types('8'));
        Assert.StartsWith("Ended after a failure", told[^1].Message);
        Assert.Equal(before, State());
        Assert.DoesNotContain(log, line => line.Contains("not-hers") || line.Contains("Unexpected logout"));

        string Types(char job) => TypesOf(told, job);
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
        Assert.Contains("\"OWN\"", File.ReadAllText(Path.Combine(_folder, "preferences.json"))); // for whoever comes after a power cut
        connection.IsBroken = true;
        Assert.True(application.Stepped.PlayUntil(() => !AutomationServerManager.HasJob, 120));
        connection.IsBroken = false;
        application.Stepped.Play(60);
        Assert.Matches("^(error )+failed complete$", TypesOf(Told(application), '1'));
        Assert.Equal((false, true), (Screen.BothToggle.IsChecked, Screen.NvwToggle.IsChecked));

        DeepLinks.Open(application.Cloud.SingleSignOnLink("mia", "Spanish"));
        Assert.True(application.Stepped.PlayUntil(() => Scenes.Active.Name is not ("Root" or "Automation"), 60));
        Add("SimpleAutomation", """{"activities":[{"activityName":"CoolCars","dataSets":[1]}]}""");
        application.Stepped.Play(60);
        Assert.Equal(("Mia", 1), (SessionData.Instance.StudentName, Directory.GetFiles(Folder).Length));
        GlobalEventManager.Instance!.Logout(true, false);
        Assert.True(application.Stepped.PlayUntil(() => TypesOf(Told(application), '2') == "coolcars_1_complete complete", 120));
    }

    static List<(char Job, string Type, string Message)> Told(SteppedApplication application) =>
        [.. application.Cloud.Arrived(ArrivalKind.Job).Reverse().Select(update => JsonNode.Parse(update.Json)!)
            .Select(update => (((string)update["job"]!)[^1], (string)update["update"]!["UpdateType"]!,
                (string)update["update"]!["Message"]!))];

    static string TypesOf(List<(char Job, string Type, string Message)> told, char job) =>
        string.Join(' ', told.Where(update => update.Job == job).Select(update => update.Type));

    static NV.Activities.Automation.Automation Screen => Scenes.Find<NV.Activities.Automation.Automation>()!;

    string Folder => Directory.CreateDirectory(Path.Combine(_folder, "services", "jobs")).FullName;

    void Add(string type, string instructions, string product = "NVW")
    {
        File.WriteAllText(Path.Combine(Folder, $"{++_jobs}.json"), new JsonObject
        {
            ["jobId"] = $"00000000-0000-0000-0000-00000000000{_jobs}", ["product"] = product, ["jobType"] = type,
            ["instructions"] = instructions,
        }.ToJsonString());
    }
}
