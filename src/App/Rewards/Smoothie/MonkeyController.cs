namespace NV.Rewards.Smoothie;

/// <summary>A monkey with a bowl on its head. Ice makes it slow, the potion big.</summary>
public class MonkeyController : Component
{
    internal const string GroundIce = "GroundIce";

    /// <summary>For how many seconds it enjoys a hit.</summary>
    const float Joy = 0.5f;

    const float GrowTime = 1, StepsPerUnit = 2.2f, Waddle = 4;

    static readonly PerRun<MonkeyHit?> _onMonkeyHit = new();

    /// <summary>The machine that has "moveSpeed", in units a second.</summary>
    internal StateMachine? monkeyFsm;

    internal Sprite monkeyRunningSprite = null!;
    internal Picture _calm = null!, _cold = null!, _splashed = null!;

    /// <summary>The bowl above its feet.</summary>
    internal SceneObject _bowl = null!;

    internal float frozenMonkeySpeed = 0.35f, frozenMonkeyDuration = 10, bigMonkeyDuration = 10;
    internal Vector3 bigMonkeyScale = new(1.6f, 1.6f, 1);
    internal AudioClip? rewardSound;

    bool _monkeyFrozen, _monkeyBig;
    float _way;
    Routine? _enjoying;

    public delegate void MonkeyHit();

    public static event MonkeyHit? OnMonkeyHit { add => _onMonkeyHit.Value += value; remove => _onMonkeyHit.Value -= value; }

    /// <summary>Runs there as fast as its machine says at each moment.</summary>
    public IEnumerator<Wait> RunTo(SceneObject place)
    {
        while (true)
        {
            var left = place.Position.X - Object.Position.X;
            var step = monkeyFsm!.Get<float>("moveSpeed") * Clock.Delta;
            monkeyRunningSprite.FlipX = left < 0;
            _way += step;
            monkeyRunningSprite.Object.LocalAngle = MathF.Sin(_way * StepsPerUnit * MathF.Tau) * Waddle;
            Object.Position += new Vector3(Math.Clamp(left, -step, step), 0, 0);
            if (Math.Abs(left) <= step) yield break;
            yield return Wait.Frame;
        }
    }

    public void IceTheMonkey(SceneObject ice)
    {
        if (_monkeyFrozen) return;
        _monkeyFrozen = true;
        var oldSpeed = monkeyFsm.Live?.Get<float>("moveSpeed") ?? 0;
        monkeyFsm.Live?.Set("moveSpeed", oldSpeed * frozenMonkeySpeed);
        ShowMood();
        Start(WaitToThaw(oldSpeed, ice));
    }

    public IEnumerator<Wait> WaitToThaw(float oldSpeed, SceneObject ice)
    {
        yield return Wait.Seconds(frozenMonkeyDuration);
        ice.Live?.Destroy();
        ThawTheMonkey(oldSpeed);
    }

    public void ThawTheMonkey(float oldSpeed)
    {
        _monkeyFrozen = false;
        monkeyFsm.Live?.Set("moveSpeed", oldSpeed);
        ShowMood();
    }

    public void GrowMonkey()
    {
        if (_monkeyBig) return;
        _monkeyBig = true;
        var oldSize = Object.LocalScale;
        Tween.Scale(Object, bigMonkeyScale, GrowTime);
        Start(WaitToShrinkMonkey(oldSize));
    }

    public IEnumerator<Wait> WaitToShrinkMonkey(Vector3 oldSize)
    {
        yield return Wait.Seconds(bigMonkeyDuration);
        _monkeyBig = false;
        Tween.Scale(Object, oldSize, GrowTime);
    }

    protected override void TriggerEnter(Collider other)
    {
        var thing = other.Object;
        if (thing.Get<FruitProjectile>() is { } fruit)
        {
            foreach (var listener in Delegate.EnumerateInvocationList(_onMonkeyHit.Value)) Callbacks.Run(() => listener());
            fruit.Object.Position = _bowl.Position;
            fruit.SplashEffectScale = Object.LocalScale.Y;
            fruit.ShowSplashEffect();
            AudioManager.PlayEffect(rewardSound);
            if (IsWorking) // a new level may have sent it away
            {
                _enjoying?.Stop();
                _enjoying = Start(Enjoy());
                if (fruit is PotionProjectile) GrowMonkey();
            }
            thing.Destroy();
        }
        if (thing.Name.Contains(GroundIce, StringComparison.Ordinal)) IceTheMonkey(thing);
    }

    /// <summary>What was to end later has ended with the switch.</summary>
    protected override void SwitchedOff() => _enjoying = null;

    IEnumerator<Wait> Enjoy()
    {
        Show(_splashed);
        yield return Wait.Seconds(Joy);
        _enjoying = null;
        ShowMood();
    }

    void ShowMood()
    {
        if (_enjoying == null) Show(_monkeyFrozen ? _cold : _calm);
    }

    /// <summary>Shows a picture of it. They are not all as high, but stand on the same feet.</summary>
    void Show(Picture picture)
    {
        var look = monkeyRunningSprite;
        var size = picture.Size * (look.Size.X / look.Picture!.Size.X);
        look.Object.LocalPosition += new Vector3(0, (size.Y - look.Size.Y) / 2, 0);
        (look.Picture, look.Size) = (picture, size);
    }
}
