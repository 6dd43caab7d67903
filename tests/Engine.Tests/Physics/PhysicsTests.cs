/*
 * Plays weights in a stepped run and checks where they end up, mostly by ranges rather than exact
 * places. The first test compares a thrown ball with the path that Throw foretells, at three frame
 * rates. The second piles up crates, moves one, blasts them and destroys one, each phase building
 * on the one before. Add uses the active scene, so a scene must be created first.
 */
using System.Numerics;
using NV.Engine;
using Xunit;

namespace NV.Engine.Tests;

public sealed class PhysicsTests
{
    static Weight Add(string name, Vector2 place, Collider shape, Weight weight)
    {
        Scenes.Active.Add(new SceneObject(name) { LocalPosition = new(place, 2) }.With(shape, weight));
        return weight;
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void A_throw_ends_where_the_dots_say_at_any_frame_rate(int frameRate)
    {
        using var run = new SteppedRun();
        Scenes.Create("Test");
        var (from, to) = (new Vector2(-3, 0), new Vector2(2, 1));
        var ball = Add("ball", from, new CircleCollider(0.2f), new() { Speed = Throw.SpeedTo(from, to, 1) });
        Vector2? hitAt = null;
        // The wall's left face is at 2.7 - 0.5 = 2.2, so a ball of radius 0.2 touches it with its
        // centre at x = 2, the place aimed at.
        Add("wall", new(2.7f, 1), new BoxCollider(1, 3), new() { _isFixed = true });
        ball.Hit += (_, speed) => hitAt ??= new(ball.Object.Position.X, speed);
        Play(0.5f);
        Assert.True(Vector2.Distance(Throw.At(from, Throw.SpeedTo(from, to, 1), 0.5f), Place(ball)) < 0.2);
        Play(0.6f);
        Assert.InRange(hitAt!.Value.X, 1.9f, 2.1f);
        Assert.Equal(2, ball.Object.Position.Z);
        Assert.True(ball.Speed.X < 0, "it bounces back");

        void Play(float seconds)
        {
            // Part frames are played whole: 0.6 s at 144 a second is 86.4, so 87 frames run.
            for (var frame = 0; frame < seconds * frameRate; frame++) run.Run.Frame(1.0 / frameRate);
        }
    }

    [Fact]
    public void Things_come_to_rest_and_fly_apart_in_a_blast()
    {
        using var run = new SteppedRun();
        Scenes.Create("Test");
        Add("ground", new(0, -1), new BoxCollider(20, 1), new() { _isFixed = true });
        // Two rows of three: i / 3 is a whole number, so crate 4 starts at (0, 1.1), above crate
        // 1. The ground's top is at -0.5, so the lower row falls 0.15 before it lies.
        var crates = Enumerable.Range(0, 6)
            .Select(i => Add("crate", new(i % 3 - 1, 0.1f + i / 3), new BoxCollider(0.9f, 0.9f), new())).ToArray();
        run.Play(4);
        Assert.All(crates, crate => Assert.True(crate.IsAtRest));
        Assert.All(crates, crate => Assert.InRange(crate.Object.Position.Y, -0.1f, 1.2f));
        crates[0].Object.Position = new(5, 3, 0); // whoever moves one lets it fall from there
        run.Play(2);
        Assert.InRange(Place(crates[0]).X, 4.5f, 5.5f);
        Assert.InRange(Place(crates[0]).Y, -0.1f, 0.1f);

        Physics.Blast(new(0, 0), 3, 8);
        run.Play(0.3);
        Assert.True(Place(crates[2]).X > 1.5f && Place(crates[4]).Y > 1.5f);
        crates[4].Object.Destroy();
        run.Play(3);
        Assert.All(crates.Where(crate => !crate.IsDestroyed), crate => Assert.InRange(Place(crate).Y, -0.5f, 1.2f));
    }

    static Vector2 Place(Weight weight) => new(weight.Object.Position.X, weight.Object.Position.Y);
}
