using System.Numerics;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public sealed class MazeTests : IDisposable
{
    readonly SteppedRun _stepped = new();
    readonly Scene _scene = Scenes.Create("Test");
    readonly GridMover _mover;
    readonly SceneObject _player = new("Player") { new CircleCollider(0.2f) };
    readonly StateMachine _play = new("Play") { };
    readonly SceneObject _gold = new("Gold") { new CircleCollider(0.2f), new CorrectAnswer() };

    /// <summary>Three cells by two; a wall stands between the two left ones of the lower row.</summary>
    public MazeTests()
    {
        SceneObject origin = new("Origin"), wall = new("Wall") { new BoxCollider(0.1f, 1) { IsTrigger = true } };
        _mover = new() { MovingObject = _player, AnimatingObject = _player, BottomLeftOrigin = origin, _columns = 3, _rows = 2,
            CollisionLayers = Layers.Mask(Layers.Walls), Collectables = [null, _gold] };
        wall.Layer = Layers.Walls;
        (wall.LocalPosition, _gold.LocalPosition) = (new(0.5f, 0, 0), new(2, 0, 0));
        foreach (var thing in (SceneObject[])[origin, wall, _gold, _player, new("Maze") { _mover, _play }]) _scene.Add(thing);
        _stepped.Frame();
    }

    public void Dispose() => _stepped.Dispose();

    [Fact]
    public void Walls_stop_a_step_and_steps_stay_on_the_grid()
    {
        Assert.False(_mover.Move(new(1, 0)));
        _stepped.Play(0.5);
        Assert.Equal(Vector3.Zero, _player.Position);
        Assert.True(_mover.Move(new(0, 1)));
        _stepped.Frame();
        Assert.True(_mover.Move(new(1, 0))); // in the middle of a step
        _stepped.Play(0.5);
        Assert.Equal(1, _player.Position.X, 0.001f);
        Assert.Equal(1, _player.Position.Y, 0.001f);
        Assert.Equal(Vector3.One, _player.LocalScale);
        Assert.False(_mover.IsOverCollectable());
        _player.Position = new(2, 0.3f, 0);
        Assert.True(_mover.IsOverCollectable());
        Assert.Same(_gold, _mover.CollidedWith);
    }

    /// <summary>However soon the next key comes. Then the way goes on.</summary>
    [Fact]
    public void Nobody_walks_over_what_is_to_be_found()
    {
        _player.Position = new(1, 0, 0);
        Assert.True(_mover.Move(new(1, 0)));
        _stepped.Frame();
        Assert.False(_mover.Move(new(0, 1)));
        Assert.Equal(new(2, 0, 0), _player.Position);
        Assert.Same(_gold, _mover.CollidedWith);
        Assert.True(_mover.Move(new(0, 1)));
    }

    [Fact]
    public void The_way_leads_around_walls()
    {
        Assert.Null(_mover.FindPath((0, 0), (2, 0)));
        _mover.MapArea();
        Assert.Equal([new(0, 1), new(1, 0), new(0, -1)], _mover.FindPath((0, 0), (1, 0))!);
        Assert.Equal(4, _mover.FindPath((0, 0), (2, 0))!.Count);
        Assert.Empty(_mover.FindPath((1, 1), (1, 1))!);
        Assert.Equal((-1, -1), _mover.WorldToGrid(new(2.5f, 0, 0)));
        Assert.Equal((2, 1), _mover.WorldToGrid(new(2.49f, 1.2f, 7)));
    }
    /// <summary>Such as portals: whoever isn't on the way to one doesn't travel.</summary>
    [Fact]
    public void The_way_leads_around_what_is_avoided()
    {
        _mover.MapArea();
        Assert.Equal([new(0, -1), new(1, 0)], _mover.FindPath((1, 1), (2, 0))!);
        _player.Position = new(1, 0, 0);
        _mover.Avoid([_player]);
        Assert.Equal([new(1, 0), new(0, -1)], _mover.FindPath((1, 1), (2, 0))!);
        Assert.Single(_mover.FindPath((1, 1), (1, 0))!);
    }
}
