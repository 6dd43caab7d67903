using System.Globalization;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common.Yieldables;
using NV.Input;

namespace NV.Rewards.Smoothie;

/// <summary>
/// The game with the catapult: each hit pours juice into a glass, and a full one raises the level. Then all is a little further away, the
/// monkey runs faster, and in the end no dots show the way. The next game begins at the level that was reached.
/// </summary>
public class SmoothieOperator : Component
{
    /// <summary>
    /// How many seconds a level is celebrated, how many the juice of a hit takes to the glass, and how many lie between two drops.
    /// </summary>
    const float Celebration = 2, PourTime = 0.5f, DropStep = 0.04f;

    /// <summary>How many hits fill the glass.</summary>
    const int FullGlass = 7;

    /// <summary>What keeps its place and size on the screen, whatever the camera does.</summary>
    internal SceneObject _conveyor = null!;

    internal ConveyorBelt _conveyorBelt = null!;
    internal StepPicture _progressBar = null!;
    internal float _progressAmount = 0.15f;
    internal int _levelMax = 10, _hideTrajectoryLevel = 4, monkeyRunLevel = 2;
    internal Label[] _currentLevelText = [];
    internal SceneObject _endGameText = null!;

    /// <summary>The glass as it is seen at the end of the game.</summary>
    internal StepPicture _lastGlass = null!;

    internal Camera mainCam = null!;
    internal Catapult _catapult = null!;

    /// <summary>What is shown while a level is celebrated, in the place of everything in <see cref="_field"/>.</summary>
    internal SceneObject _fireworks = null!;

    internal Group[] _field = [];
    internal float _tweenSpeed = 0.5f, _camX = 0.5f, _camY = 0.3f, _camSize = 0.5f, _conveyorSize = 0.1f, _conveyorPosX = 0.2f,
        _conveyorPosY = 0.23f, _conveyorSpeedAdjustment = 0.16f, monkeyMovePosRight = 0.65f, monkeySpeedModifier = 0.2f;
    internal AudioClip? _levelCompleteSound, _pourSound;
    internal SceneObject _monkeyMoveLocationRight = null!, standingMonkey = null!, runningMonkey = null!;

    /// <summary>The running monkey's, with "moveSpeed".</summary>
    internal StateMachine monkeyFsm = null!;

    /// <summary>The game's, with "gameOver".</summary>
    internal StateMachine mouseTutorialFsm = null!;

    internal string saveCompleteEventName = "SaveGameProgress";

    /// <summary>The drops that hop into the glass after a hit.</summary>
    internal Sprite[] _drops = [];

    MouseTutorialDataSerializable? _studentData;
    Vector3 _mainCamStartPos, _conveyorStartPos, _conveyorStartScale, _monkeyMoveLocRightStartPos;
    Routine? _pouring;
    float _progressBarPercentage, _mainCamStartSize;
    int _currentLevel = 1;
    int _storedLevel = 1;
    bool _loadSuccess;

    public class MouseTutorialDataSerializable
    {
        public int savedLevel;
    }

    public int Level => _currentLevel;
    public float Progress => _progressBarPercentage;

    /// <summary>
    /// Begins at the level that was reached, or goes on there if that is known late. One that can't be read is never written over.
    /// </summary>
    public IEnumerator<Wait> LoadStudentData()
    {
        _loadSuccess = false;
        if (TokenData.Instance.id != "")
        {
            var request = CloudCommunication.GetStudentDataValue<MouseTutorialDataSerializable>(nameof(StudentDataKey.MouseTutorial));
            var taking = Start(Take(request));
            yield return Start(YieldableHelpers.WaitShortly(() => taking.IsDone));
        }
        if (!_loadSuccess) StartGameAtSavedLevel(1);
    }

    public void StartGameAtSavedLevel(int level)
    {
        SetCurrentLevel(level);
        _catapult.InTutorialMode = level == 1;
        ShowLevel();
    }

