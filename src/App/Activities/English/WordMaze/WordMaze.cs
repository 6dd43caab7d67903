using NV.Activities;
using NV.Input;

/// <summary>Three words to choose from: first alone, then for a sentence that lacks one of them.</summary>
public class WordMaze : Component
{
    const string Blank = "______";
    const int InSentence = 2;

    internal TextAsset _json = null!;

    /// <summary>The words to choose from. Their objects have a <see cref="Clickable"/> and a <see cref="CorrectAnswer"/>.</summary>
    internal List<SmartText> _words = [];
    internal SmartText _sentence = null!;

    /// <summary>The ground behind the sentence, low or tall.</summary>
    internal Sprite _sentenceSpriteBG = null!;
    internal Picture _normalBG = null!, _tallBG = null!;

    StateMachine _fsm = null!;
    List<WordMazeQuestion> _questions = [];
    WordMazeQuestion _question = new();

    /// <summary>How many answers there are: each word is chosen alone, and then for its sentence.</summary>
    public int AnswersInAll => _questions.Count * InSentence;

    public string TargetWord => _question.TargetWord;

    /// <summary>A question's place in the data, from 1 on.</summary>
    public int NumberOf(int turn) => _questions[turn - 1].Place;

    /// <summary>The sentence as it is read aloud, with "…" for the word.</summary>
    public string SaidSentence => Gaps.Open(WithBlank);

    public void Setup(int dataset)
    {
        _questions = JSONHelper.GetDatasetRecord<WordMazeData>(_json.Text, dataset).QuestionDatas;
        _fsm = Get<StateMachine>()!;
        _fsm.Set("TotalQuestions", _questions.Count);
        if (_questions.Count > 0) SetupQuestion(0, 1);
        else Log.Error($"'{_json.Name}' has no questions in dataset {dataset}.");
    }

    /// <param name="questionNumber">From 0 on.</param>
    /// <param name="phase">1 for the words alone, 2 for the sentence.</param>
    public void SetupQuestion(int questionNumber, int phase)
    {
        var question = _question = _questions[questionNumber];
        _words.Shuffle();
        SetupChoice(_words[0], question.TargetWord, question.SkillName, true, 0);
        SetupChoice(_words[1], question.DistractorOne, question.SkillName, false, 1);
        SetupChoice(_words[2], question.DistractorTwo, question.SkillName, false, 2);
        if (phase != InSentence) return;
        if (question.TargetSentenceText == "")
            Log.Warning($"'{_json.Name}', question {question.Place}: '{nameof(question.TargetSentenceText)}' is missing.");
        _fsm.Set("TargetSentence", question.TargetSentenceText);
        _sentence.Text = WithBlank;
        AdjustBackground();
    }

    public void SetupChoice(SmartText smartText, string text, string scoringId, bool isCorrect, int responseIndex)
    {
        var choice = smartText.Object.GetAbove<Clickable>()!.Object;
        smartText.Text = text;
        choice.Get<Clickable>()!.Enabled = true;
        CorrectAnswer.Mark(choice, isCorrect, scoringId);
        choice.Name = $"{responseIndex}";
    }

    public void AdjustBackground() => Start(WaitFrame());

    /// <summary>Waits until the sentence is laid out, and fits its ground to it.</summary>
    public IEnumerator<Wait> WaitFrame()
    {
        const float OneLine = 0.5f;
        yield return Wait.Frame;
        _sentenceSpriteBG.Picture = _sentence.TextComponent.PreferredSize.Y > OneLine ? _tallBG : _normalBG;
    }

    string WithBlank => Gaps.Without(_question.TargetSentenceText, TargetWord, Blank);

    public class WordMazeData
    {
        public List<WordMazeQuestion> QuestionDatas = [];
    }

    public class WordMazeQuestion
    {
        [Place, NonSerialized] public int Place;
        public int QuestionNumber;
        [Needed] public string TargetWord = "";
        public string SkillName = "", DistractorOne = "", DistractorTwo = "", TargetSentenceText = "";
    }
}
