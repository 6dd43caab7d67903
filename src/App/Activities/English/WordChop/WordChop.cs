namespace NV.Activities.WordChop;

public class WordChop : DatasetScript<WordChop.QuestionData>
{
    /// <summary>Writes what a question says into the variables. What is left of the word is the word within it.</summary>
    protected override void Carry(QuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        var (word, start) = (question.WordAltText, Affix(question.PrefixAltText).Length);
        var end = word.Length - Affix(question.SuffixAltText).Length;
        _gameplayFSM.Set("Base", question.IntroQuestionCorrect != "" || end <= start ? question.IntroQuestionCorrect : word[start..end]);
    }

    /// <summary>The affix without the hyphen that may stand where the word goes on.</summary>
    internal static string Affix(string text) => text.Trim('-');

    protected override bool MayLack(string field) => field is nameof(QuestionData.PrefixAltText) or nameof(QuestionData.SuffixAltText);

    public class QuestionData
    {
        /// <summary>The word that is cut, and what may be cut off at its ends.</summary>
        public string WordAltText = "", PrefixAltText = "", SuffixAltText = "";
        public string IntroQuestionCorrect = "";
        public string IntroQuestionDistractor1 = "", IntroQuestionDistractor2 = "", IntroQuestionDistractor3 = "";
    }
}
