using NV.Activities.JungleHabitat;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

public sealed class HabitatTests : IDisposable
{
    readonly RewardFixture _play = new();

    static ItemSpawner Island => Scenes.Find<ItemSpawner>()!;
    static HeldItem Held => Island._held;
    static IEnumerable<string> Placed => Island.Placed.Select(item => $"{item._id} {item.ToItem().xPosition},{item.ToItem().zPosition}").Order();

    public void Dispose() => _play.Dispose();

    [Fact]
    public void A_thing_is_bought_moved_and_sold_and_the_island_and_the_bits_always_agree()
    {
        _play.Have(new() { BoosterBits = 300, XP = 1300 });
        Visit();
        Buy("habitat-whale", isTooDear: true);
        Buy("habitat-treehouse");
        Assert.Equal(300, RewardFixture.Rewards.BoosterBits);
        Click(Held._right);
        Click(Held._done);
        Assert.Null(Held.Item);
        Assert.Equal((150, 1), (RewardFixture.Rewards.BoosterBits, Island.Placed.Count()));

        Buy("habitat-slide", isTooDear: true);
        Buy("habitat-tree");
        Click(Held._giveBack);
        Assert.Equal((150, 1), (RewardFixture.Rewards.BoosterBits, Island.Placed.Count()));

        Visit();
        var house = Assert.Single(Island.Placed);
        Assert.Equal(1, house.RotationNumber);
        Click(house.Handle);
        var place = house.ToItem();
        Drag(house, 5, 2);
        Assert.True(place.IsSame(house.ToItem())); // not on water
        Drag(house, 0, 6);
        Visit(); // without the check: what has been paid for is moved all the same
        Assert.Equal(["habitat-treehouse 0,6"], Placed);

        Click(Island.Placed.Single().Handle);
        Click(Held._sell);
        Assert.Equal((300, 1300), (RewardFixture.Rewards.BoosterBits, RewardFixture.Rewards.XP));
        Visit();
        Assert.Empty(Island.Placed);
    }

    [Fact]
    public void What_is_not_known_stays_stored_and_what_does_not_fit_is_paid_back()
    {
        _play.Have(new() { BoosterBits = 40 });
        Item tree = At("habitat-tree", 1, 1), unknown = At("habitat-dragon", 3, 3), below = At("habitat-treehouse", 0, 0),
            outside = At("habitat-bush", 9, 1);
        Store(new JungleHabitatDataSerializable { items = [tree, unknown, below, outside] });
        Visit();
        Assert.Equal(["habitat-tree 1,1"], Placed);
        Assert.Equal(40 + 150 + 20, RewardFixture.Rewards.BoosterBits);
        _play.Await(() => Outbox.Instance.IsEmpty);
        Assert.Equal(["habitat-tree", "habitat-dragon"], Stored().Select(item => item.itemID));

        Store("an island that nobody can read");
        var heard = new List<string>();
        AudioManager.Instance!.ClipPlayed += (_, args) => heard.Add(args.ClipToPlay!.Name);
        Visit();
        Assert.False(Held._airship.Object.IsActive);
        Assert.StartsWith("esta-es-tu-isla", Assert.Single(heard)); // and nothing of a pelican that sells things
        Assert.DoesNotContain("pel", heard[0]);
    }

    [Fact]
    public void The_monkey_walks_around_the_water_and_nowhere_while_a_thing_is_held()
    {
        Visit();
        var monkey = Scenes.Find<Monkey>()!;
        ClickTile(7, 0);
        _play.Stepped.Play(6);
        Assert.Equal((7, 0), (monkey.Tile.Column, monkey.Tile.Row));
        ClickTile(5, 2);
        monkey.SetMonkeyActive(false);
        ClickTile(0, 0);
        _play.Stepped.Play(1);
        Assert.Equal((7, 0), (monkey.Tile.Column, monkey.Tile.Row));
    }

    /// <summary>In the corner, a house on top of it leaves no way out.</summary>
    [Fact]
    public void The_monkey_begins_beside_what_stood_there_already()
    {
        Store(new JungleHabitatDataSerializable { items = [At("habitat-treehouse", 3, 4), At("habitat-tree", 5, 5)] });
        Visit();
        var monkey = Scenes.Find<Monkey>()!;
        Assert.True(monkey.Tile.CanBeWalkedOn);
        Assert.Equal(Island._grid.PlaceOf(monkey.Tile.Column, monkey.Tile.Row), monkey.Object.LocalPosition);
    }

