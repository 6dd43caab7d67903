using System.Globalization;

namespace NV.Rewards.Smoothie;

/// <summary>The time that is left, on a clock that loses one piece after the other.</summary>
public class TimeManager : Component
{
    const float GrowTime = 0.2f, Growth = 1.17f;

    static readonly ManagerInstance<TimeManager> _instance = new();

    internal int _gameTimerMax = 90;
    internal StepPicture _gameTimerImage = null!;
    internal Label _gameTimerText = null!;

    /// <summary>What is seen for a moment when there is more time.</summary>
    internal SceneObject? _addedTime;

    internal ConveyorBelt ConveyorBelt = null!;
    internal SmoothieOperator SmoothieOperator = null!;

    float _gameTimer;

    public static TimeManager? Instance => _instance.Value;

    public bool runGameTimer { get; set; }

    /// <summary>How many seconds are left.</summary>
    public float Left => _gameTimer;

    public void AddTime(int time)
    {
        _gameTimer = Math.Min(_gameTimer + time, _gameTimerMax);
        Show();
        Start(ShowAdded());
    }

    protected override void Created()
    {
        _instance.Claim(this);
        _gameTimer = _gameTimerMax;
    }

    protected override void Update() => GameTimer();

    void GameTimer()
    {
        if (!runGameTimer || _gameTimer <= 0) return;
        _gameTimer = Math.Max(0, _gameTimer - Clock.Delta);
        Show();
        if (_gameTimer > 0) return;
        runGameTimer = ConveyorBelt.SpawnFruitProjectiles = false;
        SmoothieOperator.mouseTutorialFsm.Set("gameOver", true);
    }

    void Show()
    {
        _gameTimerImage.Show(_gameTimer / _gameTimerMax);
        _gameTimerText.Text = ((int)_gameTimer).ToString(CultureInfo.InvariantCulture);
    }

    IEnumerator<Wait> ShowAdded()
    {
        _addedTime.Live?.IsActive = true;
        var clock = _gameTimerImage.Object;
        yield return Tween.Scale(clock, new Vector3(Growth, Growth, 1), GrowTime);
        yield return Tween.Scale(clock, Vector3.One, GrowTime).Delay(1);
        _addedTime.Live?.IsActive = false;
    }
}

/// <summary>Shows how much there is of something, with a picture for each step from nothing to all.</summary>
public class StepPicture : Component
{
    internal Picture[] _steps = [];

    /// <param name="part">Of a step that has begun, all is shown.</param>
    public void Show(float part) =>
        Get<Sprite>()!.Picture = _steps[Math.Clamp((int)MathF.Ceiling(part * (_steps.Length - 1) - 0.001f), 0, _steps.Length - 1)];
}
