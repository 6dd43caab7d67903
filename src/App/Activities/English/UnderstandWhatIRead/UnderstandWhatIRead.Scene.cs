using static UnderstandWhatIRead;

namespace NV.Baker.English;

static class UnderstandWhatIReadScene
{
    const string Skill = "Story details";

    /// <summary>How large pages on the tablet are, against those in an open book.</summary>
    const float BookSize = 0.64f;

    const float AnswerWidth = 352, AnswerStep = 104;

    /// <summary>
    /// The child reads a book on a tablet and answers questions about it. After a wrong answer the book opens where it tells more.
    /// </summary>
    [Recipe("K-2", Trains.Texts)]
    static Activity UnderstandWhatIRead()
    {
        StateMachine play = new("Gameplay"), desk = new("Desk");
        Var<string> skill = play.Text("curSkill");
        Var<int> total = play.Int("numQuestions"), misses = play.Int("Misses"), kind = play.Int("isGuess");
        Var<AudioClip?> intro = Clip("introAudio"), timeout = Clip("questionTimeoutAudio"), said = Clip("questionAudio"),
            summary = Clip("summaryAudio"), ownSummary = Clip("summaryLanguageAudio");
        var picked = play.Thing("Picked");

        var mascot = Cast.Mascot(104).At(794, 85);
        SmartText question = Written(), again = Written();
        SceneObject speaker = Badge(Speaker, "speaker", Colors.BlueColor, 118), helps = Badge("Helps", "eye", Colors.GrapeColor, -118);
        var bubble = Paper.Bubble("", 262, 114).At(979, 87);
        foreach (var part in (SceneObject[])[speaker, question.Object, again.Object, helps]) bubble.Add(part);
        bubble.IsActive = false; // until there is a question
        bubble.Add(new BoxCollider(262 / Stage.PixelsPerUnit, 114 / Stage.PixelsPerUnit));
        bubble.Add(new Clickable());
        bubble.Add(new PlayAudioOnClick { _mode = InteractionStates.PointerClick });
        var answers = Boards.Phrases(4, AnswerWidth, AnswerStep - 16, hasLines: true, between: 16).Spoken();
        answers.Writable();
        foreach (var card in answers._cards) card._keepsName = true;
        answers.Object.At(928, 376);
        var organizer = new SceneObject("Organizer") { new Sprite() }.At(932, 208);
        SceneObject pages = PageButtons(), left = Arrow("back", "Earlier pages", -1), right = Arrow("next", "Later pages", 1),
            highlight = new("Highlight") { new Sprite { Order = 5 } },
            tablet = Stage.Group("Tablet", highlight).At(464, 291);
        tablet.LocalScale = new(BookSize, BookSize, 1);

        var script = new UnderstandWhatIRead
        {
            _json = "questions", _introFSM = play, _gameplayFSM = play, _deskFSM = desk, _loading = new(), _tablet = tablet,
            _questionObject = bubble, _shortQuestionText = again, _feedbackIcon = helps.Children[1].Get<Sprite>()!,
            _choicesObject = answers.Object,
            _graphicOrganizer = organizer.Get<Sprite>()!, _organizerHeight = AnswerStep / Stage.PixelsPerUnit,
            _pageHighlight = highlight.Get<Sprite>()!, _pageButtons = pages, _leftArrow = left.Get<Clickable>()!,
            _rightArrow = right.Get<Clickable>()!, _buttonOffset = new(61.5f / Stage.PixelsPerUnit, 0, 0),
        };

        Exercise known = Choice("Known"), guess = Choice("Guess");
        known.AfterWrong(Call(script, s => s.IncorrectAnswerSelected(picked!)), Call(script, s => s.LookAgain(misses)));
        known.AfterTell(Call(script, s => s.HideDistractors()), Summary());
        guess.RecordType = ScoredQuestionType.NoDistractor; // who hasn't read the book yet can't be wrong
        guess.Meet = [.. guess.Take, Call(script, s => s.GetPreSummary(picked!))];
        guess.Tell = [Summary()];
        play.States = States.OneOfSeveral(new()
        {
            Play = play, First = 0, Total = total, SetUp = dataset => Call(script, s => s.ChooseSegment(dataset)),
            Next = number => Call(script, s => s.SetupQuestion(number)),
        }, mascot, [known, guess], kind,
            new("Bring the book") { Call(script, s => s.LoadBundles(play.Int("Dataset"))), Then("Lay it down") },
            new("Lay it down") { Call(script, s => s.Setup()), Then("Introduce") },
            new("Introduce") { new SayInstruction { English = intro, IsIntroduction = true }, Then("Next") });

        var button = desk.Thing("Button");
        desk.States =
        [
            new("Closed") { On("Open", "Wait") },
            new("Wait")
            {
                new WaitForAnyInput { ParentObject = pages, StoreClickedGameObject = button, IsOptional = true, EventToCall = "Page" },
                Controls.Tapped(left.Get<Clickable>()!, "Left", isOptional: true),
                Controls.Tapped(right.Get<Clickable>()!, "Right", isOptional: true),
                On("Page", "Turn"), On("Left", "Scroll left"), On("Right", "Scroll right"),
            },
            new("Turn") { Call(script, s => s.PageTurn(button!)), Then("Wait") },
            new("Scroll left") { Call(script, s => s.ScrollPageButtons(MostPageButtons - 1)), Then("Wait") },
            new("Scroll right") { Call(script, s => s.ScrollPageButtons(1 - MostPageButtons)), Then("Wait") },
        ];

        var quizzes = DecodableBooksScene.EnglishBooks.Select(book => BookQuiz.About(BookText.Of(book.Text), book.Dataset, Skill)).ToList();
        var activity = Stage.Activity("train-compartment", script, play, Questionnaire.OfRecords(quizzes),
            [Art.Of("tablet", 430).At(444, 247), tablet, Paper.Card(568, 76, 38, pages, left, right).At(444, 520), bubble, organizer,
                answers.Object, mascot.Object, new SceneObject("Loading") { script._loading, desk }],
            data: "Segment=Pre>Mid>End|Full");
        activity.Add(BookQuiz.Common());
        activity.Add(quizzes.SelectMany((quiz, i) => BookQuiz.Bundles(quiz, i + 1)));
        return activity.HelpsIn(SpokenLanguage.Spanish, [.. BookQuiz.Instructions.Select(one => ((AudioClip)one.Name, one.InSpanish))]);

        Var<AudioClip?> Clip(string name) => play.Declare<AudioClip?>(name);

        MachineAction Summary() => new PlayLanguageSpecificAudioInChannel { L1AudioClip = ownSummary, L2AudioClip = summary,
            Optional = true, Channel = AudioChannel.SingleSound };

        Exercise Choice(string name)
        {
            var choice = Exercises.Choice(play, answers, [skill],
                [Call(answers, a => a.SayAnswers(play.Bool("hasQaAudio"))), Call(answers, a => a.DealMarked()), new Show(bubble)],
                [new SayInstruction { English = said, WaitForCompletion = false, Optional = true },
                    new SetLanguageTimeoutAudioSequence { L2AudioClips = [said, timeout] }]);
            choice.Name = name;
            return choice;
        }
    }

