using System.Globalization;
using System.Reflection;
using NVEAutomation;

namespace NV.Activities.CompoundWorld;

/// <summary>Compound words: each is split into its base words, found in a sentence, and explained.</summary>
public class CompoundWorld : DatasetScript<CompoundWorldQuestionData>
{
    const string Distractor = "Distractor";

    internal SmartText _sentenceText = null!;

    /// <summary>The word to be split; its object also has the splitter.</summary>
    internal SmartText _targetWordToSplitText = null!;

    WordSplitter _wordSplitter = null!;
    string _word = "";

    protected internal override int FirstQuestion => 0;

    /// <summary>The fields that become variables: wrong choices aren't among them, as they have one each.</summary>
    protected internal override IEnumerable<FieldInfo> QuestionFields => base.QuestionFields
        .Where(info => info.Name != nameof(CompoundWorldQuestionData.Distractors));

    /// <summary>Reads a dataset and shows its first question.</summary>
    public override void Setup(int dataset)
    {
        SetupDataset(dataset);
        _gameplayFSM.Set("QuestionCount", AnswersInAll);
        _wordSplitter = _targetWordToSplitText.Get<WordSplitter>()!;
        GetQuestions(0);
    }

    public void GetQuestions(int questionIndex) => SetupQuestion(questionIndex);

    /// <summary>
    /// Which word of the sentence it is, counted from 1; 0 if there are no more occurrences, or if it is written otherwise.
    /// </summary>
    public int GetSentenceWordIndex(string word, int occurrence)
    {
        var layout = _sentenceText.ForcedTextInfo;
        var place = _sentenceText.Text.IndexOfWordOccurrence(word, occurrence);
        return place < 0 ? 0 : 1 + Array.FindIndex(layout.Words, found => found.Text == word && layout.TextOf(found.First) == place);
    }

    /// <summary>Whether a word that the student has tapped is the one to be found, also with a capital.</summary>
    public bool IsTarget(string word) => word.Says(_word);

    /// <summary>The words that can be tapped in the sentence.</summary>
    public string[] SentenceWords => _sentenceText.ForcedTextInfo.Text.WordsAround(_word);

    /// <summary>The word to be found as the sentence writes it.</summary>
    public string WordInSentence => Array.Find(SentenceWords, IsTarget) ?? _word;

    public string[] GetWordSplitterWordParts() => _wordSplitter.WordParts;

    /// <summary>Tells the auto-player how to drag the splitter: after the first base word, or to a letter beside that.</summary>
    public void SetAutomationDragPoints(string baseWord1, bool secondAttempt)
    {
        if (AutomationManager.Instance is not { } player) return;
        var letters = baseWord1.Length + (player.UseCorrect ? 0 : secondAttempt ? -1 : 1);
        var splitter = _wordSplitter.SplitterSprite.Object.Position;
        player.Track([new(splitter.X, splitter.Y), .. _wordSplitter.GetSplitDragPoints(letters)], 10);
    }

    protected override IEnumerable<CompoundWorldQuestionData> Read(int dataset) =>
        JSONHelper.GetDatasetRecord<CompoundWorldDatasetData>(_json.Text, dataset).Questions;

    /// <summary>Hands the question on, so that no wrong choice is left from the one before.</summary>
    protected override void Carry(CompoundWorldQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _word = question.TargetWord;
        for (var i = 0; i < question.Distractors.Length || _gameplayFSM.Has(NameOf(i)); i++)
            _gameplayFSM.Set(NameOf(i), question.Distractors.ElementAtOrDefault(i) ?? "");

        static string NameOf(int distractor) => string.Create(CultureInfo.InvariantCulture, $"{Distractor}{distractor + 1}");
    }
}

public class CompoundWorldDatasetData
{
    public List<CompoundWorldQuestionData> Questions = [];
}

public class CompoundWorldQuestionData
{
    public string TargetWord = "", TargetBaseWord1 = "", TargetBaseWord2 = "";

    /// <summary>A sentence that uses the word.</summary>
    public string TargetSentence = "";

    /// <summary>What the question says about the word, and how it asks.</summary>
    public string TargetWordIs = "", QuestionForm = "";

    public string CorrectAnswer = "";
    public string[] Distractors = [];

    /// <summary>What each of the three answers to the question counts for.</summary>
    public string SkillName1 = "", SkillName2 = "", SkillName3 = "";
}
