using System.Globalization;
using NV.Cloud;

namespace NV.Managers;

/// <summary>
/// Shows how far a student has come in an activity, as coins or as a bar, and turns the results of the steps into booster bits when the
/// activity is complete.
/// </summary>
public class ProgressManager : Component
{
    const int Places = 12;
    const float RowDistance = 1.2f; // heights of a coin
    const float RingSize = 1.2f; // the same, around the present one

    internal Slider _slider;
    internal SceneObject _progressContainer;
    internal DotLayout _dotLayout;
    public int OrangeBoosterBits, OrangeBitValue;

    /// <summary>The chance that a right step earns a purple coin; for one activity.</summary>
    public float PurpleCoinChance = 0.25f;

    static readonly ManagerInstance<ProgressManager> _instance = new();

    readonly RewardsData _rewards = Singleton<RewardsData>.Instance;
    Progress[] _progress = [];
    Rectangle _rectTransform = null!;
    Vector2 _arrangedFor; // the container's size
    float _defaultPurpleCoinChance;
    int _currentIndex, _segments = 1, _totalPoints;

    /// <summary>The steps whose coins have been counted. An activity may be completed more than once.</summary>
    readonly HashSet<int> _counted = [];

    /// <summary>The results of the steps before an interruption.</summary>
    readonly Queue<ProgressState> _before = [];
    bool _hasBonus;

    public enum BoosterBit { Red, Yellow, Green, Blue, Purple, Silver, Orange }
    public enum DotLayout { ROWS, ZIG_ZAG }

    public static ProgressManager? Instance => _instance.Value;

    /// <summary>What each coin is worth; that of orange ones is set by the activity.</summary>
    public static IReadOnlyDictionary<BoosterBit, int> CoinValues { get; } = new Dictionary<BoosterBit, int>
    {
        [BoosterBit.Blue] = 30, [BoosterBit.Purple] = 100, [BoosterBit.Green] = 20, [BoosterBit.Yellow] = 10, [BoosterBit.Red] = 0,
        [BoosterBit.Silver] = 20,
    };

    public bool IsProgressBar { get; set; }

    /// <summary>The coins of the last activity, in the order in which they were earned.</summary>
    public List<BoosterBit> RewardedBits { get; } = [];

    /// <summary>The value of the orange coin among them.</summary>
    public int RewardedOrangeBits { get; private set; }

    public int BitsRewardedLastActivity => _totalPoints;
    public List<Progress> ProgressElements => [.. _progress.Take(_segments)];

    Progress? Current => _currentIndex < _progress.Length ? _progress[_currentIndex] : null;

    public void SetupProgress(int num, bool useProgressBar)
    {
        if (num <= 0)
        {
            Log.Error("Cannot create fewer than available progress elements.");
            return;
        }
        IsProgressBar = useProgressBar;
        if (!useProgressBar && num > _progress.Length)
        {
            Log.Error("Cannot create more than available progress elements.");
            return;
        }
        (_currentIndex, _segments) = (0, num);
        HideAllProgress();
        if (useProgressBar)
        {
            _slider.Object.IsActive = true;
            SetPercentage(0, false);
            return;
        }
        Arrange();
        for (var i = 0; i < num; i++)
        {
            _progress[i].ChangeState(ProgressState.Incomplete);
            _progress[i].Show();
        }
        GoToProgress(0, false);
    }

    /// <summary>Begins with this number of steps. Each gets a coin, even if the bar has fewer.</summary>
    public void Begin(int steps, bool useProgressBar)
    {
        if (!useProgressBar) _progress = _progress.Grown(steps);
        SetupProgress(steps, useProgressBar);
    }

    /// <param name="onlyIfGreater">Never goes back.</param>
    public void GoToProgress(int index, bool onlyIfGreater)
    {
        if (index < 0 || index > _segments)
        {
            Log.Error($"No progress element at index: {index.ToString(CultureInfo.InvariantCulture)}.");
            return;
        }
        if (onlyIfGreater && _currentIndex >= index) return;
        if (IsProgressBar)
        {
            _currentIndex = index;
            SetPercentage(index / (float)_segments, false);
            return;
        }
        Current?.Deselect();
        _currentIndex = index;
        SelectCurrent();
    }

    public void GoToPreviousProgress() => GoToProgress(_currentIndex - 1, false);

