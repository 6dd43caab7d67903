using Manager;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network;
using NV.Network.Cloud.ActivityComplete;
using NV.Network.Cloud.Artifacts;
using NV.Network.Cloud.Session;
using NV.Rewards;
using Xunit;

namespace NV.App.Tests;

/// <summary>Every operation against every way in which a service can fail: it ends, changes nothing, and the next one works.</summary>
public class FaultTests
{
    static readonly Dictionary<string, Func<Yieldable>> _operations = new()
    {
        ["Authenticate"] = () => CloudCommunication.Authenticate("a", "b"),
        ["PKCEAuth"] = () => CloudCommunication.PKCEAuth("a", "b", "c"),
        ["RedeemOneTimeToken"] = () => CloudCommunication.RedeemOneTimeToken("a"),
        ["OrbitSSOTokenExchange"] = () => CloudCommunication.OrbitSSOTokenExchange("a"),
        ["AuthenticateSSO"] = CloudCommunication.AuthenticateSSO,
        ["GenerateOneTimeUseToken"] = CloudCommunication.GenerateOneTimeUseToken,
        ["GenerateOneTimeUseTokenNvAuth"] = CloudCommunication.GenerateOneTimeUseTokenNvAuth,
        ["GetProducts"] = () => CloudCommunication.GetProducts("a"),
        ["ValidateSiteCode"] = CloudCommunication.ValidateSiteCode,
        ["GetSettings"] = CloudCommunication.GetSettings,
        ["GetStudent"] = CloudCommunication.GetStudent,
        ["GetNextActivity"] = CloudCommunication.GetNextActivity,
        ["ProcessCompletedActivity"] = () => CloudCommunication.ProcessCompletedActivity("{}", false),
        ["SaveActivityProgress"] = () => CloudCommunication.SaveActivityProgress(new ActivityProgress()),
        ["GetTestSection"] = () => CloudCommunication.GetTestSection("a"),
        ["UploadSupportedActivities"] = CloudCommunication.UploadSupportedActivities,
        ["GetStudentDataValue"] = () => CloudCommunication.GetStudentDataValue<HeartbeatData>("a"),
        ["SetStudentDataValue"] = () => CloudCommunication.SetStudentDataValue("a", new HeartbeatData()),
        ["SendHeartbeat"] = () => CloudCommunication.SendHeartbeat("{}"),
        ["GetDailyStudentUsageData"] = CloudCommunication.GetDailyStudentUsageData,
        ["GetStudentUsageData"] = CloudCommunication.GetStudentUsageData,
        ["UploadLogs"] = () => CloudCommunication.UploadLogs("[]"),
        ["SendTrackedData"] = () => CloudCommunication.SendTrackedData(new DataWrapper()),
        ["GetMediaInfo"] = () => CloudCommunication.GetMediaInfo("a", "b"),
        ["EvaluateFlags"] = () => CloudCommunication.EvaluateFlags("{}"),
        ["GetRecordingIds"] = () => CloudCommunication.GetRecordingIds(new StoreRecordingsMetaData())!,
        ["UploadRecording"] = () => CloudCommunication.UploadRecording("a", new byte[200_000], "b"),
        ["UploadWritingArtifact"] = () => CloudCommunication.UploadWritingArtifact("[]")!,
        ["GetClientAutomationAssignment"] = CloudCommunication.GetClientAutomationAssignment,
    };

    /// <summary>Otherwise it would depend on how busy the machine is when the application goes on.</summary>
    [Fact]
    public void An_answer_comes_with_a_later_frame_however_quick_it_is()
    {
        using var stepped = new SteppedRun();
        using var server = new FaultyServer(FaultyServer.Json("{}"));
        using var exchange = new WebExchange("GET", server.Address.ToString());
        stepped.Frame();
        exchange.Send();
        stepped.Run.AwaitWork();
        Assert.False(exchange.IsDone);
        stepped.Frame();
        Assert.True(exchange.IsDone);
    }

