using System.Linq.Expressions;

namespace NV.Baker.English;

/// <summary>Tests: the machine that goes through a section, and players for the layouts of its questions.</summary>
static class TestPlayers
{
    static readonly Color _markColor = "#E7EEFC";

    /// <summary>
    /// All that a test needs but its players: a machine that brings one question after the other, and goes on where an interrupted test
    /// was.
    /// It is on the runner's own object, where players find it.
    /// </summary>
    /// <param name="setUp">Begins or resumes the test, and answers how many questions it has.</param>
    /// <param name="next">Brings a question; nothing if there is none to be asked.</param>
    /// <param name="answered">What comes after each answer; it leads on to "Take away".</param>
    /// <param name="end">What comes after the last one; it leads on to "Close".</param>
    public static IEnumerable<SceneObject> Test<T>(StateMachine play, T runner, Expression<Func<T, int>> setUp,
        Func<Var<int>, Expression<Func<T, SceneObject?>>> next, State[]? answered = null, State[]? end = null) where T : TestRunner
    {
        Var<int> dataset = play.Int("Dataset"), question = play.Int("Question"), total = play.Int("Total");
        var player = play.Thing("Player");
        var hasAsked = play.Bool("HasAsked");
        runner._screen = Films.Screen();
        var cinema = runner._screen.Object.At(640, 300);
        cinema.IsActive = false;
        var farewell = Stage.Group("Farewell", Cast.Mascot().Object, Paper.Speech().Object,
            Paper.Card(320, 320, 40, Art.Of("book-closed", 220)).At(640, 368));
        farewell.IsActive = false;
        play.States =
        [
            new("Load")
            {
                new GetDataset { Dataset = dataset }, new AnswersSetup(), Call(runner, r => r.LoadTestSection(dataset)), Then("Set up"),
            },
            new("Set up") { Call(runner, setUp, total), new If(total, ">", 0, "Begin", "Fail"), On("Begin", "Begin"), On("Fail", "Fail") },
            new("Fail") { Call(runner, r => r.Fail()) },
            new("Begin") { new SetupProgress { Count = total, UseBar = true }, new SetNavBarNextButtonDisplay
                { CenterButtonStyle = Managers.NavBarManager.NextButtonStyle.SUBMIT }, new NavBarEnableTestingReminder(), Then("Next") },
            new("Next") { new If(question, "<", total, "Question", "End"), On("Question", "Question"), On("End", "Look back") },
            new("Look back")
            {
                Call(runner, r => r.HasAsked(), hasAsked), new If(hasAsked, "Yes", "No"), On("Yes", "Farewell"), On("No", "Fail"),
            },
            new("Question") { Call(runner, next(question), player), Then("Look") },
            new("Look") { new If(player, "==", (SceneObject?)null, "Skip", "Play"), On("Skip", "Advance"), On("Play", "Play") },
            new("Play") { On("QuestionComplete", "Answered") },
            new("Answered") { Call(runner, r => r.SaveProgress()), new SetProgress(), Then(answered?[0].Name ?? "Take away") },
            .. answered ?? [],
            new("Take away") { Call(runner, r => r.TakeAway(player)), Then("Advance") },
            new("Advance") { new Add(question, 1), Then("Next") },
            // who taps the last check twice doesn't mean the arrow that comes in its place
            new("Farewell") { new Show(farewell), new Delay(1), Then(end?[0].Name ?? "Close") },
            .. end ?? [],
            new("Close") { Call(runner, r => r.ActivityComplete()), States.Complete(isTest: true) },
        ];
        return [Art.Background("quiet"), new("Test") { runner, play }, farewell, cinema];
    }

    /// <summary>Something to be heard before the questions; the check leads on.</summary>
    public static SceneObject TestIntroduction(string layout)
    {
        var speech = Paper.Speech();
        var script = new TestChoices { _speech = speech, _onlyTells = true };
        return TestPlayer(layout, script, Cast.Mascot().Object, speech.Object, Paper.Card(320, 300, 32, Art.Of("book-open", 180))
            .At(640, 388),
            IllustrationCard(script, 320, 300).At(640, 388)); // over the book
    }

