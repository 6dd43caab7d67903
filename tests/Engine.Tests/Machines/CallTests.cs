using System.Numerics;
using Xunit;
using static NV.Engine.Flow;

namespace NV.Engine.Tests;

public sealed class CallTests : IDisposable
{
    readonly SteppedRun _run = new();
    readonly List<string> _errors = [];
    readonly Script _script = new();

    public CallTests()
    {
        Log.Written += line => _errors.Add(line.Message);
        Scenes.Create("Test").Add(new SceneObject("script") { _script });
    }

    public void Dispose() => _run.Dispose();

    internal enum Mood { Calm, Merry }
    internal enum OtherMood { Merry, Calm }

    internal abstract class Base : Component
    {
        public string Heard = "";
        public virtual void Overridden(int x) => Heard = "base";
        public int Inherited() => 7;
        public void Hidden() => Heard = "hidden base";
    }

    internal sealed class Script : Base
    {
        public bool IsDone;
        public int Count => 3;
        public override void Overridden(int x) => Heard = $"override {x}";
        public new void Hidden() => Heard = "hidden";
        public void Over(int x) => Heard = $"int {x}";
        public void Over(float x) => Heard = $"float {x}";
        public void Over(string x) => Heard = $"string {x}";
        public void Over(Mood x) => Heard = $"mood {x}";
        public void Over(SceneObject x) => Heard = $"object {x}";
        public void Over(Component x) => Heard = $"component {x.Object}";
        public void Over(object x) => Heard = $"any {x}";
        public void Over(int x, string y) => Heard = $"{x} {y}";
        public void Over(int[] x) => Heard = $"ints {x.Length}";
        public void Over(SceneObject[] x) => Heard = $"objects {x.Length}";
        public void Real(float x) => Heard = $"{x}";
        public void Moods(Mood x) => Heard = $"{x}";
        public void Scripts(Script[] x) => Heard = $"{x[0].Object}";
        public void Names(List<string> x) => Heard = string.Join("", x);
        public void Optional(int x, string y = "y", Mood mood = Mood.Merry) => Heard = $"{x}{y}{mood}";
        public void Nothing(string? x, int y) => Heard = $"{x ?? "null"} {y}";
        public string[] Words() => ["a", "b"];
        public List<int> Numbers() => [1, 2];
        public Vector2 Point() => new(1, 2);
        public Mood Feel() => Mood.Merry;
        public SceneObject? None() => null;
        public void Fail() => throw new InvalidOperationException("broken");
        public IEnumerator<Wait> FailLater()
        {
            yield return Wait.Frame;
            Fail();
        }
        public void SendAway(StateMachine machine) { machine.Send("away"); machine.Set("After", true); }
        public T Generic<T>(T x) => x;
        internal void Inner() => Heard = "inner";
        public IEnumerator<Wait> Slow()
        {
            yield return Wait.Seconds(0.1f);
            IsDone = true;
        }
        public Routine Begun() => Start(Slow());
        public IEnumerator<Wait> Quick() { yield break; }
    }

    /// <summary>Runs one call in a machine; answers the machine, which is in "End" once the call has finished.</summary>
    StateMachine Run(CallMethod call, StateMachine? machine = null)
    {
        machine ??= new("m");
        machine.States = [new("Call") { call, On("away", "Away"), Then("End") }, new("End") { new Delay(99) },
            new("Away") { new Delay(99) }];
        Scenes.Active.Add(new SceneObject("o") { machine });
        _run.Frame();
        return machine;
    }

    [Fact]
    public void The_arguments_choose_what_is_called()
    {
        var here = _script.Object;
        foreach (var (method, arguments, expected) in new (string, Var?[], string)[]
        {
            ("Over", [1], "int 1"), ("Over", [1.5f], "float 1.5"), ("Over", ["1"], "string 1"), ("Over", [Mood.Merry], "mood Merry"),
            ("Over", [here], "object script"), ("Over", [new Var<Script>(_script)], "component script"),
            ("Over", [new Var<Vector2>(default)], "any <0, 0>"),
            ("Over", [new Var<object>(2)], "int 2"), ("Over", [1, "a"], "1 a"),
            ("Over", [new Var<int[]>([1, 2])], "ints 2"), ("Over", [new Var<SceneObject[]>([here])], "objects 1"),
            ("Overridden", [5], "override 5"), ("Hidden", [], "hidden"), ("Real", [2], "2"), ("Real", [new Var<double>(2)], "2"),
            ("Moods", ["merry"], "Merry"), ("Moods", [OtherMood.Calm], "Calm"), ("Moods", [1], "Merry"),
            ("Scripts", [new Var<SceneObject[]>([here])], "script"), ("Names", [new Var<string[]>(["a", "b"])], "ab"),
            ("Optional", [1], "1yMerry"), ("Optional", [1, "z"], "1zMerry"), ("Nothing", [null, null], "null 0"),
            ("Nothing", [new Var<string>(null!), 1], "null 1"),
        })
        {
            var call = new CallMethod(_script, method, arguments);
            Assert.Null(call.ErrorCheck());
            Assert.Equal("End", Run(call).ActiveStateName);
            Assert.Equal(expected, _script.Heard);
        }
        Assert.Empty(_errors);
    }

