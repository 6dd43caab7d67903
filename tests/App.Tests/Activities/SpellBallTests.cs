using System.Numerics;
using NV.Effects;
using NV.Engine;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

public sealed class SpellBallTests
{
    [Fact]
    public void The_tutorial_shows_the_word_before_a_wrong_ball_spoils_it()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("SpellBall"));
        var script = Scenes.Find<SpellBall>()!;
        foreach (var ball in script._balls.Take(3))
        {
            Assert.True(application.Stepped.PlayUntil(() => ball.Get<PulseScale>()!.IsOn, 10));
            application.Stepped.Play(0.5);
            SyntheticPointer.Click(ball);
        }
        foreach (var last in (SceneObject[])[script._balls[2], script._balls[5]])
            Assert.True(application.Stepped.PlayUntil(() => Vector2.Distance(PlaceOf(last), PlaceOf(script._dashes[2])) < 1, 3));

        static Vector2 PlaceOf(SceneObject thing) => new(thing.Position.X * 10, thing.Position.Y); // beside each other counts more
    }
}