    /// <summary>Cards side by side below a question that the mascot asks, each with a picture or a text to be chosen.</summary>
    /// <param name="size">Of the texts.</param>
    public static SceneObject TestCards(string layout, int most = 4, float size = 64, bool takesSeveral = false)
    {
        const float between = 24, height = 272;
        var width = Math.Min(222, (Stage.WidestCard + between) / most - between);
        var (besideWord, besidePicture) = most > 4 ? (24, 16) : (44, 62);
        var answers = Enumerable.Range(0, most).Select(_ =>
        {
            SceneObject word = Texts.Fitting(size, width - besideWord, 84),
                picture = new("Picture") { new Sprite { Size = Stage.Units(width - besidePicture, width - besidePicture) } };
            var answer = TestAnswer(Paper.Answer("Answer", new(width, height, 36, Colors.CardPaint, Lip: 7, Shadow.Card), 8, 0, picture,
                word), word, picture, width / 2);
            (answer.Get<TestAnswer>()!._wordAside, answer.Get<TestAnswer>()!._pictureAside) = (Stage.Units(0, -96), Stage.Units(0, 28));
            return answer;
        }).ToArray();
        var mascot = Cast.Mascot();
        var speech = Paper.Speech(most: 546);
        var script = new TestChoices
        {
            _speech = speech, _answers = AnswersOf(answers), _step = (width + between) / Stage.PixelsPerUnit, _takesSeveral = takesSeveral,
        };
        return TestPlayer(layout, script, mascot.Object, speech.Object, IllustrationCard(script, 148, 140).At(1034, 102),
            Stage.Row("Answers", 368, width + between, answers));
    }

    /// <summary>A question on paper above four answers to be read, each with a letter.</summary>
    public static SceneObject TestTexts(string layout)
    {
        const float width = Stage.HalfCard, height = 126;
        var question = Texts.Fitting(45, 864, 190);
        question.Get<Label>()!.Alignment = TextAlignment.Left;
        SceneObject[] answers = [.. "ABCD".Select((letter, i) => TextAnswer(width, height, $"{letter}", 36)
            .Beside((i % 2 - 0.5f) * (width + 24), (i / 2 - 0.5f) * (height + 28)))];
        var script = new TestChoices { _question = question.Get<Label>(), _answers = AnswersOf(answers) };
        var shown = Illustration(script, 190, new(214, 0)).Beside(337, 0);
        return TestPlayer(layout, script, Paper.Card(Stage.WidestCard, 240, 36, question, shown).Reads().At(640, 156),
            Stage.Group("Answers", answers).At(640, 444));
    }

    /// <summary>A passage to be read on the left, and on the right a question with its answers.</summary>
    public static SceneObject TestPassage(string layout, bool takesSeveral = false)
    {
        SceneObject question = Texts.Fitting(33, 404, 100), paper = TestPage(out var passage);
        question.Get<Label>()!.Alignment = TextAlignment.Left;
        SceneObject[] answers = [.. Enumerable.Range(0, 4).Select(i => TextAnswer(412, 84, "", 28, isSquare: takesSeveral)
            .Beside(0, -112 + i * 105))];
        var script = new TestChoices
        {
            _question = question.Get<Label>(), _passage = passage, _answers = AnswersOf(answers), _takesSeveral = takesSeveral,
        };
        var shown = Illustration(script, 100, new(116, 0)).Beside(152, -218);
        return TestPlayer(layout, script, paper.At(Stage.LeftX, 322),
            Paper.Card(Stage.HalfCard, 580, 36, question.Reads().Beside(0, -218), shown).At(Stage.RightX, 322),
            Stage.Group("Answers", answers).At(Stage.RightX, 322));
    }

    /// <summary>A passage on the left, and on the right answers to be put in order.</summary>
    public static SceneObject TestOrder(string layout)
    {
        SceneObject question = Texts.Fitting(33, 404, 104).Beside(0, -224), paper = TestPage(out var passage);
        var lines = Boards.OrderedLines(AnswerSheets.PageWidth, height: 76);
        return TestWidget(layout, lines, passage, paper, question, script => Illustration(script, 100, new(116, 0)).Beside(152, -224),
            Texts.Scrolling(AnswerSheets.PageWidth + 36, 436, lines.Object).Beside(10, 58));
    }

    /// <summary>A passage on the left, in which the answers to a question are found.</summary>
    public static SceneObject TestInText(string layout)
    {
        var text = Boards.AnswersInText<MultiSelectText>(404);
        var question = Texts.Fitting(33, 404, 480);
        return TestWidget(layout, text, null, Texts.ScrollCard(Stage.HalfCard, 580, text.Object), question,
            script => Illustration(script, 240, new(0, 240)).Beside(0, -130));
    }

