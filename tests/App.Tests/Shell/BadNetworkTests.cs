using NV.Activities.JungleHabitat;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Network;
using NV.Network.Cloud.Session;
using NV.Network.MediaSet;
using NV.Rewards.Cannon;
using NV.Rewards.Smoothie;
using NV.Services;
using Xunit;

namespace NV.App.Tests;

/// <summary>
/// Signing in while one of the services fails, each in every way: the child plays within ten seconds if it can do without that service.
/// Otherwise it reads what is wrong, and gets on with another try as soon as the service is back.
/// </summary>
public class BadNetworkTests
{
    const string Offline = StaticData.InternetNotConnectedError, Later = "Error Code: 500. Please try again later.", Silent = "silent";

    /// <summary>Seconds in which all tries have ended, each with its time-out.</summary>
    const double Long = 1000;

    /// <summary>Whole answers, and what the card says when a service that can't be done without gives them.</summary>
    static readonly Dictionary<string, (string Answer, string Told)> _faults = new()
    {
        [Silent] = ("", Offline),
        ["closes"] = (" ", Offline),
        ["no HTTP"] = ("hello", Offline),
        ["cut off"] = ("HTTP/1.1 200 OK\r\nContent-Length: 500\r\n\r\n{\"access_token\":\"", Offline),
        ["login page"] = ("HTTP/1.1 200 OK\r\nContent-Type: text/html\r\nConnection: close\r\n\r\n<html>Please sign in to the network", Offline),
        ["page of no type"] = ("HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n\uFEFF\n<!doctype html>Blocked", Offline),
        ["sent elsewhere"] = ("HTTP/1.1 302 Found\r\nLocation: http://127.0.0.1:9/\r\nContent-Length: 0\r\nConnection: close\r\n\r\n", Offline),
        ["wants a login"] = (FaultyServer.Json("{}", "511 Network Authentication Required"), Offline),
        ["empty"] = (FaultyServer.Json(""), Offline),
        ["no content"] = ("HTTP/1.1 204 No Content\r\nConnection: close\r\n\r\n", Offline),
        ["{}"] = (FaultyServer.Json("{}"), Offline),
        ["null"] = (FaultyServer.Json("null"), Offline),
        ["[]"] = (FaultyServer.Json("[]"), Offline),
        ["malformed"] = (FaultyServer.Json("{\"a\":[[1,"), Offline),
        ["wrong record"] = (FaultyServer.Json("{\"status\":\"ok\",\"user\":{\"id\":7}}"), Offline),
        ["wrong types"] = (FaultyServer.Json("""{"access_token":5,"products":{},"selectedContent":[],"username":{},"evaluationResults":7}"""), Offline),
        ["error"] = (FaultyServer.Json("", "500 Internal Server Error"), Later),
        ["error page"] = ("HTTP/1.1 500 Internal Server Error\r\nContent-Type: text/html\r\nConnection: close\r\n\r\n<html>Oops", Later),
    };

    public static TheoryData<string> Faults => [.. _faults.Keys];

    [Theory, MemberData(nameof(Faults))]
    public void Whatever_one_service_says_the_child_plays_or_reads_why_not(string fault)
    {
        using var app = new AppFixture(hasCloud: true, hasSignIn: true);
        app.AddActivity("One");
        app.AddActivity("Two");
        using var connection = new Connection(app.Cloud!.Address);
        CloudDeployment.UseLocal(connection.Address);
        Assert.True(app.Stepped.PlayUntil(() => ActivityMetaManager.Instance!.HasActivities, 10));
        var (answer, told) = _faults[fault];

        foreach (var (address, isNeeded) in (ReadOnlySpan<(string, bool)>)[
            ("connect/token", true), ("v2.2/students/", true), ("permissions/", true), ("sequenceAssignment", true),
            ("v2.2/settings", false), ("evaluation/batch", false), ("studentData/", false), ("v0.1/session/", false), ("v0.2/logs", false)])
        {
            if (fault == Silent) connection.Swallows = address;
            else connection.Replaces = (address, answer);
            var expected = !isNeeded ? "plays" : address is "connect/token" or "v2.2/students/" ? told : "can try again";
            Assert.Equal((address, expected), (address, SignIn(app.Stepped, isNeeded ? Long : 10)));

            (connection.Swallows, connection.Replaces) = (null, null);
            if (expected == "can try again") SyntheticPointer.Click(Problem._retryButton.Object);
            else if (isNeeded) Assert.Equal("plays", SignIn(app.Stepped, 10));
            Assert.Equal((address, "plays"), (address, Play(app.Stepped, 10)));
            Assert.False(Problem._DeadScreen.IsActive);
            app.Hub.Logout(true, false);
            app.WaitFor("Root", 10);
        }
    }

