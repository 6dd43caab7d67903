using NV.Activities;
using NV.Input;

namespace NV.Rewards.Smoothie;

/// <summary>
/// A spoon that throws fruit. Whoever holds a finger on the screen pulls it: the further down, the further the fruit flies. Letting go
/// throws. Dots show the way as long as that is allowed.
/// </summary>
public class Catapult : Component
{
    /// <summary>How many seconds it takes until a fruit lies in the spoon, for a throw, and to see the tutorial's aim.</summary>
    const float LoadTime = 0.5f, ThrowTime = 0.2f, ShowTime = 3;

    /// <summary>Its angles in degrees: pulled down a little, and after a throw.</summary>
    const float Rest = 8, Thrown = -52;

    /// <summary>How many degrees somebody who knows how pulls; a tap doesn't.</summary>
    const float Pulled = 3;

    /// <summary>What the pointer's whole way from the lower to the upper edge counts.</summary>
    const float WholeWay = 72;

    /// <summary>How fast the slowest throw goes to the right, in units a second.</summary>
    const float SlowestThrow = 2.5f;

    /// <summary>How many degrees a second the tutorial pulls, and to which angle.</summary>
    const float ShownPull = 8, ShownAngle = -41;

    /// <summary>Where fruit leaves the spoon.</summary>
    internal SceneObject _startPosObj = null!;

    internal SceneObject _arm = null!;
    internal float _yMultiplier = 1.2f, _xRotationMax = -39, _xRotationMin = -57, sensitivity = 0.9f, _trajectoryMultiplier = 0.13f;
    internal float _showTrajDelay = 0.1f, _trajDistanceSpacing = 0.1f;
    internal AudioClip? aimCatapultSound, loadCatapultSound, fireCatapultSound;
    internal DropZone dropZone = null!;
    internal ConveyorBelt ConveyorBelt = null!;
    internal Sprite projectilePlaceholder = null!;
    internal SceneObject? trajPathActiveIcon;
    internal int _targetPowerupTime = 10;
    internal JuiceSplash? splashEffect;
    internal ProjectileManager ProjectileManager = null!;

    /// <summary>The area behind everything else: holding it aims.</summary>
    internal Clickable _sight = null!;

    /// <summary>Shows how the spoon is pulled, until the child has done so.</summary>
    internal HelpingHand? _hand;

    /// <summary>The place where the hand pulls it.</summary>
    internal SceneObject? _pulled;

    /// <summary>The object in which fruit flies about.</summary>
    internal SceneObject _world = null!;

    public bool EnableAimCatapult = true, enableTrajectoryPath = true;

    /// <summary>Whether it shows with the first fruit how to aim and throw.</summary>
    public bool InTutorialMode;

    /// <summary>The last one, while it flies.</summary>
    public FruitProjectile? launchedFruit;

    SceneObject[] _trajectoryPoints = [];
    FruitProjectile? _selectedProjectile;
    Routine? _showing, _helping;
    Vector2? _held;
    float _xRotation = -57, xVal = SlowestThrow;
    double _showsFrom = double.MaxValue;
    bool _aimSoundPlayed, _isLearning, _isPulled;

    /// <summary>Whether a fruit lies in the spoon.</summary>
    public bool CatapultLoaded { get; private set; }

    /// <summary>Whether nothing is in it, and nothing on its way.</summary>
    public bool IsFree => _selectedProjectile == null;

    /// <summary>The speed with which a fruit would fly off now.</summary>
    public Vector2 Speed => new(xVal, xVal * _yMultiplier);

    Vector2 Start2D => new(_startPosObj.Position.X, _startPosObj.Position.Y);

    public void DropFruitOnCatapult(object? sender, GameObjectArgs gameObjectArgs)
    {
        if (!IsFree || gameObjectArgs.GameObject.Live?.Get<FruitIcon>() is not { } icon) return;
        _hand.Live?.Stop();
        if (!icon.isPowerup)
        {
            SelectProjectile(icon.fruitType);
            projectilePlaceholder.Picture = icon.Get<Sprite>()!.Picture;
        }
        ConveyorBelt.RemoveFruit(icon);
        icon.DropAction();
        icon.Object.Destroy();
        AudioManager.PlayEffect(loadCatapultSound);
    }

