using NV.Actions.Engine;
using NV.Actions.Input;
using NV.Activities;
using NV.Activities.aconjugarrepaso;
using NV.FSMActions.Gameplay;

namespace NV.Baker.Spanish;

static class AConjugarRepasoScene
{
    const string Skill = "Conjugar";

    static readonly (string Pronoun, string Column)[] _persons =
        [("yo", "yo"), ("tú", "tu"), ("él", "el"), ("nosotros", "nosotros"), ("ellos", "ellos")];

    /// <summary>Two for each dataset.</summary>
    static readonly string[] _verbs = ["saltar", "cantar", "comer", "beber", "vivir", "abrir"];

    /// <summary>
    /// A verb and a pronoun hang from a cuckoo clock. The student pulls them, and the bird tells the form that belongs to both.
    /// </summary>
    [Recipe("3-5", Trains.Sentences)]
    static Activity AConjugarRepaso() => Stage.Activity<AConjugarRepaso>(s =>
    {
        var play = s._gameplayFSM;
        s._gameplayFSMs = [play];
        play.Bool("IsReviewDataset");
        Var<string> pronoun = play.Text("Pronoun"), verb = play.Text("Verb"), form = play.Text("Conjugation"),
            hidden = play.Text("Hidden"),
            said = play.Text("Said");
        play.Text("VideoName");
        var both = play.Declare<string[]>("Both", []);
        var picture = new Sketch();
        var weights = picture.Answers("part");
        var open = Stage.Art("cuckoo-clock-open", 390);
        var (shown, sheet) = (Stage.Passage("", 42, 280, TextAlignment.Center), Stage.Passage("", 28, 264, TextAlignment.Center));
        open.Add(shown.Object.Beside(0, 47));
        open.At(646, 226);
        var clock = new CuckooClock { _closed = picture["clock"], _open = open, _form = shown, _sheet = sheet };
        var paper = Stage.Card(284, 270, 30, sheet.Object).At(982, 330);
        paper.Add(clock);
        var (asks, heard) = (picture.Mascot.Asks("¿Cómo se dice?", BubbleAt.Above, 230), Stage.Heard());
        play.States = Stage.OneAfterTheOther(Rounds.OverAll(s), picture.Mascot, isTest: false, [], (_, number) =>
        [
            new("Deal")
            {
                Call(picture.Mascot, m => m.Feel(MascotMood.Neutral)), Call(clock, c => c.Close(verb, hidden)),
                Call(asks, a => a.Show(verb)),
                new Gather(both, [verb, pronoun]), Call(weights, w => w.DealInOrder(Skill, both, 0)), Then("Ask"),
            },
            new("Ask")
            {
                Stage.Asks(play, "How do you say it? Pull a weight, and the bird will tell you.",
                    es: "¿Cómo se dice? Jala una pesa y el pájaro te lo dirá."),
                new WaitForAnyInput { ParentObject = weights.Object }, Then("Open"),
            },
            new("Open")
            {
                Call(picture.Mascot, m => m.Feel(MascotMood.Happy)), Call(clock, c => c.Open(pronoun, form)), Call(s, s => s.Spoken, said),
                Call(heard, h => h.Show(said)), Then("Say"),
            },
            new("Say") { new SetProgress { Value = ProgressState.Correct }, Call(heard, h => h.Say()), Then("Look") },
            new("Look") { new Delay(1), Then("Following") },
        ]);
        return [.. picture.Layers.Select(layer => layer.Thing), open, paper, asks.Object, heard.Object];
    }, Questions(), skills: "");

    static Questionnaire Questions()
    {
        var rows = Table.Of("es-verbs").Where(row => _verbs.Contains(row["infinitive"])).OrderBy(row =>
            Array.IndexOf(_verbs, row["infinitive"]));
        return Questionnaire.Of(rows.SelectMany(row => _persons.Select(person =>
        {
            var (stem, form) = (row["infinitive"][..^2], row["present_" + person.Column]);
            return new AConjugarRepaso.aconjugarrepasoQuestionData
            {
                SkillName = Skill, Verb = row["infinitive"], Pronoun = person.Pronoun, Stem = stem, Ending = form[stem.Length..],
                Conjugation = form,
            };
        })), each: 2 * _persons.Length, first: 0).With(rows.SelectMany(row => _persons.Select(person =>
            $"{person.Pronoun} {row["present_" + person.Column]}")));
    }
}