    /// <summary>Parts of a word that are dragged to their places, below a picture of it.</summary>
    /// <param name="most">Parts at once.</param>
    public static SceneObject TestPieces(string layout, int most = 6)
    {
        const float height = 92, between = 20;
        var width = (Stage.WidestCard + between) / most - between;
        SceneObject[] places = [.. Enumerable.Range(0, most).Select(_ => Dragging.Gap(width, height))],
            pieces = [.. Enumerable.Range(0, most).Select(_ => Piece())];
        var board = new DragMultipleChoice
        {
            _locationSprites = [.. places.Select(place => place.Child("Above")!)], _swapMode = true,
        };
        var (mascot, speech) = (Cast.Mascot(), Paper.Speech(most: 546));
        var script = new TestPieces
        {
            _speech = speech, _board = board, _step = (width + between) / Stage.PixelsPerUnit,
            _pieces = AnswersOf(pieces), _places = [.. places.Select(place => place.Get<DropZone>()!)],
        };
        StateMachine reminds = new("Reminds"), translates = new("Translates");
        var segmenting = new EspanolSegmenting { _multiChoiceDragComponent = board, timeoutFSM = reminds, translateFSM = translates };
        var canSubmit = reminds.Bool("submitEnabled");
        translates.Bool("submitEnabled");
        reminds.States =
        [
            new("Wait") { On("TimedOut", "Look") },
            new("Look") { new If(canSubmit, "Remind", "Wait"), On("Remind", "Remind"), On("Wait", "Wait") },
            new("Remind") { new NavBarPulsateButton { Wait = false, StopPluseOn = NavBarPulsateButton.ClickPoint.ON_CLICK } },
            new("Calm") { new NavBarStopPulsateButton(), Then("Wait") },
        ];
        reminds.Always = [On("Interrupt", "Calm")];
        translates.States = [new("Wait")]; // whoever has begun may still ask what to do
        var player = TestPlayer(layout, script, "Wait For Drag", [Call(segmenting, s => s.SetupQuestion())], mascot.Object, speech.Object,
            IllustrationCard(script, 148, 140).At(1034, 102), Stage.Row("Places", 392, width + between, places),
            Stage.Row("Pieces", 536, width + between, pieces), new("Reminds") { reminds }, new("Translates") { translates });
        segmenting.espanolSegmentingPlayerFSM = player.Get<StateMachine>()!;
        player.Add(board);
        player.Add(segmenting);
        return player;

        SceneObject Piece()
        {
            SceneObject word = Texts.Fitting(52, width - 16),
                picture = new("Picture") { new Sprite { Size = Stage.Units(height - 16, height - 16) } };
            return TestAnswer(Paper.Touchable("Piece", new(width, height, 20, Colors.Sun, Lip: 5), picture, word).Draggable(), word,
                picture, height * 0.6f);
        }
    }

    /// <param name="illustrate">Makes the place for the question's picture.</param>
    /// <param name="besides">What else the card on the right holds.</param>
    static SceneObject TestWidget(string layout, MultiAnswerBase widget, TestPassage? passage, SceneObject paper, SceneObject question,
        Func<TestPlayer, SceneObject> illustrate, params SceneObject[] besides)
    {
        question.Get<Label>()!.Alignment = TextAlignment.Left;
        var script = new TestWidget { _question = question.Get<Label>(), _passage = passage, _widget = widget };
        return TestPlayer(layout, script, paper.At(Stage.LeftX, 322),
            Paper.Card(Stage.HalfCard, 580, 36, [question.Reads(), illustrate(script), .. besides]).At(Stage.RightX, 322));
    }

    /// <summary>Where a question's picture is seen, or how its film begins, which can be watched again there.</summary>
    /// <param name="room">What the question's text leaves to it, on its right or above it.</param>
    static SceneObject Illustration(TestPlayer script, float size, Vector2 room = default)
    {
        SceneObject picture = new("Picture") { new Sprite { Size = Stage.Units(size, size) } },
            again = Controls.RoundButton("play", Colors.Blue, 56).Reads("Watch again").Beside(size / 2 - 24, size / 2 - 28);
        again.Get<PressButton>()!.Calls = [Call(script, s => s.WatchAgain())];
        script._picture = picture.Get<Sprite>();
        (script._again, script._room) = (again, room / Stage.PixelsPerUnit);
        return Hidden(script, Stage.Group("Illustration", picture, again));
    }

    /// <summary>A question's picture or film on a card of its own, beside what is said.</summary>
    static SceneObject IllustrationCard(TestPlayer script, float width, float height)
    {
        var illustration = Illustration(script, height - 24);
        illustration.IsActive = true;
        return Hidden(script, Paper.Card(width, height, 32, illustration));
    }

    static SceneObject Hidden(TestPlayer script, SceneObject illustration)
    {
        illustration.IsActive = false;
        return script._picturePaper = illustration;
    }

