using NV.Activities.NameThatWordRefresh;

namespace NV.Baker.English;

static class NameThatWordRefreshScene
{
    const string Skill = "Vocabulary", Clue = "clue_3";

    static readonly TableRow[] _words = [.. Table.Of("en-vocabulary").Where(row => row["grade"] is not ("1" or "2"))];

    /// <summary>The student hears what a word means, and sends the van with that word through the car wash.</summary>
    [Recipe("3-12", Trains.Vocabulary)]
    static Activity NameThatWordRefresh() => Stage.Activity<NameThatWordRefresh>(questions: Questions(), tried: "1,5,9,13,17", play: s =>
    {
        var (picture, word, clue) = (new Sketch(), s.Text(q => q.Target), s._gameplayFSM.Text("Meaning"));
        return Stage.Play(s, picture.Mascot, picture.Answers("answer", Motions.Becomes("wash-van-clean")).Spoken()
            .Bring(picture.Thing("arch", right: Motions.Becomes("wash-arch-on#!back")), above: 87)
            .Ask(s, picture.Mascot.Asks("…", most: 560), "Which word is it?", es: "¿Qué palabra es?",
                s.Text(q => q.SkillName), clue, right: word, s.Text(q => q.Distractor1), s.Text(q => q.Distractor2),
                s.Text(q => q.Distractor3))
            .In(picture).Knowing(clue, word, _words.Select(row => (row["word"], row[Clue])),
                otherwise: "Find the word “…”."));
    });

    static Questionnaire Questions() => Questionnaire.Of(_words.InGrades(row => row["grade"], 10).SelectMany(rows => rows)
        .Select(row => new NameThatWordRefresh.QuestionData
    {
        SkillName = Skill, Target = row["word"], Distractor1 = row["wrong_1"], Distractor2 = row["wrong_2"], Distractor3 = row["wrong_3"],
    }), each: 10).With<NV.Activities.NameThatWordRefresh.NameThatWordRefresh.QuestionData>(
        q => _words.Where(row => row["word"] == q.Target).Select(row => row[Clue]));
}
