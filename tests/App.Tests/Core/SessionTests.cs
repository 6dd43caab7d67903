using System.Text.Json.Nodes;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.FSMActions.Gameplay;
using NV.Managers;
using NV.Network;
using NV.Network.Cloud.Session;
using NV.Recording;
using NV.Services;
using Xunit;

namespace NV.App.Tests;

public class SessionTests
{
    [Fact]
    public void Counts_follow_the_scenes_that_are_left_and_start_again_at_the_sign_in()
    {
        using var app = new AppFixture();
        var counts = SessionDataManager.Instance!;
        ProgressManager.Instance!.RewardedBits.AddRange([ProgressManager.BoosterBit.Red, ProgressManager.BoosterBit.Silver]);
        app.Session.ExpectedSkills = [.. new[] { "a", "b", "c" }.Select(skill => JsonRecord.Read<ExpectedSkill>($$"""{ "skillId": "{{skill}}", "skillType": "Mastery" }"""))];
        foreach (var (skill, correct) in new[] { ("a", true), ("b", false), ("c", true) })
            Answers.Instance.SetQuestionAnswered(skill, correct);
        Leave("DecodableBooks", "RewardScreen");
        Leave("WordSurvivor", "RewardScreen");
        Leave("RewardScreen", "AvatarEditor");
        Leave("AvatarEditor", "One");
        Assert.Equal((3, 1, 2, 2, 2), (counts.ActivitiesCompleted, counts.BooksRead, counts.WordsLearned,
            counts.TotalBits[ProgressManager.BoosterBit.Red], counts.TotalBits[ProgressManager.BoosterBit.Silver]));
        counts.AddSilverBits();
        Assert.Equal(3, counts.TotalBits[ProgressManager.BoosterBit.Silver]);
        Leave("One", "Root");
        Assert.Equal((0, 0, 0, 0), (counts.ActivitiesCompleted, counts.BooksRead, counts.WordsLearned, counts.TotalBits.Count));

        void Leave(string previous, string next) => counts.OnSceneChange(null, new() { PreviousScene = previous, NextScene = next });
    }

    [Fact]
    public void Student_states_are_logged_with_their_time()
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.GoTo("One");
        var states = StudentStateManager.Instance!;
        var changes = new List<string>();
        states.OnStudentStateChanged += (_, e) => changes.Add($"{e.Previous}>{e.State}");
        states.SwapState(StudentState.Question, "2");
        app.Stepped.Play(1);
        app.Hub.Pause();
        app.Stepped.Play(5);
        app.Hub.Resume();
        states.SwapState(StudentState.Question, "2");
        app.Stepped.Play(0.5);
        states.SwapState(StudentState.Question, "3");
        app.Stepped.Play(2);
        app.Hub.FireActivityComplete();

        Assert.Equal(["Loading>Question - 2", "Question - 2>Paused", "Paused>Question - 2", "Question - 2>Question - 3",
            "Question - 3>EndOfActivity", "EndOfActivity>EndOfActivity - Forced"], changes);
        Assert.Equal(["Loading", "Question - 2", "Question - 2", "Question - 3", "EndOfActivity"],
            states.GetStudentActivity.StudentStates.Select(state => state.Name));
        Assert.Equal([1, 0.5, 2, 0.1337], states.GetStudentActivity.StudentStates.Skip(1).Select(state => Math.Round(state.Time, 4)));

