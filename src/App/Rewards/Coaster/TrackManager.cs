using System.Globalization;
using NV.Activities;
using NV.Cloud.DTO;
using NV.Input;
using NV.Network.Cloud.Session;

namespace NV.Rewards.Coaster;

/// <summary>
/// The student's ride: five pieces that it buys, between sections that are always there. Nothing is paid or refunded but with the change
/// of the layout itself, in one step.
/// </summary>
public class TrackManager : Component
{
    const int Slots = 5;

    /// <summary>How many seconds it takes until the next ride can be built.</summary>
    const float EndTime = 2.25f;

    const float CheerSpeed = 0.6f;

    static readonly Vector2 _placeSize = new(1.58f, 2);

    internal CoasterCart _cart = null!;

    /// <summary>Where pieces stand in the ride, in their order.</summary>
    internal SceneObject[] _locations = [];

    /// <summary>Asleep, by their numbers. The first costs nothing, and lies where nothing was bought.</summary>
    internal SceneObject[] _trackParts = [];

    /// <summary>The start and what follows between the pieces.</summary>
    internal TrackSplines[] _splines = [];

    internal ShopMenu ShopMenu = null!;
    internal float SellBackRate = 0.75f;

    /// <summary>The rider who cheers before the last stretch.</summary>
    internal RiderAnimator? _nibbitInStore;

    /// <summary>What lies in the places on the screen, and what shows that a piece can be put there.</summary>
    internal Sprite[] _places = [];
    internal SceneObject[] _marks = [];

    /// <summary>How the pieces look there, by their numbers.</summary>
    internal Picture[] _looks = [];

    /// <summary>What is shown while pieces are placed, and while rider and cart are chosen.</summary>
    internal SceneObject _pieceView = null!, _choiceView = null!;

    /// <summary>The cart with its rider and the button that lets it go, in both views.</summary>
    internal SceneObject _look = null!, _go = null!;
    internal Vector3 _lookByTrack, _lookInChoice, _goByTrack, _goInChoice;
    internal float _smallLook = 1 / 3f;

    /// <summary>Follows the pointer while a piece is dragged.</summary>
    internal Sprite _held = null!;

    /// <summary>Shows a student who has nothing yet how pieces are placed.</summary>
    internal HelpingHand _hand = null!;

    internal AudioClip? _chosenSound, _placedSound, _noSound;

    readonly TrackSplines?[] _dynamicSplines = new TrackSplines?[Slots];
    readonly SceneObject?[] _setTracks = new SceneObject?[Slots];
    readonly int[] _trackIds = new int[Slots];
    StateMachine _fsm = null!;
    TrackSplines _currentPath = null!;
    PointerEvent? _carrying;
    int _selectedTrack, _cost, _at, _atInSegment;

    static RewardsData Rewards => Singleton<RewardsData>.Instance;

    public IReadOnlyList<int> TrackIds => _trackIds;

    /// <summary>Whether a piece has been chosen and not been placed yet.</summary>
    public bool HasChosen => _selectedTrack != 0;

    public void ShopTabShift(object? sender, GenericEventArgs<string> args)
    {
        Choose(0, 0);
        _hand.Stop();
        ShowView(args.Value == "colors", 0.25f);
        if (args.Value == "colors") _cart.SetCartNibbitButtonState();
    }

    /// <summary>Shows all that a ride is built with where it stood before.</summary>
    public void ShowBuilder()
    {
        ShowPaid();
        ShowView(_choiceView.IsActive, 0);
        Offer(NavButtons.Pause, true);
        Offer(NavButtons.CenterButton, true);
    }

    public void ItemClicked(object? sender, GenericEventArgs<ShopItemData> args)
    {
        Choose(int.TryParse(args.Value.Id, CultureInfo.InvariantCulture, out var track) ? track : 0, args.Value.Cost);
        AudioManager.PlayEffect(_chosenSound);
        if (Focus.IsShown && Array.Find(_marks, static mark => mark.IsActive) is { } free) Focus.Set(free.Parent); // arrows lead on
    }

