using NV.Activities.UnderstandWhatIRead;

namespace NV.Baker.English;

static class UnderstandWhatIReadScene
{
    const string Skill = "Story details";

    /// <summary>Pages on the tablet are so much smaller than in an open book.</summary>
    const float BookSize = 0.64f;

    /// <summary>
    /// The child reads a book on a tablet and answers questions about it. After a wrong answer the book opens where it tells more.
    /// </summary>
    [Recipe("K-2", Trains.Texts)]
    static Activity UnderstandWhatIRead()
    {
        var play = new StateMachine("Gameplay");
        Var<string> question = play.Text("questionText"), skill = play.Text("curSkill");
        Var<string[]> right = play.Declare<string[]>("rightAnswers", []), wrong = play.Declare<string[]>("wrongAnswers", []);
        Var<int> total = play.Int("numQuestions"), kind = play.Int("isGuess");

        var mascot = Stage.LiveMascot(126).At(807, 83);
        var words = Stage.FittingText(30, 204, 94);
        var asks = new NV.Activities.WordPicture { _word = words.Get<Label>()! };
        var bubble = Stage.Bubble("", 234, 102).At(1003, 87);
        bubble.Add(words);
        bubble.Add(asks);
        var answers = Stage.Phrases(3, 348, 88, hasLines: true, between: 16).Spoken();
        answers.Object.At(932, 312);
        var strip = Strip();
        var script = new UnderstandWhatIRead
        {
            _json = "questions", _gameplayFsm = play, _pageButtons = strip, _loading = new(),
            _tablet = new SceneObject("Pages") { LocalScale = new(BookSize, BookSize, 1) }.At(464, 291),
            _readPage = Stage.Say("Read this page again."), _readPages = Stage.Say("Read these pages again."),
            _lookAtCover = Stage.Say("Look at the cover again."),
        };

        MachineAction[] show =
            [Call(asks, a => a.Show(question)), new CallMethod(answers, nameof(NV.Activities.ChoiceBoard.DealSeveral), [skill, right, wrong])];
        Exercise known = Stage.Choice(play, answers, [skill], show, Stage.AsksWord(play, asks, "", es: "")),
            guess = Stage.Choice(play, answers, [skill], show, Stage.AsksWord(play, asks, "", es: ""));
        (known.Name, guess.Name) = ("Known", "Guess");
        known.Wrong = [.. known.Wrong, Call(script, s => s.LookAgain())];
        guess.RecordType = ScoredQuestionType.NoDistractor;
        guess.Tell = [.. guess.Take, Stage.Say("Let us read on and find out!", es: "¡Vamos a seguir leyendo para saberlo!")];
        play.States = Stage.OneOfSeveral(new()
        {
            Play = play, First = 0, Total = total, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = number => Call(script, s => s.SetupQuestion(number)),
        }, mascot, [known, guess], kind, new State("Bring the book") { Call(script, s => s.LoadBook()), Then("Next") });

        return Stage.Activity("train-compartment", script, play, Questionnaire.OfRecords(DecodableBooksScene.EnglishBooks.Select(Record)),
            [Stage.Art("tablet", 430).At(444, 247), script._tablet, strip.Object, bubble, answers.Object, mascot.Object,
                new SceneObject("Loading") { script._loading }], skills: Skill, data: "Segment=Pre|Mid|End|Full");
    }

    static PageStrip Strip()
    {
        const float size = 52, step = 61.5f, width = 568;
        SceneObject cover = Button("Cover"), page = Button("Page"), back = Arrow("back", "Earlier pages", -1), on = Arrow("next", "Later pages", 1);
        var strip = new PageStrip { _cover = cover, _page = page, _back = back.Get<Clickable>()!, _on = on.Get<Clickable>()!, _most = 7,
            _step = step / Stage.PixelsPerUnit };
        var card = Stage.Card(width, 76, 38, cover, page, back, on).At(444, 520);
        card.Add(strip);
        return strip;

        static SceneObject Button(string name)
        {
            var button = Stage.Pressable(name, new(size, size, 19, Stage.Sun), On(Stage.Ink));
            var chosen = Stage.Raised(PageStrip.Mark, new(size, size, 19, Stage.Blue), On(Stage.White));
            chosen.IsActive = false;
            button.Add(chosen);
            button.Clicks();
            return name == "Cover" ? button.Reads(name) : button.Reads();

            SceneObject On(Color color) => name == "Cover" ? Stage.Icon("book", color, 30) : Stage.Text("1", 30, color);
        }

        static SceneObject Arrow(string way, string says, int side)
        {
            var button = Stage.RoundButton("page-" + way, Stage.Paper with { Text = Stage.GrapeColor }, 48).Reads(says).Beside(side * (width / 2 - 32), 0);
            button.Clicks();
            return button;
        }
    }

    static UWIRDatasetData Record((string Text, int Dataset) book)
    {
        var text = BookText.Of(book.Text);
        var guess = Table.Of("book-guesses").First(row => row["id"] == book.Text);
        return new()
        {
            BookNum = book.Dataset,
            PreQuestions = [new() { Question = guess["question"], Skill = Skill, Answers = [guess["answer_1"], guess["answer_2"], guess["answer_3"]] }],
            MidQuestions = Ask(text.Questions.Middle), EndQuestions = Ask(text.Questions.End),
            Questions = Ask([.. text.Questions.Start, .. text.Questions.Middle, .. text.Questions.End]),
        };

        UWIRQuestionData[] Ask(BookQuestion[] questions) => Array.ConvertAll(questions, question => new UWIRQuestionData
        {
            Question = question.Question, Skill = Skill, Answers = [question.Right, .. question.Wrong],
            IncorrectPages = question.AnswerOnPage == 0 ? [new()] : [.. text.Pages[question.AnswerOnPage - 1].Lines
                .Select((_, line) => new UWIRFeedbackPage { PageNumber = question.AnswerOnPage, Box = 1, Line = line + 1 })],
        });
    }
}
