using NV.Actions.Modules;
using NV.Engine;
using Xunit;
using static NV.Engine.Flow;

namespace NV.App.Tests;

public sealed class ModuleTests : IDisposable
{
    readonly ActionFixture _scene = new();
    readonly StateMachine _module = new("Module"), _activity = new("Activity");
    readonly FsmEventManager _events = new();

    public ModuleTests() => _scene.Scene.Add(new("Events") { _events });

    public void Dispose() => _scene.Dispose();

    [Fact]
    public void An_activity_sets_a_module_up_hears_from_it_holds_it_and_lets_it_go_on()
    {
        Var<string> word = _module.Text("DATA/Word"), answer = _module.Text("public/Answer"), own = _activity.Text("Heard"),
            asked = _activity.Text("Asked", "sun"), otherCase = _activity.Text("OtherCase", "kept");
        SceneObject both = new("Both") { new SceneObject("Module") { _module }, new SceneObject("Activity") { _activity } };
        _module.States =
        [
            new("Wait") { On("SETUP", "Set up") },
            new("Set up") { new SendModuleEvent { SendSetupCompleteEvent = true }, Then("Ready") },
            new("Ready") { On("GO", "Answer") },
            new("Answer") { new Set(answer, word), new SendModuleEvent { eventName = "Answered", data = [answer] }, Then("Done") },
            new("Done") { On("SETUP", "Set up") },
        ];
        _activity.States =
        [
            new("Set up")
            {
                new SetupModule
                {
                    moduleFSM = _module, fsmVars = [asked, null], variableNames = ["Word", ""], moduleVariableNames = ["DATA/Word", "none"],
                    WaitForSetupComplete = true,
                },
                Then("Listen"),
            },
            new("Listen")
            {
                new WaitForModuleEvent
                {
                    eventSender = _module, eventName = "Answered", PauseModule = true, EventToCall = "Judge",
                    actionVars = [otherCase, own], moduleVariableNames = ["PUBLIC/Answer", "public/Answer"],
                },
                On("Judge", "Judge"),
            },
            new("Judge") { On("Resume", "Resume") },
            new("Resume") { new ResumeModule { Module = _module.Object, TargetFSM = _module } },
        ];
        _scene.Scene.Add(both);
        for (var frame = 0; frame < 5; frame++) _scene.Step();
        Assert.Equal(("Ready", "Listen"), (_module.ActiveStateName, _activity.ActiveStateName));

        _module.Send("GO"); // the answer is told inside the call
        Assert.Equal(("Judge", "sun", "kept"), (_activity.ActiveStateName, own.Value, otherCase.Value));
        for (var frame = 0; frame < 5; frame++) _scene.Step();
        Assert.Equal("Answer", _module.ActiveStateName);
        _activity.Send("Resume");
        _scene.Step();
        Assert.Equal("Done", _module.ActiveStateName);
        Assert.Empty(_events.ModuleEvents);

        // Held, then led elsewhere: the next answer isn't held by nobody.
        _activity.Force("Listen");
        _module.Force("Answer");
        Assert.Equal("Judge", _activity.ActiveStateName);
        _module.Force("Done");
        _module.Force("Answer");
        for (var frame = 0; frame < 3; frame++) _scene.Step();
        Assert.Equal("Done", _module.ActiveStateName);
    }

