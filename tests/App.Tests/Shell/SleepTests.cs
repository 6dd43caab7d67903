using System.Text.Json.Nodes;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Engine;
using NV.Common;
using NV.Managers;
using NV.Network.Cloud.ActivityComplete;
using NV.Network.Cloud.Session;
using NV.Rewards;
using NV.Services;
using Xunit;

namespace NV.App.Tests;

/// <summary>A child shuts the laptop, and somebody opens it again.</summary>
public sealed class SleepTests : IDisposable
{
    const double Night = 14 * 3600;

    readonly RewardFixture _student = new();

    static bool IsSignedIn => TokenData.Instance.access_token != "";
    static TimeOutScreenManager Question => NavBarManager.Instance!.TimeoutScreen;

    public void Dispose() => _student.Dispose();

    /// <summary>The first tap comes with the frame in which the machine wakes.</summary>
    [Theory, InlineData("in an activity"), InlineData("in a pause"), InlineData("when asked"), InlineData("on the products")]
    public void After_a_night_nobody_is_signed_in_and_nothing_is_lost_or_anothers(string where)
    {
        _student.Stepped.Play(30);
        var child = SessionData.Instance.StudentId;
        Outbox.Instance.Change(RecordChange.To(StudentDataKey.AvatarData).Set(new NVAvatar { Hair = 7 }));
        if (where == "in a pause") NavBarManager.Instance!._pauseScreenManager.Open();
        if (where == "when asked") Question.Open();
        if (where == "on the products")
        {
            RewardFixture.Hub.Logout(false, true);
            _student.Await(() => Scenes.Find<ProductSelectionAdapter>() != null);
        }
        _student.Stepped.Play(1);
        var taps = 0;
        RewardFixture.Hub.OnInput += (_, _) => taps++;
        PointerInput.ReportButton(PointerEvent.Mouse, true, new(640, 400));
        PointerInput.ReportButton(PointerEvent.Mouse, false, new(640, 400));
        _student.Stepped.Frame(Night);
        Assert.Equal((true, 0), (RewardFixture.Hub.Departure.HasLeft, taps));
        _student.Await(() => Scenes.Find<LoginManager>() != null && !IsSignedIn);
        _student.Stepped.Play(30);
        Assert.Null(Overlay.Top);

        _student.SignIn();
        _student.Choose(Product.NVW);
        _student.Await(() => Outbox.Instance.IsEmpty);
        Assert.Equal(7, SessionDataManager.Instance!.Avatar.Hair);
        var last = _student.Cloud.Arrived(ArrivalKind.Heartbeat).First(time => time.Json.Contains("userforced"));
        Assert.Equal(child, last.Person);
        Assert.InRange((int)JsonNode.Parse(last.Json)!["SessionTime"]!, 30, 40);
    }

    [Fact]
    public void After_a_short_sleep_everything_goes_on_and_after_a_longer_one_somebody_is_asked()
    {
        var scene = Scenes.Active;
        _student.Stepped.Frame(90);
        _student.Stepped.Play(1);
        Assert.Equal((true, false, scene), (IsSignedIn, RewardFixture.Hub.IsPaused, Scenes.Active));
        ((SteppedTime)Clock.Wall).Set(TimeSpan.FromSeconds(Night)); // the clock was wrong, and nobody was away
        _student.Stepped.Play(1);
        Assert.Equal((true, false, scene), (IsSignedIn, RewardFixture.Hub.IsPaused, Scenes.Active));

        TimerManager.Instance!.TimeoutTime = 15;
        Question.Open();
        _student.Stepped.Frame();
        var leave = SyntheticPointer.PlaceOf(Question._logoutButton.Object); // where it will be
        Question.HandleResume(this, new());
        _student.Stepped.Play(1);
        PointerInput.ReportFingerDown(0, leave);
        PointerInput.ReportFingerUp(0, leave);
        PointerInput.ReportButton(PointerEvent.Mouse, true, leave);
        PointerInput.ReportButton(PointerEvent.Mouse, false, leave);
        _student.Stepped.Frame(60 + 300);
        Assert.EndsWith("in 5:00", Question._timerText.Text.English);
        _student.Stepped.Play(1);
        Assert.Equal((true, true, scene), (IsSignedIn, Question.IsOpen, Scenes.Active));
        Question.HandleResume(this, new());
        _student.Stepped.Play(1);
        Assert.Equal((true, false, scene), (IsSignedIn, RewardFixture.Hub.IsPaused, Scenes.Active));
    }