    /// <summary>Records how the current step went.</summary>
    public void EnterProgress(ProgressState progressState, bool advanceToNext)
    {
        if (_currentIndex >= _segments)
        {
            Log.Warning("There is no coin for a further step.");
            return;
        }
        if (IsProgressBar)
        {
            _currentIndex++;
            SetPercentage(_currentIndex / (float)_segments, false);
            return;
        }
        Current!.ChangeState(progressState);
        Current.Deselect();
        if (advanceToNext) _currentIndex++;
        SelectCurrent();
    }

    /// <summary>The results of all finished steps. In the form of a bar they aren't known.</summary>
    internal List<ProgressState> StepsDone =>
        IsProgressBar ? [] : [.. _progress.Take(Math.Min(_currentIndex, _segments)).Select(dot => dot.State)];

    /// <summary>Takes the results of earlier steps, which <see cref="RepeatProgress"/> then enters one by one.</summary>
    internal void TakeUp(IEnumerable<ProgressState> steps)
    {
        _before.Clear();
        foreach (var step in steps) _before.Enqueue(step);
    }

    /// <summary>Enters the result of a step that was done before an interruption. If it isn't known, the step counts as right.</summary>
    internal void RepeatProgress() => EnterProgress(_before.TryDequeue(out var state) ? state : ProgressState.Correct, advanceToNext: true);

    /// <summary>Removes one step from the bar, because its question can't be asked.</summary>
    public void DropStep()
    {
        if (_currentIndex >= _segments) return;
        _segments--;
        if (IsProgressBar)
        {
            if (_segments > 0) SetPercentage(_currentIndex / (float)_segments, false);
            return;
        }
        _progress[_segments].Reset();
        Arrange();
    }

    /// <summary>Lets the coin of the step that was recorded last come from something on the screen.</summary>
    public void BringCoinFrom(SceneObject place)
    {
        if (IsProgressBar || _currentIndex == 0 || _currentIndex > _progress.Length
            || NavBarManager.Instance?._canvas.Camera is not { } camera) return;
        _progress[_currentIndex - 1].ComeFrom(camera.ScreenToWorld(Display.PlaceOf(place)));
    }

    public void AddOrangeCoins(int bonusValue, int numOfBonus)
    {
        OrangeBoosterBits += numOfBonus;
        OrangeBitValue = bonusValue;
    }

    public int GetNumberOfOrangeCoins() => OrangeBoosterBits;
    public int GetOrangeCoinValue() => OrangeBitValue;
    public ProgressState GetProgressState() => Current?.State ?? ProgressState.Incomplete;
    public bool IsProgressBarActive() => IsProgressBar ? _slider.Object.IsActive
        : Array.Exists(_progress, static dot => dot.Object.IsActive);

    public void HideAllProgress()
    {
        _slider.Object.IsActive = false;
        foreach (var dot in _progress) dot.Reset();
        _counted.Clear();
        _hasBonus = false;
    }

    public void Clear()
    {
        (_currentIndex, _segments) = (0, 1);
        HideAllProgress();
        SetBar(0, 0);
    }

    public void AddCoin(BoosterBit coin)
    {
        RewardedBits.Add(coin);
        _totalPoints += coin == BoosterBit.Orange ? RewardedOrangeBits : CoinValues[coin];
    }

    public void SetPercentage(float value, bool tweenImmediately)
    {
        if (IsProgressBar) SetBar(value, tweenImmediately ? 0 : 4f / _segments);
    }

    protected override void Created()
    {
        if (!_instance.Claim(this)) return;
        _progress = [.. _progressContainer.GetAllBelow<Progress>(withInactive: true)];
        _rectTransform = _progressContainer.Rectangle!;
        _defaultPurpleCoinChance = PurpleCoinChance;
        GlobalEventManager.WhenPresent(hub =>
        {
            hub.ActivityComplete += OnActivityComplete;
            hub.RewardLeft += OnRewardLeft;
            hub.OnSceneChange += OnSceneChange;
        });
        HideAllProgress();
    }

    protected override void LateUpdate()
    {
        if (_rectTransform.Size != _arrangedFor) Arrange();
    }

    protected override void Destroyed()
    {
        if (GlobalEventManager.Instance is not { } hub) return;
        hub.ActivityComplete -= OnActivityComplete;
        hub.RewardLeft -= OnRewardLeft;
        hub.OnSceneChange -= OnSceneChange;
    }

    /// <summary>Selects the current step; after the last one, none is.</summary>
    void SelectCurrent()
    {
        if (_currentIndex < _segments) Current?.Select();
    }

