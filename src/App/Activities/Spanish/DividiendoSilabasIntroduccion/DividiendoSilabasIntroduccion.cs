using NV.Activities.dividiendosonidosintroduccion;

namespace NV.Activities.DividiendoSilabasIntroduccion;

public class DividiendoSilabasIntroduccion : SplitIntroduction<DividiendoSilabasIntroduccion.DividiendoSilabasIntroduccionQuestionData>
{
    protected override string PartName => "syllable";

    public class DividiendoSilabasIntroduccionQuestionData
    {
        [Variable("questionNumber")] public int QuestionNumber;
        [Variable("targetWord")] public string TargetWord = "";
        [Variable("numSyllables", IsNumber = true)] public string NumberOfSyllables = "";
        [Variable("syllables")] public string Syllable1 = "", Syllable2 = "", Syllable3 = "";
    }
}
