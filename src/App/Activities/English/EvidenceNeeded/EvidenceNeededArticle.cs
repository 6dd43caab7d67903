using System.Globalization;
using System.Text.RegularExpressions;

namespace NV.Activities.EvidenceNeeded;

/// <param name="Section">Its sentences, with bars between them.</param>
/// <param name="Evidence">One of them.</param>
public readonly record struct EvidenceNeededSection(string Section, string Evidence, EvidenceNeededType EvidenceType);

/// <summary>An article as two texts of the same words: one has a link for each section, the other for each sentence.</summary>
public class EvidenceNeededArticle
{
    public const string SECTION_LINKID = "SECTION_", SENTENCE_LINKID = "SENTENCE_", SENTENCE_SPLIT_REGEX = @"\s*\|\s*";
    const string CloseLink = "</link>";

    public string Title = "", Author = "", TopicSentence = "", IntroParagraph = "";

    /// <summary>The sections: three paragraphs with two of them each.</summary>
    public EvidenceNeededSection[][] ArticleSections = [];
    public string[] NoEvidenceSentences = [];

    public string FrontArticleBody = "", BackArticleBody = "";

    /// <summary>The sentences by section; the introduction is the first.</summary>
    public List<List<string>> AllSentences = [];

    /// <summary>All sections but the introduction.</summary>
    public List<EvidenceNeededSection> AllSections = [];

    /// <summary>How many characters of tags the text of sections has up to the first letter of each.</summary>
    public List<int> SectionTagIndexOffsets = [];

    /// <summary>The kinds of evidence by the id of a section, and of the sentence that is its evidence.</summary>
    public Dictionary<string, EvidenceNeededType> EvidenceTypes = [];

    /// <summary>The number of a sentence's section, by its id.</summary>
    public Dictionary<string, int> SentenceSections = [];

    bool _first = true;
    int _sectionNum, _sentenceNum, _sectionTagOffset;

    public static string SectionId(int section) => string.Create(CultureInfo.InvariantCulture, $"{SECTION_LINKID}{section}");

    public void BuildArticle()
    {
        (AllSentences, AllSections, SectionTagIndexOffsets, EvidenceTypes, SentenceSections) = ([], [], [], [], []);
        OpenSection();
        ConstructSentences(IntroParagraph, null);
        CloseSection();
        foreach (var paragraph in ArticleSections)
        {
            if (paragraph is not { Length: > 0 }) continue;
            FrontArticleBody += "\n\n";
            BackArticleBody += "\n\n";
            _first = true;
            foreach (var section in paragraph.Where(section => !string.IsNullOrEmpty(section.Section)))
            {
                OpenSection();
                AllSections.Add(section);
                ConstructSentences(section.Section, section);
                CloseSection();
            }
        }
    }

    void OpenSection()
    {
        var tag = $"<link={SectionId(_sectionNum++)}>";
        BackArticleBody += tag;
        _sectionTagOffset += tag.Length;
        SectionTagIndexOffsets.Add(_sectionTagOffset);
    }

    void CloseSection()
    {
        BackArticleBody += CloseLink;
        _sectionTagOffset += CloseLink.Length;
    }

    void ConstructSentences(string text, EvidenceNeededSection? section)
    {
        var pieces = Regex.Split(text, SENTENCE_SPLIT_REGEX).ToList();
        for (var i = 0; i < pieces.Count; i++)
        {
            var sentence = pieces[i].Trim();
            if (sentence == "") continue;
            pieces[i] = sentence;
            var separator = _first ? "" : " ";
            _first = false;
            var id = string.Create(CultureInfo.InvariantCulture, $"{SENTENCE_LINKID}{_sentenceNum++}");
            if (section is { } known)
            {
                EvidenceTypes.TryAdd(SectionId(_sectionNum - 1), known.EvidenceType);
                if (sentence.Says(known.Evidence)) EvidenceTypes[id] = known.EvidenceType;
            }
            SentenceSections[id] = _sectionNum - 1;
            BackArticleBody += separator + sentence;
            FrontArticleBody += $"{separator}<link={id}>{sentence}{CloseLink}";
        }
        AllSentences.Add([.. pieces]);
    }
}
