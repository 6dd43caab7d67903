using NV.Activities.TemaPrincipalPractica;

namespace NV.Baker.Spanish;

static class TemaPrincipalPracticaScene
{
    const int Each = 8;

    /// <summary>The child reads a short text, lets the sprout with its main idea grow, and learns to tell that from a detail.</summary>
    [Recipe("2-5", Trains.Texts)]
    static Activity TemaPrincipalPractica() => Stage.Activity<TemaPrincipalPractica>(questions: Questions(), play: s =>
    {
        var (picture, play) = (new Sketch(), s._gameplayFSM);
        var passage = picture.Thing("passage", size: 31).As(new PointedPassage());
        passage._word.Alignment = TextAlignment.Left;
        passage.Object.Add(new LongText());
        var exercise = picture.Answers("answer", Motions.Becomes("young-tree-grown")).Spoken()
            .Ask(s, passage, "Read the text. What is it all about?",
            es: "Lee el texto. ¿De qué trata todo?", s.Text(q => q.SkillName), s.Text(q => q.Passage), right: s.Text(q => q.Target),
            s.Text(q => q.Distractor1), s.Text(q => q.Distractor2)).In(picture);
        var clue = play.Text("Clue");
        exercise.Knowing(clue, s.Text(q => q.Passage), Table.Beside("details").Select(row => (TextOf(row)["text"], row["clue"])),
                otherwise: "")
            .AfterWrong(Call(passage, p => p.Point(clue, play.Int("Data/FirstSentenceLength"), play.Int("Data/LastSentenceStart"))));
        return Stage.Play(s, picture.Mascot, exercise);
    });

    /// <summary>The questions: beside each text's main idea stand a detail of it, and something that it doesn't say.</summary>
    static Questionnaire Questions() => Questionnaire.Of(Table.Beside("details").Select(row =>
    {
        var text = TextOf(row);
        return new TemaPrincipalPracticaQuestionData
        {
            SkillName = "Tema principal", Passage = text["text"], Target = text["main_idea"], Distractor1 = row["detail"],
            Distractor2 = row["untold"],
        };
    }), Each);

    static TableRow TextOf(TableRow row) => Table.Of("es-short-texts").First(text => text["title"] == row["title"]);
}
