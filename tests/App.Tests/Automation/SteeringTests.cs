using NV.Actions.Automation;
using NV.Engine;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

/// <summary>Activities steer the auto-player from their machines.</summary>
public sealed class SteeringTests : IDisposable
{
    readonly ActionFixture _actions = new();

    static AutomationManager Player => AutomationManager.Instance!;

    public void Dispose() => _actions.Dispose();

    [Fact]
    public void A_scene_changes_options_and_gives_them_back()
    {
        var before = Player.Options;
        _actions.Enter(new AutomationSaveOptions(), new AutomationSkipTweens(), new AutomationSetNumIncorrectAttempts(),
            new AutomationEnableCorrectOverride(), new AutomationShouldClickThings { ShouldClickThings = false });
        Assert.Equal((false, 1, true, false), (Player.Options.SkipTweens, Player.Options.MaxIncorrectAttempts,
            Player.Options.OverrideModeToCorrect, Player.Options.ShouldClickThings));
        _actions.Enter(new AutomationLoadOptions());
        Assert.Equal(before, Player.Options);
    }

    [Fact]
    public void What_it_can_drag_and_turn_is_told_or_the_log_says_what_is_missing()
    {
        SceneObject from = _actions.Scene.Add(new("from")), to = _actions.Scene.Add(new("to") { new Toggle() });
        var steps = new Var<int>(3);
        _actions.Enter(new AutomationDrag { A = from, B = to, Steps = steps }, new AutomationDrag { A = from },
            new TrackDragableToDropZone { Dragable = from }, new AutomationToggle { Target = to },
            new AutomationEnabledTest { isTrue = "Leave" });
        Assert.Equal(5, steps.Value);
        Assert.Equal(["Automation Drag is missing a path!", "Invalid DropZone"], _actions.Log);
        Assert.Equal((false, "State"), (to.Get<Toggle>()!.IsChecked, _actions.Machine.ActiveStateName));

        Player.IsOn = true;
        _actions.Enter(new AutomationToggle { Target = to }, new AutomationEnabledTest { isTrue = "Leave" });
        Assert.Equal((true, "Left"), (to.Get<Toggle>()!.IsChecked, _actions.Machine.ActiveStateName));
    }
}
