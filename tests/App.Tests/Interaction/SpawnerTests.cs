using System.Numerics;
using NV.Actions.Engine;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public sealed class SpawnerTests : IDisposable
{
    readonly SteppedRun _stepped = new();
    readonly Scene _scene = Scenes.Create("Test");
    readonly ObjectPool _pool = new() { _templateObject = new("balloon") { new Clickable(), new CorrectAnswer { Id = "a" } },
        _minCopies = 2 };
    readonly Spawner _spawner = new() { _timeBetween = 2, _spawnInOrder = true };

    public SpawnerTests()
    {
        SceneObject Place(float x) => _scene.Add(new SceneObject("place") { LocalPosition = new(x, 1, 0) });
        _spawner._spawnLocations = [Place(1), Place(2), Place(3)];
    }

    public void Dispose() => _stepped.Dispose();

    string Places => string.Join(' ', _spawner.GetSpawnedObjects()!.Select(spawned => spawned.Position.X));

    void Add()
    {
        var parent = _scene.Add(new SceneObject("parent") { LocalPosition = new(5, 5, 0) }); // places don't depend on it
        parent.Add(new SceneObject("spawner") { _spawner, _pool });
    }

    [Fact]
    public void Things_appear_in_turn_and_are_used_again()
    {
        Assert.Null(_spawner.GetSpawnedObjects());
        Add();
        Assert.Equal("1", Places);
        _stepped.Play(6.1);
        Assert.Equal("1 2 3 1", Places);
        Assert.Equal(4, _pool.Object.Children.Count);

        var second = _spawner.GetSpawnedObjects()![1];
        second.IsActive = false;
        Assert.Equal("1 3 1", Places);
        _spawner.StopSpawn();
        _stepped.Play(5);
        _spawner.IsOn = true;
        Assert.Equal("1 1 3 1", Places);
        Assert.Equal(1, second.Position.X);
        Assert.True(Spawner.IsSpawnedObject(second));
        Assert.False(Spawner.IsSpawnedObject(_pool.Object));
        _spawner.UpdateCorrectAnswer(["b"]);
        Assert.False(CorrectAnswer.IsRight(second));
    }

    /// <summary>The time between two may be set before the first one comes.</summary>
    [Fact]
    public void Machines_let_things_appear_and_mark_what_is_right()
    {
        _spawner.IsOn = false;
        Add();
        _stepped.Frame();
        Var<SceneObject?> one = new(null);
        Var<SceneObject?[]> all = new([]);
        var spawner = _spawner.Object;
        Enter(new GetSpawnedObjects { Spawner = spawner, SpawnedObjects = all },
            new AdjustSpawnTime { Spawner = spawner, TimeBetween = 0.5f });
        Assert.Empty(all.Value);
        for (var visit = 0; visit < 2; visit++)
        {
            Enter(new StartSpawn { Spawner = spawner }, new StartSpawn { Spawner = spawner });
            _stepped.Play(0.6);
            Enter(new SpawnObject { Spawner = spawner, SpawnedObject = one }, new StopSpawn { Spawner = spawner },
                new GetSpawnedObjects { Spawner = spawner, SpawnedObjects = all });
            Assert.Equal("1 2 3", Places);
            Assert.Same(all.Value[2], one.Value);
            foreach (var isRight in new[] { false, true })
            {
                Enter(new SpawnerUpdateCorrectAnswer { Spawner = spawner, CorrectAnswers = new[] { isRight ? "a" : "b" } });
                Assert.All(all.Value, spawned => Assert.Equal(isRight, CorrectAnswer.IsRight(spawned!)));
            }
            foreach (var spawned in all.Value) spawned!.IsActive = false;
        }
        Enter(new SpawnObject { Spawner = spawner }); // nobody wants to know what has come
        Assert.Single(_spawner.GetSpawnedObjects()!);
        List<string> log = [];
        Log.Written += line => log.Add(line.Message);
        Enter(new StopSpawn(), new SpawnObject { Spawner = _pool.Object.Parent });
        Assert.Equal(["Missing Spawner component in Test", "Missing Spawner component in Test"], log);

        void Enter(params MachineAction[] actions)
        {
            _scene.Perform(actions);
            _stepped.Frame();
        }
    }

    [Fact]
    public void A_new_time_can_count_what_was_left_of_the_old_one()
    {
        Add();
        _stepped.Play(1);
        _spawner.SetNewTimeBetween(5, useRemainingTime: true);
        _stepped.Play(3.9);
        Assert.Equal("1", Places);
        _stepped.Play(0.2);
        Assert.Equal("1 2", Places);
        _stepped.Play(4.8);
        Assert.Equal("1 2", Places);
    }

    [Fact]
    public void Chance_moves_sizes_turns_and_hides()
    {
        var target = new Randomize { PositionX = new(1, 2), ScaleX = new(2, 2), ScaleY = new(3, 3), RotationZ = new(90, 90) };
        var thing = new SceneObject("thing") { target };
        thing.LocalPosition = new(10, 0, 0);
        var manager = new RandomizerManager { _randomObjects = [target], HideChance = 1 };
        _scene.Add(new("manager") { manager });
        _scene.Add(thing);
        for (var i = 0; i < 5; i++)
        {
            thing.IsActive = false;
            manager.IncreaseEntropy();
            Assert.True(thing.IsActive);
            Assert.InRange(thing.LocalPosition.X, 11, 12);
            Assert.Equal((new Vector3(2, 3, 0), 90), (thing.LocalScale, MathF.Round(thing.LocalAngles.Z)));
        }
        manager.HideChance = -1;
        manager.IncreaseEntropy();
        Assert.False(thing.IsActive);
    }
}
