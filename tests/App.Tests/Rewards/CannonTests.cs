using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Rewards.Cannon;
using Xunit;

namespace NV.App.Tests;

/// <summary>The game with the cannon, with a student of the sample school.</summary>
public sealed class CannonTests : IDisposable
{
    const string Record = nameof(StudentDataKey.NibbitCannonData);

    readonly RewardFixture _play = new();

    static NibbitCannon Game => Scenes.Find<NibbitCannon>()!;
    static CannonFlight Flight => Scenes.Find<CannonFlight>()!;
    /// <summary>In the language of the student's home.</summary>
    static string SaidToWhoWaits => AudioManager.Instance!.TimeoutAudio![^1].Name;
    static CannonBarrel Barrel => Scenes.Find<CannonBarrel>()!;

    public void Dispose() => _play.Dispose();

    [Fact]
    public void A_record_flight_is_kept_and_bits_buy_a_better_cannon()
    {
        _play.Have(new() { BoosterBits = 190, XP = 190, BoughtItems = [new() { Kind = "BoosterArrowsInAir", Id = 2, Price = 60 }] });
        Begin("""{"UpgradeRanks":{"CannonPower":1,"BalloonsInAir":4},"BestDistance":20.5,"other":1}""");
        Assert.Equal([1, 0, 0, 4, 2], Enum.GetValues<NibbitCannonUpgrade>().Select(Game.GetUpgradeLevel));
        Assert.Equal(20.5f, Game.GetBestDistance());
        Fly(60);
        var distance = Flight.Distance;
        Assert.True(distance > 20.5f);
        Assert.Equal(distance, Game.GetBestDistance());

        SyntheticPointer.Click(Find("Upgrades"));
        _play.Await(() => Game.GameStateFsm.ActiveStateName == "Improve");
        Assert.StartsWith("vuela-otra-vez", SaidToWhoWaits);
        foreach (var winch in (string[])["A stronger cannon", "More balloons in the air", "Stronger pops", "Stronger pops"])
        {
            for (var taps = 0; taps < 3; taps++) SyntheticPointer.Click(Find(winch).Child("Winch")!); // 60, too much, 30, 60
            _play.Stepped.Play(1);
        }
        Assert.Equal(40, RewardFixture.Rewards.BoosterBits);
        var said = new List<string?>();
        AudioManager.Instance!.AudioQueued += (_, queued) => said.AddRange(queued.AudioToPlay.Select(clip => clip?.Name));
        SyntheticPointer.Click(Find("A stronger cannon").Child("Winch")!);
        _play.Stepped.Play(1);
        Assert.StartsWith("para-eso-necesitas-más-gemas", Assert.Single(said)); // which every child hears
        _play.Await(() => Outbox.Instance.IsEmpty);
        var stored = JsonRecord.Read<NibbitCannonDataSerializable>(Stored());
        Assert.Equal((2, 2, 4, distance), (stored.UpgradeRanks.CannonPower, stored.UpgradeRanks.BalloonPopPower,
            stored.UpgradeRanks.BalloonsInAir, stored.BestDistance));
        Assert.Contains("\"other\":1", Stored());

        SyntheticPointer.Click(Find("Again"));
        _play.Await(() => Game.GameStateFsm.ActiveStateName == "Ready");
        Assert.StartsWith("mantén-pulsado", SaidToWhoWaits);
        SyntheticPointer.Click(RewardFixture.Next.Object);
        _play.Await(() => Scenes.Active.Name == "RewardScreen");
    }

    [Fact]
    public void A_rank_for_which_another_machine_has_spent_the_bits_is_taken_back()
    {
        _play.Have(new() { BoosterBits = 100 });
        Begin("");
        _play.Await(CloudCommunication.SetStudentDataValue(nameof(StudentDataKey.StudentData),
            new RewardsDataSerializable { BoosterBits = 40 }).IsComplete);
        Assert.True(Game.Buy(NibbitCannonUpgrade.CannonPower) && Game.Buy(NibbitCannonUpgrade.CannonPower)); // 30 and 60
        _play.Await(() => Outbox.Instance.IsEmpty);
        _play.Stepped.Play(1);
        Assert.Equal((1, 10), (Game.GetUpgradeLevel(NibbitCannonUpgrade.CannonPower), RewardFixture.Rewards.BoosterBits));
    }

