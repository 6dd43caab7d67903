using System.Diagnostics;
using System.Text.Json.Nodes;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network;
using NV.Network.Cloud.Session;
using NV.Network.MediaSet;
using NV.Player;
using NV.Rewards;
using NV.Services;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

/// <summary>From the moment of its completion an activity counts once, whatever happens next.</summary>
public sealed class OutboxTests : IDisposable
{
    const string Student = "emma", Password = "sun";

    readonly string _folder = Directory.CreateTempSubdirectory("nv-outbox").FullName;

    public void Dispose() => Directory.Delete(_folder, true);

    [Theory]
    [InlineData("killed")]
    [InlineData("signs out")]
    [InlineData("signs out without a connection")]
    [InlineData("killed without a connection")]
    [InlineData("killed on the reward screen")]
    [InlineData("killed without a connection after the disk was locked")]
    public void What_was_completed_is_reported_and_paid_once(string end)
    {
        var (activity, earned) = ("", 0);
        using (var first = Start())
        {
            SignIn(first);
            var before = Rewards.XP;
            using var connection = new Connection(first.Cloud.Address);
            CloudDeployment.UseLocal(connection.Address);
            connection.IsBroken = end.Contains("without");
            activity = SessionData.Instance.Activity;
            var blocked = Path.Combine(_folder, "outbox");
            if (end.EndsWith("locked"))
            {
                Directory.Delete(blocked, true);
                File.WriteAllText(blocked, "no folder");
            }
            Complete();
            earned = Rewards.XP - before;
            if (end.EndsWith("locked"))
            {
                File.Delete(blocked);
                first.Stepped.Play(6);
            }
            if (end.EndsWith("screen"))
            {
                SyntheticPointer.Click(NavBarManager.Instance!.NavbarNextButton.Object);
                Await(first, () => !Hub.RewardSceneNameCheck());
            }
            if (end.StartsWith("signs out"))
            {
                Hub.Logout(true, false);
                Await(first, () => TokenData.Instance.access_token == "");
                first.Stepped.Play(30);
            }
        }
        Assert.True(earned > 0);

        for (var life = 0; life < 2; life++)
        {
            using var next = Start();
            SignIn(next);
            Await(next, () => Outbox.Instance.IsEmpty);
            next.Stepped.Play(1);
            Assert.Equal(earned, Rewards.XP);
            var report = Assert.Single(next.Cloud.Arrived(ArrivalKind.Report));
            Assert.Equal(activity, (string?)JsonNode.Parse(report.Json)!["CompletedActivityData"]!["Activity"]);
            Assert.NotEqual(activity, SessionData.Instance.Activity);
            Assert.Empty(Directory.GetFiles(Path.Combine(_folder, "outbox")));
        }
    }

