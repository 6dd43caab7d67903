using NV.Activities.IntroToLiteralQuestions;
using Question = NV.Activities.IntroToLiteralQuestions.IntroToLiteralQuestions.IntroToLiteralQuestionsQuestionData;

namespace NV.Baker.English;

static class IntroToLiteralQuestionsScene
{
    const string Skill = "Literal questions";

    /// <summary>
    /// Three pages are read to the child, and it gives the mouse the cheese with the answer: it learns that a text can say the answer
    /// itself.
    /// </summary>
    [Recipe("1", Trains.Texts)]
    static Activity IntroToLiteralQuestions()
    {
        var play = new StateMachine("Gameplay");
        var script = new IntroToLiteralQuestions { _json = "questions", _gameplayFSM = play, _dataset = 1 };
        var (page, sentence) = (play.Thing("PageToScale"), play.Thing("SentanceToHighlight"));
        foreach (var thing in (string[])["CorrectAnswer", "Distractor1", "Distractor2"]) play.Thing(thing);
        foreach (var text in (string[])["OptionA", "OptionB", "OptionC", "BookPage3", "TargetSentance1", "TargetSentance2",
            "TargetSentance3"])
            play.Text(text);
        Var<string> hint = play.Text("TargetWordToHighlight"), question = play.Text("QuestionText"), skill = play.Text("Skill");
        var rounds = new Rounds
        {
            Play = play, First = 0, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = number => Call(script, s => s.Choose(number)),
            Total = play.Int("TotalQuestions"), CountQuestions = total => Call(script, s => s.QuestionCount, total),
            Number = turn => Call(script, s => s.NumberOf(turn), turn),
        };
        var picture = new Sketch();
        var asks = picture.Mascot.Asks("…");
        var (book, pages) = Books.Pages(34, (330, 262, 282, 180), (640, 262, 282, 180), (950, 262, 282, 180));
        var board = picture.Answers("answer").Spoken().GoTo(picture.PlaceOn("mouse", 974, 415));
        board._isMixed = true;
        var options = board.Writable();
        var label = Texts.Passage("");
        label.Object.IsActive = false;
        var choice = board.Ask(rounds, asks, "Give the mouse the answer.", es: "Dale la respuesta al ratón.", skill, question,
            Call(label, l => l.Text, question), Call(board, b => b.DealMarked()))
            .In(picture, picture.Thing("mouse", right: Motions.Becomes("mouse-happy").And(Motions.Hop)).JoinsIn(), book, label);
        choice.Before =
        [
            [
                Call(board, b => b.Clear()), Call(asks._bubble, b => b.Show("")),
                new CallMethod(script, nameof(script.SetupQuestion), [label.Object, .. options]), Call(script, s => s.Skill, skill),
                new CallMethod(script, nameof(script.SetupBook), [book]), Call(pages, p => p.Read(true, true, true)),
            ],
        ];
        var further = play.Declare<string[]>("FurtherSentences", []);
        choice.Helps = [Call(script, s => s.FurtherSentences, further), Call(pages, p => p.ReadAgain(page, hint, further))];
        return Stage.Activity(picture.Place, script, play, Questionnaire.OfDatasets(Table.Beside("books").Datasets()
            .Select(set => set.Select(Read).ToArray())), Stage.Play(rounds, picture.Mascot, choice));
    }

    static Question Read(TableRow row)
    {
        var pages = row.All("Page");
        string[] targets = [.. row["Target"].Split('|').Select(page => pages[int.Parse(page) - 1]), "", ""];
        return new()
        {
            SkillName = Skill, QuestionText = row["Question"], CorrectAnswerLetter = "A", AnswerAText = row["Right"],
            AnswerBText = row["Wrong1"], AnswerCText = row["Wrong2"], BookText = pages, BookPage1 = pages[0], BookPage2 = pages[1],
            BookPage3 = pages[2], TargetPageSentence1 = targets[0], TargetPageSentence2 = targets[1], TargetPageSentence3 = targets[2],
            HintLineTarget = row["Hint"],
        };
    }
}