    public void SelectProjectile(FruitProjectile.FruitType type)
    {
        ShowPath(false);
        _trajectoryPoints = ProjectileManager.GetTrajectoryPath(type);
        _selectedProjectile = ProjectileManager.GetFruitFromList(type);
        Tween.RotateLocal(_arm, new(0, 0, Rest), LoadTime);
        Start(WaitToEnableCatapult());
    }

    public IEnumerator<Wait> WaitToEnableCatapult()
    {
        yield return Wait.Seconds(LoadTime);
        CatapultLoaded = !IsFree;
        _isLearning |= InTutorialMode;
        if (_isLearning && CatapultLoaded) _hand.Live?.Repeat(projectilePlaceholder.Object, _pulled!);
    }

    public void ResetCatapult()
    {
        _selectedProjectile = null;
        projectilePlaceholder.Picture = null;
        CatapultLoaded = false;
        ShowPath(false);
    }

    /// <summary>Lets the dots be seen at any level for some time.</summary>
    public void ShowTrajectoryPath()
    {
        enableTrajectoryPath = true;
        trajPathActiveIcon.Live?.IsActive = true;
        _helping?.Stop();
        _helping = Start(WaitToDisableTrajPath());
    }

    public IEnumerator<Wait> WaitToDisableTrajPath()
    {
        yield return Wait.Seconds(_targetPowerupTime);
        enableTrajectoryPath = false;
        ShowPath(false);
        trajPathActiveIcon.Live?.IsActive = false;
    }

    /// <summary>Pulls the spoon down, or lets it up.</summary>
    /// <param name="up">As <see cref="Keys"/> counts the way of a mouse.</param>
    public void Aim(float up)
    {
        if (!CatapultLoaded || !EnableAimCatapult) return;
        ShowPath(enableTrajectoryPath);
        Turn(-up * sensitivity, -up * _trajectoryMultiplier);
        if (!_aimSoundPlayed) AudioManager.PlayEffect(aimCatapultSound);
        _aimSoundPlayed = true;
    }

    /// <summary>Lets the fruit in the air do what a tap on the screen, or its key, makes it do.</summary>
    /// <returns>Whether there was something in the air for which it was meant.</returns>
    public bool ProjectileCustomActionCheck()
    {
        if (launchedFruit.Live is not { TakesClicks: true } fruit) return false;
        fruit.ClickAction();
        return true;
    }

    public void AnimateCatapultLaunch()
    {
        if (!CatapultLoaded || !EnableAimCatapult) return;
        (CatapultLoaded, _aimSoundPlayed, InTutorialMode) = (false, false, false);
        _hand.Live?.Stop();
        _showing?.Stop();
        Tween.RotateLocal(_arm, new(0, 0, Thrown), ThrowTime).Ease(Ease.InQuad).Then(Shoot);
    }

    public void Shoot()
    {
        if (_selectedProjectile.Live is not { } template) return;
        launchedFruit = FruitProjectile.Throw(template, _world, _startPosObj.Position, Speed, splashEffect);
        launchedFruit.LaunchAction();
        Singleton<RewardsData>.Instance.ArrivedAtRewards();
        AudioManager.PlayEffect(fireCatapultSound);
        ResetCatapult();
        (_xRotation, xVal) = (_xRotationMin, SlowestThrow);
    }

    /// <summary>Called when a fruit has come to the monkey or to the ground.</summary>
    public void FruitHit() => launchedFruit = null;

    public void OnFruitCollision() => FruitHit();

    protected override void SwitchedOn()
    {
        dropZone.OnDropOnZone += DropFruitOnCatapult;
        MonkeyController.OnMonkeyHit += FruitHit;
        _sight.PointerDown += Hold;
        _sight.Drag += Pull;
        _sight.PointerUp += LetGo;
    }

