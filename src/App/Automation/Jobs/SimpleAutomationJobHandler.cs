using NV.Network.Cloud.DTO.AutomationInstructions;
using NV.Network.Cloud.Session;
using NV.Network.MediaSet;
using NV.Settings;
using NVEAutomation;

namespace NV.Automation.Handlers;

/// <summary>Plays a list of activities without a student.</summary>
public class SimpleAutomationJobHandler : AutomationJobHandler, IAutomationJobHandler
{
    readonly Queue<AutomationActivity> _activities = [];
    readonly AutomationManager.Mode _modeBefore = AutomationManager.Instance.Live?.Options.InitialChoiceMode ?? default;
    int _count, _played;
    AutomationActivity _running = new();

    public IAutomationJobHandler? SetInstructions(string instructions)
    {
        foreach (var activity in Read<SimpleAutomationInstructions>(instructions)?.activities ?? [])
            foreach (var dataset in activity.dataSets)
                _activities.Enqueue(new() { Name = activity.activityName, Dataset = dataset, Mode = ModeOf(activity.activityMode) });
        _count = _activities.Count;
        if (_count == 0) return null;
        _activities.Enqueue(new() { Name = "EndOfSession", Dataset = 1 });
        return this;
    }

    public bool ShouldHandleSequence() => true;
    public bool ShouldRepeat() => false;
    public double GetJobProgress() => _count == 0 ? 0 : (double)_played / _count;

    /// <summary>Begins the job once the list of activities is there, by which a name finds its scene.</summary>
    public void BeginAutomation()
    {
        ActivityMetaManager.SetActivityCollectionProduct(ProductSetting.Instance.Product);
        ActivityMetaManager.Instance!.WaitForActivityCollectionPopulation(() =>
        {
            if (this.Live == null) return;
            if (_activities.SkipLast(1).FirstOrDefault(activity => !IsThere(activity)) is { } missing)
            {
                Refuse($"There is no activity {missing.Name}:{missing.Dataset}.");
                return;
            }
            NavBarManager.Instance.Live?.ShowNavBarInterface(true);
            QueueNextActivity();
            Hub.ChangeActivity(false);
        });
    }

    public void QueueNextActivity()
    {
        if (!_activities.TryDequeue(out var next)) return;
        _running = next;
        SessionData.Instance.SetActivity(next.Name);
        SessionData.Instance.SetDataset(next.Dataset);
        AutomationManager.Instance.Live?.Options.InitialChoiceMode = next.Mode;
        if (_activities.Count > 0) _played++;
    }

    public bool IsNextAnswerCorrect() => _running.Mode switch
    {
        AutomationManager.Mode.CorrectOnly => true,
        AutomationManager.Mode.Random => Chance.Int(0, 2) == 0,
        _ => false,
    };

    public void MarkSessionComplete() =>
        Complete(_activities.Count > 1 ? $", with {_activities.Count - 1} of {_count} activities unplayed" : "");

    /// <summary>Lets the auto-player answer as before for whoever lets it play next.</summary>
    protected override void Destroyed()
    {
        base.Destroyed();
        AutomationManager.Instance.Live?.Options.InitialChoiceMode = _modeBefore;
    }

    static bool IsThere(AutomationActivity activity) =>
        ActivityMetaManager.Instance!.ActivityCollection.GetActivityInfo(activity.Name, remapVariants: true)?.Datasets
            .Contains(activity.Dataset) == true;

    static AutomationManager.Mode ModeOf(string name) => Enum.TryParse<AutomationManager.Mode>(name, ignoreCase: true, out var mode)
        && Enum.IsDefined(mode) ? mode : AutomationManager.Mode.CorrectOnly;
}
