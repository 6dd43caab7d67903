using NV.Engine;
using NV.Managers;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

/// <summary>A scene with the managers that actions speak to, and a machine for a single state with the actions of a test.</summary>
sealed class ActionFixture : IDisposable
{
    readonly SteppedRun _stepped = new();

    public ActionFixture()
    {
        Engine.Log.Written += line => Log.Add(line.Message);
        Scene = Scenes.Create("Test");
        Scene.Add(new("Managers") { new GlobalEventManager(), new StudentStateManager(), new TrackingManager(),
            new AutomationManager { IsOn = false } });
        _stepped.Frame();
        Log.Clear();
    }

    public Scene Scene { get; }
    public List<string> Log { get; } = [];


    public StateMachine Machine { get; private set; } = null!;

    /// <summary>Enters a state with these actions. Events with other names than "Leave" keep it.</summary>
    public ActionFixture Enter(params MachineAction[] actions)
    {
        Machine = new("Test");
        var state = new State("State") { actions, new Transition("Leave", "Left") };
        Machine.States = [state, new("Left")];
        Scene.Add(new SceneObject("Machine") { Machine });
        _stepped.Frame();
        return this;
    }

    public void Leave()
    {
        Machine.Send("Leave");
        Assert.Equal("Left", Machine.ActiveStateName);
    }

    public void Step() => _stepped.Frame();

    public void Dispose() => _stepped.Dispose();
}

static class Performing
{
    /// <summary>Adds a machine whose only state has these actions. The next frame enters it.</summary>
    public static void Perform(this Scene scene, params MachineAction[] actions) =>
        scene.Add(new SceneObject("machine") { new StateMachine("Test") { States = [new("State") { actions }] } });
}
