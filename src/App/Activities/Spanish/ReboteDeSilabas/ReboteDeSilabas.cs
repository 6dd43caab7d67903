namespace NV.Activities.rebotedesilabas;

public class ReboteDeSilabas : DatasetScript<ReboteDeSilabas.rebotedesilabasQuestionData>
{
    protected internal override int AnswersPerQuestion => 5;

    /// <summary>Five words that begin with one letter, each with its first syllable and that one's vowel.</summary>
    public class rebotedesilabasQuestionData
    {
        public string SkillName = "", TargetLetter = "";
        public string TargetWord1 = "", Vowel1 = "", Syllable1 = "";
        public string TargetWord2 = "", Vowel2 = "", Syllable2 = "";
        public string TargetWord3 = "", Vowel3 = "", Syllable3 = "";
        public string TargetWord4 = "", Vowel4 = "", Syllable4 = "";
        public string TargetWord5 = "", Vowel5 = "", Syllable5 = "";
    }
}
