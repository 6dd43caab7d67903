using NV.Activities.EstrategiasDeLecturaTextoPractica;

namespace NV.Baker.Spanish;

static class EstrategiasDeLecturaTextoPracticaScene
{
    /// <summary>
    /// A bus full of books shows some pages, and the child tries a way to read on them: it imagines, sums up, or puts clues together.
    /// </summary>
    [Recipe("1-3", Trains.Texts, after: "EstrategiasDeLecturaRepaso")]
    static Activity EstrategiasDeLecturaTextoPractica()
    {
        var activity = Stage.Activity<EstrategiasDeLecturaTextoPractica>(s =>
        {
            const float room = 232;
            var (picture, play, review) = (new Sketch(), s._gameplayFSM, new StateMachine("Review"));
            s._bookReviewFSM = review;
            Var<string> skill = play.Text("skillName"), question = play.Text("questionText"), strategy = play.Text("strategyType");
            Var<string>[] answers = [play.Text("mcTargetText"), s.Text(q => q.MCDistractor1Text), s.Text(q => q.MCDistractor2Text),
                s.Text(q => q.MCDistractor3Text)];
            Var<int> kind = play.Int("questionType"), misses = play.Int("Misses"), first = review.Int("pageMin"),
                last = review.Int("pageMax");
            Var<string[]> right = play.Declare<string[]>("stTargetTexts", []), others = play.Declare<string[]>("stDistractorTexts", []),
                lines = play.Declare<string[]>("stLines", []), wrong = play.Declare<string[]>("OtherLines", []);
            Var<string[]> helps = play.Declare<string[]>("incorrect2Highlight1Texts", []),
                moreHelps = play.Declare<string[]>("incorrect2Highlight2Texts", []);
            Var<bool> isImagined = play.Bool("IsImagined"), hasPassage = play.Bool("HasPassage");

            ChoiceBoard crates = picture.Answers("answer", HopsIn, Motions.Swing).Spoken(),
                pictures = Boards.Signs("book-crate#!books", 112,
                HopsIn, Motions.Swing, Layouts.Spots((410, 612), (672, 612), (934, 612)), shows: Shows.PictureAndWord).Spoken();
            var page = picture.Reading((774, 98, 372, 100), null, crates, new PageText(31, 42, Left: room), "bus");
            page.Paper._reader.LocalPosition += new Vector3(0, -18, 0) / Stage.PixelsPerUnit; // clear of what is asked
            var bus = page.Object;
            var speech = bus.FindBelow("Bubble")!;
            var shown = new SceneObject("Page") { new Sprite { Size = Stage.Units(206, 206) } }.At(319, 290);
            var imagined = Stage.Group("Imagined", Paper.Panel(198, 198, 24, Colors.BlueTint), Texts.Of("?", 96, Colors.BlueColor))
                .At(319, 290);
            var turns = Controls.RoundButton("page-next", Colors.Blue, 52).Reads("Siguiente página").At(406, 378);
            var pages = new BusPages { _picture = shown.Get<Sprite>()!, _text = page.Text, _turns = turns };
            var lights = Art.Of("book-bus-light", 440).At(560, 292);
            picture.Mascot.With(lights.Does(("right", [Motions.Fades(lights, (0, 0), (0.5f, 1), (1.6f, 1), (2, 0))])));
            bus.Add(lights);
            lights.Index = 1; // on the bus, and behind the page
            foreach (var part in (SceneObject[])[imagined, shown, turns, new("Review") { review, pages }]) bus.Add(part);

            SceneObject[] rolls = [.. bus.Children.Where(part => part != speech)];
            Exercise reads = Passage.Choose(play, page, skill, "Tap the answer.", es: "Toca la respuesta.", question, answers[0],
                answers[1..]),
                looks = Passage.Choose(play, page with { Answers = pictures }, skill, "Tap the picture.", es: "Toca el dibujo.", question,
                    answers[0], answers[1..]),
                finds = Passage.Find(play, page, skill, "Tap it in the text.", es: "Toca la oración en el texto.",
                    Call(page.Text, t => t.Offer(play.Text("stPassage"), right, wrong)), question);
            finds.BeforeShow(Call(s, s => s.OtherLines(lines, right, others), wrong));
            (reads.Name, looks.Name, finds.Name) = ("Read", "Look", "Find");
            foreach (var exercise in (Exercise[])[reads.In(picture), looks.In(picture, pictures), finds.In(picture)])
            {
                exercise.Before =
                [
                    [
                        Call(crates, a => a.MakeRoom(answers.Length)), Call(pictures, a => a.MakeRoom(answers.Length)),
                        Call(crates, a => a.Clear()), Call(pictures, a => a.Clear()), Call(s, s => s.IsImagined(strategy), isImagined),
                        new Set(hasPassage, exercise == finds), Call(pages, p => p.Open(first, last, hasPassage, isImagined)),
                    ],
                ];
                exercise.AfterHelps(Call(pages, p => p.Help(misses, helps, moreHelps)));
                exercise.BeforeTell(Call(pages, p => p.Reveal()));
            }
            return Stage.PlayOneOf(s.InOrder() with
            {
                Review =
                [
                    new("Drive off")
                    {
                        Call(crates, a => a.Clear()), Call(pictures, a => a.Clear()),
                        rolls.Select(part => new MoveTo { Target = part, Position = part.LocalPosition + new Vector3(11.2f, 0, 0),
                            IsLocal = true, Seconds = 1.6f }),
                        Then("End"),
                    },
                ],
            }, picture.Mascot, kind, reads, looks, finds);
        });
        activity.Add(Strategies.Pages());
        return activity;
    }

    /// <summary>Lets the crate hop in an arc to the hatch between the wheels.</summary>
    static IEnumerable<ClipKeys> HopsIn(Moving crate)
    {
        const float hatch = 544, up = 96, seconds = 0.7f;
        var way = (hatch - crate.Feet.X) * 0.8f;
        return
        [
            Motions.Moves(crate.Body, [.. Enumerable.Range(0, 9).Select(i => i / 8f).Select(part =>
                (part * seconds, way * part, -up * part - 4 * 70 * part * (1 - part)))]),
            new ScaleKeys(crate.Body, (0, 1), (seconds, 0.8f)),
        ];
    }
}