    [Theory]
    [InlineData("refused", "HTTP/1.1 500 Internal Server Error\r\nContent-Length: 0\r\nConnection: close\r\n\r\n")]
    [InlineData("no answer", null)]
    [InlineData("no HTTP", "hello")]
    [InlineData("cut off", "HTTP/1.1 200 OK\r\nContent-Length: 500\r\n\r\n{\"access_token\":\"")]
    [InlineData("sent elsewhere", "HTTP/1.1 307 Temporary Redirect\r\nLocation: http://127.0.0.1:9/\r\nContent-Length: 0\r\nConnection: close\r\n\r\n")]
    [InlineData("empty", "HTTP/1.1 200 OK\r\nContent-Length: 0\r\nConnection: close\r\n\r\n")]
    [InlineData("malformed", "HTTP/1.1 200 OK\r\nContent-Length: 9\r\nConnection: close\r\n\r\n{\"a\":[[1,")]
    [InlineData("wrong types", "HTTP/1.1 200 OK\r\nContent-Length: 66\r\nConnection: close\r\n\r\n{\"access_token\":5,\"products\":{},\"selectedContent\":[],\"username\":{} }")]
    public void Every_operation_ends_and_changes_nothing(string fault, string? answer)
    {
        using var server = new FaultyServer(answer);
        using var stepped = new SteppedRun();
        if (answer == null) WebExchange.Obstacle.Value = _ => () => true;
        CloudDeployment.UseLocal(server.Address);
        var exceptions = new List<string>();
        Log.Written += line =>
        {
            if (line.Kind == LogKind.Exception) exceptions.Add(line.Message);
        };
        Scenes.Create("Test").Add(new("Managers") { new GlobalEventManager(), new NetworkRequestManager() });
        TokenData.Instance.id = "student";
        TokenData.Instance.access_token = "token";
        SessionData.Instance.SetActivity("Before");

        var steps = _operations.ToDictionary(operation => operation.Key, operation => operation.Value());
        stepped.PlayUntil(() => steps.Values.All(step => step.IsComplete()), 5000);
        Assert.True(steps.Values.All(step => step.IsComplete()),
            $"{fault}: {string.Join(", ", steps.Where(step => !step.Value.IsComplete()).Select(step => step.Key))} never ended");

        Assert.Empty(exceptions);
        Assert.Equal(("token", "Before", ""), (TokenData.Instance.access_token, SessionData.Instance.Activity,
            SessionData.Instance.StudentName));
        Assert.Empty(NetworkHandler.SequencerRequestQueue);
    }

    [Fact]
    public void A_page_that_the_schools_network_shows_instead_has_stored_nothing()
    {
        using var server = new FaultyServer("HTTP/1.1 200 OK\r\nContent-Type: text/html\r\nConnection: close\r\n\r\n<html>Please sign in");
        using var cloud = new CloudFixture();
        CloudDeployment.UseLocal(server.Address);
        TokenData.Instance.access_token = "token";
        Assert.False(cloud.Await(CloudCommunication.SetStudentDataValue("a", new HeartbeatData())).Success);
        Assert.False(cloud.Await(CloudCommunication.ProcessCompletedActivity("{}", sessionComplete: true)).Success);
        Assert.False(cloud.Await(CloudCommunication.UploadLogs("[]")).Success);
    }

    /// <summary>It answers in the place of the service when a record is read, and lets through what is written.</summary>
    [Theory, InlineData("null"), InlineData("null\n"), InlineData(""), InlineData("\n"), InlineData("{}"), InlineData("{\"status\":\"ok\"}")]
    public void A_filter_that_knows_of_no_record_has_none_written_over(string answer)
    {
        using var cloud = new CloudFixture();
        Settings.EnginePreferencesProvider.Instance.SetString(Settings.PreferenceKeys.CloudSiteCode, "SCHOOL1");
        cloud.Await(CloudCommunication.Authenticate("emma", "sun"));
        cloud.Await(CloudCommunication.SetStudentDataJson("StudentData", """{"BoosterBits":100,"other":1}"""));
        var (known, chosen) = (new NVAvatar { Hair = 3 }, new NVAvatar { Hair = 7 });
        cloud.Await(CloudCommunication.SetStudentDataValue("AvatarData", known));
        using var connection = new Connection(cloud.Cloud.Address) { Replaces = ("GET /v1.2/studentData", FaultyServer.Json(answer)) };
        CloudDeployment.UseLocal(connection.Address);
        Outbox.Instance.Change(RecordChange.To(StudentDataKey.AvatarData).Replace("Glasses", 5, 1));
        cloud.Stepped.Play(1);
        Outbox.Instance.Change(RecordChange.To(StudentDataKey.AvatarData).Set(chosen, old: known));
        Outbox.Instance.Change(RecordChange.To(StudentDataKey.StudentData, new RewardsDataSerializable()).Add("BoosterBits", 5));
        cloud.Stepped.Play(20);
        connection.Replaces = null;
        cloud.Stepped.Play(20);
        Assert.StartsWith("""{"BoosterBits":105,"other":1""", cloud.Await(CloudCommunication.GetStudentDataValue<string>("StudentData")).Result);
        Assert.Equal(7, cloud.Await(CloudCommunication.GetStudentDataValue<NVAvatar>("AvatarData")).Result?.Hair);
        connection.Replaces = ("GET /v1.2/studentData", FaultyServer.Json(answer));
        var read = cloud.Await(CloudCommunication.GetStudentDataValue<RewardsDataSerializable>("StudentData"));
        Assert.False(read.Success && read.Result?.BoosterBits != 105); // what was there is not gone
    }

