namespace NV.Activities.VocabularioDeLecturaIntroduccionG2;

/// <summary>Words in their syllables, each with two sentences that have a gap: it fits the first one only.</summary>
public class VocabularioDeLecturaIntroduccionG2 : DatasetScript<VocabularioDeLecturaIntroduccionG2QuestionData>;

public class VocabularioDeLecturaIntroduccionG2QuestionData : IAfterDeserialize
{
    public int QuestionNumber;
    public string TargetWord = "";
    public string[] TargetWordSyllables = [];
    public string TargetWordExplanation = "";

    /// <summary>The word as it stands in the first sentence.</summary>
    public string ClozeSentenceWord = "";
    public string ClozeSentence1Target = "", Clozesentence2Distractor = "";

    public void AfterDeserialize()
    {
        ClozeSentenceWord = Gaps.Taken(ClozeSentence1Target, ClozeSentenceWord == "" ? TargetWord : ClozeSentenceWord);
        (ClozeSentence1Target, Clozesentence2Distractor) =
            (Kept(Gaps.Open(ClozeSentence1Target, ClozeSentenceWord)), Kept(Gaps.Open(Clozesentence2Distractor, ClozeSentenceWord)));
    }

    /// <summary>Keeps a gap at the end of a sentence on its line, and its dots apart from the full stop.</summary>
    static string Kept(string sentence) => sentence.Replace(" ….", "\u00A0…\u200A.", StringComparison.Ordinal);
}