    /// <summary>The first machine had no connection in the evening, and has one in the morning.</summary>
    [Fact]
    public void What_was_done_elsewhere_in_the_evening_stays()
    {
        using var connection = new Connection(_student.Cloud.Address) { IsBroken = true };
        CloudDeployment.UseLocal(connection.Address);
        Outbox.Instance.Save(new()
        {
            Activity = ActivityPlay.Latest.Activity, Product = "NVE", ActivitySavedDataCollection = [new() { Key = "Page", Value = "4" }],
        });
        _student.Stepped.Play(20);
        Assert.False(Outbox.Instance.IsEmpty);
        connection.IsBroken = false;
        _student.Stepped.Frame(1500); // the token is still good
        _student.Await(() => Scenes.Find<LoginManager>() != null && !IsSignedIn);
        _student.Stepped.Play(30);
        Assert.Empty(_student.Cloud.Arrived(ArrivalKind.Progress));
    }

    /// <summary>The lid was closed for so short a time that the child is still signed in, and goes on, perhaps only to leave.</summary>
    [Theory, InlineData(true, false), InlineData(true, true), InlineData(false, false), InlineData(false, true)]
    public void After_a_nap_the_newest_progress_counts(bool wasElsewhere, bool leaves)
    {
        var play = ActivityPlay.Latest;
        Outbox.Instance.Save(Progress("1"));
        _student.Await(() => Outbox.Instance.IsEmpty);
        if (wasElsewhere) _student.Await(CloudCommunication.SaveActivityProgress(Progress("2")).IsComplete);
        if (leaves) _student.Stepped.Play(70); // the lid was open, but nobody touched anything
        else _student.Stepped.Frame(20);
        Outbox.Instance.Save(Progress("3"));
        if (leaves)
        {
            RewardFixture.Hub.Logout(true, false);
            _student.Await(() => Scenes.Find<LoginManager>() != null && !IsSignedIn);
            _student.Stepped.Play(5);
            _student.SignIn();
            _student.Choose(Product.NVW);
        }
        else if (wasElsewhere) _student.Await(() => ActivityPlay.Latest != play && RewardFixture.IsInActivity);
        _student.Await(() => Outbox.Instance.IsEmpty);
        Assert.Equal(wasElsewhere || leaves, ActivityPlay.Latest != play);
        Assert.Equal(wasElsewhere ? ["1", "2"] : ["1", "3"], _student.Cloud.Arrived(ArrivalKind.Progress)
            .Select(progress => (string)JsonNode.Parse(progress.Json)!["ActivitySavedDataCollection"]![0]!["Value"]!).Order());
        if (ActivityPlay.Latest != play) Assert.Equal(wasElsewhere ? "2" : "3", SessionData.Instance.ActivitySpecificData[Key]);
    }

    /// <summary>The child may end what was begun here, and the cloud keeps what comes next.</summary>
    [Fact]
    public void Whoever_was_done_elsewhere_still_gets_the_next_activity()
    {
        var play = ActivityPlay.Latest;
        _student.Cloud.Deal("mateo", "NVE", "CoolCars", 2);
        _student.Stepped.Frame(90);
        for (var answers = 0; answers < 9; answers++)
        {
            Outbox.Instance.Save(Progress($"{answers}"));
            _student.Stepped.Play(1);
        }
        Assert.Equal((play, false), (ActivityPlay.Latest, play.IsOver));
        Assert.Empty(_student.Cloud.Arrived(ArrivalKind.Progress));
        RewardFixture.Hub.Logout(false, true);
        _student.Await(() => Scenes.Find<ProductSelectionAdapter>() != null);
        _student.Choose(Product.NVW);
        Assert.Equal(("CoolCars", 2), (ActivityPlay.Latest.Activity, ActivityPlay.Latest.DataSetNum));
    }

    /// <summary>The cloud didn't take it, and the child has gone over to Spanish.</summary>
    [Fact]
    public void What_waits_in_one_product_is_sent_from_the_other()
    {
        using var line = new Connection(_student.Cloud.Address);
        CloudDeployment.UseLocal(line.Address);
        line.Replaces = ("activitySavedData", FaultyServer.Json("", "500 Internal Server Error"));
        Outbox.Instance.Save(Progress("1"));
        _student.Stepped.Play(1);
        RewardFixture.Hub.Logout(false, true);
        _student.Await(() => Scenes.Find<ProductSelectionAdapter>() != null);
        _student.Stepped.Frame(20);
        line.Replaces = null;
        _student.Choose(Product.NT);
        _student.Await(() => Outbox.Instance.IsEmpty);
        Assert.Single(_student.Cloud.Arrived(ArrivalKind.Progress));
    }

    static string Key => $"{ActivityPlay.Latest.DataSetNum}_records";

    static ActivityProgress Progress(string value) => new()
    {
        Activity = ActivityPlay.Latest.Activity, Product = "NVE", ActivitySavedDataCollection = [new() { Key = Key, Value = value }],
    };
}