    /// <summary>Otherwise the child would lose what it has bought, for want of the bits that it has.</summary>
    [Fact]
    public void A_filter_that_answers_in_the_place_of_a_record_refuses_no_purchase()
    {
        using var cloud = new CloudFixture();
        Settings.EnginePreferencesProvider.Instance.SetString(Settings.PreferenceKeys.CloudSiteCode, "SCHOOL1");
        cloud.Await(CloudCommunication.Authenticate("emma", "sun"));
        cloud.Await(CloudCommunication.SetStudentDataJson("StudentData", """{"BoosterBits":100}"""));
        using var connection = new Connection(cloud.Cloud.Address)
        {
            Replaces = ("GET /v1.2/studentData", FaultyServer.Json("{\"status\":\"ok\"}")),
        };
        CloudDeployment.UseLocal(connection.Address);
        Outbox.Instance.Change(RecordChange.To(StudentDataKey.StudentData, new RewardsDataSerializable()).Add("BoosterBits", -60, least: 0));
        cloud.Stepped.Play(12);
        connection.Replaces = null;
        cloud.Stepped.Play(12);
        Assert.True(Outbox.Instance.IsEmpty);
        Assert.Contains("\"BoosterBits\":40", cloud.Await(CloudCommunication.GetStudentDataValue<string>("StudentData")).Result);
    }

    /// <summary>It says that all is well, and keeps what is written to itself.</summary>
    [Theory, InlineData(""), InlineData("{}"), InlineData("{\"status\":\"ok\"}")]
    public void A_filter_that_swallows_what_is_written_loses_nothing(string answer)
    {
        using var cloud = new CloudFixture();
        Settings.EnginePreferencesProvider.Instance.SetString(Settings.PreferenceKeys.CloudSiteCode, "SCHOOL1");
        cloud.Await(CloudCommunication.Authenticate("emma", "sun"));
        using var connection = new Connection(cloud.Cloud.Address) { Replaces = ("PUT /v1.2/studentData", FaultyServer.Json(answer)) };
        CloudDeployment.UseLocal(connection.Address);
        Outbox.Instance.Change(RecordChange.To(StudentDataKey.StudentData, new RewardsDataSerializable()).Add("BoosterBits", 5));
        Outbox.Instance.Change(RecordChange.To(StudentDataKey.AvatarData, new { }).Set("Hat", "crown"));
        cloud.Stepped.Play(12);
        Assert.False(Outbox.Instance.IsEmpty);
        connection.Replaces = null;
        cloud.Stepped.Play(12);
        Assert.True(Outbox.Instance.IsEmpty);
        Assert.Contains("\"BoosterBits\":5", Stored("StudentData"));
        Assert.Contains("crown", Stored("AvatarData"));

        string? Stored(string key) => cloud.Await(CloudCommunication.GetStudentDataValue<string>(key)).Result;
    }

    /// <summary>It says the time in each of its answers, so that no record seems to stay as it was.</summary>
    [Fact]
    public void A_filter_that_answers_everything_anew_each_time_loses_nothing()
    {
        using var cloud = new CloudFixture();
        Settings.EnginePreferencesProvider.Instance.SetString(Settings.PreferenceKeys.CloudSiteCode, "SCHOOL1");
        cloud.Await(CloudCommunication.Authenticate("emma", "sun"));
        using var connection = new Connection(cloud.Cloud.Address);
        CloudDeployment.UseLocal(connection.Address);
        Outbox.Instance.Change(RecordChange.To(StudentDataKey.StudentData, new RewardsDataSerializable()).Add("BoosterBits", 5));
        for (var time = 1000; time < 1700; time++)
        {
            connection.Replaces = ("/v1.2/studentData", FaultyServer.Json($"{{\"blocked\":{time}}}"));
            cloud.Stepped.Frame();
        }
        Assert.False(Outbox.Instance.IsEmpty);
        connection.Replaces = null;
        cloud.Stepped.Play(12);
        Assert.True(Outbox.Instance.IsEmpty);
        Assert.Contains("\"BoosterBits\":5", cloud.Await(CloudCommunication.GetStudentDataValue<string>("StudentData")).Result);
    }

