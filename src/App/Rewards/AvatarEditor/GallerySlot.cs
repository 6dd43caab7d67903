namespace NV.Rewards;

/// <summary>A place for one look in the gallery: kept, the next for sale, or locked. Its machine says what a press does.</summary>
public class GallerySlot : Component
{
    internal Image _picture = null!;
    internal SceneObject _locked = null!, _next = null!, _ground = null!;

    /// <summary>What is shown when it is chosen: frame and check.</summary>
    internal SceneObject[] _chosen = [];

    internal PriceTag _price = null!;

    public int Index => Machine.Get<int>("Index");
    public int Price => Machine.Get<int>("Price");
    public int LockLevel => Machine.Get<int>("LockLevel");
    public bool IsPurchased => Machine.Get<bool>("Purchased");
    public StateMachine Machine => Get<StateMachine>()!;
    ScreenReaderElement Read => Get<ScreenReaderElement>()!;

    public static int PriceOf(int slot) => slot == 0 ? 0 : 250 + 50 * slot;

    public void Setup(int index)
    {
        Machine.Set("Index", index);
        Machine.Set("Price", PriceOf(index));
        Machine.Set("LockLevel", index);
        Read.Prefix = $"{index + 1}";
        Get<PressButton>()!.Clicked += (_, _) =>
        {
            if (AvatarCustomization.IsSettled) Machine.Send("Clicked");
        };
    }

    /// <summary>Shows a picture, and releases the one that was there.</summary>
    public void ShowPicture(Picture picture)
    {
        var old = _picture.Picture;
        (_picture.Picture, _picture.IsOn) = (picture, true);
        old?.Texture.Destroy();
    }

    public void ShowPurchased(string text, Color color)
    {
        Machine.Set("Purchased", true);
        Show(text, color, isLocked: false);
        Get<PressButton>()!.IsInteractable = true;
    }

    /// <summary>Closes the slot again: it could not be paid for after all.</summary>
    public void TakeBack()
    {
        Machine.Set("Purchased", false);
        _picture.IsOn = false;
        ShowChosen(false);
    }

    public void ShowPrice(Color color, bool isEnough, bool canBuy)
    {
        Show("", color, isLocked: false);
        _price.ShowPrice(Price, color, isEnough);
        Read.Text = ShellTexts.With($"{Price} bits").In(Read.SpokenLanguage);
        ShopItem.TellMissing(Read, Price, Singleton<RewardsData>.Instance.BoosterBits);
        _next.IsActive = true;
        Get<PressButton>()!.IsInteractable = canBuy;
    }

    public void ShowLocked(string text, Color color)
    {
        Show(text, color, isLocked: true);
        Get<PressButton>()!.IsInteractable = false;
    }

    public void ShowChosen(bool isChosen)
    {
        foreach (var part in _chosen) part.IsActive = isChosen;
        Read.IsChosen = isChosen;
    }

    /// <summary>Lets the price breathe once it was seen: the next tap pays it.</summary>
    public void ShowOffer(bool isOn) => _price.Breathe(isOn);

    public void Choose() => AvatarCustomization.ClickedGalleryButton(Index);
    public void Buy() => AvatarCustomization.Buy(this);

    void Show(string text, Color color, bool isLocked)
    {
        Machine.Set("Locked", isLocked);
        _price.Show(text, color);
        (Read.Text, Read.HasCustomHint) = ("", false);
        _locked.IsActive = isLocked;
        _ground.IsActive = !isLocked;
        _next.IsActive = false;
    }
}
