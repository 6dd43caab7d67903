namespace NV.Baker.Tests;

static class Question
{
    /// <summary>A whole screen: the question, its answers, of which the right one was chosen, and the bar at the lower edge.</summary>
    [Recipe]
    static ProgramScene Build()
    {
        var answers = Stage.Row("Answers", 368, 308, Paper.PictureCard("fish"), Paper.PictureCard("bear"), Paper.PictureCard("sun"));
        answers.Child("bear/Face/Right")!.IsActive = true;

        return new("Question")
        {
            Art.Background("meadow"), Paper.Asks("Tap the picture that begins with <b>b</b>", "happy"), answers,
            Stage.Screen(
                Stage.Edge(0, 1, Controls.RoundButton("pause").Beside(72, -54),
                    Controls.RoundButton("repeat", Colors.Blue).Beside(162, -54)),
                Stage.Edge(0.5f, 1, Controls.Coins(4, 8).Beside(59, -50)),
                Stage.Edge(1, 1, Controls.NextButton().Beside(-90, -76))),
        };
    }
}
