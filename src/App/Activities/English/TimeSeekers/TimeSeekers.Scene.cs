namespace NV.Baker.English;

static class TimeSeekersScene
{
    const string Skill = "Context clues";
    const int MostWords = 4;
    const float TileWidth = 214, TileHeight = 74;

    /// <summary>
    /// The child travels to another time, hears what happened there, puts the missing words into the story, and learns to find them by
    /// the words around them.
    /// </summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity TimeSeekers()
    {
        var play = new StateMachine("Gameplay");
        Var<string> title = play.Text("TextToAnimateOne"), there = play.Text("FirstSignString"), back = play.Text("SecondSignString"),
            lines = play.Text("Lines"), word = play.Text("Word");
        Var<string[]> words = play.Declare<string[]>("TextToAnimateTwoStrings", []), told = play.Declare<string[]>("PageTexts", []);
        var places = play.Declare<Vector3[]>("TextLocations", []);
        var sizes = play.Declare<float[]>("FontSizes", []);
        play.Int("CuePointIndex");
        Var<int> blanks = play.Int("NumberOfBlanks"),
            done = play.Int("Done"), pass = play.Int("Pass"), count = play.Int("Words");
        Var<SceneObject?> tile = play.Thing("Tile"), right = play.Thing("CorrectAnswer");
        Var<SceneObject?[]> offered = play.Declare<SceneObject?[]>("Buttons", []), tiles = play.Declare<SceneObject?[]>("Tiles", []);

        var text = Texts.Passage("", 38, 876).Within(876, 286);
        text.Object.Add(new CuePointHighlighter());
        (text.TextComponent.LineSpacing, text.TextComponent.Alignment) = (1, TextAlignment.Left);
        SceneObject paper = Paper.Card(Stage.WidestCard, 318, 36, text.Object.Reads()).At(640, 330),
            gap = Dragging.GapOnLine(200, 52, rise: 16);
        gap.LocalPosition = new(0, 0, -0.1f); // before the paper
        SceneObject[] buttons = [.. Enumerable.Range(0, MostWords).Select(_ => Dragging.WordPlace(TileWidth, TileHeight))];
        var row = Stage.Group("Words", buttons).At(640, 542);
        var board = new StoryGaps { _most = MostWords, _text = text, _gap = gap, _verdict = Boards.FloatingVerdict(),
            _step = (TileWidth + 22) / Stage.PixelsPerUnit };
        gap.Children[0].Add(board._verdict.Object.Scaled(0.62f).Beside(TileWidth / 2 - 4, 12 - TileHeight / 2)); // not over the line above
        var gaps = Stage.Group("Gaps", paper, gap, row);
        gaps.Add(board);
        gaps.IsActive = gap.IsActive = false;
        var script = new TimeSeekers { _json = "questions", _gameplayFsm = play, _buttons = buttons, _blankSentenceText = text,
            _dropBox = gap };

        var story = Books.StoryCard([.. _journeys.Select(journey => journey.Story)]);
        story.Object.IsActive = false;
        var (mascot, speech, hand, travel) = (Cast.Mascot(), Paper.Speech(), Dragging.HelpingHand(), Travel());
        MachineAction opens = Call(script, s => s.OpenPage(play.Int("Question")));
        MachineAction[] shows =
        [
            Call(script, s => s.SeenLines, lines), Call(script, s => s.Buttons, offered), Call(script, s => s.Tiles, tiles),
            Call(board, b => b.Begin(lines, offered)),
        ];
        var fill = new Exercise(Skill)
        {
            Before = [[opens], shows],
            Show =
            [
                Call(script, s => s.SetCorrectAnswer(play.Int("Question"))),
                Call(script, s => s.SetCuesToRemove(play.Int("Question"))), Call(script, s => s.PositionDropBoxOnBlank()), new Show(gap),
            ],
            Answers = row,
            Ask = [Call(board, b => b.LetTake(true)), Call(hand, h => h.ShowOnce(buttons[0], gap))],
            Answer =
            [
                new WaitForDragAndDropInput { Dragables = tiles, DropZones = new([gap]),
                    InteractionType = DragInteractionStates.DropOnZone, Dragable = tile, HoverColor = null },
            ],
            Judge =
            [
                Call(board, b => b.LetTake(false)), Call(board, b => b.NumberOf(tile), play.Int("Response")),
                new IsGameObjectCorrect { GameObject = tile, IsCorrect = play.Bool("IsRight") },
            ],
            Wrong = [Call(board, b => b.Refuse(tile))],
            Helps = [Call(script, s => s.SaidLine(play.Int("Question")), word), Call(mascot, m => m.Say(word))],
            Tell = [Call(board, b => b.Fill(right)), new Add(done, 1), Call(travel._hourglass, h => h.Run(done, blanks))],
        };
        play.States = States.Questions(new()
        {
            Play = play, First = 0, Total = blanks, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Review =
            [
                new("Look back")
                {
                    new Hide(row), new Length(words, count), Voice.Say("Look at the words that you found!",
                        es: "¡Mira las palabras que encontraste!"),
                    Then("Light up"),
                },
                new("Light up")
                {
                    Call(script, s => s.HighlightWords(Colors.LeafText, Colors.Ink, pass)), new Pick(words, pass, word),
                    Call(mascot, m => m.Say(word)), Then("Next word"),
                },
                new("Next word") { new Add(pass, 1), new If(pass, "<", count, "More", "None"), On("More", "Light up"),
                    On("None", "Return") },
                new("Return")
                {
                    Call(speech, s => s.Show(back)), Call(travel._hourglass, h => h.Turn()), Call(mascot, m => m.Say(back)), Then("End"),
                },
            ],
        }, mascot, [fill], false,
        [
            new("Leave")
            {
                Call(speech, s => s.Show(there)), Call(mascot, m => m.Introduce(there)), Call(travel._hourglass, h => h.Turn()),
                Then("Travel"),
            },
            new("Travel") { Call(travel, t => t.Leave(title, words, places, sizes)), Then("Arrive") },
            new("Arrive") { Call(travel, t => t.Arrive()), Then("Open") },
            new("Open") { new Show(story.Object), Then("Story") },
            .. Books.Telling(play, story, pages => [Call(story, s => s.OpenPages(told), pages)], "Fill"),
            new("Fill")
            {
                new Hide(story.Object), Call(speech, s => s.Show("Which word is missing?")), opens, Then("Show lines"),
            },
            new("Show lines")
            {
                new Show(gaps), shows, Voice.Asks(play, "Which word is missing? Drag it to the gap.",
                    es: "¿Qué palabra falta? Arrástrala al espacio."), Then("Next"),
            },
        ]);
        return Stage.Activity("laboratory", script, play, Questionnaire.OfRecords(_journeys.Select(journey => journey.Data))
            .With(_journeys.SelectMany(journey => journey.Gapped)).Telling([.. _journeys.Select(journey => journey.Story)]),
            [mascot.Object, speech.Object, travel.Object, story.Object, gaps, hand.Object], skills: Skill);
    }

