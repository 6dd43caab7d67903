using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>A paper with a passage that scrolls, and above it whoever asks about it.</summary>
/// <param name="Text">Whose links can be tapped.</param>
/// <param name="Heading">The question, and what to do.</param>
/// <param name="Finds">Tiles below it for what is found, if there are any.</param>
/// <param name="Answers">What can be chosen below it, in the place of the tiles.</param>
public sealed record Reading(SceneObject Object, LinkedPassage Text, Mascot Guide, PassageHeading Heading, PassagePaper Paper,
    PassageLesson Lesson, FoundPhrases? Finds, ChoiceBoard Answers)
{
    /// <summary>The table with the sheet, if there is one.</summary>
    internal Sketch? Picture { get; init; }

    /// <summary>All that the scene holds of it.</summary>
    public IEnumerable<SceneObject> Things =>
        ((SceneObject[])[.. Picture?.Layers.Select(layer => layer.Root) ?? [], Object, Paper._below]).Distinct();
}

/// <summary>An example for <see cref="Passage.TriesOut"/>.</summary>
/// <param name="Text">Stands above the lines, if there is any.</param>
/// <param name="Result">What follows from them.</param>
public sealed record LessonExample(Var<string> Question, Var<string> Text, (Var<string> Line, Var<string> Tells)[] Lines,
    Var<string> Result);

/// <summary>Passages to be read, searched and marked.</summary>
public static partial class Passage
{
    const float HeadingHeight = 118, ReadingTop = 32, ReadingWidth = Stage.WidestCard, ReadingEnd = 612;

    /// <summary>The height that <see cref="Finds"/> need below a passage.</summary>
    public const float FindsHeight = 116;

    /// <summary>Things below a passage end here, because on a narrow screen the next button lies below.</summary>
    const float BelowEnd = 592;

    internal static readonly Color _wash = "#F1F4FC";

    /// <summary>
    /// A passage on paper, from the top of the play area down, with the guide's question above it. Phrases show themselves only under the
    /// pointer, unless <paramref name="marksPhrases"/> says that all are to be seen.
    /// </summary>
    /// <param name="finds">What <see cref="Finds"/> made.</param>
    /// <param name="answers">The largest number of answers to choose from.</param>
    /// <param name="title">Made by <see cref="PageTitle"/>, if the script has one.</param>
    /// <param name="caption">The same for a line below that.</param>
    public static Reading Reading(float size = 32, float lineHeight = 56, bool marksPhrases = false, Mascot? guide = null,
        FoundPhrases? finds = null, int answers = 4, SmartText? title = null, SmartText? caption = null)
    {
        const float edge = 44, bar = 36, picture = 104, height = ReadingEnd - ReadingTop; // bar: what the scroll bar takes
        guide ??= Cast.Guide();
        guide.Object.Beside(-ReadingWidth / 2 + 72, -height / 2 + 60);
        var question = Texts.Fitting(33, ReadingWidth - 180 - picture, HeadingHeight - 18);
        question.Get<Label>()!.Alignment = TextAlignment.Left;
        var heading = new PassageHeading { _word = question.Get<Label>()! };
        question.ReadsFirst().Add(heading);
        const float width = ReadingWidth - 2 * edge + 6;
        const float above = 14, aside = 10; // for signs at the ends of lines
        var text = Linked(width - bar - aside, size, lineHeight, marksPhrases); // as the page makes it: phrases are placed before
        var line = Art.Shaped("Line", new(ReadingWidth, 3, 0, "#E3EAF5")).Beside(0, HeadingHeight - height / 2);
        const float room = height - HeadingHeight - 28 + above;
        var page = Texts.Scrolling(width, room,
            [.. new[] { title, caption }.OfType<SmartText>().Select(line => line.Object), text]);
        page.GetBelow<Column>()!.Padding = new(0, 0, aside / Controls.PixelsPerInterfaceUnit, above / Controls.PixelsPerInterfaceUnit);
        page.Rectangle!.Pivot = new(0.5f, 1);
        question.Beside(54 - picture / 2, 60 - height / 2);
        page.Beside(3, HeadingHeight / 2 + 4 - above / 2 - room / 2);
        var reader = PassageReader(text.Get<SmartText>()!, title, picture).Beside(ReadingWidth / 2 - 20 - picture / 2, 60 - height / 2);
        var card = Paper.Card(ReadingWidth, height, 36, line, guide.Object, question, reader, page)
            .At(Stage.MiddleX, ReadingTop + height / 2);
        var paper = new PassagePaper { _surface = card.Child("Face/Surface")!.Get<Sprite>()!, _lip = card.Child("Lip")!.Get<Sprite>()!,
            _view = page.Rectangle, _line = line, _reader = reader, _below = Stage.Group("Below") };
        card.Add(paper);
        var passage = text.Get<LinkedPassage>()!;
        passage._found = finds;
        var lesson = new PassageLesson { _heading = heading, _passage = passage, _guide = guide };
        card.Add(lesson);
        card.Add(new LongText());
        return new(card, passage, guide, heading, paper, lesson, finds, Answers(answers));
    }