        app.Hub.Pause();
        app.Hub.ChangeActivity(forceLoad: true); // the next scene begins under the pause
        app.Stepped.Play(1);
        app.Hub.Resume();
        Assert.Equal("Loading", states.CurrentStateAsString);
        while (states.GetStudentState.State != StudentState.Nil) states.Pop(false);
        Assert.Throws<InvalidOperationException>(() => states.Pop(true));
        states.SwapState(StudentState.Intro, "");
        Assert.Equal("Intro", states.CurrentStateAsString);
    }

    [Fact]
    public void What_one_student_has_never_reaches_the_next()
    {
        using var app = new AppFixture(hasCloud: true);
        app.Session.SiteCode = "SCHOOL1";
        app.SignIn("emma", "sun");
        var emma = TokenData.Instance.id;
        CloudCommunication.SetStudentDataJson("AvatarGallery", """{"of":"Emma"}""");
        app.Session.SessionId = Guid.NewGuid();
        app.Hub.LoginComplete();
        Assert.True(app.Stepped.PlayUntil(() => SessionDataManager.Instance!.AvatarGallery.Contains("Emma"), 10));

        app.Hub.InvokeProductSelected(Product.NVW);
        app.Stepped.Play(1);
        app.Hub.LoginComplete(); // asks again, and Emma leaves before the answer
        TrackingManager.Instance!.ScoreQuestion("Rhymes", correct: true);
        app.Hub.Logout(true, false);
        SessionManager.Instance!.ForceTokenReset();
        app.SignIn("mateo", "luna");
        app.Hub.LoginComplete();
        app.Stepped.Play(5);
        Assert.Equal("", SessionDataManager.Instance!.AvatarGallery);
        Assert.Null(TrackingManager.Instance.GetScoreDataByID("Rhymes"));
        var last = app.Cloud!.Arrived(ArrivalKind.Heartbeat).First();
        Assert.Equal((emma, "userforced"), (last.Person, (string?)JsonNode.Parse(last.Json)!["Status"]));
    }

    /// <summary>Something did not come, and all of the activity is brought again.</summary>
    [Fact]
    public void What_was_answered_before_an_activity_begins_again_is_no_part_of_its_records()
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.GoTo("One");
        TrackingManager.Instance!.SetupQuestion(ScoredQuestionType.MultipleChoice, "1", ["cat"], ["dog"], ["cat", "dog"]);
        TrackingManager.Instance.ScoreQuestion("Rhymes", correct: false);
        app.Hub.ChangeActivity(forceLoad: true);
        app.Stepped.Play(1);
        Assert.Null(TrackingManager.Instance.GetScoreDataByID("Rhymes"));
    }

    [Fact]
    public void A_report_that_fails_after_the_student_left_disturbs_nobody()
    {
        using var app = new AppFixture();
        CloudDeployment.UseLocal(new("http://127.0.0.1:9/"));
        var report = CloudCommunication.ProcessCompletedActivity("{}", false);
        app.Hub.Logout(true, false);
        Assert.True(app.Stepped.PlayUntil(report.IsComplete, 60));
        Assert.Null(Overlay.Top);
    }

    [Fact]
    public void Time_asleep_counts_as_a_pause_and_a_pause_only_once()
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.AddActivity("Two");
        app.Session.SessionTime = 30;
        app.Session.SessionId = Guid.NewGuid();
        TokenData.Instance = new() { access_token = "a" };
        app.Hub.InvokeProductSelected(Product.NVW);
        app.GoTo("One");
        TimerManager.Instance!.CanTimeout = false; // somebody is there
        app.Stepped.Play(30);
        app.Hub.Pause();
        app.Stepped.Play(300);
        app.Hub.Resume();
        app.Stepped.Play(61);
        Assert.InRange(SessionTimes.Instance.ActivityElapsedTime.TotalSeconds, 90, 92);
        app.Sleep(600);
        app.Stepped.Play(61);
        Assert.InRange(SessionTimes.Instance.ActivityElapsedTime.TotalSeconds, 151, 153);
        app.Hub.Pause();
        app.Stepped.Play(300);
        app.Hub.Resume();
        app.GoTo("Two"); // before the next heartbeat
        app.Stepped.Play(61);
        Assert.InRange(SessionTimes.Instance.ActivityElapsedTime.TotalSeconds, 60, 63);
        app.Hub.Pause();
        app.Stepped.Play(100);
        app.GoTo("One"); // below the open pause
        app.Stepped.Play(100);
        app.Hub.Resume();
        app.Stepped.Play(10);
        Assert.InRange(SessionTimes.Instance.ActivityElapsedTime.TotalSeconds, 9, 12);
        app.GoTo("Two");
        Assert.Single(app.Log, line => line.StartsWith("Large gap during heartbeats"));

        app.Hub.Logout(true, false);
        Assert.Equal("Two", app.Session.Activity);
        app.WaitFor("Root");
        app.Stepped.Frame();
        Assert.Equal((false, Guid.Empty, default),
            (app.Session.SessionActive, app.Session.SessionId, SessionTimes.Instance.SessionStartTime));
    }

    [Fact]
    public void A_session_over_its_time_ends_with_a_farewell()
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.AddActivity("EndOfSession");
        app.Session.SessionTime = 1;
        app.Session.SessionId = Guid.NewGuid();
        TokenData.Instance = new() { access_token = "a" };
        app.Hub.InvokeProductSelected(Product.NVW);
        app.GoTo("One");
        TimerManager.Instance!.CanTimeout = false; // somebody is there
        app.WaitFor("EndOfSession", 60 + 360 + 20);
        Assert.Equal(GameState.EndOfSession, app.Hub.GameplayState);
    }

    /// <summary>Whoever signs out on the last reward screen has used the time up, and not broken off.</summary>
    [Fact]
    public void A_session_ends_once()
    {
        using var app = new AppFixture();
        app.AddActivity("RewardScreen");
        app.GoTo("RewardScreen");
        app.Hub.InvokeProductSelected(Product.NVW);
        var ends = new List<SessionEndingStatus>();
        app.Hub.OnSessionEnd += (_, e) => ends.Add(e.Status);
        app.Hub.GoToEndOfSessionScreen(SessionEndingStatus.SessionTimeNearlyExpired);
        app.Hub.Logout(true, false);
        Assert.Equal([SessionEndingStatus.SessionTimeNearlyExpired], ends);
    }

    [Fact]
    public void No_heartbeat_follows_the_one_that_closes_the_session()
    {
        using var student = new RewardFixture();
        SessionTimes.Instance.StartSession(1);
        student.Complete(ProgressState.Correct);
        student.Await(() => !SessionTimes.Instance.InSession, 30);
        student.Stepped.Play(130);
        Assert.Contains("\"Status\":\"normal\"", student.Cloud.Arrived(ArrivalKind.Heartbeat).First().Json);
    }

    [Fact]
    public void Heartbeats_go_on_as_soon_as_their_service_does()
    {
        using var app = new AppFixture(hasCloud: true);
        app.Session.SiteCode = "SCHOOL1";
        app.SignIn("emma", "sun");
        app.Session.SessionTime = 30;
        app.Session.SessionId = Guid.NewGuid();
        using var connection = new Connection(app.Cloud!.Address)
        {
            Replaces = ("/session/", FaultyServer.Json("{}", "503 Service Unavailable")),
        };
        CloudDeployment.UseLocal(connection.Address);
        app.Hub.InvokeProductSelected(Product.NVW);
        TimerManager.Instance!.CanTimeout = false; // somebody is there
        var tries = 0;
        WebExchange.Obstacle.Value = url =>
        {
            if (url.Contains("/session/")) tries++;
            return null;
        };
        app.Stepped.Play(600);
        Assert.InRange(tries, 10, 100); // several for each minute
        connection.Replaces = null;
        app.Stepped.Play(60);
        Assert.NotEmpty(app.Cloud.Arrived(ArrivalKind.Heartbeat));
    }

    [Fact]
    public void Flags_of_a_student_go_with_the_student()
    {
        using var app = new AppFixture();
        var flags = FlagManager.Instance!;
        app.Hub.IsAdmin = true;
        app.Session.StudentId = "7";
        app.Session.SetOrganizationIds(["a", "b", "c", "d"]);
        var body = JsonNode.Parse(FlagManager.CreateEvalBatchJSON(FlagManager.GenerateEntityForStudent(app.Session)!, ["k"]))!;
        var context = body["entities"]![0]!["entityContext"]!.AsObject();
        Assert.Equal(["role", "SiteCode", "StudentName", "StudentId", "SequenceIdentifier", "UserName", "GradeLevel", "SessionId",
            "Platform", "EngineVersion", "AppVersion",
            "MediaVersion", "CPU", "GPU", "GPU_Version", "Device", "Device_Model", "Organization_0", "Organization_1", "Organization_2"],
                context.Select(entry => entry.Key));
        Assert.Equal("""{"flagKeys":["k"],"enableDebug":true,"stripEvalContext":true}""", new JsonObject(body.AsObject().Skip(1).Select(entry => KeyValuePair.Create(entry.Key, entry.Value?.DeepClone()))).ToJsonString());

        Answer($$"""{ "flagID": 1, "flagKey": "{{FlagManager.FLAG_KEY_PKCE_LOGIN}}", "variantKey": "Enabled" }""");
        Answer($$"""{ "flagID": 2, "flagKey": "{{FlagManager.FLAG_KEY_FORCE_30_FPS}}", "variantKey": "On", "variantAttachment": { "frameRate": "30" } }, { "flagID": 3, "flagKey": "x" }, 5""");
        Answer("""{ "flagID": 3, "flagKey": "y", "variantKey": "Enabled" }""");
        flags.HandleEvaluationResponse("nonsense");
        flags.HandleEvaluationResponse("[]");
        Assert.True(flags.IsEnabled("y") && !flags.HasFlag("x") && !flags.IsEnabled(FlagManager.FLAG_KEY_FORCE_30_FPS));
        Answer($$"""{ "flagID": 4, "flagKey": "{{FlagManager.FLAG_KEY_EXCESSIVE_TIMEOUT_VALUE}}", "variantKey": "On", "variantAttachment": { "valueInSeconds": 5 } }""");
        Assert.Equal((30, 5), (Clock.FrameRate, SessionTimes.Instance.GapThreshold));

        app.Hub.Logout(false, true);
        Assert.Equal((true, false, false), (flags.HasFlag(1), flags.HasFlag(2), flags.HasFlag(3)));
        Assert.Equal((60, 299), (Clock.FrameRate, SessionTimes.Instance.GapThreshold));

        void Answer(string results) => flags.HandleEvaluationResponse($$"""{ "evaluationResults": [{{results}}] }""");
    }

    [Fact]
    public void Slow_and_failed_requests_show_only_when_they_matter()
    {
        using var app = new AppFixture();
        var shown = new List<string>();
        var diagnostics = Diagnostics.Instance!;
        diagnostics.Retrying += (_, e) => shown.Add(e.Value ? "slow" : "fine");
        diagnostics.InternetFailed += (_, e) => shown.Add(e.Value);
        diagnostics.Reset += (_, _) => shown.Add("reset");
        diagnostics.AddProblem(this);
        diagnostics.AddProblem(this);
        diagnostics.ClearProblem(this);
        diagnostics.HardFail("no book", false);
        app.Hub.Logout(true, false);
        app.Stepped.Play(1);
        Assert.Equal(["slow", "slow", "fine", "no book", "reset", "fine"], shown);
        Assert.True(diagnostics.Recoverable);
        app.Hub.Object.Add(new Diagnostics());
        app.Stepped.Frame();
        Assert.Same(diagnostics, Diagnostics.Instance);
    }

    [Fact]
    public void Permissions_stay_known_and_a_change_of_mind_is_told()
    {
        using var app = new AppFixture();
        var permissions = PermissionManager.Instance!;
        var isAllowed = false;
        permissions.IsGranted = _ => isAllowed;
        var answers = new List<string>();
        permissions.OnPermissionRequestResponse += permission =>
        {
            answers.Add($"{permission.PermissionType} {permission.Status}");
            permissions.RequestCameraPermission(); // while the routine walks the list
        };
        var asking = permissions.RequestNeededPermissions();
        Assert.True(app.Stepped.PlayUntil(() => asking.IsDone, 2));
        var microphone = RecordingManager.Instance!.MicrophonePlugin;
        Assert.False(microphone.IsAuthorized); // there is none
        isAllowed = true;
        app.Stepped.Play(1.1);
        Assert.True(microphone.IsAuthorized); // it was plugged in
        Assert.Equal(["Camera Unallowed", "Camera Allowed"], answers.Where(answer => answer.StartsWith("Camera")));
        Assert.Equal(PermissionManager.PermissionStatus.Allowed,
            permissions.GetPermission(PermissionManager.PermissionKind.Camera)!.Status);
    }
}
