using NV.Activities.IntroToInferentialQuestions;

namespace NV.Baker.English;

static class IntroToInferentialQuestionsScene
{
    const string Skill = "Inferential questions";
    const int Each = 8, LongestAnswer = 15;

    /// <summary>The grades that each dataset is for.</summary>
    static readonly (string Band, string Grades)[] _datasets = [("K-1", "K1"), ("2-4", "234")];

    /// <summary>
    /// Three pages give a clue each to the soup, and the child fills the bowl with the answer: it learns to find out what a text doesn't
    /// say.
    /// </summary>
    [Recipe("1-3", Trains.Texts, after: "IntroToLiteralQuestions")]
    static Activity IntroToInferentialQuestions()
    {
        var play = new StateMachine("Gameplay");
        var again = Texts.Passage("");
        again.Object.IsActive = false;
        var script = new IntroToInferentialQuestions { _json = "questions", _gamePlayFSM = play, _correctAnswerButton = again.Object };
        play.Int("bookNum", 1); // one kind of book
        play.Int("dataset");
        var texts = play.Declare<string[]>("bookPageTexts", []);
        Var<bool> first = play.Bool("readPage1Aloud"), second = play.Bool("readPage2Aloud"), third = play.Bool("readPage3Aloud");
        Var<string> question = play.Text("QuestionText"), clue = play.Text("LastClue"), answer = play.Text("RightAnswer");
        var rounds = new Rounds
        {
            Play = play, First = 0, SetUp = dataset => Call(script, s => s.ParseJson(dataset)), Total = play.Int("TotalQuestions"),
            CountQuestions = total => Call(script, s => s.QuestionCount, total),
            Number = turn => Call(script, s => s.NumberOf(turn), turn),
        };
        var picture = new Sketch();
        var asks = picture.Mascot.Asks("…");
        var pot = picture.Thing("pot", right: Motions.Becomes("soup-pot-steaming"));
        var (book, pages) = Books.Pages(30, (388, 206, 390, 82), (388, 302, 390, 82), (388, 398, 390, 82));
        pages._into = pot.Object;
        var board = picture.Answers("answer", Motions.Becomes("soup-bowl-full").And(Motions.Hop)).Spoken();
        board._isMixed = true;
        var options = board.Writable();
        var label = Texts.Passage("");
        label.Object.IsActive = false;
        var choice = board.Ask(rounds, asks, "Fill the bowl with the answer.", es: "Llena el tazón con la respuesta.", Skill, question,
            Call(script, s => s.MarkedQuestion, question), Call(board, b => b.DealMarked()))
            .In(picture, book, label, again);
        choice.Before =
        [
            [
                Call(board, b => b.Clear()), Call(asks._bubble, b => b.Show("")), Call(pages, p => p.Begin()),
                new CallMethod(script, nameof(script.SetupBook), [book]),
                new CallMethod(script, nameof(script.SetUpQuestion), [label.Object, .. options]),
                Call(pages, p => p.Read(first, second, third)),
            ],
        ];
        choice.AfterTell(Call(again, a => a.Text, answer), Call(asks, a => a.Show(answer))); // its bowl says it
        choice.Helps = [new Pick(texts, 2, clue), Call(pages, p => p.ReadAgain(pages._pages[2].Object.Parent, clue))];
        return Stage.Activity(picture.Place, script, play, Questionnaire.Of(Questions(), Each).For([.. _datasets.Select(set => set.Band)]),
            Stage.Play(rounds, picture.Mascot, choice), Skill);
    }

    static bool Fits(string answer) => answer.Length <= LongestAnswer;

    static IEnumerable<ITIQQuestionData> Questions() => _datasets.SelectMany(set => Table.Of("en-clues")
        .Where(row => set.Grades.Contains(row["grade"], StringComparison.Ordinal) && char.IsUpper(row["clue_1"][0]))
        .Select(row => (Row: row, Wrong: row.All("wrong_").Where(Fits).OrderBy(wrong => wrong.Length).ToArray()))
        .Where(asked => Fits(asked.Row["right"]) && asked.Wrong.Length > 1).Take(Each))
        .Select((asked, i) =>
        {
            var wrong = i % 4 > 0 ? asked.Wrong[^2..] : asked.Wrong[..2]; // the right one is not always the longest
            return new ITIQQuestionData
            {
                QuestionText = asked.Row["question"], QuestionTargetWord = asked.Row["question"].Split(' ')[0],
                CorrectAnswerLetter = "A", AnswerAtext = asked.Row["right"], AnswerBtext = wrong[0], AnswerCtext = wrong[1],
                Page1text = asked.Row["clue_1"], Page2text = asked.Row["clue_2"], Page3text = asked.Row["clue_3"],
                Readpage1tostudent = "true", Readpage2tostudent = "true", Readpage3tostudent = "true",
            };
        });
}