    /// <summary>The title of a passage, set while the activity runs.</summary>
    public static SmartText PageTitle() => OnPage(Texts.Heading("", 36));

    /// <summary>Who wrote a passage, or what its picture shows.</summary>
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

    /// <summary>
    /// Tiles for what is found in a passage, each with a thing that plays along: <c>Finds("window", motion: Becomes("window-open"))</c>.
    /// The fewer there are, the wider they are.
    /// </summary>
    /// <param name="withWords">
    /// False for whole sentences, which are too long for a tile: then only the thing shows that one was found.
    /// </param>
    public static FoundPhrases Finds(string thing, int most = 3, Motion? motion = null, bool withWords = true,
        [CallerFilePath] string recipe = "")
    {
        const float height = FindsHeight, gap = 16, widest = 560, top = BelowEnd - height;
        var rows = Enumerable.Range(1, most).Select(count =>
        {
            var width = withWords ? Math.Min((ReadingWidth - (count + 1) * gap) / count, widest) : 150;
            return Stage.Group("Row", Enumerable.Range(0, count)
                .Select(i => Tile(width).Beside((i - (count - 1) / 2f) * (width + gap), 0)));
        }).ToArray();
        foreach (var row in rows) row.IsActive = false; // until it is known how many there are
        var group = Stage.Group("Finds", rows).At(Stage.MiddleX, top + height / 2);
        var board = new FoundPhrases { _rows = rows };
        group.Add(board);
        group.LocalPosition += new Vector3(0, 0, -0.5f); // phrases fly over the passage
        return board;

        SceneObject Tile(float width)
        {
            const float thingHeight = 60, margin = 9, most = 34;
            var moving = Boards.Thing(thing, thingHeight, new(Stage.MiddleX, top + height / 2), false, recipe);
            moving.Stand.Beside(0, thingHeight / 2);
            var game = Boards.Game(moving, motion ?? Motions.Hop, Motions.Shake, null);
            var thingWidth = moving.Stand.GetAllBelow<Sprite>().Max(look => look.Size.X) * Stage.PixelsPerUnit; // also of what it becomes
            var scale = withWords ? Math.Min(1, width / 6 / thingWidth) : 1;
            thingWidth *= scale;
            var place = Stage.Group("Thing", moving.Stand).Scaled(scale).Beside(withWords ? margin + (thingWidth - width) / 2 : 0, 0);
            SceneObject[] on = [place];
            Label? words = null;
            if (withWords)
            {
                var text = Texts.Fitting(most, width - thingWidth - 3 * margin, height + 4);
                words = text.Get<Label>()!;
                (words.MinSize, words.Overflow) = (Boards.LeastWord / Stage.PixelsPerFontSize,
                    TextOverflow.Ellipsis); // it all stands in the passage
                on = [place, text.Beside((thingWidth + margin) / 2, 0)];
            }
            SceneObject full = Paper.Raised("Full", new(width, height, 24, Colors.Sun, Lip: 6), on),
                faint = Art.Of(thing, thingHeight, recipe),
                empty = new("Empty") { Dragging.Dotted(width, height, Colors.White.WithAlpha(0.55f), "#8FA5CC"), faint };
            faint.Get<Sprite>()!.Color = Colors.White.WithAlpha(0.35f);
            full.Add(game);
            full.IsActive = false;
            return new("Found") { empty, full, new FoundPhrase { _empty = empty, _full = full, _words = words, _game = game } };
        }
    }

