/*
 * Saves the progress of the latest activity through the Outbox and waits for it before finishing;
 * without an active session it finishes at once.
 */
using NV.Cloud;
using NV.Network.Cloud.Session;

namespace NV.FSMActions;

/// <summary>Stores how far the student has come, so that the activity goes on there the next time.</summary>
public class SendActivityData : MachineAction
{
    protected override void Enter()
    {
        if (SessionData.Instance.SessionActive) Start(SendData(SessionData.Instance));
        else Finish();
    }

    IEnumerator<Wait> SendData(SessionData session)
    {
        var progress = SavedProgress.Of(ActivityPlay.Latest.Activity, session.SavedEntries);
        Log.Info("Sending Activity Data: "
            + string.Join(", ", progress.ActivitySavedDataCollection.Select(static entry => $"{entry.Key}:{entry.Value}")));
        var saving = Outbox.Instance.Save(progress);
        foreach (var wait in YieldableHelpers.WaitShortly(() => saving.IsDone)) yield return wait;
        // Logs True once the Outbox no longer holds this progress as unsaved. On False the action
        // finishes all the same, so the machine is not held up.
        Log.Info("Activity Data sent: " + (Outbox.Instance.Unsaved(progress.Activity) != progress));
        Finish();
    }
}
