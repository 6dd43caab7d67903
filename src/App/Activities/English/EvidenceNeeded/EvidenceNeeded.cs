using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace NV.Activities.EvidenceNeeded;

/// <summary>An article whose topic sentence is found, and then the facts, quotes and statistics that support it.</summary>
public class EvidenceNeeded : Component
{
    /// <summary>The length of a tag with a colour of eight digits.</summary>
    public const int OPEN_COLORTAG_LENGTH = 17;

    const float AboveSentence = 0.8f;

    internal TextAsset Json = null!;
    internal StateMachine? _introFsm;
    internal StateMachine _findEvidenceFsm = null!;

    /// <summary>
    /// The article's texts. The same words stand there twice: sections are highlighted in the back, sentences are tapped in front.
    /// </summary>
    internal SmartText TitleText = null!, AuthorText = null!, BackHighlightText = null!, FrontColoredText = null!;

    /// <summary>The texts for whoever reads the article without searching it.</summary>
    internal SmartText WebTitleText = null!, WebAuthorText = null!, WebArticleText = null!;

    /// <summary>The tasks: what is asked for in the introduction, and then by kind of evidence.</summary>
    internal string[] _tasks = [];

    internal Color _sectionColor;

    EvidenceNeededArticle _article = new();

    /// <summary>The sentences that a tap may select now.</summary>
    List<string> _currentSentences = [];

    /// <summary>Whether the whole article is searched, and not a section.</summary>
    bool _isFree;

    /// <summary>The topic sentence, and one for each section with evidence.</summary>
    public int Steps => _article.AllSentences.Count == 0 ? 0 : Sections.Length;

    public string BodyText => _article.FrontArticleBody;

    /// <summary>The section in which something is to be found in a step; the introduction is 0.</summary>
    public int SectionOf(int step) => Sections[step];

    /// <summary>What the student has to find in a section.</summary>
    public string TaskOf(int section) => _tasks[KindOf(section)];

    /// <summary>What a section is asked for: 0 for the topic, else the kind of evidence.</summary>
    public int KindOf(int section) => section == 0 ? 0 : (int)_article.AllSections[section - 1].EvidenceType;

    /// <summary>
    /// What can be chosen now. In the whole article other sentences may help as well, so that there it is the one that does and what surely
    /// doesn't, if the data name that.
    /// </summary>
    public string[] SentencesOf(int section)
    {
        if (!_isFree) return [.. _currentSentences];
        string[] none = [.. _article.NoEvidenceSentences.Where(_currentSentences.Contains)];
        return none.Length > 0 ? [.. AnswerOf(section), .. none] : [.. _currentSentences];
    }

    /// <summary>Lets the section of a step be searched, and for the last one of several proofs the whole article.</summary>
    public void Open(int step)
    {
        _isFree = step > 1 && step == Steps - 1;
        if (_isFree) SetUpFreeClicking();
        else SetUpSectionClicking(SectionOf(step));
    }

    public static EvidenceNeededType GetEvidenceType(string? text) =>
        string.IsNullOrEmpty(text) ? EvidenceNeededType.None : Enum.Parse<EvidenceNeededType>(text, ignoreCase: true);

    /// <summary>What is to be found in a section; in the introduction, that is the topic sentence.</summary>
    public string[] AnswerOf(int section) => [section == 0 ? _article.TopicSentence : _article.AllSections[section - 1].Evidence];

    /// <summary>Marks a section, and no other, or all that can be chosen in the whole article.</summary>
    public void Highlight(int section)
    {
        BackHighlightText.UnHighlight(HighlightType.Mark);
        if (section == 0) GetIntroHighlights();
        else GetHighlightSection(section);
        if (_isFree)
        {
            foreach (var sentence in SentencesOf(section))
                BackHighlightText.HighlightSubstring(BackHighlightText.Text.IndexOf(sentence, StringComparison.Ordinal), sentence.Length,
                    _sectionColor, additive: true, HighlightType.Mark);
            return;
        }
        BackHighlightText.HighlightAllTags($"<link={EvidenceNeededArticle.SectionId(section)}>", "</link>", _sectionColor,
            HighlightType.Mark);
    }

