/*
 * Copies a tree whose component refers to things in many ways and checks where the references of
 * the copy lead. References to something inside the tree must lead to its counterpart in the copy,
 * whether they sit in a field, list, array, dictionary, struct or machine action, while references
 * to things outside stay the same. The test fills a Holder and a StateMachine, copies the tree,
 * compares the parts one by one and finally runs the copy in a scene.
 */
using System.Numerics;
using Xunit;

namespace NV.Engine.Tests;

public sealed class CopyTests : IDisposable
{
    readonly SteppedRun _run = new();

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// A struct is a value inside its holder, so the reference within it has to be redirected in
    /// place while the number is carried over.
    /// </summary>
    struct Slot { internal SceneObject? _target; internal int _number; }

    sealed class Holder : Component
    {
        internal Holder? _self;
        internal SceneObject? _child, _outside;
        internal List<SceneObject?> _list = [];
        internal Component[] _array = [];
        internal Dictionary<string, SceneObject> _map = [];
        internal Slot _slot;
        internal System.Text.RegularExpressions.Regex _shared = new("a");
        internal StateMachine? _machine;
        internal Action? _callback;
        /// <summary>
        /// Starts at 0 again in a copy, unlike the internal fields above that hold references.
        /// </summary>
        int _runtime;
        public int Runtime { get => _runtime; set => _runtime = value; }
    }

    /// <summary>
    /// Holds references one level deeper, inside a machine's state: one to a component, and one
    /// through a variable of the machine.
    /// </summary>
    sealed class Keep : MachineAction
    {
        internal Holder? _holder;
        public Var<SceneObject?> Where = default(SceneObject);
    }

    [Fact]
    public void A_copy_points_into_itself_and_shares_the_rest()
    {
        var (outside, child, holder, gone) = (new SceneObject("outside"), new SceneObject("child"), new Holder(), new SceneObject("gone"));
        // Destroyed before copying, so its place in the copied list has to become null, with the
        // length and order of the list kept.
        gone.Destroy();
        var machine = new StateMachine("m");
        var place = machine.Thing("Place", child);
        var all = Machines.Global("All", 1);
        // The first action reads a variable that belongs to this machine, the second writes one
        // that is global. The copy must get its own of the former and share the latter.
        machine.States = [new("s") { new Keep { _holder = holder, Where = place }, new Set(all, 2) }];
        (holder._self, holder._child, holder._outside, holder._list, holder._array) = (holder, child, outside, [child, null, outside, gone],
            [machine, holder]);
        (holder._map["c"], holder._slot, holder._machine, holder._callback, holder.Runtime) =
            (child, new() { _target = child, _number = 3 }, machine, () => { }, 5);
        var tree = new SceneObject("tree") { holder, machine, child };
        // Switched off only in the original tree, to show that the copy takes over this state too.
        child.IsActive = false;
        tree.LocalPosition = new(1, 2, 3);

        var copy = tree.Copy();

        var made = copy.Get<Holder>()!;
        // The holder and the machine are components, so the child is the only entry among the
        // children.
        var copied = copy.Children[0];
        Assert.Equal(("tree", new Vector3(1, 2, 3), "child", false), (copy.Name, copy.LocalPosition, copied.Name, copied.IsActive));
        Assert.NotSame(child, copied);
        Assert.Same(made, made._self);
        Assert.Same(copied, made._child);
        Assert.Same(outside, made._outside);
        Assert.Equal([copied, null, outside, null], made._list);
        Assert.Equal([copy.Get<StateMachine>()!, made], made._array);
        Assert.Same(copied, made._map["c"]);
        Assert.Equal((copied, 3), (made._slot._target, made._slot._number));
        Assert.Same(holder._shared, made._shared);
        // A callback and the runtime value do not travel along: both are back at their defaults.
        Assert.Equal((null, 0), (made._callback, made.Runtime));

        var action = (Keep)made._machine!.States[0].Actions[0];
        Assert.Same(made._machine, action.Machine);
        Assert.Same(made, action._holder);
        Assert.Same(made._machine.Find("Place"), action.Where);
        Assert.Same(copied, action.Where.Value);
        // Changing the variable of the copied machine must leave the original's at the child,
        // which proves that they are two variables and not one.
        made._machine.Set("Place", outside);
        Assert.Same(child, place.Value);

        Scenes.Create("Test").Add(copy); // a shared variable is still the same for all
        _run.Frame();
        Assert.Equal(2, all.Value);
    }
}
