using System.Globalization;
using System.Reflection;

namespace NV.Activities.GramaticaIntroduccionG2;

/// <summary>A paragraph with the words that a rule is about, and then the rule with examples.</summary>
public class GramaticaIntroduccionG2 : DatasetScript<GramaticaIntroduccionG2QuestionData>
{
    /// <summary>The fields that become variables, without the words: the scene is told which of their occurrences are meant.</summary>
    protected internal override IEnumerable<FieldInfo> QuestionFields => base.QuestionFields
        .Where(info => info.Name != nameof(GramaticaIntroduccionG2QuestionData.TargetWords));

    public List<string> GetWordsInParagraph(string paragraph) => [.. TextLayout.WordPattern.Matches(paragraph).Select(word => word.Value)];

    /// <summary>Tells the auto-player which words are still to be selected.</summary>
    /// <param name="questionNumber">From 0, unlike elsewhere.</param>
    public void CreateAutomationWordList(int questionNumber, int numTargetWords)
    {
        if (_datasetData.ElementAtOrDefault(questionNumber) is not { } question) return;
        List<(string Word, int Occurrence)> targets =
        [
            .. Targets(question).Take(Math.Max(1, numTargetWords)).Select(target => (target.Word.ToLowerInvariant(), target.Occurrence)),
            .. question.Paragraph.GetLinks().Select(link => (link.LinkValue.ToLowerInvariant(), link.LinkOccurrence)),
        ];
        if (_gameplayFSM.Has("SelectedWords"))
            foreach (var selected in _gameplayFSM.Get<string[]>("SelectedWords") ?? [])
                if (selected.Split(',') is [var word, var number]
                    && int.TryParse(number, NumberStyles.Integer, CultureInfo.InvariantCulture, out var occurrence))
                    targets.Remove((word.ToLowerInvariant(), occurrence));
        _gameplayFSM.Set<string[]>("AutomationTargetWords", [.. targets.Select(target => target.Word)]);
        _gameplayFSM.Set<int[]>("AutomationTargetWordOccurrences", [.. targets.Select(target => target.Occurrence)]);
    }

    protected override void Carry(GramaticaIntroduccionG2QuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        if (question.Paragraph == "") return;
        _gameplayFSM.Set<string[]>("TargetWords", [.. Targets(question).Select(target => Entry(target.Word, target.Occurrence)),
            .. question.Paragraph.GetLinks().Select(link => Entry(link.LinkId, link.LinkOccurrence))]);
    }

    /// <summary>Whether a field may be empty: whatever there is of a rule is told.</summary>
    protected override bool MayLack(string field) => field != nameof(GramaticaIntroduccionG2QuestionData.ShortDefinition);

    /// <summary>The words as they are written in the paragraph, each with how often it came before.</summary>
    IEnumerable<(string Word, int Occurrence)> Targets(GramaticaIntroduccionG2QuestionData question)
    {
        var counts = new Dictionary<string, int>();
        foreach (var word in GetWordsInParagraph(question.Paragraph.Normalize()))
        {
            var key = word.ToLowerInvariant();
            if (!question.TargetWords.Exists(target => target.Normalize().ToLowerInvariant() == key)) continue;
            var count = counts.GetValueOrDefault(key);
            counts[key] = count + 1;
            yield return (word, count);
        }
    }

    static string Entry(string word, int occurrence) => string.Create(CultureInfo.InvariantCulture, $"{word},{occurrence}");
}

public class GramaticaIntroduccionG2QuestionData
{
    public int QuestionNumber;
    public string TitleText = "", Paragraph = "", HighlightedText = "";
    public List<string> TargetWords = [];
    public string RepasoTitleText = "", ShortDefinition = "", ExtraInfo = "";
    public string Example1Sentence = "", Example1HighlightedText = "", Example2Sentence = "", Example2HighlightedText = "",
        Example3Sentence = "", Example3HighlightedText = "", Example4Sentence = "", Example4HighlightedText = "";
}