    void SetBar(float value, float seconds)
    {
        Tweens.Stop(_slider);
        if (seconds == 0) _slider.Value = value;
        else Tween.Value(_slider, static slider => slider.Value, static (slider, part) => slider.Value = part, value, seconds)
            .Ease(Ease.InQuart);
    }

    /// <summary>How many coins a row has room for: twelve, or half of them if there are more than two such rows.</summary>
    int InRow => Math.Max(Places, (_segments + 1) / 2);

    /// <summary>
    /// Lays the coins out in one row of twelve places, filled up to its right end, or in two rows. They shrink where the bar is short, and
    /// where there are many.
    /// </summary>
    void Arrange()
    {
        _arrangedFor = _rectTransform.Size;
        var area = _rectTransform.Rect;
        var size = _progress[0].Object.Rectangle!.Size;
        float left = area.Left + size.X / 2, right = area.Right - size.X / 2, middle = area.Center.Y;
        var scale = Math.Min(1, (right - left) / (InRow - 1) / (size.X * RingSize));
        for (var i = 0; i < _segments && i < _progress.Length; i++)
        {
            var (place, row) = PlaceOf(i);
            var dot = _progress[i].Object;
            dot.LocalPosition = new(left + (right - left) * Math.Clamp(place, 0, 1), middle + row * size.Y * scale, -1);
            dot.LocalScale = new(scale, scale, 1);
        }
    }

    /// <summary>Where a dot is, from 0 at the left to 1 at the right, and how high its row is above the middle, in coins.</summary>
    (float Place, float Row) PlaceOf(int dot)
    {
        float last = InRow - 1, lastOfBoth = 2 * InRow - 1;
        var fromEnd = _segments - 1 - dot;
        if (_segments <= Places) return ((last - fromEnd) / last, 0);
        return _dotLayout == DotLayout.ROWS ? dot < InRow ? (dot / last, RowDistance / 2) : ((dot - InRow) / last, -RowDistance / 2)
            : ((lastOfBoth - fromEnd) / lastOfBoth, dot % 2 == 0 ? 0.5f : -0.5f);
    }

    /// <summary>Clears steps and coins of an earlier activity, which may have been left in the middle.</summary>
    void OnSceneChange(object? sender, SceneArgs args)
    {
        if (OwnScenes.Contains(args.NextScene)) return;
        Forget();
        _before.Clear();
        Clear();
        PurpleCoinChance = _defaultPurpleCoinChance;
    }

    void OnRewardLeft(object? sender, EventArgs args)
    {
        Forget();
        _rewards.SaveChanges(); // what the student has collected there
    }

    void Forget()
    {
        RewardedBits.Clear();
        _totalPoints = RewardedOrangeBits = OrangeBoosterBits = 0;
    }

    void OnActivityComplete(object? sender, EventArgs args)
    {
        var before = _totalPoints;
        CountCoins();
        PurpleCoinChance = _defaultPurpleCoinChance;
        if (_totalPoints > before) _rewards.AddNewBoosterBits(_totalPoints - before, BoosterBitsOperation.ActivityCompleted);
    }

    /// <summary>Adds what was earned since the last completion.</summary>
    void CountCoins()
    {
        if (!IsProgressBar) CountSteps();
        if (OrangeBoosterBits <= 0) return;
        var earned = OrangeBoosterBits * OrangeBitValue;
        OrangeBoosterBits = 0;
        RewardedOrangeBits += earned;
        if (RewardedBits.Contains(BoosterBit.Orange)) _totalPoints += earned;
        else AddCoin(BoosterBit.Orange);
    }

    void CountSteps()
    {
        var isFlawless = true;
        foreach (var (index, dot) in ProgressElements.Index())
        {
            isFlawless &= dot.State is not (ProgressState.Almost or ProgressState.Incorrect);
            if (dot.State == ProgressState.Incomplete || !_counted.Add(index)) continue;
            switch (dot.State)
            {
                case ProgressState.Correct: AddCoin(Chance.Float() <= PurpleCoinChance ? BoosterBit.Purple : BoosterBit.Green); break;
                case ProgressState.Almost: AddCoin(BoosterBit.Yellow); break;
                case ProgressState.Incorrect: AddCoin(BoosterBit.Red); break;
            }
        }
        if (!isFlawless || _counted.Count == 0 || _hasBonus) return;
        _hasBonus = true;
        AddCoin(BoosterBit.Blue);
    }
}
