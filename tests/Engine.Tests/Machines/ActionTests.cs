using Xunit;
using static NV.Engine.Flow;

namespace NV.Engine.Tests;

public sealed class ActionTests : IDisposable
{
    readonly SteppedRun _run = new();
    readonly StateMachine _machine = new("m");
    readonly List<string> _errors = [];
    readonly SceneObject _thing = new("thing"), _place = new("place");

    public ActionTests()
    {
        Log.Written += line => _errors.Add(line.Message);
        Scenes.Create("Test").Add(_thing);
        Scenes.Active.Add(_place);
    }

    public void Dispose() => _run.Dispose();

    string Play(params MachineAction[] actions)
    {
        Assert.All(actions, action => Assert.Null(action.ErrorCheck()));
        _machine.States = [new("A") { actions, On("yes", "Yes"), On("no", "No"), Then("End") }, new("Yes"), new("No"), new("End")];
        _machine.Filled();
        if (_machine.Object is null) Scenes.Active.Add(new SceneObject("o") { _machine });
        else _machine.Force("A");
        _run.Frame();
        return _machine.ActiveStateName;
    }

    [Fact]
    public void Comparisons_lead_where_they_say()
    {
        var (whole, real, text, none) = (_machine.Int("i", 2), _machine.Float("f", 2), _machine.Text("t", "b"), _machine.Thing("o"));
        foreach (var (condition, expected) in new (If, string)[]
        {
            (new(whole, "<=", 2, "yes", "no"), "Yes"), (new(whole, "<", real, "yes", "no"), "No"), (new(whole, ">", 1.5f, "yes"), "Yes"),
            (new(whole, "==", real, "yes", "no"), "Yes"), (new(whole, "!=", 2, "yes"), "End"), (new(whole, ">=", 3, null, "no"), "No"),
            (new(text, "==", "b", "yes", "no"), "Yes"), (new(text, "!=", "b", "yes", "no"), "No"),
            (new(none, "==", default(SceneObject), "yes", "no"), "Yes"), (new(none, "==", _thing, "yes", "no"), "No"),
            (new(_machine.Declare("e", DayOfWeek.Friday), "==", "friday", "yes", "no"), "Yes"), (new(true, "yes"), "Yes"),
            (new(false, "yes", "no"), "No"),
        }) Assert.Equal(expected, Play(condition));
        Assert.Empty(_errors);
    }

    [Fact]
    public void Values_are_worked_out()
    {
        var (whole, real, text, thing) = (_machine.Int("i", 2), _machine.Float("f", 2), _machine.Text("t"), _machine.Thing("o", _thing));
        var (items, item, count) = (_machine.Declare<string[]>("a", ["x", "y"]), _machine.Text("item"), _machine.Int("n"));
        var old = items.Value;
        Play(new Add(whole, 3), new Add(real, -0.5f), new Set(count, real), new Set(thing, null),
            new Format(text, "{0} of {1:0.0}", whole, real),
            new Put(items, null, "z"), new Put(items, 0, "w"), new Pick(items, 2, item), new Length(items, count));
        Assert.Equal((5, 1.5f, null, "5 of 1.5"), (whole.Value, real.Value, thing.Value, text.Value));
        Assert.Equal(("w y z", "z", 3), (string.Join(' ', items.Value), item.Value, count.Value));
        Assert.Equal(["x", "y"], old);
        Play(new Pick(items, 1, item) { First = 1 });
        Assert.Equal("w", item.Value);
        Play(new Pick(items, null, item), new Length("four", count));
        Assert.Contains(item.Value, items.Value);
        Assert.Equal(4, count.Value);
        Assert.Empty(_errors);
        Assert.Equal("End", Play(new Pick(items, 3, item)));
        Assert.Contains("no item 3", Assert.Single(_errors));
    }

