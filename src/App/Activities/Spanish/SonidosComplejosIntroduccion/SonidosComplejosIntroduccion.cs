using System.Reflection;

namespace NV.Activities.SonidosComplejosIntroduccion;

/// <summary>The first question of a dataset tells all about the letters that it introduces.</summary>
public class SonidosComplejosIntroduccion : DatasetScript<SonidosComplejosIntroduccion.SonidosComplejosIntroduccionQuestionData>
{
    protected internal override string? CountVariable => null;
    protected internal override int AnswersPerQuestion => 3;
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        if (_datasetData is not [var data, ..]) return;
        _gameplayFSM.Set<string[]>("InstructLetters", [data.Instruct1Letters, data.Instruct3Letters, data.Instruct4Letters,
            data.ConveyorDisplayLetters]);
        _gameplayFSM.Set<string[]>("Targets", [data.Target1, data.Target2, data.Target3]);
        _gameplayFSM.Set<string[]>("Distractors", [data.Distrator1, data.Distrator2, data.Distrator3, data.Distrator4, data.Distrator5,
            data.Distrator6]);
        _gameplayFSM.Set("TargetLetterLengthMinusOne", data.TargetLetters.Length - 1);
        _gameplayFSM.Set<string[]>("WordsWithBlanks", [data.BlankTargetWord1, data.BlankWord2WithBlanks, data.BlankWord3WithBlanks]);
    }

    public class SonidosComplejosIntroduccionQuestionData
    {
        /// <summary>The letters as the steps of the introduction show them.</summary>
        public string Instruct1Letters = "", Instruct3Letters = "", Instruct4Letters = "", ConveyorDisplayLetters = "";

        /// <summary>Words with the letters, and words without, two for each.</summary>
        public string Target1 = "", Target2 = "", Target3 = "";
        public string Distrator1 = "", Distrator2 = "", Distrator3 = "", Distrator4 = "", Distrator5 = "", Distrator6 = "";

        public string TargetLetters = "";

        /// <summary>The words with '_' for each of the letters.</summary>
        public string BlankTargetWord1 = "", BlankWord2WithBlanks = "", BlankWord3WithBlanks = "";
    }
}
