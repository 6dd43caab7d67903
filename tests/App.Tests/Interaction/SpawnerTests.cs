using System.Numerics;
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
