namespace NV.Activities.letrasquesuenanigualintroduccion;

#pragma warning disable CS8981 // a name in lower case: content knows it by this one
public class letrasquesuenanigualintroduccion : DatasetScript<letrasquesuenanigualintroduccion.letrasquesuenanigualintroduccionQuestionData>
#pragma warning restore CS8981
{
    /// <summary>Whether a field may be empty: there may be only two letters that sound alike.</summary>
    protected override bool MayLack(string field) => field.Contains('3');

    /// <summary>
    /// Letters that sound alike, a word and more words for each, and a sentence with all of them. Tags let the letters stand out.
    /// </summary>
    public class letrasquesuenanigualintroduccionQuestionData
    {
        public int QuestionNumber;
        public string TargetLetter1 = "", TargetWord1WithTags = "", TargetLetter2 = "", TargetWord2WithTags = "", TargetLetter3 = "",
            TargetWord3WithTags = "";
        public string TargetSentenceWithTags = "";
        public string HeadingReviewWordsColumn1 = "", ReviewWordsColumn1WithTags = "";
        public string HeadingReviewWordsColumn2 = "", ReviewWordsColumn2WithTags = "";
        public string HeadingReviewWordsColumn3 = "", ReviewWordsColumn3WithTags = "";
    }
}