    public void SetUpArticle(int dataset)
    {
        if (ParseJson(dataset) is not { } article) return;
        article.BuildArticle();
        article.TopicSentence = AsShown(article.TopicSentence);
        article.NoEvidenceSentences = Array.ConvertAll(article.NoEvidenceSentences, AsShown);
        _article = article;
        TitleText.Text = WebTitleText.Text = article.Title;
        AuthorText.Text = WebAuthorText.Text = article.Author;
        BackHighlightText.Text = article.BackArticleBody;
        FrontColoredText.Text = WebArticleText.Text = article.FrontArticleBody;
        _currentSentences = [];
        _introFsm.Live?.Set("topicSentence", article.TopicSentence);
        var sections = article.EvidenceTypes.Where(entry => entry.Key.Contains(EvidenceNeededArticle.SECTION_LINKID,
            StringComparison.Ordinal)).ToList();
        _findEvidenceFsm.Set("totalEvidence", sections.Count(entry => entry.Value != EvidenceNeededType.None));
        _findEvidenceFsm.Set("totalSections", sections.Count);

        // the whole sentence, whoever copied it without its end
        string AsShown(string sentence) => article.AllSentences.SelectMany(sentences => sentences).FirstOrDefault(sentence.Says)
            ?? sentence.AsIn(article.BackArticleBody);
    }

    /// <summary>Lets the sentences of one section be selected; the introduction has the number 0.</summary>
    public void SetUpSectionClicking(int section) => _currentSentences = _article.AllSentences[section];

    public void SetUpFreeClicking() => _currentSentences = [.. _article.AllSentences.Skip(1).SelectMany(sentences => sentences)];

    public void GetHighlightSection(int section)
    {
        var (link, id) = LinkOf(section);
        _findEvidenceFsm.Set("sectionIndex", link.First + _article.SectionTagIndexOffsets[section]);
        _findEvidenceFsm.Set("sectionLength", link.Count);
        _findEvidenceFsm.Set("sectionType", _article.EvidenceTypes[id]);
    }

    public void GetIntroHighlights()
    {
        var (link, _) = LinkOf(0);
        _introFsm.Live?.Set("introIndex", link.First + _article.SectionTagIndexOffsets[0]);
        _introFsm.Live?.Set("introLength", link.Count);
    }

    /// <summary>Notes that a section was wrapped in a tag: the later ones have moved.</summary>
    public void SaveSectionHighlight(int section, string openTag)
    {
        var added = openTag.Length + SmartText.GetCloseTag(openTag).Length;
        for (var i = section + 1; i < _article.SectionTagIndexOffsets.Count; i++) _article.SectionTagIndexOffsets[i] += added;
    }

    /// <summary>Selects the sentence at a place of the text, unless it may not be selected, or was judged before.</summary>
    public bool SelectSentence(int clickedIndex)
    {
        var layout = FrontColoredText.ForcedTextInfo;
        foreach (var link in layout.Links)
        {
            var start = layout.TextOf(link.First);
            if (clickedIndex < start || clickedIndex > start + link.Text.Length || !_currentSentences.Contains(link.Text)) continue;
            if (Judged("evidenceFoundSentences").Contains(start) || Judged("incorrectSentenceIndicies").Contains(start)) return false;
            _introFsm.Live?.Set("sentence", link.Text);
            _introFsm.Live?.Set("sentenceIndex", start);
            _introFsm.Live?.Set("sentenceLength", link.Text.Length);
            _findEvidenceFsm.Set("sentenceType", _article.EvidenceTypes.GetValueOrDefault(link.Id));
            _findEvidenceFsm.Set("sentence", link.Text);
            _findEvidenceFsm.Set("sentenceIndex", start);
            _findEvidenceFsm.Set("sentenceLength", link.Text.Length);
            _findEvidenceFsm.Set("sentenceY", layout.Characters[link.First].Box.Bottom + AboveSentence);
            _findEvidenceFsm.Set("sentenceSection", _article.SentenceSections.GetValueOrDefault(link.Id));
            return true;
        }
        return false;

        int[] Judged(string variable) => _findEvidenceFsm.Get<int[]>(variable) ?? [];
    }

    public string GetNoEvidenceSentence(int index) => _article.NoEvidenceSentences[index];

    /// <summary>Which of the sentences that are no evidence is at a place of the text, or −1.</summary>
    public int GetNoEvidenceSentenceIndex(int clickedIndex) => Array.FindIndex(_article.NoEvidenceSentences, sentence => sentence != ""
        && FrontColoredText.Text.IndexOf(sentence, StringComparison.Ordinal) is >= 0 and var start && clickedIndex >= start
        && clickedIndex <= start + sentence.Length);