    [Fact]
    public void The_monkey_gets_out_of_the_way_of_whatever_is_put_there()
    {
        _play.Have(new() { BoosterBits = 300 });
        Visit();
        var monkey = Scenes.Find<Monkey>()!;
        foreach (var (column, row) in ((int, int)[])[(0, 0), (4, 6)])
        {
            ClickTile(column, row);
            _play.Stepped.Play(column == 0 ? 6 : 0.5); // the second time it is still on its way
            Buy("habitat-treehouse");
            Held.Item!.MoveTo(new(column == 0 ? 0 : monkey.Tile.Column, column == 0 ? 0 : monkey.Tile.Row));
            Click(Held._done);
            Assert.Null(Held.Item);
            _play.Stepped.Play(6);
            Assert.True(monkey.Tile.IsValid);
            Assert.Equal(Island._grid.PlaceOf(monkey.Tile.Column, monkey.Tile.Row), monkey.Object.LocalPosition);
        }
    }

    [Fact]
    public void What_another_machine_has_spent_the_bits_for_leaves_the_island()
    {
        _play.Have(new() { BoosterBits = 200, TimeForRewards = true });
        Visit();
        Buy("habitat-treehouse");
        _play.Await(CloudCommunication.SetStudentDataValue(nameof(StudentDataKey.StudentData),
            new RewardsDataSerializable { BoosterBits = 10, TimeForRewards = true }).IsComplete);
        Click(Held._done);
        _play.Await(() => Outbox.Instance.IsEmpty);
        _play.Stepped.Play(1);
        Assert.Equal((0, 10, true), (Island.Placed.Count(), RewardFixture.Rewards.BoosterBits, RewardFixture.Rewards.EarnedRewardsVisit));
        Assert.Null(Island._held.Item.Live);
        Visit();
        Assert.Empty(Island.Placed);
    }

    /// <summary>The button that pays may come below its finger, or a second one brings it there.</summary>
    [Theory, InlineData(0), InlineData(-80)]
    public void Who_taps_on_and_on_in_the_shop_has_bought_nothing_yet_and_hears_once_what_is_too_dear(float apart)
    {
        _play.Have(new() { BoosterBits = 800 });
        Visit();
        var said = new List<string?>();
        AudioManager.Instance!.AudioQueued += (_, queued) => said.AddRange(queued.AudioToPlay.Select(clip => clip?.Name));
        Click(Held._airship);
        foreach (var kind in Island.shop._tabShopScrollHelper.Items.Keys.ToList())
        {
            Click(kind);
            var wares = Island.shop._itemShopScrollHelper;
            foreach (var ware in wares.Items.Keys.Where(ware => ware.Object.IsActiveInScene).Take(wares.MaxVisableItems).ToList())
            {
                said.Clear();
                TapOn(SyntheticPointer.PlaceOf(ware.Object));
                Assert.Equal((800, ware.Enabled), (RewardFixture.Rewards.BoosterBits, Held.Item.Live != null));
                if (!ware.Enabled) Assert.InRange(said.Count(static clip => clip!.StartsWith("para-eso", StringComparison.Ordinal)), 1, 2);
                if (Held.Item.Live == null) continue;
                Click(Held._giveBack);
                Click(Held._airship);
            }
        }

        void TapOn(System.Numerics.Vector2 place)
        {
            for (var taps = 0; taps < 9; taps++) Tap(place + new System.Numerics.Vector2(0, taps % 2 * apart));
            _play.Stepped.Play(0.5);
        }
    }

    [Fact]
    public void Who_drums_on_a_thing_with_two_hands_keeps_it()
    {
        Store(new JungleHabitatDataSerializable { items = [At("habitat-slide", 3, 3)] });
        Visit();
        var place = SyntheticPointer.PlaceOf(Island.Placed.Single().Handle.Object);
        for (var taps = 0; taps < 12; taps++) Tap(place - taps % 2 * new System.Numerics.Vector2(40, 100));
        Assert.Single(Island.Placed);
    }

