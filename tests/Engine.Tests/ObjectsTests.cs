/*
 * Checks the order of component hooks over the life of a small tree, and that copying a tree
 * redirects references between its parts. Recorder writes its hooks into a list kept per run, so a
 * run is entered before the list is used. The copy test plays no frame and only follows the _other
 * reference.
 */
using NV.Engine;
using Xunit;

namespace NV.Engine.Tests;

public class ObjectsTests
{
    sealed class Recorder : Component
    {
        internal string _name = "";
        internal Recorder? _other;
        public static readonly PerRun<List<string>> Heard = new(() => []);
        protected override void Created() => Heard.Value.Add(_name + " created");
        protected override void SwitchedOn() => Heard.Value.Add(_name + " on");
        protected override void Started() => Heard.Value.Add(_name + " started");
        protected override void Update() => Heard.Value.Add(_name + " update");
        /// <summary>
        /// A destroyed component equals null, so the plain "off" expected below means that it still
        /// counts as there during this hook.
        /// </summary>
        protected override void SwitchedOff() => Heard.Value.Add(_name + (this == null ? " off as none" : " off"));
        protected override void Destroyed() => Heard.Value.Add(_name + " destroyed");
    }

    [Fact]
    public void A_tree_lives_through_its_hooks_in_order()
    {
        using var run = new Run();
        using var entered = run.Enter();
        var scene = Scenes.Create("Test");
        var tree = new SceneObject("a") { new Recorder { _name = "a" }, new SceneObject("b") { new Recorder { _name = "b" } } };
        Assert.Empty(Recorder.Heard.Value);

        scene.Add(tree);
        run.Frame(0.02);
        tree.Destroy();
        // The variable still holds a reference; it is the overloaded == that says null, which
        // Assert.Null would not ask.
        Assert.True(tree == null);
        Assert.Null(Scenes.Find<Recorder>());
        run.Frame(0.02);

        // Each stage passes through the whole tree, parent first, before the next begins, and the
        // second frame adds no update.
        Assert.Equal(["a created", "b created", "a on", "b on", "a started", "b started", "a update", "b update",
            "a off", "b off", "a destroyed", "b destroyed"], Recorder.Heard.Value);
    }

    [Fact]
    public void A_copy_points_into_itself()
    {
        using var run = new Run();
        using var entered = run.Enter();
        var inner = new Recorder { _name = "inner" };
        var tree = new SceneObject("a") { new Recorder { _name = "outer", _other = inner }, new SceneObject("b") { inner } };

        var copy = tree.Copy();

        var copied = copy.Child("b")!.Get<Recorder>();
        Assert.NotSame(inner, copied);
        Assert.Same(copied, copy.Get<Recorder>()!._other);
    }
}