    protected override void SwitchedOff()
    {
        dropZone.OnDropOnZone -= DropFruitOnCatapult;
        MonkeyController.OnMonkeyHit -= FruitHit;
        _sight.PointerDown -= Hold;
        _sight.Drag -= Pull;
        _sight.PointerUp -= LetGo;
    }

    protected override void Update()
    {
        if (Clickable.InputDisabled) _held = null; // nobody would hear of the end
        if (_held != null && CatapultLoaded) Aim(0);
        if (InTutorialMode && CatapultLoaded) ShowTutorialFire();
        DrawPath();
    }

    /// <summary>The same formula as that of the flight.</summary>
    void DrawPath()
    {
        for (var i = 0; i < _trajectoryPoints.Length; i++)
        {
            var point = _trajectoryPoints[i];
            point.IsActive = Clock.Now >= _showsFrom;
            point.Position = new(Throw.At(Start2D, Speed, (i + 1) * _trajDistanceSpacing), point.Position.Z);
        }
    }

    void ShowPath(bool show)
    {
        if (!show) _showsFrom = double.MaxValue;
        else _showsFrom = Math.Min(_showsFrom, Clock.Now + _showTrajDelay);
    }

    void Turn(float degrees, float speed)
    {
        _xRotation = Math.Clamp(_xRotation + degrees, _xRotationMin, _xRotationMax);
        if (_xRotation > _xRotationMin && _xRotation < _xRotationMax) xVal = Math.Max(SlowestThrow, xVal + speed);
        Tweens.Stop(_arm);
        _arm.LocalAngle = Rest + _xRotation - _xRotationMin;
    }

    /// <summary>Aims and throws once by itself, unless the child does.</summary>
    void ShowTutorialFire()
    {
        ShowPath(true);
        Turn(ShownPull * Clock.Delta, ShownPull * Clock.Delta / 10);
        if (_xRotation <= ShownAngle) return;
        InTutorialMode = false;
        _showing = Start(WaitToFire());
    }

    IEnumerator<Wait> WaitToFire()
    {
        yield return Wait.Seconds(ShowTime);
        AnimateCatapultLaunch();
    }

    void Hold(object? sender, PointerEventArgs args)
    {
        if (ProjectileCustomActionCheck()) return;
        (_held, _isPulled) = (args.EventData?.Position, false);
        if (CatapultLoaded) InTutorialMode = false;
        _showing?.Stop();
    }

    void Pull(object? sender, PointerEventArgs args)
    {
        if (_held is not { } before || Camera.Main is not { } camera) return;
        var now = args.EventData!.Position;
        (_held, _isPulled) = (now, true);
        Aim((camera.ScreenToViewport(now) - camera.ScreenToViewport(before)).Y * WholeWay);
    }

    /// <summary>A hand that only lies there throws nothing, nor does a tap beside it.</summary>
    void LetGo(object? sender, PointerEventArgs args)
    {
        if (_held != null && CatapultLoaded && args.EventData is not { IsLost: true } && (Touches.Count < 2 || _isPulled))
        {
            _isLearning &= _xRotation - _xRotationMin < Pulled;
            AnimateCatapultLaunch();
        }
        _held = null;
    }
}

/// <summary>Lets keys throw: up and down aim, Enter throws, or taps the fruit that flies.</summary>
public sealed class KeyboardAiming : KeyboardTarget
{
    /// <summary>How far an arrow key aims: as far as a pointer that goes 12 pixels of 720.</summary>
    const float Step = 1.2f;

    internal Catapult _catapult = null!;

    protected override bool CanUse => _catapult.Live is { IsWorking: true } && (!_catapult.IsFree || _catapult.launchedFruit.Live != null);

    protected override void Use()
    {
        if (!_catapult.ProjectileCustomActionCheck()) _catapult.AnimateCatapultLaunch();
    }

    protected override bool Move(Vector2 direction)
    {
        _catapult.Aim(direction.Y * Step);
        return direction.Y != 0;
    }
}
