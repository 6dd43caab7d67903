/*
 * Measures how long it takes to build a scene from its bytes. InRun opens a run, writes the scene
 * that Scene makes and hands over the data, so that only the reading in Build is timed. The first
 * measure has to stay ahead of the second, which runs the same code and would leave it warm.
 */
using System.Diagnostics;
using NV.Engine;

namespace NV.Player;

/// <summary>A scene as bundles hold it: 50 objects, and 20 machines with 400 actions that refer to them.</summary>
static class ContentMeasures
{
    public static readonly Measure[] All =
    [
        new("content: build a scene of 400 actions for the first time", 6, "ms", () => InRun(data =>
        {
            var start = Stopwatch.GetTimestamp();
            Build(data);
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        })),
        new("content: build it again", 1, "ms", () => InRun(data => Measure.Milliseconds(10, () => Build(data)))),
    ];

    static double InRun(Func<byte[], double> take)
    {
        using var run = new SteppedRun();
        return take(new SceneWriter().Write([Scene()]));
    }

    static void Build(byte[] data) => SceneReader.Read(data, "bench", static (_, _) => null);

    static SceneObject Scene()
    {
        var root = new SceneObject("root");
        // The things come before the machines, which refer to them by index: the highest is 19 + 4
        // = 23, well within the 50.
        for (var i = 0; i < 50; i++) root.Add(new SceneObject($"thing {i}") { new Label($"word {i}") { Size = 4 }, new BoxCollider(1, 1) });
        for (var i = 0; i < 20; i++)
        {
            var machine = new StateMachine($"machine {i}");
            var (count, thing) = (machine.Int("Count", 1), machine.Thing("Thing", root.Children[i]));
            // Five states with four actions on each of 20 machines make 400. "Next" leads round in
            // a circle, from state 4 back to (4 + 1) % 5 = 0.
            machine.States = [.. Enumerable.Range(0, 5).Select(state => new State($"state {state}")
            {
                new Show(thing, root.Children[i + state]), new Delay(0.5f), new If(count, "<", state, "Next"),
                new WaitForChange(count, "Next"),
                Flow.On("Next", $"state {(state + 1) % 5}"),
            })];
            root.Add(machine);
        }
        return root;
    }
}