    [Fact]
    public void Who_turns_a_thing_quickly_can_put_it_there_as_quickly_and_a_grey_check_moves_nothing()
    {
        Store(new JungleHabitatDataSerializable { items = [At("habitat-slide", 1, 1), At("habitat-tree", 3, 3)] });
        Visit();
        var slide = Island.Placed.First();
        Click(slide.Handle);
        ClickTile(3, 3);
        TapOn(Held._done);
        Assert.Equal((3f, 3f), (slide.ToItem().xPosition, slide.ToItem().zPosition));
        ClickTile(1, 5);
        Click(Held._done);
        Assert.Null(Held.Item);
        foreach (var thing in (Clickable[])[slide.Handle, Held._right, Held._right, Held._done]) TapOn(thing);
        Assert.Null(Held.Item);
        Assert.Equal(2, slide.RotationNumber);
        TapOn(slide.Handle);
        _play.Stepped.Play(0.2);
        Tap(SyntheticPointer.PlaceOf(Island._grid._things.ToWorld(Island._grid.PlaceOf(3, 5))));
        TapOn(Held._done);
        Assert.Null(Held.Item);
        Assert.Equal((3f, 5f), (slide.ToItem().xPosition, slide.ToItem().zPosition));

        void TapOn(Clickable thing) => Tap(SyntheticPointer.PlaceOf(thing.Object));
    }

    void Tap(System.Numerics.Vector2 place)
    {
        PointerInput.ReportFingerDown(0, place);
        _play.Stepped.Play(0.1);
        PointerInput.ReportFingerUp(0, place);
        _play.Stepped.Play(0.1);
    }

    static Item At(string id, int column, int row) => new() { itemID = id, xPosition = column, zPosition = row };

    void Store(object layout) => _play.Await(CloudCommunication.SetStudentDataValue(nameof(StudentDataKey.MonkeyBusiness),
        layout).IsComplete);

    Item[] Stored()
    {
        var stored = CloudCommunication.GetStudentDataValue<JungleHabitatDataSerializable>(nameof(StudentDataKey.MonkeyBusiness));
        _play.Await(stored.IsComplete);
        return stored.Result!.items;
    }

    void Visit()
    {
        var before = Scenes.Find<ItemSpawner>();
        RewardFixture.Hub.ChangeActivity("JungleHabitat", 1, 0, Language.None, null);
        _play.Await(() => Scenes.Find<ItemSpawner>() is { } island && island != before && Scenes.Loaded.Count == 1);
        _play.Stepped.Play(2);
    }

    void Buy(string id, bool isTooDear = false)
    {
        Click(Held._airship);
        var shop = Island.shop;
        Click(shop._tabShopScrollHelper.Items.Keys.ElementAt(shop.POCO.Tabs.FindIndex(tab => tab.Items.Exists(item => item.Id == id))));
        var button = shop._itemShopScrollHelper.Items.First(item => item.Value.NameText.Text == shop.GetItem(id)!.Name).Key;
        Assert.Equal(!isTooDear, button.Enabled);
        if (isTooDear) Click(Scenes.Find<JungleHabitat>()!._back);
        else Click(button);
    }

    void Drag(PlaceableItem item, int column, int row)
    {
        var (from, begin) = (item.ToItem(), item.Handle.Object.Position);
        SyntheticPointer.Press(SyntheticPointer.PlaceOf(begin));
        _play.Stepped.Play(0.1);
        for (var part = 0.25f; part <= 1; part += 0.25f)
        {
            SyntheticPointer.Move(SyntheticPointer.PlaceOf(begin + part * Island._grid.PlaceOf(column - from.xPosition,
                row - from.zPosition)));
            _play.Stepped.Play(0.1);
        }
        SyntheticPointer.Release();
        _play.Stepped.Play(0.5);
    }

    static void ClickTile(int column, int row) => Island._grid.NotifyOfClick(new() { Tile = Island._grid.TileAt(column, row)! });

    void Click(Clickable button)
    {
        SyntheticPointer.Click(button.Object);
        _play.Stepped.Play(0.5);
    }
}
