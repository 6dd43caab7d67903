using NV.Engine;
using NV.Managers;
using NVEAutomation;
using Xunit;
using Mode = NVEAutomation.AutomationManager.Mode;

namespace NV.App.Tests;

public class RegistryTests
{
    [Fact]
    public void Wrong_answers_in_a_row_end_at_the_cap()
    {
        using var fixture = new PlayerFixture();
        var player = fixture.Player;
        (player.Options.InitialChoiceMode, player.Options.MaxIncorrectAttempts) = (Mode.IncorrectOnly, 2);
        player.UpdateNumIncorrectAttempts(false);
        Assert.False(player.UseCorrect);
        player.UpdateNumIncorrectAttempts(false);
        Assert.True(player.UseCorrect);
        player.UpdateNumIncorrectAttempts(true);
        Assert.False(player.UseCorrect);
        player.SetAutomationModeFromInt(7);
        Assert.False(player.UseCorrect);
    }

    [Fact]
    public void A_change_of_scene_forgets_targets_and_the_activitys_own_options()
    {
        using var fixture = new PlayerFixture();
        var player = fixture.Player;
        var parent = fixture.Scene.Add(new("Group"));
        var kept = fixture.Add("kept", true, thing: new() { _WorksWhenPaused = true });
        player.Track(kept);
        player.TrackGroup(parent, [kept]);
        player.Remove(kept);
        Assert.Empty(player.Clickables);
        player.Track(kept);
        player.SkipableItems = -3;
        Assert.Equal(0, player.SkipableItems);
        player.Options = player.Options with { SkipAudios = false, WaitForFrames = 3, UseCenterButton = false, ForceTimersTo = 9,
            UseStrictChoiceMode = true };

        NV.Network.Cloud.Session.SessionData.Instance.Activity = OwnScenes.Start;
        fixture.Hub.ChangeActivity(forceLoad: true); // it is off, and listens all the same
        Assert.Empty(player.Clickables);
        Assert.Single(player.Groups);
        Assert.Equal(new AutomationOptions() with { SkipAudios = false, WaitForFrames = 3 }, player.Options);
        parent.Destroy();
        player.ResetTracking();
        Assert.Empty(player.Groups);
    }

    [Fact]
    public void Speed_and_marks_of_clicks_last_as_long_as_the_auto_player()
    {
        using var fixture = new PlayerFixture();
        fixture.Player._marker = fixture.Scene.Add(new("Mark") { new Sprite() }).Get<Sprite>();
        fixture.Player.VisualizeClicks(true);
        fixture.Player.IsOn = true;
        fixture.Player.SetTimeScaleDirectly(200);
        fixture.Player.CreateNewPointVisualization(default);
        Assert.Equal((100, 1), (Clock.Scale, fixture.Player.Object.Children.Count));
        fixture.Player.IsOn = false;
        fixture.Stepped.Frame();
        Assert.Equal((1, 0), (Clock.Scale, fixture.Player.Object.Children.Count));
        fixture.Player.SetDelay(-5);
        Assert.Equal((0, 0), (fixture.Player.Options.WaitForFrames, fixture.Player.Options.Threshold));
    }
}