    /// <summary>
    /// What a whole session leaves is kept in room that was taken before. What finds no room there is kept in memory until there is some.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_full_disk_loses_nothing(bool hasRoomForSound)
    {
        Assert.SkipUnless(Mount("-t", "tmpfs", "-o", "size=64m", "tmpfs", _folder), "Only root can make a small disk.");
        try
        {
            const int activities = 12;
            var filler = Path.Combine(_folder, "filler");
            int earned;
            using (var first = Start())
            {
                SignIn(first);
                using var connection = new Connection(first.Cloud.Address) { IsBroken = true };
                CloudDeployment.UseLocal(connection.Address);
                if (hasRoomForSound) Outbox.Instance.ReserveSound();
                Fill(filler);
                for (var i = 0; i < activities; i++)
                {
                    ActivityPlay.Begin();
                    Complete();
                    first.Stepped.Play(0.1);
                }
                for (var i = 0; i < 3; i++)
                    Outbox.Instance.Add(new SpokenWork(new() { RecordingDatas = [new() { Name = $"{i}" }] }, new byte[500_000 + i]));
                Outbox.Instance.Add(new WrittenWork { Text = new() { text = "A stork!" } });
                Outbox.Instance.Add(new TrackedAnswers { Answers = new() { Activity = "One" } });
                Outbox.Instance.Change(RecordChange.To(StudentDataKey.AvatarData).Set(new NVAvatar { Hair = 7 }));
                earned = Rewards.XP;
                if (!hasRoomForSound)
                {
                    first.Stepped.Play(30);
                    File.Delete(filler);
                    first.Stepped.Play(6);
                }
            }
            File.Delete(filler);
            using var next = Start();
            SignIn(next);
            Await(next, () => Outbox.Instance.IsEmpty);
            next.Stepped.Play(1);
            Assert.Equal(activities, next.Cloud.Arrived(ArrivalKind.Report).Count);
            Assert.Equal(earned, Rewards.XP);
            Assert.Equal([500_000, 500_001, 500_002], next.Cloud.Recordings().Select(recording => recording.Sound.Length));
            Assert.Single(next.Cloud.Arrived(ArrivalKind.Artifact));
            Assert.Single(next.Cloud.Arrived(ArrivalKind.Tracking), answers => answers.Json.Contains("\"One\""));
            Assert.Equal(7, SessionDataManager.Instance!.Avatar.Hair);
        }
        finally { Process.Start("umount", ["-l", _folder]).WaitForExit(); }

        static bool Mount(params string[] arguments)
        {
            using var mount = Process.Start(new ProcessStartInfo("mount", arguments) { RedirectStandardError = true })!;
            mount.WaitForExit();
            return mount.ExitCode == 0;
        }

        static void Fill(string file)
        {
            using var stream = new FileStream(file, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0);
            try
            {
                while (true) stream.Write(new byte[4096]);
            }
            catch (IOException) { }
        }
    }

    [Fact]
    public void A_student_who_soon_comes_back_goes_on_with_the_next_activity_and_loses_no_coins()
    {
        using var run = Start();
        SignIn(run);
        var (activity, before) = (SessionData.Instance.Activity, Rewards.XP);
        using (var connection = new Connection(run.Cloud.Address))
        {
            CloudDeployment.UseLocal(connection.Address);
            connection.IsBroken = true;
            Complete();
            Hub.Logout(true, false);
            Await(run, () => TokenData.Instance.access_token == "");
            connection.IsBroken = false;
            SignIn(run); // while the requests of before still try again
            Await(run, () => Outbox.Instance.IsEmpty);
            run.Stepped.Play(60);
        }
        Assert.True(Rewards.XP > before);
        Assert.Single(run.Cloud.Arrived(ArrivalKind.Report));
        Assert.NotEqual(activity, SessionData.Instance.Activity);
        Assert.Empty(Directory.GetFiles(Path.Combine(_folder, "outbox")));
    }

    [Fact]
    public void What_one_student_has_completed_is_never_anothers()
    {
        using (var first = Start())
        {
            SignIn(first);
            Complete();
        }
        using var next = Start();
        SignIn(next, "mateo", "luna");
        next.Stepped.Play(1);
        Assert.Equal(0, Rewards.XP);
        Assert.Empty(next.Cloud.Arrived(ArrivalKind.Report));
    }

