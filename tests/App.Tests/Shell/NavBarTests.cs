using NV.Cloud.DTO;
using NV.Engine;
using NV.Managers;
using Xunit;
using Screen = NV.Engine.Screen;

namespace NV.App.Tests;

public sealed class NavBarTests : IDisposable
{
    readonly AppFixture _app = new();

    public NavBarTests()
    {
        foreach (var name in (string[])["One", "Two", "RewardScreen", "EndOfSession"]) _app.AddActivity(name);
        _app.GoTo("One");
        _app.Stepped.Frame();
    }

    static NavBarManager Bar => NavBarManager.Instance!;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Next_leads_from_an_activity_to_its_reward_once()
    {
        TokenData.Instance = new() { access_token = "a" };
        var changes = new List<string>();
        _app.Hub.OnSceneChange += (_, args) => changes.Add(args.NextScene);
        _app.Hub.FireActivityComplete();
        _app.Hub.FireActivityComplete();
        Bar.nextButton.Enabled = true;
        _app.Stepped.Frame();
        SyntheticPointer.Click(Bar.nextButton.Object);
        Assert.True(Bar.LoadingOverlay.IsActive);
        SyntheticPointer.Click(Bar.nextButton.Object);
        _app.WaitFor("RewardScreen");
        _app.Stepped.Frame();
        Assert.Equal(["RewardScreen"], changes);
        Assert.Equal((false, true, false), (Bar.LoadingOverlay.IsActive, Bar.NavbarPauseButton.Enabled, Bar.nextButton.Enabled));
        Assert.False(Diagnostics.Instance!.ProblemsExist);
    }

    [Fact]
    public void A_change_of_scene_forgets_the_way_to_the_reward_and_without_a_student_or_time_it_leads_to_the_start()
    {
        TokenData.Instance = new() { access_token = "a" };
        _app.Hub.FireActivityComplete();
        _app.GoTo("Two");
        Bar.nextButton.Enabled = true;
        _app.Stepped.Frame();
        SyntheticPointer.Click(Bar.nextButton.Object);
        _app.Stepped.Play(1);
        Assert.Equal("Two", _app.SceneNames);

        TokenData.Instance = new();
        Bar.PromptStudentRating(this, EventArgs.Empty);
        _app.WaitFor("Root");

        TokenData.Instance = new() { access_token = "a" };
        _app.GoTo("EndOfSession");
        Bar.PromptStudentRating(this, EventArgs.Empty);
        _app.WaitFor("Root");
    }

    [Fact]
    public void Keys_reach_the_buttons_and_press_them_like_a_pointer()
    {
        var (presses, clicks) = (0, 0);
        Bar.nextButton.PointerDown += (_, _) => presses++;
        Bar.nextButton.PointerClick += (_, _) => clicks++;
        Bar.nextButton.Enabled = true;
        _app.Stepped.Frame();
        for (var i = 0; i < 10 && Focus.Current != Bar.nextButton.Object; i++) Press(Key.Tab);
        Press(Key.Return);
        Assert.Equal((1, 1), (presses, clicks));
        Bar.nextButton.Enabled = false;
        Press(Key.Return);
        Assert.Equal((1, 1), (presses, clicks));
    }

    [Theory]
    [InlineData(999999, "999,999")]
    [InlineData(1234567, "1,234,56..")]
    public void A_long_number_of_bits_is_cut(int bits, string shown)
    {
        Bar.UpdateBoosterBits(bits);
        Assert.Equal(shown, Bar._boosterBitsText.Text);
    }

    [Theory]
    [InlineData(1280, 720, 133, 0)]
    [InlineData(1024, 768, 32, 0)]
    [InlineData(800, 1000, 32, 200)]
    public void The_frame_leaves_the_play_area_free(int width, int height, int side, int above)
    {
        Screen.Resize(width, height);
        _app.Stepped.Frame();
        Assert.Equal((side, side, above), ((int)Bar._leftBar.Size.X, (int)Bar._rightBar.Size.X, (int)Bar._topBar.Size.Y));
    }

    [Fact]
    public void The_look_of_next_goes_by_its_style()
    {
        Bar.ChangeCenterButtonSprite(NavBarManager.NextButtonStyle.EXIT);
        Bar.ChangeCenterButtonSprite((NavBarManager.NextButtonStyle)6);
        Assert.Equal(("icon-log-out", "Exit"), (Bar.GetCenterButtonStyleName(), Bar.nextButton.Get<ScreenReaderElement>()!.Text));
    }

    void Press(Key key)
    {
        PointerInput.ReportKey(key, true);
        PointerInput.ReportKey(key, false);
        _app.Stepped.Frame();
    }
}