    public Vector2 GetIntroClickPoint() => GetClickPoint(_article.TopicSentence, 0);
    public Vector2 GetSectionClickPoint(int section) => GetClickPoint(_article.AllSections[section - 1].Evidence, 0);

    /// <summary>Where to tap the evidence of a section. Only sections with evidence are counted.</summary>
    public Vector2 GetFreeformClickPoint(int index) =>
        GetClickPoint(_article.AllSections.Where(section => section.EvidenceType != EvidenceNeededType.None).ElementAt(index).Evidence, 0);

    public Vector2 GetNoEvidenceClickPoint(int index) => GetClickPoint(_article.NoEvidenceSentences[index], OPEN_COLORTAG_LENGTH);

    /// <summary>Where to tap a sentence, in the world: on the first letter after its first character.</summary>
    /// <param name="tagOffset">Without effect: letters know where they stand, whatever tags are before them.</param>
    public Vector2 GetClickPoint(string sentence, int tagOffset)
    {
        var letter = 1;
        while (letter < sentence.Length && !char.IsLetter(sentence[letter])) letter++;
        var layout = FrontColoredText.ForcedTextInfo;
        var link = layout.Links.First(link => link.Text.Contains(sentence, StringComparison.Ordinal));
        var start = layout.TextOf(link.First) + link.Text.IndexOf(sentence, StringComparison.Ordinal);
        var place = FrontColoredText.CenterOfCharacter(layout.Characters[layout.CharacterOfText(start + letter)]);
        return new(place.X, place.Y);
    }

    int[] Sections => [0, .. _article.AllSections.Index().Where(section => section.Item.EvidenceType != EvidenceNeededType.None)
        .Select(section => section.Index + 1)];

    EvidenceNeededArticle? ParseJson(int dataset)
    {
        if (JSONHelper.GetDatasetQuestionData<EvidenceNeededArticleData>(Json.Text, dataset, nameof(EvidenceNeeded)) is not [var data])
        {
            Log.Error($"'{Json.Name}', dataset {dataset.ToString(CultureInfo.InvariantCulture)}: there must be one article.");
            return null;
        }
        return new()
        {
            Title = data.PassageTitle, Author = data.PassageAuthor, TopicSentence = data.TopicSentence, IntroParagraph = data.Paragraph1,
            ArticleSections =
            [
                [Section(data.Paragraph2Section1, data.Paragraph2Section1EvidenceText, data.Paragraph2Section1EvidenceType),
                    Section(data.Paragraph2Section2, data.Paragraph2Section2EvidenceText, data.Paragraph2Section2EvidenceType)],
                [Section(data.Paragraph3Section1, data.Paragraph3Section1EvidenceText, data.Paragraph3Section1EvidenceType),
                    Section(data.Paragraph3Section2, data.Paragraph3Section2EvidenceText, data.Paragraph3Section2EvidenceType)],
                [Section(data.Paragraph4Section1, data.Paragraph4Section1EvidenceText, data.Paragraph4Section1EvidenceType),
                    Section(data.Paragraph4Section2, data.Paragraph4Section2EvidenceText, data.Paragraph4Section2EvidenceType)],
            ],
            NoEvidenceSentences = [data.NoEvidenceSentence1, data.NoEvidenceSentence2, data.NoEvidenceSentence3],
        };

        // a section that says it has a proof, but not which or of what kind, is only read
        EvidenceNeededSection Section(string text, string evidence, string type, [CallerArgumentExpression(nameof(text))] string name = "")
        {
            if (evidence == "" && type == "") return new(text, "", EvidenceNeededType.None);
            var isKind = Enum.TryParse<EvidenceNeededType>(type, ignoreCase: true, out var kind) && kind != EvidenceNeededType.None;
            if (isKind && Array.Find(Regex.Split(text, EvidenceNeededArticle.SENTENCE_SPLIT_REGEX), evidence.Says) is { } sentence)
                return new(text, sentence, kind);
            Log.Warning($"'{Json.Name}', dataset {dataset.ToString(CultureInfo.InvariantCulture)}: '{name["data.".Length..]}' "
                + $"{(isKind ? $"hasn't the sentence '{evidence}'" : $"has a proof of no known kind: '{type}'")}, and isn't asked about.");
            return new(text, evidence, EvidenceNeededType.None);
        }
    }

    (Engine.TextLink Link, string Id) LinkOf(int section)
    {
        var id = EvidenceNeededArticle.SectionId(section);
        return (BackHighlightText.ForcedTextInfo.Links.First(link => link.Id == id), id);
    }
}
