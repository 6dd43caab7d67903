using Xunit;

namespace NV.Engine.Tests;

public sealed class RunTests
{
    static readonly PerRun<int> _count = new(() => 10);

    [Fact]
    public void Runs_live_side_by_side()
    {
        Parallel.For(0, 8, number =>
        {
            using var run = new SteppedRun();
            var machine = new StateMachine("m");
            machine.States = [new("A") { new Set(Machines.Global("Shared", 0), number) }];
            Scenes.Create($"{number}").Add(new SceneObject("o") { machine });
            for (var i = 0; i < 50; i++)
            {
                _count.Value++;
                run.Frame();
            }
            Assert.Equal((60, number, $"{number}"), (_count.Value, Machines.Global<int>("Shared").Value, Scenes.Active.Name));
        });
        Assert.Throws<InvalidOperationException>(() => _count.Value);
    }

    /// <summary>It would hold up all other tests.</summary>
    [Fact]
    public void Work_that_never_ends_fails_a_stepped_run()
    {
        using var run = new SteppedRun();
        run.Run.LongestWork = TimeSpan.FromSeconds(0.1);
        run.Run.Work();
        Assert.Throws<TimeoutException>(run.Frame);
    }

    sealed class Say : MachineAction
    {
        protected override void Enter() { }
        protected override void Update() => Probe.Say("machine");
    }

    [Fact]
    public void A_frame_has_its_order()
    {
        using var run = new SteppedRun();
        var scene = Scenes.Create("Test");
        var owner = new BusyProbe("o");
        scene.Add(new SceneObject("o") { owner, new StateMachine("m") { States = [new("A") { new Say() }] } });
        Scenes.Lasting.Add(new SceneObject("lasting") { new BusyProbe("lasting") });
        IEnumerator<Wait> Routine()
        {
            while (true)
            {
                yield return Wait.Frame;
                Probe.Say("routine");
            }
        }
        owner.Start(Routine());
        Tween.Value(() => 0f, _ => Probe.Say("tween"), 1f, 10);
        run.Play(1);
        var late = new SceneObject("late") { new Probe("late") };
        owner.When("fixed", _ => scene.Add(late));
        owner.When("update", _ => late.Destroy());
        _ = Probe.Heard;
        run.Run.Post(() => Probe.Say("posted"));
        run.Run.Frame(Clock.FixedDelta);
        Assert.Equal("posted, lasting fixed, o fixed, late created, late on, late started, lasting update, o update, machine, routine, tween, "
            + "lasting late, o late, late off, late destroyed", Probe.Heard);
    }

    [Fact]
    public void Work_of_other_threads_comes_at_the_start_of_a_frame_and_may_fail()
    {
        using var run = new SteppedRun();
        var heard = new List<string>();
        Log.Written += line => heard.Add(line.Message);
        run.Run.Post(() => throw new InvalidOperationException("broken"));
        run.Run.Post(() => { heard.Add($"frame {Clock.Frame}"); run.Run.Post(() => heard.Add($"frame {Clock.Frame}")); });
        run.Frame();
        run.Frame();
        Assert.Equal(["InvalidOperationException: broken", "frame 1", "frame 2"],
            heard.Select(line => line[(line.IndexOf(": Inv") is var at and >= 0 ? at + 2 : 0)..]));
    }

    [Fact]
    public void A_scene_is_awaited_and_one_that_cannot_be_loaded_too()
    {
        using var run = new SteppedRun();
        var errors = new List<string>();
        Log.Written += line => errors.Add(line.Message);
        Scenes.Source = static name => name switch
        {
            "good" =>
                Task.Run(async () => { await Task.Delay(20); return (IReadOnlyList<SceneObject>)[new SceneObject("root") { new Probe("probe") }]; }),
            "bad" => Task.FromException<IReadOnlyList<SceneObject>>(new InvalidDataException("torn")),
            _ => null,
        };
        var owner = Scenes.Create("first").Add(new SceneObject("o") { new Probe("owner") }).Get<Probe>()!;
        var loaded = new List<Scene?>();
        IEnumerator<Wait> Load()
        {
            foreach (var name in new[] { "bad", "none", "good" })
            {
                var loading = Scenes.Load(name, beside: true);
                yield return loading;
                loaded.Add(loading.Scene);
            }
        }
        owner.Start(Load());
        Assert.True(run.PlayUntil(() => loaded.Count == 3, 5));
        Assert.Equal([null, null, Scenes.Loaded[1]], loaded);
        Assert.Equal(["torn", "it"], errors.Select(error => error.TrimEnd('.').Split(' ')[^1]));
        Assert.NotNull(Scenes.FindObject("root"));
    }

    [Fact]
    public void A_setting_is_on_the_disk_before_the_call_returns()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var file = Path.Combine(folder, "preferences.json");
        try
        {
            using (new SteppedRun(new() { DataFolder = folder }))
            {
                Preferences.Set("text", "a\"ñ");
                Preferences.Set("whole", 3);
                Preferences.Set("real", 3f);
                Preferences.Set("gone", 1);
                Preferences.Delete("gone");
                using (Preferences.Together())
                {
                    Preferences.Set("real", 4f);
                    Preferences.Set("real", 3f);
                    Preferences.Set("late", 1);
                    Assert.DoesNotContain("late", File.ReadAllText(file));
                }
                Assert.Contains("late", File.ReadAllText(file));
                using (new SteppedRun(new() { DataFolder = folder }))
                {
                    Assert.Equal(("a\"ñ", 3, 3f, false),
                        (Preferences.Get("text", ""), Preferences.Get("whole", 0), Preferences.Get("real", 0f), Preferences.Has("gone")));
                    // another kind
                    Assert.Equal(("x", 9, 9f), (Preferences.Get("whole", "x"), Preferences.Get("real", 9), Preferences.Get("whole", 9f)));
                }
            }
            var before = File.ReadAllText(file);
            using (new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.None))
            using (new SteppedRun(new() { DataFolder = folder })) Preferences.Set("text", "of this run");
            Assert.Equal(before, File.ReadAllText(file)); // what couldn't be read is kept
            File.WriteAllText(file, "{ torn");
            using (new SteppedRun(new() { DataFolder = folder })) Assert.Equal("none", Preferences.Get("text", "none"));
        }
        finally { Directory.Delete(folder, recursive: true); }
    }
}
