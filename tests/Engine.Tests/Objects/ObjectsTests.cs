/*
 * Checks the life of objects, components and scenes: which hooks run, in what order, and what
 * happens when they change the tree while it is being worked through. Probes write each hook they
 * receive into a common record; Hear runs an action and some frames and returns the words written
 * meanwhile as one text to compare. Tree builds the objects, mostly added to _scene. The other
 * tests cover looking things up, fixed steps, scenes loaded side by side and the release of an
 * unloaded scene.
 */
using Xunit;

namespace NV.Engine.Tests;

public sealed class ObjectsTests : IDisposable
{
    readonly SteppedRun _run = new();
    readonly Scene _scene = Scenes.Create("Test");
    readonly List<string> _errors = [];

    public ObjectsTests() => Log.Written += line => _errors.Add(line.Message);

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Adds components and child objects in the order given, which matters because the hooks follow
    /// this order. Anything that is neither fails at the cast.
    /// </summary>
    static SceneObject Tree(string name, params ReadOnlySpan<object> content)
    {
        var tree = new SceneObject(name);
        foreach (var item in content)
            if (item is Component component) tree.Add(component);
            else tree.Add((SceneObject)item);
        return tree;
    }

    string Hear(Action act, int frames = 1)
    {
        // Reading the record empties it, so this throws away what was written before the action.
        _ = Probe.Heard;
        act();
        for (var i = 0; i < frames; i++) _run.Frame();
        return Probe.Heard;
    }

    [Fact]
    public void A_tree_lives_through_its_hooks_in_order()
    {
        // A BusyProbe also reports its updates, late updates and fixed steps, which the plain
        // Probe leaves out.
        var tree = Tree("a", new BusyProbe("a"), Tree("b", new BusyProbe("b")));
        Assert.Equal("", Hear(() => { }));

        // Every hook goes through the whole tree, parent first, before the next one begins, so at
        // "started" all others have been created and are on. No fixed step falls into the first
        // frame; the second has one.
        Assert.Equal("a created, b created, a on, b on, a started, b started, a update, b update, a late, b late",
            Hear(() => _scene.Add(tree)));
        Assert.Equal("a fixed, b fixed, a update, b update, a late, b late", Hear(() => { }));
        Assert.Equal("a off, b off, a destroyed, b destroyed", Hear(() =>
        {
            // The object equals null straight away, though it is still a reference; "off" and
            // "destroyed" are told once each.
            tree.Destroy();
            tree.IsActive = false; // tells nobody any more
            Assert.True(tree == null && tree.Live is null);
            Assert.Null(Scenes.Find<Probe>(withInactive: true));
        }));
        Assert.Equal("", Hear(() => { }));
    }

    /// <summary>What one hook does to the tree around it, and what everybody then hears.</summary>
    public static TheoryData<string, string, Action<Probe>, string> Meddling => new()
    {
        { "its own object off and on", "created", static p => { p.Object.IsActive = false; p.Object.IsActive = true; },
            "a created, b created, c created, a on, b on, c on, a started, b started, c started" },
        { "its own object off", "created", static p => p.Object.IsActive = false, "a created" },
        { "its own object off later", "on", static p => p.Object.IsActive = false, "a created, b created, c created, a on, a off" },
        { "itself off", "created", static p => p.IsOn = false, "a created, b created, c created, b on, c on, b started, c started" },
        { "itself off and on", "created", static p => { p.IsOn = false; p.IsOn = true; },
            "a created, b created, c created, a on, b on, c on, a started, b started, c started" },
        { "a new child", "created", static p => p.Object.Add(new SceneObject("n") { new Probe("n") }),
            "a created, n created, n on, b created, c created, a on, b on, c on, a started, b started, c started, n started" },
        { "a child gone", "created", static p => p.Object.Child("c")!.Destroy(),
            "a created, b created, a on, b on, a started, b started" },
        { "a child gone after it was created", "on", static p => p.Object.Child("c")!.Destroy(),
            "a created, b created, c created, a on, b on, a started, b started, c destroyed" },
        { "a sibling component gone", "started", static p => p.Object.Components[1].Destroy(),
            "a created, b created, c created, a on, b on, c on, a started, c started, b off, b destroyed" },
        { "its own object gone at once", "on", static p => p.Object.DestroyNow(),
            "a created, b created, c created, a on, a off, a destroyed, b destroyed, c destroyed" },
        { "a child moved out", "created", static p => p.Object.Child("c")!.MoveTo(null),
            "a created, b created, c created, a on, b on, c on, a started, b started, c started" },
        { "an exception", "on", static p => throw new InvalidOperationException("oh"),
            "a created, b created, c created, a on, b on, c on, a started, b started, c started" },
    };

