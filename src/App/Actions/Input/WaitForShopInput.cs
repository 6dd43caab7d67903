using NV.Rewards;

namespace NV.Actions.Input;

/// <summary>Waits until the student takes something in a shop, and tells what.</summary>
public class WaitForShopInput : WaitingAction
{
    public Var<ShopMenu?>? ShopObject;
    [Output] public Var<string>? ClickedId;

    ShopMenu? _shop;

    protected override bool Listen()
    {
        _shop = ShopObject?.Value.Live;
        if (_shop == null) Log.Error("ShopObject is null.");
        else _shop.ItemPressed += OnItemPressed;
        return _shop != null;
    }

    protected override void StopListening()
    {
        _shop.Live?.ItemPressed -= OnItemPressed;
        _shop = null;
    }

    void OnItemPressed(object? sender, GenericEventArgs<ShopItemData> args)
    {
        ClickedId?.Value = args.Value.Id;
        Report();
    }
}
