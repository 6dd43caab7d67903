using NV.Cloud;
using NV.Rewards;

namespace NV.Activities.JungleHabitat;

/// <summary>
/// Brings things from the shop to the island, and sells them back. The price and the thing's place are one parcel: the student never has
/// one without the other. Whatever stands in the record and isn't known here stays there.
/// </summary>
public class ItemSpawner : Component
{
    /// <summary>What is sold shrinks on its way to the shop.</summary>
    const float FlyTime = 0.6f, Small = 0.3f;

    const string Items = nameof(JungleHabitatDataSerializable.items);

    internal ShopMenu shop = null!;
    internal PlaceableItem[] itemPrefabs = [];
    internal PlacementGrid _grid = null!;
    internal HeldItem _held = null!;

    /// <summary>The shop and the island, of which one is seen.</summary>
    internal SceneObject _shopScreen = null!, _island = null!;

    /// <summary>The help that says how to buy.</summary>
    internal IslandHelp _help = null!;

    internal AudioClip? _placedSound, _soldSound;

    public IEnumerable<PlaceableItem> Placed =>
        _grid._things.Children.Select(static thing => thing.Get<PlaceableItem>()).OfType<PlaceableItem>();

    public void OpenShop() => ShowShop(true);
    public void CloseShop() => ShowShop(false);

    public void ItemPressed(object? sender, GenericEventArgs<ShopItemData> args)
    {
        CloseShop();
        if (Create(args.Value.Id) is not { } item) return;
        item.ReadyForInitialPlacementOnGrid();
        _held.Hold(item);
        Focus.Set(item.Handle.Object, Focus.IsShown); // arrows move it
    }

    /// <summary>Pays for a thing that has found its place. False if there aren't enough bits.</summary>
    public bool BuyItem(PlaceableItem item)
    {
        var stored = item.ToItem();
        if (Purchase.Make(item.Data, Layout().Put(Items, stored)) is not { } payment) return false;
        (item.PIData, item.Payment) = (stored, payment);
        AudioManager.PlayEffect(_placedSound);
        Singleton<RewardsData>.Instance.ArrivedAtRewards(payment);
        return true;
    }

    /// <summary>Records that a thing stands elsewhere now.</summary>
    public void MoveItem(PlaceableItem item)
    {
        var stored = item.ToItem();
        AudioManager.PlayEffect(_placedSound);
        if (stored.IsSame(item.PIData!)) return;
        Outbox.Instance.Change(Layout().Take(Items, item.PIData!).Append(Items, stored));
        item.PIData = stored;
        Singleton<RewardsData>.Instance.ArrivedAtRewards();
    }

    /// <summary>Gives the whole price back, if it was paid.</summary>
    public void SellItem(PlaceableItem item)
    {
        if (item.PIData is { } stored)
        {
            Purchase.Undo(item.Data, Layout().Take(Items, stored));
            AudioManager.PlayEffect(_soldSound);
        }
        FlyToPelican(item);
    }

    public void InstantiateAndForcePlaceByID(Item stored)
    {
        if (Create(stored.itemID) is not { } item || item.ForcePlace(stored)) return;
        Log.Warning($"Player Saved Data for the {item.Data.Name} item was invalid in some way. Item was sold.");
        SellItem(item);
    }

    protected override void SwitchedOn()
    {
        shop.ItemPressed += ItemPressed;
        Singleton<RewardsData>.Instance.BoosterBitsChanged += TakeBackRefused;
    }

    protected override void SwitchedOff()
    {
        shop.Live?.ItemPressed -= ItemPressed;
        Singleton<RewardsData>.Instance.BoosterBitsChanged -= TakeBackRefused;
    }

    /// <summary>Takes a thing back for which another machine has spent the bits.</summary>
    void TakeBackRefused(object? sender, EventArgs args)
    {
        foreach (var item in Placed.Where(static item => item.Payment is { IsRefused: true }).ToList()) FlyToPelican(item);
    }

    static RecordChange Layout() => RecordChange.To(StudentDataKey.MonkeyBusiness, new JungleHabitatDataSerializable());

    PlaceableItem? Create(string id)
    {
        if (Array.Find(itemPrefabs, prefab => prefab._id == id) is not { } prefab || shop.GetItem(id) is not { } data)
        {
            Log.Warning($"The island has no '{id}'.");
            return null;
        }
        var thing = prefab.Object.Copy(_grid._things, name: data.Name);
        var item = thing.Get<PlaceableItem>()!;
        item.Belong(data, _grid);
        thing.IsActive = true;
        _held.Listen(item);
        return item;
    }

    /// <summary>Lets the picture of a thing fly to the pelican: its place is free at once.</summary>
    void FlyToPelican(PlaceableItem item)
    {
        var thing = item._rotationTransform;
        item.Handle.IsOn = false;
        _island.Add(thing);
        Tween.Scale(thing, Small, FlyTime);
        Tween.Move(thing, _held._airship.Object.Position, FlyTime).Then(thing.Destroy);
        item.Object.Destroy();
    }

    void ShowShop(bool isShown)
    {
        if (_shopScreen.IsActive == isShown) return;
        _shopScreen.IsActive = isShown;
        _island.IsActive = !isShown;
        if (isShown) _help.TakeOver();
        else _help.GiveBack();
    }
}
