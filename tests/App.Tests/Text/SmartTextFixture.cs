using NV.Common;
using NV.Engine;

namespace NV.App.Tests.Text;

/// <summary>A run with one label on its own object, black on white before a camera.</summary>
sealed class SmartTextFixture : IDisposable
{
    public readonly SteppedRun Run = new();
    public readonly Label Label = new() { Size = 3, Color = Color.Black };
    public readonly SmartText Smart = new() { HighlightColor = Color.White };
    public readonly SceneObject Object;

    public SmartTextFixture(string text = "", params Component[] others)
    {
        Object = new("label") { Label, Smart };
        foreach (var component in others) Object.Add(component);
        Scenes.Create("text").Add(Object);
        Smart.Text = text;
    }

    public void Dispose() => Run.Dispose();
}
