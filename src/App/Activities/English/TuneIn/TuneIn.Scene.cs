namespace NV.Baker.English;

static class TuneInScene
{
    const string Skill = "Listening";
    const int Each = 8;

    /// <summary>A short text comes out of a radio. The child tunes in to the answer, and learns to listen for what is asked.</summary>
    [Recipe("2-3", Trains.Texts)]
    static Activity TuneIn()
    {
        var table = Table.Beside("asked").ToList();
        var texts = table.Select(row => ShortText.InEnglish.First(text => text.Title == row["Title"]) with
        {
            Question = row["Question"], Answers = [row["Right"], .. row.All("Wrong")], Proof = row["Proof"],
        }).ToList();
        var (play, picture) = (new StateMachine("Gameplay"), new Sketch());
        Var<string> question = play.Text("QuestionText"), story = play.Text("Story"), proof = play.Text("Proof"),
            skill = play.Text("skillName");
        var questionWord = play.Text("questionWord");
        var important = play.Declare<string[]>("importantWords", []);
        foreach (var name in (string[])["question", "answer", "distractor1", "distractor2", "distractor3", "feedback"])
            play.Declare<AudioClip?>(name + "Audio");

        var board = Boards.Lines(216, 54, 30, (657, 336), (885, 336), (657, 398), (885, 398)).Spoken();
        board._isMixed = true;
        var answers = board.Writable();
        foreach (var wrong in answers[1..]) wrong.Get<NV.Input.CorrectAnswer>()!.IsOn = false;
        var written = answers.Select(answer => answer.GetBelow<SmartText>()!).ToArray();
        var (title, asked, marked) = (new SmartText(), Texts.Passage(""), Texts.Passage(""));
        var display = Texts.Fitting(30, 420, 40).At(771, 326); // while a story is heard
        display.Add(title);
        var hidden = Stage.Group("Texts", asked.Object, marked.Object);
        foreach (var text in hidden.Children) text.IsActive = false;
        var script = new TuneIn
        {
            _fsm = play, Json = "questions", TitleText = title, QuestionText = asked, ImportantWordsText = marked,
            AnswerText = written[0], Distractor1Text = written[1], Distractor2Text = written[2], Distractor3Text = written[3],
        };
        var stories = new WordTexts { _words = [.. texts.Select(text => text.Question)], _texts = [.. texts.Select(text => text.Text)] };
        hidden.Add(stories);

        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("totalQuestions"), SetUp = dataset => Call(script, s => s.SetupDataset(dataset)),
            Next = number => Call(script, s => s.SetupQuestion(number)),
        };
        var asks = picture.Mascot.Asks("…", most: 560);
        var radio = picture.Thing("radio", right: TurnsOn);
        var again = Controls.RoundButton("speaker", Colors.Blue, 84).Reads("Hear the story again").At(398, 424);
        var exercise = board.Ask(rounds, asks, "", es: "Toca la respuesta.", skill, question, Call(board, b => b.DealMarked()))
            .In([.. picture.Layers, display, radio.JoinsIn(), again, hidden])
            .AfterHearing(picture.Mascot, asks, story, again, Call(asked, t => t.Text, question),
                Call(stories, t => t.Find(question), story), radio.JoinsIn().Tell!, new Show(display))
            .Seeing(play, story, texts, 771, 392, 88)
            .Proved(asks, question, proof)
            .Knowing(proof, question, texts.Select(text => (text.Question, text.Proof)), otherwise: "");
        exercise.AfterShow(new Hide(display));
        exercise.BeforeHelps(Call(asks, a => a.Mark(questionWord, important))); // what to listen for
        return Stage.Activity(picture.Place, script, play, Questionnaire.Of(texts.Select((text, i) => new TuneIn.TuneInQuestionData
        {
            DatasetName = $"Radio Stories {i / Each + 1}", SkillName = Skill, QuestionWord = text.Question.Split(' ')[0],
            ImportantWords = table[i]["Important"], QuestionScript = text.Question, CorrectAnswerScript = text.Answers[0],
            Distractor1Script = text.Answers[1], Distractor2Script = text.Answers[2], Distractor3Script = text.Answers[3],
        }), Each).With(texts.SelectMany(text => new[] { text.Text, text.Proof, text.Seen })),
            Stage.Play(rounds, picture.Mascot, exercise));
    }

    /// <summary>Lets the radio's lamps light up while it stands still: the answers are on it.</summary>
    static IEnumerable<ClipKeys> TurnsOn(Moving radio)
    {
        var on = Art.Of("story-radio-on", radio.Size.Y);
        radio.Body.Add(on);
        on.Index = radio.Look.Index + 1;
        return [Motions.Fades(on, (0, 0), (0.3f, 1))];
    }
}
