using NV.Cloud.DTO;
using NV.Common;
using NV.Engine;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

/// <summary>A book within an activity, whenever the student leaves that.</summary>
public sealed class GuestSceneTests
{
    [Fact]
    public void Nothing_stays_of_a_scene_whose_host_is_left_while_it_comes()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        var came = false;
        for (var frames = 0; frames < 60; frames = frames < 8 ? frames + 1 : frames * 3 / 2)
        {
            Assert.True(application.Open("CoolCars"));
            SessionData.Instance.ActivitySpecificData["uwirDataset"] = "1";
            Scene? guest = null;
            Scenes.Active.Roots[0].Get<Component>()!.Start(SceneLoader.Instance!.LoadGuest("DecodableBooks", 1, scene => guest = scene));
            for (var frame = 0; frame < frames; frame++) application.Stepped.Frame();
            came = guest != null;
            Assert.True(application.Open("RimasPractica"));
            application.Stepped.Play(2);
            Assert.Equal(["RimasPractica"], Scenes.Loaded.Select(scene => scene.Name));
            Assert.Single(Scenes.FindAll<Camera>(), camera => camera == Camera.Main);
        }
        Assert.True(came);
    }
}
