using System.Globalization;
using AssetBundles;
using NV.Input;

namespace NV.Rewards;

/// <summary>
/// Lays out the buttons of a shop on pages, shows one page at a time, and moves what is longer than the window with two arrows.
/// </summary>
public class ShopScrollHelper : Component
{
    const string NoPicture = "null";

    internal Clickable _negativeButton = null!, _positiveButton = null!;
    internal bool _hideButtonsIfNotNeeded;

    /// <summary>The direction in which the strip leads.</summary>
    internal Vector2 _layoutDirection = new(1, 0);
    internal float _padding;

    /// <summary>The object that has all buttons of all pages.</summary>
    internal SceneObject _scrollParent = null!;

    /// <summary>The button that is copied for each thing; it has a <see cref="ShopItem"/>.</summary>
    internal SceneObject _template = null!;
    internal Vector2 _itemSize;

    internal int MaxVisableItems = 3;

    /// <summary>Buttons that move together; they stand across the strip, the first one first.</summary>
    internal int _maxPerGrouping = 1;
    internal Vector2 _across;

    /// <summary>Whether the strip may move on until only its last button is seen.</summary>
    internal bool PadEmptySpace;

    /// <summary>Whether a button that is touched comes to the front.</summary>
    internal bool _followsClicks = true;

    /// <summary>How many seconds it takes to scroll by a group.</summary>
    internal float TweenTime = 0.25f;

    readonly Dictionary<Clickable, ShopItem> _items = [];
    readonly Dictionary<string, List<Clickable>> _buttonPageDictionary = [];
    Vector3 _originalPosition;
    int _numberOfTabs, _atIndex;
    bool _tweenInMotion;
    ShopMenu _parent = null!;

    public event EventHandler<PointerEventArgs>? ButtonPressed;

    public string CurrentPage { get; private set; } = "";
    public IReadOnlyDictionary<Clickable, ShopItem> Items => _items;
    public int LastIndex => PadEmptySpace ? _numberOfTabs : MaxVisableItems * (_numberOfTabs / MaxVisableItems);

    public void Setup(ShopMenu parent)
    {
        (_parent, _originalPosition) = (parent, _scrollParent.LocalPosition);
        _negativeButton.PointerDown += NegativeButtonClick;
        _positiveButton.PointerDown += PositiveButtonClick;
    }

    /// <summary>Adds a tab: each kind is a page of its own.</summary>
    public Clickable AddTab(ShopTabData data) => AddShopItem(data.Image, data.Id, data.Name, "");

    public Clickable AddItem(ShopItemData data, string parentId) =>
        AddShopItem(data.Image, parentId, data.Name, data.Cost.ToString(CultureInfo.InvariantCulture));

    public Clickable AddShopItem(string spriteName, string groupId, string displayName, string costText)
    {
        if (!_buttonPageDictionary.TryGetValue(groupId, out var page)) _buttonPageDictionary[groupId] = page = [];
        var thing = _template.Copy(_scrollParent, name: Object.Name);
        var item = thing.Get<ShopItem>()!;
        var button = item.ButtonClickable;
        button.PointerClick += OnItemClicked;
        item.Refused += _parent.TellTooDear;
        KeyboardTapping.Reach(button);
        if (spriteName != NoPicture) _parent.Start(AssetBundleManager.Instance!.LoadAssetAsync<Picture>(spriteName, picture =>
        {
            if (picture != null) item.Live?.ShowPicture(picture);
        }));
        item.NameText.Text = displayName;
        if (thing.Get<ScreenReaderElement>() is { } read)
            (read.Text, read.Prefix, read.PrefixIsPostfix) = (displayName, costText == "" ? ""
                : ShellTexts.With($"{costText} bits").In(read.SpokenLanguage), true);
        item.NameText.Object.IsActive = Object.Name != "";
        item.CostText.Live?.Text = costText;
        var place = costText == "" ? _buttonPageDictionary.Count - 1 : page.Count; // kinds stand side by side
        thing.LocalPosition = new(Step(place / _maxPerGrouping) + _across * (place % _maxPerGrouping), 0);
        page.Add(button);
        return (_items[button] = item).ButtonClickable;
    }

