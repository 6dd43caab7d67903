using NV.Activities.AConjugarPractica;
using Question = NV.Activities.AConjugarPractica.QuestionData;
using Script = NV.Activities.AConjugarPractica.AConjugarPractica;

namespace NV.Baker.Spanish;

static class AConjugarPracticaScene
{
    const string Skill = "Conjugar";
    const int Each = 8, Longest = 6;

    static readonly (string Pronoun, string Column)[] _persons = [("yo", "yo"), ("tú", "tu"), ("ella", "el"), ("ellos", "ellos")];

    /// <summary>
    /// Robots come up between the balls, each with a form of a verb. The student hits the one that fits, and learns which ending belongs
    /// to whom.
    /// </summary>
    [Recipe("3-5", Trains.Sentences)]
    static Activity AConjugarPractica() => Stage.Activity<AConjugarPractica>(s =>
    {
        var (play, popping) = (s._gameplayFSM, new StateMachine("Robots"));
        s._whackAMoleFSM = popping;
        foreach (var number in (string[])["pronounLength"]) play.Int(number);
        Var<string[]> forms = play.Declare<string[]>("verbTexts", []);
        var inPlay = play.Declare<SceneObject?[]>("robotsInPlay", []);
        Var<string> asked = play.Text("Asked"), right = play.Text("Right"), review = play.Text("Review"), said = play.Text("Said");
        Var<int> ending = play.Int("endingIndex"), length = play.Int("endingLength");
        Var<int> robot = popping.Int("Robot"), shown = popping.Int("Shown");
        var seconds = popping.Float("questionTimer", 1);

        var picture = new Sketch();
        var robots = picture.DifferentAnswers("answer", Motions.Turns("happy")).OnTheMove().Bring(picture.Thing("cushion",
            right: Motions.Becomes("cushion-burst")),
            to: () => Dragging.Target(200, 160).Beside(0, -90), seconds: 0.4f);
        var pit = new RobotPit { _robots = robots };
        robots.Object.Add(pit);
        foreach (var card in robots._cards) card.Object.Add(new SortingGroup()); // its mark sinks behind the balls, too
        popping.Always = [On("Stop", "Wait")];
        popping.States =
        [
            new("Wait") { On("Start", "Next") },
            new("Next") { Call(s, s => s.GetRandomRobot(robot, shown), robot), Then("Pop") },
            new("Pop") { Call(pit, p => p.Pop(robot, seconds)), new Add(shown, 1), new Delay { Seconds = seconds }, Then("Next") },
        ];

        var sentence = picture.Mascot.Tells(172, BubbleAt.Left);
        var hits = robots.Ask(s, sentence, "Hit the robot with the right word.", es: "Dale al robot que tiene la palabra correcta.",
                s.Text(q => q.SkillName), asked, new Pick(forms, 0, right), Call(s, s => s.Asked, asked),
                Call(robots, r => r.DealAll(Skill, right, forms)), Call(pit, p => p.InPlay, inPlay), Call(pit, p => p.Sink()),
                    new Send("Start", popping))
            .In(picture).Fills(sentence, right).Explained(picture.Mascot, asked, Models());
        hits.AfterWrong(Call(s, s => s.UpdateQuestionTimer(true)));
        hits.Found = [Call(s, s => s.UpdateQuestionTimer(false))];
        hits.BeforeMeet(new Send("Stop", popping), Call(pit, p => p.Keep()));

        SmartText[] papers = [.. Enumerable.Range(0, 3).Select(_ => Texts.Passage("", 44, 240, TextAlignment.Center))];
        SceneObject[] cards = [.. papers.Select((paper, i) => Paper.Card(260, 150, 30, paper.Object).At(348 + i * 300, 330))];
        foreach (var card in cards) card.IsActive = false;
        var played = play.Int("Played");
        var heard = Prompts.Heard();
        play.States = States.Questions((Rounds)s with
        {
            Review =
            [
                new("Review") { new Hide(robots.Object, sentence.Object), Call(s, s => s.Played, played), Then("Look for form 1") },
                .. papers.SelectMany((paper, i) => (State[])
                [
                    new($"Look for form {i + 1}")
                    {
                        new If(played, ">", i, "Some", "None"), On("Some", $"Form {i + 1}"), On("None", "End"),
                    },
                    new($"Form {i + 1}")
                    {
                        new Show(cards[i]), Call(s, s => s.SetupReviewRobotText(i), review), Call(paper, p => p.SetText(review, true)),
                        Call(paper, p => p.HighlightSubstring(ending, length, Colors.LeafText, false, HighlightType.Color)),
                        Call(s, s => s.Spoken(review), said), Call(heard, h => h.Show(said)), Then($"Say form {i + 1}"),
                    },
                    new($"Say form {i + 1}") { Call(heard, h => h.Say()), Then(i + 1 < papers.Length ? $"Look for form {i + 2}" : "End") },
                ]),
            ],
        }, picture.Mascot, [hits]);
        return [.. hits.Things, .. cards, heard.Object, new("Robots") { popping }];
    }, Questions());

    /// <summary>Forms that are short enough for a robot. Each verb comes with one person, and what others would say.</summary>
    static Questionnaire Questions()
    {
        var datasets = new[] { "ar", "er", "ir" }.Select(kind => Table.Of("es-verbs").Where(row =>
            row["class"] == kind && row["type"] == "regular"
                && _persons.All(person => Form(row, person.Column).Length <= Longest))
            .SelectMany((row, i) => Enumerable.Range(0, 2)
                .Select(more => (row.Addition, More: more, Question: Ask(row, (i + more * 2) % _persons.Length))))
            .OrderBy(asked => asked.Addition).ThenBy(asked => asked.More).Take(Each).Select(asked => asked.Question).ToArray()).ToList();
        return Questionnaire.OfDatasets(datasets, first: 0).With(datasets.SelectMany(set => set)
            .SelectMany(question => new[] { Script.Sentence(question), $"{question.Pronoun} {question.Correct}" }))
            .With(Models().Select(known => known.Model));
    }

    /// <summary>The questions that there may be, each with what helps.</summary>
    static IEnumerable<(string Asked, string Model)> Models() => Table.Of("es-verbs").Where(row => row["type"] == "regular")
        .SelectMany(row => _persons.Select(person => (Script.Sentence(new() { Pronoun = person.Pronoun, Verb = row["infinitive"] }),
            VerbModel.For(row["infinitive"], person.Pronoun, person.Column))));

    static Question Ask(TableRow row, int person)
    {
        var (pronoun, column) = _persons[person];
        var form = Form(row, column);
        var stem = row["infinitive"][..^2];
        string[] wrong = [.. _persons.Where(other => other.Column != column).Select(other =>
            Form(row, other.Column)).InChanceOrder(form + person)];
        return new()
        {
            SkillName = Skill, Verb = row["infinitive"], TypeofVerb = "-" + row["class"], Pronoun = pronoun, Stem = stem,
            CorrectEnding = form[stem.Length..], Correct = form, Distractor1 = wrong[0], Distractor2 = wrong[1],
        };
    }

    static string Form(TableRow row, string person) => row["present_" + person];
}
