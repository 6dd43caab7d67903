using System.Globalization;
using System.Text.Json.Nodes;
using NV.Activities;
using NVEAutomation;

/// <summary>Words of two syllables: each is split, and then found for a sentence.</summary>
public class SyllableSplit : Component
{
    internal StateMachine? _fsm;

    public TextAsset Json = null!;

    /// <summary>The word to be split; its object also has the splitter.</summary>
    public SmartText SplitWordText = null!;
    public SmartText FullWordText = null!, Syllable1Text = null!, Syllable2Text = null!, SentenceText = null!;
    public List<AudioClip?> RewardAudios = [];

    // One for each question.
    public List<AudioClip?> TargetWordAudios = [], Distractor1Audios = [], Distractor2Audios = [];
    public List<AudioClip?> Feedback1Audios = [], Feedback2Audios = [], Feedback3Audios = [];
    public List<AudioClip?> Sentence1Audios = [], Sentence2Audios = [];
    public List<TextAsset?> Sentence1Cuepoints = [], Sentence2Cuepoints = [], TargetWordCuepoints = [], Distractor1Cuepoints = [],
        Distractor2Cuepoints = [];

    List<SyllableSplitQuestion> _questions = [];
    int _questionNum;
    WordSplitter _wordSplitter = null!;

    SyllableSplitQuestion Question => _questions[_questionNum];

    public void SetupDataset(int dataset)
    {
        _questions = ParseJson(dataset);
        _fsm!.Set("totalQuestions", _questions.Count);
        _fsm.Set("totalProgressDots", 2 * _questions.Count);
    }

    /// <summary>A question's place in the data, from 1 on.</summary>
    public int NumberOf(int turn) => _questions[turn - 1].Number;

    /// <param name="questionNum">Counted from 0.</param>
    public void SetupQuestion(int questionNum)
    {
        _questionNum = questionNum;
        var question = Question;
        SplitWordText.SetText(question.TargetWord, true);
        (FullWordText.Text, Syllable1Text.Text, Syllable2Text.Text) = (question.TargetWord, question.Syllable1, question.Syllable2);
        Set("targetWordAudio", TargetWordAudios);
        Set("distractor1Audio", Distractor1Audios);
        Set("distractor2Audio", Distractor2Audios);
        Set("feedback1Audio", Feedback1Audios);
        Set("feedback2Audio", Feedback2Audios);
        Set("feedback3Audio", Feedback3Audios);
        Set("sentence1Audio", Sentence1Audios);
        Set("sentence2Audio", Sentence2Audios);
        Set("sentence1Cuepoints", Sentence1Cuepoints);
        Set("sentence2Cuepoints", Sentence2Cuepoints);
        Set("targetWordCuepoints", TargetWordCuepoints);
        Set("distractor1Cuepoints", Distractor1Cuepoints);
        Set("distractor2Cuepoints", Distractor2Cuepoints);
        _fsm!.Set("feedback1Letters", Numbers(question.HighlightLetters1));
        _fsm.Set("feedback2Letters", Numbers(question.HighlightLetters2));
        _fsm.Set("feedback3Letters", Numbers(question.HighlightLetters3));
        _fsm.Set("allWordLetters", question.TargetWord.Select(letter => letter.ToString()).ToArray());
        _fsm.Set("skillnameSplit", question.SkillNameSplit);
        _fsm.Set("skillnameIdentify", question.SkillNameIdentify);

        void Set<T>(string name, List<T?> list) where T : class => _fsm!.Set(name, Of(list));
    }

    /// <summary>Where the auto-player lets go of the splitter.</summary>
    /// <param name="attemptNum">Wrong attempts take turns between two places.</param>
    public Vector3 GetAutomationSplitPoint(int attemptNum)
    {
        var (right, end) = (Question.Syllable1.Length, Question.TargetWord.Length);
        int[] wrong = [.. new[] { 1, right + 1, right - 1 }.Where(place => place > 0 && place != right && place < end)];
        return _wordSplitter.GetAutomationSplitPoint(AutomationManager.Instance is not { UseCorrect: false } ? right
            : wrong[attemptNum % 2 == 1 ? 0 : Math.Min(1, wrong.Length - 1)]);
    }

    public bool CorrectSyllables() =>
        _wordSplitter.WordParts is [var first, var second] && first.Says(Question.Syllable1) && second.Says(Question.Syllable2);

    /// <param name="word">0 is the right one for the sentence; 1 and 2 are the others.</param>
    public string GetWord(int word) => word switch
    {
        0 => Question.TargetWord, 1 => Question.Distractor1, 2 => Question.Distractor2, _ => "",
    };

    /// <summary>Shows the sentence with a word.</summary>
    public void SetupSentence(int word) => SetupSentence(GetWord(word));

    /// <summary>The sentence, with '…' in the place of the word.</summary>
    public string SentenceWithGap => GappedSentence.Of(Question.TargetSentence1, Question.TargetSentence2);

