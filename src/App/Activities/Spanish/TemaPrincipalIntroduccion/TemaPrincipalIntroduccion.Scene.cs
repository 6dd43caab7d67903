using NV.Activities.TemaPrincipalIntroduccion;

namespace NV.Baker.Spanish;

static class TemaPrincipalIntroduccionScene
{
    const string Skill = "Tema principal";
    const int Each = 4;
    const float Close = 0.82f;

    /// <summary>
    /// A text is heard, and its details hang in the crowns of a tree. The child finds the trunk that carries them all: the main idea.
    /// </summary>
    [Recipe("1-3", Trains.Texts)]
    static Activity TemaPrincipalIntroduccion()
    {
        var rows = Table.Beside("trees").Select(row => (Row: row, Text: Table.Of("es-short-texts")
            .First(text => text["title"] == row["title"]))).ToList();
        return Stage.Activity<TemaPrincipalIntroduccion>(skills: Skill,
            questions: Questionnaire.Of(rows.Select(tree => new TemaPrincipalIntroduccionQuestionData
        {
            Paragraph = tree.Text["text"], Target = tree.Text["main_idea"], Distractor1 = tree.Row["wrong_1"],
            Distractor2 = tree.Row["wrong_2"],
        }), Each).With(rows.SelectMany(tree => tree.Row.All("detail_"))), play: s =>
        {
            var (picture, play) = (new Sketch(), s._gameplayFSM);
            var (mascot, paragraph, right) = (picture.Mascot, play.Text("paragraph"), play.Int("RightOption"));
            var options = play.Declare<string[]>("options", []);
            var rounds = Rounds.OverAll(s) with { Next = number => Call(s, s => s.SetupQuestion(number), right) };
            var tree = picture.Thing("tree", right: Motions.Becomes("idea-tree-fruit")).JoinsIn();
            var crowns = new[] { (410f, 264f), (688f, 160f), (966f, 264f) }.Select(place =>
                Prompts.Written(place.Item1, place.Item2, 178, 76, 29)).ToArray();
            foreach (var crown in crowns) crown._word.LineSpacing = Close;
            Var<string>[] details = [play.Text("Detail1"), play.Text("Detail2"), play.Text("Detail3")];
            var again = Controls.RoundButton("speaker", Colors.Blue, 60).Reads("Oír otra vez el texto").At(1060, 84);
            var asks = mascot.Asks("¿De qué trata?", most: 215);
            var labels = Boards.Labels(312, 96, (320, 544), (640, 544), (960, 544)).Spoken().GoTo(Dragging.Target(300, 90).At(688, 440));
            labels._isMixed = true; // the script always has the right one at the same place
            var exercise = labels.Ask(rounds, asks, "What is the whole text about?", es: "¿De qué trata todo el texto?", Skill, "",
                Call(labels, b => b.DealInOrder(Skill, options, right)))
                    .In([.. picture.Layers, tree, again, .. crowns.Of(details)]);
            exercise.Recalls(play, paragraph).AfterHearing(mascot, asks._bubble, "¡Escucha!", paragraph, again,
                [tree.Show!, .. crowns.Select(crown => Call(crown, c => c.Show("")))]); // they were about the text before
            exercise.ReadsAloud(play, details);
            exercise.AfterHelps(Voice.Hint("Look for what all of the text tells, not only a part of it.",
                es: "Busca lo que dice todo el texto, no solo una parte."));
            foreach (var (i, detail) in details.Index())
                exercise.BeforeShow(Call(s, s => s.DetailOr(detail, i), detail));
            foreach (var (i, detail) in details.Index())
                exercise.Knowing(detail, paragraph, rows.Select(tree => (tree.Text["text"], tree.Row[$"detail_{i + 1}"])),
                    otherwise: "");
            return Stage.Play(rounds, mascot, exercise);
        });
    }
}
