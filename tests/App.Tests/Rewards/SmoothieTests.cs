using System.Numerics;
using NV.Cloud;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Rewards.Smoothie;
using Xunit;

namespace NV.App.Tests;

/// <summary>The game with the catapult, with a student of the sample school.</summary>
public sealed class SmoothieTests : IDisposable
{
    const string Record = nameof(StudentDataKey.MouseTutorial);

    readonly RewardFixture _play = new();

    static SmoothieOperator Game => Scenes.Find<SmoothieOperator>()!;
    static ConveyorBelt Belt => Game._conveyorBelt;
    static Catapult Catapult => Game._catapult;

    public void Dispose() => _play.Dispose();

    [Fact]
    public void A_game_begins_at_the_level_that_was_reached_and_keeps_the_next_one()
    {
        Begin("""{"savedLevel":3,"other":1}""", isDragged: true);
        Assert.Equal((3, 3), (Game.Level, Belt.CurrentLevel));
        Assert.Equal(3.02f, Belt.Speed, 0.001f);
        Assert.Equal((false, true, 0.6f), (Game.standingMonkey.IsActive, Game.runningMonkey.IsActive,
            MathF.Round(Game.monkeyFsm.Get<float>("moveSpeed"), 3)));
        Assert.True(Catapult.enableTrajectoryPath);

        for (var hits = 0; hits < 6; hits++) Game.FruitHit();
        Assert.Equal(3, Game.Level);
        Game.FruitHit();
        Assert.Equal((4, 0, false), (Game.Level, Game.Progress, Catapult.enableTrajectoryPath));

        for (var time = 0; time < 100 && Game.mouseTutorialFsm.ActiveStateName != "Cheer"; time += 5)
        {
            _play.Stepped.Play(5);
            TimerManager.Instance!.RestartTimeoutTimer(false); // somebody is there
        }
        _play.Await(() => Outbox.Instance.IsEmpty);
        Assert.Equal("""{"savedLevel":4,"other":1}""", Stored());
        SyntheticPointer.Click(RewardFixture.Next.Object);
        _play.Await(() => Scenes.Active.Name == "RewardScreen");
    }

    /// <summary>What somebody may still make sense of stays as it is, and no level is worse than the first.</summary>
    [Theory]
    [InlineData("""{"savedLevel":[7]}""", """{"savedLevel":[7]}""", 1)]
    [InlineData("[5]", "[5]", 1)]
    [InlineData("", """{"savedLevel":2}""", 1)]
    [InlineData("""{"savedLevel":-7}""", """{"savedLevel":2}""", 1)]
    [InlineData("""{"savedLevel":99}""", """{"savedLevel":1}""", 10)]
    [InlineData("""{"savedLevel":10}""", """{"savedLevel":2}""", 10, 2)] // after the last one it begins anew
    public void A_record_that_cannot_be_read_is_not_written_over(string stored, string after, int level, int glasses = 1)
    {
        Begin(stored);
        Assert.Equal(level, Game.Level);
        for (; glasses > 0; glasses--) Game.ChangeLevel();
        Game.EndGame();
        _play.Stepped.Play(3);
        Assert.Equal(after, Stored());
    }

    [Theory, InlineData(30), InlineData(60), InlineData(120)]
    public void Fruit_flies_along_its_dots_at_any_frame_rate(int frames)
    {
        Begin("");
        Catapult.InTutorialMode = false;
        Catapult.SelectProjectile(FruitProjectile.FruitType.Lime);
        PlayAt(frames, 0.6);
        Catapult.Aim(-12.4f);
        PlayAt(frames, 0.2);
        var dots = Catapult.ProjectileManager.GetTrajectoryPath(FruitProjectile.FruitType.Lime).Select(dot => dot.Position).ToList();
        Assert.True(dots[^1].X > dots[0].X + 3);
        Catapult.AnimateCatapultLaunch();
        while (Catapult.launchedFruit.Live == null) PlayAt(frames, 1.0 / frames);

        var left = dots.Count;
        while (Catapult.launchedFruit.Live is { } fruit)
        {
            var place = fruit.Object.Position;
            var way = dots.Zip(dots.Skip(1)).FirstOrDefault(way => way.First.X <= place.X && place.X < way.Second.X);
            if (way != default)
            {
                var part = (place.X - way.First.X) / (way.Second.X - way.First.X);
                var above = place.Y - (way.First.Y + part * (way.Second.Y - way.First.Y));
                Assert.InRange(above, -0.01f, 0.03f); // the way is bent between them
                left--;
            }
            PlayAt(frames, 1.0 / frames);
        }
        Assert.True(left < dots.Count / 2);
        Assert.Equal(0.15f, Game.Progress); // they end in the bowl
    }