    /// <summary>Neither report nor coins nor the next activity wait for sound, nor the next activity for the coins.</summary>
    [Theory, InlineData("activities/recordings"), InlineData("studentData"), InlineData("activitySavedData")]
    public void What_hangs_holds_up_nothing_else(string part)
    {
        using var run = Start();
        SignIn(run);
        using var connection = new Connection(run.Cloud.Address) { Swallows = part };
        CloudDeployment.UseLocal(connection.Address);
        Outbox.Instance.Add(new SpokenWork(new() { RecordingDatas = [new() { Name = "1" }] }, new byte[100_000]));
        Outbox.Instance.Save(new() { Activity = SessionData.Instance.Activity });
        Rewards.RewardSystemTutorialFinished = true; // or the first reward takes longer
        Complete();
        SyntheticPointer.Click(NavBarManager.Instance!.NavbarNextButton.Object);
        Await(run, () => !Hub.RewardSceneNameCheck());
        Assert.True(run.Stepped.PlayUntil(() => NavBarManager.Instance!.NavbarNextButton.Enabled || RewardFixture.IsInActivity, 8),
            "The next activity waits for it.");
        Assert.Single(run.Cloud.Arrived(ArrivalKind.Report));
        Assert.Equal(part == "studentData", Outbox.Instance.IsChanging(StudentDataKey.StudentData));
        var earned = Rewards.XP;
        Hub.Logout(false, true);
        Assert.True(run.Stepped.PlayUntil(() => Scenes.Find<ProductSelectionAdapter>() != null, 6), "There is no way home.");
        Scenes.Find<ProductSelectionAdapter>()!.TransitionToInternalProduct(Product.NVW);
        Assert.True(run.Stepped.PlayUntil(() => Scenes.Active.Name != "Root", 6), "No activity comes.");
        connection.Swallows = null;
        Await(run, () => Outbox.Instance.IsEmpty);
        Assert.Single(run.Cloud.Recordings());
        Assert.Equal(earned, Rewards.XP);
    }

    [Fact]
    public void What_was_said_arrives_once_though_its_place_is_known_only_after_the_next_sign_in()
    {
        using var run = Start();
        SignIn(run);
        using var connection = new Connection(run.Cloud.Address) { Holds = "activities/recordings" };
        CloudDeployment.UseLocal(connection.Address);
        Outbox.Instance.Add(new SpokenWork(new() { RecordingDatas = [new() { Name = "1" }] }, new byte[1000]));
        run.Stepped.Play(0.5);
        Hub.Logout(false, true);
        Await(run, () => Scenes.Find<ProductSelectionAdapter>() != null);
        connection.Holds = null;
        Await(run, () => Outbox.Instance.IsEmpty);
        run.Stepped.Play(5);
        Assert.Single(run.Cloud.Recordings());
    }

    /// <summary>It hangs when the student goes home, and goes on when the student is back.</summary>
    [Fact]
    public void Progress_that_hangs_is_kept_until_the_cloud_has_it()
    {
        using var run = Start();
        SignIn(run);
        using var connection = new Connection(run.Cloud.Address) { Swallows = "activitySavedData" };
        CloudDeployment.UseLocal(connection.Address);
        Outbox.Instance.Save(new()
        {
            Activity = SessionData.Instance.Activity, Product = "NVE", ActivitySavedDataCollection = [new() { Key = "Page", Value = "7" }],
        });
        run.Stepped.Play(1);
        Hub.Logout(false, true);
        Await(run, () => Scenes.Find<ProductSelectionAdapter>() != null);
        run.Stepped.Play(10);
        Assert.False(Outbox.Instance.IsEmpty);
        connection.Swallows = null;
        Choose(run);
        Await(run, () => Outbox.Instance.IsEmpty);
        Assert.Contains(run.Cloud.Arrived(ArrivalKind.Progress), progress => progress.Json.Contains("Page"));
    }

    /// <summary>The next child finds nothing of it: neither a wait nor a failure.</summary>
    [Theory]
    [InlineData("no content")]
    [InlineData("no answer to the report")]
    [InlineData("no connection for the report")]
    public void What_one_student_still_waits_for_holds_up_nobody(string trouble)
    {
        using var run = Start();
        var usual = SignIn(run, "mateo", "luna");
        Hub.Logout(true, false);
        SignIn(run);
        var troubles = new List<string>();
        using var connection = new Connection(run.Cloud.Address);
        CloudDeployment.UseLocal(connection.Address);
        if (trouble.StartsWith("no connection")) connection.IsBroken = true;
        else connection.Swallows = "/";
        if (trouble == "no content") Hub.ChangeActivity("VocabDash", 1, 0, Common.Language.None, null);
        else
        {
            Complete();
            SyntheticPointer.Click(NavBarManager.Instance!.NavbarNextButton.Object);
        }
        run.Stepped.Play(3);
        Hub.Logout(true, false);
        run.Stepped.Play(1);
        (connection.IsBroken, connection.Swallows) = (false, null);
        Diagnostics.Instance!.InternetFailed += (_, e) => troubles.Add(e.Value);
        Diagnostics.Instance.Retrying += (_, e) =>
        {
            if (e.Value) troubles.Add("slow");
        };
        var time = SignIn(run, "mateo", "luna");
        run.Stepped.Play(60);
        Assert.Empty(troubles);
        Assert.InRange(time, 0, usual + 0.5);
    }

