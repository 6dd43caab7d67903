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
        Var<string> story = play.Text("passageText1"), caption = play.Text("imageCaption1"), problem = play.Text("problem"),
            skill = play.Text("Skill"), proof = play.Text("Proof");
        play.Text("solution");
        Var<string[]> solutions = play.Declare<string[]>("Solutions", []), useless = play.Declare<string[]>("Distractors", []),
            others = play.Declare<string[]>("OtherProblems", []);
        var script = new WhatsTheProblem { Json = "questions", GameplayFsm = play };
        ShortText[] texts = [.. ShortText.InEnglish.Where(text => text is { Problem: not "", Grade: "1" or "2" or "3" or "4" }
            && text.Solutions.All(solution => solution.Length <= LongestSolution)).OrderByDescending(text => text.Addition)
            .TakeLast(Datasets * Each).TakenInTurns(Each) // those that were there first
            .Select(text => text with { Answers = [] })]; // its own question isn't asked

        var wrong = Table.Beside("problems").ToDictionary(row => row["Problem"]);
        script._problems = [.. wrong.Keys];
        (script._first, script._second) = ([.. wrong.Values.Select(row => row["Wrong1"])], [.. wrong.Values.Select(row => row["Wrong2"])]);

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
            Play = play, First = 0, Total = play.Int("Passages"), SetUp = dataset => Call(script, s => s.Setup(dataset)),
            CountQuestions = count => Call(script, s => s.PassagesInAll, count),
            CountAnswers = answers => Call(script, s => s.AnswersInAll, answers),
            Next = passage => Call(script, s => s.SetupPassage(passage)), Number = number => Call(script, s => s.NumberOf(number), number),
        };
        var again = Controls.RoundButton("speaker", Colors.Blue, 72).Reads("Hear the text again").At(1060, 86);
        var birds = Art.PartOfPlace("canyon#birds", 640, 200); // they fly over the canyon while the story is told
        var fly = birds.Does(("right", [Motions.Moves(birds,
            [.. Enumerable.Range(0, 48).Select(i => (i * 0.5f, 150 * MathF.Sin(i * 0.35f), 28 * MathF.Sin(i * 0.8f)))])]));
        var below = Texts.Fitting(30, 600, 44).At(640, 362); // tells what the picture shows
        var told = new WordPicture { _word = below.Get<Label>()!, _isSilent = true };
        below.Add(told);
        var name = problems.Ask(rounds, asks, "What is the problem?", es: "¿Cuál es el problema?", skill, "",
                Call(script, s => s.Skill, skill), Call(script, s => s.OtherProblems, others),
                Call(problems, p => p.DealAll(skill, problem, others)))
            .In([birds, .. picture.Layers, again, below])
            .AfterHearing(picture.Mascot, asks, story, again, Call(fly, f => f.Play("right")), Call(planks, p => p.Clear()),
                new Show(below), Call(told, t => t.Show(caption)))
            .Seeing(play, story, texts, 640, 250, 170)
            .Proved(asks, "", proof)
            .Knowing(proof, problem, texts.Select(text => (text.Problem, wrong[text.Problem]["Proof"])), otherwise: "");
        name.AfterShow(Call(told, t => t.Show("")));
        var bridge = new SeveralAnswers { _board = planks };
        planks._way?._isCleared = true;
        var solve = Asking.Ask(rounds, helps, "What helps? Tap all planks that do.", "¿Qué ayuda? Toca todas las tablas que sirven.", problem,
                [Call(script, s => s.Solutions, solutions), Call(script, s => s.Distractors, useless),
                    Call(bridge, b => b.DealAll(skill, solutions, useless))], planks.Object,
                (show, ask) => Exercises.Several(play, bridge, skill, show, ask))
            .In(picture, again);
        name.AfterShow(Walk(216, 0));
        name.AfterTell(Walk(256, 0.4f)); // now it knows what the matter is
        solve.AfterFound(Walk(396, 0.6f));
        solve.AfterTell(Walk(1010, 0.9f));
        return Stage.Activity(picture.Place, script, play, Questionnaire.OfRecords(Enumerable.Range(0, Datasets)
            .Select(dataset => new ProblemSolutionData
            {
                Dataset = dataset + 1, Passages = [.. texts.Where((_, i) => i % Datasets == dataset).Select(text => new global::Passage
                {
                    FullText = text.Text, Title = text.Title, Problem = text.Problem, Solutions = [.. text.Solutions[..2]],
                    Distractors = [text.Solutions[2]], Skillname = Skill,
                })],
            })).For("2", "3", "3", "4").With(texts.SelectMany(text => (string[])[text.Seen, wrong[text.Problem]["Wrong1"],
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
