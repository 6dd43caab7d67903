using Manager;
using NV.Cloud.DTO;
using NV.Common.Yieldables;
using NV.Managers;
using NV.Network.Cloud.ActivityComplete;
using NV.Network.Cloud.Session;
using NVEAutomation;

namespace NV.Cloud;

// Activities, whose reports are answered by the next one.
public partial class Outbox
{
    const float LongestWait = 3, LongestGap = 60; // seconds

    /// <summary>
    /// Begins anew whenever the student does something. Once it is over, or the machine has slept, the student may have gone on at another
    /// one, and only the cloud can tell. Null until the cloud has dealt something.
    /// </summary>
    Absence? _gap;

    /// <summary>Whether the student has been here ever since the cloud told which progress it has.</summary>
    bool IsProgressKnown => _gap is not ({ IsOver: true } or { HasSlept: true }) || AutomationServerManager.ChoosesActivities;

    /// <summary>
    /// Takes over an activity that is complete, perhaps again. From now on neither its report nor its earnings can get lost. Null if nobody
    /// is signed in, or no report is wanted.
    /// </summary>
    /// <param name="earned">What was earned since the last time.</param>
    public CompletedWork? Complete(RecordChange? earned = null)
    {
        if (Student == "") return null;
        if (AutomationServerManager.ChoosesActivities)
        {
            if (earned != null) Add(new() { Changes = [earned] });
            return null;
        }
        var play = ActivityPlay.Latest;
        var work = play.Work ??= Unfinished(play.Activity) ?? BeginWork();
        if (earned != null) work.Changes.Add(earned);
        WriteReport(work);
        SendChanges();
        return work;
    }

    /// <summary>Called when the student leaves an activity: if it was complete, its report doesn't change any more.</summary>
    public void Leave()
    {
        if (ActivityPlay.Latest is { IsOver: false, Work: { } work }) WriteReport(work);
    }

    /// <summary>The report of the activity before the reward. If the activity was never complete, the report is made here.</summary>
    public CompletedWork TakeReport()
    {
        var play = ActivityPlay.Latest;
        if (play.Work == null) WriteReport(play.Work = BeginWork());
        return play.Work;
    }

    /// <summary>
    /// Stores the progress in an activity that can be continued. From now on it can't get lost. It is sent when nothing older is being
    /// sent, and nobody waits for it.
    /// </summary>
    /// <returns>Ends with the present try.</returns>
    public Routine Save(ActivityProgress progress)
    {
        var (work, states) = (Unfinished(progress.Activity) ?? BeginWork(), ActivityPlay.Latest.SavedStates);
        states.Add(SavedProgress.StateOf(progress.ActivitySavedDataCollection.ToDictionary(entry => entry.Key, entry => entry.Value)));
        (work.Progress, work.SavedStates, work.MadeIn) = (progress, states, work.HasGivenWay ? null : SignIn.Number);
        Store(work);
        return SaveProgress(work);
    }

    /// <summary>
    /// Keeps progress that couldn't be sent until the student opens the same activity again. The student may have gone on at another
    /// machine, and only then the cloud tells which progress is the latest.
    /// </summary>
    public void HoldProgress()
    {
        foreach (var work in _waiting.OfType<CompletedWork>()) work.MadeIn = null;
    }

    /// <summary>Whether progress is on its way.</summary>
    internal bool IsSavingProgress => _waiting.OfType<CompletedWork>().Any(static work => work.Saving is { IsDone: false });

    /// <summary>Called when the cloud has told which progress it has, or has taken ours.</summary>
    internal void KnowProgress() => _gap = new(LongestGap);

    /// <summary>The present student's progress in an activity, if the cloud may not have it.</summary>
    public ActivityProgress? Unsaved(string activity) => Unfinished(activity)?.Progress;

    /// <summary>
    /// Lets the student continue an activity. The progress here is sent now, unless the student has gone on at another machine since: then
    /// it is dropped.
    /// </summary>
    /// <param name="state">The state of the progress that the cloud has.</param>
    /// <returns>Null if the progress of the cloud is the right one.</returns>
    internal CompletedWork? TakeUp(string activity, string state)
    {
        if (Unfinished(activity) is not { } work) return null;
        if (work.SavedStates.Count == 0) work.SavedStates.Add(state); // older versions have stored none
        if (!work.SavedStates.Contains(state))
        {
            Forget(work);
            return null;
        }
        (work.MadeIn, work.HasGivenWay) = (SignIn.Number, false);
        SaveProgress(work);
        return work;
    }

    /// <summary>Sends a report. It stays here until the answer is there.</summary>
    /// <param name="sessionComplete">No next activity is wanted.</param>
    /// <param name="isAwaited">The student can't go on without the answer.</param>
    public NetworkRequestYieldable<ActivityData> Send(CompletedWork work, bool sessionComplete, bool isAwaited = true)
    {
        var signIn = SignIn.Number;
        (work.SentIn, work.SentAt) = (signIn, Clock.RealNow);
        return CloudCommunication.ProcessCompletedActivity(work.Report, sessionComplete, work.CallId, work.Product, response =>
        {
            if (work.SentIn == signIn) work.SentIn = null;
            if (StaticData.IsRefusal(response.ResponseCode)) Postpone(work);
            if (!response.Success || (!sessionComplete && response.Data == null)) return;
            work.IsReported = true;
            Settle(work);
        }, isAwaited);
    }

