using NV.Input;

namespace NV.Activities.IntroToLiteralQuestions;

/// <summary>A book of three pages and a question that one of its sentences answers, with three answers by letter.</summary>
public class IntroToLiteralQuestions : Component
{
    const int OtherLayout = 2;

    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!;

    /// <summary>A scene of the second kind has its pages aligned at the top, the third one in white.</summary>
    internal int _dataset;

    string _questionText = "", _answerAText = "", _answerBText = "", _answerCText = "", _correctAnswerText = "",
        _targetWordToHighlight = "", _targetSentance1 = "", _targetSentance2 = "", _targetSentance3 = "";
    List<string> _bookText = [];
    List<IntroToLiteralQuestionsQuestionData> _data = [];

    /// <summary>The question that is set up next, from 0 on.</summary>
    int _next;

    public int QuestionCount => _data.Count;

    /// <summary>The place of a turn's question in the data.</summary>
    public int NumberOf(int turn) => _data[turn - 1].Place;

    /// <summary>What says the rest, where it takes more than one sentence to know the answer.</summary>
    public string[] FurtherSentences => [.. new[] { _targetSentance2, _targetSentance3 }.Where(sentence => sentence != "")];
    public string Skill => _data[_next].SkillName;

    public void Setup(int dataset)
    {
        _data = JSONHelper.GetDatasetQuestionData<IntroToLiteralQuestionsQuestionData>(_json.Text, dataset, _json.Name);
        _next = 0;
    }

    /// <summary>Chooses the question that is set up next, where it isn't the first one.</summary>
    /// <param name="question">From 0 on.</param>
    public void Choose(int question) => _next = question;

    /// <summary>Writes the question and its answers on their things, and marks them. The book comes after it.</summary>
    public void SetupQuestion(SceneObject question, SceneObject optionA, SceneObject optionB, SceneObject optionC)
    {
        if (_next >= _data.Count)
        {
            Log.Error($"'{_json.Name}' has no question {_next + 1}.");
            return;
        }
        var asked = _data[_next];
        (_questionText, _correctAnswerText, _targetWordToHighlight) = (asked.QuestionText, asked.CorrectAnswerLetter, asked.HintLineTarget);
        (_answerAText, _answerBText, _answerCText) = (asked.AnswerAText, asked.AnswerBText, asked.AnswerCText);
        (_targetSentance1, _targetSentance2, _targetSentance3) =
            (asked.TargetPageSentence1, asked.TargetPageSentence2, asked.TargetPageSentence3);
        _bookText = [asked.BookPage1, asked.BookPage2, asked.BookPage3];
        question.Get<SmartText>()?.SetText(_questionText, true);

        // those of the question before would take the place of the new ones
        foreach (var variable in (string[])["CorrectAnswer", "Distractor1", "Distractor2"]) _gameplayFSM.Set<SceneObject?>(variable, null);
        SetupOption(optionA, "A", _answerAText);
        SetupOption(optionB, "B", _answerBText);
        SetupOption(optionC, "C", _answerCText);
        _gameplayFSM.Set("TargetWordToHighlight", _targetWordToHighlight);
        _gameplayFSM.Set("OptionA", _answerAText);
        _gameplayFSM.Set("OptionB", _answerBText);
        _gameplayFSM.Set("OptionC", _answerCText);
        _gameplayFSM.Set("BookPage3", asked.BookPage3);
    }

    /// <summary>Writes on the pages, and finds the one that answers the question.</summary>
    public void SetupBook(SceneObject bookRoot)
    {
        _gameplayFSM.Set<SceneObject?>("PageToScale", null);
        _gameplayFSM.Set<SceneObject?>("SentanceToHighlight", null);
        foreach (var (i, page) in bookRoot.Children.Index())
        {
            if (page.Children.FirstOrDefault()?.Get<SmartText>() is not { } label || i >= _bookText.Count) continue;
            label.SetText(_bookText[i], true);
            if (_bookText[i].PlaceOf(_targetSentance1) != null)
            {
                _gameplayFSM.Set<SceneObject?>("PageToScale", page);
                _gameplayFSM.Set<SceneObject?>("SentanceToHighlight", label.Object);
            }
            if (_dataset != OtherLayout) continue;
            label.Alignment = TextAlignment.TopLeft;
            if (i == 2) label.FontColor = Color.White;
        }
        _gameplayFSM.Set("TargetSentance1", _targetSentance1);
        _gameplayFSM.Set("TargetSentance2", _targetSentance2);
        _gameplayFSM.Set("TargetSentance3", _targetSentance3);
    }

    void SetupOption(SceneObject option, string letter, string text)
    {
        if (option.Children.FirstOrDefault()?.GetBelow<SmartText>(withInactive: true) is not { } label) return;
        var isRight = _correctAnswerText.Contains(letter, StringComparison.OrdinalIgnoreCase);
        CorrectAnswer.Mark(option, isRight);
        var variable = isRight ? "CorrectAnswer" : _gameplayFSM.Get<SceneObject?>("Distractor1") == null ? "Distractor1" : "Distractor2";
        if (variable != "Distractor2" || _gameplayFSM.Get<SceneObject?>(variable) == null) _gameplayFSM.Set<SceneObject?>(variable, option);
        label.SetText(text, true);
    }

    public class IntroToLiteralQuestionsQuestionData
    {
        public int QuestionNumber;

        /// <summary>The question's place in the data.</summary>
        [NonSerialized, Place] public int Place;

        /// <summary>A text that holds the letter of the right answer.</summary>
        [Needed] public string CorrectAnswerLetter = "", QuestionText = "";

        public string SkillName = "", AnswerAText = "", AnswerBText = "", AnswerCText = "";
        public string[] BookText = [];
        public string BookPage1 = "", BookPage2 = "", BookPage3 = "";

        /// <summary>The sentences on the pages, of which the first one tells which page answers the question.</summary>
        public string TargetPageSentence1 = "", TargetPageSentence2 = "", TargetPageSentence3 = "";

        /// <summary>The words that help to find the answer.</summary>
        public string HintLineTarget = "";

        public string HintLine = "", QuestionPrompt = "", CorrectFeedback = "", IncorrectFeedback = "", TargetSentenceToHighlight = "";
    }
}
