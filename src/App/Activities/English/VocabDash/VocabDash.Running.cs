using System.Globalization;
using NVEAutomation;

// What happens on the way, and at the gates.
public partial class VocabDash
{
    /// <summary>How far away a gate stops the run, and how far the runner gets until it stands.</summary>
    const float GateReach = 2, HaltWay = 1.5f;

    /// <summary>How fast time runs for the auto-player when only the finish is left.</summary>
    const float HomeScale = 2;

    static readonly Color _distanceColor = new(1, 0.92156863f, 0.015686275f);

    /// <summary>The place to which collected fruit flies, over everything else.</summary>
    static readonly Vector3 _fruitGoesTo = new(-2.2f, 2.2f, -5.8f);

    readonly List<SceneObject> _pathList = [];
    readonly int _uiCameraLayer = Layers.Named("Mid");
    Animator? _gateAnimator, _previousGateAnimator;
    Routine? _tumble;
    Tween? _speedChange;
    float _targetSpeed, _nextGateAt, _distanceRun;

    /// <summary>Whether the runner waits at a gate: none opens before the first segment is laid.</summary>
    bool _monkeyAtTheGate = true;

    /// <summary>Where the runner is about to stand.</summary>
    float? _haltAt;

    /// <summary>Whether the runner has just hit something, or has been stopped: nothing can be run into.</summary>
    bool _hit;
    bool _previousAutomationState;

    /// <summary>How fast time runs for the auto-player.</summary>
    protected virtual float AutomationScale => 10;

    static bool IsAutomated => AutomationManager.Instance is { IsOn: true, Options.ThinkingTime: 0 };

    public void Begin()
    {
        _monkeyAnimator.SetTrigger("Go");
        ChangeSpeed(_targetSpeed, 3);
    }

    /// <summary>Opens the gate and runs on.</summary>
    public IEnumerator<Wait> EndGate()
    {
        _distanceRunText.FontColor = _distanceColor;
        _hit = false;
        _previousGateAnimator.Live?.SetBool("Open", true);
        _monkeyAnimator.SetBool("Wave", false);
        yield return Wait.Seconds(1);
        _monkeyFSM.Send("RESTART");
        ChangeSpeed(_targetSpeed, 1);
    }

    /// <summary>Waits until the run has come to its next halt.</summary>
    public IEnumerator<Wait> ReachGate()
    {
        while (_monkeyAtTheGate) yield return Wait.Frame; // the last one, as long as the way is being laid
        while (!_monkeyAtTheGate || MoveSpeed > 0) yield return Wait.Frame;
    }

    protected override void Update()
    {
        if (_distanceMax == 0 || MoveSpeed <= 0 || Clock.Scale == 0) return; // a frame may come before there is a way
        FollowAutomation();
        if (_haltAt is { } halt) MoveSpeed = _targetSpeed * SpeedBefore(halt - _distanceRun);
        var deltaZ = MoveSpeed * Clock.Delta;
        _distanceRun += deltaZ;
        _distanceRunText.Text = _distanceRun.ToString("0.0", CultureInfo.InvariantCulture);
        _timer.Value = Math.Max(0, (_nextGateAt - _distanceRun) / _segmentLength);
        if (_distanceRun >= _nextGateAt - GateReach && !_monkeyAtTheGate) Start(AtGate());
        var part = _distanceRun / _distanceMax;
        _bGroot.LocalScale = new(1, 1 + part, 1);
        (_light.Intensity, _light2.Intensity) = (1 - part / 3, 0.5f - part / 6);
        UpdatePath(deltaZ);
        UpdateItems(deltaZ);
    }

    /// <summary>Sets the clock back, so that whoever plays next does so at a student's speed.</summary>
    protected override void Destroyed()
    {
        _collider.TriggerEnter -= ColliderOnTriggerEnter;
        if (IsAutomated && Clock.Scale > 0) Clock.Scale = 1;
    }

    /// <summary>Moves what goes on by itself along the way.</summary>
    protected virtual void UpdatePath(float deltaZ)
    {
        foreach (var piece in _pathList)
        {
            var z = piece.Position.Z - deltaZ;
            if (piece.Position.Z <= MinZ - _pathSegmentLength)
            {
                z += SegmentsOnScreen * _pathSegmentLength; // in front of the others
                piece.Get<NV.Input.RandomizerManager>()?.IncreaseEntropy();
            }
            piece.Position = piece.Position with { Z = z };
        }
    }

