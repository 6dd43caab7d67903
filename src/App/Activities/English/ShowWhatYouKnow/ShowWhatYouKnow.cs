using System.Globalization;
using NV.Input;

/// <summary>
/// Deals three answers for the word that a film leaves out, each with a loudspeaker, and tells in the end how many words are known.
/// </summary>
public class ShowWhatYouKnow : Component
{
    /// <summary>The part of the words that must be known for praise.</summary>
    const float Praised = 0.8f;
    const float LargestFont = 5;

    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!;

    // One of each for every answer: what says it, what shows it, and what marks it.
    internal SceneObject[] _answerSpeakers = [];
    internal SmartText[] _answerTexts = [];
    internal SceneObject[] _answerOptions = [];

    /// <summary>The clips of all answers: "target_q3", "distractor1_q3", "distractor2_q3".</summary>
    internal List<AudioClip?> _questionAudio = [];

    /// <summary>The texts that show how many words are known, and of how many.</summary>
    internal SmartText[] _outroText = [];
    internal AudioClip[] _numberAudios = [], _rewardAudios = [];

    /// <summary>The clips for the number of words; "out of one" comes first.</summary>
    internal AudioClip[] _outofAudios = [];

    readonly Dictionary<string, bool> _masteryData = [];
    ShowWhatYouKnowQuestionData[] _datasetData = [];
    List<Question> _questions = [];
    Question _currentQuestion = new();

    public void Setup(int datasetNum)
    {
        _masteryData.Clear();
        _questionAudio.RemoveAll(clip => clip is null);
        _datasetData = [.. JSONHelper.GetDatasetQuestionData<ShowWhatYouKnowQuestionData>(_json.Text, datasetNum, _json.Name)];
        _gameplayFSM.Set("NumQuestions", _datasetData.Length);
        SetupQuestions();
    }

    public void SetupQuestions() => _questions = [.. _datasetData.Select(data =>
    {
        var question = new Question
        {
            QuestionNumber = data.QuestionNumber, Skill = data.SkillName, CorrectText = data.TargetWord, Distractor1 = data.Distractor1,
            Distractor2 = data.Distractor2,
        };
        foreach (var clip in _questionAudio)
            if (clip is { Name: var name } && name.EndsWith(string.Create(CultureInfo.InvariantCulture, $"_q{data.QuestionNumber}"),
                StringComparison.Ordinal))
            {
                if (name.StartsWith("target", StringComparison.Ordinal)) question.Correct = clip;
                else if (name.StartsWith("distractor1", StringComparison.Ordinal)) question.Incorrect1 = clip;
                else question.Incorrect2 = clip;
            }
        return question;
    })];

    /// <param name="questionNumber">From 1.</param>
    public void StartQuestion(int questionNumber)
    {
        if (questionNumber < 1 || questionNumber > _questions.Count)
        {
            Log.Error($"'{_json.Name}' has no question {questionNumber}.");
            return;
        }
        _currentQuestion = _questions[questionNumber - 1];
        _gameplayFSM.Set("scoreSkill", _currentQuestion.Skill);
        AssignRandomAnswer();
    }

    public void AssignRandomAnswer()
    {
        int[] slots = [0, 1, 2];
        slots.Shuffle();
        Assign(slots[0], _currentQuestion.CorrectText, _currentQuestion.Correct, isRight: true);
        Assign(slots[1], _currentQuestion.Distractor1, _currentQuestion.Incorrect1, isRight: false);
        Assign(slots[2], _currentQuestion.Distractor2, _currentQuestion.Incorrect2, isRight: false);
        Start(FixFonts());
    }

    /// <summary>Brings all answers to the size of the smallest, so that none stands out.</summary>
    public IEnumerator<Wait> FixFonts()
    {
        yield return Wait.Frame;
        if (_answerTexts.Length <= 2) yield break;
        var smallest = _answerTexts.Take(3).Min(text => text.FontSize);
        foreach (var text in _answerTexts.Take(3)) text.TextComponent.MaxSize = smallest;
    }

    /// <summary>The name of the film that leaves the word out.</summary>
    public string GetQuestionVideoName() => string.Create(CultureInfo.InvariantCulture, $"Cloze{_currentQuestion.QuestionNumber}");

    /// <summary>The name of the film that says the answer.</summary>
    public string GetQuestionCorrectVideoName() => string.Create(CultureInfo.InvariantCulture,
        $"ClozeAnswer{_currentQuestion.QuestionNumber}");

    /// <summary>Notes whether a skill is known: only the first answer for each counts.</summary>
    public void SetMasteryData(bool pass) => _masteryData.TryAdd(_currentQuestion.Skill, pass);

    /// <summary>A question's own number, from the turn in which it comes. Its films and clips are named after it.</summary>
    public int NumberOf(int turn) => _questions[turn - 1].QuestionNumber;

    public bool AreQuestionsDone() => _currentQuestion.QuestionNumber == _questions.Count;
    public int GetPassCount() => _questions.Count(question => question.Passed == true);

    /// <summary>Closes the wrong answers, and hands out the clip of the right one.</summary>
    public AudioClip? GetCorrect()
    {
        foreach (var text in _answerTexts)
            if (text.Object.GetAbove<CorrectAnswer>() is { IsOn: false }) text.Object.GetAbove<Clickable>()!.Enabled = false;
        return _currentQuestion.Correct;
    }

    public SceneObject? GetCorrectAnswer() => Array.FindLast(_answerOptions, CorrectAnswer.IsRight);

    /// <summary>Shows the score, and hands out what says it.</summary>
    public AudioClip[] SetupOuttro()
    {
        var (known, all) = (_masteryData.Count(skill => skill.Value), _questions.Count);
        _outroText[0].Text = known.ToString(CultureInfo.InvariantCulture);
        _outroText[1].Text = all.ToString(CultureInfo.InvariantCulture);
        if (all == 0) return [];
        AudioClip[] score = [.. _numberAudios.Skip(known).Take(1), .. _outofAudios.Skip(all - 1).Take(1)];
        return (float)known / all >= Praised ? [_rewardAudios.GetRandomObject(), .. score] : score;
    }

    void Assign(int slot, string text, AudioClip? clip, bool isRight)
    {
        var answer = _answerTexts[slot];
        _answerSpeakers[slot].Get<StateMachine>()!.Set("ClickAudio", clip);
        answer.TextComponent.MaxSize = LargestFont;
        answer.SetText(text, true);
        answer.Object.GetAbove<CorrectAnswer>()!.IsOn = isRight;
        answer.Object.GetAbove<Clickable>()!.Enabled = true;
    }

    public class ShowWhatYouKnowQuestionData
    {
        [Place] public int QuestionNumber;
        public string SkillName = "", TargetWord = "", Distractor1 = "", Distractor2 = "";
    }

    public class Question
    {
        public int QuestionNumber;

        /// <summary>Whether the question was answered rightly, for scenes to note.</summary>
        public bool? Passed;
        public AudioClip? Correct, Incorrect1, Incorrect2;

        public string CorrectText { get; set; } = "";
        public string Distractor1 { get; set; } = "";
        public string Distractor2 { get; set; } = "";
        public string Skill { get; set; } = "";
    }
}