    /// <summary>A fresh machine in a network that wants a login, or gives nothing: it says so, and goes on by itself once there is a way out.</summary>
    [Theory, InlineData("login page", false), InlineData(Silent, false), InlineData("closes", true)]
    public async Task Whoever_starts_without_a_way_out_reads_that_and_plays_as_soon_as_there_is_one(string fault, bool triesAgain)
    {
        var folder = Directory.CreateTempSubdirectory("nv-start").FullName;
        var cloud = await LocalCloud.Start(new() { DataFolder = Path.Combine(folder, "services"), ContentFolder = BakedContent.Folder });
        using (var run = new SteppedRun(new() { DataFolder = folder, ContentFolder = BakedContent.Folder, Seed = 1 }))
        using (var connection = new Connection(cloud.Address) { Replaces = ("/", _faults[fault].Answer) })
        {
            if (fault == Silent) (connection.Replaces, connection.Swallows) = (null, "/");
            CloudDeployment.UseLocal(connection.Address);
            Scenes.Load("Root");
            Assert.True(run.PlayUntil(() => Scenes.FindAll<DiagnosticsVisuals>().Exists(problem => problem._DeadScreen.IsActive), 20));
            Assert.Equal(Offline, Problem._advice.Text.English);
            Assert.True(run.PlayUntil(() => Problem._choice.IsActive, 1), "it can't be tried again");

            (connection.Replaces, connection.Swallows) = (null, null);
            if (triesAgain) SyntheticPointer.Click(Problem._retryButton.Object);
            Assert.True(run.PlayUntil(() => ActivityMetaManager.Instance!.HasActivities, Long));
            run.Frame();
            Assert.False(Problem._DeadScreen.IsActive);
            Assert.Equal("plays", SignIn(run, 10));
        }
        // the next start knows the content's version, and needs nobody to tell it
        using (var run = new SteppedRun(new() { DataFolder = folder, ContentFolder = BakedContent.Folder, Seed = 1 }))
        using (var connection = new Connection(cloud.Address) { Swallows = "v1.0/metaversion" })
        {
            CloudDeployment.UseLocal(connection.Address);
            Scenes.Load("Root");
            Assert.True(run.PlayUntil(() => Scenes.FindAll<LoginAdapter>() is [{ _canvasGroupPanel.Alpha: 1 }], 2));
            Assert.Equal("plays", SignIn(run, 10));
            run.Play(80);
            Assert.False(Problem._DeadScreen.IsActive);
        }
        await cloud.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Settings_and_flags_that_come_late_still_take_effect()
    {
        using var app = new AppFixture(hasCloud: true, hasSignIn: true);
        app.AddActivity("One");
        app.AddActivity("Two");
        using var connection = new Connection(app.Cloud!.Address);
        CloudDeployment.UseLocal(connection.Address);
        Assert.True(app.Stepped.PlayUntil(() => ActivityMetaManager.Instance!.HasActivities, 10));
        var settings = 0;
        app.Hub.OnSettingsChanged += (_, _) => settings++;
        connection.Holds = "v2.2/settings";
        Assert.Equal("plays", SignIn(app.Stepped, 10));
        Release(app.Stepped, connection, () => settings == 1);

        app.Hub.Logout(true, false);
        app.WaitFor("Root", 10);
        connection.Holds = "evaluation/batch";
        Assert.Equal("plays", SignIn(app.Stepped, 10));
        var menu = NavBarManager.Instance!._settingsButton.Object;
        Assert.False(menu.IsActive);
        Release(app.Stepped, connection, () => menu.IsActive);
    }

    /// <summary>What was reached before it came stays, and what it says takes effect.</summary>
    [Fact]
    public void A_reward_game_begins_without_its_record_and_takes_it_when_it_comes()
    {
        using var student = new RewardFixture();
        using var connection = new Connection(student.Cloud.Address);
        foreach (var (key, json) in (ReadOnlySpan<(string, string)>)[("NibbitCannonData", """{"UpgradeRanks":{"CannonPower":2},"BestDistance":120.5}"""),
            ("MonkeyBusiness", """{"items":[{"itemID":"habitat-tree","xPosition":1,"zPosition":1}]}"""), ("MouseTutorial", """{"savedLevel":3}""")])
            student.Await(CloudCommunication.SetStudentDataJson(key, json).IsComplete);
        CloudDeployment.UseLocal(connection.Address);

        Begin("NibbitCannon", () => Scenes.Find<NibbitCannon>()!.GameStateFsm.ActiveStateName == "Ready");
        var cannon = Scenes.Find<NibbitCannon>()!;
        cannon.SetBestDistance(130);
        Assert.False(cannon.CanBuy(NibbitCannonUpgrade.CannonPower));
        Release(student.Stepped, connection, () => cannon.GetUpgradeLevel(NibbitCannonUpgrade.CannonPower) > 0);
        Assert.Equal((2, 130), (cannon.GetUpgradeLevel(NibbitCannonUpgrade.CannonPower), cannon.GetBestDistance()));

        Begin("JungleHabitat", () => NavBarManager.Instance!.NavbarNextButton.Enabled);
        var island = Scenes.Find<ItemSpawner>()!;
        Assert.Equal((0, false), (island.Placed.Count(), island._held._airship.Object.IsActive)); // nothing is sold before
        Release(student.Stepped, connection, () => island.Placed.Any());
        Assert.Equal((1, true), (island.Placed.Count(), island._held._airship.Object.IsActive));

        Begin("SmoothieOperator", () => Scenes.Find<SmoothieOperator>()!.mouseTutorialFsm.ActiveStateName == "Place");
        Assert.Equal(1, Scenes.Find<SmoothieOperator>()!.Level);
        Release(student.Stepped, connection, () => Scenes.Find<SmoothieOperator>()!.Level == 3);

        void Begin(string game, Func<bool> hasBegun)
        {
            connection.Holds = "studentData/";
            RewardFixture.Hub.ChangeActivity(game, 1, 0, Language.None, null);
            student.Await(() => Scenes.Active.Name == game && Scenes.Loaded.Count == 1);
            student.Await(hasBegun, 5);
        }
    }

    /// <summary>Whoever only waits is not asked whether somebody is there.</summary>
    [Theory, InlineData("omitNextActivity", 20), InlineData("assetbundles/", 110)]
    public void After_the_coins_a_quote_fills_the_time_until_a_late_activity_comes_by_itself(string address, int seconds)
    {
        using var student = new RewardFixture();
        student.Have(new() { RewardsTutorialFinished = true });
        var silence = new Silence(address);
        var screen = student.Complete(ProgressState.Correct);
        student.Await(() => screen._quotes.Contains(screen._titleText.Text));
        student.Stepped.Play(seconds);
        Assert.Null(Overlay.Top);
        silence.IsOver = true;
        student.Await(() => RewardFixture.IsInActivity);
    }

    /// <summary>Nobody has to tap anything. Whoever has gone by then is signed out, so that nobody else plays in that name.</summary>
    [Theory, InlineData("/"), InlineData("omitNextActivity"), InlineData("assetbundles/")]
    public void The_next_activity_comes_by_itself_once_it_can(string address)
    {
        using var student = new RewardFixture();
        var silence = Fail();
        student.Stepped.Play(60);
        silence.IsOver = true;
        student.Await(() => !Problem._DeadScreen.IsActive && RewardFixture.IsInActivity, 100);

        Fail();
        student.Stepped.Play(590);
        Assert.NotEqual("", TokenData.Instance.access_token);
        student.Await(() => Scenes.Find<LoginAdapter>() != null && TokenData.Instance.access_token == "");

        Silence Fail()
        {
            var silence = new Silence(address);
            PointerInput.ReportKey(Key.Space, isDown: true); // somebody is there
            PointerInput.ReportKey(Key.Space, isDown: false);
            student.Complete(ProgressState.Correct);
            student.Await(() => Problem._choice.IsActiveInScene, 200);
            return silence;
        }
    }

    /// <summary>The next activity comes without it, and it is tried again beside the play, also after the next sign-in.</summary>
    [Theory, InlineData("400 Bad Request", 10, 2), InlineData("500 Internal Server Error", 60, 16)]
    public void A_report_that_the_service_never_takes_holds_nobody_up_and_arrives_once_it_can(string refusal, int seconds, int mostTries)
    {
        using var student = new RewardFixture();
        student.Have(new() { RewardsTutorialFinished = true });
        using var connection = new Connection(student.Cloud.Address) { Replaces = ("omitNextActivity", FaultyServer.Json("", refusal)) };
        CloudDeployment.UseLocal(connection.Address);
        var tries = 0;
        Log.Written += line =>
        {
            if (line.Message.StartsWith("Attempting") && line.Message.Contains("omitNextActivity")) tries++;
        };
        Play();
        student.Stepped.Play(200);
        Assert.InRange(tries, 2, mostTries);

        RewardFixture.Hub.Logout(true, false);
        student.SignIn();
        student.Choose(Product.NVW);
        Assert.Empty(student.Cloud.Arrived(ArrivalKind.Report));
        connection.Replaces = null;
        student.Stepped.Play(1);
        Play();
        student.Await(() => Outbox.Instance.IsEmpty);
        Assert.Equal(2, student.Cloud.Arrived(ArrivalKind.Report).Count);

        void Play()
        {
            student.Complete(ProgressState.Correct);
            var hasFailed = false;
            student.Await(() =>
            {
                hasFailed |= Problem._DeadScreen.IsActive;
                return RewardFixture.Next.Enabled || RewardFixture.IsInActivity;
            }, seconds);
            Assert.Equal(connection.Replaces != null && refusal.StartsWith('5'), hasFailed);
            Assert.False(Problem._DeadScreen.IsActive);
            if (!RewardFixture.IsInActivity) SyntheticPointer.Click(RewardFixture.Next.Object);
            student.Await(() => RewardFixture.IsInActivity);
        }
    }

    /// <summary>The report is sent when it can be.</summary>
    [Fact]
    public void Whose_time_is_up_gets_the_farewell_whatever_becomes_of_the_last_report()
    {
        using var student = new RewardFixture();
        using var connection = new Connection(student.Cloud.Address) { Replaces = ("omitNextActivity", _faults["error"].Answer) };
        CloudDeployment.UseLocal(connection.Address);
        SessionTimes.Instance.StartSession(1);
        student.Complete(ProgressState.Correct);
        student.Await(() => RewardFixture.Next.Enabled);
        SyntheticPointer.Click(RewardFixture.Next.Object);
        student.Await(() => Scenes.Active.Name == "EndOfSession");
        Assert.False(Problem._DeadScreen.IsActive);
        connection.Replaces = null;
        RewardFixture.Hub.Logout(true, false);
        student.Await(() => student.Cloud.Arrived(ArrivalKind.Report).Any());
    }

    /// <summary>The answer to one who has left, or is signing in by now, comes too late; a token that is being renewed is still the child's.</summary>
    [Fact]
    public void Nothing_late_disturbs_whoever_has_signed_in()
    {
        using var student = new RewardFixture();
        using var connection = new Connection(student.Cloud.Address) { Holds = "connect/token" };
        CloudDeployment.UseLocal(connection.Address);
        TokenData.Instance.access_token += "x"; // it has expired
        CloudCommunication.GetSettings();
        student.Stepped.Play(1);
        RewardFixture.Hub.Logout(false, true);
        student.Stepped.Play(1);
        Release(student.Stepped, connection, () => !TokenData.Instance.access_token.EndsWith('x'));
        student.Await(() => Scenes.Find<ProductSelectionAdapter>() != null);

        RewardFixture.Hub.Logout(true, false);
        student.Await(() => TokenData.Instance.access_token == "" && Scenes.Find<LoginAdapter>() != null);
        connection.Holds = "sitecodes";
        connection.Replaces = ("sitecodes", FaultyServer.Json("", "404 Not Found"));
        Scenes.Find<LoginAdapter>()!.ValidateSiteCode();
        student.SignIn();
        connection.Holds = null;
        student.Stepped.Play(10);
        Assert.Equal("Mateo", SessionData.Instance.StudentName);
        Assert.NotNull(Scenes.Find<ProductSelectionAdapter>());
    }

    /// <summary>What was held goes on, and is answered while no time passes for the student.</summary>
    internal static void Release(SteppedRun run, Connection connection, Func<bool> hasTakenEffect)
    {
        connection.Holds = null;
        for (var frames = 0; !hasTakenEffect(); frames++)
        {
            Assert.True(frames < 100, "the answer takes no effect");
            run.Frame(0);
        }
    }

    /// <summary>Whoever asks for an address with this in it waits, whatever the server. Only the reward screen comes.</summary>
    sealed class Silence
    {
        public Silence(string address) => WebExchange.Obstacle.Value = url =>
            !IsOver && url.Contains(address) && !url.Contains("rewardscreen") ? () => !IsOver : null;

        public bool IsOver { get; set; }
    }

    static DiagnosticsVisuals Problem => Scenes.FindAll<DiagnosticsVisuals>().Single();

    static string SignIn(SteppedRun run, double mostSeconds)
    {
        var card = Scenes.FindAll<LoginAdapter>().Single();
        Assert.True(run.PlayUntil(() => card._canvasGroupPanel is { Alpha: 1, IsInteractable: true }, 5), "the card can't be used");
        card.SetSiteCode("SCHOOL1");
        card.SetCredentials("emma", "sun");
        card.Login();
        return Play(run, mostSeconds);
    }

    /// <summary>Chooses English as soon as that can be chosen, and tells what the child has in the end.</summary>
    static string Play(SteppedRun run, double mostSeconds)
    {
        var seen = "nothing";
        run.PlayUntil(() =>
        {
            if (Scenes.Find<ProductSelectionAdapter>() is { _wordcraftProductButton: { Object.IsActiveInScene: true } english })
                SyntheticPointer.Click(english.Object);
            seen = Scenes.Loaded is [{ Name: not "Root" }] ? "plays" : Problem is { _DeadScreen.IsActive: true, _choice.IsActive: true } ? "can try again"
                : Scenes.Find<LoginAdapter>() is { _loginErrorBox.IsActiveInScene: true } card ? card._errorMessage.Text.English : "nothing";
            return seen != "nothing";
        }, mostSeconds);
        return seen;
    }
}
