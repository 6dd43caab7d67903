namespace NV.Baker.English;

static class LostCauseScene
{
    /// <summary>How many answers each passage asks for: an effect, its cause, and what joins them.</summary>
    const int Each = 3;

    const float BoxWidth = 290, BoxHeight = 92, BoxX = 315, CausePlace = 168, EffectPlace = 444, TappedPlace = 268, LineSpacing = 0.82f;

    /// <summary>
    /// The student drags an effect and its cause out of a passage into their boxes, finds the words that join them, and learns to see what
    /// follows from what.
    /// </summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity LostCause()
    {
        var play = new StateMachine("Activity");
        Var<string[]> passages = play.Declare<string[]>("Passages", []), linked = play.Declare<string[]>("LinkedPassages", []),
            offered = play.Declare<string[]>("OfferedPhrases", []),
            signals = play.Declare<string[]>("LinkedSignalWords", []), right = play.Declare<string[]>("RightPhrases", []),
            answers = play.Declare<string[]>("Answers", []);
        Var<int> question = play.Int("Question"), number = play.Int("QuestionNum"), total = play.Int("PassageCount");
        play.Int("ProgressCount");
        Var<string> plain = play.Text("CompletedParagraph"), text = play.Text("LinkedParagraph"), given = play.Text("Given"),
            skill = play.Text("Skill"), inBox = play.Text("InBox");
        Var<bool> isComplete = play.Bool("IsComplete"), isThere = play.Bool("IsThere");

        var picture = new Sketch();
        var (run, tips) = MarbleRun(picture.Puppet("run"));
        var page = picture.Reading((715, 72, 430, 100), null, Boards.Labels(), new(MarksPhrases: true));
        var tile = Paper.WordTile("", BoxWidth, BoxHeight, 28).Draggable();
        var words = tile.GetBelow<Label>()!;
        (words.Wrap, words.Alignment, words.LineSpacing, words.BoxSize) = (true, TextAlignment.Center, LineSpacing,
            new Vector2(BoxWidth - 24, BoxHeight) / Stage.PixelsPerUnit);
        words.Object.Add(new SmartText());
        var (cause, causeVerdict) = Box("cause");
        var (effect, effectVerdict) = Box("effect");
        SceneObject causeBoard = Captioned(cause, "Cause", Colors.Ink), effectBoard = Captioned(effect, "Effect", Colors.White);
        var script = new LostCause { _json = "questions", _activityFsm = play, _textHighlightColor = Colors.LeafText,
            _dropZones = [cause.Get<DropZone>()!, effect.Get<DropZone>()!] };
        var tray = new TappedPhrase
        {
            _script = script, _passage = page.Text, _tile = tile, _more = Voice.Say("Right. There is one more."),
            _moreInSpanish = Voice.Di("Bien. Hay otra más."), _drag = Voice.Say("Drag it into its box."),
            _dragInSpanish = Voice.Di("Arrástralo a su caja."),
        };
        var waiting = Stage.Group("Tapped", []).At(BoxX, TappedPlace);
        waiting.Add(tray);
        tile.LocalPosition = waiting.LocalPosition - new System.Numerics.Vector3(0, 0, 0.6f);
        var boxes = Stage.Group("Boxes", waiting, causeBoard.At(BoxX, CausePlace), effectBoard.At(BoxX, EffectPlace), tile);
        play.Declare<SceneObject?[]>("CauseBoxes", [cause]);
        play.Declare<SceneObject?[]>("EffectBoxes", [effect]);
        play.Thing("LinkedParagraphText", page.Text.Object);
        play.Thing("ListenButton");
        play.Bool("ForceCorrect");

        var signal = Passage.Find(play, page, skill, "Tap the words that join a cause and its effect.",
            es: "Toca las palabras que unen una causa y su efecto.", Call(page.Text, t => t.OfferLinks(text, right)));
        signal.Helps = Voice.Hint("They stand right before the cause or the effect.", es: "Están justo antes de la causa o del efecto.");
        signal.BeforeShow(new Pick(signals, number, text), Call(script, s => s.CorrectSignals, right));
        signal.AfterShow(Call(script, s => s.SetupAutomation(page.Text.Object, 2)));
        signal.AfterShow(new Show(boxes));
        signal.AfterTell(Call(run, r => r.Play("rings")), Call(script, s => s.HighlightCorrectSignalWords()));

        var things = Passage.Search(new()
        {
            Play = play, Total = total, First = 0, AnswersPerQuestion = Each, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            CountQuestions = count => Call(script, s => s.QuestionCount, count),
            CountAnswers = answers => Call(script, s => s.Steps, answers),
            Number = turn => Call(script, s => s.NumberOf(turn), turn),
        }, page, [Drag(true, effect, effectVerdict), Drag(false, cause, causeVerdict), signal]);
        return Stage.Activity(picture.Place, script, play, Questionnaire.Beside<LostCauseQuestion>(), things);

        MachineAction[] Empty(SceneObject box, Verdict verdict) => [Call(tray, t => t.Fill(box, "")), Call(verdict, v => v.Forget())];

        Exercise Drag(bool isEffect, SceneObject box, Verdict verdict)
        {
            var (asked, ask) = isEffect
                ? Passage.Ask(play, page, "Tap the effect, and drag it into its box.",
                    es: "Toca el efecto y arrástralo a su caja.")
                : Passage.Ask(play, page, "What caused it? Drag it into its box.",
                    es: "¿Qué lo causó? Arrástralo a su caja.");
            return new(skill)
            {
                Name = isEffect ? "Effect" : "Cause", IsAskable = isThere,
                Show =
                [
                    new Set(number, question), new Pick(passages, number, plain), new Pick(linked, number, text), .. asked,
                    .. isEffect ? [.. Empty(cause, causeVerdict), .. Empty(effect, effectVerdict)] : (MachineAction[])[],
                    // of the passage before
                    Passage.ShowBeside(page, boxes), Call(script, s => s.Begin(number)),
                    Call(script, s => s.Has(isEffect), isThere), Call(script, s => s.Skill, skill),
                    Call(script, s => s.PhrasesOf(isEffect), right), Call(page.Text, t
                    => t.OfferLinks(text, right)),
                    Call(script, s => s.SetupAutomation(page.Text.Object, isEffect ? 0 : 1)),
                ],
                Ask = ask,
                Answer =
                [
                    Call(script, s => s.PrepareDropZones(isEffect)), Call(tray, t => t.Open()),
                    new WaitForDragAndDropInput { Dragables = new([tile]), DropZones = new([box]), HoverColor = null,
                        InteractionType = DragInteractionStates.DropOnZone },
                ],
                IsComplete = isComplete, Found = [Call(tray, t => t.Collect(box, isEffect))],
                Judge = [Call(script, s => s.IsDropRight, play.Bool("IsRight")), Call(script, s => s.Dropped, given),
                    Call(script, s => s.Wanted(isEffect), answers), Call(script, s => s.IsComplete(isEffect), isComplete),
                    Call(script, s => s.Phrases, offered), .. Exercises.Record(given, offered, answers)],
                Wrong = [Call(verdict, v => v.ShowWrong()), isEffect ? Call(tips, t => t.Play("effect")) : Call(tips, t => t.Play("cause")),
                    Call(box.Parent!.Get<Animator>()!, b => b.Play("tips")), Call(tray, t => t.TipOut())],
                Helps = isEffect ? Voice.Hint("The effect is what happened.", es: "El efecto es lo que pasó.")
                    : Voice.Hint("The cause tells why it happened.", es: "La causa dice por qué pasó."),
                Tell = [Call(script, s => s.ForceSecondIncorrect(isEffect)), Call(script, s => s.TextOf(isEffect, true), inBox),
                    Call(tray, t => t.Fill(box, inBox)),
                    Call(verdict, v => v.ShowRight()), .. isEffect ? (MachineAction[])[] : [Call(run, r => r.Play("runs"))]],
            };
        }
    }

