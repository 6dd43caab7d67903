namespace NV.Baker.Tests;

static class Scrolling
{
    /// <summary>
    /// A passage that is longer than its card, with buttons that scroll it; a scoreboard counts, and a row of coins fills up:
    /// <c>./run picture Scrolling 1 scrolling.png</c>.
    /// </summary>
    [Recipe]
    static ProgramScene Build()
    {
        var passage = Texts.ScrollCard(Stage.HalfCard, 580,
            Texts.Heading("The Substitute Rooster"),
            Texts.Paragraph("For nine years, a rooster named Bruno had woken the village at exactly six o’clock. Then, one damp Monday, "
                + "he opened his beak and only a squeak came out."),
            Texts.Figure("en-g45-02", 295),
            Texts.Paragraph("Luca lived next door and had a trumpet. He got up in the dark, climbed the tower and played a march. "
                + "The bakers woke. The bus came on time, and nobody was late for school.")).At(Stage.LeftX, 322);
        SceneObject up = Controls.RoundButton("back").Turned(-90).At(700, 120),
            down = Controls.RoundButton("next").Turned(-90).At(700, 220);
        foreach (var button in new[] { up, down }) button.Add(new Clickable());
        var helper = passage.GetBelow<UIScrollViewHelper>()!;
        (helper._positiveButton, helper._negativeButton, helper._buttonMoveAmount) = (up.Get<Clickable>(), down.Get<Clickable>(), 0.25f);

        string[] digits = ["zero", "one", "two", "three", "four", "five", "six", "seven", "eight", "nine"];
        var board = new NVScoreboard { _numberOfDigits = 3, _imagePadding = 0.1f, _digits = [.. digits.Select(digit => (Picture)digit)] };
        var coins = Stage.Group("Coins", Enumerable.Range(0, 5).Select(i => Art.Picture("coin", 50).Beside(i * 60, 0))).At(860, 480);
        coins.Add(new ObjectsToSlider { Value = 0.7f, TweenScale = true });
        var play = new StateMachine("Play") { States = [new("Count") { Call(board, b => b.SetValue(120)) }] };
        return new("Scrolling")
        {
            Art.Background("quiet"), passage, up, down, play, new SceneObject("Board") { board }.At(860, 300).Scaled(0.6f),
            coins,
        };
    }
}
