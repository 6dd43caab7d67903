using NV.Cloud;
using UndoType = NV.Rewards.AvatarUndoAction.UndoType;

namespace NV.Rewards;

// What can be put on, and the buttons that offer it. Purchases and balance are both the cloud's: nothing is sold as long as one of them
// is unknown.
public partial class AvatarItemManager
{
    public enum ButtonTypes { Glasses, Hair, Logo, PatternShirt, PatternPants }

    /// <summary>The button that is copied for each item; it has a <see cref="StoreButton"/>.</summary>
    internal SceneObject StoreButtonTemplate = null!;

    internal SceneObject HairGrid = null!, GlassesGrid = null!, ShirtPatternGrid = null!, PantsPatternGrid = null!, LogoGrid = null!;

    /// <summary>The parts of the screen with the patterns; one of them may be hidden.</summary>
    internal SceneObject _shirtsObject = null!, _pantsObject = null!;

    internal Color _priceColor = new(1, 0.75294f, 0), _textColor = new(0.3843f, 0.77647f, 0.8f),
        _priceColorNotEnough = new(0.745098f, 0.098039f, 0.06666667f);

    /// <summary>The words on the buttons, in the language of the screen.</summary>
    internal string _equip = "EQUIP", _level = "Level ";

    /// <summary>What is said of an item that is tried on.</summary>
    internal AudioClip? _tapAgain, _tooDear;

    /// <summary>What everybody has from the start.</summary>
    internal TextAsset TestPurchases = null!;

    readonly List<SceneObject> _allButtons = [];
    readonly List<StateMachine> _shirtFsms = [], _pantsFsms = [];
    List<int> _purchasedHair = [], _purchasedGlasses = [], _purchasedPatterns = [], _purchasedLogos = [];
    AvatarPurchases allPurchases = new();

    /// <summary>What was bought here, which the cloud may refuse: another machine may have spent the bits.</summary>
    readonly List<(Parcel Payment, ButtonTypes Type, int Id)> _payments = [];
    int _currentPlayerLevel;

    /// <summary>What is worn without having been bought, and what was worn in its place.</summary>
    (StoreButton Button, SceneObject? Worn, Texture? Texture)? _tried;

    readonly DoubleTap _tap = new();

    public static bool CanBuy => Singleton<RewardsData>.Instance.SuccessfullyDownloaded
        && SessionDataManager.Instance.Live?.MaySave(StudentDataKey.AvatarPurchases) == true;

    /// <summary>Puts hair on; none for a bald head. Each item has one copy, which is found by its name.</summary>
    public static void AttachHair(SceneObject? objectToAttach, bool createUndoAction)
    {
        var editor = Editor;
        if (createUndoAction) editor._undoStack.Push(new(UndoType.Hair) { ObjectToUndo = editor._currentHair });
        editor._currentHair = Attach(objectToAttach, editor.HairAnchor, editor._attachedHair);
        if (editor._currentHair.Live is { } hair)
        {
            editor._lastHairFsm = hair.Get<StateMachine>();
            editor.ChangeHairColor(editor._currentHairColor, false);
        }
        else editor.Tell();
    }

    public static void AttachGlasses(SceneObject? objectToAttach, bool createUndoAction)
    {
        var editor = Editor;
        if (createUndoAction) editor._undoStack.Push(new(UndoType.Glasses) { ObjectToUndo = editor._currentGlasses });
        editor._currentGlasses = Attach(objectToAttach, editor.GlassesAnchor, editor._attachedGlasses);
        editor.Tell();
    }

    /// <summary>Takes over what the student has bought, or what everybody has.</summary>
    public void ImportPurchases()
    {
        allPurchases = SessionDataManager.Instance.Live?.AvatarPurchases ?? JsonRecord.Read<AvatarPurchases>(TestPurchases.Text);
        _purchasedHair = Owned(allPurchases.Hair, ButtonTypes.Hair);
        _purchasedGlasses = Owned(allPurchases.Glasses, ButtonTypes.Glasses);
        _purchasedPatterns = Owned(allPurchases.Pattern, ButtonTypes.PatternShirt);
        _purchasedLogos = Owned(allPurchases.Logo, ButtonTypes.Logo);

        static List<int> Owned(int[] listed, ButtonTypes type) => [.. listed.Union(Purchase.Paid(KindOf(type)))];
    }

    public void SortAll()
    {
        var order = new ItemSortByLevelThenPriceThenNameAscending();
        foreach (var list in (List<ItemData>[])[HairList, GlassesList, PatternList, LogoList]) list.Sort(order);
    }

    public void CreateButtons()
    {
        SortAll();
        Start(WaitForPurchasesThenCreateButtons());
    }

    public IEnumerator<Wait> WaitForPurchasesThenCreateButtons()
    {
        GenerateButtonsFromList(HairList, HairGrid, ButtonTypes.Hair, _purchasedHair);
        GenerateButtonsFromList(GlassesList, GlassesGrid, ButtonTypes.Glasses, _purchasedGlasses);
        GenerateButtonsFromList(PatternList, ShirtPatternGrid, ButtonTypes.PatternShirt, _purchasedPatterns);
        GenerateButtonsFromList(PatternList, PantsPatternGrid, ButtonTypes.PatternPants, _purchasedPatterns);
        GenerateButtonsFromList(LogoList, LogoGrid, ButtonTypes.Logo, _purchasedLogos);
        UpdateBitsAndLevel(this, EventArgs.Empty);
        yield return Wait.Frame;
        Get<StateMachine>()?.Send("LetsGo");
    }

