using System.Globalization;

namespace NV.Rewards;

/// <summary>
/// An item in the avatar editor: worn, owned, for sale, too dear or for a higher level. Its machine says what a press does.
/// </summary>
public class StoreButton : Component
{
    internal AvatarItemManager _editor = null!;
    internal Image _picture = null!;

    /// <summary>The ground behind patterns and logos, which have white parts.</summary>
    internal SceneObject _ground = null!;

    internal SceneObject _locked = null!, _owned = null!, _worn = null!;
    internal PriceTag _price = null!;

    public AvatarItemManager.ButtonTypes Type { get; private set; }
    public ItemData Item { get; private set; } = new();
    public int ID => Item.ID;
    public int Price => Item.Price;
    public int LockLevel => Item.LevelReq;
    public bool IsPurchased => Machine.Get<bool>("Purchased");
    public StateMachine Machine => Get<StateMachine>()!;

    PressButton Button => Get<PressButton>()!;
    ScreenReaderElement Read => Get<ScreenReaderElement>()!;

    public void Setup(ItemData item, AvatarItemManager.ButtonTypes type)
    {
        (Item, Type) = (item, type);
        var picture = item.Sprite.Live ?? (item.Texture.Live is { } texture ? new Picture(texture) : null);
        (_picture.Picture, _picture.IsOn) = (picture, picture is not null);
        _ground.IsActive = item.Sprite.Live is null;
        Read.Text = string.Join(", ", item.Name.Split(", ").Select(part => ShellTexts.Show(part, Read.SpokenLanguage)));
        Machine.Set("ItemPrefab", item.ObjectTemplate);
        Machine.Set("ItemType", type);
        Machine.Set("ItemTexture", item.Texture);
        Machine.Set("ID", item.ID);
        Machine.Set("Price", item.Price);
        Machine.Set("LockLevel", item.LevelReq);
        Button.Clicked += (_, _) => Machine.Send("Clicked");
        _editor.Changed += ShowWorn;
        ShowWorn(this, EventArgs.Empty);
    }

    /// <summary>Puts back what was tried on, as its drawer was closed.</summary>
    protected override void SwitchedOff()
    {
        if (_editor.Live?.IsTried(this) == true) _editor.PutBack();
    }

    public void ShowPurchased()
    {
        Machine.Set("Purchased", true);
        Show(_editor._equip, _editor._textColor, isLocked: false, canPress: true);
    }

    /// <summary>Makes it a thing to be bought again: it could not be paid for after all.</summary>
    public void TakeBack() => Machine.Set("Purchased", false);

    public void ShowLocked() => Show(_editor._level + LockLevel.ToString(CultureInfo.InvariantCulture), _editor._textColor, isLocked: true,
        canPress: false);

    public void ShowPrice(bool isEnough, bool canBuy)
    {
        Show("", default, isLocked: false, canBuy);
        _price.ShowPrice(Price, isEnough ? _editor._priceColor : _editor._priceColorNotEnough, isEnough);
        Read.Prefix = ShellTexts.With($"{Price} bits").In(Read.SpokenLanguage);
        ShopItem.TellMissing(Read, Price, Singleton<RewardsData>.Instance.BoosterBits);
    }

    /// <summary>What a press on something owned does. Pressed again it changes nothing, and there is nothing to undo.</summary>
    public void Wear()
    {
        _editor.PutBack();
        _editor.Wear(Type, Item.ObjectTemplate, Item.Texture, createUndoAction: !_editor.IsWorn(Type, Item));
    }

    public void Buy() => _editor.Buy(this);

    void Show(string text, Color color, bool isLocked, bool canPress)
    {
        Machine.Set("Locked", isLocked);
        _price.Show(text, color);
        (Read.Prefix, Read.HasCustomHint) = (text, false);
        _locked.IsActive = isLocked;
        _owned.IsActive = IsPurchased;
        _picture.Color = Color.White.WithAlpha(isLocked ? 0.45f : 1);
        Button.IsInteractable = canPress;
    }

    void ShowWorn(object? sender, EventArgs args)
    {
        Read.IsChosen = _worn.IsActive = _editor.IsWorn(Type, Item);
        _price.Breathe(_editor.IsTried(this));
    }
}
