using Script = AConjugarIntroduccion;

namespace NV.Baker.Spanish;

static class AConjugarIntroduccionScene
{
    const string Skill = "Conjugar";

    /// <summary>The forms of each dataset: two, with pronoun, stem and ending.</summary>
    static readonly (string Verb, string Left, string Right)[] _forms =
    [
        ("hablar", "yo habl o", "tú habl as"), ("comer", "yo com o", "ella com e"), ("vivir", "tú viv es", "ellos viv en"),
        ("saltar", "él salt a", "ellas salt an"), ("beber", "tú beb es", "yo beb o"), ("subir", "ella sub e", "yo sub o"),
    ];

    /// <summary>
    /// Two peacocks show forms of a verb. The student taps what differs in them, then what doesn't, so that their tails open.
    /// </summary>
    [Recipe("3-4", Trains.Sentences)]
    static Activity AConjugarIntroduccion()
    {
        var play = new StateMachine("Gameplay");
        var script = new AConjugarIntroduccion { _json = "questions", _gamePlayFsm = play };
        var rounds = new Rounds
        {
            Play = play, Total = play.Int("Verbs", 1), AnswersPerQuestion = 2, SetUp = dataset => Call(script, s => s.SetupData(dataset)),
            CountAnswers = answers => Call(script, s => s.Forms, answers),
        };
        foreach (var name in (string[])["targetVerb", "leftVerb", "leftEnding", "rightVerb",
            "rightEnding"]) play.Text(name);
        foreach (var name in (string[])["leftEndingIndex", "leftOccurrence", "rightEndingIndex", "rightOccurrence"]) play.Int(name);
        var picture = new Sketch();
        var (ending, stem) = (picture.Mascot.Asks("Toca el final del verbo."), picture.Mascot.Asks("Toca lo que no cambia."));
        var example = play.Text("Example");
        var (left, right) = (Side("left", 0), Side("right", 502));
        Layer[] things = [.. picture.Layers, left.Pronoun, right.Pronoun, left.Parts, right.Parts];
        return Stage.Activity(picture.Place, script, play, Questions(), Stage.Play(rounds, picture.Mascot, Asked("left", left,
            "skill1Name"),
            Asked("right", right, "skill2Name")));

        (Animator Bird, NV.Activities.WordPicture Pronoun, NV.Activities.ChoiceBoard Parts) Side(string name, float aside) =>
            (picture.Thing(name, right: Motions.Becomes("peacock-open")).Object.Get<Animator>()!,
                Prompts.Written(220 + aside, 475, 104, 68, 46),
                Boards.Lines(124, 66, 48, (352 + aside, 475), (482 + aside, 475)));

        Exercise Asked(string side, (Animator Bird, NV.Activities.WordPicture Pronoun, NV.Activities.ChoiceBoard Parts) form,
            string counts)
        {
            Var<string> skill = play.Text(counts), verb = play.Text(side + "VerbClean"), pronoun = play.Text(side + "Pronoun");
            var parts = play.Declare<string[]>(side + "Parts", []);
            var isEnding = side == "left";
            var (asks, say, es) = isEnding ? (ending, "Tap the ending of", "Toca el final de")
                : (stem, "Tap what doesn’t change in", "Toca lo que no cambia en");
            var right = isEnding ? 1 : 0;
            var tap = form.Parts.Ask(rounds, asks, say, es, skill, verb, Call(form.Pronoun, p => p.Show(pronoun)),
                Call(script, s => s.PartsOf(side), parts), Call(form.Parts, p => p.DealInOrder(skill, parts, right))).In(things);
            tap.Name = side;
            tap.IsOptional = !isEnding; // a dataset may have a single form
            if (isEnding) tap.Before = [[Call(script, s => s.Example, example)], [Call(asks, a => a.Tell(example))]];
            tap.BeforeWrong(Call(form.Bird, b => b.Play("wrong")));
            tap.BeforeTell(Call(form.Parts, p => p.ForgetWrong()), Call(form.Bird, b => b.Play("right")));
            return tap;
        }
    }

    static Questionnaire Questions() => Questionnaire.OfDatasets(_forms.Select(set => new[] { set.Left, set.Right }.Select(form =>
    {
        var parts = form.Split(' ');
        return new ACI_Question { Skill = Skill, TargetVerb = set.Verb, Pronoun = parts[0], Stem = parts[1], Ending = parts[2] };
    }).ToArray())).With(_forms.SelectMany(set => new[] { set.Left, set.Right }).Select(form => string.Concat(form.Split(' ')[1..]))
        .Concat(_forms.Select(set => Script.ExampleOf(set.Verb, new[] { set.Left, set.Right }
            .Select(form => $"{form.Split(' ')[0]} {string.Concat(form.Split(' ')[1..])}")))));
}
