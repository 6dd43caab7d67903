/*
 * Checks how SceneObject converts between local and world places, angles and scales when it
 * changes parents, and that angles survive being set and read back. The first test takes one child
 * through several parents, each step starting from what the last one left, so its steps can't be
 * reordered. Near compares by distance, since turning leaves rounding errors.
 */
using System.Numerics;
using Xunit;

namespace NV.Engine.Tests;

public class PlaceTests
{
    static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 1e-3f,
        $"{actual} instead of {expected}");

    [Fact]
    public void An_object_keeps_its_place_under_a_new_parent()
    {
        using var run = new SteppedRun();
        var scene = Scenes.Create("Test");
        var parent = scene.Add(new SceneObject("parent") { LocalPosition = new(3, -1, 2), LocalAngles = new(0, 0, 90),
            LocalScale = new(2, 2, 2) });
        var child = scene.Add(new SceneObject("child") { LocalPosition = new(5, 1, 0), LocalAngles = new(0, 0, 30),
            LocalScale = new(1, 3, 1) });

        child.MoveTo(parent);
        Near(new(5, 1, 0), child.Position);
        Near(new(1, 3, 1), child.Scale);
        // The offset (2, 2, -2) turned back by 90 degrees is (2, -2, -2), and halved by the
        // parent's scale it is (1, -1, -1).
        Near(new(1, -1, -1), child.LocalPosition); // up is to the left of the turned parent
        Assert.Equal(300, child.LocalAngle, 0.01f);
        parent.LocalPosition = default;
        Near(new(2, 2, -2), child.Position);
        Near(new(7, 8, 9), parent.ToWorld(parent.ToLocal(new(7, 8, 9))));

        child.MoveTo(null, keepPlace: false);
        Near(new(1, -1, -1), child.Position);
        parent.LocalScale = new(0, 1, 1); // squeezed flat it still takes children
        child.MoveTo(parent);
        Assert.True(float.IsFinite(child.LocalPosition.LengthSquared()));
        // This would close a loop, as child is already under parent.
        Assert.Throws<InvalidOperationException>(() => parent.MoveTo(child));
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(10, 20, 30)]
    [InlineData(350, 181, 271)]
    [InlineData(90, 40, 0)]
    [InlineData(270, 40, 0)]
    [InlineData(0, 0, 180)]
    public void Angles_come_back_as_they_were_set(float x, float y, float z)
    {
        var target = new SceneObject { LocalAngles = new(x, y, z) };
        var back = target.LocalAngles;
        // A difference of 360 counts as none, so 350 may come back as -10.
        Near(default, new(Difference(x, back.X), Difference(y, back.Y), Difference(z, back.Z)));

        static float Difference(float a, float b) => MathF.Abs(a - b) < 0.1f || MathF.Abs(MathF.Abs(a - b) - 360) < 0.1f ? 0 : a - b;
    }
}
