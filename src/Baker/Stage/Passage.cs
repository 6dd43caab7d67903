namespace NV.Baker;

/// <summary>A sheet with a passage that scrolls, and whoever asks about it.</summary>
/// <param name="Text">Whose links can be tapped.</param>
/// <param name="Heading">The question, and what to do.</param>
/// <param name="Finds">Where phrases go that are found, if anywhere.</param>
/// <param name="Answers">What can be chosen beside it, in the place of these.</param>
/// <param name="Picture">The table with the sheet.</param>
public sealed record Reading(SceneObject Object, LinkedPassage Text, Mascot Guide, PassageHeading Heading, PassagePaper Paper,
    PassageLesson Lesson, FoundPhrases? Finds, ChoiceBoard Answers, Sketch Picture)
{
    /// <summary>The objects that the scene holds of it.</summary>
    public IEnumerable<SceneObject> Things =>
        ((SceneObject[])[.. Picture.Layers.Select(layer => layer.Root), Object, Paper._beside]).Distinct();
}

/// <summary>An example for <see cref="Passage.TriesOut"/>.</summary>
/// <param name="Text">Stands above the lines, if there is any.</param>
/// <param name="Result">What follows from them.</param>
public sealed record LessonExample(Var<string> Question, Var<string> Text, (Var<string> Line, Var<string> Tells)[] Lines,
    Var<string> Result);

/// <summary>Makes passages to be read, searched and marked.</summary>
public static partial class Passage
{
    internal static readonly Color _wash = "#F1F4FC";

    /// <summary>The title of a passage, set while the activity runs.</summary>
    public static SmartText PageTitle() => OnPage(Texts.Heading("", 36));

    /// <summary>The line that says who wrote a passage, or what its picture shows.</summary>
    public static SmartText PageCaption() => OnPage(Texts.Paragraph("", 28), Colors.SoftInk);

    static SmartText OnPage(SceneObject line, Color? color = null)
    {
        if (color is { } other) line.Get<Label>()!.Color = other;
        var text = line.GetOrAdd<SmartText>();
        text._autoResizeCollider = false;
        return text;
    }

    /// <summary>The same words behind those of a passage, on which whole parts can be highlighted.</summary>
    public static SmartText SameBehind(SmartText passage)
    {
        var front = passage.TextComponent;
        var text = new SmartText { _autoResizeCollider = false };
        passage.Object.Add(new SceneObject("Behind")
        {
            Rectangle.Filling(), text, new Label("") { Size = front.Size, Alignment = front.Alignment, LineSpacing = front.LineSpacing,
                Color = Colors.PaperColor, Order = -2 },
        });
        return text;
    }

    /// <summary>Asks for all right phrases of a passage, in any order.</summary>
    /// <param name="say">What to do.</param>
    /// <param name="offer">Shows the passage and says what is right: see <see cref="LinkedPassage.OfferClues"/>.</param>
    /// <param name="question">What the student is to answer by them.</param>
    public static Exercise Find(StateMachine play, Reading reading, Var<string> skill, string say, string es, MachineAction offer,
        Var<string>? question = null) => Find(play, reading, skill, say, es, [offer], question);

    /// <param name="offer">Left out if the same phrases are offered as before.</param>
    public static Exercise Find(StateMachine play, Reading reading, Var<string> skill, string say, string es, MachineAction[] offer,
        Var<string>? question = null)
    {
        var passage = reading.Text;
        var tapped = play.Thing("Phrase");
        Var<bool> isComplete = play.Bool("IsAllFound"), isThere = play.Bool("IsThere");
        var (asked, ask) = Ask(play, reading, say, es, question);
        return new(skill)
        {
            Name = "Find", Show = [.. asked, ShowBeside(reading, reading.Finds?.Object), .. offer,
                Call(passage, p => p.HasRight, isThere)],
            IsAskable = isThere, Needs = TextsNeeded.ReadBy(offer), Extras = question is null ? [] : [question],
            Answers = passage.Object, AreNamed = true, Ask = ask,
            Answer = [new WaitForAnyInput { ParentObject = passage.Object, StoreClickedGameObject = tapped }],
            Judge =
            [
                Call(passage, p => p.NumberOf(tapped), play.Int("Response")), Call(passage, p => p.CompletedBy(tapped), isComplete),
                new IsGameObjectCorrect { GameObject = tapped, IsCorrect = play.Bool("IsRight") },
            ],
            Wrong = [Call(passage, p => p.ShowWrong(tapped))], IsComplete = isComplete, Found = [Call(passage, p => p.ShowRight(tapped))],
            Tell = [Call(passage, p => p.ShowMissing())],
        };
    }