    static SceneObject TestPlayer(string layout, TestPlayer script, params SceneObject[] things) =>
        TestPlayer(layout, script, "Ask", [], things);

    /// <summary>A question's player: a sleeping tree with the machine that runs it, named after its layout.</summary>
    /// <param name="asks">The state in which the student answers, and what is done then.</param>
    static SceneObject TestPlayer(string layout, TestPlayer script, string asks, MachineAction[] open, params SceneObject[] things)
    {
        var play = new StateMachine(layout);
        play.Declare<Component?>("input/testFramework");
        play.States =
        [
            new("Watch") { Call(script, s => s.Watch()), Then("Show") },
            new("Show") { new HandsOff(), Call(script, s => s.Show()), Then(asks) },
            new(asks)
            {
                open, Call(script, s => s.Ask()),
                script._onlyTells ? [] : [Call(script, s => s.KnowsTheCheck, States.IsCheckKnown(play)), States.NamesTheCheck(play)],
                new SetNavbarNextButtonEvent { IsOptional = true }, Then("Save"),
            },
            new("Save") { Call(script, s => s.Save()), Then("Finish") },
            new("Finish") { Call(script, s => s.Finish()) },
        ];
        SceneObject player = new(layout) { play, script };
        foreach (var thing in things) player.Add(thing);
        player.IsActive = false;
        return player;
    }

    static SceneObject TestPage(out TestPassage passage)
    {
        SceneObject text = Texts.Paragraph("").Named("defaultText"), paper = Texts.ScrollCard(Stage.HalfCard, 580, text);
        text.IsActive = false;
        var view = paper.GetBelow<ScrollView>()!.Object;
        passage = new() { _scrollView = view, _page = view.Child("Viewport/Content")!, _text = text };
        paper.Add(passage);
        return paper;
    }

    /// <summary>An answer to be read, with its letter, or with a box that is ticked.</summary>
    static SceneObject TextAnswer(float width, float height, string letter, float size, bool isSquare = false)
    {
        var mark = isSquare || letter == "" ? 40f : 54f;
        var left = mark / 2 + (letter == "" ? 20 : 28) - width / 2;
        var round = isSquare ? 10 : mark / 2;
        var text = Texts.Fitting(size, width - mark - 68, height + 10).Beside(left + width / 2 - 8, 0);
        text.Get<Label>()!.Alignment = TextAlignment.Left;
        SceneObject off = Art.Shaped("Mark", letter == "" ? new(mark, mark, round, Colors.White) { Edge = 3, EdgeColor = "#A9B7CE" }
            : new(mark, mark, round, _markColor)).Beside(left, 0), on = Art.Shaped("Chosen mark", new(mark, mark, round, Colors.BlueColor))
                .Beside(left, 0);
        if (letter != "")
        {
            off.Add(Texts.ButtonText(letter, 27, Colors.SoftInk));
            on.Add(Texts.ButtonText(letter, 27, Colors.White));
        }
        else on.Add(Art.Icon("done", Colors.White, 28));
        var shown = height - 16;
        var picture = new SceneObject("Picture") { new Sprite { Size = Stage.Units(shown, shown) } }.Beside(mark / 2, 0);
        var answer = Paper.Answer("Answer", new(width, height, letter == "" ? 20 : 28, Colors.CardPaint, Lip: letter == "" ? 5 : 7,
            Shadow.Card), 6, 0, off, on, text, picture);
        on.IsActive = false;
        var script = TestAnswer(answer, text, picture, height * 0.5f).Get<TestAnswer>()!;
        (script._mark, script._chosenMark) = (off, on);
        (script._wordAside, script._pictureAside, script._narrower) = (Stage.Units(-shown / 2, 0),
            Stage.Units((width - mark - shown) / 2 - 20, 0),
            shown / Stage.PixelsPerUnit);
        return answer;
    }

    /// <param name="speaker">How large the sign is of an answer that is only heard.</param>
    static SceneObject TestAnswer(SceneObject answer, SceneObject word, SceneObject picture, float speaker)
    {
        var sign = Art.Icon("speaker", Colors.BlueColor, speaker);
        word.Parent!.Add(sign.Beside(picture.LocalPosition.X * Stage.PixelsPerUnit, 0));
        sign.IsActive = false;
        answer.Add(new TestAnswer { _word = word.Get<Label>()!, _picture = picture.Get<Sprite>(), _speaker = sign,
            _chosen = answer.Child("Face/Chosen") });
        answer.Add(new CorrectAnswer());
        return answer;
    }

    static TestAnswer[] AnswersOf(SceneObject[] answers) => [.. answers.Select(answer => answer.Get<TestAnswer>()!)];
}
