using System.Reflection;

namespace NV.Activities.CombinacionDeSilabasIntroduccion;

public class CombinacionDeSilabasIntroduccion : DatasetScript<CombinacionDeSilabasIntroduccion.CombinacionDeSilabasIntroduccionQuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    protected override void Carry(CombinacionDeSilabasIntroduccionQuestionData question, int questionNumber) =>
        _gameplayFSM.Set<string[]>("syllableList", [question.Syllable1, question.Syllable2, question.Syllable3]);

    protected override bool MayLack(string field) => char.IsDigit(field[^1]);

    public class CombinacionDeSilabasIntroduccionQuestionData
    {
        public string Syllable1 = "", Syllable2 = "", Syllable3 = "";
    }
}
