namespace NV.Baker.English;

static class ProveThePointScene
{
    /// <summary>
    /// The student finds the point that somebody makes, chooses the reason that proves it, and learns to tell reasons from facts beside
    /// it.
    /// </summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity ProveThePoint()
    {
        var play = new StateMachine("Gameplay");
        Var<string> passage = play.Text("passage"), point = play.Text("correctChoice"), link = play.Text("correctLinkId"),
            first = play.Text("firstSkillName"), second = play.Text("secondSkillName");
        var picture = new Sketch();
        var claim = Stage.Finds("", "claim-roll", 65, [(848, 261)]);
        var pan = Stage.Target(140, 70).At(1056, 236);
        var books = picture.DifferentAnswers("answer", Stage.Shrink(0.3f)).GoTo(pan);
        var balance = picture.Thing("balance", right: Stage.Becomes("balance-level")).JoinsIn();
        var page = picture.Reading((693, 78, 430, 84), claim, books, new(Size: 29, LineHeight: 42, MarksPhrases: true));
        var script = new ProveThePoint { Json = "questions", GameplayFsm = play };
        var find = Stage.Find(play, page, first, "What does the writer want? Tap it.",
            es: "¿Qué quiere el autor? Tócalo.", Call(page.Text, t => t.OfferLink(passage, link)));
        var prove = Stage.Choose(play, page, second, "Which reason proves it?", es: "¿Qué razón lo demuestra?", point,
            play.Text("correctReason"),
            play.Text("distractor1"), play.Text("distractor2"), play.Text("distractor3"));
        (prove.Show, prove.Tell) = ([.. prove.Show, new Show(claim.Object), balance.Show!], [.. prove.Tell, balance.Tell!]);
        return Stage.Activity(picture.Place, script, play, Questionnaire.Beside<ProveThePoint.ProveThePointData>(), Stage.Search(new()
        {
            Play = play, Total = play.Int("numQuestions"), First = 0, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = question => Call(script, s => s.SetupQuestion(question)), AnswersPerQuestion = 2,
            CountAnswers = answers => new Set(answers, 4),
        }, page, [find, prove]).Append(pan), "Finding the point, Supporting the point");
    }
}