    public void SetCurrentLevel(int level) => _currentLevel = _conveyorBelt.CurrentLevel = level;

    public void SetLevelParams()
    {
        if (_currentLevel < 2) return;
        var level = _currentLevel;
        Tween.Move(mainCam.Object, _mainCamStartPos + new Vector3(_camX, _camY, 0) * level, _tweenSpeed);
        Tween.Resize(mainCam, _mainCamStartSize + _camSize * level, _tweenSpeed);
        Tween.Scale(_conveyor, _conveyorStartScale + new Vector3(_conveyorSize, _conveyorSize, 0) * level, _tweenSpeed);
        Tween.Move(_conveyor, _conveyorStartPos + new Vector3(_conveyorPosX, _conveyorPosY, 0) * level, _tweenSpeed);
        _conveyorBelt.SetConveyorBeltSpeed(_conveyorSpeedAdjustment, level);
    }

    public void SetRightMonkeyMoveLocation() =>
        _monkeyMoveLocationRight.Position = _monkeyMoveLocRightStartPos + new Vector3(monkeyMovePosRight * _currentLevel, 0, 0);

    public void SetActiveMonkey()
    {
        var runs = _currentLevel >= monkeyRunLevel;
        standingMonkey.IsActive = !runs;
        runningMonkey.IsActive = monkeyFsm.Object.IsActive = runs;
        if (runs) monkeyFsm.Set("moveSpeed", monkeySpeedModifier * _currentLevel);
    }

    public void SetTrajectoryPath() => _catapult.enableTrajectoryPath = _currentLevel < _hideTrajectoryLevel;

    public void SetProgressBar(float amount)
    {
        if (_progressBarPercentage >= 1) return;
        _progressBarPercentage += amount;
        if (_progressBarPercentage > 1) ChangeLevel();
        else if (_pouring is null or { IsDone: true }) _pouring = Start(Pour());
    }

    /// <summary>Goes to the next level. After the last one comes the first again, but it looks as before until the next.</summary>
    public void ChangeLevel()
    {
        _progressBarPercentage = 0;
        _progressBar.Show(0);
        if (_currentLevel < _levelMax)
        {
            SetCurrentLevel(_currentLevel + 1);
            ShowLevel();
            AudioManager.PlayEffect(_levelCompleteSound);
            Start(Celebrate());
        }
        else
        {
            SetCurrentLevel(1);
            _conveyorBelt.RepositionFruitWait(_tweenSpeed);
        }
    }

    public void FruitHit() => SetProgressBar(_progressAmount);

    public void EndGame()
    {
        _conveyorBelt.EndGame();
        _fireworks.IsActive = false;
        foreach (var part in _field) part.Object.IsActive = false;
        _lastGlass.Show(FilledPart);
        _endGameText.IsActive = true;
        _studentData = new() { savedLevel = _currentLevel };
        SaveStudentData();
    }

    /// <summary>Saves the level, which from then on doesn't get lost.</summary>
    public void SaveStudentData()
    {
        if (_loadSuccess && _studentData is { savedLevel: var level })
        {
            var change = RecordChange.To(StudentDataKey.MouseTutorial, new MouseTutorialDataSerializable());
            const string member = nameof(MouseTutorialDataSerializable.savedLevel);
            // on another machine the student may be further; only after the last level it begins anew
            Outbox.Instance.Change(level < _storedLevel ? change.Set(member, level, old: _storedLevel) : change.Raise(member, level));
            _storedLevel = level;
        }
        mouseTutorialFsm.Send(saveCompleteEventName);
    }

    public void EnablePauseButton()
    {
        if (NavBarManager.Instance?.NavbarPauseButton is not { } button) return;
        button.Enabled = true;
        button.Get<NVButton>()?.IsOn = true;
    }

