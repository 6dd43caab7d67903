using System.Reflection;

namespace NV.Activities.CombinacionDeSonidosIntroduccion;

public class CombinacionDeSonidosIntroduccion : DatasetScript<CombinacionDeSonidosIntroduccion.CombinacionDeSonidosIntroduccionQuestionData>
{
    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => null;
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    protected override void Carry(CombinacionDeSonidosIntroduccionQuestionData question, int questionNumber) =>
        _gameplayFSM.Set<string[]>("letterSoundList",
            [question.Sound1, question.Sound2, question.Sound3, question.Sound4, question.Sound5]);

    protected override bool MayLack(string field) => char.IsDigit(field[^1]);

    public class CombinacionDeSonidosIntroduccionQuestionData
    {
        public string TargetWord = "", NumberOfSounds = "";
        public string Sound1 = "", Sound2 = "", Sound3 = "", Sound4 = "", Sound5 = "";
    }
}
