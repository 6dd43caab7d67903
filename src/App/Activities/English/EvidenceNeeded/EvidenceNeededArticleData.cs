namespace NV.Activities.EvidenceNeeded;

/// <summary>
/// An article as the dataset has it. In its paragraphs and sections, sentences have a bar between them; each section has a sentence that is
/// evidence, and says of which kind.
/// </summary>
public struct EvidenceNeededArticleData()
{
    public string PassageTitle = "", PassageAuthor = "", Paragraph1 = "", TopicSentence = "";

    public string Paragraph2Section1 = "", Paragraph2Section2 = "", Paragraph3Section1 = "", Paragraph3Section2 = "",
        Paragraph4Section1 = "", Paragraph4Section2 = "";

    public string Paragraph2Section1EvidenceText = "", Paragraph2Section2EvidenceText = "", Paragraph3Section1EvidenceText = "",
        Paragraph3Section2EvidenceText = "", Paragraph4Section1EvidenceText = "", Paragraph4Section2EvidenceText = "";

    public string Paragraph2Section1EvidenceType = "", Paragraph2Section2EvidenceType = "", Paragraph3Section1EvidenceType = "",
        Paragraph3Section2EvidenceType = "", Paragraph4Section1EvidenceType = "", Paragraph4Section2EvidenceType = "";

    public string NoEvidenceSentence1 = "", NoEvidenceSentence2 = "", NoEvidenceSentence3 = "";
}
