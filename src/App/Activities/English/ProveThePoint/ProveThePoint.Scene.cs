namespace NV.Baker.English;

static class ProveThePointScene
{
    /// <summary>Where the right pan hangs when the balance is level, and how large a book is there.</summary>
    const float PanX = 1054, PanY = 250, BookOnPan = 0.27f;

    /// <summary>
    /// The student finds the point that somebody makes, chooses the reason that proves it, and learns to tell reasons from facts beside
    /// it.
    /// </summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity ProveThePoint()
    {
        var play = new StateMachine("Gameplay");
        Var<string> passage = play.Text("passage"), point = play.Text("correctChoice"), link = play.Text("correctLinkId"),
            first = play.Text("firstSkillName"), second = play.Text("secondSkillName"),
            reason = play.Text("correctReason");
        var picture = new Sketch();
        var (claim, balance) = Balance(picture.Puppet("balance"));
        var gavel = Gavel(picture.Puppet("bench"));
        var pan = picture.PlaceOn("balance", PanX, PanY - 49);
        var books = picture.DifferentAnswers("answer", book => [new ScaleKeys(book.Stand, (0, 1), (0.3f, BookOnPan))], SlidesOff).GoTo(pan);
        var page = picture.Reading((699, 78, 442, 84), claim, books, new(Size: 29, LineHeight: 42, MarksPhrases: true));
        var script = new ProveThePoint { Json = "questions", GameplayFsm = play };
        var find = Passage.Find(play, page, first, "Tap what the writer wants.",
            es: "¿Qué quiere el autor? Tócalo.", Call(page.Text, t => t.OfferLink(passage, link)));
        find.Helps = Voice.Hint("It is what the writer thinks should happen.", es: "Es lo que el autor cree que debería pasar.");
        const string ask = "Which reason supports it?", askInSpanish = "¿Qué razón lo apoya?";
        var prove = Passage.Choose(play, page, second, ask, askInSpanish, null, reason, play.Text("distractor1"),
            play.Text("distractor2"), play.Text("distractor3"));
        // the point stands in the passage; with the question it is heard again
        var (heard, clip) = (Prompts.Heard(), play.Declare<AudioClip?>("PointClip"));
        prove.AfterShow(Call(heard, h => h.Show(point)));
        prove.Ask = [Call(heard, h => h.Clip, clip), .. Passage.Ask(play, page, ask, askInSpanish, heard: clip).Say,
            Call(page.Answers, a => a.SayUntilChosen())];
        prove.Helps = Voice.Hint("Say “because” between the two. Does it make sense?", es: "Di «porque» entre las dos. ¿Tiene sentido?");
        prove.AfterTell(Call(balance, b => b.Play("levels")), Call(gavel, g => g.Play("bangs")),
            Call(page.Heading, h => h.Ask(reason))); // which is too small to be read on the pan
        return Stage.Activity(picture.Place, script, play, Questionnaire.Beside<ProveThePoint.ProveThePointData>(), Passage.Search(new()
        {
            Play = play, Total = play.Int("numQuestions"), First = 0, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = question => Call(script, s => s.SetupQuestion(question)), AnswersPerQuestion = 2,
            CountAnswers = answers => Call(script, s => s.AnswersInAll, answers),
        }, page, [find, prove]).Concat([pan, heard.Object]));
    }

    /// <summary>Makes the balance: level until the found point weighs down the left pan, and again with a proof on the right one.</summary>
    static (FoundPhrases Claim, Animator Balance) Balance(Puppet balance)
    {
        const float arm = 118 * 0.9f, heavy = 13;
        balance.Part("chain", state: "level");
        SceneObject left = balance.Part("panL", 82, 136, "level"), right = balance.Part("panR", 318, 136, "level"),
            beam = balance.Part("beam", 200, 136, "level");
        balance.Part("!chain,panL,panR,beam,sparkles", state: "level");
        var shine = balance.Part("sparkles", state: "level");
        var claim = Passage.Finds("", "claim-roll", 65, [(640, 360)]);
        left.Add(claim.Object.Beside(2, 95));
        var game = balance.Object.Does(
            ("right", [.. Tilts((0, 0), (0.25f, heavy + 4), (0.45f, heavy - 3), (0.6f, heavy))]),
            ("levels", [.. Tilts((0, heavy), (0.45f, heavy), (0.7f, -4), (0.9f, 3), (1.1f, 0)),
                Motions.Fades(shine, (0, 0), (0.8f, 0), (1, 1))]));
        return (claim.With(game), game);

        // pans hang on the ends of the beam
        IEnumerable<ClipKeys> Tilts(params (float At, float Angle)[] keys)
        {
            const int steps = 6;
            (float At, float Angle)[] fine = [.. keys.Zip(keys.Skip(1)).SelectMany(pair => Enumerable.Range(0, steps).Select(i => (
                pair.First.At + (pair.Second.At - pair.First.At) * i / steps,
                pair.First.Angle + (pair.Second.Angle - pair.First.Angle) * Ease.InOutSine.At((float)i / steps)))), keys[^1]];
            yield return new AngleKeys(beam, fine) { Ease = Ease.Linear };
            foreach (var (pan, side) in new[] { (left, 1), (right, -1) })
            {
                var way = Motions.Moves(pan, [.. fine.Select(key =>
                {
                    var (sin, cos) = MathF.SinCos(key.Angle * MathF.PI / 180);
                    return (key.At, side * arm * (1 - cos), side * arm * sin);
                })]);
                way.Ease = Ease.Linear;
                yield return way;
            }
        }
    }

    /// <summary>Makes the gavel, which bangs once the balance is level.</summary>
    static Animator Gavel(Puppet bench)
    {
        bench.Part("bench");
        var gavel = bench.Part("gavel", 290, 18);
        var bang = bench.Part("bang", 238, 50, "bang");
        return bench.Object.Does(("bangs",
        [
            new AngleKeys(gavel, (0.5f, 0), (0.75f, -22), (0.85f, 14), (1.05f, -18), (1.15f, 14), (1.5f, 0)),
            Motions.Fades(bang, (0, 0), (0.84f, 0), (0.86f, 1), (1, 0), (1.14f, 0), (1.16f, 1), (1.4f, 0)),
        ]));
    }

    /// <summary>Lets a book slide off the pan, where what proves nothing doesn't stay.</summary>
    static IEnumerable<ClipKeys> SlidesOff(Moving book)
    {
        var (right, down) = (PanX - book.Feet.X, PanY - book.Feet.Y);
        return
        [
            Motions.Moves(book.Stand, (0, 0, 0), (0.45f, right, down), (0.6f, right, down), (0.85f, right + 90, down + 80), (1.3f, 0, 0)),
            new ScaleKeys(book.Stand, (0, 1), (0.3f, BookOnPan), (0.85f, BookOnPan), (1.3f, 1)),
            new AngleKeys(book.Stand, (0.5f, 0), (0.65f, -14), (0.85f, -50), (1.3f, 0)),
        ];
    }
}
