using NV.Engine;
using NV.Input;
using NV.Logging;
using NV.Managers;
using NVEAutomation;

namespace NV.App.Tests;

/// <summary>The auto-player with a scene of answers, and what it did to them, by frame.</summary>
sealed class PlayerFixture : IDisposable
{
    public readonly SteppedRun Stepped = new();
    public readonly Scene Scene = Scenes.Create("Test");
    public readonly AutomationManager Player = new() { IsOn = false };
    public readonly List<string> Logged = [], Done = [];

    public PlayerFixture()
    {
        Log.Written += line => Logged.Add(line.Message);
        Scenes.Lasting.Add(new SceneObject("Managers") { new GlobalEventManager(), new MachineTrace(), new KeyboardInputManager(),
            new SceneLoader(), Player });
        Scene.Add(new("Camera") { new Camera() });
    }

    public GlobalEventManager Hub => GlobalEventManager.Instance!;

    /// <summary>An answer that notes its clicks; without a mark it is none.</summary>
    public Clickable Add(string name, bool? isRight = null, float x = 0, SceneObject? parent = null, Clickable? thing = null,
        CorrectAnswer? mark = null)
    {
        thing ??= new Clickable();
        var answer = new SceneObject(name) { new BoxCollider(1, 1), thing };
        answer.LocalPosition = new(x, 0, 0);
        if (isRight is { } right)
        {
            mark ??= new();
            mark.IsOn = right;
            answer.Add(mark);
        }
        if (parent == null) Scene.Add(answer);
        else parent.Add(answer);
        thing.PointerClick += (_, _) => Done.Add(name);
        Player.Track(thing);
        return thing;
    }

    /// <summary>What it did in this many frames.</summary>
    public string Play(int frames)
    {
        Done.Clear();
        Player.IsOn = true;
        for (var frame = 0; frame < frames; frame++) Stepped.Frame();
        return string.Join(' ', Done);
    }

    public void Dispose() => Stepped.Dispose();
}
