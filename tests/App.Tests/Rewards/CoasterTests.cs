using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Rewards.Coaster;
using Xunit;

namespace NV.App.Tests;

/// <summary>The roller coaster, with a student of the sample school.</summary>
public sealed class CoasterTests : IDisposable
{
    readonly RewardFixture _play = new();

    static TrackManager Game => Scenes.Find<TrackManager>()!;
    static CoasterCart Cart => Game._cart;

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Pieces_are_paid_once_and_what_they_replace_is_sold()
    {
        Begin(new() { BoosterBits = 400, XP = 900, NibbitCoasterData = "3,0,7,1,2|2|1" });
        Assert.Equal([3, 0, 7, 1, 2], Game.TrackIds);
        Assert.Equal((2, 1, 400), (Cart.NibbitId, Cart.CartId, RewardFixture.Rewards.BoosterBits)); // a start refunds nothing

        Place("6", 1); // 220 on a place that was free
        Assert.Equal(180, RewardFixture.Rewards.BoosterBits);
        Place("3", 0); // lies there already
        Place("10", 0); // 900
        Assert.Equal(180, RewardFixture.Rewards.BoosterBits);
        Place("4", 1); // 150, and 165 for the one from before
        Place("1", 2); // 60, and 225 for one that was bought before purchases were listed
        Assert.Equal(360, RewardFixture.Rewards.BoosterBits);
        _play.Await(() => Outbox.Instance.IsEmpty);
        var record = Stored();
        Assert.Equal((360, 900, "3,4,1,1,2|2|1"), (record.BoosterBits, record.XP, record.NibbitCoasterData));
        Assert.Equal([("coaster-2", 4), ("coaster-3", 1)], record.BoughtItems!.Select(item => (item.Kind, item.Id)));
    }

    [Fact]
    public void Whoever_taps_a_piece_that_is_too_dear_hears_why_nothing_happens()
    {
        Begin(new() { BoosterBits = 100 });
        var heard = new List<AudioClip?>();
        AudioManager.Instance!.ClipPlayed += (_, args) => heard.Add(args.ClipToPlay);
        var pieces = Game.ShopMenu._itemShopScrollHelper.Items.Keys;
        Tap(pieces.First(piece => piece.IsOn));
        Assert.Empty(heard);
        Tap(pieces.First(piece => !piece.IsOn));
        Assert.Equal([Game.ShopMenu._tooDearSpanish], heard); // in the student's own language

        void Tap(Clickable piece)
        {
            SyntheticPointer.Click(SyntheticPointer.PlaceOf(piece.Object));
            _play.Stepped.Play(0.2);
        }
    }

    [Fact]
    public void A_piece_is_bought_where_it_is_dropped_but_not_where_the_system_takes_the_finger_away()
    {
        Begin(new() { BoosterBits = 100 });
        var piece = SyntheticPointer.PlaceOf(Game.ShopMenu._itemShopScrollHelper.Items.Keys.First().Object);
        var place = SyntheticPointer.PlaceOf(Game._places[1].Object);
        foreach (var end in (Action[])[() => PointerInput.ReportFingerLost(0), LetGoBehindAPause,
            () => PointerInput.ReportFingerUp(0, place)])
        {
            Assert.Equal(100, RewardFixture.Rewards.BoosterBits);
            PointerInput.ReportFingerDown(0, piece);
            PointerInput.ReportFingerMove(0, place);
            end();
            _play.Stepped.Play(0.5);
            Assert.False(Game._held.Object.IsActive);
        }
        Assert.Equal(40, RewardFixture.Rewards.BoosterBits);

        void LetGoBehindAPause()
        {
            var pause = NavBarManager.Instance!._pauseScreenManager;
            _play.Stepped.Frame();
            pause.Open();
            _play.Stepped.Play(1);
            PointerInput.ReportFingerUp(0, place);
            _play.Stepped.Play(0.5);
            pause.Close();
            _play.Await(() => !pause.IsOpen);
        }
    }

