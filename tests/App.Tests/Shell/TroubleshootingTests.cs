using System.Numerics;
using NV.Cloud;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Player;
using NV.Services;
using Xunit;

namespace NV.App.Tests;

public class TroubleshootingTests
{
    [Fact]
    public void The_report_holds_the_facts_that_are_there_and_no_secret()
    {
        using var app = new AppFixture(voice: [0.5f]);
        app.Stepped.Play(1);
        var facts = Singleton<ActivityTroubleshootingData>.Instance;
        facts.Add("Book Mode:", "Listen");
        facts.Add("Blank:", "  ");
        facts.Add("Address", "https://a.example/?ott=12345");
        var details = new TechDetails();
        Assert.Equal("Not Logged In", Value("Login Status"));
        Assert.Equal(("Listen", "https://a.example/?ott=***"), (Value("Book Mode:"), Value("Address")));
        Assert.DoesNotContain(details.All, detail => detail.DetailKey is "Blank:" or "Grade Level" or "Response Http Error Code");
        Assert.True(details.All.Count(detail => detail.DetailKey == "Active State") <= 5);
        Assert.True(details.All[^1].SpaceBeneath);
        var report = details.GetTroubleshootingLogString();
        Assert.StartsWith("Troubleshooting Details\nActivity\nActivity: Dataset\t", report);
        Assert.Contains("\nUser\nLogin Status\tNot Logged In\n", report);
        Assert.DoesNotContain("Mic Volume", report);

        app.Session.SessionId = Guid.NewGuid();
        app.Session.UserName = "mateo";
        SessionTimes.Instance.StartSession(20);
        details = new();
        Assert.Equal("mateo", Value("Username"));
        Assert.Equal("0/20 minutes", Value("Elapsed/Prescribed Time"));

        string Value(string key) => Assert.Single(details.All, detail => detail.DetailKey == key).DetailValue;
    }

    [Fact]
    public void The_screen_shows_the_microphone_while_it_is_open_and_sends_one_report()
    {
        using var app = new AppFixture(voice: [.. Enumerable.Range(0, 12000).Select(i => MathF.Sin(i * 0.1f))]);
        app.AddActivity("One");
        app.GoTo("One");
        PermissionManager.Instance!.RequestNeededPermissions();
        AudioManager.Instance!.PlayAudioOnChannel(new AudioClip("Told", 120_000, 1, 12_000), AudioChannel.Instruction);
        app.Stepped.Play(0.5);
        for (var round = 0; round < 2; round++)
        {
            NavBarManager.Instance!.GoToTechnicalDetailsScreen();
            var screen = Assert.IsType<TechnicalDetailsManager>(Overlay.Top);
            app.Stepped.Play(0.5);
            Assert.Equal((GameState.TechnicalDetails, true, true), (app.Hub.GameplayState, Microphone.IsRecording,
                screen._volumeVisualizer.IsActiveInScene));
            Assert.True(screen._volume.Value > 0);
            Assert.InRange(screen._volumeVisualizer.Parent!.Rectangle!.Size.Y, 15, 30); // as any other line
            PointerInput.ReportMove(new(800, 360));
            PointerInput.ReportWheel(new(0, -3));
            app.Stepped.Frame();
            Assert.InRange(screen._scrollRect.VerticalPosition, 0, 0.9f); // although input is off for the activity below
            app.Log.Clear();
            for (var i = 0; i < 2; i++) SyntheticPointer.Click(SyntheticPointer.PlaceOf(screen._troubleshootingSendButton.Object));
            Assert.Single(app.Log, line => line.StartsWith("Troubleshooting Details"));
            Assert.True(screen._troubleshootingSentMessage.Object.IsActive);
            SyntheticPointer.Click(new Vector2(640, 400)); // on the screen
            Assert.Equal(screen, Overlay.Top);
            if (round == 0) app.Hub.InvokeNavigateBack();
            else SyntheticPointer.Click(new Vector2(60, 400));
            app.Stepped.Play(0.2);
            Assert.Equal((GameState.Activity, false, true, null), (app.Hub.GameplayState, Microphone.IsRecording,
                screen._troubleshootingSendButton.Enabled, Overlay.Top));
            Assert.True(AudioManager.Instance.IsAudioPlayingInChannel(AudioChannel.Instruction)); // what was told goes on
        }
    }

    /// <summary>Also with nobody signed in, and after the program has ended.</summary>
    [Fact]
    public void A_report_without_a_connection_waits_and_the_screen_says_so()
    {
        var folder = Directory.CreateTempSubdirectory("nv-support").FullName;
        using (var run = new SteppedApplication(BakedContent.Folder, dataFolder: folder))
        {
            using var connection = new Connection(run.Cloud.Address) { IsBroken = true };
            CloudDeployment.UseLocal(connection.Address);
            run.Stepped.PlayUntil(() => NavBarManager.Instance != null, 5);
            Assert.Equal("The report waits here until there is a connection.", Send(run));
        }
        using (var run = new SteppedApplication(BakedContent.Folder, dataFolder: folder))
        {
            run.Stepped.Play(2);
            Assert.Single(run.Cloud.Arrived(ArrivalKind.Log), entry => entry.Json.Contains("Troubleshooting Details"));
            Assert.Equal("The report was sent to support. Thank you!", Send(run));
            Assert.Equal(2, run.Cloud.Arrived(ArrivalKind.Log).Count(entry => entry.Json.Contains("Troubleshooting Details")));
        }
        Directory.Delete(folder, recursive: true);

        static string Send(SteppedApplication run)
        {
            NavBarManager.Instance!.GoToTechnicalDetailsScreen();
            var screen = Assert.IsType<TechnicalDetailsManager>(Overlay.Top);
            SyntheticPointer.Click(screen._troubleshootingSendButton.Object);
            run.Stepped.Play(4);
            return screen._troubleshootingSentMessage.Text.English;
        }
    }
}
