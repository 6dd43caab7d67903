namespace NV.Activities.WordChop;

public class WordChop : DatasetScript<WordChop.QuestionData>
{
    protected override bool MayLack(string field) => field is nameof(QuestionData.PrefixAltText) or nameof(QuestionData.SuffixAltText);

    public class QuestionData
    {
        /// <summary>What is cut, and what may be cut off at its ends.</summary>
        public string WordAltText = "", PrefixAltText = "", SuffixAltText = "";
        public string IntroQuestionCorrect = "";
        public string IntroQuestionDistractor1 = "", IntroQuestionDistractor2 = "", IntroQuestionDistractor3 = "";
    }
}
