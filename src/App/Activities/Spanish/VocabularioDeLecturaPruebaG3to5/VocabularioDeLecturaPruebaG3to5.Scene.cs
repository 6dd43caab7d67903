using NV.Activities.VocabularioDeLecturaPruebaG3to5;

namespace NV.Baker.Spanish;

static class VocabularioDeLecturaPruebaG3to5Scene
{
    const string Cloze = "Cloze", SameMeaning = "Synonym";

    /// <summary>The words of which another one is asked that means the same.</summary>
    static readonly Dictionary<string, string> _synonyms = new()
    {
        ["depredador"] = "cazador", ["autor"] = "escritor", ["huracán"] = "ciclón", ["ruta"] = "camino", ["obstáculo"] = "estorbo",
        ["equilibrio"] = "estabilidad",
    };

    /// <summary>
    /// The student stops the train at the word that is missing in a sentence, and shows which words of its books it knows.
    /// </summary>
    [Recipe("3-5", Trains.Vocabulary)]
    static Activity VocabularioDeLecturaPruebaG3to5() => Stage.Activity<VocabularioDeLecturaPruebaG3to5>(questions: Questions(), play: s =>
    {
        var (picture, play, gap) = (new Sketch(), s._gameplayFSM, Dragging.GapOnLine(220, 58, 0));
        Var<string> right = play.Text("Right"), skill = s.Text(q => q.SkillName);
        var sentence = picture.Sentence("board", 42, gap);
        var answers = Boards.Labels(244, 76, (345, 408), (640, 408), (936, 408)).Spoken();
        return Stage.Play(s, Cast.Mascot(120).At(1040, 560), answers.Bring(picture["train"], above: 93, seconds: 0.4f)
            .Ask(s, sentence, "Which word is missing?", es: "¿Qué palabra falta?", skill, s.Text(q => q.ClozePassage),
                Call(sentence, t => t.Lack(right)),
                Call(answers, a => a.Deal(skill, right, s.Text(q => q.Distractor1), s.Text(q => q.Distractor2), "", "")))
            .AsTest(s, fills: sentence).In(picture));
    });

    static Questionnaire Questions() => Questionnaire.Of(BookWords.Rows.Select(row =>
    {
        var (word, synonym) = (row["word"], _synonyms.GetValueOrDefault(row["word"], ""));
        return new VocabularioDeLecturaPruebaG3to5QuestionData
        {
            SkillName = BookWords.Skill, TypeOfDataset = "Vocabulary", TypeOfQuestion = synonym == "" ? Cloze : SameMeaning, Target = word,
            Synonym = synonym, Distractor1 = row["wrong_1"], Distractor2 = row["wrong_2"],
            ClozePassage = synonym == "" ? row["gap_sentence"].Replace("___", "…")
                : Activities.VocabularioDeLecturaPruebaG3to5.VocabularioDeLecturaPruebaG3to5.SameAs(word),
        };
    }), BookWords.Each);
}
