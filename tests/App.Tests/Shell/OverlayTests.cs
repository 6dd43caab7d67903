using System.Numerics;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NV.Network.Cloud.Session;
using Xunit;

namespace NV.App.Tests;

public sealed class OverlayTests : IDisposable
{
    readonly AppFixture _app = new();

    public OverlayTests()
    {
        _app.AddActivity("One");
        _app.AddActivity("Two");
        _app.GoTo("One");
        _app.Session.UserName = "mateo";
        _app.Stepped.Frame();
    }

    static NavBarManager Bar => NavBarManager.Instance!;
    static PauseScreenManager Pause => Bar._pauseScreenManager;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void A_pause_screen_that_is_closed_as_it_opens_goes()
    {
        _app.Hub.OnStateChanged += (_, e) =>
        {
            if (e.Value == GameState.Paused) Pause.Close();
        };
        Pause.Open();
        _app.Stepped.Play(1);
        Assert.Equal((null, 1f), (Overlay.Top, Clock.Scale));
    }

    [Fact]
    public void A_pause_leaves_what_lies_behind_it_as_it_is()
    {
        AudioClip farewell = new("farewell", new float[40000], 1, 8000);
        var voice = new SceneObject("voice") { new ScreenVoice { _english = farewell, _spanish = farewell } };
        ScrollView moving = Passage(), next = Passage();
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas(), new Rectangle(800, 600), moving.Object, next.Object });
        Scenes.Active.Add(voice);
        _app.Stepped.Play(1);
        Assert.True(next.VerticalBar!.Object.IsActive && voice.Get<AudioSource>()!.IsPlaying);
        next.Object.IsActive = false;
        next.Content!.Size = new(200, 50); // another text that fits
        moving.ScrollTo(moving.Object.ToWorld(new(0, -250, 0)), 0.4f); // to its end
        _app.Stepped.Play(0.1);

        IGivesWay greeting = voice.Get<ScreenVoice>()!;
        Assert.True(greeting.Hold()); // the screen reader answers a key, and ends in the pause
        Pause.Open();
        _app.Stepped.Play(0.1);
        greeting.GoOn();
        _app.Stepped.Play(1);
        Assert.False(voice.Get<AudioSource>()!.IsPlaying);
        Pause.Close();
        _app.Stepped.Play(1);
        next.Object.IsActive = true;
        _app.Stepped.Play(0.1);
        Assert.Equal((0, false, true),
            (moving.VerticalPosition, next.VerticalBar.Object.IsActive, voice.Get<AudioSource>()!.IsPlaying));

        static ScrollView Passage()
        {
            var content = new Rectangle(200, 0) { AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0, 1) };
            var view = new ScrollView { Content = content, VerticalBar = new(), HidesBars = true };
            _ = new SceneObject("passage")
            {
                new Rectangle(200, 100), view, new UIScrollViewHelper(),
                new SceneObject("bar") { new Rectangle(10, 100), view.VerticalBar },
                new SceneObject("content") { content, new SceneObject("text") { new Rectangle(200, 280) } },
            };
            return view;
        }
    }

    [Fact]
    public void Whatever_is_opened_and_closed_in_whatever_order_the_game_goes_on()
    {
        var random = new Random(5);
        Action[] steps =
        [
            Pause.Open, () => Pause.Close(), Bar.SettingsMenuManager.Open, () => Bar.SettingsMenuManager.Close(), Bar.GoToTimeoutScreen,
            Bar.TimeoutScreen.Close, Bar.OpenAttributionTab, Bar.GoToTechnicalDetailsScreen,
            Bar.OpenAutoplayMenu, Bar.CloseAutoplayMenu, () => Diagnostics.Instance!.HardFail("x", false), () => Overlay.TakeBack(),
            () => Click(Pause._presentationModeButton),
            () => Click(Bar._presentationModeExit), () => Click(Pause._resumeButton),
            () => _app.GoTo(random.Next(2) == 0 ? "One" : "Two", waits: false), () => _app.Hub.Logout(true, false),
            () => Bar.ClosePauseMenu(this, EventArgs.Empty),
        ];
        for (var round = 0; round < 60; round++)
        {
            for (var i = random.Next(2, 9); i > 0; i--)
            {
                steps[random.Next(steps.Length)]();
                _app.Stepped.Play(random.NextDouble() * 0.8);
            }
            for (var i = 0; Overlay.Top is { } top && i < 20; i++)
            {
                if (top is DiagnosticsVisuals failure) Click(failure._logoutButton);
                else _app.Hub.InvokeNavigateBack();
                _app.Stepped.Play(0.6);
            }
            _app.Stepped.Play(3);
            Assert.True((Overlay.Top, Clock.Scale, _app.Hub.IsPaused, Clickable.InputDisabled, Focus.Container, Bar._veil.IsActive,
                Bar.LoadingOverlay.IsActive, Bar._presentationModeUI.IsActive) == (null, 1f, false, false, null, false, false, false),
                $"round {round}: {Overlay.Top}, scale {Clock.Scale}, {_app.Hub.GameplayState}, {Clickable.InputDisabled}, {Focus.Container}, {Bar._veil.IsActive}, {Bar.LoadingOverlay.IsActive}");
        }
    }

    [Fact]
    public void Only_the_screen_on_top_hears_back_and_has_the_keys()
    {
        var heard = 0;
        _app.Hub.NavigateBack += (_, _) => heard++;
        Pause.Open();
        _app.Stepped.Play(1);
        Bar.OpenAttributionTab();
        for (var i = 0; i < 5; i++)
        {
            Focus.Step();
            Assert.True(Focus.Current!.IsBelow(Bar.AttributionPrefab.Object));
        }
        Assert.NotSame(Pause._resumeButton.Object, Display.PlaceOf(Pause._resumeButton.Object) is var place
            ? PointerInput.HitsAt(place)[0].Object : null);
        _app.Hub.InvokeNavigateBack();
        Assert.Equal((true, true, 0), (Pause.IsOpen, _app.Hub.IsPaused, heard));
        _app.Hub.InvokeNavigateBack();
        _app.Stepped.Play(1);
        Assert.Equal((false, false, 0), (Pause.IsOpen, _app.Hub.IsPaused, heard));
        _app.Hub.InvokeNavigateBack();
        Assert.Equal(1, heard);
    }

    /// <summary>Another screen was opened while the first one still slid away.</summary>
    [Fact]
    public void Whoever_shows_an_activity_can_stop_by_a_tap()
    {
        Pause.Open();
        _app.Stepped.Play(1);
        Click(Pause._presentationModeButton);
        Focus.Step();
        Assert.Same(Bar._presentationModeExit.Object, Focus.Current); // nothing else can be seen
        Bar.OpenAttributionTab();
        _app.Stepped.Play(1);
        _app.Hub.InvokeNavigateBack();
        SyntheticPointer.Click(Bar._presentationModeExit.Object);
        _app.Stepped.Play(1);
        Assert.Null(Overlay.Top);
    }

    /// <summary>It stands still as in any pause, which counts once. What has become of it meanwhile stays.</summary>
    [Fact]
    public void While_a_teacher_shows_the_activity_nobody_plays_it()
    {
        var (taps, touched) = (0, new Clickable { _WorksWhenPaused = true });
        touched.PointerClick += (_, _) => taps++;
        Scenes.Active.Add(new("Page") { new BoxCollider(4, 4), touched });
        SessionTimes.Instance.StartSession(30);
        Pause.Open();
        _app.Stepped.Play(1);
        Click(Pause._presentationModeButton);
        for (var minute = 0; minute < 6; minute++)
        {
            _app.Stepped.Play(60);
            Click(touched);
            _app.Hub.InvokeInput();
        }
        Assert.Equal((0, ControlState.Disabled), (taps, Bar.nextButton.Get<PressButton>()!.State & ControlState.Disabled));
        Bar.nextButton.Enabled = true;
        Click(Bar._presentationModeExit);
        _app.Stepped.Play(1);
        _app.Hub.InvokeInput();
        Click(touched);
        Assert.Equal((1, true), (taps, Bar.nextButton.Enabled));
        Assert.InRange(SessionTimes.Instance.InactiveSessionTime.TotalSeconds, 360, 363);
    }

    [Fact]
    public void Whoever_writes_goes_on_after_a_pause()
    {
        var field = new TextField(new Label());
        Scenes.Active.Add(new("Paper") { new Rectangle(100, 40), field, new SceneObject("Area") { new Rectangle(100, 40),
            new SceneObject("Text") { new Rectangle(100, 40), field.Label } } });
        Focus.Set(field.Object, isShown: false);
        Focus.Container = field.Object;
        Bar.ShowNavBarInterface(true);
        (Clickable Opens, Clickable Closes)[] pauses = [(Bar._pauseButton, Pause._resumeButton),
            (Bar._settingsButton, Bar.SettingsMenuManager._resumeButton)];
        Bar.EnableSettingsMenuButton(true);
        foreach (var (opens, closes) in pauses)
        {
            Click(opens);
            _app.Stepped.Play(1);
            PointerInput.ReportText("x"); // to the screen that is open
            Click(closes);
            _app.Stepped.Play(1);
            PointerInput.ReportText("a");
            _app.Stepped.Frame();
        }
        Assert.Equal(("aa", field.Object), (field.Text, Focus.Container));
    }

    [Fact]
    public void A_pause_gives_the_buttons_back_that_it_took()
    {
        Bar.TimedOutButtonEnabled = true;
        Pause.Open();
        Assert.False(Bar.TimedOutButtonEnabled);
        var closed = 0;
        Pause.Close(() => closed++);
        Pause.Close(() => closed++);
        _app.Stepped.Play(1);
        Assert.Equal((2, true, false), (closed, Bar.TimedOutButtonEnabled, Bar.TranslateButtonEnabled));
        Pause.Close(() => closed++);
        Assert.Equal(2, closed);
    }

    [Fact]
    public void A_failure_shows_once_and_always_has_a_way_out()
    {
        var diagnostics = Diagnostics.Instance!;
        diagnostics.HardFail("x", false);
        diagnostics.HardFail("y", false);
        var screen = Assert.IsType<DiagnosticsVisuals>(Overlay.Top);
        Assert.Equal(GameState.Error, _app.Hub.GameplayState);
        diagnostics.AddProblem(this);
        diagnostics.ClearProblem(this);
        Assert.Equal((false, true), (screen._slowStatus.IsActive, screen._logoutButton.Enabled));
        _app.Stepped.Frame();
        Click(screen._logoutButton);
        _app.WaitFor("Root");
        diagnostics.HardFail("z", true);
        Assert.Same(screen, Overlay.Top);
    }

    [Fact]
    public void The_testing_badge_frames_the_screen_and_can_be_asked_again_after_it_was_cut_off()
    {
        var badge = Bar._testingReminder;
        Bar.ShowTestingReminder();
        Assert.False(badge.Object.IsActive); // its flag is off
        for (var round = 0; round < 2; round++)
        {
            badge.Object.IsActive = true;
            Assert.Equal((badge._testingFrameColor, "Testing in progress"), (Bar.FrameColor, badge._text.Text));
            _app.Stepped.Frame();
            Click(badge._clickable);
            Click(badge._clickable);
            _app.Stepped.Play(0.2);
            Assert.Single(AudioManager.Instance!.ActiveYieldables);
            Bar.HideTestingReminder();
            AudioManager.Instance.StopAll();
            _app.Stepped.Play(0.2);
            Assert.Equal(Color.Black, Bar.FrameColor);
        }
    }

    /// <summary>The pause silences all else.</summary>
    [Fact]
    public void Whoever_cannot_read_hears_that_the_time_runs_out()
    {
        Bar.GoToTimeoutScreen();
        _app.Stepped.Play(1);
        var source = Bar.TimeoutScreen.Object.Get<AudioSource>()!;
        Assert.True(_app.Hub.IsPaused && source.IsPlaying);
        Bar.TimeoutScreen.Close();
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void Whoever_cannot_read_hears_how_a_pause_ends_but_not_while_a_teacher_talks()
    {
        foreach (var end in (Action[])[() => Click(Pause._presentationModeButton), () => Pause.Close()])
        {
            Pause.Open();
            _app.Stepped.Play(1);
            var source = Pause.Object.Get<AudioSource>()!;
            Assert.True(source.IsPlaying);
            end();
            Assert.False(source.IsPlaying);
            _app.Stepped.Play(3);
            Assert.False(source.IsPlaying);
            Click(Bar._presentationModeExit);
            _app.Stepped.Play(1);
        }
        Pause.Open();
        _app.Stepped.Play(0.2); // before it says anything
        Click(Pause._presentationModeButton);
        _app.Stepped.Play(1);
        Assert.False(Pause.Object.Get<AudioSource>()!.IsPlaying);
    }

    [Fact]
    public void Whoever_closes_the_laptop_is_signed_out_when_it_wakes()
    {
        _app.Session.UserName = "mateo";
        Bar.GoToTimeoutScreen();
        _app.Stepped.Play(5);
        _app.Sleep(500);
        _app.Stepped.Frame();
        Assert.EndsWith("in 1:34", Bar.TimeoutScreen._timerText.Text.English);
        _app.Sleep(500);
        _app.Stepped.Frame();
        Assert.False(Bar.TimeoutScreen.IsOpen);
        Assert.Contains("Logging out", _app.Log);
    }

    /// <summary>As a student would: only what is there and on top reacts.</summary>
    void Click(Clickable button)
    {
        _app.Stepped.Frame();
        if (button.Object.IsActiveInScene) SyntheticPointer.Click(button.Object);
    }
}
