using NV.Activities.LluviaDePalabras;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public sealed class LluviaDePalabrasTests : IDisposable
{
    readonly SteppedRun _run = new();
    readonly ObjectPool _pool = new() { _templateObject = new("drop") { new Sprite() }, _minCopies = 2 };
    readonly LluviaDePalabras _rain;

    public LluviaDePalabrasTests()
    {
        _rain = new()
        {
            _objectPool = _pool, _timeBetween = 1,
            _spawnLocations = [.. Enumerable.Range(0, 3).Select(x => new SceneObject("place") { LocalPosition = new(x, 0, 0) })],
        };
        Scenes.Create("Test").Add(new SceneObject("game") { _rain, _pool });
        foreach (var place in _rain._spawnLocations) Scenes.Active.Add(place);
    }

    public void Dispose() => _run.Dispose();

    IEnumerable<SceneObject> Falling => _pool.Object.Children.Where(drop => drop.IsActive);

    [Fact]
    public void Drops_leave_their_places_in_turn_once_a_second()
    {
        _rain.StartSpawn();
        _run.Play(5.5);
        Assert.Equal([0, 1, 2, 0, 1], Falling.Select(drop => drop.Position.X));
    }

    [Fact]
    public void Rain_that_begins_again_soon_stays_and_is_no_heavier()
    {
        _rain.StartSpawn();
        _run.Play(2.5);
        _rain.Start(_rain.StopSpawn());
        _run.Play(0.5);
        _rain.StartSpawn();
        _run.Play(3.5);
        Assert.Equal(5, Falling.Count());
        Assert.All(Falling, drop => Assert.Equal(1, drop.Get<Sprite>()!.Color.A));
        _rain.Start(_rain.StopSpawn());
        _run.Play(3);
        Assert.Empty(Falling);
    }
}
