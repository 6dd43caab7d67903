namespace NV.Activities.CombinacionDeSonidosIntroduccion;

public class CombinacionDeSonidosIntroduccion : DatasetScript<CombinacionDeSonidosIntroduccion.CombinacionDeSonidosIntroduccionQuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;

    protected override bool MayLack(string field) => char.IsDigit(field[^1]) || field == "NumberOfSounds";

    public class CombinacionDeSonidosIntroduccionQuestionData : IAfterDeserialize
    {
        public string TargetWord = "", NumberOfSounds = "";
        [Variable("letterSoundList")] public string Sound1 = "", Sound2 = "", Sound3 = "", Sound4 = "", Sound5 = "";

        void IAfterDeserialize.AfterDeserialize()
        {
            if (TargetWord == "") TargetWord = Sound1 + Sound2 + Sound3 + Sound4 + Sound5;
        }
    }
}
