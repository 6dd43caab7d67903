using NV.Input;

namespace NV.Activities.IntroToInferentialQuestions;

/// <summary>Books of three pages, each with a question that none of them answers by itself, and three answers by letter.</summary>
public class IntroToInferentialQuestions : Component
{
    const float SmallSize = 2.025f;
    const int BlackBook = 0, SmallBook = 2;

    internal TextAsset _json = null!;
    internal StateMachine _gamePlayFSM = null!;

    /// <summary>Shows the right answer once more.</summary>
    internal SceneObject _correctAnswerButton = null!;

    int _index, _bookNum, _dataset;
    List<string> _bookText = [];
    ITIQQuestionData[] _questionData = [];
    ITIQQuestionData _question = new();

    public int QuestionCount => _questionData.Length;

    /// <summary>The place of a turn's question in the data.</summary>
    public int NumberOf(int turn) => _questionData[turn - 1].Place;

    /// <summary>The question, with the word standing out that matters in it.</summary>
    public string MarkedQuestion => _question.QuestionText is var text && text.PlaceOf(_question.QuestionTargetWord) is { } word
        ? $"{text[..word.Start]}<b><color=#2F6FED>{text[word]}</color></b>{text[word.End..]}" : text;

    public void ParseJson(int dataset)
    {
        _questionData = [.. JSONHelper.GetDatasetQuestionData<ITIQQuestionData>(_json.Text, dataset, _json.Name)];
        _index = 0;
    }

    /// <summary>Goes on to the next question, and writes its book.</summary>
    public void SetupBook(SceneObject bookRoot)
    {
        if (_index >= _questionData.Length)
        {
            Log.Error($"'{_json.Name}' has no question {_index + 1}.");
            return;
        }
        (_bookNum, _dataset) = (_gamePlayFSM.Get<int>("bookNum"), _gamePlayFSM.Get<int>("dataset"));
        _question = _questionData[_index++];
        _bookText = [_question.Page1text, _question.Page2text, _question.Page3text];
        _gamePlayFSM.Set("questionTargetWord", _question.QuestionTargetWord);
        _gamePlayFSM.Set("readPage1Aloud", _question.bReadpage1tostudent);
        _gamePlayFSM.Set("readPage2Aloud", _question.bReadpage2tostudent);
        _gamePlayFSM.Set("readPage3Aloud", _question.bReadpage3tostudent);
        _gamePlayFSM.Set<string[]>("bookPageTexts", [.. _bookText]);
        foreach (var (page, text) in bookRoot.Children.Zip(_bookText))
        {
            if (page.GetBelow<SmartText>(withInactive: true) is not { } label) continue;
            label.SetText(text, true);
            if (_dataset == 1 && _bookNum == BlackBook) label.FontColor = Color.Black;
        }
    }

    /// <summary>Writes the question of that book and its answers on their things, and marks them.</summary>
    public void SetUpQuestion(SceneObject question, SceneObject optionA, SceneObject optionB, SceneObject optionC)
    {
        question.Get<SmartText>()?.SetText(_question.QuestionText, true);
        SetUpOption(optionA, "A", _question.AnswerAtext);
        SetUpOption(optionB, "B", _question.AnswerBtext);
        SetUpOption(optionC, "C", _question.AnswerCtext);
    }

    void SetUpOption(SceneObject option, string letter, string text)
    {
        if (option.GetBelow<SmartText>(withInactive: true) is not { } label) return;
        var isRight = _question.CorrectAnswerLetter.Contains(letter, StringComparison.OrdinalIgnoreCase);
        var again = _correctAnswerButton.GetBelow<SmartText>(withInactive: true);
        CorrectAnswer.Mark(option, isRight);
        if (isRight)
        {
            _gamePlayFSM.Set<SceneObject?>("correctAnswer", option);
            again?.SetText(text, true);
        }
        if (_bookNum == SmallBook)
        {
            label.FontSize = SmallSize;
            again?.FontSize = SmallSize;
        }
        label.SetText(text, true);
    }
}

public class ITIQQuestionData : IAfterDeserialize
{
    /// <summary>The question's place in the data.</summary>
    [NonSerialized, Place] public int Place;

    [Needed] public string QuestionText = "";

    /// <summary>The word that matters in the question.</summary>
    public string QuestionTargetWord = "";

    /// <summary>A text that holds the letter of the right answer.</summary>
    [Needed] public string CorrectAnswerLetter = "";

    public string AnswerAtext = "", AnswerBtext = "", AnswerCtext = "", Page1text = "", Page2text = "", Page3text = "";

    /// <summary>Whether each page is read aloud: then it is "true".</summary>
    public string Readpage1tostudent = "", Readpage2tostudent = "", Readpage3tostudent = "";

    public bool bReadpage1tostudent { get; private set; }
    public bool bReadpage2tostudent { get; private set; }
    public bool bReadpage3tostudent { get; private set; }

    public void AfterDeserialize()
    {
        bReadpage1tostudent = IsTrue(Readpage1tostudent);
        bReadpage2tostudent = IsTrue(Readpage2tostudent);
        bReadpage3tostudent = IsTrue(Readpage3tostudent);

        static bool IsTrue(string? text) => bool.TryParse(text, out var isTrue) && isTrue;
    }
}