    /// <summary>Asks for one of several answers below the passage.</summary>
    public static Exercise Choose(StateMachine play, Reading reading, Var<string> skill, string say, string es, Var<string>? question,
        Var<string> right, params Var<string>[] wrong)
    {
        var (asked, ask) = Ask(play, reading, say, es, question);
        var board = reading.Answers.Spoken();
        var choice = Exercises.Choice(play, board, [skill], [.. asked, ShowBeside(reading, board.Object),
            Call(reading.Text, t => t.RevealRight()), new CallMethod(board, nameof(ChoiceBoard.Deal), [skill, right, .. wrong])], ask);
        choice.Name = "Choose";
        return choice;
    }

    /// <summary>A whole activity in which students search a passage.</summary>
    /// <param name="introduction">What comes before the first question; it leads on to the state "Next".</param>
    public static IEnumerable<SceneObject> Search(Rounds rounds, Reading reading, Exercise[] exercises, params State[] introduction)
    {
        var passage = exercises.SelectMany(exercise => exercise.Needs).Distinct().ToArray();
        foreach (var exercise in exercises) exercise.Needs = passage;
        rounds.Play.States = States.Questions(rounds, reading.Guide, exercises, false, introduction);
        return reading.Things;
    }

    /// <summary>
    /// What a machine of its own says before the first question: a sentence, and a solved example. They are short: the student wants to
    /// know what to do, and the arrow of the bar leads on at once.
    /// </summary>
    /// <param name="next">The state that follows, most of the time "Next".</param>
    /// <param name="begin">Shows what is seen meanwhile.</param>
    public static State[] Explains(StateMachine play, StateMachine intro, Reading reading, string next, MachineAction[] begin,
        (string Say, string Es) rule, (string Say, string Es) example)
    {
        intro.States =
        [
            new("Wait") { On("Begin", "Explain") },
            new("Explain") { Call(reading.Heading, h => h.Ask("")), Voice.Introduce(rule.Say, rule.Es), Then("Example"),
                On("Stop", "Wait") },
            new("Example") { Voice.Introduce(example.Say, example.Es), Then("Done"), On("Stop", "Wait") },
            new("Done") { new Send("Introduced", play), Then("Wait") },
        ];
        return
        [
            new("Introduce")
            {
                new SetNavBarNextButtonDisplay { CenterButtonStyle = NavBarManager.NextButtonStyle.NEXT_STEP },
                new SetNavBarNextButtonEnabled(), States.Skips(), begin, new Send("Begin", intro), On("Introduced", "Introduced"),
                On("Skip", "Introduced"),
            },
            new("Introduced") { new SetNavBarNextButtonEnabled { IsEnabled = false }, new Send("Stop", intro), Then(next) },
        ];
    }

    /// <summary>
    /// Examples that the student tries out before the first question, on the same paper: whoever taps a line hears what it tells, and at
    /// last what follows from all of them.
    /// </summary>
    /// <param name="begin">Sets the variables.</param>
    public static State TriesOut(StateMachine play, StateMachine intro, Reading reading, string next, MachineAction[] begin, string say,
        string es, params LessonExample[] examples)
    {
        var (lesson, passage) = (reading.Lesson, reading.Text);
        Var<string[]> lines = intro.Declare<string[]>("Lines", []), told = intro.Declare<string[]>("Told", []);
        var tapped = intro.Thing("Tapped");
        var (isComplete, all) = (intro.Bool("IsAllTapped"), intro.Text("AllLines"));
        intro.States =
        [
            new("Wait") { On("Begin", "Example 1") },
            .. examples.SelectMany((example, i) =>
            {
                var (shown, ask) = Ask(intro, reading, say, es, example.Question);
                string name = $"Example {i + 1}", after = i + 1 < examples.Length ? $"Example {i + 2}" : "Done";
                return (State[])
                [
                    new(name)
                    {
                        new Gather(lines, [.. example.Lines.Select(line => line.Line)]), new Join(lines, all),
                        new If(all, "==", "", "Nothing"), On("Nothing", after),
                        new Gather(told, [.. example.Lines.Select(line => line.Tells)]),
                        Call(lesson, l => l.Offer(example.Text, lines, told)), shown, Then(name + ": Ask"),
                    },
                    new(name + ": Ask") { ask, Then(name + ": First") }, // the question's clip is there by now
                    new(name + ": First") { Tapped(), Then(name + ": Tell") },
                    new(name + ": More") { Tapped(), States.StillMore(), Then(name + ": Tell") },
                    new(name + ": Tell")
                    {
                        Call(passage, p => p.CompletedBy(tapped), isComplete), Call(lesson, l => l.TellOf(tapped)),
                        new If(isComplete, "Done", "More"), On("Done", name + ": End"), On("More", name + ": More"),
                    },
                    new(name + ": End") { Call(lesson, l => l.Conclude(example.Result)), Then(after) },
                ];
            }),
            new("Done") { new Send("Introduced", play), Then("Wait") },
        ];
        return new("Introduce")
        {
            begin, ShowBeside(reading, reading.Finds?.Object), new Send("Begin", intro), On("Introduced", next),
        };

        WaitForAnyInput Tapped() => new() { ParentObject = passage.Object, StoreClickedGameObject = tapped, TakesEarly = true };
    }

