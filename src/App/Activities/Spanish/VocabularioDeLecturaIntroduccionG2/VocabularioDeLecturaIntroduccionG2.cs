namespace NV.Activities.VocabularioDeLecturaIntroduccionG2;

/// <summary>Words in their syllables, each with two sentences that have a gap: it fits the first one only.</summary>
public class VocabularioDeLecturaIntroduccionG2 : DatasetScript<VocabularioDeLecturaIntroduccionG2QuestionData>;

public class VocabularioDeLecturaIntroduccionG2QuestionData
{
    public int QuestionNumber;
    public string TargetWord = "";
    public string[] TargetWordSyllables = [];
    public string TargetWordExplanation = "";

    /// <summary>The word as it stands in the first sentence.</summary>
    public string ClozeSentenceWord = "";
    public string ClozeSentence1Target = "", Clozesentence2Distractor = "";
}