    static SmartText Written()
    {
        var text = new SmartText { HighlightColor = Colors.GrapeColor };
        Texts.Fitting(30, 236, 106).Add(text);
        return text;
    }

    /// <summary>Makes a badge on a lower corner of the bubble.</summary>
    static SceneObject Badge(string name, string icon, Color color, float x) =>
        Stage.Group(name, Art.Shaped("Round", new(40, 40, 20, Colors.PaperColor) { Edge = 3, EdgeColor = color.WithAlpha(0.4f) }),
            Art.Icon(icon, color, 24)).Beside(x, 57);

    static SceneObject PageButtons()
    {
        const float size = 52;
        return Stage.Group("PageButtons", Button("pageButton0", color => Art.Icon("book", color, 30)).Reads("Cover"),
            Button("pageButton1", color => Texts.Of("1", 30, color)).Reads());

        static SceneObject Button(string name, Func<Color, SceneObject> sign)
        {
            var button = Paper.Pressable(name, new(size, size, 19, Colors.Sun), sign(Colors.Ink));
            var selected = Paper.Raised(Selected, new(size, size, 19, Colors.Blue), sign(Colors.White));
            selected.IsActive = false;
            button.Add(selected);
            button.Clicks(whenPaused: false);
            return button;
        }
    }

    static SceneObject Arrow(string way, string says, int side)
    {
        var button = Controls.RoundButton("page-" + way, Colors.Paper with { Text = Colors.GrapeColor }, 48).Reads(says)
            .Beside(side * 252, 0);
        button.Clicks(whenPaused: false);
        return button;
    }
}
