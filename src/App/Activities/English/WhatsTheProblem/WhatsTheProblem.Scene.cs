namespace NV.Baker.English;

static class WhatsTheProblemScene
{
    const string Skill = "Problem and solution";
    const int Datasets = 4, Each = 5, LongestSolution = 30;

    /// <summary>
    /// The child hears about a problem, names it, and builds a bridge of what helps, on which the fox gets across: it learns to find
    /// problem and solution in a text.
    /// </summary>
    [Recipe("2-4", Trains.Texts)]
    static Activity WhatsTheProblem()
    {
        var play = new StateMachine("Gameplay");
        Var<string> story = play.Text("passageText1"), problem = play.Text("problem"), solution = play.Text("solution"),
            skill = play.Text("Skill");
        Var<string> second = play.Text("SecondSolution"), useless = play.Text("Useless"), other = play.Text("OtherProblem"),
            last = play.Text("LastProblem"), proof = play.Text("Proof");
        var passage = play.Int("Passage");
        var script = new WhatsTheProblem { Json = "questions", GameplayFsm = play };
        ShortText[] texts = [.. ShortText.InEnglish.Where(text => text is { Problem: not "", Grade: "1" or "2" or "3" or "4" }
            && text.Solutions.All(solution => solution.Length <= LongestSolution)).TakeLast(Datasets * Each).TakenInTurns(Each)
            .Select(text => text with { Answers = [] })]; // its own question isn't asked

        var wrong = Table.Beside("problems").ToDictionary(row => row["Problem"]);

        var picture = new Sketch();
        var (asks, helps) = (picture.Mascot.Asks("What is the problem?"), picture.Mascot.Asks("… What helps?", most: 640));
        var fox = picture["fox"];
        var planks = picture.Answers("answer", Motions.Becomes("plank-set").And(IsLetGo)).Spoken().GoTo(picture.PlacesFor("place"));
        foreach (var plank in planks._cards)
        {
            plank._word.BoxSize += Stage.Units(20, 0); // two lines fill the white
            // only its wood can be tapped: the room above, for the ropes of the bridge, lies over the planks of the next row
            var wood = plank.Object.Get<BoxCollider>()!;
            (wood._size, wood._offset) = (Stage.Units(352, 103), Stage.Units(0, -43));
        }
        var problems = Boards.Labels(640, 76, (640, 206), (640, 294), (640, 382)).Spoken();
        var rounds = new Rounds
        {
            Play = play, First = 0, Total = Each, SetUp = dataset => new Set(passage, dataset),
            CountAnswers = answers => new Set(answers, 2 * Each),
        };
        var again = Controls.RoundButton("speaker", Colors.Blue, 72).Reads("Hear the text again").At(1060, 86);
        var birds = Art.PartOfPlace("canyon#birds", 640, 200); // they fly over the canyon while the story is told
        var fly = birds.Does(("right", [Motions.Moves(birds,
            [.. Enumerable.Range(0, 48).Select(i => (i * 0.5f, 150 * MathF.Sin(i * 0.35f), 28 * MathF.Sin(i * 0.8f)))])]));
        var name = problems.Ask(rounds, asks, "What is the problem?", es: "¿Cuál es el problema?", skill, "", right: problem, other, last)
            .In([birds, .. picture.Layers, again])
            .AfterHearing(picture.Mascot, asks, story, again, Call(fly, f => f.Play("right")),
                Call(planks, p => p.Clear()), Call(script, s => s.Setup(passage)), Call(script, s => s.Skill, skill),
                new Add(passage, Datasets)) // dataset 1 has the texts 1, 5, 9 …
            .Seeing(play, story, texts, 640, 250, 170)
            .Knowing(other, problem, texts.Select(text => (text.Problem, wrong[text.Problem]["Wrong1"])))
            .Knowing(last, problem, texts.Select(text => (text.Problem, wrong[text.Problem]["Wrong2"])))
            .Proved(asks, "", proof).Knowing(proof, problem, texts.Select(text => (text.Problem, wrong[text.Problem]["Proof"])));
        var solve = planks.Ask(rounds, helps, "What helps? Tap two planks.", es: "¿Qué ayuda? Toca dos tablas.", skill, problem,
            [solution, second], [useless])
            .In(picture, again)
            .Knowing(second, problem, texts.Select(text => (text.Problem, text.Solutions[1])))
            .Knowing(useless, problem, texts.Select(text => (text.Problem, text.Solutions[2])));
        name.AfterShow(Walk(240, 0));
        name.AfterTell(Walk(290, 0.4f)); // now it knows what the matter is
        solve.AfterFound(Walk(440, 0.6f));
        solve.AfterTell(Walk(1010, 0.9f));
        return Stage.Activity(picture.Place, script, play, Questionnaire.OfRecords(texts.Select((text, i) => new ProblemSolutionData
        {
            Dataset = i + 1, Passages =
            [
                new()
                {
                    FullText = text.Text, Title = text.Title, Problem = text.Problem, Solutions = [.. text.Solutions[..2]],
                    Distractors = [text.Solutions[2]], Skillname = Skill,
                },
            ],
        })).In(Datasets).For("2", "3", "3", "4").With(texts.SelectMany(text => (string[])[text.Seen, wrong[text.Problem]["Wrong1"],
            wrong[text.Problem]["Wrong2"], wrong[text.Problem]["Proof"]])), Stage.Play(rounds, picture.Mascot, name, solve));

        // two birds bring a plank to where it helps, and fly off
        static IEnumerable<ClipKeys> IsLetGo(Moving plank)
        {
            var birds = plank.Body.Hides(Art.Of("carrier-birds", 100).Beside(0, -plank.Size.Y / 2 - 4));
            return [new ScaleKeys(birds, (0, 1)), Motions.Moves(birds, (0, 0, 0), (0.6f, 0, 0), (0.9f, 60, -160), (1.6f, 260, -620))];
        }

        MachineAction Walk(float x, float seconds) => new MoveTo { Target = fox, Position = Stage.OnScreen(x, 377), Seconds = seconds };
    }
}
