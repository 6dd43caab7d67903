namespace NV.Common;

/// <summary>An entry of a glossary.</summary>
public class GlossaryData
{
    /// <summary>Names the clips of its written forms.</summary>
    public int QuestionNumber;

    public string GlossaryBaseWord = "", GlossaryWordExplanation = "", GlossaryWordPartOfSpeech = "", GlossaryWordExampleSentence = "",
        GlossaryWordSyllabification = "";

    /// <summary>All forms in which a text may have the word.</summary>
    public string[] GlossaryWordPermutations = [];

    /// <summary>The word in the student's own language.</summary>
    public string GlossaryWordL1Translation = "";

    public string GlossaryWordIllustrationAltText = "";
}
