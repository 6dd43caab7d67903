using NV.Input;

namespace NV.Rewards.Cannon;

/// <summary>
/// Whoever holds a finger on the screen fills the cannon with power, and turns its barrel by moving up or down; letting go shoots. During a
/// flight a tap lets a balloon pop.
/// </summary>
public class CannonBarrel : Component
{
    /// <summary>How many seconds it takes until all power is there, and until the smoke clears.</summary>
    const float FillTime = 1.5f, SmokeTime = 0.6f;

    /// <summary>The least and greatest angle above the ground, and what the pointer's whole way up the screen counts, in degrees.</summary>
    const float Lowest = 12, Highest = 55, WholeWay = 110;

    const float DotStep = 0.16f;

    /// <summary>The power that it needs to shoot while another finger, or a hand that lies there, touches the screen.</summary>
    const float PowerOfTap = 0.2f;

    internal CannonFlight _flight = null!;

    /// <summary>The game's: it hears "Fired".</summary>
    internal StateMachine _play = null!;

    /// <summary>The area behind everything else that takes the pointer.</summary>
    internal Clickable _sight = null!;

    /// <summary>The one who looks out of it; the flight begins there.</summary>
    internal SceneObject _passenger = null!;

    internal SceneObject _smoke = null!;

    /// <summary>The bows that show the power that is there.</summary>
    internal Visual[] _bows = [];
    internal Color[] _colors = [];

    internal SceneObject[] _dots = [];
    internal AudioClip? _powerSound, _fireSound;

    Vector2? _held;
    float _power;
    int _shownPower;

    public bool CanShoot { get; private set; }

    /// <summary>Whether somebody fills it.</summary>
    public bool IsHeld { get; private set; }

    public void Load()
    {
        (CanShoot, IsHeld, _held) = (true, false, null);
        _passenger.IsActive = true;
        _smoke.IsActive = false;
        ShowPower(0);
    }

    /// <summary>Empties it: nothing can be shot until it is loaded.</summary>
    public void Rest()
    {
        (CanShoot, IsHeld, _held) = (false, false, null);
        ShowPower(0);
    }

    /// <summary>Turns the barrel upwards by some degrees.</summary>
    public void Turn(float degrees)
    {
        if (CanShoot) Object.LocalAngle = Math.Clamp(Object.LocalAngle + degrees, Lowest, Highest);
    }

    /// <summary>Begins to fill it, or lets a balloon pop.</summary>
    public void Press()
    {
        if (_flight.IsFlying) _flight.Pop();
        else if (CanShoot) (IsHeld, _power) = (true, 0);
    }

    public void LetGo()
    {
        if (IsHeld) Fire(_power);
    }

    internal void Fire(float power)
    {
        Rest();
        _flight.Launch(_passenger.Position, Object.LocalAngle, power);
        _passenger.IsActive = false;
        AudioManager.PlayEffect(_fireSound);
        Start(Smoke());
        Singleton<RewardsData>.Instance.ArrivedAtRewards();
        _play.Send("Fired");
    }

    protected override void SwitchedOn()
    {
        _sight.PointerDown += OnDown;
        _sight.Drag += OnDrag;
        _sight.PointerUp += OnUp;
    }

    protected override void SwitchedOff()
    {
        _sight.PointerDown -= OnDown;
        _sight.Drag -= OnDrag;
        _sight.PointerUp -= OnUp;
    }

    protected override void Update()
    {
        if (IsHeld && Clickable.InputDisabled) Load(); // nobody would hear of the end
        if (!IsHeld) return;
        _power = Math.Min(1, _power + Clock.Delta / FillTime);
        ShowPower(_power);
    }

    void ShowPower(float power)
    {
        var filled = IsHeld ? Math.Min(_bows.Length, 1 + (int)(power * _bows.Length)) : 0;
        if (filled > _shownPower) AudioManager.PlayEffect(_powerSound);
        _shownPower = filled;
        for (var i = 0; i < _bows.Length; i++) _bows[i].Color = i < filled ? _colors[i] : Color.White.WithAlpha(CanShoot ? 0.45f : 0);
        var way = IsHeld ? _flight.Way(_passenger.Position, Object.LocalAngle, power, DotStep, _dots.Length).ToList() : [];
        for (var i = 0; i < _dots.Length; i++)
        {
            _dots[i].IsActive = IsHeld;
            if (IsHeld) _dots[i].Position = way[i];
        }
    }

    void OnDown(object? sender, PointerEventArgs args)
    {
        Press();
        _held = args.EventData?.Position;
    }

    void OnDrag(object? sender, PointerEventArgs args)
    {
        if (_held is not { } before || !IsHeld || Camera.Main is not { } camera) return;
        var now = args.EventData!.Position;
        _held = now;
        Turn((camera.ScreenToViewport(now) - camera.ScreenToViewport(before)).Y * WholeWay);
    }

    /// <summary>A hand that only rested there doesn't shoot, either.</summary>
    void OnUp(object? sender, PointerEventArgs args)
    {
        if (args.EventData is not { IsLost: true } && (Touches.Count < 2 || _power > PowerOfTap)) LetGo();
        else if (IsHeld) Load();
    }

    IEnumerator<Wait> Smoke()
    {
        Object.LocalScale = new(0.84f, 1.08f, 1);
        Tween.Scale(Object, Vector3.One, SmokeTime).Ease(Ease.OutBack);
        _smoke.IsActive = true;
        _smoke.LocalScale = new(0.4f, 0.4f, 1);
        Tween.Scale(_smoke, new Vector3(1.3f, 1.3f, 1), SmokeTime);
        var look = _smoke.Get<Sprite>()!;
        look.Color = Color.White;
        yield return Tween.Fade(look, 0, SmokeTime);
        _smoke.IsActive = false;
    }
}

/// <summary>Up and down turn the barrel. Enter is held to fill it, and lets a balloon pop during a flight.</summary>
public sealed class KeyboardFlying : KeyboardTarget
{
    const float Step = 4;

    internal CannonBarrel _barrel = null!;

    bool _isHeld, _couldShoot;

    protected override bool CanUse => _barrel.Live is { IsWorking: true } barrel && (barrel.CanShoot || barrel._flight.IsFlying);

    protected override Bounds? Place => _barrel._flight.IsFlying ? null : base.Place;

    static bool IsKeyHeld => Keys.IsHeld(Key.Return) || Keys.IsHeld(Key.KeypadEnter) || Keys.IsHeld(Key.Space);

    protected override void Use()
    {
        if (_isHeld) return;
        _barrel.Press();
        _isHeld = _barrel.IsHeld;
    }

    protected override bool Move(Vector2 direction)
    {
        _barrel.Turn(direction.Y * Step);
        return direction.Y != 0;
    }

    protected override bool GiveUp()
    {
        var was = _isHeld;
        if (was) _barrel.Load();
        _isHeld = false;
        return was;
    }

    protected override void Update()
    {
        if (_barrel.CanShoot && !_couldShoot && Focus.IsShown) Focus.Set(Object); // whoever plays with keys flies again
        _couldShoot = _barrel.CanShoot;
        if (!_isHeld || IsKeyHeld) return;
        _isHeld = false;
        _barrel.LetGo();
    }
}
