using Xunit;
using static NV.Engine.Flow;

namespace NV.Engine.Tests;

public sealed class MachineTests : IDisposable
{
    readonly SteppedRun _run = new();
    readonly List<string> _heard = [], _errors = [];
    readonly Scene _scene = Scenes.Create("Test");

    public MachineTests() => Log.Written += line => _errors.Add(line.Message);

    public void Dispose() => _run.Dispose();

    /// <summary>Does what a test asks for when it is entered, updated and left; finishes at once if nothing else is asked.</summary>
    sealed class Do : MachineAction
    {
        public string Name = "";
        public List<string> Heard = [];
        public Action<Do>? OnEnter, OnUpdate, OnExit;
        public event EventHandler? Tapped;

        public void SendIt(string name) => Send(name);
        public void FinishIt() => Finish();
        public Routine StartIt(IEnumerator<Wait> steps) => Start(steps);
        public void Tap() => Callbacks.Raise(Tapped, this, EventArgs.Empty);
        public void Listen(string sends) { Sends = sends; Tapped += Hear; }
        public string? Sends;

        void Hear(object? sender, EventArgs e)
        {
            Send(Sends);
            Finish();
        }

        protected override void Enter()
        {
            Heard.Add("+" + Name);
            if (OnEnter == null && OnUpdate == null) Finish();
            OnEnter?.Invoke(this);
        }

        protected override void Update() => OnUpdate?.Invoke(this);

        protected override void Exit()
        {
            Heard.Add("-" + Name);
            OnExit?.Invoke(this);
        }
    }

    Do Act(string name, Action<Do>? enter = null, Action<Do>? update = null, Action<Do>? exit = null) =>
        new() { Name = name, Heard = _heard, OnEnter = enter, OnUpdate = update, OnExit = exit };

    StateMachine Play(params State[] states) => Play(out _, states);

    StateMachine Play(out SceneObject target, params State[] states)
    {
        var machine = new StateMachine("m") { States = states };
        target = _scene.Add(new SceneObject("o") { machine });
        _run.Frame();
        return machine;
    }

    string Heard
    {
        get
        {
            var heard = string.Join(' ', _heard);
            _heard.Clear();
            return heard;
        }
    }

    static void Stay(Do _) { }

    [Fact]
    public void States_that_finish_on_entry_chain_in_one_frame()
    {
        var machine = Play(new("A") { Act("a1"), Act("a2"), Then("B") }, new("B") { Then("C") },
            new("C") { Act("c", Stay), Act("d"), Then("A") });
        Assert.Equal(("C", "+a1 +a2 -a1 -a2 +c +d"), (machine.ActiveStateName, Heard));
        machine.Object.DestroyNow();
        Assert.Equal("-c -d", Heard);
    }

    [Fact]
    public void What_must_not_be_lost_waits_for_a_state_that_expects_it()
    {
        var machine = Play(new("Asks") { Act("a", Stay), On("on", "Passes") }, new("Passes") { On("answer", "Wrong"), Then("Waits") },
            new("Waits") { Act("w", Stay), On("answer", "Hears") }, new("Hears") { Act("h", Stay), On("on", "Waits") }, new("Wrong"));
        machine.Send("answer");
        machine.SendKept("answer");
        Assert.Equal("Asks", machine.ActiveStateName);
        machine.Send("on");
        Assert.Equal("Hears", machine.ActiveStateName);
        machine.Send("on");
        Assert.Equal("Waits", machine.ActiveStateName); // it was heard once
        machine.SendKept("answer");
        Assert.Equal("Hears", machine.ActiveStateName);
    }

    /// <summary>What a call into an action may still do once its state has been left.</summary>
    [Fact]
    public void A_visit_that_is_over_neither_finishes_nor_sends()
    {
        var machine = Play(
            new("A") { Act("a", a => { a.SendIt("go"); a.SendIt("wrong"); a.FinishIt(); }), Act("never"), On("go", "B"),
                On("wrong", "Wrong") },
            new("B") { Act("b", Stay, exit: b => { b.SendIt("wrong"); b.FinishIt(); }), On("wrong", "Wrong"), On("on", "C"),
                Then("Wrong") },
            new("C") { Act("c", c => c.FinishIt(), exit: c => c.Machine!.Send("wrong")),
                Act("u", Stay, u => { u.SendIt("next"); u.SendIt("wrong"); }), On("next", "D"), On("wrong", "Wrong") },
            new("D") { Act("d", Stay), On("wrong", "E") },
            new("E") { Act("e", Stay) }, new("Wrong"));
        Assert.Equal(("B", "+a -a +b"), (machine.ActiveStateName, Heard));
        machine.Send("on");
        Assert.Equal(("C", "-b +c +u"), (machine.ActiveStateName, Heard));
        _run.Frame(); // a script that sends while C is left is heard once D is entered
        Assert.Equal(("E", "-c -u +d -d +e"), (machine.ActiveStateName, Heard));
    }