    /// <summary>Whoever plays when they can be sent: what counts is who has given them.</summary>
    [Fact]
    public void Answers_of_the_auto_player_are_nobodys_and_a_childs_are_sent()
    {
        using var run = Start();
        SignIn(run);
        using var connection = new Connection(run.Cloud.Address) { IsBroken = true };
        CloudDeployment.UseLocal(connection.Address);
        foreach (var who in (string[])["child", "player"])
        {
            AutomationManager.Instance!.IsOn = who == "player";
            TrackingManager.Instance!.SetupQuestion(ScoredQuestionType.MultipleChoice, who, ["cat"], ["dog"], ["cat", "dog"]);
            TrackingManager.Instance.ScoreQuestion("Rhymes", correct: true);
            Hub.FireActivityComplete();
        }
        connection.IsBroken = false;
        Await(run, () => run.Cloud.Arrived(ArrivalKind.Tracking).Count > 0);
        AutomationManager.Instance!.IsOn = false;
        run.Stepped.Play(30);
        Assert.Contains("\"child\"", Assert.Single(run.Cloud.Arrived(ArrivalKind.Tracking)).Json);
    }

    [Fact]
    public void Damaged_files_cost_only_themselves()
    {
        using (var first = Start())
        {
            SignIn(first);
            Complete();
        }
        var folder = Path.Combine(_folder, "outbox");
        foreach (var (name, text) in new[] { ("a.activity", "{}"), ("b.changes", "{\"CallId\":"), ("c.text", "null") })
            File.WriteAllText(Path.Combine(folder, name), text);
        File.CreateSymbolicLink(Path.Combine(folder, "0.recording"), "nowhere");
        var whole = JsonNode.Parse(File.ReadAllText(Assert.Single(Directory.GetFiles(folder, "0*.activity"))))!;
        File.WriteAllText(Path.Combine(folder, "0-1.changes"), // first in order: all others would wait for a record without a name
            $$$"""{"CallId": "1", "StudentId": "{{{whole["StudentId"]}}}", "Changes": [{}]}""");
        using var next = Start();
        SignIn(next);
        Await(next, () => Outbox.Instance.IsEmpty);
        next.Stepped.Play(1);
        Assert.Single(next.Cloud.Arrived(ArrivalKind.Report));
        Assert.Equal(["0-1.changes.damaged", "0.recording", "a.activity.damaged", "b.changes.damaged", "c.text.damaged"],
            Directory.GetFiles(folder).Select(Path.GetFileName).Order());
    }

    /// <summary>A kill can come between a sound and the note that says whose it is.</summary>
    [Fact]
    public void A_voice_that_nobody_knows_goes_after_a_day()
    {
        using (var first = Start())
        {
            SignIn(first);
            using var connection = new Connection(first.Cloud.Address) { IsBroken = true };
            CloudDeployment.UseLocal(connection.Address);
            Outbox.Instance.Add(new SpokenWork(new() { RecordingDatas = [new() { Name = "1" }] }, new byte[1000]));
        }
        var folder = Path.Combine(_folder, "outbox", "sound");
        var waiting = Assert.Single(Directory.GetFiles(folder, "*.wav"));
        string old = Path.Combine(folder, "old.wav"), fresh = Path.Combine(folder, "fresh.wav"), unread = Path.Combine(folder, "unread.wav");
        foreach (var file in (string[])[old, fresh, unread]) File.WriteAllText(file, "sound");
        File.CreateSymbolicLink(Path.Combine(_folder, "outbox", "7-unread.recording"), Path.Combine(_folder, "nowhere"));
        foreach (var file in (string[])[old, waiting, unread]) File.SetLastWriteTimeUtc(file, DateTime.UtcNow.AddDays(-2));
        using var run = Start();
        _ = Outbox.Instance;
        Assert.Equal((false, true, true, true), (File.Exists(old), File.Exists(fresh), File.Exists(waiting), File.Exists(unread)));
    }

