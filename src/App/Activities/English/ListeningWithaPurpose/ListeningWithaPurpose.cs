using System.Globalization;
using NV.Input;

/// <summary>Questions about texts that are only heard, with four answers by letter. One of them is also looked at word by word.</summary>
public class ListeningWithaPurpose : Component
{
    /// <summary>The dataset in which the answers are said.</summary>
    const int SaidDataset = 1;

    /// <summary>The place in the data of the question that is also looked at word by word.</summary>
    const int SelectedQuestion = 3;

    static readonly Vector2 _answerSize = new(6, 1);

    internal TextAsset _json = null!;
    internal StateMachine _gamePlay = null!;

    /// <summary>Named by question and answer: "answer3_1" is the right one of the third question.</summary>
    internal List<AudioClip?> _answerAudio = [];
    internal SmartText _question = null!, _passageTitle = null!;
    internal SceneObject[] _answers = [];

    List<ListeningWithAPurposeQuestionData> _questions = [];
    bool _playQuestionAnswerAudio;

    /// <summary>The index of the question that has one more task; -1 if there is none.</summary>
    int _selected = -1;

    public int QuestionCount => _questions.Count;

    /// <param name="question">From 0 on.</param>
    public string SkillOf(int question) => _questions[question].SkillName;

    /// <summary>The place of a turn's question in the data.</summary>
    public int NumberOf(int turn) => _questions[turn - 1].Place;

    /// <summary>How many answers there are: one question may have one more task.</summary>
    public int AnswerCount => _selected >= 0 ? _questions.Count + 1 : _questions.Count;

    /// <summary>The number of the first task of a question: only one question has to be looked at word by word.</summary>
    /// <param name="question">From 0 on.</param>
    public int FirstTask(int question) => question == _selected ? 0 : 1;

    public void Setup(int dataset)
    {
        _questions = JSONHelper.GetDatasetQuestionData<ListeningWithAPurposeQuestionData>(_json.Text, dataset, "ListeningWithAPurpose");
        _playQuestionAnswerAudio = dataset == SaidDataset;
        _gamePlay.Set("questionStartEvent", _playQuestionAnswerAudio ? "readQuestionAnswerAudio" : "StartQuestion");
        _gamePlay.Set("playQuestionAnswerAudio", _playQuestionAnswerAudio);
        _selected = _questions.FindIndex(question => question.Place == SelectedQuestion
            && (question.QuestionWord != "" || question.ImportantWords.Count > 0));
        var selected = _questions.ElementAtOrDefault(_selected) ?? new();
        _gamePlay.Set("SelectQuestionText", selected.Question);
        _gamePlay.Set("SelectCorrectWord", selected.QuestionWord);
        _gamePlay.Set<string[]>("ImportantWords", [.. selected.ImportantWords]);
    }

    /// <param name="questionNum">From 0 on.</param>
    public void SetupQuestion(int questionNum)
    {
        if (questionNum < 0 || questionNum >= _questions.Count)
        {
            Log.Error($"'{_json.Name}' has no question {questionNum + 1}.");
            return;
        }
        var asked = _questions[questionNum];
        _question.SetText(asked.Question, true);
        _passageTitle.SetText(asked.PassageTitle, true);
        string[] choices = [asked.Answer, asked.Distractor1, asked.Distractor2, asked.Distractor3];
        var order = Enumerable.Range(0, choices.Length).Where(choice => choices[choice] != "").ToList();
        order.Shuffle();
        foreach (var answer in _answers.Skip(order.Count)) answer.GetBelow<SmartText>(withInactive: true)!.SetText("", true);
        foreach (var (slot, (answer, choice)) in _answers.Zip(order).Index())
        {
            answer.Rectangle?.Size = _answerSize;
            answer.GetBelow<SmartText>(withInactive: true)!.SetText($"{(char)('A' + slot)}. {choices[choice]}", true);
            if (_playQuestionAnswerAudio && answer.Get<InteractiveAudio>() is { } audio)
                audio.AudioClips = [.. _answerAudio.Where(clip => clip?.Name == NameOf(questionNum, choice)).Take(1)];
            answer.Get<NVButton>()?.DisabledState();
            CorrectAnswer.Mark(answer, choice == 0);
            answer.Get<Clickable>()?.Enabled = false;
        }
    }

    static string NameOf(int question, int choice) => string.Create(CultureInfo.InvariantCulture, $"answer{question + 1}_{choice + 1}");

    public class ListeningWithAPurposeQuestionData
    {
        public int QuestionNumber;

        /// <summary>The question's place in the data.</summary>
        [NonSerialized, Place] public int Place;

        public string PassageTitle = "", SkillName = "";
        [Needed] public string Question = "", Answer = "";
        public string Distractor1 = "", Distractor2 = "", Distractor3 = "";

        /// <summary>Tells what kind of answer is wanted: "Who".</summary>
        public string QuestionWord = "";

        /// <summary>The words to listen for.</summary>
        public List<string> ImportantWords = [];
    }
}
