using System.Text.Json.Nodes;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.FSMActions.Gameplay;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Rewards;
using NV.Services;
using Xunit;

namespace NV.App.Tests;

public sealed class LeavingTests : IDisposable
{
    const int Earned = 70;

    /// <summary>Tenths of a second after the last answer: the activity is complete, and the student goes on to the reward.</summary>
    const int End = 2, Next = 4, Last = 8;

    readonly string _folder = Directory.CreateTempSubdirectory("nv-leaving").FullName;
    RewardFixture _student;

    public LeavingTests() => _student = new(dataFolder: _folder);

    static GlobalEventManager Hub => RewardFixture.Hub;

    public void Dispose()
    {
        _student.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// In each tenth of a second around an activity's end: one report with scores, name and coins, or none. On a busy machine, what was
    /// left stays on the screen for long.
    /// </summary>
    [Theory]
    [InlineData("goes home", false)]
    [InlineData("signs out", false)]
    [InlineData("signs out", true)]
    [InlineData("is timed out", false)]
    [InlineData("has no time left", false)]
    [InlineData("has no time left", true)]
    [InlineData("closes the window", false)]
    [InlineData("is cut off", false)]
    public void An_activity_counts_whole_or_not_at_all(string way, bool isBusy)
    {
        var reports = 0;
        for (var moment = 0; moment <= Last; moment++)
        {
            var activity = ActivityPlay.Latest.SequenceName;
            Answer();
            for (var tenth = 0; tenth < moment; tenth++)
            {
                if (tenth == Next) SyntheticPointer.Click(RewardFixture.Next.Object);
                _student.Stepped.Play(0.1);
            }
            Leave(way);
            for (var frames = isBusy ? 60 : 0; frames > 0; frames--) _student.Stepped.Run.Frame(1 / 60.0);
            ComeBack(way);

            if (moment > End) reports++;
            var arrived = _student.Cloud.Arrived(ArrivalKind.Report);
            Assert.Equal((moment, reports, reports * Earned, reports),
                (moment, arrived.Count, RewardFixture.Rewards.XP, _student.Cloud.Arrived(ArrivalKind.Tracking).Count));
            if (moment <= End) continue;
            var report = JsonNode.Parse(arrived[0].Json)!["CompletedActivityData"]!;
            Assert.Equal((activity, 1), ((string?)report["Activity"], (int)report["Scores"]![0]!["NumCorrect"]!));
        }
    }

    /// <summary>Without having touched anything. The session is over, and who it was is still known.</summary>
    [Theory, InlineData("EndOfSession"), InlineData("JungleHabitat")]
    public void Whoever_walks_away_after_the_sessions_end_is_signed_out(string scene)
    {
        var look = StudentFigure.Look;
        Hub.GoToEndOfSessionScreen(SessionEndingStatus.SessionTimeOverGracePeriod);
        _student.Await(() => Scenes.Loaded is [{ Name: "EndOfSession" }]);
        Hub.ChangeActivity(scene, 1, 0, Language.None, null);
        _student.Await(() => !Hub.Departure.HasLeft && Scenes.Loaded.Count == 1 && Scenes.Active.Name == scene);
        Assert.True(StudentFigure.Look.IsEqual(look));
        NavBarManager.Instance!.TimeoutScreen._timeoutLengthInSeconds = 1;
        _student.Await(() => TokenData.Instance.access_token == "", 100);
    }

    /// <summary>Not about the activity before it.</summary>
    [Fact]
    public void Stars_are_for_the_activity_that_has_just_been_played()
    {
        _student.Complete(ProgressState.Correct);
        _student.Await(() => RewardFixture.Next.Enabled);
        SyntheticPointer.Click(RewardFixture.Next.Object);
        _student.Await(() => RewardFixture.IsInActivity);
        var (activity, dataset) = (ActivityPlay.Latest.SequenceName, ActivityPlay.Latest.DataSetNum);
        NavBarManager.Instance!.StudentRatingManager.RateLastCompletedActivity(4);
        _student.Stepped.Play(1);
        Assert.Contains($"urn:wordcraft-activity:{activity}/dataset/{dataset}\"",
            Assert.Single(_student.Cloud.Arrived(ArrivalKind.Rating)).Json);
    }

    /// <summary>The farewell waits on the reward screen, where the sequencer's answer comes late.</summary>
    [Fact]
    public void Whose_time_is_over_gets_no_further_activity()
    {
        using var connection = new Connection(_student.Cloud.Address) { Swallows = "omitNextActivity" };
        CloudDeployment.UseLocal(connection.Address);
        _student.Complete(ProgressState.Correct);
        _student.Stepped.Play(1);
        Hub.GoToEndOfSessionScreen(SessionEndingStatus.SessionTimeOverGracePeriod);
        connection.Swallows = null;
        _student.Await(() => Outbox.Instance.IsEmpty, 120);
        _student.Await(() => RewardFixture.Next.Enabled);
        SyntheticPointer.Click(RewardFixture.Next.Object);
        _student.Await(() => Scenes.Loaded is [{ Name: "EndOfSession" }]);
    }

    /// <summary>As every activity does: the last answer, a moment for it, and the end.</summary>
    static void Answer()
    {
        Scenes.Active.Halt(); // the activity itself asks nothing
        var session = SessionData.Instance;
        session.ExpectedSkills = [new() { skillId = "Rhymes", skillType = "Percentage" }];
        session.ExpectedSkills[0].AfterDeserialize();
        TrackingManager.Instance!.SetupQuestion(ScoredQuestionType.MultipleChoice, "1", ["cat"], ["dog"], ["cat", "dog"]);
        TrackingManager.Instance.ScoreQuestion("Rhymes", correct: true);
        Answers.Instance.SetQuestionAnswered("Rhymes", true);
        var progress = ProgressManager.Instance!;
        progress.PurpleCoinChance = 0;
        progress.SetupProgress(2, false);
        for (var step = 0; step < 2; step++) progress.EnterProgress(ProgressState.Correct, true);
        var end = new StateMachine("End")
        {
            States = [new("Wait") { new Delay(End / 10f), Flow.Then("End") }, new("End") { new ActivityComplete() }],
        };
        Scenes.Active.Add(new SceneObject("end") { end });
    }

    void Leave(string way)
    {
        switch (way)
        {
            case "goes home": Hub.Logout(false, true); break;
            case "signs out": Hub.Logout(true, false); break;
            case "is timed out":
                NavBarManager.Instance!.TimeoutScreen._timeoutLengthInSeconds = 0.05f;
                TimerManager.Instance!.ForcePauseTimeout();
                _student.Await(() => TokenData.Instance.access_token == "");
                break;
            case "has no time left": Hub.GoToEndOfSessionScreen(SessionEndingStatus.SessionTimeOverGracePeriod); break;
            case "closes the window": Hub.Ending.Close(); break;
        }
    }

    void ComeBack(string way)
    {
        if (way is "closes the window" or "is cut off")
        {
            _student.Dispose();
            _student = new(dataFolder: _folder);
        }
        else
        {
            if (way == "has no time left")
            {
                _student.Await(() => Scenes.Active.Name == "EndOfSession" || (!Hub.RewardSceneNameCheck() && RewardFixture.Next.Enabled));
                if (!Hub.RewardSceneNameCheck()) SyntheticPointer.Click(RewardFixture.Next.Object); // there is time for the reward
                _student.Await(() => Scenes.Active.Name == "EndOfSession" && Scenes.Loaded.Count == 1);
                Hub.Logout(true, false);
            }
            _student.Await(() => Scenes.Active.Name == "Root" && Scenes.Loaded.Count == 1);
            if (way == "goes home") _student.Await(() => Scenes.Find<ProductSelectionAdapter>() != null);
            else _student.SignIn();
            _student.Choose(Product.NVW);
        }
        _student.Await(() => Outbox.Instance.IsEmpty);
    }
}
