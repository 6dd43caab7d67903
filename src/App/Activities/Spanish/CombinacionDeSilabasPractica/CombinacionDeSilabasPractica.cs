using NV.Activities.CombinacionDeSonidosPractica;

namespace NV.Activities.CombinacionDeSilabasPractica;

public class CombinacionDeSilabasPractica : ConvoyPractice<CombinacionDeSilabasPractica.CombinacionDeSilabasPracticaQuestionData>
{
    protected override (string, int, string[]) Read(CombinacionDeSilabasPracticaQuestionData question) =>
        (question.TargetWord, question.NumberofSyllables, [question.Syllable1, question.Syllable2, question.Syllable3]);

    public class CombinacionDeSilabasPracticaQuestionData
    {
        public int QuestionNumber;
        [Variable("QuestionNumber")] public int Index => QuestionNumber - 1;
        [Variable] public string SkillName = "", TargetWord = "";
        [Variable] public int NumberofSyllables;
        [Variable] public string Syllable1 = "", Syllable2 = "", Syllable3 = "";
    }
}
