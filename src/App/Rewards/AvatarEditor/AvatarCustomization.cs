using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using NV.Cloud;

namespace NV.Rewards;

/// <summary>
/// The looks that a student keeps, in slots that open one after the other. Their records are the truth: pictures are taken of a second
/// figure that is dressed by them, and only a gallery that could be read is stored again.
/// </summary>
public class AvatarCustomization : Component
{
    public const int Slots = 31;

    /// <summary>The size of a slot's picture, in interface units; it is drawn twice as fine for large screens.</summary>
    const int PictureWidth = 116, PictureHeight = 188, Fineness = 2;

    /// <summary>How many seconds to wait for a gallery that is still being read when a look is to be saved.</summary>
    const float LongestWait = 4;

    /// <summary>The kind of a slot among the things that were bought.</summary>
    const string Slot = "Slot";

    static readonly PerRun<AvatarCustomization?> _customizer = new();

    /// <summary>What a student begins with: a list of at least one avatar.</summary>
    internal TextAsset TestGalleryText = null!;

    internal Camera _photoBooth = null!;

    /// <summary>The avatar that stands before the camera.</summary>
    internal AvatarFigure _model = null!;

    /// <summary>The button that is copied for each look; it has a <see cref="GallerySlot"/>.</summary>
    internal SceneObject _galleryButton = null!;

    internal SceneObject _galleryGrid = null!;
    internal Group _galleryPanel = null!;

    /// <summary>The editor's controls, which wait for the avatar.</summary>
    internal Group _editorPanel = null!;

    internal Color _galleryLockedColor = new(0.36862746f, 0.7764706f, 0.8f), _loadAvatarColor = new(0.08235f, 0.745098f, 0.06666667f),
        _priceColor = new(0.08235f, 0.745098f, 0.06666667f), _priceColorNotEnough = new(0.745098f, 0.098039f, 0.06666667f);

    /// <summary>What is said of a slot that is for sale.</summary>
    internal AudioClip? _tapAgain, _tooDear;

    /// <summary>The words on the buttons, in the language of the screen.</summary>
    internal string _load = "LOAD", _lockedText = "LOCKED", _level = "Level ";

    /// <summary>The machine that hears "ResetTimer" after every save.</summary>
    internal StateMachine? _timerFsm;

    readonly List<NVAvatar> _gallery = [];
    readonly DoubleTap _tap = new();

    /// <summary>The slot whose price the student has seen: the next tap pays it.</summary>
    GallerySlot? _offered;

    /// <summary>The looks as they were saved last, and as the cloud has them.</summary>
    readonly List<(string Look, JsonNode? Stored)> _saved = [];

    /// <summary>What was paid for slots opened here. What is kept in them goes along: another machine may have spent the bits.</summary>
    readonly Dictionary<int, Parcel> _payments = [];

    readonly List<GallerySlot> _allGalleryButtons = [];
    NVAvatar _currentAvatar = new();
    string _galleryText = "", _worn = ""; // the look that was saved last
    int _currentGalleryIndex;
    SceneObject? _focusBefore;
    bool _avatarLoaded, _galleryLoaded, _isBuilt, _isBroken;

    public static NVAvatar GetCurrentAvatar() => _customizer.Value!._currentAvatar;

    static SessionDataManager? Session => SessionDataManager.Instance.Live;

    bool MaySaveGallery => !_isBroken && Session?.MaySave(StudentDataKey.AvatarGallery) == true;
    internal static bool IsSettled => _customizer.Value.Live is { _tap.IsOver: true };

    bool CanBuy => MaySaveGallery && Singleton<RewardsData>.Instance.SuccessfullyDownloaded;

    public void ToggleGallery() => Start(LoadGalleryPictures());
    public void TriggerSave() => Start(SaveAvatarAndGallery());

    /// <summary>Saves because the student wants it, and says so.</summary>
    public IEnumerator<Wait> SaveLook()
    {
        yield return Start(SaveAvatarAndGallery());
        ScreenReader.Tell("saved");
    }

    public void UpdateCurrentGalleryPicture() => Start(UpdateGalleryPictureNextFrame());

    /// <summary>Goes on with another look, and closes the gallery.</summary>
    public static void ClickedGalleryButton(int indexClicked)
    {
        var gallery = _customizer.Value!;
        if (indexClicked != gallery._currentGalleryIndex)
        {
            AvatarItemManager.SaveAvatar(gallery._gallery[gallery._currentGalleryIndex]);
            gallery._currentGalleryIndex = indexClicked;
            AvatarItemManager.LoadAvatar(gallery._gallery[indexClicked]);
        }
        gallery.ToggleGallery();
        gallery.TriggerSave();
    }

