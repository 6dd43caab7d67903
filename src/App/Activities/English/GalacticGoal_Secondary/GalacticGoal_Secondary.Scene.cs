using NV.Activities.GalacticGoal_Secondary;

namespace NV.Baker.English;

static class GalacticGoalSecondaryScene
{
    const float BallY = 562;

    /// <summary>The child shoots the ball into the goal whose word means the same, and learns other words for those it knows.</summary>
    [Recipe("6-8", Trains.Games)]
    static Activity GalacticGoal_Secondary() => Stage.Activity<GalacticGoal_Secondary>("evening-clouds", skills: "Synonyms", play: s =>
    {
        Var<string> right = s.Text(q => q.Correct), wrong1 = s.Text(q => q.Distractor1), wrong2 = s.Text(q => q.Distractor2),
            sentence = s.Text(q => q.FullSentence), blanks = s.Text(q => q.SpellingGameBlanks);
        var ball = Stage.Group("Ball", Art.Picture("ball-sun", 92)).At(640, BallY);
        var goals = Boards.Signs("goal", 150, right: Scores(ball), wrong: Misses(ball), layout: Layouts.InARow(506), above: true);
        var example = Texts.Passage("", 34, alignment: TextAlignment.Center);
        var guide = Cast.Guide();
        return Stage.Play(s, guide, goals.Ask(s, guide.Asks("Which word means …?"), "Shoot at the word that means the same as",
                es: "Tira a la palabra que significa lo mismo que", "Synonyms", s.Text(q => q.TargetWord),
                Call(example, e => e.SetText(sentence, true)), Call(goals, g => g.StandOut(blanks)),
                Call(goals, g => g.Deal("Synonyms", right, wrong1, wrong2, "")))
            .In(Paper.Card(560, 56, 28, example.Object).At(640, 190), goals, ball));
    });

    /// <summary>The ball flies into the net.</summary>
    static Motion Scores(SceneObject ball) => goal =>
    [
        new PositionKeys(ball, (0, Stage.OnScreen(640, BallY)), (0.45f, Stage.OnScreen(goal.Feet.X, goal.Feet.Y - 81)),
            (0.7f, Stage.OnScreen(goal.Feet.X, goal.Feet.Y - 43))),
        new ScaleKeys(ball, (0, 1), (0.45f, 0.62f)),
        new AngleKeys(ball, (0, 0), (0.7f, Turn(goal))), new ScaleKeys(goal.Stand, (0.4f, 1), (0.5f, 1.06f), (0.75f, 1)),
    ];

    /// <summary>It comes back from the bar.</summary>
    static Motion Misses(SceneObject ball) => goal =>
    [
        new PositionKeys(ball, (0, Stage.OnScreen(640, BallY)), (0.35f, Stage.OnScreen(goal.Feet.X, goal.Feet.Y - 133)),
            (0.6f, Stage.OnScreen((goal.Feet.X + 640) / 2, BallY - 60)), (0.85f, Stage.OnScreen(640, BallY))),
        new ScaleKeys(ball, (0, 1), (0.35f, 0.62f), (0.85f, 1)), new AngleKeys(ball, (0, 0), (0.35f, Turn(goal)), (0.85f, 0)),
    ];

    static float Turn(Moving goal) => goal.Feet.X < 640 ? 360 : -360;
}
