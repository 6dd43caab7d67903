using NV.Activities;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Network.MediaSet;
using NV.Player;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

/// <summary>An activity of the catalogue, played by taps.</summary>
sealed class ActivityFixture : IDisposable
{
    readonly SteppedApplication _application = new(BakedContent.Folder);

    public ActivityFixture(Product product)
    {
        ProductSetting.Instance.Product = product;
        Assert.True(Stepped.PlayUntil(() => ActivityMetaManager.Instance is { HasActivities: true }, 20),
            "the application has not started");
        GlobalEventManager.Instance!.ActivityComplete += (_, _) => Completions++;
        AudioManager.Instance!.ClipPlayed += (_, e) =>
        {
            if (e.AudioChannel != AudioChannel.MultiSound) Spoken.Add(e.ClipToPlay!.Name);
        };
        Engine.Log.Written += line =>
        {
            if (line.Kind != LogKind.Info) Problems.Add(line.Message);
        };
    }

    public SteppedRun Stepped => _application.Stepped;
    public int Completions { get; private set; }

    /// <summary>All that was said, by the names of the clips.</summary>
    public List<string> Spoken { get; } = [];

    /// <summary>Warnings and errors.</summary>
    public List<string> Problems { get; } = [];

    public StateMachine Machine => Scenes.FindAll<StateMachine>().Single(machine => machine.Name is "Gameplay" or "Activity");
    public ChoiceCard[] Cards => [.. Scenes.FindAll<ChoiceCard>()];

    public void Open(string activity, int dataset, int timesThrough = 0)
    {
        GlobalEventManager.Instance!.ChangeActivity(activity, dataset, timesThrough, Language.None, null);
        Assert.True(Stepped.PlayUntil(() => Scenes.Active.Name == activity && SessionData.Instance.DataSetNum == dataset
            && Machine.ActiveStateName.EndsWith("Listen", StringComparison.Ordinal), 20), $"{activity} {dataset} has not begun");
    }

    public void Dispose() => _application.Dispose();
}