    public void GenerateButtonsFromList(List<ItemData> items, SceneObject parent, ButtonTypes type, List<int> purchaseList)
    {
        foreach (var item in items)
        {
            var thing = StoreButtonTemplate.Copy(parent, name: StoreButtonTemplate.Name);
            thing.IsActive = true;
            _allButtons.Add(thing);
            var button = thing.Get<StoreButton>()!;
            button.Setup(item, type);
            if (item.Price == 0 || purchaseList.Contains(item.ID)) button.ShowPurchased();
            else if (_currentPlayerLevel < item.LevelReq) button.ShowLocked();
            if (type == ButtonTypes.PatternPants) _pantsFsms.Add(button.Machine);
            if (type == ButtonTypes.PatternShirt) _shirtFsms.Add(button.Machine);
        }
        Start(ResetScrollBarPosition(parent));
    }

    public IEnumerator<Wait> ResetScrollBarPosition(SceneObject grid)
    {
        yield return Wait.Frame;
        grid.GetAbove<ScrollView>().Live?.VerticalBar?.Value = 1;
    }

    public void UpdateBitsAndLevel(object? sender, EventArgs eventArgs)
    {
        var rewards = Singleton<RewardsData>.Instance;
        TakeBackRefused();
        _currentPlayerLevel = rewards.Level;
        foreach (var thing in _allButtons)
        {
            var button = thing.Get<StoreButton>()!;
            if (button.IsPurchased) continue;
            if (_currentPlayerLevel < button.LockLevel) button.ShowLocked();
            else button.ShowPrice(rewards.BoosterBits >= button.Price, CanBuy);
        }
    }

    /// <summary>Gives an item to the student, who has paid for it before.</summary>
    public static void PurchaseItem(ButtonTypes purchaseType, int purchaseID) => Editor.Keep(purchaseType, purchaseID, null);

    /// <summary>The first tap tries an item on and lets its price breathe, the next one pays.</summary>
    internal void Buy(StoreButton button)
    {
        if (!IsTried(button)) TryOn(button);
        var payment = _tap.IsOver ? Purchase.Make(KindOf(button.Type), button.ID, button.Price) : null;
        if (payment != null)
        {
            PutBack();
            _payments.RemoveAll(bought => (bought.Type, bought.Id) == (button.Type, button.ID));
            _payments.Add((payment, button.Type, button.ID));
            payment.Otherwise = [Purchase.Lacks(KindOf(button.Type), button.ID), Without(StudentDataKey.AvatarData, button.Type, button.ID),
                Without(StudentDataKey.AvatarGallery, button.Type, button.ID)];
            Keep(button.Type, button.ID, payment);
        }
        button.Machine.Send(payment != null ? "Paid" : "NotPaid");
    }

    internal bool IsTried(StoreButton button) => _tried?.Button == button;

    /// <summary>Puts back what was worn before an item was tried on.</summary>
    internal void PutBack()
    {
        if (_tried is not var (button, worn, texture)) return;
        _tried = null;
        Wear(button.Type, worn, texture, createUndoAction: false);
    }

    internal void Wear(ButtonTypes type, SceneObject? thing, Texture? texture, bool createUndoAction)
    {
        switch (type)
        {
            case ButtonTypes.Hair: AttachHair(thing, createUndoAction); break;
            case ButtonTypes.Glasses: AttachGlasses(thing, createUndoAction); break;
            case ButtonTypes.Logo: ChangeShirtLogo(texture, createUndoAction); break;
            case ButtonTypes.PatternShirt: ChangeShirtPattern(texture, createUndoAction); break;
            default: ChangePantsPattern(texture, createUndoAction); break;
        }
    }

    void TryOn(StoreButton button)
    {
        PutBack();
        _tried = (button, button.Type == ButtonTypes.Hair ? _currentHair : _currentGlasses, button.Type switch
        {
            ButtonTypes.Logo => _currentLogo, ButtonTypes.PatternShirt => _currentShirtPattern, _ => _currentPantsPattern,
        });
        _tap.Begin();
        Wear(button.Type, button.Item.ObjectTemplate, button.Item.Texture, createUndoAction: false);
        var isEnough = Singleton<RewardsData>.Instance.BoosterBits >= button.Price;
        OwnLanguage.Say(isEnough ? _tapAgain : _tooDear, AudioChannel.SingleSound);
    }

    internal bool IsWorn(ButtonTypes type, ItemData item) => type switch
    {
        ButtonTypes.Hair => IdOfWorn(HairList, _currentHair) == item.ID,
        ButtonTypes.Glasses => IdOfWorn(GlassesList, _currentGlasses) == item.ID,
        ButtonTypes.Logo => _currentLogo == item.Texture,
        ButtonTypes.PatternShirt => _currentShirtPattern == item.Texture,
        _ => _currentPantsPattern == item.Texture,
    };