    [Theory, MemberData(nameof(Meddling))]
    public void Hooks_hold_while_one_of_them_changes_the_tree(string what, string hook, Action<Probe> act, string expected)
    {
        // This is just a label that names the case in the test results; the other three values
        // decide what happens.
        Assert.NotEmpty(what);
        Assert.Equal(expected,
            Hear(() => _scene.Add(Tree("a", new Probe("a").When(hook, act), new Probe("b"), Tree("c", new Probe("c"))))));
    }

    [Fact]
    public void Three_switches_are_three_things()
    {
        // One is held back by its own switch, the other by its object's. A switched-off component
        // is still created, whereas one in an inactive object is not created until the object
        // becomes active.
        Probe own = new BusyProbe("own") { IsOn = false }, below = new("below");
        var child = Tree("child", below);
        var tree = Tree("tree", own, child);
        child.IsActive = false;
        Assert.Equal("own created", Hear(() => _scene.Add(tree)));
        Assert.Equal("own on, own started, own update, own late", Hear(() => own.IsOn = true));
        // The child is switched on under a parent that has just gone off, so nothing below it
        // wakes yet.
        Assert.Equal("own off", Hear(() => { tree.IsActive = false; child.IsActive = true; }));
        // Only now does "below" come to life, with its late creation before any "on". The other
        // probe goes on again but is not started a second time.
        Assert.Equal("below created, own on, below on, own fixed, below started, own update, own late", Hear(() => tree.IsActive = true));
        Assert.Equal("own off", Hear(() => own.IsOn = false));
        // Working needs all the switches together: here the object is active in the scene, but the
        // component itself is off.
        Assert.Equal((true, true, false, false), (tree.IsActive, tree.IsActiveInScene, own.IsOn, own.IsWorking));
    }

    [Fact]
    public void Last_hooks_see_their_object_and_can_neither_revive_nor_lose_it()
    {
        // This child is taken out by its parent's "off" hook, in the middle of the destruction,
        // and has to survive it as a root of the scene.
        var moved = Tree("moved", new Probe("moved"));
        var parent = _scene.Add(Tree("parent", new Probe("parent")
            .When("off", _ => moved.MoveTo(null))
            .When("destroyed", p =>
            {
                // None of this may bring the object back: no further hook is heard, the routine
                // never says its word, and the child that stayed is still below it.
                p.Object.IsActive = false;
                p.Object.IsActive = true;
                p.Object.MoveTo(null);
                p.Start(Forever());
                Probe.Say("below: " + p.Object.Children.Count);
            }), moved, Tree("child")));
        Assert.Equal("parent off, parent destroyed, below: 1", Hear(parent.Destroy, 3));
        Assert.Same(moved, Assert.Single(_scene.Roots));
        Assert.True(moved.Get<Probe>()!.IsWorking);

        static IEnumerator<Wait> Forever()
        {
            Probe.Say("a routine");
            yield return Wait.Seconds(100);
        }
    }

    [Fact]
    public void Nothing_lives_where_all_is_gone()
    {
        var other = Scenes.Create("Other");
        var parent = other.Add(Tree("parent"));
        Assert.Equal("", Hear(() =>
        {
            // Whatever is added to a destroyed object or an unloaded scene counts as gone itself,
            // and none of its hooks run, not even "created".
            parent.Destroy();
            Assert.True(parent.Add(Tree("late", new Probe("late"))) == null);
            Assert.True(parent.Add(new Probe("later")) == null);
            Assert.True(Scenes.Unload(other));
            Assert.True(other.Add(Tree("last", new Probe("last"))) == null);
        }));
    }

