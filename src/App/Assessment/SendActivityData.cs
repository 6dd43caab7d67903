using NV.Cloud;
using NV.Network.Cloud.ActivityComplete;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.FSMActions;

/// <summary>Stores how far the student has come, so that the activity goes on there the next time.</summary>
public class SendActivityData : MachineAction
{
    /// <summary>Seconds. It is safe by then, and may arrive later.</summary>
    const float LongestWait = 3;

    protected override void Enter()
    {
        if (SessionData.Instance.SessionActive) Start(SendData(SessionData.Instance));
        else Finish();
    }

    IEnumerator<Wait> SendData(SessionData session)
    {
        var progress = new ActivityProgress
        {
            Activity = session.Activity,
            Product = ProductSetting.Instance.LegacyProduct.ToString(),
            ActivitySavedDataCollection = session.SavedEntries,
        };
        Log.Info("Sending Activity Data: "
            + string.Join(", ", progress.ActivitySavedDataCollection.Select(static entry => $"{entry.Key}:{entry.Value}")));
        var saving = Outbox.Instance.Save(progress);
        for (var until = Clock.RealNow + LongestWait; !saving.IsDone && Clock.RealNow < until;) yield return Wait.Frame;
        Log.Info("Activity Data sent: " + (Outbox.Instance.Unsaved(progress.Activity) != progress));
        Finish();
    }
}