    [Fact]
    public void Records_are_changed_through_a_proxy_that_weakens_their_versions()
    {
        using var cloud = new CloudFixture();
        Settings.EnginePreferencesProvider.Instance.SetString(Settings.PreferenceKeys.CloudSiteCode, "SCHOOL1");
        cloud.Await(CloudCommunication.Authenticate("emma", "sun"));
        using var connection = new Connection(cloud.Cloud.Address) { Rewrites = [("ETag: \"", "ETag: W/\"")] };
        CloudDeployment.UseLocal(connection.Address);
        for (var i = 0; i < 2; i++)
        {
            Outbox.Instance.Change(RecordChange.To(StudentDataKey.StudentData, new RewardsDataSerializable()).Add("BoosterBits", 5));
            cloud.Stepped.Play(12);
            Assert.True(Outbox.Instance.IsEmpty);
        }
        Assert.Contains("\"BoosterBits\":10", cloud.Await(CloudCommunication.GetStudentDataValue<string>("StudentData")).Result);
    }

    /// <summary>Services close what nobody has used for a while, perhaps in the moment in which somebody signs in. That is tried only once.</summary>
    [Fact]
    public void A_sign_in_has_a_connection_of_its_own()
    {
        using var cloud = new CloudFixture();
        Settings.EnginePreferencesProvider.Instance.SetString(Settings.PreferenceKeys.CloudSiteCode, "SCHOOL1");
        using var connection = new Connection(cloud.Cloud.Address) { AnswersOnce = true };
        CloudDeployment.UseLocal(connection.Address);
        for (var i = 0; i < 3; i++)
        {
            Assert.True(cloud.Await(CloudCommunication.ValidateSiteCode()).Success);
            Assert.True(cloud.Await(CloudCommunication.Authenticate("emma", "sun")).Success);
        }
    }

    /// <summary>Each try reaches the services, and none of their answers arrives.</summary>
    [Fact]
    public void What_is_sent_again_counts_once()
    {
        using var cloud = new CloudFixture();
        Settings.EnginePreferencesProvider.Instance.SetString(Settings.PreferenceKeys.CloudSiteCode, "SCHOOL1");
        cloud.Await(CloudCommunication.Authenticate("emma", "sun"));
        using var connection = new Connection(cloud.Cloud.Address) { CutsAnswers = true };
        CloudDeployment.UseLocal(connection.Address);
        Outbox.Instance.Add(new WrittenWork { Text = new() { text = "A stork!" } });
        Outbox.Instance.Add(new SpokenWork(new() { RecordingDatas = [new() { Name = "1" }] }, new byte[1000]));
        CloudCommunication.SendTrackedData(new DataWrapper());
        CloudCommunication.UploadCaliperLogs("""[{"Rating":1}]""");
        cloud.Stepped.Play(20);
        connection.CutsAnswers = false;
        Outbox.Instance.SendAll();
        cloud.Stepped.Play(5);
        Assert.Single(cloud.Cloud.Arrived(Services.ArrivalKind.Artifact));
        Assert.Single(cloud.Cloud.Arrived(Services.ArrivalKind.Recording));
        Assert.Single(cloud.Cloud.Recordings());
        Assert.Single(cloud.Cloud.Arrived(Services.ArrivalKind.Tracking));
        Assert.Single(cloud.Cloud.Arrived(Services.ArrivalKind.Rating));
    }

    [Fact]
    public void What_failed_for_one_student_is_not_shown_to_the_next()
    {
        using var cloud = new CloudFixture();
        cloud.Await(CloudCommunication.GetProducts("emma"));
        Assert.Contains("emma", NetworkHandler.LastFailedWebRequest!.URL);
        SignIn.Change();
        Assert.Null(NetworkHandler.LastFailedWebRequest);
    }

    [Fact]
    public void What_is_answered_after_a_sign_out_changes_nothing_and_what_was_saved_still_arrives()
    {
        using var cloud = new CloudFixture();
        Settings.EnginePreferencesProvider.Instance.SetString(Settings.PreferenceKeys.CloudSiteCode, "SCHOOL1");
        Assert.True(cloud.Await(CloudCommunication.Authenticate("emma", "sun")).Success);
        var read = CloudCommunication.GetStudent();
        var saved = CloudCommunication.SetStudentDataJson("AvatarData", """{"of":"emma"}""");
        var dealt = CloudCommunication.GetNextActivity();

        SignIn.Change();
        Assert.True(cloud.Await(CloudCommunication.Authenticate("olivia", "star")).Success);

        cloud.Await(dealt);
        Assert.True(saved.Success);
        Assert.False(read.Success || dealt.Success);
        Assert.Equal(("", ""), (SessionData.Instance.StudentName, SessionData.Instance.Activity));
        Assert.Null(cloud.Await(CloudCommunication.GetStudentDataValue<string>("AvatarData")).Result);
    }
}
