namespace NV.Activities.CombinacionDeSilabasIntroduccion;

public class CombinacionDeSilabasIntroduccion : DatasetScript<CombinacionDeSilabasIntroduccion.CombinacionDeSilabasIntroduccionQuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;

    protected override bool MayLack(string field) => char.IsDigit(field[^1]);

    public class CombinacionDeSilabasIntroduccionQuestionData
    {
        [Variable("syllableList")] public string Syllable1 = "", Syllable2 = "", Syllable3 = "";
    }
}