    [Fact]
    public void Results_land_in_variables_that_fit()
    {
        var machine = new StateMachine("m");
        foreach (var (method, result, expected) in new (string, Var, object?)[]
        {
            ("Inherited", machine.Int("i"), 7), ("Inherited", machine.Float("f"), 7f), ("Count", machine.Int("c"), 3),
            ("IsOn", machine.Bool("b"), true),
            ("Words", machine.Declare<string[]>("w", []), new[] { "a", "b" }), ("Numbers", machine.Declare<int[]>("n", []), new[] { 1, 2 }),
            ("Point", machine.Declare<Vector3>("v"), new Vector3(1, 2, 0)),
            ("Feel", machine.Declare<OtherMood>("o", OtherMood.Calm), OtherMood.Merry),
            ("Feel", machine.Text("t"), "Merry"), ("Object", machine.Thing("g"), _script.Object),
            ("None", machine.Thing("h", _script.Object), null),
        })
        {
            var call = new CallMethod(_script, method) { Result = result };
            Assert.Null(call.ErrorCheck());
            Run(call);
            Assert.Equal(expected, result.Boxed);
        }
        Assert.Empty(_errors);
    }

    [Fact]
    public void What_no_scene_may_call_is_refused_and_goes_on()
    {
        foreach (var (method, arguments) in new (string, Var?[])[]
        {
            ("Destroy", []), ("GetType", []), ("ToString", []), ("Start", [null]), ("Inner", []), ("Generic", [1]), ("Nowhere", []),
            ("set_IsOn", [false]), ("get_Count", []), ("Over", [1, 2, 3]), ("Real", ["x"]),
        })
        {
            _errors.Clear();
            var call = new CallMethod(_script, method, arguments);
            Assert.Contains($"'{method}'", call.ErrorCheck());
            Assert.Equal("End", Run(call).ActiveStateName);
            Assert.Contains($"'{method}'", Assert.Single(_errors));
        }
        Assert.NotNull(new CallMethod(_script, "Inherited") { Result = new Var<SceneObject>() }.ErrorCheck());
        Assert.NotNull(new CallMethod(_script, "Fail") { Result = new Var<int>() }.ErrorCheck());
    }

    [Fact]
    public void Failures_end_the_call_and_the_machine_goes_on()
    {
        Assert.Equal("End", Run(new(_script, "Fail")).ActiveStateName);
        Assert.EndsWith("broken", Assert.Single(_errors));
        var gone = new Script();
        Scenes.Active.Add(new SceneObject("gone") { gone }).Destroy();
        Assert.Equal("End", Run(new(gone, "Hidden")).ActiveStateName);
        Assert.Equal("", gone.Heard);
    }

    [Theory]
    [InlineData("Fail")]
    [InlineData("FailLater")]
    public void A_state_may_say_where_failures_lead(string method)
    {
        var machine = new StateMachine("m")
        {
            States = [new("Call") { new CallMethod(_script, method), new Delay(99), Then("End"), On(Transition.Failed, "Away") },
                new("End") { new Delay(99) }, new("Away") { new Delay(99) }],
        };
        Scenes.Active.Add(new SceneObject("o") { machine });
        _run.Play(0.1);
        Assert.Equal("Away", machine.ActiveStateName);
        Assert.EndsWith("broken", Assert.Single(_errors));
    }

    [Theory]
    [InlineData("Slow")]
    [InlineData("Begun")]
    public void A_routine_is_awaited(string method)
    {
        var machine = Run(new(_script, method));
        Assert.Equal(("Call", false), (machine.ActiveStateName, _script.IsDone));
        _run.Play(0.2);
        Assert.Equal(("End", true), (machine.ActiveStateName, _script.IsDone));
        Assert.Equal("End", Run(new(_script, "Quick")).ActiveStateName);
    }

    [Fact]
    public void A_script_may_send_its_caller_on()
    {
        var machine = new StateMachine("m");
        machine.Bool("After");
        Run(Call(_script, s => s.SendAway(machine)), machine);
        Assert.Equal(("Away", true), (machine.ActiveStateName, machine.Get<bool>("After")));
    }

    [Fact]
    public void A_recipe_writes_calls_that_are_read_and_not_run()
    {
        var machine = new StateMachine("m");
        var (count, words) = (machine.Int("Count", 4), machine.Declare<string[]>("Words", []));
        var offset = 2;
        Assert.Equal("", _script.Heard);
        Run(Call(_script, s => s.Over(count, "x" + offset)), machine);
        Assert.Equal("4 x2", _script.Heard);
        Run(Call(_script, s => s.Real(count)));
        Assert.Equal("4", _script.Heard);
        Run(Call(_script, s => s.Words(), words));
        Assert.Equal(2, words.Value.Length);
        Run(Call(_script, s => s.Count, count));
        Assert.Equal(3, count.Value);
        Assert.Throws<ArgumentException>(() => Call(_script, s => s.Over(count + 1)));
        Assert.Throws<ArgumentException>(() => Call(_script, s => s.Words().Length));
    }

    [Fact]
    public void A_call_repeated_costs_no_memory()
    {
        var machine = new StateMachine("m");
        var (count, script) = (machine.Int("Count", 5), new Sink());
        machine.States = [new("A") { Call(script, s => s.Take(count, "x")), On("again", "A") }];
        Scenes.Active.Add(new SceneObject("o") { machine, script });
        _run.Frame();
        for (var i = 0; i < 100; i++) machine.Send("again");
        _run.Frame();
        Assert.Equal(0, Allocated.By(() => { for (var i = 0; i < 100; i++) machine.Send("again"); }));
        Assert.True(script.Calls > 200);
    }

    sealed class Sink : Component
    {
        public int Calls;
        public void Take(int number, string text) => Calls += number + text.Length - 5;
    }
}
