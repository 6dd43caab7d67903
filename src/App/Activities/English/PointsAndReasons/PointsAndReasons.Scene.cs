namespace NV.Baker.English;

static class PointsAndReasonsScene
{
    /// <summary>
    /// The student finds the point of a paragraph, then all reasons for it, each of which draws a part of what it is about, and learns how
    /// opinions are made.
    /// </summary>
    [Recipe("4-5", Trains.Texts, after: "ProveThePoint")]
    static Activity PointsAndReasons()
    {
        StateMachine play = new("Gameplay"), intro = new("Introduction");
        Var<string> skill = play.Text("skillName"), point = play.Text("Point"), paragraph = play.Text("Paragraph");
        var right = play.Declare<string[]>("RightLines", []);
        var drawing = play.Int("Drawing"); // each point has its own

        var picture = new Sketch();
        var drawings = Blackboard.Of(640, 331, "dog", "bird", "plant", "swing");
        var board = picture.Answers("answer", Motions.Becomes("board-note-right"), Motions.Swing).Spoken();
        var page = picture.Reading((666, 78, 560, 104), null, board, new(Size: 32, LineHeight: 46));
        board._isMixed = true;
        var texts = board.Writable().Select(answer => answer.GetBelow<SmartText>()!).ToArray();
        foreach (var text in texts[4..]) text.Object.GetAbove<CorrectAnswer>()!.IsOn = false;
        var table = Texts.Passage("");
        table.Object.IsActive = false;
        var script = new PointsAndReasons
        {
            _introFsm = intro, _gameplayFsm = play, Json = "questions", TableText = table, Reason1Text = texts[0], Reason2Text = texts[1],
            Reason3Text = texts[2], Reason4Text = texts[3], Distractor1Text = texts[4], Distractor2Text = texts[5],
            ParagraphText = page.Text.Get<SmartText>()!,
        };

        var answers = new SeveralAnswers { _board = board };
        var (asked, ask) = Passage.Ask(play, page, "Tap all the reasons for this.", es: "Toca todas las razones para esto.", point);
        var below = Stage.Group("Reasons", drawings.Object, board.Object);
        var reasons = Exercises.Several(play, answers, skill,
            [
                .. asked,
                Passage.ShowInstead(page, below), new Set(drawing, play.Int("Dataset")),
                new Add(drawing, drawing), new Add(drawing, play.Int("Question")), new Add(drawing, -2),
                Call(drawings, d => d.Begin(drawing)), Call(answers, a => a.DealMarked()),
            ], ask);
        reasons.Name = "Reasons";
        (reasons.Found, reasons.Tell) = ([Call(drawings, d => d.DrawNext())], [.. reasons.Tell, Call(drawings, d => d.DrawRest())]);
        var find = Passage.Find(play, page, skill, "Tap the point: the sentence that tells what somebody thinks.",
            es: "Toca la opinión: la oración que dice qué piensa alguien.",
            Call(page.Text, t => t.OfferSentences(paragraph, right)));
        find.BeforeShow(Call(table, t => t.HtmlEncodedText, point), Call(script.ParagraphText, t => t.HtmlEncodedText, paragraph),
            new Gather(right, point));
        find.Helps = Voice.Hint("The point is what somebody wants. The reasons tell why.",
            es: "La opinión es lo que alguien quiere. Las razones dicen por qué.");

        return Stage.Activity(picture.Place, script, play, Questionnaire.Beside<PointsAndReasonsPracticeInfo>().In(2),
            Passage.Search(new()
            {
                Play = play, Total = play.Int("totalQuestions"), First = 0, SetUp = dataset => Call(script, s => s.SetupDataset(dataset)),
                Next = question => Call(script, s => s.SetupQuestion(question)), AnswersPerQuestion = 2,
                CountAnswers = count => Call(script, s => s.AnswersInAll, count),
            }, page, [find, reasons],
                [new("Look for an introduction") { new If(intro.Bool("playIntro"), "Yes", "No"), On("Yes", "Introduce"), On("No", "Next") },
                .. Passage.Explains(play, intro, page, "Next", [Passage.ShowInstead(page, below)],
                    ("A reason tells why somebody thinks so.", "Una razón dice por qué alguien piensa así."),
                    ("“Cats are good pets.” A reason is: They are soft.", "«Los gatos son buenas mascotas». Una razón es: Son suaves."))])
                .Concat([new(intro.Name) { intro }, table.Object]));
    }
}