    /// <summary>
    /// Buys the chosen piece for a place, and sells the one that lay there. Nothing happens without a choice, without enough bits, or
    /// where the same piece lies already.
    /// </summary>
    public void SetTrackLocation(int location)
    {
        ShowPaid();
        if (!HasChosen || _trackIds[location] == _selectedTrack || !Buy(location))
        {
            AudioManager.PlayEffect(_noSound);
            return;
        }
        SetTrack(_selectedTrack, location);
        Choose(0, 0);
        _hand.Stop();
        _hand.IsOn = false; // whoever has placed one knows how
        AudioManager.PlayEffect(_placedSound);
        if (Focus.IsShown) ScreenReader.Read(Focus.Current);
        Tweens.Finish(_places[location].Object);
        Tween.Scale(_places[location].Object, 1.25f, 0.12f).Then(() => Tween.Scale(_places[location].Object, 1, 0.2f));
    }

    public void SetTrack(int trackId, int trackLocation)
    {
        _setTracks[trackLocation].Live?.Destroy();
        _trackIds[trackLocation] = trackId;
        var known = trackId >= 0 && trackId < _trackParts.Length ? trackId : 0;
        var track = _trackParts[known].Copy(_locations[trackLocation]);
        (track.LocalPosition, track.LocalRotation, track.IsActive) = (Vector3.Zero, Quaternion.Identity, true);
        _setTracks[trackLocation] = track;
        _dynamicSplines[trackLocation] = track.Get<TrackSplines>();
        _places[trackLocation].Picture = _looks[known];
        if (_places[trackLocation].Object.Parent?.Get<ScreenReaderElement>() is { } read)
            read.Look = ShopMenu.GetItem(known.ToString(CultureInfo.InvariantCulture))?.Name ?? "";
    }

    /// <summary>Keeps rider and cart; pieces are kept as they are bought.</summary>
    public void SaveDataChanges()
    {
        ShowPaid();
        if (!SessionData.Instance.SessionActive || Rewards.NibbitCoasterSaveData == Layout(_trackIds)) return;
        Rewards.NibbitCoasterSaveData = Layout(_trackIds);
        Rewards.SaveChanges();
    }

    public void Reset()
    {
        Choose(0, 0);
        (_at, _atInSegment, _currentPath) = (0, 0, _splines[0]);
        _cart.Reset(_currentPath.Splines[0]);
    }

    public void Play()
    {
        Offer(NavButtons.CenterButton, false); // nobody leaves a cart on its way
        Rewards.ArrivedAtRewards();
        _cart.Play(_currentPath.Splines[_atInSegment]);
    }

    public void NextTrack()
    {
        TimerManager.Instance?.RestartTimeoutTimer(false); // whoever rides need not touch anything
        if (++_atInSegment >= _currentPath.Splines.Count)
        {
            _atInSegment = 0;
            var next = _at switch
            {
                0 => _dynamicSplines[0], 1 => _dynamicSplines[1], 2 => _splines[1], 3 => _dynamicSplines[2], 4 => _dynamicSplines[3],
                5 => _splines[2], 6 => _dynamicSplines[4], 7 => _splines[3], 8 => null, _ => _currentPath,
            };
            if (_at == 6 && _nibbitInStore.Live is { } fan)
            {
                fan.Speed = CheerSpeed;
                fan.SetTrigger(NibbitAnimation.Exit);
            }
            _at++;
            if (next == null)
            {
                Start(EndRide());
                return;
            }
            _currentPath = next;
        }
        _cart.MoveToSpline(_currentPath.Splines[_atInSegment]);
    }

    public IEnumerator<Wait> EndRide()
    {
        _cart.Stop();
        yield return Wait.Seconds(EndTime);
        _fsm.Send("Reset");
    }

    protected override void Created()
    {
        _fsm = Get<StateMachine>()!;
        ShopMenu.ItemPressed += ItemClicked;
        ShopMenu.TabPressed += ShopTabShift;
        _cart.Get<SplineFollower>()!.EndReached += (_, _) => NextTrack();
        Rewards.BoosterBitsChanged += OnBitsChanged;
    }

    protected override void Destroyed() => Rewards.BoosterBitsChanged -= OnBitsChanged;

    protected override void Started()
    {
        _currentPath = _splines[0];
        var (tracks, rider, cart) = Read(Rewards.NibbitCoasterSaveData, warns: true);
        for (var i = 0; i < Slots; i++) SetTrack(tracks[i], i);
        _cart.SetNibbit(rider);
        _cart.SetCart(cart);
        Choose(0, 0);
        foreach (var ware in ShopMenu._itemShopScrollHelper.Items.Keys)
        {
            ware.DragStart += Take;
            ware.Drag += (_, args) => Carry(args);
            ware.DragEnd += Drop;
        }
        if (ShopMenu._itemShopScrollHelper.Items.Keys.First() is { IsOn: true } cheapest && tracks.All(static track => track == 0))
            _hand.ShowOnce(cheapest.Object, _places[0].Object);
    }