    [Fact]
    public void Callbacks_finish_during_their_visit_and_only_send_after_it()
    {
        var tap = Act("tap", a => { if (a.Sends == null) a.Listen(""); });
        var machine = Play(new("A") { tap, Then("B") }, new("B") { Act("b", Stay), On("late", "C"), Then("Wrong") },
            new("C") { Act("c", Stay), On("again", "A") }, new("Wrong"));
        tap.Tap();
        Assert.Equal("A", machine.ActiveStateName); // it moves on after its pass
        _run.Frame();
        Assert.Equal("B", machine.ActiveStateName);
        tap.Tap();
        _run.Frame();
        Assert.Equal("B", machine.ActiveStateName);
        tap.Sends = "late";
        tap.Tap();
        Assert.Equal("C", machine.ActiveStateName);
        machine.IsOn = false;
        tap.Sends = "again";
        tap.Tap();
        machine.IsOn = true;
        _run.Frame();
        Assert.Equal("A", machine.ActiveStateName); // afresh
    }

    /// <summary>A routine outlives the visit that began it, and can't finish a later one of the same state.</summary>
    [Fact]
    public void A_routine_serves_the_visit_that_began_it()
    {
        IEnumerator<Wait> Work(Do action, int frames)
        {
            while (frames-- > 0) yield return Wait.Frame;
            action.FinishIt();
            action.SendIt("done");
        }
        var visits = 0;
        var machine = Play(
            new("A") { Act("a", a => { if (++visits == 1) a.StartIt(Work(a, 5)); }), On("leave", "B"), On("done", "C"), Then("Wrong") },
            new("B") { Act("b", Stay), On("back", "A") },
            new("C") { Act("c", c => c.StartIt(Fail())), Then("D") }, new("D") { Act("d", Stay) }, new("Wrong") { Act("w", Stay) });
        machine.Send("leave");
        machine.Send("back");
        _run.Play(0.2);
        Assert.Equal("D", machine.ActiveStateName); // one that breaks doesn't hold up the machine
        Assert.Contains("broken", Assert.Single(_errors));

        static IEnumerator<Wait> Fail()
        {
            yield return Wait.Frame;
            throw new InvalidOperationException("broken");
        }
    }

    [Fact]
    public void A_loop_without_end_leaves_time_for_the_rest()
    {
        var bySending = Play(new("A") { Act("a", a => a.SendIt("b")), On("b", "B") },
            new("B") { Act("b", a => a.SendIt("a")), On("a", "A") });
        var byFinishing = Play(new("A") { Then("B") }, new("B") { Then("A") });
        var after = 0;
        Play(new State("S") { Act("s", Stay, _ => after++) });
        _heard.Clear();
        _run.Play(0.1);
        Assert.Equal(6, after);
        Assert.Equal(2, _errors.Count);
        Assert.All(_errors, error => Assert.Contains("without end", error));
        Assert.InRange(_heard.Count, 2000, 10000); // it goes on every frame
        Assert.Equal(_heard.Count(line => line[0] == '+'), _heard.Count(line => line[0] == '-'), 1.0);
        Assert.NotNull(bySending.ActiveState);
        Assert.NotNull(byFinishing.ActiveState);
    }

    [Fact]
    public void Switched_off_it_starts_afresh_or_goes_on()
    {
        var machine = new StateMachine("m");
        var count = machine.Int("Count");
        machine.States = [new("A") { new Add(count, 1), Act("a"), Then("B") },
            new("B") { Act("b", Stay), Act("off", a => a.Machine!.IsOn = false), Act("rest", Stay), On("x", "A") }];
        _scene.Add(new SceneObject("o") { machine });
        _run.Frame();
        Assert.Equal(("", "+a -a +b +off -b -off"), (machine.ActiveStateName, Heard));
        machine.Send("x");
        machine.RestartOnEnable = false;
        machine.IsOn = true;
        _run.Frame();
        Assert.Equal(("B", "+a -a +b +off"), (machine.ActiveStateName, Heard));
        machine.Send("x");
        machine.IsOn = true;
        _run.Frame(); // the state is entered to its end
        Assert.Equal(("B", "+rest", 2), (machine.ActiveStateName, Heard, count.Value));
        machine.Object.IsActive = false;
        machine.Object.DestroyNow();
        Assert.Equal("-b -off -rest", Heard);
    }

