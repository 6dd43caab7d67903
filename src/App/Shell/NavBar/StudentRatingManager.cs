using System.Globalization;
using NV.Input;
using NV.Network.Cloud.Session;
using NVEAutomation;

namespace NV.Managers;

/// <summary>Asks now and then how many stars the last activity was worth.</summary>
public class StudentRatingManager : Overlay
{
    /// <summary>What an ordinary activity adds to the count.</summary>
    const int Usual = 2;

    static readonly PerRun<int> _rateFrequency = new(() => 6), _rateCounter = new();

    /// <summary>The activities after which stars are asked for less often.</summary>
    static readonly Dictionary<string, int> SpecialRateFrequencies = new() { ["understandwhatiread"] = 1, ["decodablebooks"] = 1 };

    internal SceneObject _studentRatingPanel, _grayBackground;

    /// <summary>The button to go on without stars: nobody has to give any, and the auto-player never does.</summary>
    internal Clickable _skipButton;
    internal float _tweenSpeed = 0.4f;

    /// <summary>How high the panel is in the window when it is open and closed.</summary>
    internal float _studentRatingOpenPosition, _studentRatingClosedPosition;

    readonly SessionData _sessionData = SessionData.Instance;
    bool _studentRatingModuleOpen;

    /// <summary>The student is asked when the activities since the last time add up to this number.</summary>
    public static int RateFrequency { get => _rateFrequency.Value; set => _rateFrequency.Value = value; }

    protected override bool PausesGame => false;
    protected override bool HasVeil => false;
    protected override SceneObject? MainButton => _studentRatingPanel.Get<StarRating>()!._stars[0].Object;

    public bool ShouldRateThisTime(string previousActivity, bool devMode)
    {
        if (devMode) return true;
        _rateCounter.Value += SpecialRateFrequencies.GetValueOrDefault(previousActivity.ToLowerInvariant(), Usual);
        if (_rateCounter.Value < RateFrequency) return false;
        _rateCounter.Value = 0;
        return true;
    }

    public void OpenStudentRatingModule(Action? callback)
    {
        if (_studentRatingModuleOpen)
        {
            Callbacks.Run(callback);
            return;
        }
        _grayBackground.IsActive = true;
        Enter(_studentRatingPanel);
        AutomationManager.Instance?.Track(_skipButton);
        Slide(_studentRatingOpenPosition, true, callback);
    }

    public void CloseStudentRatingModule(Action? callback)
    {
        if (_studentRatingModuleOpen)
        {
            Leave(isSeen: true);
            Slide(_studentRatingClosedPosition, false, callback);
        }
        else Callbacks.Run(callback);
    }

    public void ResetToDefaultState()
    {
        Leave();
        _studentRatingPanel.IsActive = _grayBackground.IsActive = false;
        Tweens.Stop(_studentRatingPanel); // nobody sees it slide, and the next scene may ask at once
        var panel = _studentRatingPanel.Rectangle!;
        panel.AnchoredPosition = panel.AnchoredPosition with { Y = _studentRatingClosedPosition };
        _studentRatingModuleOpen = false;
    }

    /// <param name="rating">Stars; −1 for none.</param>
    public void RateLastCompletedActivity(int rating)
    {
        if (rating < 0 || !_sessionData.SessionActive) return;
        var play = ActivityPlay.Latest;
        var (activity, dataset) = (play.SequenceName, play.DataSetNum.ToString(CultureInfo.InvariantCulture));
        LogHandler.ForceLog(new ActivityRating { Message = $"{activity}:{dataset} rated '{rating}' stars", Activity = activity,
            Dataset = dataset, Rating = rating });
        new CaliperRatingEvent(activity, dataset, (rating - 1) * 0.25f).SendEvents();
    }

    /// <summary>Goes on to the next screen, as the student has given stars or doesn't want to.</summary>
    public void RatingComplete()
    {
        Leave(goesBack: false); // the next button has done its part
        _studentRatingPanel.IsActive = _grayBackground.IsActive = false;
        NavBarManager.Instance!.LoadNextScene();
    }

    protected override void GoBack() => RatingComplete();

    protected override void Created()
    {
        _studentRatingPanel.IsActive = _grayBackground.IsActive = false;
        _skipButton.PointerClick += OnSkip;
    }

    void OnSkip(object? sender, PointerEventArgs args) => RatingComplete();

    void Slide(float height, bool isOpen, Action? callback) =>
        Tween.MoveAnchored(_studentRatingPanel, Axis.Y, height, _tweenSpeed).Ease(Ease.OutSine).InRealTime().Then(() =>
        {
            _studentRatingModuleOpen = isOpen;
            Callbacks.Run(callback);
        });
}
