using NV.Activities.RaicesCulturales;

namespace NV.Baker.Spanish;

static class RaicesCulturalesScene
{
    const string Skill = "Cultura";

    static readonly TableRow[] _countries = [.. Table.Beside("countries")],
        _facts = [.. _countries.Select(row => Table.Of("es-countries")
            .First(fact => fact["place"] == row["Place"] && fact["spot"] == row["Spot"]))];

    /// <summary>The child stamps the booklet of its journey with what belongs to a country, and learns about Latin America.</summary>
    [Recipe("3-5", Trains.Vocabulary)]
    static Activity RaicesCulturales()
    {
        var activity = Stage.Activity<RaicesCulturales>(questions: Questions(), play: s =>
        {
            var (picture, play) = (new Sketch(), s._gameplayFSM);
            foreach (var side in (string[])["Correct", "Distractor"])
                foreach (var number in (string[])["q1", "q2"])
                {
                    play.Declare<Picture[]>($"{side}Sprites_{number}", []);
                    play.Declare<AudioClip[]>($"{side}Audios_{number}", []);
                    foreach (var kind in (string[])["MC", "MS"]) play.Int($"{kind}/{number.ToUpperInvariant()}/{side}sCount");
                }

            var told = new ScreenReaderElement { HasOwnFrame = true };
            SceneObject land = new("Country") { new Sprite("country") { Size = Stage.Units(366, 320) }, told },
                outline = Art.Shaped("Outline", new(380, 334, 24, Color.Clear) { Edge = 6, EdgeColor = Colors.BlueColor });
            outline.IsActive = false;
            land.Add(outline);
            s.countryTarget = land.At(429, 218);
            var name = Prompts.Written(528, 345, 150, 62, 34);
            var booklet = new CultureBooklet
            {
                _script = s, _play = play, _country = told,
                _wide = Page("stamp-place-wide", Prompts.Thing("stamp-mark-wide", 130, 854, 305, size: 44), new(0, -140), 190),
                _round = Page("stamp-place", Prompts.Thing("stamp-mark", 170, 854, 303, Shows.Picture), new(190, 0), 380),
                _stamps =
                [
                    picture.Answers("text", Motions.Becomes("hand-stamp-wide-used")).Spoken(),
                    picture.Answers("picture", Motions.Becomes("hand-stamp-used"), shows: Shows.Picture),
                    picture.Answers("sound", Motions.Becomes("hand-stamp-used"), shows: Shows.Sound),
                ],
            };
            SceneObject[] page = [land, Paper.Panel(168, 66, 16).At(528, 345), name.Object,
                new("Booklet") { booklet }, booklet._wide.Object, booklet._round.Object];
            Var<string> question = s.Text(q => q.Question), country = play.Text("Country");
            var asks = Prompts.Written(855, 112, 370, 150, 36);
            var countries = play.Declare("Countries", _countries.Select(row => row["Country"]).ToArray());
            var (pictures, seen) = (play.Declare("Pictures", _countries.Select(Seen).ToArray()), play.Text("Seen"));
            var (facts, fact) = (new WordTexts { _words = [.. _facts.Select(known => known["question"])],
                _texts = [.. _facts.Select(known => known["fact"])] }, play.Text("Fact"));
            land.Add(facts);
            Rounds rounds = (Rounds)s with { Next = number => Call(booklet, b => b.Open(number)) };
            Exercise[] exercises = [.. booklet._stamps.Select((stamps, i) =>
            {
                stamps._isMixed = true;
                stamps.Writable();
                var exercise = stamps.AskForAll(rounds, asks, "Stamp what is right", es: "Sella lo que es correcto",
                    s.Text(q => q.SkillName), question)
                    .In(picture, [.. page]);
                exercise.Name = $"Kind {i}";
                exercise.AfterFound(Call(booklet, b => b.Stamp(play.Thing("Picked"))));
                exercise.AfterTell(Call(booklet, b => b.StampAll()));
                if (i == 0) exercise.Helps = [Call(picture.Mascot, m => m.Say(fact))];
                if (i == 0) exercise.Before = [[.. ShowsCountry(), Call(facts, f => f.Find(question), fact)],
                    [Call(asks, a => a.Tell(fact))]];
                exercise.BeforeShow(ShowsCountry());
                return exercise;
            })];
            MachineAction[] ShowsCountry() =>
            [
                new Pick(countries, play.Int("Set"), country), Call(name, n => n.Show(country)), new Pick(pictures, play.Int("Set"), seen),
                Call(booklet, b => b.Describe(seen)),
            ];
            return Stage.PlayOneOf(rounds with
            {
                Introduction = [new("Country") { new Set(play.Int("Set"), play.Int("Dataset")), new Add(play.Int("Set"), -1),
                    Then("Next") }],
            }, picture.Mascot, play.Int("Kind"), exercises);
        });
        foreach (var (i, row) in _countries.Index())
        {
            var bundle = new ContentBundle($"{i + 1}");
            bundle.AddPicture("country", "country-" + row["Picture"]);
            activity.Add(bundle);
        }
        return activity;
    }

    /// <summary>What whoever can't see the picture has to know of it, where that is asked for.</summary>
    static string Seen(TableRow row) => row["Question"].Contains("oye", StringComparison.Ordinal) ? row["Place"]
        : $"{row["Place"]}. Aquí se ve: {row["Right"].Replace("|", ", ", StringComparison.Ordinal)}.";

    static StampedPage Page(string place, WordPicture mark, Vector2 step, float room)
    {
        var places = Art.Of(place, place == "stamp-place" ? 170 : 130);
        places.LocalPosition = mark.Object.LocalPosition;
        var page = new StampedPage { _places = [places], _marks = [mark], _step = Stage.Units(step.X, step.Y),
            _room = room / Stage.PixelsPerUnit };
        Stage.Group("Stamps", places, mark.Object).Add(page);
        return page;
    }

    /// <summary>The first question of each country is one of the table's, the second has pictures or sounds.</summary>
    static Questionnaire Questions() => Questionnaire.OfDatasets(_countries.Select((row, i) =>
    {
        var asked = _facts[i];
        string[] right = row["Right"].Split('|'), wrong = row["Wrong"].Split('|');
        return (RaicesCulturalesQuestionData[])
        [
            new() { DataSet = i + 1, SkillName = Skill, Question = asked["question"], QuestionType = "MultiChoice",
                Corrects = [asked["right"]], Distractors = asked.All("wrong_") },
            new() { DataSet = i + 1, SkillName = Skill, Question = row["Question"],
                QuestionType = right.Length == 1 ? "MultiChoice" : "MultiSelect",
                Corrects = row["Kind"] == "text" ? right : [], Distractors = row["Kind"] == "text" ? wrong : [],
                CorrectsAltText = right, DistractorsAltText = wrong },
        ];
    })).With(_countries.SelectMany(row => $"{row["Country"]}|{row["Right"]}|{row["Wrong"]}".Split('|'))
        .Concat(_facts.Select(known => known["fact"])).Distinct());
}
