using NV.Activities.VocabularioAcademicoPrueba;

namespace NV.Baker.Spanish;

static class VocabularioAcademicoPruebaScene
{
    /// <summary>The student puts the clip on the word whose meaning stands on the card.</summary>
    [Recipe("3-5", Trains.Vocabulary)]
    static Activity VocabularioAcademicoPrueba() => Stage.Activity<VocabularioAcademicoPrueba>(questions: Questions(), play: s =>
    {
        var (picture, play) = (new Sketch(), s._gameplayFSM);
        Var<string> word = s.Text(q => q.TargetWord), meaning = play.Text("Meaning"), skill = s.Text(q => q.SkillName);
        var words = play.Declare<string[]>("Words", []);
        var answers = Boards.Labels(340, 78, (378, 345), (738, 345), (378, 445), (738, 445)).Spoken();
        return Stage.Play(s, picture.Mascot, answers.Bring(picture["clip"], to: () => Dragging.Target(40, 40).Beside(148, -25),
            seconds: 0.2f)
            .Ask(s, Prompts.Written(558, 218, 716, 120, 40), "Which word is it?", es: "¿Qué palabra es?", skill, meaning,
                right: word, among: words, Call(s, s => s.AllTexts("TargetWord"), words))
            .AsTest(s).In(picture, Texts.Of("¿Qué palabra es?", 42).At(558, 94))
            .Knowing(meaning, word, AcademicWords.Rows.Select(row => (row["word"], row["meaning"])),
                otherwise: "Busca la palabra «…»."));
    }).SharingWords();

    static Questionnaire Questions() => Questionnaire.Of(AcademicWords.Rows.Select(row => new VocabularioAcademicoPruebaQuestionData
    {
        SkillName = AcademicWords.Skill, TargetWord = row["word"],
    }), AcademicWords.Each, first: 0).With(AcademicWords.Rows.Select(row => row["meaning"]));
}