    /// <summary>All right phrases of a passage are to be found, in any order.</summary>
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
            Name = "Find", Show = [.. asked, .. Below(reading, reading.Finds?.Object, reading.Finds == null ? 0 : FindsHeight), .. offer,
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

    /// <summary>One of several answers below the passage is to be chosen.</summary>
    public static Exercise Choose(StateMachine play, Reading reading, Var<string> skill, string say, string es, Var<string>? question,
        Var<string> right, params Var<string>[] wrong)
    {
        var (asked, ask) = Ask(play, reading, say, es, question);
        var rows = (wrong.Length + 2) / 2;
        var board = reading.Answers.Spoken();
        var choice = Exercises.Choice(play, board, [skill], [.. asked, .. Below(reading, board.Object, rows * ChoiceStep - 10),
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
        var finds = reading.Picture == null ? null : reading.Finds; // they stand beside a sheet, but take room from a card
        return new("Introduce") { begin, Below(reading, finds?.Object, 0), new Send("Begin", intro), On("Introduced", next) };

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

    const float ChoiceHeight = 82, ChoiceStep = ChoiceHeight + 14;

    /// <summary>Answers in two columns, of which the last row stands at the same place however many there are.</summary>
    static ChoiceBoard Answers(int count)
    {
        const float between = 16, edge = 24, width = (ReadingWidth - between) / 2 - edge; // the mark on a corner is to be seen, too
        var board = Boards.Board(Stage.Group("Answers", Enumerable.Range(0, count).Select(_ =>
        {
            var words = Texts.Fitting(30, width - 60, ChoiceHeight + 4);
            return Boards.Answering(Paper.Answer("Answer", new(width, ChoiceHeight, 24, Colors.CardPaint, Lip: 5), 6, 52, words),
                new() { _word = words.Get<Label>()! });
        })));
        board._places = [.. Enumerable.Range(1, count).SelectMany(all => Enumerable.Range(0, all).Select(i => Stage.OnScreen(
            Stage.MiddleX + (i % 2 - 0.5f) * (width + between), BelowEnd - ChoiceHeight / 2 - ((all + 1) / 2 - 1 - i / 2) * ChoiceStep)))];
        return board;
    }

    /// <summary>Makes room below a passage for something of that height, which is shown in the place of what stood there.</summary>
    public static MachineAction[] Below(Reading reading, SceneObject? shown, float height)
    {
        if (shown is { Parent: null }) reading.Paper._below.Add(shown);
        var left = ((height == 0 ? ReadingEnd : BelowEnd - height - 18) - ReadingTop) / Stage.PixelsPerUnit;
        return [Call(reading.Paper, p => p.MakeRoom(shown, left))];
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

    /// <summary>The picture of a passage, with a loudspeaker on its corner.</summary>
    /// <param name="size">0 shows the loudspeaker alone.</param>
    /// <param name="end">What stands behind another picture.</param>
    static SceneObject PassageReader(SmartText text, SmartText? title, float size, SmartText? end = null)
    {
        text.Object.Add(new CuePointHighlighter());
        var picture = Prompts.PagePicture(size, 16);
        var reader = Controls.RoundButton("speaker", Colors.Blue, 52);
        if (size > 0) reader.Beside(size / 2 - 14, size / 2 - 20);
        reader.Add(new Clickable());
        reader.Add(new LeavesTyping());
        reader.Add(new PassageReader { _text = text, _title = title, _end = end, _picture = picture });
        if (size == 0) picture.Object.Scaled(0);
        return Stage.Group("Picture", picture.Object, reader.Reads("Read aloud"));
    }

    /// <summary>Puts a loudspeaker on the upper corner of a card with a text.</summary>
    internal static SceneObject WithLoudspeaker(this SceneObject card, float width, float height, SmartText text, SmartText title,
        SmartText? end = null)
    {
        card.Add(PassageReader(text, title, 0, end).Beside(width / 2 - 10, 10 - height / 2));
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