    /// <summary>A day may pass between sign-in and completion: the token is renewed, and nobody notices.</summary>
    [Fact]
    public void An_expired_sign_in_goes_on()
    {
        using var application = Start();
        SignIn(application);
        var activity = SessionData.Instance.Activity;
        var token = TokenData.Instance.access_token += "x"; // refused like one that has expired
        Complete();
        SyntheticPointer.Click(NavBarManager.Instance!.NavbarNextButton.Object);
        Await(application, () => !Hub.RewardSceneNameCheck() && SessionData.Instance.Activity != activity
            && NavBarManager.Instance.NavbarNextButton.Enabled);
        Assert.NotEqual(token, TokenData.Instance.access_token);
        Assert.Single(application.Cloud.Arrived(ArrivalKind.Report));
    }

    /// <summary>The machine's battery was empty, and its clock gets the right time from the network.</summary>
    [Fact]
    public void A_clock_that_is_set_signs_nobody_out_and_the_time_counts_for_today()
    {
        using var application = Start();
        var clock = (SteppedTime)Clock.Wall;
        clock.Set(TimeSpan.FromDays(-20_000));
        SignIn(application);
        var activity = SessionData.Instance.Activity;
        application.Stepped.Play(30);
        clock.Set(TimeSpan.Zero);
        Complete();
        SyntheticPointer.Click(NavBarManager.Instance!.NavbarNextButton.Object);
        Await(application, () => !Hub.RewardSceneNameCheck() && SessionData.Instance.Activity != activity
            && NavBarManager.Instance.NavbarNextButton.Enabled);
        SessionManager.Instance!.PerformHeartbeat();
        Await(application, () => Outbox.Instance.IsEmpty);
        var usage = CloudCommunication.GetDailyStudentUsageData();
        Await(application, usage.IsComplete);
        Assert.InRange(int.Parse(usage.Result!), 30, 90);
    }

    /// <summary>No token is good any more, nor can it be renewed.</summary>
    [Fact]
    public void Whose_sign_in_has_run_out_signs_in_again_and_goes_on()
    {
        using var application = Start();
        SignIn(application);
        var activity = SessionData.Instance.Activity;
        TokenData.Instance.access_token += "x";
        TokenData.Instance.refresh_token += "x";
        Complete();
        SyntheticPointer.Click(NavBarManager.Instance!.NavbarNextButton.Object);
        Await(application, () => Scenes.Find<LoginAdapter>() is { _loginErrorBox.IsActiveInScene: true });
        Assert.Equal(StaticData.SignInAgain, Scenes.Find<LoginAdapter>()!._errorMessage.Text.English);
        SignIn(application);
        Await(application, () => Outbox.Instance.IsEmpty);
        Assert.Single(application.Cloud.Arrived(ArrivalKind.Report));
        Assert.NotEqual(activity, SessionData.Instance.Activity);
    }

    [Fact]
    public void A_record_that_the_service_refuses_holds_up_no_others()
    {
        using var run = Start();
        SignIn(run);
        using var connection = new Connection(run.Cloud.Address)
        {
            Replaces = ("studentData/AvatarData", FaultyServer.Json("", "400 Bad Request")),
        };
        CloudDeployment.UseLocal(connection.Address);
        Outbox.Instance.Change(RecordChange.To(StudentDataKey.AvatarData).Set(new NVAvatar { Hair = 7 }));
        Complete();
        Await(run, () => !Outbox.Instance.IsChanging(StudentDataKey.StudentData));
        Assert.True(Outbox.Instance.IsChanging(StudentDataKey.AvatarData));
        var tries = 0;
        WebExchange.Obstacle.Value = url =>
        {
            if (url.Contains("AvatarData")) tries++;
            return null;
        };
        run.Stepped.Play(300);
        Assert.InRange(tries, 1, 20);
        connection.Replaces = null;
        Outbox.Instance.SendAll();
        Await(run, () => Outbox.Instance.IsEmpty || !Outbox.Instance.IsChanging(StudentDataKey.AvatarData));
    }

