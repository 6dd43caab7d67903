using System.Numerics;
using NV.Activities;
using NV.Activities.SpellBallShowdown;
using NV.Common;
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

    [Fact]
    public void A_long_word_can_be_helped_to_its_end()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        Assert.True(application.Open("SpellBallShowdown"));
        application.Stepped.Play(4);
        var script = Scenes.Find<SpellBallShowdown>()!;
        var (board, word) = (script.Get<LetterBoard>()!, "strengths");
        script.AssignLettersToSpellWord(word, word.Letters());
        script.Start(board.Deal([], word));
        application.Stepped.Play(2);
        for (var i = 0; i < word.Length; i++)
        {
            Assert.Equal(script._balls[i], script.ForceNextCorrectLetter());
            SyntheticPointer.Click(script._balls[i]);
            application.Stepped.Play(1);
        }
        Assert.Equal((true, word), (board.IsRight, board.Given));
    }
}