    [Fact]
    public void What_could_not_be_paid_is_not_kept()
    {
        Begin(new() { BoosterBits = 400, NibbitCoasterData = "3,0,0,0,0|0|0" });
        // Another machine has spent them.
        _play.Await(CloudCommunication.SetStudentDataJson(nameof(StudentDataKey.StudentData),
            """{"BoosterBits":10,"NibbitCoasterData":"3,0,0,0,0|0|0"}""").IsComplete);
        Place("6", 1);
        _play.Await(() => Outbox.Instance.IsEmpty);
        Cart.SetNibbit(4);
        Game.SaveDataChanges();
        _play.Await(() => Outbox.Instance.IsEmpty);
        Assert.Equal((10, "3,0,0,0,0|4|0"), (Stored().BoosterBits, Stored().NibbitCoasterData));
        Assert.Equal([3, 0, 0, 0, 0], Game.TrackIds);
    }

    [Fact]
    public void Nothing_is_for_sale_while_the_record_cannot_be_read()
    {
        _play.Await(CloudCommunication.SetStudentDataJson(nameof(StudentDataKey.StudentData), """{"BoosterBits":"many"}""").IsComplete);
        RewardFixture.Rewards.UpdateSerializedData(new() { BoosterBits = 400 }, downloaded: false);
        Open();
        Assert.DoesNotContain(Game.ShopMenu._itemShopScrollHelper.Items.Keys, static piece => piece.IsOn);
    }

    [Theory]
    [InlineData(null, "0,0,0,0,0", 0, 0)]
    [InlineData("1,2,3|4|3", "0,0,0,0,0", 4, 3)]
    [InlineData("1,2,x,3,4,5|0|0", "1,2,3,4,5", 0, 0)]
    [InlineData("1,2,3,4,5|1", "0,0,0,0,0", 0, 0)]
    [InlineData("99,2,3,4,5|77|-1", "99,2,3,4,5", 77, -1)] // of a later version
    public void Any_stored_layout_can_be_ridden_and_stays(string? layout, string tracks, int rider, int cart)
    {
        Begin(new() { BoosterBits = 400, NibbitCoasterData = layout });
        Assert.Equal((tracks, rider, cart), (string.Join(',', Game.TrackIds), Cart.NibbitId, Cart.CartId));
        Ride();
        _play.Await(() => Outbox.Instance.IsEmpty);
        Assert.Equal((400, layout), (Stored().BoosterBits, Stored().NibbitCoasterData is { Length: > 0 } text ? text : null));
    }

    [Fact]
    public void A_cart_that_waits_goes_on_as_fast_as_before()
    {
        Begin(new() { NibbitCoasterData = "3,9,6,10,8|0|0" });
        SyntheticPointer.Click(Game._go);
        _play.Await(() => Cart.MaxSpeed == 0);
        var place = Cart.Object.Position;
        _play.Stepped.Play(1);
        Assert.Equal((place, 0), (Cart.Object.Position, Cart.WindParticleSystem.Rate));
        _play.Stepped.Play(0.4);
        Assert.InRange(Cart.MaxSpeed, 5, 14);
        _play.Await(() => Cart.MaxSpeed > 34);
        Assert.Equal((Cart.MaxSpeed - 10) / 3, Cart.WindParticleSystem.Rate, 0.5f);
    }

    void Begin(RewardsDataSerializable record)
    {
        _play.Have(record);
        Open();
    }

    void Open()
    {
        RewardFixture.Hub.ChangeActivity("CoasterBuilder", 0, 0, Language.None, null);
        _play.Await(() => Scenes.Find<TrackManager>() != null && Scenes.Loaded.Count == 1);
        _play.Stepped.Play(0.5);
    }

    void Place(string piece, int place)
    {
        Game.ItemClicked(this, new() { Value = Game.ShopMenu.GetItem(piece)! });
        SyntheticPointer.Click(Game._places[place].Object.Parent!);
        _play.Stepped.Play(0.5);
    }

    /// <summary>Rides to the end, and back to where the ride is built.</summary>
    void Ride()
    {
        SyntheticPointer.Click(Game._go);
        _play.Stepped.Play(0.5);
        Assert.False(Game._go.IsActiveInScene);
        _play.Await(() => Game._go.IsActiveInScene, 70);
    }

    RewardsDataSerializable Stored()
    {
        var request = CloudCommunication.GetStudentDataValue<RewardsDataSerializable>(nameof(StudentDataKey.StudentData));
        _play.Await(request.IsComplete);
        return request.Result!;
    }
}