    /// <summary>Opens the next slot, which has been paid for, with a new look that is worked on from now on.</summary>
    public static void PurchaseNextSlot(int price)
    {
        var gallery = _customizer.Value!;
        AvatarItemManager.SaveAvatar(gallery._gallery[gallery._currentGalleryIndex]);
        gallery.Open();
        gallery._currentGalleryIndex = gallery._gallery.Count - 1;
        AvatarItemManager.LoadAvatar(gallery._gallery[^1]);
        gallery.ShowKept(gallery._currentGalleryIndex);
        gallery.UpdateBitsAndLevel(gallery, EventArgs.Empty);
    }

    /// <summary>A picture of a record, whatever the figure in the editor wears.</summary>
    public Picture TakeGallerySnapshot(NVAvatar avatar)
    {
        _model.LoadAvatar(avatar);
        return new(_photoBooth.Capture(PictureWidth * Fineness, PictureHeight * Fineness), pixelsPerUnit: 100 * Fineness);
    }

    public IEnumerator<Wait> ImportCurrentAvatar()
    {
        if (Session is { } session) yield return session.Start(session.ReadAgain(StudentDataKey.AvatarData));
        _currentAvatar = StudentFigure.Look;
        AvatarItemManager.LoadAvatar(_currentAvatar);
        _avatarLoaded = _editorPanel.IsInteractable = true;
    }

    public IEnumerator<Wait> ImportCurrentGallery()
    {
        if (Session is { } session) yield return session.Start(session.ReadAgain(StudentDataKey.AvatarGallery));
        _galleryText = Session?.AvatarGallery ?? "";
        if (_galleryText == "" || _galleryText.Equals("null", StringComparison.OrdinalIgnoreCase)) _galleryText = TestGalleryText.Text;
        _galleryLoaded = true;
    }

    public IEnumerator<Wait> ImportGallery()
    {
        while (!_galleryLoaded || !_avatarLoaded) yield return Wait.Frame;
        _gallery.AddRange(ReadGallery());
        _saved.AddRange(_gallery.Select(JsonRecord.Write).Zip(JsonNode.Parse(_galleryText)!.AsArray()));
        while (_gallery.Count <= Purchase.Paid(Slot).DefaultIfEmpty().Max()) Open();
        if (Session is { HasAvatar: false } && _galleryText != TestGalleryText.Text)
        {
            // Nobody knows which of the looks was worn last: any other one would be written over the first.
            _currentAvatar = _gallery[0];
            AvatarItemManager.LoadAvatar(_currentAvatar);
        }
        for (var i = 0; i < Math.Max(Slots, _gallery.Count); i++)
        {
            var thing = _galleryButton.Copy(_galleryGrid);
            thing.IsActive = true;
            var slot = thing.Get<GallerySlot>()!;
            _allGalleryButtons.Add(slot);
            slot.Setup(i);
            if (i < _gallery.Count) slot.ShowPurchased(_load, _loadAvatarColor); // its picture comes later
            else slot.ShowLocked(_lockedText, _galleryLockedColor);
        }
        _galleryGrid.GetAbove<UIScrollViewHelper>()!.Setup(0);
        _currentGalleryIndex = Math.Max(0, _gallery.FindIndex(avatar => avatar.IsEqual(_currentAvatar)));
        _isBuilt = true;
        UpdateBitsAndLevel(this, EventArgs.Empty);
        for (var i = 0; i < _gallery.Count; i++)
        {
            ShowKept(i);
            yield return Wait.Frame; // a picture takes its time
        }
    }

    /// <summary>Opens the gallery, or closes it. What is worked on goes into its slot.</summary>
    public IEnumerator<Wait> LoadGalleryPictures()
    {
        while (!_isBuilt) yield return Wait.Frame;
        ShowPanel(_galleryPanel.Alpha < 0.5f);
        UpdateCurrentGalleryPicture();
    }

    public IEnumerator<Wait> UpdateGalleryPictureNextFrame()
    {
        if (!_isBuilt) yield break;
        AvatarItemManager.SaveAvatar(_gallery[_currentGalleryIndex]);
        ShowKept(_currentGalleryIndex);
    }

