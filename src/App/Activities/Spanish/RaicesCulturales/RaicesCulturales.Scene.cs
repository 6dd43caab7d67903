using NV.Activities;
using NV.Activities.RaicesCulturales;

namespace NV.Baker.Spanish;

static class RaicesCulturalesScene
{
    const string Skill = "Cultura";

    static readonly TableRow[] _countries = [.. Table.Beside("countries")];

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
            (s._multichoiceFSM, s._multiselectFSM) = (new("One answer"), new("Several answers"));
            foreach (var machine in (StateMachine[])[s._multichoiceFSM, s._multiselectFSM]) machine.Text("AnswerType");

            SceneObject land = new("Country") { new Sprite("country") { Size = Stage.Units(366, 320) }, new ScreenReaderElement() },
                outline = Stage.Shaped("Outline", new(380, 334, 24, Color.Clear) { Edge = 6, EdgeColor = Stage.BlueColor });
            outline.IsActive = false;
            land.Add(outline);
            s.countryTarget = land.At(429, 218);
            var name = Stage.Written(523, 343, 150, 46, 34);
            var booklet = new CultureBooklet
            {
                _script = s, _play = play,
                _wideMarks = [Stage.Thing("stamp-mark-wide", 130, 854, 305, size: 44)],
                _roundMarks = [Stage.Thing("stamp-mark", 170, 759, 303, Shows.Picture),
                    Stage.Thing("stamp-mark", 170, 949, 303, Shows.Picture)],
                _stamps =
                [
                    picture.Answers("text", Stage.Becomes("hand-stamp-wide-used")),
                    picture.Answers("picture", Stage.Becomes("hand-stamp-used"), shows: Shows.Picture),
                    picture.Answers("sound", Stage.Becomes("hand-stamp-used"), shows: Shows.Sound),
                ],
            };
            SceneObject[] page = [land, Stage.Panel(168, 54, 16).At(523, 343), name.Object,
                new("Booklet") { booklet, s._multichoiceFSM, s._multiselectFSM },
                .. booklet._wideMarks.Concat(booklet._roundMarks).Select(mark => mark.Object)];
            Var<string> question = s.Text(q => q.Question), country = play.Text("Country");
            foreach (var places in (string[])["wide", "round"]) _ = picture[places]; // each for its own kind of stamps
            var asks = Stage.Written(855, 112, 370, 150, 36);
            var countries = play.Declare("Countries", _countries.Select(row => row["Country"]).ToArray());
            Rounds rounds = (Rounds)s with { Next = number => Call(booklet, b => b.Open(number)) };
            var layers = picture.Layers;
            Exercise[] exercises = [.. booklet._stamps.Select((stamps, i) =>
            {
                stamps._isMixed = true;
                stamps.Writable();
                var exercise = stamps.AskForAll(rounds, asks, "Stamp what is right", es: "Sella lo que es correcto",
                    s.Text(q => q.SkillName), question)
                    .In([.. layers.Where(layer => layer.Thing != picture[i == 1 ? "wide" : "round"]
                        && !booklet._stamps.Any(other => other != stamps && other.Object == layer.Thing)), .. page]);
                exercise.Name = $"Kind {i}";
                exercise.Found = [.. exercise.Found, Call(booklet, b => b.Stamp(play.Thing("Picked")))];
                exercise.Tell = [.. exercise.Tell, Call(booklet, b => b.StampAll())];
                exercise.Show = [new Pick(countries, play.Int("Set"), country), Call(name, n => n.Show(country)), .. exercise.Show];
                return exercise;
            })];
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

    /// <summary>The first question of each country is one of the table's, the second has pictures or sounds.</summary>
    static Questionnaire Questions() => Questionnaire.OfDatasets(_countries.Select((row, i) =>
    {
        var asked = Table.Of("es-countries").First(fact => fact["place"] == row["Place"] && fact["spot"] == row["Spot"]);
        string[] right = row["Right"].Split('|'), wrong = row["Wrong"].Split('|');
        return (RaicesCulturalesQuestionData[])
        [
            new() { DataSet = i + 1, SkillName = Skill, Question = asked["question"], QuestionType = "MultiChoice",
                Corrects = [asked["right"]],
                Distractors = asked.All("wrong_") },
            new() { DataSet = i + 1, SkillName = Skill, Question = row["Question"],
                QuestionType = right.Length == 1 ? "MultiChoice" : "MultiSelect",
                CorrectsAltText = right, DistractorsAltText = wrong },
        ];
    })).With(_countries.SelectMany(row => $"{row["Country"]}|{row["Right"]}|{row["Wrong"]}".Split('|')).Distinct());
}
