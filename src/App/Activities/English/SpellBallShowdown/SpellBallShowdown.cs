namespace NV.Activities.SpellBallShowdown;

/// <summary>Words are spelled with balls. After a mistake, one letter after the other is pointed out.</summary>
public class SpellBallShowdown : BallSpelling
{
    internal StateMachine _gameplayFSM = null!;
    SpellBallShowdownQuestionData[] _datasetData = [];
    bool _isHelping;

    /// <summary>What the present word counts for.</summary>
    public string Skill => _datasetData[Question].InternalSkillName;

    private protected override StateMachine Machine => _gameplayFSM;

    public void ParseJSON(int dataset)
    {
        _datasetData = [.. JSONHelper.GetDatasetQuestionData<SpellBallShowdownQuestionData>(_json.Text, dataset, "spellballshowdown")];
        _gameplayFSM.Set("QuestionCount", _datasetData.Length);
    }

    public override void LoadNextQuestion()
    {
        _isHelping = false;
        base.LoadNextQuestion();
    }

    /// <summary>Tells the machine of any question, from 0 on, without beginning it.</summary>
    public void LoadNextQuestion(int questionNumber)
    {
        var question = _datasetData[questionNumber];
        _gameplayFSM.Find<string>("Letters")?.Value = question.Letters;
        _gameplayFSM.Find<string[]>("Letters")?.Value = MoveCorrectLettersToFront(question.TargetWord, question.Letters);
        _gameplayFSM.Set("Word", question.TargetWord);
        _gameplayFSM.Set("FinalWordLetters", string.Join(" ,", question.TargetWord.Letters()));
    }

    /// <summary>Takes wrong balls out, and frees the next letter and its dash only.</summary>
    public SceneObject? ForceNextCorrectLetter()
    {
        _isHelping = true;
        PutBackIncorrectBalls();
        return ForceNext(index => _multipleChoice.GetItemForLocation(index).Live?.Object);
    }

    /// <summary>Goes on helping to the end of the word, once help has begun.</summary>
    public void GoOnHelping()
    {
        if (_isHelping) ForceNextCorrectLetter();
    }

    private protected override (string, string) QuestionAt(int index) => (_datasetData[index].TargetWord, _datasetData[index].Letters);

    public class SpellBallShowdownQuestionData
    {
        /// <summary>The letters on all balls, those of the word included.</summary>
        public string Letters = "";
        public string TargetWord = "", InternalSkillName = "";
    }
}
