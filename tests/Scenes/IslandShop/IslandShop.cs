using NV.Baker.Rewards;

namespace NV.Baker.Tests;

static class IslandShopScene
{
    /// <summary>Things for an island are bought as long as there are bits.</summary>
    [Recipe]
    static Activity IslandShop()
    {
        var shop = ShopScene.Shop("shop", out var menu);
        var play = new StateMachine("Play");
        var thing = play.Text("Thing");
        var isBought = play.Bool("IsBought");
        play.States =
        [
            new("Offer") { new WaitForShopInput { ShopObject = menu, ClickedId = thing }, Then("Buy") },
            new("Buy") { Call(menu, m => m.Buy(thing), isBought), Then("Offer") },
        ];
        return new("IslandShop", dealt: "") { Art.Background("cloud-sea"), shop, play };
    }
}
