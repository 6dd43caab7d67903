using System.Numerics;
using NV.Engine;

namespace NV.Player;

/// <summary>Measures a frame of the engine with all that lives in it, but without drawing.</summary>
static class FrameMeasures
{
    public static readonly Measure[] All =
    [
        new("frame: 900 components, 20 machines, 50 routines", 0.2, "ms", () =>
        {
            using var run = BusyScene.Start();
            return Measure.Milliseconds(60, run.Frame);
        }),
        new("frame: memory taken in two seconds of that", 0, "B", () =>
        {
            using var run = BusyScene.Start();
            Measure.Milliseconds(60, run.Frame); // only optimised code counts
            var before = GC.GetAllocatedBytesForCurrentThread();
            run.Play(2);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }),
        new("physics: a step of 50 things that bounce", 0.5, "ms", () =>
        {
            using var run = new SteppedRun();
            var scene = Scenes.Create("Physics");
            Add(new BoxCollider(12, 0.2f), new(0, -3), new() { _isFixed = true });
            foreach (var x in (float[])[-5, 5]) Add(new BoxCollider(0.2f, 12), new(x, 0), new() { _isFixed = true });
            for (var i = 0; i < 50; i++)
                Add(new CircleCollider(0.2f), new(i % 10 - 4.5f, i / 10 - 1), new() { _bounce = 0.9f, Speed = new(i % 7 - 3, i % 5) });
            return Measure.Milliseconds(60, () =>
            {
                Physics.Blast(new(0, -3), 6, 0.2f); // else they come to rest
                run.Run.Frame(Clock.FixedDelta);
            });

            void Add(Collider shape, Vector2 place, Weight weight) =>
                scene.Add(new SceneObject("Thing") { shape, weight }).Position = new(place, 0);
        }),
    ];
}
