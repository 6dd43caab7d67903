namespace NV.Activities.CuentaSilabas;

public class CuentaSilabas : DatasetScript<CuentaSilabas.CuentaSilabasQuestionData>
{
    protected internal override string? CountVariable => null;

    protected override bool MayLack(string field) => field.StartsWith("SyllableSound", StringComparison.Ordinal);

    public class CuentaSilabasQuestionData : IAfterDeserialize
    {
        public int QuestionNumber;
        public string TargetWord = "";

        /// <summary>How many syllables the word has.</summary>
        public string OfLightedButtonsToDisplay = "";
        public string SyllableSound1Text = "", SyllableSound2Text = "", SyllableSound3Text = "", SyllableSound4Text = "",
            SyllableSound5Text = "";

        void IAfterDeserialize.AfterDeserialize()
        {
            string[] syllables = [SyllableSound1Text, SyllableSound2Text, SyllableSound3Text, SyllableSound4Text, SyllableSound5Text];
            if (OfLightedButtonsToDisplay == "" && syllables.Count(syllable => syllable != "") is > 0 and var count)
                OfLightedButtonsToDisplay = $"{count}";
        }
    }
}