    public IEnumerator<Wait> SaveAvatarAndGallery()
    {
        if (!_avatarLoaded) yield break; // nothing could be changed yet
        var until = Clock.RealNow + LongestWait;
        while (!_isBuilt && Clock.RealNow < until) yield return Wait.Frame;
        if (!_isBuilt) yield break; // nobody knows which slot it belongs to, and the child may want to leave
        var avatar = _gallery[_currentGalleryIndex];
        AvatarItemManager.SaveAvatar(avatar);
        if (Session is { } session)
        {
            session.Avatar = avatar;
            if (session.MaySave(StudentDataKey.AvatarData) && JsonRecord.Write(avatar) is var look && look != _worn)
            {
                Outbox.Instance.Change(RecordChange.To(StudentDataKey.AvatarData).Set(avatar, old: session.StoredAvatar),
                    _payments.GetValueOrDefault(_currentGalleryIndex));
                session.StoredAvatar = JsonNode.Parse(look)!.AsObject();
                _worn = look;
            }
            SaveGallery(session);
        }
        _timerFsm.Live?.Send("ResetTimer");
    }

    public void UpdateBitsAndLevel(object? sender, EventArgs eventArgs)
    {
        var rewards = Singleton<RewardsData>.Instance;
        while (_payments.TryGetValue(_gallery.Count - 1, out var payment) && Purchase.IsLost(payment, Slot, _gallery.Count - 1)) Close();
        foreach (var slot in _allGalleryButtons)
        {
            if (slot.IsPurchased || slot.Index < _gallery.Count) continue;
            if (rewards.Level < slot.LockLevel)
                slot.ShowLocked(_level + slot.LockLevel.ToString(CultureInfo.InvariantCulture), _galleryLockedColor);
            else if (slot.Index == _gallery.Count)
            {
                var isEnough = rewards.BoosterBits >= slot.Price;
                slot.ShowPrice(isEnough ? _priceColor : _priceColorNotEnough, isEnough, CanBuy);
            }
        }
    }

    /// <summary>
    /// The first tap lets the price breathe, the next one pays. Then the gallery shows that the look before is still there.
    /// </summary>
    internal static void Buy(GallerySlot slot)
    {
        var (gallery, price) = (_customizer.Value!, slot.Price);
        var isMeant = gallery._offered == slot;
        gallery.Offer(isMeant ? null : slot);
        var payment = isMeant ? Purchase.Make(Slot, slot.Index, price) : null;
        if (payment != null)
        {
            gallery._payments[slot.Index] = payment;
            PurchaseNextSlot(price);
            gallery.TriggerSave();
        }
        slot.Machine.Send(payment != null ? "Paid" : "NotPaid");
    }

    /// <summary>Takes off what could not be paid for after all. The looks here lose it as those in the cloud do.</summary>
    internal static void TakeOff(RecordChange change)
    {
        if (_customizer.Value.Live is not { _isBuilt: true } gallery) return;
        for (var i = 0; i < gallery._gallery.Count; i++)
        {
            var (look, stored) = gallery._saved[i];
            change.ApplyTo(ref stored);
            gallery._saved[i] = (Without(look), stored);
            var now = JsonRecord.Write(gallery._gallery[i]);
            if (Without(now) is var changed && changed == now) continue;
            gallery._gallery[i] = JsonRecord.Read<NVAvatar>(changed);
            gallery.ShowKept(i);
        }
        if (Session is not { StoredAvatar: { } worn }) return;
        JsonNode? known = worn;
        change.ApplyTo(ref known);
        Session.StoredAvatar = known!.AsObject();

        string Without(string look)
        {
            var record = JsonNode.Parse(look);
            change.ApplyTo(ref record);
            return JsonRecord.Write(JsonRecord.Read<NVAvatar>(record!));
        }
    }

    protected override void Created()
    {
        _customizer.Value = this;
        _currentAvatar = StudentFigure.Look;
        ShowPanel(false);
        _editorPanel.IsInteractable = false;
        Singleton<RewardsData>.Instance.BoosterBitsChanged += UpdateBitsAndLevel;
        GlobalEventManager.Instance!.OnLeave += KeepLook;
    }

    protected override void Started()
    {
        Start(ImportCurrentAvatar());
        Start(ImportCurrentGallery());
        Start(ImportGallery());
    }

    protected override void Destroyed()
    {
        Singleton<RewardsData>.Instance.BoosterBitsChanged -= UpdateBitsAndLevel;
        GlobalEventManager.Instance.Live?.OnLeave -= KeepLook;
        if (_customizer.Value == this) _customizer.Value = null;
    }

    /// <summary>Saves the look when the student leaves.</summary>
    void KeepLook(object? sender, EventArgs args)
    {
        if (_isBuilt) TriggerSave();
    }