    /// <summary>What somebody may still make sense of stays as it is, and nothing is sold that couldn't be kept.</summary>
    [Theory]
    [InlineData("""{"BestDistance":[7]}""")]
    [InlineData("[5]")]
    public void A_record_that_cannot_be_read_is_not_written_over(string stored)
    {
        _play.Have(new() { BoosterBits = 100, XP = 100 });
        Begin(stored);
        Assert.Equal(100, Game.GetBestDistance());
        Game.SetBestDistance(5000);
        Fly(60);
        Assert.False(Game.Buy(NibbitCannonUpgrade.CannonPower));
        _play.Stepped.Play(2);
        Assert.Equal((stored, 100), (Stored(), RewardFixture.Rewards.BoosterBits));
    }

    [Fact]
    public void Beside_a_hand_that_lies_there_a_tap_shoots_nothing_and_a_finger_that_holds_does()
    {
        Begin("");
        PointerInput.ReportFingerDown(0, new(900, 200));
        _play.Stepped.Play(1.2);
        Assert.True(Hold(0.1).CanShoot);
        Assert.False(Hold(0.8).CanShoot);
        PointerInput.ReportFingerUp(0, new(900, 200));

        CannonBarrel Hold(double seconds)
        {
            PointerInput.ReportFingerDown(1, new(300, 400));
            _play.Stepped.Play(seconds);
            PointerInput.ReportFingerUp(1, new(300, 400));
            _play.Stepped.Frame();
            return Barrel;
        }
    }

    [Fact]
    public void A_flight_ends_at_the_same_place_at_any_frame_rate()
    {
        Begin("");
        var ends = new HashSet<float>();
        foreach (var frames in (int[])[30, 60, 120])
        {
            Flight.Prepare(seed: 7);
            Barrel.Load();
            Fly(frames);
            ends.Add(Flight.Distance);
        }
        Assert.True(Assert.Single(ends) > 50);
    }

    [Fact]
    public void The_fields_pass_without_a_line_where_they_meet()
    {
        Begin("");
        var next = Scenes.Find<NibbitCannon_Scroller>()!.scrollerMat.Children[1];
        using var painter = new Painter();
        Barrel.Fire(1);
        for (var seen = 0; seen < 60;)
        {
            _play.Stepped.Frame();
            painter.Draw();
            Assert.True(Flight.IsFlying);
            var edge = (int)Camera.Main!.WorldToScreen(new(next.Position.X + next.Get<Sprite>()!.Extent.Left, 0, 0)).X;
            if (edge < 4 || edge > Screen.Width - 4) continue;
            seen++;
            var ground = Enumerable.Range(edge - 3, 7).Select(x => (int)painter.Bitmap.GetPixel(x, Screen.Height - 2).Blue).ToList();
            Assert.InRange(ground.Max() - ground.Min(), 0, 4);
        }
    }

    static SceneObject Find(string name) => Scenes.Active.Roots.Select(root => root.Name == name ? root : root.FindBelow(name))
        .First(found => found != null)!;

    void Fly(int frames)
    {
        Barrel.Fire(1);
        for (var time = 0; Flight.IsFlying; time++)
        {
            Assert.True(time < 60);
            PlayAt(frames, 1);
        }
    }

    void Begin(string record)
    {
        if (record != "") _play.Await(CloudCommunication.SetStudentDataJson(Record, record).IsComplete);
        RewardFixture.Hub.ChangeActivity("NibbitCannon", 1, 0, Language.None, null);
        _play.Await(() => Scenes.Find<NibbitCannon>() != null && Scenes.Loaded.Count == 1);
        _play.Await(() => Game.GameStateFsm.ActiveStateName == "Ready");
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