    /// <summary>Ends a drag that nobody hears of while a screen lies over the game: the piece must not stay in the air.</summary>
    protected override void Update()
    {
        if (_carrying is { IsHeld: false }) (_carrying, _held.Object.IsActive) = (null, false);
    }

    void Take(object? sender, PointerEventArgs args)
    {
        _carrying = args.EventData;
        ShopMenu.ItemShopPressed(sender, args);
        (_held.Picture, _held.Object.IsActive) = (_looks[_selectedTrack], true);
        Carry(args);
    }

    void Carry(PointerEventArgs args)
    {
        if (Camera.Main is not { } camera) return;
        var place = camera.ScreenToWorld(args.EventData!.Position);
        _held.Object.Position = new(place.X, place.Y, _held.Object.Position.Z);
    }

    /// <summary>Places the piece where it was dropped. Beside all places it stays chosen, for a tap on one of them.</summary>
    void Drop(object? sender, PointerEventArgs args)
    {
        _held.Object.IsActive = false;
        if (args.EventData is { IsLost: true }) return;
        for (var i = 0; i < Slots; i++)
        {
            var way = _held.Object.Position - _places[i].Object.Position;
            if (MathF.Abs(way.X) < _placeSize.X / 2 && MathF.Abs(way.Y) < _placeSize.Y / 2) _fsm.Send($"Place {i + 1}");
        }
    }

    /// <summary>The layout that a text says; the plain one if it can't be read.</summary>
    static (int[] Tracks, int Rider, int Cart) Read(string? layout, bool warns)
    {
        var tracks = new int[Slots];
        if (layout?.Split('|') is not [var pieces, var rider, var cart]) return (tracks, 0, 0);
        var known = pieces.Split(',').Select(Number).OfType<int>().ToArray();
        if (known.Length == Slots) tracks = known;
        else if (warns) Log.Warning("ActivitySaveData 'Tracks' not valid. Defaulting.");
        return (tracks, Number(rider) ?? 0, Number(cart) ?? 0);

        static int? Number(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;
    }

    /// <summary>
    /// Shows the pieces that are paid for. If the bits for one turn out to have been spent on another machine, the old piece is back.
    /// </summary>
    void ShowPaid()
    {
        if (_setTracks[0] is null) return; // nothing has been restored yet
        var tracks = Read(Rewards.NibbitCoasterSaveData, warns: false).Tracks;
        for (var i = 0; i < Slots; i++)
            if (tracks[i] != _trackIds[i]) SetTrack(tracks[i], i);
    }

    /// <summary>What is ridden on stays until the ride is over.</summary>
    void OnBitsChanged(object? sender, EventArgs args)
    {
        if (_go.IsActiveInScene) ShowPaid();
    }

    string Layout(IEnumerable<int> tracks) => string.Create(CultureInfo.InvariantCulture,
        $"{string.Join(',', tracks.Select(track => track.ToString(CultureInfo.InvariantCulture)))}|{_cart.NibbitId}|{_cart.CartId}");

    bool Buy(int location)
    {
        var old = ShopMenu.GetItem(_trackIds[location].ToString(CultureInfo.InvariantCulture));
        var refund = (int)MathF.Ceiling(SellBackRate * (old?.Cost ?? 0));
        var tracks = _trackIds.ToArray();
        tracks[location] = _selectedTrack;
        BoughtItem piece = new() { Kind = $"coaster-{location + 1}", Id = _selectedTrack, Price = _cost };
        return Rewards.BuyTrack(piece, refund, Layout(tracks)) != null;
    }

    static void Offer(NavButtons button, bool isOn) => button.Find()?.Enabled = isOn;

    void ShowView(bool isChoice, float seconds)
    {
        (_pieceView.IsActive, _choiceView.IsActive) = (!isChoice, isChoice);
        Tween.Move(_look, isChoice ? _lookInChoice : _lookByTrack, seconds);
        Tween.Scale(_look, isChoice ? 1 : _smallLook, seconds);
        Tween.Move(_go, isChoice ? _goInChoice : _goByTrack, seconds);
    }

    void Choose(int track, int cost)
    {
        (_selectedTrack, _cost) = (track, cost);
        for (var i = 0; i < _marks.Length; i++) _marks[i].IsActive = HasChosen && _trackIds[i] != track;
    }
}