    /// <summary>What can't be read is left as it is in the cloud.</summary>
    List<NVAvatar> ReadGallery()
    {
        try
        {
            if (JsonRecord.Read<List<NVAvatar>>(_galleryText) is { Count: > 0 } gallery) return gallery;
        }
        catch (JsonException)
        {
            Log.Warning("AvatarCustomization Gallery Text Error:\n" + _galleryText);
            _isBroken = true;
        }
        _galleryText = TestGalleryText.Text;
        return JsonRecord.Read<List<NVAvatar>>(_galleryText);
    }

    /// <summary>Adds a slot with a plain look.</summary>
    void Open()
    {
        var (place, look) = (_gallery.Count, new NVAvatar());
        _gallery.Add(look);
        _saved.Add(Saved(look));
        if (MaySaveGallery) Outbox.Instance.Change(ToGallery().Grow(place, look), _payments.GetValueOrDefault(place));
    }

    /// <summary>Closes the last slot, as another machine has spent the bits for it: the look before it is worn again.</summary>
    void Close()
    {
        var closed = _gallery.Count - 1;
        _payments.Remove(closed);
        _gallery.RemoveAt(closed);
        _saved.RemoveAt(closed);
        _allGalleryButtons[closed].TakeBack();
        _worn = ""; // the look that was refused is not what the next one replaces
        Session?.StoredAvatar = null;
        if (_currentGalleryIndex != closed) return;
        _currentGalleryIndex = closed - 1;
        AvatarItemManager.LoadAvatar(_gallery[_currentGalleryIndex]);
        ShowKept(_currentGalleryIndex);
    }

    /// <summary>Saves what has changed of the gallery: on another machine, the student may have worked on another look.</summary>
    void SaveGallery(SessionDataManager session)
    {
        if (!MaySaveGallery) return;
        session.AvatarGallery = JsonRecord.Write(_gallery);
        for (var i = 0; i < _gallery.Count; i++)
        {
            var now = Saved(_gallery[i]);
            if (now.Look == _saved[i].Look) continue;
            Outbox.Instance.Change(ToGallery().SetItem(i, _gallery[i], old: _saved[i].Stored), _payments.GetValueOrDefault(i));
            _saved[i] = now;
        }
    }

    static (string Look, JsonNode? Stored) Saved(NVAvatar avatar)
    {
        var look = JsonRecord.Write(avatar);
        return (look, JsonNode.Parse(look));
    }

    RecordChange ToGallery() => RecordChange.To(StudentDataKey.AvatarGallery, JsonRecord.Read<List<NVAvatar>>(TestGalleryText.Text));

    void ShowKept(int index)
    {
        var slot = _allGalleryButtons[index];
        slot.ShowPicture(TakeGallerySnapshot(_gallery[index]));
        slot.ShowPurchased(_load, _loadAvatarColor);
        for (var i = 0; i < _allGalleryButtons.Count; i++) _allGalleryButtons[i].ShowChosen(i == _currentGalleryIndex);
    }

    void Offer(GallerySlot? slot)
    {
        _offered.Live?.ShowOffer(false);
        _offered = slot;
        _tap.Begin();
        if (slot == null) return;
        slot.ShowOffer(true);
        OwnLanguage.Say(Singleton<RewardsData>.Instance.BoosterBits >= slot.Price ? _tapAgain : _tooDear, AudioChannel.SingleSound);
    }

    void ShowPanel(bool isOpen)
    {
        Offer(null);
        var panel = _galleryPanel.Object;
        if (isOpen)
        {
            (_focusBefore, Focus.Container) = (Focus.Current, panel); // keys don't get to what it covers
            Focus.Set(_allGalleryButtons[_currentGalleryIndex].Object, Focus.IsShown);
        }
        else if (Focus.Container == panel)
        {
            Focus.Container = null;
            Focus.Set(_focusBefore.Live, Focus.IsShown);
        }
        (_galleryPanel.Alpha, _galleryPanel.BlocksPointer, _galleryPanel.IsInteractable) = (isOpen ? 1 : 0, true, isOpen);
    }

    /// <summary>A closed gallery goes on to catch taps for a moment.</summary>
    protected override void Update()
    {
        if (!_galleryPanel.IsInteractable && IsSettled) _galleryPanel.BlocksPointer = false;
        if (Keys.AnyWentDown) TimerManager.Instance.Live?.RestartTimeoutTimer(false); // whoever dresses a figure is there
    }
}
