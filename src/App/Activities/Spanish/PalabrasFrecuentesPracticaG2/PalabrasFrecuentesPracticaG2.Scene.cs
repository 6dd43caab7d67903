using NV.Activities.PalabrasFrecuentesPracticaG2;
using Question = NV.Activities.PalabrasFrecuentesPracticaG2.QuestionData;

namespace NV.Baker.Spanish;

static class PalabrasFrecuentesPracticaG2Scene
{
    const string Skill = "Palabras frecuentes";

    static readonly Vector2 _sea = new(370, 210);

    static readonly string[][] _sets = [.. new[]
    {
        "aquí ahora mucho cuando donde porque siempre también", "entonces después mientras aunque nunca todavía hasta desde",
        "hacia antes luego entre sobre según contra durante", "quien cada otro algunos ninguno nosotros ustedes nadie",
    }.Select(set => set.Split(' '))];

    /// <summary>
    /// The child sends the turtle with the word that it hears to the sea, and learns to read at a glance what stands in every text.
    /// </summary>
    [Recipe("2", Trains.Words)]
    static Activity PalabrasFrecuentesPracticaG2() => Stage.Activity<PalabrasFrecuentesPracticaG2>(s =>
    {
        var words = s._gameplayFSM.Declare<string[]>("Words", []);
        var (picture, skill, word) = (new Sketch(), s.Text(q => q.SkillName), s.Text(q => q.Target));
        return Stage.Play(Rounds.OverAll(s), picture.Mascot, picture.Answers("answer", Motions.Becomes("sand-turtle-swimming")
            .And(LeavesTrack))
            .GoTo(picture.PlaceOn("sea", _sea.X, _sea.Y), 0.8f)
            .Ask(s, picture.Mascot.Asks("¿Qué palabra oyes?", BubbleAt.Left, 300), "Which word do you hear?", es: "¿Qué palabra oyes?",
                skill, word, right: word, among: words)
            .In(picture));
    }, Questionnaire.OfDatasets(_sets.Select(set => set.Select((word, i) => new Question
    {
        // each word of the other sets once: nothing can be told by what was right before
        SkillName = Skill, Target = word, Distractor = [.. _sets.Where(other => other != set).Select(other => other[i])],
    }).ToArray()), first: 0));

    /// <summary>Leaves a track in the sand, from where the turtle lay to the water.</summary>
    static IEnumerable<ClipKeys> LeavesTrack(Moving turtle)
    {
        const int steps = 4;
        var way = turtle.Feet - new Vector2(0, turtle.Size.Y / 2) - _sea;
        for (var i = steps; i > 0; i--)
        {
            var (part, at) = ((i + 0.6f) / (steps + 0.6f), (steps - i) * 0.08f);
            var track = turtle.Stand.AddBehind(Art.Of("turtle-track", 64).Beside(way.X * part, way.Y * part - turtle.Size.Y / 2)
                .Turned(MathF.Atan2(way.X, way.Y) * 180 / MathF.PI));
            yield return new ScaleKeys(track, (0, 0), (at, 0), (at + 0.05f, 1));
        }
    }
}