    /// <summary>Writes lines on the empty paper, and says them.</summary>
    public static MachineAction[] Tells(StateMachine play, Reading reading, Var<string> title,
        params (Var<string> Line, Var<string> Part)[] lines)
    {
        Var<string[]> texts = play.Declare<string[]>("Lines", []), parts = play.Declare<string[]>("Parts", []);
        return [new Gather(texts, [.. lines.Select(line => line.Line)]), new Gather(parts, [.. lines.Select(line => line.Part)]),
            Call(reading.Lesson, l => l.Tell(title, texts, parts))];
    }

    /// <summary>Shows something beside a passage, in the place of what stood there.</summary>
    public static MachineAction ShowBeside(Reading reading, SceneObject? shown) => Show(reading, shown, withPage: true);

    /// <summary>Shows something in the place of a passage and of all beside it.</summary>
    public static MachineAction ShowInstead(Reading reading, SceneObject shown) => Show(reading, shown, withPage: false);

    static CallMethod Show(Reading reading, SceneObject? shown, bool withPage)
    {
        if (shown is { Parent: null }) reading.Paper._beside.Add(shown);
        return Call(reading.Paper, p => p.Show(shown, withPage));
    }

    /// <summary>Shows a question and what to do; then says it, from the second time on only the question.</summary>
    /// <param name="heard">What is said after that each time.</param>
    public static (MachineAction[] Show, MachineAction[] Say) Ask(StateMachine play, Reading reading, string say, string es,
        Var<string>? question = null, params Var<AudioClip?>[] heard)
    {
        var clip = play.Declare<AudioClip?>("QuestionClip");
        return ([Call(reading.Heading, h => h.Ask(question ?? ""))],
        [
            Call(reading.Heading, h => h.Clip, clip),
            .. Voice.Once(play, say, new() { English = Voice.Say(say), EnglishText = say, Spanish = Voice.Di(es), SpanishText = es,
                Words = question is null ? heard : [clip, .. heard], WaitForCompletion = false }),
        ]);
    }

    /// <summary>A loudspeaker that reads a passage aloud.</summary>
    /// <param name="end">The text that follows a picture.</param>
    static SceneObject PassageReader(SmartText text, SmartText? title, SmartText? end = null)
    {
        text.Object.Add(new CuePointHighlighter());
        var reader = Controls.RoundButton("speaker", Colors.Blue, 52);
        reader.Add(new Clickable());
        reader.Add(new LeavesTyping());
        reader.Add(new PassageReader { _text = text, _title = title, _end = end });
        return reader.Reads("Read aloud");
    }

    /// <summary>Puts a loudspeaker on the upper corner of a card with a text.</summary>
    internal static SceneObject WithLoudspeaker(this SceneObject card, float width, float height, SmartText text, SmartText title,
        SmartText? end = null)
    {
        card.Add(PassageReader(text, title, end).Beside(width / 2 - 10, 10 - height / 2));
        return card;
    }

    /// <summary>A text whose links can be tapped.</summary>
    internal static SceneObject Linked(float width, float size, float lineHeight, bool marksPhrases)
    {
        var words = new Label("") { Size = size / Controls.PixelsPerInterfaceUnit, Color = Colors.Ink, Alignment = TextAlignment.TopLeft,
            LineSpacing = lineHeight / size / FontFace.Reading.LineHeight };
        var text = new SceneObject("Text")
        {
            Controls.Area(width, 10), words, new SmartText { HighlightColor = Colors.ReadColor, _autoResizeCollider = false },
            new SortingGroup(),
            new LinkedPassage
            {
                _looks = [new() { Ground = marksPhrases ? _wash : Color.Clear }, Look("#CBDBFD", Colors.BlueColor, 5),
                    Look("#D9F5E4", Colors.LeafColor, 4, Colors.LeafText), Look(Colors.CoralTint, Colors.CoralColor, 4)],
                _active = Look(Colors.BlueTint, "#8DB1F7", 3), _rightSign = "check", _wrongSign = "cross",
            },
        };
        text.Rectangle!.Pivot = new(0.5f, 1);
        text.Layer = Layers.IgnorePointer; // its phrases lie behind it
        return text;

        static PhraseLook Look(Color ground, Color line, float height, Color ink = default) =>
            new() { Ground = ground, Line = line, LineHeight = height / Controls.PixelsPerInterfaceUnit, Ink = ink };
    }
}