    /// <summary>Reads the sentence with a word.</summary>
    public IEnumerator<Wait> ReadSentence(int word)
    {
        var (clips, cues) = word switch
        {
            0 => (TargetWordAudios, TargetWordCuepoints), 1 => (Distractor1Audios, Distractor1Cuepoints),
            _ => (Distractor2Audios, Distractor2Cuepoints),
        };
        return SpokenText.Read((Of(Sentence1Audios), Of(Sentence1Cuepoints)), (Of(clips), Of(cues)),
            (Of(Sentence2Audios), Of(Sentence2Cuepoints)));
    }

    /// <summary>Says what helps, while the letters it is about stand out in the whole word.</summary>
    /// <param name="number">1 to 3.</param>
    public IEnumerator<Wait> GiveFeedback(int number)
    {
        var (clips, letters) = number switch
        {
            1 => (Feedback1Audios, Question.HighlightLetters1), 2 => (Feedback2Audios, Question.HighlightLetters2),
            _ => (Feedback3Audios, Question.HighlightLetters3),
        };
        FullWordText.UnHighlight(HighlightType.Color);
        foreach (var letter in Numbers(letters)) FullWordText.HighlightSubstring(letter, 1, null, additive: true);
        return SpokenText.Read((Of(clips), null));
    }

    public AudioClip? GetRandomRewardAudio() => RewardAudios.GetRandomObject();

    public void SetCorrectSplit()
    {
        _wordSplitter.SplitText(Question.Syllable1.Length);
        _wordSplitter.MoveSplitterToSplit();
    }

    public int GetSplitIndex() => _wordSplitter.GetSplitIndex();

    protected override void Started()
    {
        if (_fsm == null) _fsm = Get<StateMachine>();
        _wordSplitter = SplitWordText.Get<WordSplitter>()!;
    }

    void SetupSentence(string word) =>
        SentenceText.Text =
            $"{Question.TargetSentence1} <u>{word}</u>{(Question.TargetSentence2 is "." or "?" or "!" ? "" : " ")}{Question.TargetSentence2}";

    /// <summary>Reads a dataset, in which each question is a list of its fields, by name.</summary>
    List<SyllableSplitQuestion> ParseJson(int dataset)
    {
        var datasets = JSONHelper.Read(Json.Text)?["DatasetInfos"]?.AsArray() ?? [];
        var found = JSONHelper.Numbered(datasets, "Dataset", dataset);
        return [.. (found?["QuestionInfos"] as JsonArray ?? [])
            .Select((question, i) => Read(question?["QuestionItems"] as JsonArray ?? []) with { Number = i + 1 }).Where(IsWhole)];
    }

    bool IsWhole(SyllableSplitQuestion question)
    {
        (string Field, string Text)[] needed = [(nameof(question.TargetWord), question.TargetWord),
            (nameof(question.Syllable1), question.Syllable1), (nameof(question.Syllable2), question.Syllable2)];
        foreach (var (field, _) in needed.Where(part => part.Text == ""))
            Log.Warning($"'{Json.Name}', question {question.Number} is left out: '{field}' is missing.");
        if (Array.Exists(needed, part => part.Text == "")) return false;
        if (question.TargetWord.Says(question.Syllable1 + question.Syllable2)) return true;
        Log.Warning($"'{Json.Name}', question {question.Number} is left out: its syllables don't make '{question.TargetWord}'.");
        return false;
    }

    /// <summary>What a list has for the present question; null if it is too short.</summary>
    T? Of<T>(List<T?> list) where T : class => list.ElementAtOrDefault(Question.Number - 1);

    static SyllableSplitQuestion Read(JsonArray items)
    {
        object question = new SyllableSplitQuestion();
        foreach (var item in items)
            if (Array.Find(typeof(SyllableSplitQuestion).GetFields(), field => field.Name.Says($"{item?["Description"]}")) is { } field
                && field.FieldType == typeof(string))
                field.SetValue(question, $"{item!["Text"]}");
        return (SyllableSplitQuestion)question;
    }

    static int[] Numbers(string list) =>
        [.. list.Split(',').Select(part => int.TryParse(part, CultureInfo.InvariantCulture, out var number) ? number : -1)
            .Where(number => number >= 0)];
}

public struct SyllableSplitQuestion()
{
    /// <summary>The question's place in the data, from 1 on.</summary>
    internal int Number;

    public string SkillNameSplit = "", SkillNameIdentify = "";
    public string TargetWord = "", TargetWordAudio = "", Syllable1 = "", Syllable2 = "";
    public string Distractor1 = "", Distractor2 = "", Distractor1Audio = "", Distractor2Audio = "";

    // The letters are numbers with commas between.
    public string FeedbackSentence1 = "", FeedbackSentence1Audio = "", HighlightLetters1 = "";
    public string FeedbackSentence2 = "", FeedbackSentence2Audio = "", HighlightLetters2 = "";
    public string FeedbackSentence3 = "", FeedbackSentence3Audio = "", HighlightLetters3 = "";

    /// <summary>What stands before the word, and what after it.</summary>
    public string TargetSentence1 = "", TargetSentence1Audio = "", TargetSentence2 = "", TargetSentence2Audio = "";
}
