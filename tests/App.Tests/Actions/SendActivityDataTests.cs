using NV.Cloud;
using NV.Engine;
using NV.FSMActions;
using NV.Network.Cloud.Session;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

public class SendActivityDataTests
{
    [Fact]
    public void How_far_a_student_has_come_is_stored_for_the_next_time()
    {
        using var cloud = new CloudFixture();
        List<string> log = [];
        Log.Written += line => log.Add(line.Message);
        var (session, action) = (SessionData.Instance, new SendActivityData());
        void Enter() => Scenes.Active.Perform(action);

        Enter();
        cloud.Stepped.Frame();
        Assert.True(action.IsFinished);
        Assert.DoesNotContain(log, line => line.StartsWith("Sending Activity Data"));

        EnginePreferencesProvider.Instance.SetString(PreferenceKeys.CloudSiteCode, "SCHOOL1");
        cloud.Await(CloudCommunication.Authenticate("emma", "sun"));
        cloud.Await(CloudCommunication.GetStudent());
        cloud.Await(CloudCommunication.GetNextActivity());
        session.SessionActive = true;
        session.ActivitySaveData["Page"] = "3";
        session.ActivitySaveData["Mode"] = null!;
        action = new();
        Enter();
        Assert.True(cloud.Stepped.PlayUntil(() => action.IsFinished, 10));
        Assert.Equal(["Sending Activity Data: Page:3, Mode:", "Activity Data sent: True"],
            log.Where(line => line.Contains("Activity Data")));
        cloud.Await(CloudCommunication.GetNextActivity());
        Assert.Equal("3", session.ActivitySpecificData["Page"]);
    }
}
