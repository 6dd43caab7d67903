/// <summary>
/// Questions that are heard, with four answers. Texts come from the data, clips from the scene: an entry for each question.
/// </summary>
public class TuneIn : Component
{
    internal StateMachine _fsm = null!;
    internal TextAsset Json = null!;
    internal SmartText TitleText = null!, QuestionText = null!, ImportantWordsText = null!, AnswerText = null!, Distractor1Text = null!,
        Distractor2Text = null!, Distractor3Text = null!;
    internal List<AudioClip?> QuestionAudios = [], AnswerAudios = [], Distractor1Audios = [], Distractor2Audios = [],
        Distractor3Audios = [], FeedbackAudios = [];

    TuneInQuestionData[] _datasetData = [];

    public void SetupDataset(int dataset)
    {
        _datasetData = [.. JSONHelper.GetDatasetQuestionData<TuneInQuestionData>(Json.Text, dataset, "TuneIn")];
        _fsm.Set("totalQuestions", _datasetData.Length);
        if (_datasetData is [var first, ..]) TitleText.Text = first.DatasetName;
    }

    /// <param name="question">From 0 on.</param>
    public void SetupQuestion(int question)
    {
        if (_datasetData.ElementAtOrDefault(question) is not { } asked)
        {
            Log.Error($"'{Json.Name}' has no question {question}.");
            return;
        }
        QuestionText.Text = ImportantWordsText.Text = asked.QuestionScript;
        AnswerText.Text = asked.CorrectAnswerScript;
        Distractor1Text.Text = asked.Distractor1Script;
        Distractor2Text.Text = asked.Distractor2Script;
        Distractor3Text.Text = asked.Distractor3Script;
        _fsm.Set("skillName", asked.SkillName);
        (string Variable, List<AudioClip?> Clips)[] clips =
        [
            ("questionAudio", QuestionAudios), ("answerAudio", AnswerAudios), ("distractor1Audio", Distractor1Audios),
            ("distractor2Audio", Distractor2Audios), ("distractor3Audio", Distractor3Audios), ("feedbackAudio", FeedbackAudios),
        ];
        foreach (var (variable, entries) in clips) _fsm.Set(variable, entries.ElementAtOrDefault(question));
        _fsm.Set("questionWord", GetQuestionWord(question));
        _fsm.Set("importantWords", GetImportantWords(question) ?? []);
    }

    internal string GetQuestionWord(int question) =>
        _datasetData[question].QuestionWord is var word && IsAbsent(word) ? "" : word.Trim();

    /// <summary>The words that matter in a question; null if there are none.</summary>
    internal string[]? GetImportantWords(int question) => _datasetData[question].ImportantWords is var words && IsAbsent(words) ? null
        : words.Trim().Split('|', StringSplitOptions.RemoveEmptyEntries);

    static bool IsAbsent(string text) => string.IsNullOrEmpty(text) || text.Trim().ToLowerInvariant() is "n/a" or "na";

    public class TuneInQuestionData
    {
        public string DatasetName = "", SkillName = "";
        public int QuestionNumber;
        public string QuestionWord = "", ImportantWords = "", QuestionScript = "", CorrectAnswerScript = "", Distractor1Script = "",
            Distractor2Script = "", Distractor3Script = "";
    }
}
