using System.Text.Json.Nodes;
using NV.Cloud.DTO;
using NV.Engine;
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
            {"activities":[{"activityName":"RimasPractica","activityMode":"incorrectonly","dataSets":[1]},{"activityName":"CoolCars","dataSets":[2]}]}
            """);
        Add("nonsense", "{}");
        Add("simpleautomation", """{"activities":[]}""");
        Add("StudentSequenceAutomation",
            $$"""{"studentId":"emma","studentPw":"sun","correctAnswers":1,"incorrectAnswers":1,"sessionCount":2,{{student}}}""");
        Add("StudentSequenceAutomation", $$"""{"studentId":"emma","studentPw":"not-hers","sessionCount":1,{{student}}}""");
        Add("StudentSequenceAutomation", $$"""{"studentId":"emma","studentPw":"sun","sessionCount":0,{{student}}}""");
        Add("SimpleAutomation", """{"activities":[{"activityName":"NoSuchActivity","dataSets":[1]}]}""");
        File.WriteAllText(Path.Combine(Folder, "0.json"), "{ no job");

        var log = new List<string>();
        using var application = new SteppedApplication(BakedContent.Folder, Runner, dataFolder: _folder);
        Log.Written += line => log.Add(line.Message);
        var preferences = EnginePreferencesProvider.Instance;
        var before = State();
        Assert.True(application.Stepped.PlayUntil(() => Directory.GetFiles(Folder).Length == 0 && !AutomationServerManager.HasJob, 3000));
        application.Stepped.Play(5);

        var told = application.Cloud.Arrived(ArrivalKind.Job).Reverse().Select(update => JsonNode.Parse(update.Json)!)
            .Select(update => (Job: ((string)update["job"]!)[^1], Type: (string)update["update"]!["UpdateType"]!,
                Message: (string)update["update"]!["Message"]!)).ToList();
        Assert.Equal("rimaspractica_1_complete coolcars_2_complete complete", Types('1'));
        Assert.Equal("error", Types('2'));
        Assert.Equal("error", Types('3'));
        Assert.Matches(@"^(\w+_complete )+sessioncompleted (\w+_complete )+complete$", Types('4'));
        Assert.Matches("failed$", Types('5'));
        Assert.Equal("error", Types('6'));
        Assert.Single(told, update => update is ('7', "failed", _));
        Assert.StartsWith("Ended after a failure", told[^1].Message);
        Assert.Equal(before, State());
        Assert.DoesNotContain(log, line => line.Contains("not-hers") || line.Contains("Unexpected logout"));

        string Types(char job) => string.Join(' ', told.Where(update => update.Job == job).Select(update => update.Type));
        string State() => $"{SessionData.Instance.SiteCode} {preferences.GetInt(PreferenceKeys.OverrideSessionTime)} "
            + $"{TokenData.Instance.access_token} {Clock.Scale} {AutomationManager.Instance!.IsOn}";
    }

    string Folder => Directory.CreateDirectory(Path.Combine(_folder, "services", "jobs")).FullName;

    void Add(string type, string instructions)
    {
        File.WriteAllText(Path.Combine(Folder, $"{++_jobs}.json"), new JsonObject
        {
            ["jobId"] = $"00000000-0000-0000-0000-00000000000{_jobs}", ["product"] = "NVW", ["jobType"] = type,
            ["instructions"] = instructions,
        }.ToJsonString());
    }
}
