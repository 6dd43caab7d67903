using System.Globalization;
using System.Text.Json;
using NV.Input;

namespace NV.Rewards;

/// <summary>
/// Offers what a text describes: kinds of things above, things of one kind below. It tells what is touched, and says that what the student
/// can't afford is too dear. Whoever sells them takes the price with <see cref="Purchase"/>.
/// </summary>
public class ShopMenu : Component
{
    internal ShopScrollHelper _tabShopScrollHelper = null!, _itemShopScrollHelper = null!;

    /// <summary>The objects that are shown for kinds that have no things, by their number.</summary>
    internal List<SceneObject> _customViews = [];

    internal TextAsset _json = null!;

    /// <summary>The pictures that the text names: they come along with the scene.</summary>
    internal Picture[] _pictures = [];

    /// <summary>What is said when the student taps what it can't afford.</summary>
    internal AudioClip? _tooDear, _tooDearSpanish;

    /// <summary>The machine that the scene may set; the menu needs none.</summary>
    internal StateMachine? FSM;

    readonly Dictionary<Clickable, ShopTabData> _tabData = [];
    readonly OrderedDictionary<Clickable, ShopItemData> _itemData = [];

    /// <summary>Raised with a kind's name when its tab is pressed.</summary>
    public event EventHandler<GenericEventArgs<string>>? TabPressed;

    public event EventHandler<GenericEventArgs<ShopItemData>>? ItemPressed;

    /// <summary>What the shop sells; it is also known while the shop is closed.</summary>
    public ShopPOCO POCO => field ??= Read();

    public Clickable? LastClickedTab { get; private set; }
    public Clickable? LastClickedItem { get; private set; }

    static RewardsData Rewards => Singleton<RewardsData>.Instance;

    public ShopItemData? GetItem(string id) => POCO.Tabs.SelectMany(static tab => tab.Items).FirstOrDefault(item => item.Id == id);

    /// <summary>Offers what can be had for this many bits.</summary>
    public void ReevaluateCosts(int bits)
    {
        foreach (var (button, item) in _itemData)
            _itemShopScrollHelper.Items[button].ShowCost(bits, item.Cost, Purchase.Paid(item.Id).Any());
    }

    /// <summary>Takes the price of a thing and gives it to the student. False if there isn't enough.</summary>
    public bool Buy(string id) => GetItem(id) is { } thing && Purchase.Make(thing) != null;

    public void AddTabs()
    {
        var tabs = POCO.Tabs.OrderBy(tab => tab.Priority).ToList();
        if (tabs.Count == 0)
        {
            Log.Error("A shop has nothing to sell.");
            return;
        }
        if (!POCO.UseTabs)
        {
            _tabShopScrollHelper.Object.IsActive = false;
            AddItems(tabs[0]);
            _itemShopScrollHelper.TurnToPage(tabs[0].Id, tabs[0].CustomInterfaceIndex >= 0);
            return;
        }
        foreach (var tab in tabs)
        {
            var button = _tabShopScrollHelper.AddTab(tab);
            _tabData[button] = tab;
            button.Object.IsActive = true;
            button.PointerClick += OnTabClicked;
            if (LastClickedTab.Live is null) LastClickedTab = button;
            AddItems(tab);
        }
        _tabShopScrollHelper.TurnToTab(tabs[0].Id);
        _itemShopScrollHelper.TurnToPage(tabs[0].Id, false);
    }

    public void AddItems(ShopTabData tab)
    {
        foreach (var item in tab.Items.OrderBy(item => item.Priority)) _itemData[_itemShopScrollHelper.AddItem(item, tab.Id)] = item;
    }

    internal void TellTooDear() => AudioManager.Instance!.PlayLanguageAudio(_tooDear, _tooDearSpanish, AudioChannel.SingleSound);

    public void SetSelectedTabVisual() => Start(SelectTab());

    public void OnTabClicked(object? sender, PointerEventArgs pointerEventArgs)
    {
        var (button, tab) = ((Clickable)sender!, _tabData[(Clickable)sender!]);
        if (LastClickedTab.Live is { } last) ViewOf(_tabData[last])?.IsActive = false;
        _itemShopScrollHelper.TurnToNewPage(tab.Id, tab.CustomInterfaceIndex >= 0);
        ViewOf(tab)?.IsActive = true;
        LastClickedTab = button;
        Log.Info("Set tab: " + button.Object.Name);
        SetSelectedTabVisual();
        TabPressed.RaiseEvent(button, new() { Value = tab.Id });
    }

    public void ItemShopPressed(object? sender, PointerEventArgs args)
    {
        LastClickedItem = (Clickable)sender!;
        ItemPressed.RaiseEvent(sender, new() { Value = _itemData[LastClickedItem] });
    }

    protected override void Created()
    {
        _tabShopScrollHelper.Setup(this);
        _itemShopScrollHelper.Setup(this);
        AddTabs();
        _itemShopScrollHelper.ButtonPressed += ItemShopPressed;
        Rewards.BoosterBitsChanged += OnBitsChanged;
        OnBitsChanged(this, EventArgs.Empty);
    }

    protected override void SwitchedOn()
    {
        if (LastClickedTab != null) SetSelectedTabVisual();
    }

    protected override void Destroyed()
    {
        _itemShopScrollHelper.ButtonPressed -= ItemShopPressed;
        Rewards.BoosterBitsChanged -= OnBitsChanged;
    }

    /// <summary>A price that could just be paid may be too high after another purchase. What can't be kept isn't sold.</summary>
    void OnBitsChanged(object? sender, EventArgs args) => ReevaluateCosts(Rewards.SuccessfullyDownloaded ? Rewards.BoosterBits : -1);

    ShopPOCO Read()
    {
        try { return JsonRecord.Read<ShopPOCO>(_json.Text); }
        catch (JsonException exception)
        {
            Log.Error($"What a shop sells can't be read: {exception.Message}");
            return new();
        }
    }

    SceneObject? ViewOf(ShopTabData tab)
    {
        if (tab.CustomInterfaceIndex < 0) return null;
        if (tab.CustomInterfaceIndex < _customViews.Count) return _customViews[tab.CustomInterfaceIndex];
        Log.Error($"A shop has no view {tab.CustomInterfaceIndex.ToString(CultureInfo.InvariantCulture)}.");
        return null;
    }

    IEnumerator<Wait> SelectTab()
    {
        yield return Wait.Frame;
        if (LastClickedTab.Live is not { } tab) yield break;
        Log.Info("Click: " + tab.Object.Name);
        foreach (var (button, item) in _tabShopScrollHelper.Items)
        {
            item.ShowChosen(button == tab);
            if (button != tab) button.Get<NVButton>()?.NormalState();
        }
        tab.Get<NVButton>()?.SelectedState();
    }
}
