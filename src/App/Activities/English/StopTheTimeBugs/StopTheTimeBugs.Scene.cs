using Script = StopTheTimeBugs;

namespace NV.Baker.English;

static class StopTheTimeBugsScene
{
    const float BugSize = 70;

    /// <summary>Where the bugs are, around the landmark in its dome.</summary>
    static readonly Vector2[] _swarm = [new(606, 252), new(716, 268), new(746, 364), new(538, 450), new(536, 340), new(742, 462)];

    /// <summary>The wheels of the clock, which turn with each right answer.</summary>
    static readonly Vector2[] _gears = [new(20, 330), new(-104, 214), new(118, 480), new(1262, 320), new(1384, 208), new(1160, 474)];

    /// <summary>
    /// Time bugs make a famous place fade. Each question about a sentence chases one away, and in the end the student sees what belongs
    /// together: it learns to look at sentences closely.
    /// </summary>
    [Recipe("2-5", Trains.Sentences)]
    static Activity StopTheTimeBugs()
    {
        var play = new StateMachine("Gameplay");
        foreach (var name in (string[])["LeftAnswerText", "RightAnswerText", "CorrectAnswer", "Distractor", "PartOfQuestion",
            "PartOfCorrect", "ReviewHighlight", "QuestionGraphicDescription"]) play.Text(name);
        Var<string> skill = play.Text("SkillId"), question = play.Text("Question"), marked = play.Text("MarkedQuestion"),
            feedback = play.Text("CorrectFeedbackText"), altText = play.Text("QuestionAltText");
        Var<int> count = play.Int("NumberOfQuestions"), mode = play.Int("QuestionMode"), right = play.Int("RightAnswer");
        var answers = play.Declare<string[]>("Answers", []);
        var location = play.Declare<Vector3>("LandmarkLocation", default);
        Var<bool> hasLayer = play.Bool("HasLayer"), more = play.Bool("HasMoreToReview");

        // the bugs are between the landmark and what stands before it
        Sprite landmark = new("landmark") { Order = -3 }, layer = new() { Order = -1 };
        var place = Stage.Group("Place", new("Landmark") { landmark }, new("Before it") { layer });
        place.LocalScale = new(0, 0, 1);
        var bugs = new TimeBugs { _landmark = [landmark, layer], _bugs = [.. _swarm.Select(Bug)] };
        var swarm = Stage.Group("Bugs", bugs._bugs);
        swarm.Add(bugs);
        var script = new StopTheTimeBugs
        {
            _json = "questions", _gameplay = play, _landmark = landmark, _layer = layer,
        };

        var picture = new Sketch();
        SceneObject dome = Art.Of("time-dome", 444).At(640, 376), glass = Art.Of("dome-glass", 444).At(640, 376),
            jar = Art.Of("bug-jar#!glass", 179).At(276, 540), jarGlass = Art.Of("bug-jar#glass", 179).At(276, 540);
        var bright = Art.Of("time-dome-bright", 444).At(640, 376);
        bugs._bright = bright.Get<Sprite>()!;
        dome.Get<Sprite>()!.Order = jar.Get<Sprite>()!.Order = bugs._bright.Order = -4;
        bugs._bright.Color = Color.White.WithAlpha(0);
        bugs._jar = jar;
        var around = Stage.Group("Around", dome, bright, glass, jar, jarGlass);
        Animator[] gears = [.. _gears.Select((gear, i) =>
            Art.Scenery($"clock-tower#gear{i + 1}", gear.X, gear.Y,
                wheel => [new AngleKeys(wheel.Body, (0, 0), (2, i % 2 == 0 ? 360 : -360))]))];
        var (mascot, speech, heard) = (picture.Mascot.With(gears), Paper.Speech("Stop the time bugs!", most: 520), Prompts.Heard());
        var bubble = speech._paper.Object;
        var board = picture.Answers("answer", Motions.SwingBy(5));
        Exercise[] kinds =
        [
            Kind("Statement", Voice.Asks(play, "Stop a time bug! Tap the right answer.",
                es: "¡Detén un insecto! Toca la respuesta correcta.", board, heard)),
            Kind("Gap", Voice.Asks(play, "Stop a time bug! Tap the missing word.", es: "¡Detén un insecto! Toca la palabra que falta.",
                board, heard)),
        ];
        var review = Stage.Group("Review");
        review.IsActive = false;
        play.States =
        [
            .. States.OneOfSeveral(new()
            {
                Play = play, First = 0, Total = count, AreMixed = true, SetUp = dataset => Call(script, s => s.Setup(dataset)),
                Next = question => Call(script, s => s.SetupQuestion(question)),
                Number = number => Call(script, s => s.NumberOf(number), number),
                Review =
                [
                    .. States.Told("Safe", next: "Review", new Hide(board.Object), Call(bugs, b => b.Cheer()),
                        Voice.Say("You stopped the time bugs! This place is safe.",
                            es: "¡Detuviste a los insectos! Este lugar está a salvo.")),
                    new("Review")
                    {
                        new Hide(place, swarm, around), new Show(review), Lists("ReviewHeaderLeft", isLeft: true),
                        Lists("ReviewHeaderRight", isLeft: false), Voice.Say("Look what belongs together.", es: "Mira lo que va junto."),
                        Then("Turn"),
                    },
                    new("Turn")
                    {
                        Call(script, s => s.ReviewFurther(), more), new If(more, "More", "Done"), On("More", "Review"), On("Done", "End"),
                    },
                ],
            }, mascot, kinds, mode,
            [
                new("Arrive")
                {
                    Call(bugs, b => b.InDome(location), location), new MoveTo { Target = place, Position = location },
                    new If(hasLayer, "Layer", "None"), On("Layer", "Layer"), On("None", "Appear"),
                },
                new("Layer") { Call(script, s => s.ShowLayer("landmark-front")), Then("Appear") },
                new("Appear") { Call(bugs, b => b.ShowLandmark()), Then("Swarm") },
                .. States.Told("Swarm", next: "Next", Call(bugs, b => b.Come(count)),
                    Voice.Introduce("Oh no, time bugs! They make this place fade away.",
                    es: "¡Oh, no! Los insectos del tiempo borran este lugar.")),
            ]),
            .. States.Told("Explain", next: "Following", Call(bugs, b => b.Leave()), Call(speech, b => b.Show(feedback)),
                Call(mascot, m => m.Say(feedback)), new SetAccessibilityText { GameObject = bubble, Text = "" }),
        ];
        return Stage.Activity($"{picture.Place}#!{string.Join(',', gears.Select((_, i) => $"gear{i + 1}"))}", script, play,
            Questionnaire.Beside<StopTheTimeBugs.QuestionData>(first: 0)
            .SayingOnly("Question", "CorrectAnswer", "Distractor", "CorrectFeedbackText")
            .With(Table.Beside("questions").Select(row => Script.Spoken(row["Question"]))),
            [.. gears.Select(gear => gear.Object), place, swarm, around, heard.Object, board.Object, mascot.Object,
                speech.Object.Beside(162, -30), review]);

        Exercise Kind(string name, MachineAction[] ask)
        {
            var kind = Exercises.Choice(play, board, [skill],
                [
                    Call(heard, h => h.Show(question)), Call(script, s => s.MarkedQuestion, marked), Call(speech, b => b.Show(marked)),
                    new SetAccessibilityText { GameObject = bubble, Text = altText }, Call(script, s => s.Answers, answers),
                    Call(script, s => s.RightAnswer, right),
                    Call(board, b => b.DealInOrder(skill, answers, right)),
                ], ask);
            (kind.Name, kind.Next, kind.Wrong) = (name, "Explain", [.. kind.Wrong, Call(bugs, b => b.Laugh())]);
            return kind;
        }

        MachineAction[] Lists(string header, bool isLeft)
        {
            const string Between = "\n<size=30%>\n<size=100%>";
            var heading = Texts.Title("", 38);
            var title = new SmartText { _autoResizeCollider = false };
            heading.Add(title);
            var text = Texts.Passage("", 30, 412, TextAlignment.TopLeft);
            var words = text.TextComponent;
            (words.LineSpacing, words.AutoSize, words.MinSize, words.MaxSize, words.BoxSize) =
                (0.88f, true, words.Size / 2, words.Size, Stage.Units(412, 336)); // long sentences are written smaller
            review.Add(Paper.Card(452, 436, 36, heading.Beside(0, -176), text.Object.Beside(0, 34)).Reads().At(isLeft ? 402 : 878, 392));
            Var<string> titled = play.Text(header), written = play.Text(header + " text");
            var items = play.Declare<string[]>(header + " items", []);
            return
            [
                Call(title, t => t.SetText(titled, true)), Call(script, s => s.Reviewed(isLeft), items),
                new Join { Items = items, Into = written, Between = Between }, Call(text, t => t.SetText(written, true)),
            ];
        }
    }

    static SceneObject Bug(Vector2 place)
    {
        var bug = Art.Picture("time-bug", BugSize).At(place.X, place.Y);
        bug.Get<Sprite>()!.Order = -2;
        bug.IsActive = false;
        return bug;
    }
}