    [Fact]
    public void Beside_a_hand_that_lies_there_a_tap_throws_nothing_and_a_finger_that_pulls_does()
    {
        Begin("");
        Catapult.InTutorialMode = false;
        Catapult.SelectProjectile(FruitProjectile.FruitType.Lime);
        _play.Stepped.Play(1);
        PointerInput.ReportFingerDown(0, new(1100, 500));
        _play.Stepped.Play(1);
        foreach (var way in new[] { 0, 200 })
        {
            PointerInput.ReportFingerDown(1, new(600, 500));
            _play.Stepped.Play(0.1);
            PointerInput.ReportFingerMove(1, new(600, 500 - way));
            PointerInput.ReportFingerUp(1, new(600, 500 - way));
            _play.Stepped.Play(0.1);
            Assert.Equal(way == 0, Catapult.CatapultLoaded);
        }
        PointerInput.ReportFingerUp(0, new(1100, 500));
    }

    [Fact]
    public void The_belt_brings_what_the_level_allows_and_is_never_stuck()
    {
        Begin("");
        var options = Belt._fruitOptions;
        for (var level = 1; level <= 5; level++)
            Assert.Equal(options.Where(option => option.minAllowedLevel <= level).ToHashSet(),
                Enumerable.Range(0, 2000).Select(_ => ConveyorBelt.Pick(options, level)!).ToHashSet());
        Assert.Equal(options[0], ConveyorBelt.Pick(options, 0)); // which allows none
        Assert.Null(ConveyorBelt.Pick([], 1));

        _play.Stepped.Play(30);
        Assert.Equal([0, 1, 2, 3, 4, 5, 6], Belt.Fruit.Select(icon => icon.posIndex));
        Assert.All(Belt.Fruit, icon => Assert.True(icon.positioned));
        var third = Belt.Fruit[3];
        var place = Belt.Fruit[2].Object.Position;
        Belt.RemoveFruit(Belt.Fruit[2]);
        _play.Stepped.Play(1);
        Assert.Equal(place, third.Get<Dragable>()!.StartPosition);
        Assert.Equal(place.X, third.Object.Position.X, 0.05f);

        TimeManager.Instance!.AddTime(5);
        Assert.InRange(TimeManager.Instance.Left, 60, 90);
        Belt.EndGame();
        Assert.Empty(Belt.Fruit);
    }

    /// <param name="isDragged">The catapult is let go half-way to its place.</param>
    void Begin(string record, bool isDragged = false)
    {
        if (record != "") _play.Await(CloudCommunication.SetStudentDataJson(Record, record).IsComplete);
        RewardFixture.Hub.ChangeActivity("SmoothieOperator", 0, 0, Language.None, null);
        _play.Await(() => Scenes.Find<SmoothieOperator>() != null && Scenes.Loaded.Count == 1);
        _play.Await(() => Game.mouseTutorialFsm.ActiveStateName == "Place");
        var handle = Scenes.Find<CatapultDrag>()!._handle.Object;
        if (!isDragged) SyntheticPointer.Click(handle);
        for (var drag = SyntheticPointer.Drag(new([handle.Position, handle.Position - Vector3.UnitX]), 10); isDragged && drag.MoveNext();)
            _play.Stepped.Frame();
        _play.Stepped.Play(1);
    }

    string Stored()
    {
        var request = CloudCommunication.GetStudentDataValue<string>(Record);
        _play.Await(request.IsComplete);
        return request.Result ?? "";
    }

    void PlayAt(int frames, double seconds)
    {
        for (var left = (int)Math.Round(seconds * frames); left > 0; left--) _play.Stepped.Run.Frame(1.0 / frames);
    }
}
