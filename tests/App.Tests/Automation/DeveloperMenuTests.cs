using System.Diagnostics;
using NV.Common;
using NV.DebugTools;
using NV.Engine;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Player;
using NV.Services;
using NV.Settings;
using Xunit;

namespace NV.App.Tests;

public sealed class DeveloperMenuTests : IDisposable
{
    readonly AppFixture _app = new(voice: [0.5f]);

    public DeveloperMenuTests()
    {
        _app.AddActivity("One");
        _app.GoTo("One");
        _app.Hub.IsAdmin = true;
    }

    static DevMenu Menu => NavBarManager.Instance!.DevMenu;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Nothing_is_made_before_somebody_opens_it_and_pages_close_from_the_top()
    {
        Assert.Null(DevMenu.Instance);
        Menu.SetDevModeEnabled(true);
        _app.Stepped.Play(1);
        Click(Menu._showHideButton);
        Click(Menu._warpClickable);
        Assert.Equal((true, true, "Hide"), (Menu._menuLayout.IsActive, Menu._warpMenu.Object.IsActive, Menu._showHideText.Text));
        Click(Menu._showHideButton);
        Assert.Equal((true, false), (Menu._menuLayout.IsActive, Menu._warpMenu.Object.IsActive));
        Click(Menu._warpClickable);
        Menu.SetDevModeEnabled(false);
        Menu.SetDevModeEnabled(true); // before it has gone
        _app.Stepped.Play(1);
        Assert.Equal((true, false, false, "Show"), (Menu._menu.IsActive, Menu._menuLayout.IsActive, Menu._warpMenu.Object.IsActive,
            Menu._showHideText.Text));
        Click(Menu._showHideButton);
        Click(Menu._lockDevMenu);
        Assert.Equal((false, false, false), (Menu.IsOn, Menu._menu.IsActive, _app.Hub.IsAdmin));
    }

    [Fact]
    public void Three_fingers_in_the_corners_open_it_and_the_benches_come_from_there()
    {
        foreach (var (finger, x, y) in new[] { (0, 20, 20), (1, 1260, 15), (2, 10, 700) })
        {
            Assert.Null(DevMenu.Instance);
            PointerInput.ReportFingerDown(finger, new(x, y));
            _app.Stepped.Frame();
        }
        Assert.True(Menu.IsOn);
        for (var finger = 0; finger < 3; finger++) PointerInput.ReportFingerUp(finger, default);
        _app.Stepped.Play(1);
        foreach (var (button, scene) in new[] { (Menu._showModules, "ModuleTest"), (Menu._showCharacters, "CharacterTest") })
        {
            NavBarManager.Instance!._pauseScreenManager.Open();
            NavBarManager.Instance.GoToTechnicalDetailsScreen();
            Click(Menu._showHideButton);
            Click(button);
            _app.WaitFor(scene);
            _app.Stepped.Play(1);
            Assert.Equal((null, false), (Overlay.Top, _app.Hub.IsPaused));
        }
        _app.GoTo("One");
    }

    [Fact]
    public void A_skipped_activity_counts_as_answered_and_who_makes_room_for_jobs_keeps_the_time()
    {
        using var play = new SteppedApplication(BakedContent.Folder);
        Assert.True(play.Stepped.PlayUntil(() => Scenes.Find<LoginAdapter>() is { _canvasGroupPanel.Alpha: 1 }, 20));
        Scenes.Find<LoginManager>()!.HandleStartLogin(null, new() { UserName = "emma", Password = "sun", SiteCode = "SCHOOL1" });
        Assert.True(play.Stepped.PlayUntil(() => Scenes.Find<ProductSelectionAdapter>() != null, 20));
        play.Stepped.Play(3);
        play.Cloud.Deal("emma", "NVE", "CoolCars", 1); // it has a skill, which not all activities have
        Scenes.Find<LoginManager>()!.HandleProductSelected(null, new(Product.NVW));
        Assert.True(play.Stepped.PlayUntil(() => Scenes.Active.Name != "Root", 20));
        var skipped = Scenes.Active.Name;
        GlobalEventManager.Instance!.IsAdmin = true;
        PointerInput.ReportKey(Key.F6, isDown: true);
        Assert.True(play.Stepped.PlayUntil(() => Scenes.Active.Name != skipped && !Scenes.Active.Name.StartsWith("Reward"), 20));
        var report = Assert.Single(play.Cloud.Arrived(ArrivalKind.Report)).Json;
        Assert.Contains($"\"Activity\":\"{skipped}\"", report);
        Assert.Contains("\"NumPossible\":1,\"NumCorrect\":1", report);
        Menu.GoToAutomationMode();
        Assert.True(play.Stepped.PlayUntil(() => Scenes.Active.Name == "Automation", 20));
        Assert.Contains("userforced", play.Cloud.Arrived(ArrivalKind.Heartbeat)[0].Json);
        Assert.False(SessionTimes.Instance.InSession);
    }