    /// <summary>A large hourglass with room for words around it, which stands aside later.</summary>
    static TimeTravel Travel()
    {
        const float height = 300, aside = 126, neck = 95 - 100, ground = 172 - 100, scale = height / 200;
        SceneObject upper = Sand("sand-top", neck), lower = Sand("sand-bottom", ground), stream = Art.Picture("hourglass#stream", height);
        var hourglass = new Hourglass { _upper = upper, _lower = lower, _stream = stream };
        Stage.Group("Hourglass", Art.Picture("hourglass#!sand-top,sand-bottom,stream", height), stream, upper, lower).At(640, 400)
            .Add(hourglass);
        var title = Texts.Title("", 46).At(640, 198);
        var papers = Enumerable.Range(0, MostWords).Select(i =>
        {
            var paper = Paper.Panel(200, 74, 20, "#FFF3CF");
            paper.Add(Texts.Of("", 40));
            return paper.At(HomeOf(i).X, HomeOf(i).Y).Get<Sprite>()!;
        }).ToArray();
        var travel = new TimeTravel { _hourglass = hourglass, _title = title.Get<Label>()!, _papers = papers,
            _aside = Stage.OnScreen(1050, 98), _asideScale = aside / height };
        Stage.Group("Journey", [hourglass.Object, title, .. papers.Select(paper => paper.Object)]).Add(travel);
        return travel;

        // Grows from that height of the picture.
        static SceneObject Sand(string part, float from) =>
            Stage.Group(part, Art.Picture("hourglass#" + part, height).Beside(0, -from * scale)).Beside(0, from * scale);
    }

    /// <summary>Where a word waits: around the hourglass.</summary>
    static Vector2 HomeOf(int word) => new(word % 2 == 0 ? 334 : 926, word < 2 ? 310 : 480);

