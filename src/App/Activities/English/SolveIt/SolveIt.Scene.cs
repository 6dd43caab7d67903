namespace NV.Baker.English;

static class SolveItScene
{
    /// <summary>The student finds the problem in a passage, then its solutions, which stop the leaks of a pipe, and learns how such texts are built.</summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity SolveIt()
    {
        StateMachine play = new("Gameplay"), intro = new("Introduction");
        Var<string> passage = play.Text("PassageText"), skill = play.Text("Skill"), problem = play.Text("ProblemLine"),
            simple = play.Text("SimpleProblem");
        Var<string[]> solutions = play.Declare<string[]>("SolutionLines", []), right = play.Declare<string[]>("RightLines", []),
            shown = play.Declare<string[]>("ShownLines", []);
        foreach (var i in (int[])[1, 2, 3]) play.Text($"Solution{i}Line");
        play.Int("Questions");
        intro.Int("Questions");
        intro.Text("PassageText");

        var (title, caption) = (Stage.PageTitle(), Stage.PageCaption());
        var picture = new Sketch();
        var problemPlate = picture.Thing("clue", size: 28);
        problemPlate.Object.IsActive = false; // until the problem is known
        var finds = Stage.Finds([Stage.Find(Stage.Group("Empty"), "pipe-warning", 108, 314, 146)], Leaks(1, 638, 962), Leaks(0.75f, 592, 800, 1008));
        var page = picture.Reading((715, 46, 794, 72), finds, Stage.Labels(), new(MarksPhrases: true, Title: title, Caption: caption));
        var script = new SolveIt { _json = "questions", _title = title, _caption = caption, _introFsm = intro, _fsm = play };

        var finding = Find("Problem", "Tap the sentence that tells the problem.", "Toca la oración que dice el problema.",
            [new Gather(right, problem), new Gather(shown, simple)]);
        var solving = Find("Solutions", "Now tap the sentences that tell how it was solved.",
            "Ahora toca las oraciones que dicen cómo se resolvió.",
            [new Set(right, solutions), new Gather(shown, [.. new[] { 1, 2, 3 }.Select(i => (Var)play.Text($"SimpleSolution{i}"))])]);
        finding.Show = [new Hide(problemPlate.Object), .. finding.Show];
        solving.Show = [.. solving.Show, new Show(problemPlate.Object), Call(problemPlate, p => p.Show(simple))];
        var things = Stage.Search(new()
        {
            Play = play, Total = play.Int("Passages", 1), SetUp = dataset => Call(script, s => s.Setup(dataset)), AnswersPerQuestion = 2,
            CountAnswers = answers => new Set(answers, 2),
        }, page, [finding, solving], Stage.Explains(play, intro, page, "Next",
            [.. Stage.Below(page, finds.Object, Stage.FindsHeight), Call(page.Text, t => t.Show(passage))],
            "Something goes wrong here, and somebody does something about it.",
            es: "Aquí algo sale mal, y alguien hace algo para arreglarlo."));
        return Stage.Activity(picture.Place, script, play, Questionnaire.Beside<SolveIt.SolveItData>(),
            things.Append(new(intro.Name) { intro }));

        static IEnumerable<SceneObject> Leaks(float size, params float[] places) => places.Select(x =>
            Stage.Find(Stage.Art("pipe-leak", 200 * size), "pipe-patch", 108 * size, x, 146));

        Exercise Find(string name, string say, string es, MachineAction[] set)
        {
            var find = Stage.Find(play, page, skill, say, es, Call(page.Text, t => t.OfferSentences(passage, right)));
            find.Name = name;
            find.Show = [.. set, Call(finds, f => f.Shorten(right, shown)), .. find.Show];
            return find;
        }
    }
}
