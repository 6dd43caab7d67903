using NV.Cloud;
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

    /// <summary>Without its book an activity can't begin. Once the connection is back, all of it is brought again.</summary>
    [Theory, InlineData("UnderstandWhatIRead", 2), InlineData("AnswerOnYourOwn", 2), InlineData("DecodableBooks", 1),
        InlineData("LetsRead", 1)]
    public void A_book_that_did_not_come_can_be_tried_again(string activity, int scenes)
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        using var connection = new Connection(application.Cloud.Address);
        CloudDeployment.UseLocal(connection.Address);
        Assert.True(application.Open("CoolCars"));
        GlobalEventManager.Instance!.ChangeActivity(activity, 1, 0, Language.None, null);
        Assert.True(application.Stepped.PlayUntil(() => Scenes.Loaded.Any(scene => scene.Name == activity), 20));
        connection.IsBroken = true;
        Assert.True(application.Stepped.PlayUntil(() => Overlay.Top is DiagnosticsVisuals, 120), "nobody tells that it doesn't come");
        application.Stepped.Play(60);
        var failure = (DiagnosticsVisuals)Overlay.Top!;
        Assert.True(failure._choice.IsActive, "there is nothing but to sign out");
        connection.IsBroken = false;
        SyntheticPointer.Click(failure._retryButton.Object);
        Assert.True(application.Stepped.PlayUntil(() => Scenes.Loaded.Count == scenes && Scenes.FindAll<WaitForLoading>()
            .All(flag => flag.IsDone), 60));
        application.Stepped.Play(5);
        Assert.Equal((null, activity, false), (Overlay.Top, Scenes.Active.Name, Diagnostics.Instance!.ProblemsExist));
    }

    /// <summary>Nobody listens to a book without a voice, whether the connection is back soon or not.</summary>
    [Theory, InlineData(10), InlineData(30)]
    public void A_book_without_its_voice_is_none(double secondsWithoutConnection)
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        using var connection = new Connection(application.Cloud.Address);
        CloudDeployment.UseLocal(connection.Address);
        Assert.True(application.Open("CoolCars"));
        Log.Written += line => connection.IsBroken |= line.Message.StartsWith("Loading Asset Bundle books/books_passageaudio");
        GlobalEventManager.Instance!.ChangeActivity("DecodableBooks", 1, 0, Language.None, new() { ["Mode"] = "listentostory" });
        application.Stepped.Play(secondsWithoutConnection);
        Assert.True(connection.IsBroken);
        connection.IsBroken = false;
        Assert.True(application.Stepped.PlayUntil(() => Overlay.Top is DiagnosticsVisuals { _choice.IsActive: true }, 20));
    }
}
