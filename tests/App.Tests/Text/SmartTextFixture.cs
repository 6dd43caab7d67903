using System.Numerics;
using NV.Common;
using NV.Engine;

namespace NV.App.Tests;

/// <summary>A run with one label before a camera.</summary>
sealed class SmartTextFixture : IDisposable
{
    public readonly SteppedRun Run = new();
    public readonly List<string> Logged = [];
    public readonly Label Label = new() { Size = 3, Color = Color.Black };
    public readonly SmartText Smart = new() { HighlightColor = Color.White };
    public readonly SceneObject Object;
    readonly Camera _camera = new();

    public SmartTextFixture(string text = "")
    {
        Log.Written += line => Logged.Add(line.Message);
        Object = new("label") { Label, Smart };
        var scene = Scenes.Create("text");
        scene.Add(new SceneObject("camera") { _camera });
        scene.Add(Object);
        Smart.Text = text;
        Run.Frame();
    }

    /// <summary>What a click on the first letter of some text selects.</summary>
    public WordInstanceArgs? Click(string letters, int occurrence, out bool isUsed) =>
        Click(Smart.SubStringFirstLetter_MiddleClickPoint(letters, occurrence), out isUsed);

    public WordInstanceArgs? Click(Vector3 world, out bool isUsed)
    {
        WordInstanceArgs? selected = null;
        Smart.OnWordSelected += Keep;
        var click = new PointerEvent { Position = OnScreen(world) };
        Smart.OnClick(click);
        Smart.OnWordSelected -= Keep;
        isUsed = click.IsUsed;
        return selected;

        void Keep(object? sender, WordInstanceArgs args) => selected = args;
    }

    public Vector2 OnScreen(Vector3 world)
    {
        var screen = _camera.WorldToScreen(world);
        return new(screen.X, screen.Y);
    }

    public void Dispose() => Run.Dispose();
}
