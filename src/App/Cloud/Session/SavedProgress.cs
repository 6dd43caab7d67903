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
/// How far a student has come in an activity that can be left and gone on with. With what the activity itself saves goes all that is on
/// record by then: counted answers, tracked questions, and how its steps went. All of it comes back, until the activity is complete.
/// </summary>
public static class SavedProgress
{
    /// <summary>Behind the dataset's number.</summary>
    const string Ending = "_records";

    static string Key => $"{ActivityPlay.Latest.DataSetNum}{Ending}";

    /// <summary>Whether a saved value is what is on record, and nothing that the activity itself has kept.</summary>
    internal static bool IsOfRecords(string key) => key.EndsWith(Ending, StringComparison.Ordinal);

    /// <summary>What is to be saved now.</summary>
    /// <param name="entries">What the activity itself keeps; where all of them are empty, nothing is left of it.</param>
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
    /// An activity begins. What the student has done in it on this machine, and couldn't be sent, takes the place of what the cloud has,
    /// unless somebody has gone on elsewhere since.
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
    /// <param name="hasBegun">Whether it is of any use.</param>
    /// <returns>Null where the activity begins anew.</returns>
    internal static Dictionary<string, string>? TakeUp(Func<Dictionary<string, string>, bool> hasBegun)
    {
        var saved = SessionData.Instance.ActivitySpecificData;
        if (HasRecords(saved)) SessionData.Instance.ActivitySaveData[Key] = ""; // until they are saved again
        if (!hasBegun(saved)) return null;
        if (RecordsIn(saved) is { } records) records.TakeUp();
        return saved;
    }

    /// <summary>Tells what is on record from all that was before and comes after it, also from what belongs to another turn.</summary>
    internal static string StateOf(IReadOnlyDictionary<string, string> saved) => string.Create(null, $"{ActivityPlay.Latest.TimesThrough}-")
        + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(saved.GetValueOrDefault(Key, ""))))[..16];

    /// <summary>Whether that came with records. What older versions have saved has none.</summary>
    internal static bool HasRecords(Dictionary<string, string> saved) => saved.GetValueOrDefault(Key) is { Length: > 0 };

    /// <summary>The activity is complete: its report says all that was saved of its records.</summary>
    internal static void Forget()
    {
        var kept = SessionData.Instance.ActivitySaveData;
        if (kept.ContainsKey(Key)) kept[Key] = "";
    }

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

        /// <summary>Null where there is nothing yet.</summary>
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