    [Fact]
    public void Each_listener_is_told_once_whatever_the_others_do()
    {
        StateMachine a = new("A"), b = new("B"), c = new("C");
        _scene.Scene.Add(new("All") { _module, a, b, c });
        List<string> heard = [];
        Assert.True(_events.RegisterModuleEventListener(_module, "Said", a, (_, _) =>
        {
            heard.Add("a");
            _events.DeregisterModuleEventListener(_module, "Said", a);
            _events.DeregisterModuleEventListener(_module, "Said", b);
            _events.RegisterModuleEventListener(_module, "Said", c, (_, _) => heard.Add("c"));
            throw new InvalidOperationException("broken");
        }));
        Assert.True(_events.RegisterModuleEventListener(_module, "Said", b, (_, _) => heard.Add("b")));
        Assert.False(_events.RegisterModuleEventListener(_module, "Said", b, (_, _) => heard.Add("another")));
        Assert.Contains(_scene.Log, line => line.Contains("is already listening to event Said on"));
        _events.FireModuleEvent(_module, "Said", []);
        _events.FireModuleEvent(_module, "said", []);
        Assert.Equal(["a", "b"], heard);
        _events.FireModuleEvent(_module, "Said", []);
        Assert.Equal(["a", "b", "c"], heard);

        _scene.Scene.Add(new("Second") { new FsmEventManager() });
        Assert.Same(_events, FsmEventManager.Instance);
        _module.Destroy();
        _events.RegisterModuleEventListener(b, "Said", a, (_, _) => { });
        Assert.Equal((b, "Said"), Assert.Single(_events.ModuleEvents.Keys));
    }

    /// <summary>Of variables that one of them lacks nothing is read.</summary>
    [Fact]
    public void An_activity_reads_what_a_module_knows_and_sends_it_elsewhere()
    {
        Var<int> score = _module.Int("public/Score", 3), own = _activity.Int("Own"), none = _activity.Int("None", 7);
        _module.States = [new("First"), new("Reset")];
        _module.Always = [On("RESET", "Reset")];
        var module = _scene.Scene.Add(new("Module") { _module });
        for (var visit = 0; visit < 2; visit++)
        {
            _scene.Enter(new GetPublicModuleData { Module = module, targetFSM = _module, actionVars = [own, null, none],
                moduleVariableNames = ["public/Score", "", "public/Other"] },
                new TriggerGlobalTransition { Module = module, TargetFSM = _module, transitionName = "RESET" });
            Assert.Equal((score.Value, 7, "Reset"), (own.Value, none.Value, _module.ActiveStateName));
            score.Value++;
            _module.Force("First");
        }
        _scene.Enter(new GetPublicModuleData(), new TriggerGlobalTransition());
        Assert.All(_scene.Machine.States[0].Actions, action => Assert.True(action.IsFinished));
    }

    [Fact]
    public void A_module_that_is_switched_off_goes_on_or_starts_afresh()
    {
        _module.States = [new("First") { On("Next", "Second") }, new("Second")];
        var module = _scene.Scene.Add(new("Module") { _module });
        _scene.Step();
        _module.Send("Next");
        Var<bool> before = new(false);
        Turn(new EnableModuleFSM { EnableFSM = false, PreviousRestartOnReenableValue = before });
        Assert.True(before.Value);
        Assert.False(_module.IsOn);
        _scene.Enter(new ResumeModule { Module = module, TargetFSM = _module });
        Assert.Contains("No active states found on Module. Cannot Resume FSM Module. Is the FSM turned off?", _scene.Log);
        Turn(new EnableModuleFSM());
        Assert.Equal("Second", _module.ActiveStateName);
        Turn(new EnableModuleFSM { EnableFSM = false, RestartOnReenable = true });
        Turn(new EnableModuleFSM());
        Assert.Equal("First", _module.ActiveStateName);
        _scene.Enter(new SetFsmRestartOnEnable { FsmOwner = module, ShouldRestartOnEnable = false, PreviousValue = before },
            new SetFsmRestartOnEnable());
        Assert.Equal((true, false), (before.Value, _module.RestartOnEnable));
        Assert.Contains("Failed to find fsm, owner is null", _scene.Log);
        _scene.Enter(new EnableModuleFSM(), new SetupModule()); // nobody waits for a module that isn't there
        Assert.All(_scene.Machine.States[0].Actions, action => Assert.True(action.IsFinished));

        void Turn(EnableModuleFSM action)
        {
            (action.Module, action.targetFSM) = (module, _module);
            _scene.Enter(action);
            _scene.Step();
        }
    }
}