    /// <summary>The kind under which an item is stored: shirts and pants have the same patterns.</summary>
    static string KindOf(ButtonTypes type) => type is ButtonTypes.PatternShirt or ButtonTypes.PatternPants ? "Pattern" : type.ToString();

    /// <summary>Takes back what the cloud has refused. It comes off, also when another look that has it is put on later.</summary>
    void TakeBackRefused()
    {
        foreach (var (_, type, id) in _payments.FindAll(static bought => Purchase.IsLost(bought.Payment, KindOf(bought.Type), bought.Id)))
        {
            if (ListOf(type).Remove(id)) AvatarCustomization.TakeOff(Without(StudentDataKey.AvatarGallery, type, id));
            allPurchases.Remove(KindOf(type), id);
            foreach (var button in _allButtons.Select(thing => thing.Get<StoreButton>()!)
                .Where(button => button.ID == id && KindOf(button.Type) == KindOf(type)))
            {
                button.TakeBack();
                if (IsWorn(button.Type, button.Item)) Wear(button.Type, null, null, createUndoAction: false);
            }
        }
    }

    /// <summary>The change after which no stored look wears an item.</summary>
    static RecordChange Without(StudentDataKey looks, ButtonTypes type, int id)
    {
        var change = RecordChange.To(looks);
        return type switch
        {
            ButtonTypes.Hair => change.Replace(nameof(NVAvatar.Hair), id, 1),
            ButtonTypes.Glasses => change.Replace(nameof(NVAvatar.Glasses), id, 1),
            ButtonTypes.Logo => change.Replace(nameof(NVAvatar.Logo), id, NVAvatar.Logos),
            _ => change.Replace(nameof(NVAvatar.ShirtPattern), id, NVAvatar.Patterns)
                .Replace(nameof(NVAvatar.PantsPattern), id, NVAvatar.Patterns),
        };
    }

    List<int> ListOf(ButtonTypes type) => type switch
    {
        ButtonTypes.Hair => _purchasedHair, ButtonTypes.Glasses => _purchasedGlasses, ButtonTypes.Logo => _purchasedLogos,
        _ => _purchasedPatterns,
    };

    void Keep(ButtonTypes type, int id, Parcel? payment)
    {
        switch (type)
        {
            case ButtonTypes.Glasses: allPurchases.UpdateGlasses(With(_purchasedGlasses), payment); break;
            case ButtonTypes.Hair: allPurchases.UpdateHair(With(_purchasedHair), payment); break;
            case ButtonTypes.Logo: allPurchases.UpdateLogo(With(_purchasedLogos), payment); break;
            case ButtonTypes.PatternShirt or ButtonTypes.PatternPants:
                allPurchases.UpdatePattern(With(_purchasedPatterns), payment);
                var twins = type == ButtonTypes.PatternShirt ? _pantsFsms : _shirtFsms;
                Tell(twins.Find(twin => twin.Live?.Get<int>("ID") == id), "PurchasedFromScript");
                break;
        }

        List<int> With(List<int> items)
        {
            items.Add(id);
            return items;
        }
    }

    /// <summary>Machines act only while they are on: a closed drawer is open for as long as it takes.</summary>
    static void Tell(Component? button, string eventName)
    {
        var closed = new List<SceneObject>();
        for (var above = button.Live?.Object; above is not null; above = above.Parent)
            if (!above.IsActive) closed.Add(above);
        foreach (var drawer in closed) drawer.IsActive = true;
        button.Live?.Get<StateMachine>()!.Send(eventName);
        foreach (var drawer in closed) drawer.IsActive = false;
    }

    /// <summary>Reads what was bought, as sign-in may not have done it; another machine may have bought more, or spent the bits.</summary>
    IEnumerator<Wait> ReadPurchases()
    {
        if (SessionDataManager.Instance.Live is not { } session) yield break;
        yield return session.Start(session.ReadAgain(StudentDataKey.AvatarPurchases));
        if (!session.MaySave(StudentDataKey.AvatarPurchases)) yield break;
        ImportPurchases();
        foreach (var thing in _allButtons)
        {
            var button = thing.Get<StoreButton>()!;
            if (ListOf(button.Type).Contains(button.ID)) button.ShowPurchased();
            else if (button.Price > 0) button.TakeBack();
        }
        UpdateBitsAndLevel(this, EventArgs.Empty);
    }

    static SceneObject? Attach(SceneObject? wanted, SceneObject anchor, List<SceneObject> attached)
    {
        foreach (var thing in attached) thing.IsActive = false;
        if (wanted is null) return null;
        var worn = attached.Find(thing => thing.Name == wanted.Name);
        if (worn is null)
        {
            worn = wanted.Copy(anchor, name: wanted.Name);
            attached.Add(worn);
        }
        worn.IsActive = true;
        return worn;
    }

    static int IdOfWorn(List<ItemData> items, SceneObject? worn) =>
        worn is null ? 1 : items.Find(item => item.ObjectTemplate.Live?.Name == worn.Name)?.ID ?? 1;
}
