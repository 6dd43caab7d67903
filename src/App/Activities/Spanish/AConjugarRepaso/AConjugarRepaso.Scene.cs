using NV.Activities.aconjugarrepaso;

namespace NV.Baker.Spanish;

static class AConjugarRepasoScene
{
    const string Skill = "Conjugar";
    const int Each = 2;

    static readonly (string Pronoun, string Column)[] _persons =
        [("yo", "yo"), ("tú", "tu"), ("él", "el"), ("nosotros", "nosotros"), ("ellos", "ellos")];

    /// <summary>The verbs: two for each dataset; in a film somebody says the first form of each in a sentence.</summary>
    static readonly (string Verb, string Place, string Who, string Says)[] _verbs =
    [
        ("saltar", "playground", "child-2", "Yo salto muy alto."), ("cantar", "garden", "child-5", "Yo canto en el jardín."),
        ("comer", "kitchen", "child-1", "Yo como con mi abuela."), ("beber", "sand-beach", "child-4", "Yo bebo mucha agua."),
        ("vivir", "farm", "child-6", "Yo vivo en una granja."), ("abrir", "library", "child-3", "Yo abro un libro."),
    ];

    /// <summary>
    /// Two forms of verbs hang from a cuckoo clock. The student pulls the one that belongs to a pronoun, and the bird tells both.
    /// </summary>
    [Recipe("3-5", Trains.Sentences)]
    static Activity AConjugarRepaso() => Stage.Activity<AConjugarRepaso>(s =>
    {
        var play = s._gameplayFSM;
        s._gameplayFSMs = [play];
        Var<string> pronoun = play.Text("Pronoun"), verb = play.Text("Verb"), form = play.Text("Conjugation"),
            hidden = play.Text("Hidden"), said = play.Text("Said");
        var (film, screen) = (play.Text("VideoName"), Films.Screen());
        var picture = new Sketch();
        var weights = picture.Answers("part");
        var open = Art.Of("cuckoo-clock-open", 390);
        var (shown, sheet) = (Texts.Passage("", 42, 280, TextAlignment.Center), Texts.Passage("", 36).Within(264, 240));
        open.Add(shown.Object.Beside(0, 47));
        open.At(646, 226);
        var clock = new CuckooClock { _closed = picture["clock"], _open = open, _form = shown, _sheet = sheet };
        var paper = Paper.Card(284, 270, 30, sheet.Object).At(964, 330);
        paper.Add(clock);
        var (asks, heard) = (picture.Mascot.Asks("…", BubbleAt.Above, 250), Prompts.Heard());
        Var<string> asked = play.Text("Asked"), skill = s.Text(q => q.SkillName), right = s.Text(q => q.Conjugation);
        var forms = play.Declare<string[]>("Forms", []);
        var pulls = weights.Ask(s, asks, "How do you say it? Pull the right weight, and the bird will tell you.",
            es: "¿Cómo se dice? Jala la pesa correcta y el pájaro te lo dirá.", skill, asked, Call(s, s => s.Asked, asked),
            Call(clock, c => c.Close(verb, hidden)), Call(s, s => s.Forms, forms),
            Call(weights, w => w.DealAmong(skill, right, forms)));
        pulls.Explained(picture.Mascot, asked, Asked());
        (pulls.Name, pulls.Next) = ("Pull", "Open");
        play.States = States.OneAfterTheOther(Rounds.OverAll(s), picture.Mascot, isTest: false,
            [new("Films") { new PopulateMediaSet { Dataset = play.Int("Dataset") }, Then("Next") }], (_, number) =>
        [
            new("Deal") { Then("Pull: Show") }, .. States.Attempts(play, picture.Mascot, pulls, number, isTest: false),
            new("Open")
            {
                Call(picture.Mascot, m => m.Feel(MascotMood.Happy)), Call(clock, c => c.Open(pronoun, form)), Call(s, s => s.Spoken, said),
                Call(heard, h => h.Show(said)), Then("Say"),
            },
            new("Say") { Call(heard, h => h.Say()), Then("Look") },
            new("Look") { new Delay(1), Then("Look for a film") },
            new("Look for a film") { new If(film, "!=", "", "Film", "None"), On("Film", "Film"), On("None", "Following") },
            new("Film")
            {
                new Hide(weights.Object, asks.Object), new Show(screen.Object),
                new PrepVideo { VideoPlayer = screen.Film, VideoMediaName = film, ShowFirstFrame = true },
                Then("Watch"),
            },
            .. States.Told("Watch", next: "Put away", new Play_Video { VideoPlayer = screen.Film }),
            new("Put away") { new Hide(screen.Object), new Show(weights.Object, asks.Object), Then("Following") },
        ]);
        screen.Object.At(594, 300).IsActive = false; // clear of the sheet
        return [.. picture.Layers.Select(layer => layer.Thing), open, paper, asks.Object, heard.Object, screen.Object];
    }, Questions()).SharingWords().Showing([.. _verbs.Select((verb, i) =>
        Films.Film($"targetpronounverb_q{i % Each * _persons.Length + 1}", verb.Place, verb.Who).Habla(verb.Says).For(i / Each + 1))]);

    static Questionnaire Questions()
    {
        var rows = _verbs.Select(verb => Table.Of("es-verbs").First(row => row["infinitive"] == verb.Verb));
        return Questionnaire.Of(rows.SelectMany(row => _persons.Select(person =>
        {
            var (stem, form) = (row["infinitive"][..^2], row["present_" + person.Column]);
            return new AConjugarRepaso.aconjugarrepasoQuestionData
            {
                SkillName = Skill, Verb = row["infinitive"], Pronoun = person.Pronoun, Stem = stem, Ending = form[stem.Length..],
                Conjugation = form, VideoName = person == _persons[0] ? row["infinitive"] : "",
            };
        })), each: Each * _persons.Length, first: 0).With(rows.SelectMany(row => _persons.Select(person =>
            $"{person.Pronoun} {row["present_" + person.Column]}"))).With(Asked().SelectMany(one => new[] { one.Text, one.Model }));
    }

    /// <summary>The questions as they are written, each with what helps.</summary>
    static IEnumerable<(string Text, string Model)> Asked() => _verbs.SelectMany(verb => _persons.Select(person =>
        ($"{person.Pronoun} … ({verb.Verb})", VerbModel.For(verb.Verb, person.Pronoun, person.Column))));
}
