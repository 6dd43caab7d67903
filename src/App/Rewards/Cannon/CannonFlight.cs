namespace NV.Rewards.Cannon;

/// <summary>
/// A flight out of the cannon. Balloons that are touched hang on, and pushing off from one that pops leads further; so do arrows. It goes
/// in fixed steps, so that it ends at the same place on each machine.
/// </summary>
public class CannonFlight : Component
{
    /// <summary>How many metres a unit has.</summary>
    public const float Metres = 4;

    /// <summary>The forces of the flight, in units a second, each second, and how much of the speed the air takes.</summary>
    const float Gravity = 3f, Drag = 0.11f, FastestFall = 2.6f, Slowest = 1.4f;

    /// <summary>How high anybody flies at most, and how high whoever lies on the ground is.</summary>
    const float Highest = 7.5f, Ground = 0.62f;

    /// <summary>The height below which a parachute opens for whoever has no balloon left, and how it falls.</summary>
    const float ParachuteHeight = 1.7f, ParachuteFall = 0.75f, ParachuteDrag = 0.7f;

    /// <summary>The part of its weight that each balloon carries.</summary>
    const float Lift = 0.09f;

    const float ArrowTime = 1, StarTime = 3, ArrowSpeed = 7.5f;
    const float Reach = 0.8f;

    /// <summary>
    /// The height above which everything sinks below the flyer, how much it sinks for each unit beyond that, and how far the land does at
    /// most.
    /// </summary>
    const float SinksFrom = 2.2f, Sinks = 0.95f, MostSunk = 170 / 120f;

    /// <summary>How far the flyer comes forward on the screen.</summary>
    const float Forward = 0.55f;

    /// <summary>Balloons in the air: degrees to each side, and seconds from one to the other.</summary>
    const float Sway = 6, SwayTime = 1.3f;

    /// <summary>The ground below the cannon's mouth, where distances begin.</summary>
    internal static readonly Vector3 Begin = new((527 - 640) / 120f, (360 - 590) / 120f, 0);

    /// <summary>Where the hidden star hangs.</summary>
    internal static readonly Vector2 StarPlace = new(46, 4);

    internal NibbitCannon _record = null!;

    /// <summary>
    /// The game's: it hears "Caught" with the first balloon of all, and "Landed". All scenery moves as "xSpeed" and "heightDifferential"
    /// say.
    /// </summary>
    internal StateMachine _play = null!;

    /// <summary>What is passed by: the cannon, the flag of the record, and all that hangs in the air.</summary>
    internal SceneObject _air = null!;

    internal SceneObject _land = null!, _recordFlag = null!;
    internal Label _recordText = null!;
    internal SceneObject[] _balloons = [], _arrows = [];

    /// <summary>The balloon that has to be found, with its cloud.</summary>
    internal SceneObject _star = null!;

    internal SceneObject _flyer = null!, _calm = null!, _boosted = null!, _parachute = null!;

    /// <summary>The part of the flyer that turns in the air.</summary>
    internal SceneObject _body = null!;

    internal ClippedBalloons _clip = null!;
    internal Particles _burst = null!;
    internal FlightBar _bar = null!;
    internal NibbitCannon_Scroller _scroller = null!;

    /// <summary>The scenery, which passes by and comes again from the right.</summary>
    internal NibbitCannon_Mover[] _scenery = [];

    internal AudioClip? _catchSound, _popSound, _arrowSound, _starSound, _recordSound;

    AirRow? _inBalloons, _inArrows;
    Vector2 _place, _before, _speed;
    float _boost;
    bool _hasCaught, _isRecord;

    /// <summary>Decides where all hangs in the next flight.</summary>
    int _seed;

    public bool IsFlying { get; private set; }

    /// <summary>How far the flight has gone, in metres.</summary>
    public float Distance => Math.Max(0, _place.X * Metres);

    /// <summary>Prepares a flight: all is at its beginning, and as much is in the air as has been bought.</summary>
    public void Prepare() => Prepare(_seed);

