namespace NV.Baker.English;

static class TimeSeekers2Scene
{
    const string Skill = "Reading tables";
    const int MostCells = 8, MostAnswers = 3, MostNotes = 2;
    const float TableWidth = 580, TableHeight = 412, SideX = 938, SideWidth = 324, SideY = 392;

    /// <summary>
    /// The child finds out what is missing in a table of things from long ago and from today, and learns to read along its rows and
    /// columns.
    /// </summary>
    [Recipe("2-4", Trains.Texts)]
    static Activity TimeSeekers2()
    {
        var play = new StateMachine("Gameplay");
        Var<string> sign = play.Text("LeoSignText"), question = play.Text("QuestionText"), answer = play.Text("Answer");
        var isVertical = play.Bool("VerticalTableType");
        Var<string[]> known = Listed("BackgroundWords"), inKnown = Listed("BackgroundTextsToHighlight"),
            fragments = Listed("QuestionTextFragments"), inNotes = Listed("ReviewTextsToHighlight");

        SceneObject[] cells = [.. Enumerable.Range(0, MostCells).Select(_ => Cell())],
            notes = [.. Enumerable.Range(0, MostNotes).Select(i => Note(i))], words = [.. Enumerable.Range(0, MostNotes).Select(Word)];
        var board = Boards.Phrases(MostAnswers, SideWidth, 98);
        board.Object.At(SideX, SideY);
        board.Writable();
        var (holders, places) = (new List<SceneObject>(), board._cards.Select(card => card.Object.LocalPosition).ToArray());
        (board._places, board._isMixed) = ([places[1], .. places[..2], .. places], true);
        foreach (var (i, card) in board._cards.Index())
        {
            card.Object.Get<CorrectAnswer>()!.IsOn = i == 0;
            var face = card._word.Object.Parent!;
            holders.Add(Stage.Group("Text", card._word.Object));
            face.Add(holders[^1]);
        }
        Var<SceneObject?[]> table = Things("TableItemsHorizontal", cells), items = Things("ReviewItems", notes),
            jumping = Things("ReviewTextsToAnimate", words);
        Things("Answers", [.. holders]);

        var (mascot, speech, asked, heard) = (Cast.Mascot(), Paper.Speech(), Paper.Speech(), Prompts.Heard());
        var asks = asked._words.Object.GetOrAdd<SmartText>();
        (asks._autoResizeCollider, asks.HighlightColor) = (false, Colors.ReadColor);
        var script = new TimeSeekers2 { _json = "questions", _gameplayFsm = play, _questionText = asks };

        var gap = Paper.Panel(200, 90, 18, "#DCE6F8");
        gap.Add(Texts.Of("<b>?</b>", 56, Colors.SoftInk));
        var times = new TableOfTimes { _script = script, _gap = gap.Get<Sprite>()!, _size = new Vector2(TableWidth, TableHeight)
            / Stage.PixelsPerUnit };
        var shown = Stage.Group("Table", [gap, .. cells]);
        var paper = Paper.Card(TableWidth + 20, TableHeight + 20, 36, shown).At(460, SideY);
        paper.IsActive = false;

        var text = Texts.Passage("", 42).Within(SideWidth - 64, 210);
        text.TextComponent.Alignment = TextAlignment.Left;
        var aside = Paper.Card(SideWidth, 250, 32, text.Object.Reads()).At(SideX, SideY);
        aside.IsActive = false;
        var reader = new TimeNotes { _paper = aside, _text = text, _room = MostNotes };
        var side = Stage.Group("Notes", [aside, .. notes, .. words]);
        side.Add(reader);
        side.Add(times);

        var choose = Exercises.Choice(play, board, [play.Text("Skill", Skill)],
            [
                Call(speech, s => s.Show("")), Call(asks, a => a.Text, question), Call(asked, a => a.Show(question)),
                Call(heard, h => h.Show(question)), Call(board, b => b.DealMarked()), Call(board, b => b.Right, answer),
            ], Voice.Asks(play, "Look at the table.", "Mira la tabla.", board, heard));
        choose.AfterWrong(Call(times, t => t.Help(asks, fragments)));
        choose.AfterTell(Call(times, t => t.Complete(answer, board.Object)));
        play.States = States.Questions(new()
        {
            Play = play, Total = play.Int("Tables"), SetUp = dataset => Call(script, s => s.Setup(dataset)),
            CountQuestions = count => Call(script, s => s.QuestionsToAsk, count),
            Review =
            [
                .. States.Told("Look back", next: "See all", new Hide(board.Object), Call(asked, a => a.Show("")),
                    Call(speech, s => s.Show(sign)), Call(reader, r => r.Review(items, inNotes, jumping))),
                new("See all") { Call(reader, r => r.ShowAll(items, jumping)), Then("End") },
            ],
        }, mascot, [choose], isTest: false,
            [new("Lay") { Call(speech, s => s.Show(sign)), Call(times, t => t.Lay(table, isVertical)), Then("Fit") },
            new("Fit")
            {
                new Show(paper), Then("Know"),
            },
            .. States.Told("Know", next: "Known", Call(reader, r => r.Tell(sign, known, inKnown))),
            new("Known") { Call(reader, r => r.Close()), Then("Next") }]);
        return Stage.Activity("museum", script, play, Questionnaire.OfRecords(_tables),
            [mascot.Object, speech.Object, asked.Object, heard.Object, paper, board.Object, side], skills: Skill);

        Var<string[]> Listed(string name) => play.Declare<string[]>(name, []);
        Var<SceneObject?[]> Things(string name, SceneObject[] things) => play.Declare<SceneObject?[]>(name, [.. things]);
    }