    [Fact]
    public void Scenes_come_and_go_side_by_side()
    {
        SceneObject Root(string name, Action<Probe>? created = null) => Tree(name, new Probe(name).When("created", created ?? (_ => { })));
        // The only loaded scene cannot be unloaded. The same call succeeds further down, when a
        // second one stands beside it.
        Assert.False(Scenes.Unload(_scene));
        Assert.Same(_scene, Scenes.Active);

        SceneObject? spawned = null, lasting = null;
        var made = new List<SceneObject>();
        // Waits a frame before copying, so that the copy is made while a routine runs and not
        // within a hook.
        IEnumerator<Wait> Make()
        {
            yield return Wait.Frame;
            made.Add(Tree("by a routine").Copy(null));
        }
        Scene? second = null;
        Assert.Equal("x created, y created, x on, y on, y started, x started", Hear(() => second = Scenes.Place("Test", [Root("x", p =>
        {
            Assert.Contains(p.Object.Scene, Scenes.Loaded);
            // Copies without a parent land in the scene of the component whose hook or routine
            // makes them, although another scene is the active one.
            spawned = Tree("s").Copy(null); // lives with its maker, not with the scene that is about to go
            p.When("started", _ => made.Add(Tree("by a hook").Copy(null)));
            p.Start(Make());
        }), Root("y", p => (lasting = p.Object).KeepAlive())], beside: true)));
        Assert.Same(_scene, Scenes.Active);
        Assert.Same(second, spawned!.Scene);
        Assert.Equal([second, second], made.Select(target => target.Scene));
        // Unloading the active scene makes the remaining one active; unloading it a second time
        // reports that there was nothing to do.
        Assert.True(Scenes.Unload(_scene));
        Assert.False(Scenes.Unload(_scene));
        Assert.Same(second, Scenes.Active);

        Scene? heard = null;
        Scenes.WasLoaded += scene => heard = scene;
        // Not placed beside the others, this scene replaces them in the next frame. The root kept
        // alive outlasts its scene, while the spawned object goes with it.
        var third = Scenes.Place("Third", [Root("z")], beside: false);
        _run.Frame();
        Assert.Equal([third], Scenes.Loaded);
        Assert.Equal((third, third), (Scenes.Active, heard));
        Assert.False(lasting == null);
        Assert.True(spawned == null);
    }

    [Fact]
    public void Looking_up_skips_what_is_gone_and_finds_its_successor()
    {
        var target = _scene.Add(Tree("a", new Probe("old"), Tree("b"), Tree("b", new Probe("below"))));
        // Neither the component nor, further down, the child destroyed first may hide the one with
        // the same type or name that comes after it.
        target.Get<Probe>()!.Destroy();
        Assert.Null(target.Get<Probe>());
        var next = target.Add(new Probe("new"));
        Assert.Same(next, target.Get<Probe>());
        target.Children[0].Destroy();
        Assert.Equal("below", target.Child("b")!.Get<Probe>()!._name);
        Assert.Equal(["new", "below"], target.GetAllBelow<Probe>().Select(probe => probe._name));
        // Takes effect at once, so the search finds nothing although no frame has passed.
        target.DestroyNow();
        Assert.Empty(Scenes.FindAll<Probe>());
    }

    [Fact]
    public void Time_runs_in_fixed_steps_at_every_speed()
    {
        _scene.Add(Tree("a", new BusyProbe("a")));
        // Gets creation and start over with, so that only the recurring hooks are counted below.
        _run.Frame();
        // At normal speed 60 frames hold 50 fixed steps. At speed 100, 6 frames would need 500 but
        // get 60, so about ten steps are the most for one frame; updates come once per frame even
        // when time stands still.
        foreach (var (scale, frames, steps) in new[] { (1f, 60, 50), (0f, 60, 0), (100f, 6, 60) })
        {
            Clock.Scale = scale;
            var heard = Hear(() => { }, frames).Split(", ");
            Assert.InRange(heard.Count(line => line == "a fixed"), steps - 1, steps + 1);
            Assert.Equal(frames, heard.Count(line => line == "a update"));
        }
    }

    /// <summary>Neither what has touched or moved in it, nor lists that are seldom asked for, hold a scene that has gone.</summary>
    [Fact]
    public void A_scene_that_has_gone_stays_in_no_memory()
    {
        var gone = PlayAndUnload();
        // Frames have to run between unloading and collecting, so that the engine can let go of
        // what it kept for the last one.
        _run.Play(0.1);
        GC.Collect();
        Assert.False(gone.IsAlive);

        // Kept from being inlined so that its locals are gone when it returns; otherwise the
        // caller's own stack could hold the object and the check would fail for no fault of the
        // engine.
        [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
        WeakReference PlayAndUnload()
        {
            var scene = Scenes.Create("Goes");
            // Both boxes lie at the same place and one of them has a body, so that there is
            // contact and movement to remember.
            var thing = scene.Add(new("Thing") { new BoxCollider(1, 1), new Body(), new Weight(), new Sprite() });
            scene.Add(new("Other") { new BoxCollider(1, 1) });
            _run.Play(0.1);
            // Asking for this list makes it exist and hold the sprite before the scene goes, and
            // it is not asked for again afterwards.
            Assert.Single(TreeOrder.Of<Sprite>());
            Scenes.Unload(scene);
            return new(thing);
        }
    }
}