    internal void Prepare(int seed)
    {
        _inBalloons = new(_balloons, 2.4f, 4.2f - 0.35f * _record.RankOf(NibbitCannonUpgrade.BalloonsInAir), new(1.3f, 4.1f), seed);
        _inArrows = new(_arrows, 5, 18 - 2 * _record.RankOf(NibbitCannonUpgrade.BoosterArrowsInAir), new(1.6f, 3.9f), seed / 2);
        var hasStar = _record.GetEasterEggBalloonObtained();
        _star.IsActive = !hasStar;
        _clip.Begin(1 + _record.RankOf(NibbitCannonUpgrade.BalloonClipCapacity), hasStar);
        var best = _record.GetBestDistance();
        _recordText.Text = FlightBar.Write(best);
        _recordFlag.LocalPosition = _recordFlag.LocalPosition with { X = Begin.X + best / Metres };
        _bar.Show(0, best, _clip);
        (_place, _before, _speed, _boost) = (default, default, default, 0);
        IsFlying = _isRecord = _flyer.IsActive = false;
        _air.IsActive = _bar.Object.IsActive = true;
        _scroller.Reset();
        Show(new(0, SinksFrom));
        StandStill();
    }

    /// <param name="from">On the screen.</param>
    /// <param name="angle">Degrees above the ground.</param>
    /// <param name="power">From 0 to 1.</param>
    public void Launch(Vector3 from, float angle, float power)
    {
        _speed = LaunchSpeed(angle, power);
        _place = _before = new(from.X - Begin.X, from.Y - Begin.Y);
        IsFlying = _flyer.IsActive = true;
        _seed = Chance.Int(0, int.MaxValue);
    }

    /// <summary>Where somebody would be after each step of time if there were nothing in the air.</summary>
    public IEnumerable<Vector3> Way(Vector3 from, float angle, float power, float step, int count)
    {
        var (place, speed) = (new Vector2(from.X - Begin.X, from.Y - Begin.Y), LaunchSpeed(angle, power));
        for (var i = 0; i < count; i++)
        {
            for (var time = 0f; time < step; time += Clock.FixedDelta) Move(ref place, ref speed, 1, Drag, FastestFall);
            yield return Begin + new Vector3(place, 0);
        }
    }

    /// <summary>Hides the flight after a landing, to make room for what comes of it.</summary>
    public void Leave() => _air.IsActive = _flyer.IsActive = _bar.Object.IsActive = false;

    /// <summary>Lets a balloon pop and pushes off from it. False if none is left.</summary>
    public bool Pop() => Pop(1);

    protected override void Created() => _seed = Chance.Int(0, int.MaxValue);

    protected override void Started()
    {
        for (var i = 0; i < _balloons.Length; i++)
        {
            _balloons[i].LocalAngle = -Sway;
            Tween.RotateLocal(_balloons[i], new(0, 0, Sway), SwayTime + 0.13f * (i % 5)).Ease(Ease.InOutSine).Repeat(thereAndBack: true);
        }
    }

    protected override void FixedUpdate()
    {
        if (!IsFlying) return;
        _before = _place;
        var falls = _speed.Y < 0 && _boost <= 0 && _place.Y < ParachuteHeight && _clip.Count == 0;
        _parachute.IsActive = falls;
        if (_boost > 0)
        {
            _boost -= Clock.FixedDelta;
            _speed = Vector2.Lerp(_speed, new(ArrowSpeed, 0.9f), 0.12f);
        }
        var weight = _boost > 0 ? 0 : 1 - Lift * _clip.Count;
        Move(ref _place, ref _speed, weight, falls ? ParachuteDrag : Drag, falls ? ParachuteFall : FastestFall);
        Meet();
        if (!_isRecord && Distance > _record.GetBestDistance()) Celebrate();
        if (_place.Y > Ground || Pop(0.8f)) return;
        _place.Y = Ground;
        IsFlying = _parachute.IsActive = false;
        StandStill();
        _play.Send("Landed");
    }

