using System.Text.Json;
using Manager;
using NV.Cloud.DTO;
using NV.Common.Yieldables;
using NV.Network.Cloud.ActivityComplete;
using NV.Network.Cloud.Session;
using NV.Settings;
using NVEAutomation;

namespace NV.Cloud;

/// <summary>
/// Completed activities until the cloud has their reports and their coins. Each is a file in the data folder from the moment of its
/// completion, and leaves under a sign-in of its own student: the one that it was made in, or the next. Activities that keep their
/// progress are there earlier, with what the cloud doesn't have of it.
/// </summary>
public class Outbox
{
    const string Ending = ".json";

    const float RetryTime = 5; // seconds

    readonly string _folder = Path.Combine(Run.Current.Options.DataFolder, "completed");
    readonly ReservedFiles _files;
    readonly List<CompletedWork> _waiting = [];

    /// <summary>The activity that the student is in, once it is complete.</summary>
    CompletedWork? _present;

    /// <summary>The disk can't be written, and is tried again.</summary>
    bool _isStoringAgain;

    public Outbox()
    {
        _files = new(_folder);
        try
        {
            _files.Reserve();
            foreach (var file in Directory.GetFiles(_folder, "*" + Ending).Order(StringComparer.Ordinal)) Read(file);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Completed activities can't be read: {exception.Message}");
        }
    }

    public static Outbox Instance => Singleton<Outbox>.Instance;

    static string Student => SessionData.Instance.StudentId;
    static string Product => ProductSetting.Instance.LegacyProduct.ToString();

    /// <summary>What the present student has earned and the record doesn't have yet.</summary>
    public IReadOnlyList<CompletedWork> Unpaid => _waiting.FindAll(work => work is { IsPaid: false, Earned: > 0 }
        && work.StudentId == Student);

    /// <summary>
    /// The activity is complete, perhaps again: from now on neither its report nor its coins get lost. Null where nobody is signed in, or
    /// nobody wants a report.
    /// </summary>
    /// <param name="earned">In the whole activity.</param>
    public CompletedWork? Complete(int earned)
    {
        if (Student == "" || AutomationServerManager.ChoosesActivities) return null;
        var work = _present ??= Unfinished(SessionData.Instance.Activity) ?? Begin();
        (work.Earned, work.IsPaid) = (earned, work.IsPaid && work.Earned == earned);
        work.Report = NetworkRequestManager.GetCompletedJson(CompletedActivityBuilder.Instance.BuildRequestOfPresent());
        Store(work);
        return work;
    }

    /// <summary>The student goes on to the reward: the report as it stands now. One that was never complete is made here.</summary>
    public CompletedWork Leave()
    {
        var work = _present ?? Begin();
        _present = null;
        work.Report = NetworkRequestManager.GetCompletedJson(CompletedActivityBuilder.Instance.BuildRequest());
        Store(work);
        return work;
    }

    /// <summary>
    /// An activity that goes on has come so far: from now on that doesn't get lost. It is sent when nothing older is on its way, and
    /// nobody waits for it.
    /// </summary>
    public void Save(ActivityProgress progress)
    {
        var work = Unfinished(progress.Activity) ?? Begin();
        work.Progress = progress;
        Store(work);
        if (!work.IsSaving) NetworkRequestManager.Instance!.HandleRequest(SendProgress(work));
    }

    /// <summary>How far the present student had come in an activity, if the cloud may not know.</summary>
    public ActivityProgress? Unsaved(string activity) => Unfinished(activity)?.Progress;

    /// <summary>Sends a report. It stays here until the answer is there.</summary>
    /// <param name="sessionComplete">No next activity is wanted.</param>
    /// <param name="isAwaited">The student can't go on without the answer.</param>
    public NetworkRequestYieldable<ActivityData> Send(CompletedWork work, bool sessionComplete, bool isAwaited = true)
    {
        var signIn = SignIn.Number;
        work.SentIn = signIn;
        return CloudCommunication.ProcessCompletedActivity(work.Report, sessionComplete, work.CallId, work.Product, response =>
        {
            if (work.SentIn == signIn) work.SentIn = null;
            if (response.Success && (sessionComplete || response.Data != null)) MarkReported(work);
        }, isAwaited);
    }