    /// <summary>Makes a cell, whose size and places of text and picture come with the table.</summary>
    static SceneObject Cell()
    {
        var cell = Paper.Panel(200, 90, 18, "#EEF3FC").Named("Cell");
        var text = Texts.Fitting(32, 200, 80);
        text.Add(new SmartText { HighlightColor = Colors.ReadColor, _autoResizeCollider = false });
        var picture = new Sprite();
        cell.Add(text);
        cell.Add(new("Icon") { picture, new Illustration { _picture = picture } });
        return cell.Reads();
    }

    /// <summary>Makes a note of something to be remembered.</summary>
    static SceneObject Note(int number)
    {
        const float height = 132;
        var text = Texts.Fitting(32, SideWidth - 44, height - 12);
        var words = text.Get<Label>()!;
        (words.Alignment, words.Order, words.LineSpacing) = (TextAlignment.Left, 1, 0.85f);
        text.Add(new SmartText { HighlightColor = Colors.ReadColor, _autoResizeCollider = false });
        var note = new SceneObject("Note") { text.Reads(), Paper.Card(SideWidth, height, 28) };
        note.IsActive = false;
        return note.At(SideX, 240 + number * (height + 18));
    }

    static SceneObject Word(int number)
    {
        var word = Texts.Fitting(36, SideWidth / 2 - 33);
        word.Add(new SmartText { _autoResizeCollider = false });
        var paper = Paper.Panel(SideWidth / 2 - 9, 84, 20, "#FFF3CF");
        paper.Get<Sprite>()!.Order = -1;
        word.Add(paper);
        word.IsActive = false;
        return word.At(SideX + (number - 0.5f) * (SideWidth / 2 + 9), 524);
    }

    static readonly TimeSeekers2DatasetData[] _tables =
    [
        Of("Long ago and today", "What did people ride long ago?", "ride; long ago", ["horse", "bus", "rocket"],
            [("Long ago, there were no cars.", "no cars"), ("There were no phones, either.", "no phones")],
            [("Long ago, people rode a horse.", "horse"), ("Today, many people take a car.", "car")],
            ("long ago", "today"), ("candle", "flashlight"), ("", "car"), ("map", "phone")),
        Of("Long ago and today", "What told the time long ago?", "time; long ago", ["hourglass", "skateboard", "broom"],
            [("Long ago, nobody wore a watch.", "watch"), ("People wrote with a feather.", "feather")],
            [("An hourglass told the time.", "hourglass"), ("Today, many people wear a watch.", "watch")],
            ("long ago", "today"), ("abacus", "computer"), ("", "watch"), ("feather", "pen")),
        Of("Long ago and today", "What gives us light today?", "light; today", ["flashlight", "toothbrush", "pen"],
            [("Long ago, the nights were dark.", "dark"), ("Only a fire or a candle gave light.", "fire or a candle")],
            [("Long ago, people lit a candle.", "candle"), ("Today, we switch on a flashlight.", "flashlight")],
            ("long ago", "today"), ("horse", "car"), ("candle", ""), ("abacus", "computer")),
        Of("First, next, and last", "What comes out of the egg?", "comes out", ["chick", "kitten", "calf"],
            [("A hen sits on her egg for three weeks.", "three weeks"), ("Then there is a crack!", "crack")],
            [("A chick comes out of the egg.", "chick"), ("It may grow up to be a rooster.", "rooster")],
            ("first", "egg"), ("next", ""), ("last", "rooster")),
        Of("A very long time", "Which animal lives today?", "today", ["elephant", "dragon", "unicorn"],
            [("The big dinosaurs lived first.", "first"), ("Mammoths had long, warm hair.", "hair")],
            [("All mammoths died long ago.", "long ago"), ("The elephant lives today.", "today")],
            ("first", "dinosaur"), ("later", "mammoth"), ("today", "")),
    ];

    /// <param name="fragments">What matters in the question.</param>
    /// <param name="answers">The right one first.</param>
    /// <param name="rows">Words with pictures, below what tells the columns apart or beside it. One is missing.</param>
    static TimeSeekers2DatasetData Of(string sign, string question, string fragments, string[] answers, (string Text, string Part)[] known,
        (string Text, string Part)[] review, params (string First, string Second)[] rows)
    {
        var isVertical = rows.Length == 3;
        var gap = Array.FindIndex(rows, row => row.First == "" || row.Second == "");
        return new()
        {
            TableType = isVertical ? "vertical" : "horizontal", LeoAnimSignText = sign, Question = question,
            QuestionTextToHighlight = fragments, CorrectAnswer = answers[0], Distractor1 = answers[1], Distractor2 = answers[2],
            BackgroundKnowledgeWords = [.. known.Select(sentence => new TimeSeekers2BackgroundKnowledge { Word = sentence.Text,
                TextToHighlight = sentence.Part })],
            ReviewItems = [.. review.Select(sentence => new TimeSeekers2ReviewItem { ReviewText = sentence.Text,
                TextToHighlight = sentence.Part })],
            TextToAnimate = [.. review.Select(sentence => sentence.Part)],
            Table = [.. rows.Select((row, i) => new TimeSeekers2TableEntry
            {
                Column1Text = row.First, Column1Icon = isVertical || i == 0 ? "" : row.First, Column1TextToHighlight = Helps(row.First, i),
                Column2Text = row.Second, Column2Icon = i == 0 && !isVertical ? "" : row.Second,
                Column2TextToHighlight = Helps(row.Second, i),
            })],
        };

        // The row with the gap, and the heading of its column.
        string Helps(string text, int row) => row == gap || (!isVertical && row == 0 && (text == rows[0].First) == (rows[gap].First == ""))
            ? text : "";
    }
}