    /// <summary>A script that uses the machine in its hooks.</summary>
    sealed class Script : Component
    {
        internal StateMachine _machine = null!;
        internal string _in = "";
        internal Action<StateMachine> _use = _ => { };
        public bool HasStarted;
        protected override void Created() => Use("created");
        protected override void SwitchedOn() => Use("on");
        protected override void Started()
        {
            Use("started");
            HasStarted = true;
        }
        void Use(string hook) { if (hook == _in) _use(_machine); }
    }

    [Theory]
    [InlineData("created")]
    [InlineData("on")]
    [InlineData("started")]
    [InlineData("later")]
    public void Events_and_values_before_the_start_arrive_after_all_scripts_have_started(string hook)
    {
        Script? last = null;
        var machine = new StateMachine("m");
        var value = machine.Int("Value", 1);
        machine.States =
        [
            new("A") { Act("a", a => { Assert.True(last!.HasStarted); a.FinishIt(); }), Then("B") },
            new("B") { Act("b", Stay), On("go", "C") }, new("C") { Act("c", Stay), On("go", "Wrong") }, new("Wrong"),
        ];
        var use = (StateMachine it) => { it.Set("Value", 2); it.Send("go"); };
        var first = new Script { _machine = machine, _in = hook, _use = use };
        _scene.Add(new SceneObject("o") { machine, first, new SceneObject("below") { (last = new Script()) } });
        if (hook == "later") use(machine); // a machine made just now takes events at once
        else _run.Frame();
        Assert.Empty(_errors);
        Assert.Equal(("C", 2), (machine.ActiveStateName, value.Value));
    }

    [Fact]
    public void Any_state_can_be_forced_and_some_events_hold_everywhere()
    {
        var machine = new StateMachine("m")
        {
            States = [new("A") { Act("a", Stay), On("stop", "B") },
                new("B") { Act("b", Stay, exit: a => { if (a.Sends == "force") a.Machine!.Force("D"); }) }, new("C") { Act("c", Stay) },
                new("D") { Act("d", Stay) }],
            Always = [On("stop", "C"), On("lost", "Nowhere")],
        };
        _scene.Add(new SceneObject("o") { machine });
        machine.Force("B");
        Assert.Equal(("B", "+b"), (machine.ActiveStateName, Heard));
        _run.Frame();
        machine.Force("A");
        machine.Send("stop");
        Assert.Equal("B", machine.ActiveStateName); // a state's own transition comes first
        machine.Send("stop");
        Assert.Equal("C", machine.ActiveStateName);
        machine.Send("lost");
        machine.Force("Nowhere");
        Assert.Equal("C", machine.ActiveStateName);
        Assert.Contains("Nowhere", Assert.Single(_errors));
        machine.Force("B");
        ((Do)machine.States[1].Actions[0]).Sends = "force";
        machine.Send("stop");
        Assert.Equal("D", machine.ActiveStateName);
    }

    [Fact]
    public void Machines_that_call_each_other_back_stay_in_step()
    {
        var (one, two) = (new StateMachine("one"), new StateMachine("two"));
        one.States = [new("Ask") { new Send("question", two), Act("one"), Then("Wrong") , On("answer", "Heard") },
            new("Heard") { Act("heard", Stay), Then("Wrong") }, new("Wrong")];
        two.States = [new("Listen") { Act("two", Stay), On("question", "Answer") },
            new("Answer") { new Send("answer", one), Act("after"), Then("Listen") }];
        _scene.Add(new SceneObject("o") { one, two });
        _run.Frame();
        Assert.Equal(("Heard", "Listen"), (one.ActiveStateName, two.ActiveStateName));
        Assert.Equal("+two -two +heard +after -after +two", Heard);
    }

    [Fact]
    public void A_broken_action_ends_alone()
    {
        var broken = Act("a", _ => throw new InvalidOperationException("one"), exit: _ => throw new InvalidOperationException("two"));
        var machine = Play(new("A") { broken, Act("b"), Then("B") }, new("B") { Act("c", Stay) });
        Assert.Equal(("B", "+a +b -a -b +c"), (machine.ActiveStateName, Heard));
        Assert.Equal(["one", "two"], _errors.Select(error => error[^3..]));
        Assert.All(_errors, error => Assert.Contains("'m' on 'o' in state 'A'", error));
    }
}