    /// <summary>A story, with missing words in brackets, and what is said on the way there and back.</summary>
    sealed record Journey(string Title, string There, string Back, string Picture, params string[][] Pages)
    {
        public Story Story => new() { Title = Title, Pages = [.. Pages.Select(lines => Whole(string.Join(' ', lines)))],
            Pictures = [.. Pages.Select(_ => Picture)] };

        /// <summary>The lines that are read again after a wrong word, with "…" for what is missing.</summary>
        public IEnumerable<string> Gapped => Pages.SelectMany(lines => lines).Where(line => Missing(line) != "")
            .Select(line => line.Replace($"[{Missing(line)}]", "…", StringComparison.Ordinal));

        public TimeSeekersDatasetData Data
        {
            get
            {
                string[] words = [.. Pages.SelectMany(lines => lines).Select(Missing).Where(word => word != "").Distinct()];
                return new()
                {
                    LeoSignString1 = There, LeoSignString2 = Back, TextsToAnimate1 = [new() { Word = Title }],
                    TextsToAnimate2 = [.. words.Select(word => new TimeSeekersWordAudio { Word = word })],
                    TextLocations = [.. words.Select((_, i) => Place(HomeOf(i).X, HomeOf(i).Y))],
                    FontSizes = [.. words.Select(_ => 34)],
                    StoryPageGroups = [.. Pages.Select(lines => new TimeSeekersStoryPageGroup
                    {
                        StoryPages = [.. lines.Select(line => Line(line, words))],
                    })],
                };
            }
        }

        static TimeSeekersStoryPage Line(string line, string[] words)
        {
            var missing = Missing(line);
            return new()
            {
                Text = Whole(line), CorrectWord = missing,
                TextWithBlank = missing == "" ? "n/a" : line.Replace($"[{missing}]", "____", StringComparison.Ordinal),
                WordsToHighlight = missing == "" ? [] : [.. words.Select(word => word == missing ? word : "")],
            };
        }

        /// <summary>The point of the screen whose text stands there.</summary>
        static TimeSeekersLocation Place(float x, float y)
        {
            var point = Stage.OnScreen(x, y);
            return new() { X = 400 + (point.X - 2) * 100, Y = 300 - (point.Y + 2) * 100 };
        }

        static string Missing(string line) => line.Split('[', ']') is [_, var word, _] ? word : "";
        static string Whole(string line) => line.Replace("[", "", StringComparison.Ordinal).Replace("]", "", StringComparison.Ordinal);
    }

    static readonly Journey[] _journeys =
    [
        new("Clocks Without Hands", "Off we go, to Egypt, long ago!", "Back to today, and to our clocks!", "en-g23-04",
            ["Long ago, there were no clocks with hands.", "In Egypt, people watched a stone’s [shadow].",
                "It crept along as the sun moved."],
            ["At night, [water] dripped out of a pot.", "Marks in the pot showed the time."],
            ["In China, people burned a sweet powder.", "In China, each hour had its own [smell].",
                "“I am hungry! It must be [time for lunch]!”"]),
        new("A Ship Full of Ice", "Off we go, to the year 1833!", "Back to today, and to our freezers!", "en-g45-04",
            ["In 1833, nobody had a freezer.", "Ice was for winter, and for cold places."],
            ["Each winter, the water of a [lake] froze.", "Workers cut thick blocks out of the ice.",
                "A [ship] carried the ice to hot India."],
            ["The long trip took [four months].", "In India, the ice was still [cold].", "People came to touch it."]),
        new("The Towers That Waved", "Off we go, to France, long ago!", "Back to today, and to our phones!", "en-g612-04",
            ["In 1790, news was only as fast as a [horse].", "Then a man had a new idea."],
            ["A man built a long line of [towers].", "Their wooden arms waved to each other."],
            ["On the next tower, a man had a [telescope].", "He saw the sign, and waved it on.", "News could beat any galloping [horse]!"]),
        new("Who Wakes the Village?", "Off we go, to a sleepy morning!", "Back to today. Are you awake?", "en-g45-02",
            ["Bruno, a [rooster], crowed each morning.", "One day, only a squeak came out.", "Nobody got out of [bed]."],
            ["So Luca climbed up the [clock tower].", "He blew into his [trumpet].", "Forty people leaped up and marched!"]),
    ];
}
