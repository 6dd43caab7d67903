using NV.Input;

namespace NV.Rewards.Coaster;

/// <summary>
/// The cart, which rides one spline after the other. Control points tell it how fast, and where the camera is. Rider and cart are the
/// student's choice.
/// </summary>
public class CoasterCart : Component
{
    /// <summary>The part of a spline at which a ride begins.</summary>
    const float StartPart = 0.02f;

    /// <summary>By how many degrees the camera is turned, so that it looks from behind and above.</summary>
    const float Behind = -60;

    public float MaxSpeed = 30;

    internal Particles WindParticleSystem = null!;
    internal ChaseCamera _chaseCamera = null!;
    internal SceneObject _cameraChaseRoot = null!, _cameraChaseTarget = null!;
    internal SceneObject _nibbit = null!, _cart = null!;

    /// <summary>The riders and carts by their numbers, asleep.</summary>
    internal SceneObject[] _nibbits = [], _carts = [];

    internal NVButton[] _nibbitButtons = [], _cartButtons = [];
    internal float _followTime = 1;

    SplineFollower _follower = null!;
    RiderAnimator? _nibbitAnimator;
    Tween? _speedTween, _followTimeTween, _followAngleTween;
    Routine? _waiting;
    float _prePauseSpeed;

    /// <summary>How far the camera leans, in degrees.</summary>
    float Lean
    {
        get;
        set => _cameraChaseRoot.LocalAngles = new(Behind, 0, field = value);
    }

    public int CartId { get; private set; }
    public int NibbitId { get; private set; }

    public void Reset(TrackSpline spline)
    {
        StopTweens();
        Tweens.Stop(_cameraChaseTarget);
        _cameraChaseTarget.LocalPosition = _cameraChaseTarget.LocalPosition with { Y = 4 };
        Lean = 15;
        (_followTime, MaxSpeed) = (1, 0);
        WindParticleSystem.Object.IsActive = false;
        _follower.PutOn(spline, StartPart);
        _chaseCamera.Reset();
    }

    public void Play(TrackSpline spline)
    {
        WindParticleSystem.Object.IsActive = true;
        MaxSpeed = 15;
        _follower.PutOn(spline, StartPart);
        _follower.Play();
    }

    public void Stop()
    {
        StopTweens();
        MaxSpeed = 0;
        _follower.Pause();
    }

    public void MoveToSpline(TrackSpline spline)
    {
        if (_follower.MoveTo(spline) is { } first) ControlPointReached(this, first);
    }

    public void ControlPointReached(object? sender, ControlPointArgs args)
    {
        var parts = args.ControlPoint.Object.Components;
        if (parts.FirstOrDefault(static part => part.GetType() == typeof(TrackMetaData)) is not TrackMetaData data) return;
        if (data.AdjustFollow) Tween.MoveLocal(_cameraChaseTarget, Axis.Y, data.FollowDistance, data.FDLerpTime).Ease(Ease.InOutQuad);
        if (data.AdjustFollowTime)
        {
            _followTimeTween?.Stop();
            _chaseCamera.Follows = data.FollowTime >= 0;
            if (data.FollowTime >= 0)
                _followTimeTween = Tween.Value(() => _followTime, time => _followTime = time, data.FollowTime, data.FDLerpFollowTime);
        }
        if (data.AdjustSpeed)
        {
            _speedTween?.Stop();
            _speedTween = Tween.Value(() => MaxSpeed, speed => MaxSpeed = speed, data.Speed, data.SpeedLerpTime).Ease(Ease.InOutQuad);
        }
        if (data.AdjustCameraLean)
        {
            _followAngleTween?.Stop();
            _followAngleTween = Tween.Value(() => Lean, lean => Lean = lean, data.CameraLean, data.CameraLeanLerpTime).Ease(Ease.InOutQuad);
        }
        if (data.Animation != NibbitAnimation.None && _nibbitAnimator.Live is { } rider)
        {
            rider.Speed = data.AnimationSpeed;
            rider.SetTrigger(data.Animation != NibbitAnimation.Random ? data.Animation
                : Chance.Int(0, 2) == 0 ? NibbitAnimation.Spin : NibbitAnimation.Flip);
        }
        if (data.Clip.Live is { } clip) Play(clip, data.Pitch, data.EndPitch);
        if (data.WaitFor > 0)
        {
            _speedTween?.IsPaused = true;
            if (_waiting is null or { IsDone: true }) _prePauseSpeed = MaxSpeed;
            MaxSpeed = 0;
            _waiting?.Stop();
            _waiting = Start(WaitFor(data.WaitFor));
        }
        data.CueFsm.Live?.Send("Cart");
    }

    public IEnumerator<Wait> WaitFor(float time)
    {
        yield return Wait.Seconds(time);
        MaxSpeed = _prePauseSpeed;
        _speedTween?.IsPaused = false;
    }

    public void SetNibbit(int index)
    {
        _nibbit = Replace(_nibbit, _nibbits, index);
        _nibbitAnimator = _nibbit.Get<RiderAnimator>();
        NibbitId = index;
        SetCartNibbitButtonState();
    }

    public void SetCart(int index)
    {
        _cart = Replace(_cart, _carts, index);
        CartId = index;
        SetCartNibbitButtonState();
    }

    public void SetCartNibbitButtonState()
    {
        Select(_nibbitButtons, NibbitId);
        Select(_cartButtons, CartId);
    }

    protected override void Created()
    {
        _follower = Get<SplineFollower>()!;
        _follower.ControlPointReached += ControlPointReached;
        _followTime = _chaseCamera.ChaseTime;
    }

    protected override void Update()
    {
        _chaseCamera.ChaseTime = _followTime;
        _follower.Speed = MaxSpeed;
        WindParticleSystem.Rate = Math.Max((MaxSpeed - 10) / 3, 0);
    }

    static SceneObject Replace(SceneObject old, SceneObject[] templates, int index)
    {
        var thing = templates[index >= 0 && index < templates.Length ? index : 0].Copy(old.Parent, Vector3.Zero);
        (thing.LocalPosition, thing.IsActive) = (Vector3.Zero, true);
        old.Destroy();
        return thing;
    }

    static void Select(NVButton[] buttons, int chosen)
    {
        for (var i = 0; i < buttons.Length; i++)
        {
            buttons[i].Object.Child("Chosen")?.IsActive = i == chosen;
            buttons[i].Get<ScreenReaderElement>()?.IsChosen = i == chosen;
            if (!buttons[i].IsWorking) continue; // it doesn't know its usual look yet
            if (i == chosen) buttons[i].SelectedState();
            else buttons[i].NormalState();
        }
    }

    static void Play(AudioClip clip, float pitch, float endPitch) =>
        AudioManager.Instance.Live?.PlayAudioOnChannel(clip, AudioChannel.MultiSound, 1, null, source =>
        {
            if (source != null && pitch != endPitch) Tween.Value(() => source.Pitch, value => source.Pitch = value, endPitch, clip.Length);
        }, pitch);

    void StopTweens()
    {
        _waiting?.Stop();
        _speedTween?.Stop();
        _followTimeTween?.Stop();
        _followAngleTween?.Stop();
    }
}