    protected override void Update()
    {
        if (!IsFlying) return;
        var (x, height) = (_air.LocalPosition.X, _land.LocalPosition.Y);
        Show(Vector2.Lerp(_before, _place, Clock.PartOfStep));
        if (Clock.Delta > 0)
        {
            _play.Set("xSpeed", (x - _air.LocalPosition.X) / Clock.Delta);
            _play.Set("heightDifferential", (_land.LocalPosition.Y - height) / Clock.Delta);
        }
        foreach (var thing in _scenery)
            if (!thing.Object.IsActive)
            {
                thing.Object.Position = thing.Object.Position with { X = -thing._xLimit };
                thing.Object.IsActive = true;
            }
        _bar.Show(Distance, _record.GetBestDistance(), _clip);
    }

    Vector2 LaunchSpeed(float angle, float power)
    {
        var (up, right) = MathF.SinCos(float.DegreesToRadians(angle));
        return new Vector2(right, up) * (3.4f + 3.6f * power + 0.5f * _record.RankOf(NibbitCannonUpgrade.CannonPower));
    }

    static void Move(ref Vector2 place, ref Vector2 speed, float weight, float drag, float fastestFall)
    {
        speed.X = Math.Max(Math.Min(speed.X, Slowest), speed.X * (1 - drag * Clock.FixedDelta));
        speed.Y = Math.Clamp(speed.Y - Gravity * weight * Clock.FixedDelta, -fastestFall, Math.Max(0, Highest - place.Y));
        place += speed * Clock.FixedDelta;
    }

    void Meet()
    {
        if (_inBalloons!.Meet(_place, Reach) is { } balloon)
        {
            if (!_clip.Take(balloon)) Push(0.5f);
            else
            {
                AudioManager.PlayEffect(_catchSound);
                if (!_hasCaught) _play.Send("Caught");
                _hasCaught = true;
            }
        }
        if (_inArrows!.Meet(_place, Reach) != null) Boost(ArrowTime, _arrowSound);
        if (!_star.IsActive || Vector2.Distance(_place, StarPlace) > 1.3f) return;
        _star.IsActive = false;
        _record.SetEasterEggBalloonObtained(true);
        Boost(StarTime, _starSound);
        _burst.Play();
    }

    void Boost(float seconds, AudioClip? sound)
    {
        _boost = seconds;
        AudioManager.PlayEffect(sound);
    }

    bool Pop(float strength)
    {
        if (!IsFlying || _clip.Pop() == null) return false;
        Push(strength);
        return true;
    }

    void Push(float strength)
    {
        var rank = _record.RankOf(NibbitCannonUpgrade.BalloonPopPower);
        _speed = new(_speed.X + strength * (0.7f + 0.15f * rank), Math.Max(_speed.Y, 0) + strength * (2.2f + 0.15f * rank));
        _burst.Play();
        AudioManager.PlayEffect(_popSound);
    }

    /// <summary>Celebrates that the flag has been passed.</summary>
    void Celebrate()
    {
        _isRecord = true;
        _burst.Play();
        AudioManager.PlayEffect(_recordSound);
    }

    void StandStill()
    {
        _play.Set("xSpeed", 0f);
        _play.Set("heightDifferential", 0f);
    }

    void Show(Vector2 place)
    {
        var passed = place.X - Math.Min(Forward, Math.Max(0, place.X) * 0.2f);
        var sunk = Math.Max(0, place.Y - SinksFrom) * Sinks;
        _air.LocalPosition = new(-passed, -sunk, _air.LocalPosition.Z);
        _land.LocalPosition = _land.LocalPosition with { Y = -Math.Min(sunk, MostSunk) };
        _flyer.LocalPosition = Begin + new Vector3(place.X - passed, place.Y - sunk, 0);
        _body.LocalAngle = Math.Clamp(_speed.Y * 7, -18, 26);
        (_calm.IsActive, _boosted.IsActive) = (_boost <= 0, _boost > 0);
    }
}
