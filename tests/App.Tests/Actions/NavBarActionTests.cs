using NV.Common;
using NV.Effects;
using NV.Engine;
using NV.Input;
using NV.Managers;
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

        Enter(new ActivityUnComplete());
        Assert.False(next.Get<PulseScale>()!.IsOn);
        Assert.DoesNotContain(next, AutomationManager.Instance.Clickables);
        SyntheticPointer.Click(next.Object);
        app.Stepped.Play(1);
        Assert.Equal("One", app.SceneNames);

        Enter(new ActivityComplete(), new ActivityComplete());
        SyntheticPointer.Click(next.Object);
        app.WaitFor("Root");
    }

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
