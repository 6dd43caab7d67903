using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Network.MediaSet;
using NV.Player;
using NV.Rewards;
using NV.Services;
using Xunit;

namespace NV.App.Tests;

/// <summary>A student of the sample school who has signed in and been dealt an activity.</summary>
sealed class RewardFixture : IDisposable
{
    const string Name = "mateo", Password = "luna";

    readonly SteppedApplication _application;

    /// <param name="dataFolder">Of an earlier run that goes on here.</param>
    public RewardFixture(Product product = Product.NVW, string? dataFolder = null)
    {
        _application = new(BakedContent.Folder, dataFolder: dataFolder);
        SignIn();
        Choose(product);
    }

    public void SignIn()
    {
        Await(() => Scenes.Find<LoginManager>() != null && NavBarManager.Instance != null
            && ActivityMetaManager.Instance is { HasActivities: true });
        Stepped.Play(0.5);
        Scenes.Find<LoginManager>()!.HandleStartLogin(this, new() { UserName = Name, Password = Password, SiteCode = "SCHOOL1",
            LoginType = LoginType.Manual });
        Await(() => Scenes.Find<ProductSelectionAdapter>() != null);
    }

    public void Choose(Product product)
    {
        Scenes.Find<ProductSelectionAdapter>()!.TransitionToInternalProduct(product);
        Await(() => IsInActivity);
    }

    public static GlobalEventManager Hub => GlobalEventManager.Instance!;
    public static Clickable Next => NavBarManager.Instance!.NavbarNextButton;
    public static RewardsData Rewards => Singleton<RewardsData>.Instance;

    /// <summary>The activity has taken the place of what was there before. It may have a guest, such as a book.</summary>
    public static bool IsInActivity => !Hub.Departure.HasLeft && Hub.RewardSceneNameCheck() && Scenes.Active.Name != "Root"
        && Scenes.Loaded.Count(scene => scene.Host == null) == 1;

    public LocalCloud Cloud => _application.Cloud;
    public SteppedRun Stepped => _application.Stepped;

    public void Await(Func<bool> condition, double mostSeconds = 20) =>
        Assert.True(Stepped.PlayUntil(condition, mostSeconds),
            $"in {Scenes.Active.Name}, {string.Join(", ", Machines.Running.Select(machine => machine.Describe()))}");

    /// <summary>What the student has earned before.</summary>
    public void Have(RewardsDataSerializable record)
    {
        Await(CloudCommunication.SetStudentDataValue(nameof(StudentDataKey.StudentData), record).IsComplete);
        Rewards.UpdateSerializedData(record, downloaded: true);
    }

    /// <summary>Ends the activity with these results, and goes on to the reward.</summary>
    public RewardScreen Complete(params ProgressState[] results)
    {
        var progress = ProgressManager.Instance!;
        if (results.Length > 0) progress.SetupProgress(results.Length, false);
        for (var i = 0; i < results.Length; i++) progress.EnterProgress(results[i], true);
        progress.PurpleCoinChance = 0;
        Hub.FireActivityComplete();
        Next.Enabled = true;
        SyntheticPointer.Click(Next.Object);
        Await(() => !Hub.RewardSceneNameCheck() && Scenes.Loaded.Count == 1);
        return Scenes.Find<RewardScreen>()!;
    }

    public void Dispose() => _application.Dispose();
}
