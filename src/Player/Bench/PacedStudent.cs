using System.Diagnostics;
using NV.Activities;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Network.MediaSet;
using NV.Rewards;

namespace NV.Player;

/// <summary>
/// A student of the sample school at the whole application, with the services on this machine, in the frames that a window would have.
/// </summary>
sealed class PacedStudent : IDisposable
{
    /// <summary>The dataset of a test with 40 questions.</summary>
    public const int LongTest = 2;
    public const string Test = "PreAndPlacementTest";

    /// <summary>Two activities of a kind, dealt by turns.</summary>
    static readonly string[] _activities = ["RimasPractica", "PreparacionParaLeerPractica"];

    readonly Folders.TemporaryFolder _folder = Folders.Temporary();
    readonly Run _run;
    readonly Run.Entered _entered;
    readonly Application _application;
    readonly Window? _window;

    /// <summary>Starts the application, and waits until somebody can sign in.</summary>
    public PacedStudent(bool hasWindow = false)
    {
        _run = new(new() { DataFolder = _folder.Path, ContentFolder = Folders.Content });
        _entered = _run.Enter();
        _application = Application.Start(_run)!;
        if (hasWindow) _window = new("Nuvela");
        AudioMixer.Current.Connect = null;
        Play(() =>
        {
            _application.AfterFrame();
            return ActivityMetaManager.Instance is { HasActivities: true } && NavBarManager.Instance != null && CanSignIn
                && _application.Cloud != null;
        });
    }

    public void SignIn()
    {
        StudentRatingManager.RateFrequency = int.MaxValue; // nobody is asked for stars on the way
        Scenes.Find<LoginManager>()!.HandleStartLogin(null, new() { UserName = "mateo", Password = "luna", SiteCode = "SCHOOL1",
            LoginType = LoginType.Manual });
        Play(() => Scenes.Find<ProductSelectionAdapter>() != null);
    }

    public void PickProduct()
    {
        Deal();
        Scenes.Find<ProductSelectionAdapter>()!.TransitionToInternalProduct(Product.NT);
        Play(HasQuestion);
    }

    /// <summary>Answers all questions of a test; tells for each but the first how it came.</summary>
    public List<ActivityMeasures.Change> PlayTest()
    {
        _application.Cloud!.Deal("mateo", "NVE", Test, LongTest);
        Scenes.Find<ProductSelectionAdapter>()!.TransitionToInternalProduct(Product.NVW);
        var (changes, check) = (new List<ActivityMeasures.Change>(), NavBarManager.Instance!.NavbarNextButton);
        TestChoices? player = null;
        Play(IsAsking);
        while (!check.Enabled)
        {
            player = Scenes.Find<TestChoices>()!;
            SyntheticPointer.Click(player._answers[0].Object);
            SyntheticPointer.Click(check.Object);
            var change = ActivityMeasures.Play(_run, () => IsAsking() || check.Enabled, 5, _window);
            if (!check.Enabled) changes.Add(change); // after the last question comes the arrow, and not at once
        }
        return changes;

        bool IsAsking() => Scenes.Find<TestChoices>() is { } next && next != player && next.Get<StateMachine>()!.ActiveStateName == "Ask";
    }

    /// <summary>Completes the activity and presses 'next'; answers after how many milliseconds the reward screen takes input.</summary>
    public double GoToReward()
    {
        Deal();
        ProgressManager.Instance!.SetupProgress(1, false);
        ProgressManager.Instance.EnterProgress(ProgressState.Correct, true);
        GlobalEventManager.Instance!.FireActivityComplete();
        NavBarManager.Instance!.NavbarNextButton.Enabled = true;
        return Press(NavBarManager.Instance.NavbarNextButton, () => Scenes.Find<RewardScreen>() != null && Scenes.Loaded.Count == 1
            && !Clickable.InputDisabled && !NavBarManager.Instance.LoadingOverlay.IsActive);
    }

    /// <summary>Leaves the reward screen; answers after how many milliseconds the next activity has asked its first question.</summary>
    public double GoToQuestion()
    {
        Play(() => NavBarManager.Instance!.NavbarNextButton.Enabled);
        return Press(NavBarManager.Instance!.NavbarNextButton, HasQuestion);
    }

    public void Pause() => Press(NavBarManager.Instance!.NavbarPauseButton, NavBarManager.Instance.IsPauseMenuOpen);

    public void Resume()
    {
        NavBarManager.Instance!.ClosePauseMenu(null, EventArgs.Empty);
        Play(() => !NavBarManager.Instance.IsPauseMenuOpen());
    }

    /// <summary>Does nothing for some seconds.</summary>
    public void Rest(double seconds) => ActivityMeasures.Play(_run, static () => false, seconds, _window);

    public void Dispose()
    {
        _window?.Dispose();
        _application.Dispose();
        _entered.Dispose();
        _run.Dispose();
        _folder.Dispose();
    }

    static bool CanSignIn => Scenes.Find<LoginAdapter>() is { _canvasGroupPanel: { Alpha: 1, IsInteractable: true } };

    static bool HasQuestion() => Scenes.Find<ChoiceBoard>() is { IsDealt: true } && Scenes.Loaded.Count == 1;

    void Deal() => _application.Cloud!.Deal("mateo", "Spanish", _activities[SessionData.Instance.Activity == _activities[0] ? 1 : 0]);

    double Press(Clickable button, Func<bool> condition)
    {
        SyntheticPointer.Click(button.Object);
        return Play(condition);
    }

    double Play(Func<bool> condition)
    {
        var time = ActivityMeasures.Play(_run, condition, 20, _window).Time;
        return condition() ? time : throw new CommandException($"The way ends in the scene {Scenes.Active.Name}.");
    }
}