    /// <summary>
    /// A marble "runs" from the cause to the effect, and goes on until it "rings" the bell. The boards tip out what doesn't belong there.
    /// </summary>
    static (Animator Run, Animator Boards) MarbleRun(Puppet run)
    {
        const float slope = 0.6f;
        run.Part("shadow,posts,rails,bowl");
        var bell = run.Part("bell", 76, 484);
        run.Part("funnel");
        var marble = run.Add(Art.Picture("marble", 46), 245, 8);
        SceneObject cause = run.Part("cause", 165, 142), effect = run.Part("effect", 165, 418);
        var game = run.Object.Does(
            ("runs", Rolls((0, 245, 8), (0.2f, 245, 60), (0.25f, 262, 180), (0.25f + slope, 62, 219), (0.95f, 54, 247),
                (0.95f + slope, 272, 278), (1.6f, 272, 370))),
            ("rings", [.. Rolls((0, 268, 471), (0.45f, 150, 489), (0.55f, 138, 508), (0.7f, 160, 500), (0.85f, 154, 527)),
                new AngleKeys(bell, (0.52f, 0), (0.65f, -24), (0.85f, 20), (1.05f, -14), (1.25f, 9), (1.45f, -4), (1.65f, 0))]));
        game.States[^1].Add(Then("waits")); // also when the next text is there already
        return (game, run.Object.Does(("cause", [Tips(cause)]), ("effect", [Tips(effect)])));

        ClipKeys[] Rolls(params (float At, float X, float Y)[] way)
        {
            var (moves, angles, angle) = (new List<(float, float, float)>(), new List<(float, float)>(), 0f);
            foreach (var (i, (at, x, y)) in way.Index())
            {
                if (i > 0) angle -= (x - way[i - 1].X) * 360 / (MathF.PI * 46);
                moves.Add((at, x - 245, y - 8));
                angles.Add((at, angle));
            }
            var keys = Motions.Moves(marble, [.. moves]);
            keys.Ease = Ease.Linear;
            return [keys, new AngleKeys(marble, [.. angles]) { Ease = Ease.Linear }];
        }
    }

    static AngleKeys Tips(SceneObject box) => new(box, (TappedPhrase.SeenTime, 0), (TappedPhrase.SeenTime + 0.15f, -13), (0.8f, -13),
        (1, 0));

    /// <summary>A box on its board, which tips.</summary>
    static SceneObject Captioned(SceneObject box, string caption, Color color)
    {
        var board = Stage.Group(caption, Texts.Of(caption, 28, color).Beside(0, -67), box);
        board.Does(("tips", [Tips(board)]));
        return board;
    }

    /// <summary>Makes a box, whose first part takes the text of what is dropped there.</summary>
    static (SceneObject Box, Verdict Verdict) Box(string name)
    {
        var text = Texts.Fitting(28, BoxWidth - 24, BoxHeight - 12);
        text.Get<Label>()!.LineSpacing = LineSpacing;
        text.Add(new SmartText());
        text.LocalPosition -= new System.Numerics.Vector3(0, 0, 0.1f);
        var verdict = Boards.JudgedCard(BoxWidth, BoxHeight, words: 60);
        return (new SceneObject(name) { text, verdict.Object,
            new BoxCollider(BoxWidth / Stage.PixelsPerUnit, BoxHeight / Stage.PixelsPerUnit), new DropZone { IsOn = false } }, verdict);
    }
}
