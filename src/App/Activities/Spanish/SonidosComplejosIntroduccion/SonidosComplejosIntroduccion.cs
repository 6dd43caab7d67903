namespace NV.Activities.SonidosComplejosIntroduccion;

/// <summary>The first question of a dataset tells all about the letters that it introduces.</summary>
public class SonidosComplejosIntroduccion : DatasetScript<SonidosComplejosIntroduccion.SonidosComplejosIntroduccionQuestionData>
{
    protected internal override string? CountVariable => null;
    protected internal override int AnswersPerQuestion => 3;

    public class SonidosComplejosIntroduccionQuestionData
    {
        /// <summary>The letters as the steps of the introduction show them.</summary>
        [Variable("InstructLetters", OfFirst = true)]
        public string Instruct1Letters = "", Instruct3Letters = "", Instruct4Letters = "", ConveyorDisplayLetters = "";

        /// <summary>Words with the letters, and words without, two for each.</summary>
        [Variable("Targets", OfFirst = true)] public string Target1 = "", Target2 = "", Target3 = "";
        [Variable("Distractors", OfFirst = true)]
        public string Distrator1 = "", Distrator2 = "", Distrator3 = "", Distrator4 = "", Distrator5 = "", Distrator6 = "";

        public string TargetLetters = "";
        [Variable(OfFirst = true)] public int TargetLetterLengthMinusOne => TargetLetters.Length - 1;

        /// <summary>The words with '_' for each of the letters.</summary>
        [Variable("WordsWithBlanks", OfFirst = true)]
        public string BlankTargetWord1 = "", BlankWord2WithBlanks = "", BlankWord3WithBlanks = "";
    }
}