    void FollowAutomation()
    {
        if (!MoreQuestions)
        {
            if (IsAutomated) Clock.Scale = HomeScale;
        }
        else if (IsAutomated != _previousAutomationState)
        {
            _previousAutomationState = IsAutomated;
            Clock.Scale = IsAutomated ? AutomationScale : 1;
        }
    }

    /// <summary>
    /// The part of the speed that is left at this distance before a halt. It falls as if slowed down over three quarters of a second, but
    /// however frames and stumbles come, the gate stands where the answers hang from it.
    /// </summary>
    static float SpeedBefore(float way) => MathF.Pow(Math.Clamp(way / HaltWay, 0, 1), 2 / 3f);

    /// <summary>Changes the speed. There is only one: a new change ends the last one.</summary>
    void ChangeSpeed(float speed, float seconds)
    {
        _speedChange?.Stop();
        _speedChange = Tween.Value(this, static run => run.MoveSpeed, static (run, speed) => run.MoveSpeed = speed, speed, seconds);
    }

    IEnumerator<Wait> AtGate()
    {
        _tumble?.Stop(); // else it would set the runner going during the question
        _previousAutomationState = false;
        Clock.Scale = 1;
        _hit = _monkeyAtTheGate = true;
        _previousGateAnimator = _gateAnimator;
        _speedChange?.Stop();
        _haltAt = _nextGateAt - GateReach + HaltWay;
        Tween.Value(_monkeyAnimator, static runner => runner.GetFloat("Speed"), static (runner, speed) => runner.SetFloat("Speed", speed),
            0.25f, 0.75f);
        yield return Wait.Seconds(1);
        _monkeyFSM.Send("FORCE_MID");
        (MoveSpeed, _haltAt) = (0, null);
        _monkeyAnimator.SetFloat("Speed", 1);
        _monkeyAnimator.SetBool("Wave", true);
        _distanceRunText.FontColor = Color.Clear;
        if (MoreQuestions) _fsm.Send("RESTART");
    }

    void ColliderOnTriggerEnter(object? sender, ColliderEventArgs args)
    {
        switch (args.Other.Object.Tag)
        {
            case "PowerUp": Start(GetFruit(args.Other.Object)); break;
            case "PowerUp2": Start(GetVocab(args.Other.Object)); break;
            default:
                if (_hit) break;
                _tumble = Start(Tumble());
                _scoreCounter.DecreaseScore(-3, true);
                break;
        }
    }

    IEnumerator<Wait> GetFruit(SceneObject fruit)
    {
        Play(_fruitPickupSound);
        var scale = fruit.LocalScale;
        fruit.Layer = _uiCameraLayer;
        ShowShadow(fruit, false);
        Tween.Move(fruit, _fruitGoesTo, 0.5f);
        Tween.Scale(fruit, 0.1f, 0.5f);
        yield return Wait.Seconds(0.5f);
        _scoreCounter.IncreaseScore(1);
        Tweens.Stop(fruit); // it also turned
        (fruit.Layer, fruit.LocalScale, fruit.IsActive) = (Layers.Default, scale, false);
    }

    IEnumerator<Wait> GetVocab(SceneObject word)
    {
        Play(_vocabPickupSound);
        _vocabParticle.Object.Position = _vocabParticle.Object.Position with { X = word.Position.X };
        _vocabParticle.Play();
        word.Parent!.IsActive = false;
        yield return Wait.Seconds(0.35f);
        for (var i = 0; i < 5; i++)
        {
            _scoreCounter.IncreaseScore(1);
            if (i < 3) Play(_fruitPickupSound);
            yield return Wait.Seconds(0.05f);
        }
    }

    IEnumerator<Wait> Tumble()
    {
        Play(_hitThing);
        if (IsAutomated) yield break;
        _hit = true;
        _monkeyFSM.Send("HALT");
        _monkeyAnimator.SetTrigger("Hit");
        ChangeSpeed(0, 1);
        yield return Wait.Seconds(1);
        _monkeyFSM.Send("RESTART");
        ChangeSpeed(_targetSpeed, 1);
        yield return Wait.Seconds(0.5f);
        _hit = false;
    }

    static void Play(AudioClip sound) => AudioManager.Instance.Live?.PlayAudioOnChannel(sound, AudioChannel.MultiSound);

    /// <summary>A fruit's shadow is its first child, and stays behind when it flies.</summary>
    static void ShowShadow(SceneObject fruit, bool isSeen)
    {
        if (fruit.Children.Count > 0) fruit.Children[0].IsActive = isSeen;
    }
}
