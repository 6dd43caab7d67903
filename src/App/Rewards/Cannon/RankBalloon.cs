using System.Globalization;
using NV.Input;

namespace NV.Rewards.Cannon;

/// <summary>A balloon on a rope that rises with each rank that is bought. At the top it gets a crown.</summary>
public class RankBalloon : Component
{
    /// <summary>The event that lets the guide say so.</summary>
    internal const string TooDear = "Too dear";

    /// <summary>How far it is from one rank to the next, and how many seconds a balloon takes.</summary>
    const float Step = 49 / 120f, RiseTime = 0.8f;

    const float Growth = 1.12f, GrowTime = 0.25f;

    internal NibbitCannon _record = null!;
    internal NibbitCannonUpgrade _upgrade;

    /// <summary>Says the balloon's name when it is sent an event of that name.</summary>
    internal StateMachine _guide = null!;
    internal string _name = "";

    internal SceneObject _balloon = null!, _plain = null!, _crowned = null!;

    /// <summary>The arrows beside a balloon that may rise.</summary>
    internal SceneObject _arrows = null!;

    /// <summary>The rope from the winch up to the balloon.</summary>
    internal Sprite _rope = null!;

    /// <summary>The rings, one for each rank, and the dots of the way that is left.</summary>
    internal SceneObject[] _rings = [], _dots = [];

    internal SceneObject _goal = null!, _winch = null!, _emptyWinch = null!, _owned = null!;

    /// <summary>The price and the picture of a bit beside it.</summary>
    internal SceneObject _cost = null!;
    internal Label _price = null!;
    internal Clickable _touch = null!;
    internal AudioClip? _sound;

    readonly DoubleTap _tap = new();
    float _lowest;

    protected override void Created()
    {
        _lowest = _balloon.LocalPosition.Y;
        _touch.PointerClick += (_, _) => Buy();
        _balloon.Get<Clickable>()!.PointerClick += (_, _) => _guide.Send(_name);
    }

    /// <summary>Shows that it is the one that is spoken of, and that its price is below it.</summary>
    public void Nod()
    {
        foreach (var thing in (SceneObject[])[_balloon, _touch.Object])
            Tween.Scale(thing, Growth, GrowTime).Then(() => Tween.Scale(thing, 1, GrowTime));
    }

    protected override void SwitchedOn()
    {
        Singleton<RewardsData>.Instance.BoosterBitsChanged += ShowPrice;
        Place(_balloon, _lowest + Rank * Step);
        ShowPrice(this, EventArgs.Empty);
        ShowWay();
    }

    protected override void SwitchedOff() => Singleton<RewardsData>.Instance.BoosterBitsChanged -= ShowPrice;

    protected override void Update() => ShowWay();

    int Rank => _record.RankOf(_upgrade);

    void Buy()
    {
        if (!_tap.IsOver) return;
        if (!_record.Buy(_upgrade))
        {
            _guide.Send(TooDear);
            return;
        }
        _tap.Begin(RiseTime); // the next price is another one
        AudioManager.PlayEffect(_sound);
        ShowPrice(this, EventArgs.Empty);
        if (Focus.IsShown) ScreenReader.Read(Focus.Current); // what the next rank costs
    }

    void ShowPrice(object? sender, EventArgs args)
    {
        var (isTop, canBuy) = (Rank >= NibbitCannon.TopRank, _record.CanBuy(_upgrade));
        _cost.IsActive = !isTop;
        _price.Text = _record.PriceOf(_upgrade).ToString(CultureInfo.InvariantCulture);
        _price.Color = _price.Color.WithAlpha(canBuy ? 1 : 0.45f);
        Tween.MoveLocal(_balloon, Axis.Y, _lowest + Rank * Step, RiseTime).Ease(Ease.InOutSine); // down if a rank was taken back
        (_winch.IsActive, _emptyWinch.IsActive, _owned.IsActive) = (canBuy || isTop, !canBuy && !isTop, isTop);
        (_touch.Enabled, _arrows.IsActive) = (!isTop, canBuy);
        if (_touch.Get<ScreenReaderElement>() is not { } read) return;
        read.Prefix = isTop ? "" : ShellTexts.With($"{_price.Text} bits").In(read.SpokenLanguage);
        ShopItem.TellMissing(read, isTop ? 0 : _record.PriceOf(_upgrade), Singleton<RewardsData>.Instance.BoosterBits);
    }

    void ShowWay()
    {
        var height = _balloon.LocalPosition.Y;
        var isTop = height > _lowest + (NibbitCannon.TopRank - 0.02f) * Step;
        (_crowned.IsActive, _plain.IsActive, _goal.IsActive) = (isTop, !isTop, !isTop);
        for (var i = 0; i < _rings.Length; i++) _rings[i].IsActive = height > _lowest + (i + 0.9f) * Step;
        foreach (var dot in _dots) dot.IsActive = dot.LocalPosition.Y > height + 0.85f;
        var (bottom, top) = (_lowest - 1.05f, height - 0.7f);
        _rope.Size = _rope.Size with { Y = top - bottom };
        Place(_rope.Object, (top + bottom) / 2);
    }

    static void Place(SceneObject thing, float y) => thing.LocalPosition = thing.LocalPosition with { Y = y };
}