    protected override void Created()
    {
        (_mainCamStartPos, _mainCamStartSize) = (mainCam.Object.Position, mainCam.Size);
        (_conveyorStartPos, _conveyorStartScale) = (_conveyor.Position, _conveyor.LocalScale);
        _monkeyMoveLocRightStartPos = _monkeyMoveLocationRight.Position;
    }

    protected override void SwitchedOn() => MonkeyController.OnMonkeyHit += FruitHit;
    protected override void SwitchedOff() => MonkeyController.OnMonkeyHit -= FruitHit;

    IEnumerator<Wait> Take(NetworkRequestYieldable<MouseTutorialDataSerializable> request)
    {
        yield return request;
        _loadSuccess = request.Success;
        _storedLevel = request.Result?.savedLevel ?? 1;
        if (_loadSuccess) StartGameAtSavedLevel(Math.Max(_currentLevel, Math.Clamp(request.Result?.savedLevel ?? 1, 1, _levelMax)));
    }

    /// <summary>How full the glass looks.</summary>
    float FilledPart => MathF.Round(_progressBarPercentage / _progressAmount) / FullGlass;

    void ShowLevel()
    {
        foreach (var text in _currentLevelText) text.Text = _currentLevel.ToString(CultureInfo.InvariantCulture);
        SetLevelParams();
        SetRightMonkeyMoveLocation();
        SetActiveMonkey();
        SetTrajectoryPath();
        _conveyorBelt.RepositionFruitWait(_tweenSpeed);
    }

    /// <summary>Celebrates a level; the clock waits until that is over.</summary>
    IEnumerator<Wait> Celebrate()
    {
        var clock = TimeManager.Instance;
        var runs = clock is { runGameTimer: true };
        if (runs) clock!.runGameTimer = false;
        foreach (var part in _field) (part.Alpha, part.BlocksPointer) = (0, false);
        (_fireworks.IsActive, _catapult.EnableAimCatapult) = (true, false);
        yield return Wait.Seconds(Celebration);
        (_fireworks.IsActive, _catapult.EnableAimCatapult) = (false, true);
        foreach (var part in _field)
        {
            part.BlocksPointer = true;
            Tween.Fade(part, 1, _tweenSpeed / 2);
        }
        if (runs) clock!.runGameTimer = true;
    }

    /// <summary>Drops of the juice hop from the bowl into the glass.</summary>
    IEnumerator<Wait> Pour()
    {
        yield return Wait.Frame; // by then it has burst
        if (_catapult.splashEffect.Live is { } splash)
        {
            Vector3 from = splash.Object.Position, to = _progressBar.Object.Position + new Vector3(0, 1, 0);
            var speed = Throw.SpeedTo(new(from.X, from.Y), new(to.X, to.Y), PourTime);
            for (var time = 0f; time < PourTime + _drops.Length * DropStep; time += Clock.Delta)
            {
                for (var i = 0; i < _drops.Length; i++)
                {
                    var own = time - i * DropStep;
                    _drops[i].Color = splash.Color;
                    _drops[i].Object.IsActive = own is > 0 and < PourTime;
                    _drops[i].Object.Position = new(Throw.At(new(from.X, from.Y), speed, own), _drops[i].Object.Position.Z);
                }
                yield return Wait.Frame;
            }
            foreach (var drop in _drops) drop.Object.IsActive = false;
        }
        AudioManager.PlayEffect(_pourSound);
        _progressBar.Show(FilledPart);
    }
}

/// <summary>Lets the things below its object come out one after the other, whenever they are shown.</summary>
public class PopsUp : Component
{
    const float Step = 0.12f, Time = 0.35f;

    protected override void SwitchedOn()
    {
        for (var i = 0; i < Object.Children.Count; i++)
        {
            var thing = Object.Children[i];
            Tweens.Stop(thing);
            thing.LocalScale = new(0.01f, 0.01f, 1);
            Tween.Scale(thing, Vector3.One, Time).Delay(i * Step).Ease(Ease.OutBack);
        }
    }
}
