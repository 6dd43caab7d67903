using NV.Cloud;
using NV.Network.Cloud.ActivityComplete;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.FSMActions;

/// <summary>Stores how far the student has come, so that the activity goes on there the next time. A failure holds nobody up.</summary>
public class SendActivityData : MachineAction
{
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
        var request = CloudCommunication.SaveActivityProgress(progress);
        yield return Wait.For(request);
        Log.Info("Activity Data sent: " + request.Success);
        Finish();
    }
}