    /// <summary>Where records have no versions, whether all is still there is looked at again, but only for whoever is signed in.</summary>
    [Fact]
    public void Nothing_is_read_for_whoever_has_signed_out()
    {
        using var run = Start();
        SignIn(run);
        using var connection = new Connection(run.Cloud.Address) { Rewrites = [("ETag:", "Gone:")] };
        CloudDeployment.UseLocal(connection.Address);
        Complete();
        Await(run, () => !Outbox.Instance.IsChanging(StudentDataKey.StudentData));
        Hub.Logout(true, false);
        Await(run, () => TokenData.Instance.access_token == "");
        var asked = new List<string>();
        WebExchange.Obstacle.Value = url =>
        {
            asked.Add(url);
            return null;
        };
        run.Stepped.Play(60);
        Assert.DoesNotContain(asked, url => url.Contains("studentData/"));
        SignIn(run);
        Assert.True(run.Stepped.PlayUntil(() => Outbox.Instance.IsEmpty, 60));
        Assert.Contains(asked, url => url.Contains("studentData/"));
    }

    /// <summary>Left alone, the reward screen asks whether somebody is there, and leads to the next student.</summary>
    [Fact]
    public void The_reward_screen_times_out()
    {
        using var application = Start();
        SignIn(application);
        Complete();
        SyntheticPointer.Click(NavBarManager.Instance!.NavbarNextButton.Object);
        Await(application, () => !Hub.RewardSceneNameCheck());
        Assert.True(application.Stepped.PlayUntil(() => Overlay.Top is TimeOutScreenManager, 120));
        Assert.True(application.Stepped.PlayUntil(() => TokenData.Instance.access_token == "", 700));
        Assert.Single(application.Cloud.Arrived(ArrivalKind.Report));
    }

    static GlobalEventManager Hub => GlobalEventManager.Instance!;
    static RewardsData Rewards => Singleton<RewardsData>.Instance;

    SteppedApplication Start() => new(BakedContent.Folder, dataFolder: _folder);

    static void Complete()
    {
        ProgressManager.Instance!.SetupProgress(2, false);
        for (var step = 0; step < 2; step++) ProgressManager.Instance.EnterProgress(ProgressState.Correct, true);
        Hub.FireActivityComplete();
        NavBarManager.Instance!.NavbarNextButton.Enabled = true;
    }

    /// <summary>Answers the seconds from the sign-in to the first activity.</summary>
    static double SignIn(SteppedApplication application, string name = Student, string password = Password)
    {
        Await(application, () => Scenes.Find<LoginManager>() != null && ActivityMetaManager.Instance is { HasActivities: true });
        application.Stepped.Play(0.5);
        var started = Clock.RealNow;
        Scenes.Find<LoginManager>()!.HandleStartLogin(null, new() { UserName = name, Password = password, SiteCode = "SCHOOL1",
            LoginType = LoginType.Manual });
        Await(application, () => Scenes.Find<ProductSelectionAdapter>() != null);
        Choose(application);
        return Clock.RealNow - started;
    }

    static void Choose(SteppedApplication application)
    {
        Scenes.Find<ProductSelectionAdapter>()!.TransitionToInternalProduct(Product.NVW);
        Await(application, () => RewardFixture.IsInActivity);
    }

    static void Await(SteppedApplication application, Func<bool> condition) =>
        Assert.True(application.Stepped.PlayUntil(condition, 60), $"in {Scenes.Active.Name}, {Overlay.Top}");
}
