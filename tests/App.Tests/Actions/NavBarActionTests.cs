using NV.Actions.Automation;
using NV.Actions.Data;
using NV.Actions.Session;
using NV.Actions.Timers;
using NV.Common;
using NV.Effects;
using NV.Engine;
using NV.FSMActions.Data;
using NV.Input;
using NV.Logging;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Settings;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

public class NavBarActionTests
{
    static StateMachine Enter(params MachineAction[] actions)
    {
        var machine = new StateMachine("Test") { States = [new("State") { actions, new Transition("Clicked", "Clicked") },
            new("Clicked")] };
        Scenes.Active.Add(new SceneObject("Machine") { machine });
        machine.Begin();
        return machine;
    }

    [Fact]
    public void Machines_change_the_bar_and_find_its_buttons()
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.GoTo("One");
        var bar = NavBarManager.Instance!;
        Var<SceneObject?> thing = new(null);
        Var<Clickable?> button = new(null);
        Var<bool> isOn = new(false), isOpen = new(true);
        for (var visit = 0; visit < 2; visit++)
        {
            Enter(new NavBarGetButton { Button = NavButtons.Pause, SaveToGameObject = thing, SaveToClickable = button },
                new IsNavBarButtonEnabled { Button = NavButtons.Pause, IsEnabled = isOn }, new IsKeyboardOpen { KeyboardOpen = isOpen },
                new NavBarEnableLoadingSpinner(), new NavBarMoveLoadingSpinner { XPosition = 40, YPosition = 20 },
                new NavBarChangeFrameColor { frameColor = Color.Red });
            Assert.Same(thing.Value, button.Value!.Object);
            Assert.Equal((button.Value.IsOn, false), (isOn.Value, isOpen.Value));
            Assert.Equal((true, new(40, 20, 0)), (bar.LoadingSpinner.IsActive, bar.LoadingSpinner.LocalPosition));
            Enter(new NavBarEnableLoadingSpinner { Enable = false }, new NavBarEnableTestingReminder { Enable = false });
            Assert.Equal((false, default), (bar.LoadingSpinner.IsActive, bar.LoadingSpinner.LocalPosition));
        }
    }

    /// <summary>An activity can be left at any moment.</summary>
    [Fact]
    public void The_next_activity_has_all_buttons_and_none_that_breathes()
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.AddActivity("Two");
        app.GoTo("One");
        var buttons = Enum.GetValues<NavButtons>().Except([NavButtons.TranslateInstruction]).ToList();
        Enter([new NavBarPulsateButton { Button = NavButtons.RecordAndStop, Wait = false }, new NavBarEnableLoadingSpinner(),
            .. buttons.Select(button => new NavBarTurnButtonOnOrOff { Button = button })]);
        Assert.All(buttons, button => Assert.False(button.Find()!.Object.IsActive));
        app.GoTo("Two");
        Assert.All(buttons, button => Assert.True(button.Find()!.Object.IsActive));
        Assert.False(NavBarManager.Instance!.LoadingSpinner.IsActive || NavButtons.RecordAndStop.Find()!.Get<PulseScale>()!.IsOn);
    }

    [Fact]
    public void A_complete_activity_arms_the_next_button_and_can_be_taken_back()
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.GoTo("One");
        var next = NavBarManager.Instance!.NavbarNextButton;
        Clickable.InputDisabled = true;
        Enter(new ActivityComplete());
        Assert.True(next.Enabled && next.Get<PulseScale>()!.IsOn);
        Assert.Contains(next, AutomationManager.Instance!.Clickables);

        var shown = NavBarManager.Instance.GetCenterButtonStyleName();
        MachineAction[] switchesOff = [new SetNavBarNextButtonEnabled { IsEnabled = false },
            new NavBarStopPulsateButton { DisableButton = true },
            new SetNavBarNextButtonDisplay { CenterButtonStyle = NavBarManager.NextButtonStyle.SUBMIT }];
        Enter(switchesOff); // a scene that goes on, such as a sheet that is wiped
        Assert.Equal((true, true, shown), (next.Enabled, next.Get<PulseScale>()!.IsOn, NavBarManager.Instance.GetCenterButtonStyleName()));
        Assert.Contains(next, AutomationManager.Instance.Clickables);

        Enter(new ActivityUnComplete());
        Assert.False(next.Get<PulseScale>()!.IsOn);
        Assert.DoesNotContain(next, AutomationManager.Instance.Clickables);
        SyntheticPointer.Click(next.Object);
        app.Stepped.Play(1);
        Assert.Equal("One", app.SceneNames);
        Enter(switchesOff);
        Assert.False(next.Enabled);

        Enter(new ActivityComplete(), new ActivityComplete());
        SyntheticPointer.Click(next.Object);
        app.WaitFor("Root");
    }

    static readonly Var<string> _text = new("");
    static readonly Var<bool> _answer = new(false);
    static readonly Var<Platform> _platform = new(default);

    /// <summary>What an action does while an activity runs, and how it is then.</summary>
    static readonly Dictionary<string, (Func<MachineAction> Action, Func<object?> Result, object? Then)> _cases = new()
    {
        ["pressed"] = (() => new NavBarButtonVisualStyle { Button = NavButtons.Pause, Style = NVButtonState.Press },
            () => Look, NVButtonState.Press),
        ["an enabled button isn't shown as off"] = (() => new NavBarButtonVisualStyle { Button = NavButtons.Pause,
            Style = NVButtonState.Disable },
            () => Look == NVButtonState.Disable, false),
        ["shown as off"] = (() => new NavBarButtonVisualStyle { Button = NavButtons.Pause, Style = NVButtonState.Disable,
            ForceDisabled = true },
            () => Look, NVButtonState.Disable),
        ["a translation for the new"] = (() => Translate(timesThrough: 2, new ResetTranslateInstructionButton()),
            () => (Translation.Enabled,
            Translation.Object.IsActive), (true, false)),
        ["none for those who know it"] = (() => Translate(timesThrough: 3, new ResetTranslateInstructionButton()),
            () => Translation.Enabled, false),
        ["a translation for those who know it"] = (() => Translate(timesThrough: 3, new NavBarForceTurnOnTranslateAudio()),
            () => Translation.Object.IsActive, true),
        ["the player knows the next button"] = (() =>
            {
                NavBarManager.Instance!.NavbarNextButton.Enabled = true;
                return new AutomationTrackCenterButton();
            },
            () => AutomationManager.Instance!.Clickables.Count(button => button == NavBarManager.Instance!.NavbarNextButton), 1),
        ["and knows it no more"] = (() => new AutomationTrackCenterButton { TrackCenterButton = false },
            () => AutomationManager.Instance!.Clickables.Count(button => button == NavBarManager.Instance!.NavbarNextButton), 0),
        ["somebody there?"] = (() => new ForcePauseTimeout(), () => NavBarManager.Instance!.TimeoutScreen.IsOpen, true),
        ["more time"] = (() => new SetOverSessionLimitForCurrentScene { OverSessionTimeLimit = 500 },
            () => SessionTimes.Instance.GetSessionTimeExceededLimitForCurrentScene(), 500),
        ["the name"] = (() => new GetStudentName { StudentName = _text }, () => _text.Value, "Mateo"),
        ["help in another language"] = (() => Translate(0, new IsL1NativeLanguageSupportEnabled { L1SupportEnabled = _answer }),
            () => _answer.Value, true),
        ["a chance for purple"] = (() => new SetPurpleBoosterBitChance { PurpleBitChance = 0.5f },
            () => ProgressManager.Instance!.PurpleCoinChance,
            0.5f),
        ["the platform"] = (() => new GetPlatform { Platform = _platform, IsTablet = _answer }, () => _platform.Value, Platform.Linux),
    };

    public static readonly TheoryData<string> Names = [.. _cases.Keys];

    static NVButtonState Look => NavButtons.Pause.Find()!.Get<NVButton>()!.ButtonState;
    static Clickable Translation => NavButtons.TranslateInstruction.Find()!;

    /// <summary>For a student who has heard it this often, and is helped in another language.</summary>
    static MachineAction Translate(int timesThrough, MachineAction action)
    {
        (SessionData.Instance.SupportLanguage, SessionData.Instance.TimesThrough) = (Language.Spanish, timesThrough);
        (Translation.Enabled, Translation.Object.IsActive) = (false, false);
        return action;
    }

    [Theory, MemberData(nameof(Names))]
    public void Each_visit_leaves_the_same(string name)
    {
        using var app = new AppFixture();
        ProductSetting.Instance.Product = Product.NVW;
        app.AddActivity("One");
        app.GoTo("One");
        (app.Session.SessionActive, app.Session.StudentName) = (true, "Mateo");
        var (action, result, then) = _cases[name];
        for (var visit = 0; visit < 2; visit++)
        {
            Enter(action());
            Assert.Equal(then, result());
        }
        Assert.DoesNotContain(app.Log, line => line.Contains("Exception"));
    }

    /// <summary>Older scenes keep to the proportions of older screens, too.</summary>
    [Theory, InlineData(1024, 768, 1), InlineData(1600, 768, 0.64f)]
    public void Cameras_keep_clear_of_the_bar(int width, int height, float oldWidth)
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.GoTo("One");
        Screen.Resize(width, height);
        Camera above = new(), old = new();
        Scenes.Active.Add(new SceneObject("above") { above, new ForceYlocation() });
        Scenes.Active.Add(new SceneObject("old") { old, new ForceCameraViewportToResolution { _forceCameraViewportResolution = true,
            _offsetViewportForNavBar = true, _targetScreenResolution = new(800, 600) } });
        app.Stepped.Frame();
        app.Stepped.Frame();
        var bar = NavBarManager.Instance!.CanvasScaleFactor * (NavBarManager.Instance.NavBarHeight - 1) / height;
        Assert.Equal((bar, Math.Min(1, 0.75f * width / height - bar)), (above.Viewport.Bottom, above.Viewport.Height));
        Assert.Equal((above.Viewport.Bottom, 0.5f, oldWidth), (old.Viewport.Bottom, old.Viewport.Center.X, old.Viewport.Width));
    }

    /// <summary>Content names what leads on without a namespace.</summary>
    [Theory]
    [InlineData("ActivityComplete")]
    [InlineData("GoToRewardScene")]
    public void Content_finds_the_way_on_by_its_bare_name(string action) =>
        Assert.NotNull(typeof(ActivityComplete).Assembly.GetType(action));

    [Fact]
    public void Buttons_are_awaited_and_breathe_until_they_are_pressed()
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.GoTo("One");
        var next = NavBarManager.Instance!.NavbarNextButton;
        var machine = Enter(new NavBarPulsateButton { Wait = false }, new SetNavbarNextButtonEvent { EventToCall = "Clicked" });
        Assert.True(next.Enabled && next.Get<PulseScale>()!.IsOn);
        SyntheticPointer.Click(next.Object);
        Assert.Equal("Clicked", machine.ActiveStateName);
        Assert.False(next.Get<PulseScale>()!.IsOn);
        Assert.DoesNotContain(next, AutomationManager.Instance!.Clickables);
    }
}
