namespace NV.Baker.English;

static class SolveItScene
{
    /// <summary>
    /// The student finds the problem in a passage, then its solutions, which stop the leaks of a pipe, and learns how such texts are built.
    /// </summary>
    [Recipe("3-5", Trains.Texts)]
    static Activity SolveIt()
    {
        StateMachine play = new("Gameplay"), intro = new("Introduction");
        Var<string> passage = play.Text("PassageText"), skill = play.Text("Skill"), problem = play.Text("ProblemLine"),
            simple = play.Text("SimpleProblem");
        Var<string[]> solutions = play.Declare<string[]>("SolutionLines", []), right = play.Declare<string[]>("RightLines", []),
            shown = play.Declare<string[]>("ShownLines", []);
        foreach (var i in (int[])[1, 2, 3]) play.Text($"Solution{i}Line");
        intro.Text("PassageText");

        var (title, caption) = (Passage.PageTitle(), Passage.PageCaption());
        var picture = new Sketch();
        var spurts = new List<Animator>();
        FoundPhrases warning = Passage.Finds([Passage.Find(Stage.Group("Empty"), "pipe-warning", 108, 314, 146, Screwed)]),
            patches = Passage.Finds(Leaks(1, 638), Leaks(1, 638, 962), Leaks(0.75f, 592, 800, 1008));
        patches.With([.. spurts]);
        warning.Object.Add(patches.Object);
        Animator[] fish = [Art.Scenery("submarine#fish1", 22, 254, Swims), Art.Scenery("submarine#fish2", 1236, 218, Swims)];
        var page = picture.Reading((715, 46, 794, 72), warning, Boards.Labels(),
            new(MarksPhrases: true, Title: title, Caption: caption, HasPicture: true));
        var script = new SolveIt { _json = "questions", _title = title, _caption = caption, _introFsm = intro, _fsm = play };

        var finding = Find("Problem", warning, "Tap the sentence that tells the problem.", "Toca la oración que dice el problema.",
            [new Gather(right, problem), new Gather(shown, simple)], Call(page.Text, t => t.OfferSentences(passage, right)));
        finding.BeforeShow(Call(patches, p => p.Begin(0)));
        finding.Helps = Voice.Hint("A problem is what goes wrong.", es: "Un problema es lo que sale mal.");
        Exercise[] solving =
        [
            Solve(1, "Now tap a sentence that tells how it was solved.", "Ahora toca una oración que dice cómo se resolvió.",
                [new Set(right, solutions), new Gather(shown, [.. new[] { 1, 2, 3 }.Select(i => (Var)play.Text($"SimpleSolution{i}"))])],
                Call(page.Text, t => t.OfferOtherSentences(passage, right))),
            .. new[] { 2, 3 }.Select(number => Solve(number, "Tap another sentence that tells how it was solved.",
                "Toca otra oración que dice cómo se resolvió.", [])),
        ];
        var things = Passage.Search(new()
        {
            Play = play, Total = play.Int("Passages", 1), SetUp = dataset => Call(script, s => s.Setup(dataset)),
            AnswersPerQuestion = play.Int("Questions"), CountAnswers = answers => new Set(answers, play.Int("Questions")),
        }, page, [finding, .. solving], Passage.Explains(play, intro, page, "Next",
            [Passage.ShowBeside(page, warning.Object), Call(page.Text, t => t.Show(passage))],
            ("Something goes wrong here, and somebody does something about it.",
                "Aquí algo sale mal, y alguien hace algo para arreglarlo."),
            ("The problem: The kite hangs in a tree. The solution: Ana gets a ladder.",
                "El problema: La cometa cuelga de un árbol. La solución: Ana trae una escalera.")));
        return Stage.Activity(picture.Place + "#!fish1,fish2", script, play, Questionnaire.Beside<SolveIt.SolveItData>(),
            [.. fish.Select(one => one.Object), .. things, new(intro.Name) { intro }]);

        SceneObject[] Leaks(float size, params float[] places) => [.. places.Select(x =>
        {
            var leak = Art.Puppet("pipe-leak", 140 * size, 640, 360);
            var higher = new Vector3(1.08f, 1.36f, 1);
            SceneObject water = leak.Part("water,drops", 150, 100);
            leak.Part("hole");
            spurts.Add(leak.Object.Does(("wrong", [new ScaleKeys(water, (0, Vector3.One), (0.15f, higher), (0.3f, new(1.05f, 1.15f, 1)),
                (0.5f, higher), (1, Vector3.One))])));
            return Passage.Find(Stage.Group("Leak", leak.Object), "pipe-patch", 108 * size, x, 146, Screwed);
        })];

        static IEnumerable<ClipKeys> Screwed(Moving patch) =>
        [
            new ScaleKeys(patch.Body, (0, 1.12f), (0.5f, 1)), new AngleKeys(patch.Body, (0, 6), (0.12f, -5), (0.24f, 4), (0.36f, -2),
                (0.5f, 0)),
        ];

        // to the other side of its porthole, and back
        static IEnumerable<ClipKeys> Swims(Moving fish)
        {
            Vector3 ahead = Vector3.One, back = new(-1, 1, 1);
            return
            [
                Motions.Moves(fish.Body, (0, 0, 0), (0.7f, -14, -8), (1.4f, 16, 4), (2.1f, -10, 8), (2.8f, 0, 0)),
                new ScaleKeys(fish.Body, (0, ahead), (0.65f, ahead), (0.75f, back), (1.35f, back), (1.45f, ahead), (2.8f, ahead)),
            ];
        }

        // Each solution is a question of its own, and any that hasn't been found yet will do.
        Exercise Solve(int number, string say, string es, MachineAction[] set, params MachineAction[] offer)
        {
            var solve = Find($"Solution {number}", patches, say, es, set, offer);
            solve.Helps = Voice.Hint("What did somebody do about the problem?", es: "¿Qué hizo alguien para resolver el problema?");
            (solve.IsComplete, solve.Tell) = (null, [Call(page.Text, t => t.ShowMissing(number)),
                .. fish.Select(one => Call(one, f => f.Play("right")))]);
            solve.AfterJudge(Call(page.Text, t => t.RecordAllRight()));
            return solve;
        }

        Exercise Find(string name, FoundPhrases plates, string say, string es, MachineAction[] set, params MachineAction[] offer)
        {
            var find = Passage.Find(play, page, skill, say, es, offer);
            find.Name = name;
            find.BeforeShow([.. set, Call(plates, p => p.Shorten(right, shown)), Call(page.Text, t => t.KeepIn(plates))]);
            return find;
        }
    }
}