    /// <summary>Lets the student go on although a report has no answer yet.</summary>
    public void Postpone(CompletedWork work)
    {
        if (work.IsPostponed) return;
        Log.Warning("The sequencer doesn't take a report. It is sent again later.");
        work.IsPostponed = true;
        Store(work);
    }

    /// <summary>Sends the reports without which students have gone on, one after another, as long as the service takes them.</summary>
    public void SendPostponed() => Host(SendWhileTaken());

    IEnumerator<Wait> SendWhileTaken()
    {
        while (ReportsToSend().Where(static work => work.IsPostponed).MinBy(static work => work.SentAt) is { } work)
        {
            yield return Send(work, sessionComplete: true, isAwaited: false);
            if (!work.IsReported) break;
        }
    }

    /// <summary>The reports of the present student that aren't being sent at the moment.</summary>
    IEnumerable<CompletedWork> ReportsToSend() => _waiting.OfType<CompletedWork>().Where(static work =>
        work is { Report: not "", IsReported: false } && work.StudentId == Student
            && (work.SentIn is not { } signIn || SignIn.HasReturned(Student, signIn)));

    /// <summary>Sends the reports of a student who leaves, or has just come, and waits for no answer; not what was postponed.</summary>
    void SendReports()
    {
        foreach (var work in ReportsToSend().Where(static work => !work.IsPostponed).ToList())
            Send(work, sessionComplete: true, isAwaited: false);
        var unfinished = _waiting.OfType<CompletedWork>().Where(static work => work.Report == "" && work.MadeIn == SignIn.Number);
        foreach (var work in unfinished.ToList()) SaveProgress(work);
    }

    static Routine SaveProgress(CompletedWork work) => work.Saving is { IsDone: false } running ? running
        : work.Saving = NetworkRequestManager.Instance!.HandleRequest(Instance.SendProgress(work));

    void WriteReport(CompletedWork work)
    {
        work.Report = NetworkRequestManager.GetCompletedJson(CompletedActivityBuilder.Instance.BuildRequest());
        Store(work);
    }

    CompletedWork BeginWork()
    {
        var work = new CompletedWork { CallId = ActivityPlay.Latest.CallIdFor("report") };
        Begin(work);
        return work;
    }

    CompletedWork? Unfinished(string activity) => _waiting.OfType<CompletedWork>().FirstOrDefault(work => work.Report == ""
        && work.Progress.Activity == activity && work.StudentId == Student && work.Product == Product);

    /// <summary>
    /// Gives way to another machine, as the cloud has a state that this one doesn't know of. The progress here isn't sent any more. A
    /// student who is still there goes on with the newer one at once, but isn't taken out of an activity whose turn is over.
    /// </summary>
    static void GiveWay(CompletedWork work, bool isInTurn)
    {
        Log.Info("The student has gone on at another machine.");
        (work.MadeIn, work.HasGivenWay) = (null, true); // also what is saved on leaving
        var goesOn = isInTurn && ActivityPlay.Latest is { IsOver: false } play && play.Activity == work.Progress.Activity;
        if (!goesOn) return;
        GlobalEventManager.Instance!.Departure.LeaveAtOnce();
        Host(LoginHelper.StartSequence(SessionData.Instance.Product, enableTimeout: true));
    }

    IEnumerator<Wait> SendProgress(CompletedWork work)
    {
        var (isSaved, signIn, overtaken) = (true, SignIn.Number, (double?)null);
        while (isSaved && work is { Report: "", MadeIn: not null } && work.StudentId == Student)
        {
            NetworkRequestYieldable<ActivityData>? turn = null;
            if (!IsProgressKnown)
            {
                yield return turn = CloudCommunication.GetPresentActivity(work.Product, IsWanted);
                if (turn is not { Success: true, Result.selectedContent: var dealt } || work.Report != ""
                    || !_waiting.Contains(work)) break;
                var isInTurn = SessionData.SceneNameOf(dealt.activity) == work.Progress.Activity;
                if (!isInTurn || !work.SavedStates.Contains(SavedProgress.StateOf(dealt)))
                {
                    GiveWay(work, isInTurn && signIn == SignIn.Number);
                    break;
                }
                KnowProgress();
            }
            var sent = work.Progress;
            var request = CloudCommunication.SaveActivityProgress(sent, () => IsProgressKnown && IsWanted(), work.StudentId, turn?.Request);
            yield return request;
            isSaved = request.Success || !IsProgressKnown;
            if (!isSaved && overtaken == null) Log.Warning("Could not save progress to sequencer.");
            else if (request.Success && work.Report == "" && work.Progress == sent)
            {
                Forget(work);
                break;
            }
        }

        // What comes next says more: the report, or what the student does after the next sign-in, here or elsewhere.
        bool IsWanted()
        {
            if (work.MadeIn == null) return false;
            if (work.Report == "" && signIn == SignIn.Number) return true;
            return Clock.RealNow - (overtaken ??= Clock.RealNow) < LongestWait;
        }
    }
}