    /// <summary>Sends what the present student still has here, and waits for no answer: the student leaves, or has just come.</summary>
    public void SendAll()
    {
        _present = null;
        if (TokenData.Instance.access_token == "") return;
        foreach (var work in _waiting.FindAll(work => work.Report != "" && !work.IsReported && work.SentIn != SignIn.Number
            && work.StudentId == Student))
            Send(work, sessionComplete: true, isAwaited: false);
    }

    /// <summary>The student's record has been stored with so many coins for these.</summary>
    public void MarkPaid(IReadOnlyDictionary<string, int> amounts)
    {
        foreach (var work in _waiting.FindAll(work => !work.IsPaid && amounts.GetValueOrDefault(work.CallId) >= work.Earned))
        {
            work.IsPaid = true;
            Settle(work);
        }
    }

    /// <summary>A damaged file is put aside, where somebody may still make sense of it.</summary>
    void Read(string file)
    {
        try
        {
            var work = JsonRecord.Read<CompletedWork>(File.ReadAllText(file));
            if (work.CallId + Ending != Path.GetFileName(file) || work.StudentId == ""
                || (work.Report == "" && work.Progress.Activity == ""))
                throw new JsonException("It isn't whole.");
            _waiting.Add(work);
        }
        catch (JsonException exception)
        {
            Log.Error($"The completed activity '{Path.GetFileName(file)}' is damaged and put aside: {exception.Message}");
            File.Move(file, file + ".damaged", overwrite: true);
        }
    }

    CompletedWork? Unfinished(string activity) => _waiting.Find(work => work.Report == "" && work.Progress.Activity == activity
        && work.StudentId == Student && work.Product == Product);

    IEnumerator<Wait> SendProgress(CompletedWork work)
    {
        work.IsSaving = true;
        var isSaved = true;
        while (isSaved && work.Report == "")
        {
            var sent = work.Progress;
            var request = CloudCommunication.SaveActivityProgress(sent, isAwaited: false);
            yield return request;
            isSaved = request.Success;
            if (!isSaved) Log.Warning("Could not save progress to sequencer.");
            else if (work.Report == "" && work.Progress == sent)
            {
                Forget(work);
                break;
            }
        }
        work.IsSaving = false;
    }

    void MarkReported(CompletedWork work)
    {
        work.IsReported = true;
        Settle(work);
    }

    CompletedWork Begin()
    {
        var work = new CompletedWork { StudentId = Student, Product = Product };
        _waiting.Add(work);
        return work;
    }

    void Settle(CompletedWork work)
    {
        if (!work.IsReported || (!work.IsPaid && work.Earned > 0) || ReferenceEquals(work, _present))
        {
            Store(work);
            return;
        }
        Forget(work);
    }

    void Forget(CompletedWork work)
    {
        _waiting.Remove(work);
        Touch(work, _files.Delete);
    }

    /// <summary>When the disk can't be written it stays in memory, and leaves from there, or is written as soon as that works.</summary>
    void Store(CompletedWork work)
    {
        work.IsStored = Touch(work, file => _files.Write(file, JsonRecord.Write(work), survivesPowerCut: work.Report != ""));
        if (!work.IsStored && !_isStoringAgain) NetworkRequestManager.Instance?.HandleRequest(StoreAgain());
    }

    IEnumerator<Wait> StoreAgain()
    {
        _isStoringAgain = true;
        while (_waiting.Exists(work => !work.IsStored))
        {
            yield return Wait.RealSeconds(RetryTime);
            foreach (var work in _waiting.FindAll(work => !work.IsStored)) Store(work);
        }
        _isStoringAgain = false;
    }

    bool Touch(CompletedWork work, Action<string> change)
    {
        try
        {
            change(Path.Combine(_folder, work.CallId + Ending));
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"A completed activity can't be kept on the disk: {exception.Message}");
            return false;
        }
    }
}
