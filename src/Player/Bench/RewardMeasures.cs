using NV.Activities;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Network.Cloud;
using NV.Network.Cloud.Session;
using NV.Rewards;

namespace NV.Player;

/// <summary>A student's way from one activity over its reward to the next, with the services on this machine, in the frames that a window would have.</summary>
static class RewardMeasures
{
    const int Rounds = 4;

    /// <summary>Two of a kind, dealt by turns.</summary>
    static readonly string[] _activities = ["RimasPractica", "PreparacionParaLeerPractica"];

    static readonly Lazy<(double ToReward, double ToQuestion)> _times = new(TakeTimes);

    public static readonly Measure[] All =
    [
        new("reward: from 'next' to a screen that takes input", 250, "ms", () => _times.Value.ToReward),
        new("reward: from 'next' there to the first question", 250, "ms", () => _times.Value.ToQuestion),
    ];

    /// <summary>Each in its best round; the first one fills the cache.</summary>
    static (double, double) TakeTimes()
    {
        using var folder = Folders.Temporary();
        using var run = new Run(new() { DataFolder = folder.Path, ContentFolder = Folders.Content });
        using var entered = run.Enter();
        using var application = Application.Start(run)!;
        AudioMixer.Current.Connect = null;
        application.FirstFrameShown();
        Play(run, () => application.Cloud != null);
        void Deal() => application.Cloud!.Deal("mateo", "Spanish", _activities[SessionData.Instance.Activity == _activities[0] ? 1 : 0]);
        Deal();
        SignIn(run);
        var rounds = Enumerable.Range(0, 1 + Rounds).Select(_ =>
        {
            Deal();
            return (Reward: GoToReward(run), Question: GoToQuestion(run));
        }).Skip(1).ToList();
        return (rounds.Min(round => round.Reward), rounds.Min(round => round.Question));
    }

    static void SignIn(Run run)
    {
        Play(run, () => ActivityMetaManager.Instance is { HasActivities: true } && NavBarManager.Instance != null && Scenes.Find<LoginManager>() != null);
        Scenes.Find<LoginManager>()!.HandleStartLogin(null, new() { UserName = "mateo", Password = "luna", SiteCode = "SCHOOL1", LoginType = LoginType.Manual });
        Play(run, () => Scenes.Find<ProductSelectionAdapter>() != null);
        Scenes.Find<ProductSelectionAdapter>()!.TransitionToInternalProduct(Product.NT);
        Play(run, HasQuestion);
    }

    static double GoToReward(Run run)
    {
        ProgressManager.Instance!.SetupProgress(1, false);
        ProgressManager.Instance.EnterProgress(ProgressState.Correct, true);
        GlobalEventManager.Instance!.FireActivityComplete();
        NavBarManager.Instance!.NavbarNextButton.Enabled = true;
        return PressNext(run, () => Scenes.Find<RewardScreen>() != null && Scenes.Loaded.Count == 1 && !Clickable.InputDisabled && !NavBarManager.Instance.LoadingOverlay.IsActive);
    }

    static double GoToQuestion(Run run)
    {
        Play(run, () => NavBarManager.Instance!.NavbarNextButton.Enabled);
        return PressNext(run, HasQuestion);
    }

    static bool HasQuestion() => Scenes.Find<ChoiceBoard>() is { IsDealt: true } && Scenes.Loaded.Count == 1;

    static double PressNext(Run run, Func<bool> condition)
    {
        SyntheticPointer.Click(NavBarManager.Instance!.NavbarNextButton.Object);
        return Play(run, condition);
    }

    static double Play(Run run, Func<bool> condition)
    {
        var time = ActivityMeasures.Play(run, condition, 20).Time;
        return condition() ? time : throw new CommandException($"The way ends in the scene {Scenes.Active.Name}.");
    }
}