    public void TurnToTab(string index) => (CurrentPage, _numberOfTabs) = (index, _buttonPageDictionary.Count);

    /// <param name="isCustom">Something else is shown in its place.</param>
    public void TurnToPage(string index, bool isCustom)
    {
        CurrentPage = index;
        if (isCustom)
        {
            _numberOfTabs = 0;
            UpdateButtonState(forceHide: true);
            return;
        }
        if (!_buttonPageDictionary.TryGetValue(index, out var page)) return;
        (_atIndex, _numberOfTabs, _tweenInMotion) = (0, page.Count, false);
        UpdateButtonState(forceHide: false);
        foreach (var button in page) button.Object.IsActive = true;
        Tweens.Stop(_scrollParent);
        _scrollParent.LocalPosition = _originalPosition;
    }

    public void TurnToNewPage(string index, bool isCustom)
    {
        if (!isCustom && (index == CurrentPage || !_buttonPageDictionary.ContainsKey(index))) return;
        foreach (var button in _buttonPageDictionary.GetValueOrDefault(CurrentPage) ?? [])
        {
            if (button.Get<NVButton>() is { ButtonState: NVButtonState.Selected } chosen) chosen.NormalState();
            button.Object.IsActive = false;
        }
        TurnToPage(index, isCustom);
    }

    public void UpdateButtonState(bool forceHide)
    {
        var isHidden = forceHide || (_hideButtonsIfNotNeeded && MaxVisableItems >= _numberOfTabs);
        _negativeButton.Object.IsActive = _positiveButton.Object.IsActive = !isHidden;
        Allow(_negativeButton, _atIndex >= _maxPerGrouping);
        Allow(_positiveButton, _atIndex < LastIndex);
        if (_buttonPageDictionary.TryGetValue(CurrentPage, out var page))
            for (var i = 0; i < page.Count; i++) // keys don't get to what is outside the window
                page[i].Get<KeyboardTapping>()?.IsOn = i >= _atIndex && i < _atIndex + MaxVisableItems;

        static void Allow(Clickable arrow, bool isOn)
        {
            arrow.Enabled = isOn;
            arrow.Get<PressButton>()?.IsInteractable = isOn;
        }
    }

    public void ScrollTabsTo(int index)
    {
        if (_tweenInMotion) return;
        if (index < 0 || index > LastIndex)
        {
            if (_numberOfTabs <= MaxVisableItems) return;
            index = Math.Clamp(index, 0, LastIndex);
        }
        _tweenInMotion = true;
        var target = _originalPosition - new Vector3(Step(index / _maxPerGrouping), 0);
        var groups = Math.Abs(_atIndex - index) / _maxPerGrouping;
        Tween.MoveLocal(_scrollParent, target, TweenTime * groups).Then(() => _tweenInMotion = false);
        _atIndex = index;
        UpdateButtonState(forceHide: false);
    }

    public void OnItemClicked(object? sender, PointerEventArgs pointerEventArgs)
    {
        if (_followsClicks) ScrollTabsTo(_buttonPageDictionary.GetValueOrDefault(CurrentPage)?.IndexOf((Clickable)sender!) ?? -1);
        ButtonPressed.RaiseEvent(sender, pointerEventArgs);
    }

    protected override void Started() => UpdateButtonState(forceHide: false);

    protected override void Destroyed()
    {
        _negativeButton.Live?.PointerDown -= NegativeButtonClick;
        _positiveButton.Live?.PointerDown -= PositiveButtonClick;
    }

    /// <summary>How far it is from the first group to another one.</summary>
    Vector2 Step(int groups) => (_itemSize + new Vector2(_padding)) * _layoutDirection * groups;

    void NegativeButtonClick(object? sender, PointerEventArgs args) => ScrollTabsTo(_atIndex - _maxPerGrouping);
    void PositiveButtonClick(object? sender, PointerEventArgs args) => ScrollTabsTo(_atIndex + _maxPerGrouping);
}
