using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Rewards;
using Xunit;

namespace NV.App.Tests;

public sealed class ShopTests : IDisposable
{
    readonly RewardFixture _play = new();

    public ShopTests()
    {
        _play.Have(new() { BoosterBits = 240, XP = 1300 });
        RewardFixture.Hub.ChangeActivity("IslandShop", 1, 0, Language.None, null);
        _play.Await(() => Scenes.Find<ShopMenu>() != null && Scenes.Loaded.Count == 1);
        _play.Stepped.Play(1);
    }

    static ShopMenu Shop => Scenes.Find<ShopMenu>()!;
    static ShopScrollHelper Wares => Shop._itemShopScrollHelper;
    static List<Clickable> Shown => [.. Wares.Items.Keys.Where(button => button.Object.IsActiveInScene)];

    public void Dispose() => _play.Dispose();

    [Fact]
    public void Kinds_and_things_come_in_their_order_and_what_is_too_dear_cannot_be_had()
    {
        Assert.Equal(["75", "45", "20", "30", "15"], Shown.Select(PriceOf));
        Click(Shop._tabShopScrollHelper.Items.Keys.ElementAt(1));
        Assert.Equal(["150", "45", "240", "90", "90", "900", "60", "180", "60", "50"], Shown.Select(PriceOf));
        Assert.Equal(["900"], Shown.Where(button => !button.Enabled).Select(PriceOf));

        Click(ButtonOf("habitat-slide"));
        Assert.Equal(0, RewardFixture.Rewards.BoosterBits);
        Assert.All(Shown, button => Assert.False(button.Enabled));
        Click(ButtonOf("habitat-nest"));
        _play.Await(() => Outbox.Instance.IsEmpty);
        var stored = CloudCommunication.GetStudentDataValue<RewardsDataSerializable>(nameof(StudentDataKey.StudentData));
        _play.Await(stored.IsComplete);
        Assert.Equal((0, "habitat-slide", 240), (stored.Result!.BoosterBits, stored.Result.BoughtItems!.Single().Kind,
            stored.Result.BoughtItems![0].Price));

        Assert.False(Shop.Buy("unknown"));
    }

    [Fact]
    public void Arrows_lead_through_a_page_that_is_longer_than_the_shelves()
    {
        Assert.False(Wares._positiveButton.Object.IsActive);
        Click(Shop._tabShopScrollHelper.Items.Keys.ElementAt(1));
        Assert.Equal((false, true), (Wares._negativeButton.Enabled, Wares._positiveButton.Enabled));
        for (var i = 0; i < 6; i++) Click(Wares._positiveButton);
        Assert.Equal((true, false), (Wares._negativeButton.Enabled, Wares._positiveButton.Enabled));
        Click(Shop._tabShopScrollHelper.Items.Keys.ElementAt(2));
        Assert.False(Wares._positiveButton.Object.IsActive);
        Assert.Equal(["120", "400"], Shown.Select(PriceOf));
    }

    static string PriceOf(Clickable button) => Wares.Items[button].CostText!.Text;
    static Clickable ButtonOf(string id) => Wares.Items.Keys.First(button => button.Object.IsActiveInScene
        && PriceOf(button) == $"{Shop.GetItem(id)!.Cost}");

    void Click(Clickable button)
    {
        SyntheticPointer.Click(button.Object);
        _play.Stepped.Play(0.5);
    }
}
