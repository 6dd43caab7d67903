using System.Globalization;
using NV.Activities.MapaDelCuentoPractica;

namespace NV.Baker.Spanish;

static class MapaDelCuentoPracticaScene
{
    /// <summary>The question for a part of the story that the table doesn't know.</summary>
    const string Otherwise = "¿Qué es del cuento?";

    static readonly string[] _books = ["es-book-07", "es-book-08", "es-book-03"];

    /// <summary>
    /// The child hears a story, then climbs it: who, where, up to the problem, and down to the end, where a flag waits.
    /// </summary>
    [Recipe("1-2", Trains.Texts)]
    static Activity MapaDelCuentoPractica()
    {
        Story[] stories = [.. _books.Select(Books.Story)];
        var rows = Table.Beside("parts").Datasets().ToList();
        return Stage.Activity<MapaDelCuentoPractica>(questions: Questionnaire.OfDatasets(rows.Select(set => set
            .Select(row => new MapaDelCuentoPracticaQuestionData
            {
                SkillName = "Mapa del cuento", TargetText = row["right"], Distractor1Text = row["wrong_1"],
                Distractor2Text = row["wrong_2"],
            }).ToList())).Telling(stories).With([.. rows[0].Select(row => row["question"]), Otherwise]), play: s =>
        {
            var (picture, play, target) = (new Sketch(), s._gameplayFSM, s.Text(q => q.TargetText));
            var (question, flag) = (play.Text("Question"), picture.Thing("mountain", right: Motions.Becomes("story-mountain-flag")));
            SceneObject[] places = [.. rows[0].Zip([(312, 500), (400, 364), (650, 286), (930, 516)], (row, place) =>
            {
                var gap = Dragging.GapOnLine(236, 78, 0);
                gap.Add(Texts.Of(row["part"], 28, Colors.SoftInk));
                return gap.At(place.Item1, place.Item2);
            })];
            var exercise = Boards.Labels(290, 90, (950, 184), (950, 284), (950, 384)).Spoken().GoTo(places)
                .Ask(s, picture.Mascot.Asks("…", most: 540), "Tap the answer.", es: "", s.Text(q => q.SkillName), question, right: target,
                    s.Text(q => q.Distractor1Text), s.Text(q => q.Distractor2Text))
                .In(picture)
                .Knowing(question, target, rows.SelectMany(set => set).Select(row => (row["right"], row["question"])), Otherwise)
                .Explained(picture.Mascot, target, rows.SelectMany((set, i) => set.Select(row =>
                    (row["right"], stories[i].Pages[int.Parse(row["page"], CultureInfo.InvariantCulture) - 1]))));
            return Books.TellThenAsk((Rounds)s with
            {
                Review = [new("Reach the end") { Call(flag.Object.Get<Animator>()!, g => g.Play("right")), new Delay(1.4f),
                    Then("End") }],
            }, picture.Mascot, stories, exercise);
        });
    }
}
