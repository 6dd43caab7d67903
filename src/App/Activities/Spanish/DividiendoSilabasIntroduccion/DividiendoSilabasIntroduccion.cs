namespace NV.Activities.DividiendoSilabasIntroduccion;

public class DividiendoSilabasIntroduccion : SplitIntroduction<DividiendoSilabasIntroduccion.DividiendoSilabasIntroduccionQuestionData>
{
    protected override string PartName => "syllable";

    protected override (int, string, string, string[]) Read(DividiendoSilabasIntroduccionQuestionData question) =>
        (question.QuestionNumber, question.TargetWord, question.NumberOfSyllables,
            question.Syllable3 == "" ? [question.Syllable1, question.Syllable2]
                : [question.Syllable1, question.Syllable2, question.Syllable3]);

    public class DividiendoSilabasIntroduccionQuestionData
    {
        public int QuestionNumber;
        public string TargetWord = "", NumberOfSyllables = "";
        public string Syllable1 = "", Syllable2 = "", Syllable3 = "";
    }
}