    [Fact]
    public void Waits_follow_game_time_and_variables()
    {
        var text = _machine.Text("t", "a");
        Assert.Equal("A", Play(new Delay(0.1f)));
        Clock.Scale = 0;
        _run.Play(0.2);
        Assert.Equal("A", _machine.ActiveStateName);
        Clock.Scale = 1;
        _run.Play(0.1);
        Assert.Equal("End", _machine.ActiveStateName);

        Play(new WaitForChange(text));
        text.Value = string.Concat("", "a");
        _run.Frame();
        Assert.Equal("A", _machine.ActiveStateName);
        text.Value = "b";
        _run.Frame();
        Assert.Equal("End", _machine.ActiveStateName);
    }

    [Fact]
    public void Objects_and_other_machines_obey()
    {
        var other = new StateMachine("other") { States = [new("A") { new Delay(99) }, new("B") { new Delay(99) }, new("C")],
            Always = [On("b", "B"), On("c", "C")] };
        _thing.Add(other);
        Play(new Send("b", other), new Hide(_place));
        Assert.Equal((false, "B"), (_place.IsActive, other.ActiveStateName));
        Play(new Show(_place), new Turn(other, false), new Broadcast("c"));
        Assert.Equal((true, false, ""), (_place.IsActive, other.IsOn, other.ActiveStateName));
        Play(new Turn(other, true), new Broadcast("c"));
        Assert.Equal("C", other.ActiveStateName);
        Assert.Equal("Yes", Play(new Send("yes")));
        Assert.Empty(_errors);
    }

    /// <summary>A machine from a bundle does what the one in the recipe does, and so does a copy of it.</summary>
    [Fact]
    public void Actions_come_back_from_scene_data()
    {
        var shared = Machines.Global("Shared", 1);
        var (count, text, items, item) = (_machine.Int("n", 1), _machine.Text("t"), _machine.Declare<string[]>("a", ["x"]),
            _machine.Text("item"));
        var (probe, lamp) = (new Probe("probe"), new SceneObject("lamp"));
        _machine.States =
        [
            new("A") { new Add(count, 2), new Put(items, null, "y"), new Pick(items, 1, item), new Length(items, count),
                new If(count, "==", 2, "yes"), On("yes", "B") },
            new("B") { new Add(shared, count), new Hide(lamp), new Turn(probe, false), Call(probe, p => p.IsOn),
                new Format(text, "{0} {1}", item, count), new Broadcast("none"), new Send("go", _machine), On("go", "C") },
            new("C") { new Set(count, 9), new Delay(0.01f), new WaitForChange(text, "no") },
        ];
        var writer = new SceneWriter();
        var data = writer.Write([new SceneObject("root") { _machine, probe, lamp }]);
        Assert.Empty(writer.Problems);
        var read = SceneReader.Read(data, "test", (_, _) => null)[0];
        foreach (var tree in new[] { read.Copy(), read })
        {
            Scenes.Active.Add(tree);
            _run.Play(0.1);
            var machine = tree.Get<StateMachine>()!;
            Assert.Equal(("C", 9, "y 2", "y"), (machine.ActiveStateName, machine.Get<int>("n"), machine.Get<string>("t"),
                machine.Get<string>("item")));
            Assert.Equal((false, false), (tree.Get<Probe>()!.IsOn, tree.Child("lamp")!.IsActive));
        }
        Assert.Equal(5, shared.Value);
        Assert.Empty(_errors);
    }

    [Fact]
    public void A_scene_that_is_wrong_is_told()
    {
        var (whole, text, items) = (_machine.Int("i"), _machine.Text("t"), _machine.Declare<int[]>("a", []));
        Assert.All(new MachineAction[]
        {
            new If(whole, "=", 1, "yes"), new If(whole, "==", _thing, "yes"), new If(text, "<", 1, "yes"), new Set(1, 2),
            new Set(whole, null), new Set(whole, _thing),
            new Add(text, 1), new Add(1, 1), new Format(text, "{1}", whole), new Pick(whole, 0, whole), new Put(items, 0, _thing),
            new Length(whole, whole),
            new WaitForChange(1), new Send(""), new Broadcast(""),
        }, action => Assert.NotNull(action.ErrorCheck()));
    }
}
