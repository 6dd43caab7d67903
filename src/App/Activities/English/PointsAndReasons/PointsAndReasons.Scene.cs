using NV.Activities;

namespace NV.Baker.English;

static class PointsAndReasonsScene
{
    static readonly string[] _lesson = ["A point is what somebody thinks.", "A reason tells why.",
        "Not everything that is true is a reason."];

    /// <summary>
    /// The student finds all reasons for a point, each of which lights a star, then the point in a paragraph, and learns how opinions are
    /// made.
    /// </summary>
    [Recipe]
    static Activity PointsAndReasons()
    {
        const float boardHeight = 424;
        StateMachine play = new("Gameplay"), intro = new("Introduction");
        Var<string> skill = play.Text("skillName"), point = play.Text("Point"), paragraph = play.Text("Paragraph");
        var right = play.Declare<string[]>("RightLines", []);
        foreach (var clip in (string[])["pointAudio", "reason1Audio", "reason2Audio", "reason3Audio", "reason4Audio",
            "reasonDistractor1Audio",
            "reasonDistractor2Audio", "paragraphAudio"]) play.Declare<AudioClip?>(clip);

        var stars = Stage.Finds("star-empty", 4, Stage.Becomes("star").And(Stage.Spin), withWords: false);
        var page = Stage.Reading(marksPhrases: true, guide: Stage.LiveGuide(), answers: 6);
        var board = page.Answers;
        board._isMixed = true;
        var texts = board.Writable().Select(answer => answer.GetBelow<SmartText>()!).ToArray();
        foreach (var text in texts[4..]) text.Object.GetAbove<CorrectAnswer>()!.IsOn = false;
        var table = Stage.Passage("");
        table.Object.IsActive = false;
        var script = new PointsAndReasons
        {
            _introFsm = intro, _gameplayFsm = play, Json = "questions", TableText = table, Reason1Text = texts[0], Reason2Text = texts[1],
            Reason3Text = texts[2], Reason4Text = texts[3], Distractor1Text = texts[4], Distractor2Text = texts[5],
            ParagraphText = page.Text.Get<SmartText>()!,
        };

        var answers = new SeveralAnswers { _board = board };
        var (asked, ask) = Stage.Ask(play, page, "Tap the four reasons for this.", es: "Toca las cuatro razones para esto.", point);
        var reasons = Stage.Several(play, answers, skill,
            [
                Call(table, t => t.HtmlEncodedText, point), Call(script.ParagraphText, t => t.HtmlEncodedText, paragraph), .. asked,
                .. Stage.Below(page, Stage.Group("Reasons", stars.Object.At(640, 244), board.Object), boardHeight),
                    Call(stars, s => s.Begin(4)),
                Call(answers, a => a.DealMarked()),
            ], ask);
        reasons.Name = "Reasons";
        reasons.Found = [Call(stars, s => s.TakeFrom(play.Thing("Picked")))];
        var find = Stage.Find(play, page, skill, "Tap the sentence that makes the point.", es: "Toca la oración que dice la opinión.",
            Call(page.Text, t => t.OfferSentences(paragraph, right)));
        find.Show = [new Gather(right, point), .. find.Show];

        return Stage.Activity("castle", script, play, Questionnaire.Beside<PointsAndReasonsPracticeInfo>().In(2)
            .With([.. _lesson, "Points and reasons"]),
            Stage.Search(new()
            {
                Play = play, Total = play.Int("totalQuestions"), First = 0, SetUp = dataset => Call(script, s => s.SetupDataset(dataset)),
                Next = question => Call(script, s => s.SetupQuestion(question)), AnswersPerQuestion = 2,
                CountAnswers = count => new Set(count, 4),
            }, page, [reasons, find],
                new("Look for an introduction") { new If(intro.Bool("playIntro"), "Yes", "No"), On("Yes", "Introduce"), On("No", "Next") },
                Stage.Explains(play, intro, page, "Next", [],
                    ("Points and reasons", [(_lesson[0], "point"), (_lesson[1], "reason"), (_lesson[2], "")])))
                .Concat([new(intro.Name) { intro }, table.Object]), "Supporting an opinion");
    }
}
