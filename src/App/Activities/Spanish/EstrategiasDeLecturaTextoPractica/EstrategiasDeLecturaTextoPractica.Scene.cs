using NV.Activities;
using NV.Activities.EstrategiasDeLecturaTextoPractica;

namespace NV.Baker.Spanish;

static class EstrategiasDeLecturaTextoPracticaScene
{
    /// <summary>
    /// A bus full of books shows a page, and the child tries a way to read on it: it imagines, sums up, or puts clues together.
    /// </summary>
    [Recipe("1-3", Trains.Texts, after: "EstrategiasDeLecturaRepaso")]
    static Activity EstrategiasDeLecturaTextoPractica()
    {
        var activity = Stage.Activity<EstrategiasDeLecturaTextoPractica>(s =>
        {
            var (picture, play, review) = (new Sketch(), s._gameplayFSM, new StateMachine("Review"));
            s._bookReviewFSM = review;
            var distractors = play.Declare<string[]>("mcDistractorTexts", []);
            Var<string> target = play.Text("mcTargetText"), skill = play.Text("skillName");
            SceneObject shown = new SceneObject("Page") { new Sprite { Size = Stage.Units(206, 206), Order = 1 } }.Beside(-241, -2),
                text = Stage.FittingText(31, 320, 230).Beside(35, -2), bus = picture["bus"];
            text.Get<Label>()!.Alignment = TextAlignment.Left;
            var page = new ShownPage { _picture = shown.Get<Sprite>()!, _text = text.Get<Label>()! };
            var lights = Stage.Art("book-bus-light", 440);
            bus.Add(lights);
            picture.Mascot.With(lights.Does(("right", [Stage.Fades(lights, (0, 0), (0.5f, 1), (1.6f, 1), (2, 0))])));
            bus.Add(shown);
            bus.Add(text);
            bus.Add(page);
            bus.Add(review);
            review.States = [new("Wait"), new("Look") { Call(page, p => p.Show(review.Int("pageMax"))), Then("Wait") }];
            review.Always = [On("Look", "Look")];

            var answers = picture.Answers("answer", HopsIn, Stage.Swing).Spoken();
            var exercise = answers.Ask(s, picture.Mascot.Asks("…", BubbleAt.Above, 420, above: 70), "", es: "", skill,
                play.Text("questionText"), new CallMethod(answers, nameof(ChoiceBoard.DealAmong), [skill, target, distractors]));
            return Stage.Play((Rounds)s with
            {
                Review = [new("Drive off") { Call(answers, a => a.Clear()),
                    new MoveTo { Target = bus, Position = Stage.OnScreen(1900, 292), Seconds = 1.6f }, Then("End") }],
            }, picture.Mascot, exercise.In(picture));
        });
        activity.Add(Strategies.Pages());
        return activity;
    }

    /// <summary>In an arc to the hatch between the wheels.</summary>
    static IEnumerable<ClipKeys> HopsIn(Moving crate)
    {
        const float hatch = 560, up = 96, seconds = 0.7f;
        var way = (hatch - crate.Feet.X) * 0.8f;
        return
        [
            Stage.Moves(crate.Body, [.. Enumerable.Range(0, 9).Select(i => i / 8f).Select(part =>
                (part * seconds, way * part, -up * part - 4 * 70 * part * (1 - part)))]),
            new ScaleKeys(crate.Body, (0, 1), (seconds, 0.8f)),
        ];
    }
}