    [Fact]
    public void Preferences_are_kept_up_to_a_field_that_holds_no_number()
    {
        Menu.SetDevModeEnabled(true);
        Menu.PushState("Warp");
        _app.Stepped.Play(1);
        var (page, kept) = (Menu._warpMenu, EnginePreferencesProvider.Instance);
        Assert.Equal("60", page._heatbeatInterval.Text);
        (page._heatbeatInterval.Text, page._serverTimeout.Text, page._mediaTimeout.Text) = ("30", "soon", "5");
        Assert.Throws<FormatException>(page.Save);
        Assert.Equal((30, 15, 15), (kept.GetInt(PreferenceKeys.HeartbeatInterval), kept.GetInt(PreferenceKeys.ServerTimeout),
            kept.GetInt(PreferenceKeys.MediaTimeout)));
        page._serverTimeout.Text = "20";
        page.Save();
        Assert.Equal((20, 5), (kept.GetInt(PreferenceKeys.ServerTimeout), kept.GetInt(PreferenceKeys.MediaTimeout)));
        (page._boosterBitsTotal.Text, page._expTotal.Text) = ("12", "many");
        page.SetBitsAndExp();
        Assert.Equal(0, Singleton<RewardsData>.Instance.BoosterBits);
        page._expTotal.Text = "";
        page.SetBitsAndExp();
        Assert.Equal((12, 0), (Singleton<RewardsData>.Instance.BoosterBits, Singleton<RewardsData>.Instance.XP));
    }

    [Fact]
    public void Ten_thousand_lines_scroll_with_the_few_rows_in_sight()
    {
        for (var i = 0; i < 10_500; i++) Log.Info(i % 100 == 0 ? $"{{{{SCORING}}}} {i}" : $"Line {i}");
        Menu.SetDevModeEnabled(true);
        _app.Stepped.Frame();
        var console = Menu._devConsole;
        console.Show();
        _app.Stepped.Play(0.1);
        Assert.Equal(10_000, console.GetCurrentModel().Count);
        Assert.True(console._scrollView.VerticalBar!.Handle!.Size.Y > 12); // and can be taken hold of
        Assert.Contains("Dev Mode Enabled", Rows());
        for (var i = 0; i <= 20; i++)
        {
            var quickest = TimeSpan.MaxValue; // the machine may be busy
            for (var tries = 0; tries < 50 && quickest.TotalMilliseconds > 16; tries++)
            {
                console._scrollView.VerticalPosition = (i + tries) % 21 / 20f;
                _app.Stepped.Frame();
                var start = Stopwatch.GetTimestamp();
                console._scrollView.VerticalPosition = i / 20f;
                _app.Stepped.Frame();
                quickest = Min(quickest, Stopwatch.GetElapsedTime(start));
            }
            Assert.InRange(quickest.TotalMilliseconds, 0, 16);
        }
        console._scrollView.VerticalPosition = 1;
        _app.Stepped.Frame();
        Assert.InRange(Rows().Length, 5, 15);
        Log.Info("Later");
        _app.Stepped.Frame();
        Assert.DoesNotContain("Later", Rows()); // somebody reads the oldest ones
        console._prefixDropdown.Selected = console._prefixDropdown.Options.ToList().IndexOf("{{SCORING}}");
        _app.Stepped.Frame();
        Assert.All(Rows(), row => Assert.StartsWith("{{SCORING}}", row));
        console.ClearEntries();
        _app.Stepped.Frame();
        Assert.Empty(Rows());

        string[] Rows() => [.. console._viewParent.GetAllBelow<LogEntryView>().Select(row => row._errorText.Text)];
        static TimeSpan Min(TimeSpan a, TimeSpan b) => a < b ? a : b;
    }

    [Fact]
    public void Panels_tell_what_the_sound_does_and_end_a_recording_when_they_close()
    {
        Menu.SetDevModeEnabled(true);
        _app.Stepped.Play(1);
        Click(Menu._showHideButton);
        Click(Menu._showAudio);
        var panel = Menu._audioPanels.GetBelow<AudioDebugPanel>()!;
        Assert.Equal("No Clip Loaded", Value("Current Clip"));
        AudioManager.Instance!.InstructionAndSingleSource.Clip = new("Beep", 48000, 1, 48000);
        panel.PlayLoadedClip();
        _app.Stepped.Play(0.2);
        Assert.Equal(("Beep", "True", "1"), (Value("Current Clip"), Value("Is Playing"), Value("Clip Length")));
        panel.ResetSource();
        _app.Stepped.Frame();
        Assert.Equal(("No Clip Loaded", "False"), (Value("Current Clip"), Value("Is Playing")));
        Menu._audioPanels.GetBelow<AudioMoreInfoPanel>()!.Record();
        _app.Stepped.Play(1);
        Click(Menu._showAudio);
        Assert.False(Microphone.IsRecording);

        string Value(string row) => panel.Object.Child(row)!.GetBelow<Label>()!.Text;
    }

    void Click(Input.Clickable button)
    {
        SyntheticPointer.Click(SyntheticPointer.PlaceOf(button.Object));
        _app.Stepped.Play(1);
    }
}
