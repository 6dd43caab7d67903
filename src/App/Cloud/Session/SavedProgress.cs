using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.FSMActions.Gameplay;
using NV.Managers;
using NV.Network.Cloud.ActivityComplete;
using NV.Settings;

namespace NV.Network.Cloud.Session;

/// <summary>
/// The progress in an activity that can be left and continued. The activity's own values are stored together with its records so far:
/// counted answers, tracked questions, and the results of its steps. All of it is restored when the student continues, until the activity
/// is complete.
/// </summary>
public static class SavedProgress
{
    /// <summary>What follows the dataset's number in the key of the records.</summary>
    const string Ending = "_records";

    static string Key => KeyOf(ActivityPlay.Latest.DataSetNum);

    /// <summary>Whether a stored value holds records, and not something that the activity itself has stored.</summary>
    internal static bool IsOfRecords(string key) => key.EndsWith(Ending, StringComparison.Ordinal);

    /// <summary>Makes the progress that is to be saved now.</summary>
    /// <param name="entries">The activity's own values. If all of them are empty, the progress is deleted.</param>
    internal static ActivityProgress Of(string activity, List<ActivitySavedData> entries)
    {
        var kept = SessionData.Instance.ActivitySaveData;
        entries = entries.FindAll(entry => entry.Key != Key);
        var records = entries.Exists(entry => entry.Value != "") ? Records.Now() : null;
        if (records != null || kept.ContainsKey(Key))
        {
            kept[Key] = records == null ? "" : JsonRecord.Write(records);
            entries.Add(new() { Key = Key, Value = kept[Key] });
        }
        return new()
        {
            Activity = activity, Product = ProductSetting.Instance.LegacyProduct.ToString(), ActivitySavedDataCollection = entries,
        };
    }

    /// <summary>
    /// Called when an activity begins. Progress that this machine couldn't send replaces that of the cloud, unless the student has gone on
    /// at another machine since.
    /// </summary>
    internal static void Begin(ActivityPlay play)
    {
        var saved = SessionData.Instance.ActivitySpecificData;
        var state = StateOf(saved);
        var here = Outbox.Instance.TakeUp(play.Activity, state);
        play.SavedStates = here?.SavedStates ?? [state];
        foreach (var entry in here?.Progress.ActivitySavedDataCollection ?? []) saved[entry.Key] = entry.Value;
    }

    /// <summary>Finds what the student has saved, and takes up the records that came with it.</summary>
    /// <param name="hasBegun">Whether the activity can use what was saved.</param>
    /// <returns>Null where the activity begins anew.</returns>
    internal static Dictionary<string, string>? TakeUp(Func<Dictionary<string, string>, bool> hasBegun)
    {
        var saved = SessionData.Instance.ActivitySpecificData;
        if (HasRecords(saved)) SessionData.Instance.ActivitySaveData[Key] = ""; // until they are saved again
        if (!hasBegun(saved)) return null;
        if (RecordsIn(saved) is { } records) records.TakeUp();
        return saved;
    }

    /// <summary>A short text that differs for every state of the saved records, and for every turn.</summary>
    internal static string StateOf(IReadOnlyDictionary<string, string> saved) =>
        StateOf(saved.GetValueOrDefault(Key, ""), ActivityPlay.Latest.TimesThrough);

    /// <summary>The state that the cloud has.</summary>
    internal static string StateOf(ActivityInfo turn) =>
        StateOf(Array.FindLast(turn.activitySpecificDatas, data => data.name == KeyOf(turn.dataSetNum))?.value ?? "", turn.timesPlayed);

    /// <summary>Whether the saved progress has records. That of older versions has none.</summary>
    internal static bool HasRecords(Dictionary<string, string> saved) => saved.GetValueOrDefault(Key) is { Length: > 0 };

    /// <summary>Deletes the saved records of an activity that is complete, as the report has everything.</summary>
    internal static void Forget()
    {
        var kept = SessionData.Instance.ActivitySaveData;
        if (kept.ContainsKey(Key)) kept[Key] = "";
    }

    static string KeyOf(int dataset) => $"{dataset}{Ending}";

    static string StateOf(string records, int timesThrough) => string.Create(null, $"{timesThrough}-")
        + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(records)))[..16];

    static Records? RecordsIn(Dictionary<string, string> saved)
    {
        if (!HasRecords(saved)) return null;
        try { return JsonRecord.Read<Records>(saved[Key]); }
        catch (JsonException exception)
        {
            Log.Warning($"What was on record before the interruption can't be read: {exception.Message}");
            return null;
        }
    }

    sealed class Records
    {
        public CountedAnswers Answers = new();
        public List<TrackedQuestionData> Questions = [];

        /// <summary>How the steps went that are done.</summary>
        public List<ProgressState> Steps = [];

        /// <summary>The records as they are now; null where there is nothing yet.</summary>
        public static Records? Now()
        {
            var records = new Records
            {
                Answers = NV.FSMActions.Gameplay.Answers.Instance.Counted, Questions = TrackingManager.Instance.Live?.Questions ?? [],
                Steps = ProgressManager.Instance.Live?.StepsDone ?? [],
            };
            return records.Answers.Questions.Count + records.Questions.Count + records.Steps.Count == 0 ? null : records;
        }

        public void TakeUp()
        {
            NV.FSMActions.Gameplay.Answers.Instance.Counted = Answers;
            TrackingManager.Instance.Live?.TakeUp(Questions);
            ProgressManager.Instance.Live?.TakeUp(Steps);
        }
    }
}
