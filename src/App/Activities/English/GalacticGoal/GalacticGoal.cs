using NV.Input;

namespace NV.Activities.GalacticGoal;

/// <summary>
/// A ball game against the computer: whoever throws the ball into the goal with the right word completes a sentence, and then spells a
/// word.
/// </summary>
public class GalacticGoal : Component
{
    /// <summary>The height from which on a throw goes to the goal above the middle one, or below it.</summary>
    const float High = 1;

    internal TextAsset _json = null!;
    internal StateMachine _activityFSM = null!, _sentenceFSM = null!, _spellingFSM = null!, _gameFSM = null!, _ballFSM = null!,
        _bluePlayerAIFSM = null!;

    /// <summary>The sentence that lacks a word, with '_' for it.</summary>
    internal SmartText _sentence = null!;

    /// <summary>The three words to choose from; each is the goal, too, or has it as its first child.</summary>
    internal SmartText[] _wordSlots = [];

    /// <summary>The goals of the words, from top to bottom, and those of the two players, for games without words.</summary>
    internal StateMachine? _wordGoalTopFSM, _wordGoalMiddleFSM, _wordGoalBottomFSM;
    internal StateMachine? _redGoalTopFSM, _redGoalMiddleFSM, _redGoalBottomFSM, _blueGoalTopFSM, _blueGoalMiddleFSM, _blueGoalBottomFSM;
    internal SceneObject _redPlayer = null!, _bluePlayer = null!, _ball = null!;

    GalacticGoalDatasetData[] _datasetData = [];
    int _currentIndex;
    Tween? _ballTween;
    bool _playerBall;

    /// <summary>Whether the red player has played the ball last.</summary>
    public bool PlayerBall => _playerBall;

    /// <summary>How many answers there are: each sentence is followed by a word to be spelled.</summary>
    public int AnswersInAll => _datasetData.Length * 2;

    /// <summary>The sentence as it is read aloud, with "…" for the missing word.</summary>
    public string SaidSentence => Current.ClozeSentence.Replace("_", "…", StringComparison.Ordinal);

    GalacticGoalDatasetData Current => _datasetData[Math.Min(_currentIndex, _datasetData.Length - 1)];

    public void Setup(int dataset)
    {
        _datasetData = [.. JSONHelper.GetDatasetQuestionData<GalacticGoalDatasetData>(_json.Text, dataset, _json.Name)];
        _currentIndex = 0;
        _activityFSM.Set("progressUnits", AnswersInAll);
        _activityFSM.Set("TotalQuestions", _datasetData.Length);
        foreach (var question in _datasetData) question.ClozeSentence = Gaps.Open(question.ClozeSentence, question.Correct, gap: "_");
        foreach (var question in _datasetData)
            foreach (var (field, text) in ((string, string)[])[(nameof(question.TargetWord), question.TargetWord),
                (nameof(question.ClozeSentence), question.ClozeSentence), (nameof(question.Correct), question.Correct)])
                if (text == "")
                    Log.Warning($"'{_json.Name}', dataset {dataset}, question {question.Place}: '{field}' is missing.");
        if (_datasetData.Length == 0) Log.Error($"'{_json.Name}' has no questions in dataset {dataset}.");
    }

    /// <summary>Writes a sentence and its three words.</summary>
    public void LoadNextSentence()
    {
        foreach (var slot in _wordSlots) CorrectAnswer.Mark(AnswerOf(slot), false);
        _sentence.SetText("", true);
        if (_currentIndex >= _datasetData.Length)
        {
            _activityFSM.Send("NoMoreData");
            return;
        }
        _sentence.SetText(Current.ClozeSentence.Replace("_", "_____", StringComparison.Ordinal), true);
        _sentenceFSM.Set("WordVideo", Current.ReminderVideo);
        SmartText[] slots = [.. _wordSlots];
        slots.Shuffle();
        foreach (var (slot, word) in slots.Zip([Current.Correct, Current.Distractor1, Current.Distractor2])) slot.SetText(word, true);
        CorrectAnswer.Mark(AnswerOf(slots[0]), true);
        _sentenceFSM.Set("CorrectWordGoal", AnswerOf(slots[0]));
        if (_currentIndex == _datasetData.Length - 1) _spellingFSM.Set("IsLastWord", true);
        _activityFSM.Send("MoreData");
    }

    /// <summary>The present sentence with its word.</summary>
    public string FullSentence => Current.FullSentence != "" ? Current.FullSentence
        : Current.ClozeSentence.Replace("_", Current.Correct, StringComparison.Ordinal);

    /// <summary>The place of a turn's question in the data.</summary>
    public int NumberOf(int turn) => _datasetData[turn - 1].Place;

    public void DisplayFullSentence() => _sentence.SetText(Current.FullSentence, true);

    /// <summary>Hands over the word to be spelled, and goes on to the next sentence.</summary>
    public void LoadNextSpellingGameBlank()
    {
        _spellingFSM.Set("TargetWord", Current.TargetWord);
        _spellingFSM.Set("SpellingHint", Current.SpellingGameBlanks);
        _currentIndex++;
    }

    public void RedThrowBall()
    {
        TagBallAsRed();
        ThrowBall(true, _ball.Position.Y);
        SendKeeper();
    }

    public void BlueThrowBall()
    {
        TagBallAsBlue();
        ThrowBall(false, _ball.Position.Y);
    }

    /// <summary>The red player stops the ball of the other one; from there it flies anywhere.</summary>
    public void RedBlockBall()
    {
        _ballTween?.Stop();
        TagBallAsRed();
        _ballFSM.Send("DeflectBall");
        ThrowBall(true, Chance.Int(-1, 2));
        SendKeeper();
    }

    public void BlueBlockBall()
    {
        _ballTween?.Stop();
        TagBallAsBlue();
        _ballFSM.Send("DeflectBall");
        ThrowBall(false, Chance.Int(-1, 2));
    }

    /// <summary>The letters that are missing in the word to be spelled, and two that aren't.</summary>
    public string[] Letters =>
        MissingLetters.Of(_spellingFSM.Get<string>("TargetWord") ?? "", _spellingFSM.Get<string>("SpellingHint") ?? "");

    /// <summary>Whether the ball is on its way.</summary>
    internal bool IsFlying => _ballTween is { IsDone: false };

    /// <summary>
    /// The red player floats to the height of an answer, and throws. Only the right word's goal takes the ball: the other player throws it
    /// back.
    /// </summary>
    internal IEnumerator<Wait> ThrowAt(SceneObject answer)
    {
        const float below = 0.4f, time = 0.4f;
        while (IsFlying) yield return Wait.Frame;
        yield return Tween.Move(_redPlayer, Axis.Y, Math.Min(answer.Position.Y + below, Catcher.Highest), time);
        TagBallAsRed();
        SetWordGoals(true);
        ThrowBall(true, answer.Position.Y); // which may be above the player
        SendKeeper();
        SetWordGoals(CorrectAnswer.IsRight(answer));
        while (IsFlying) yield return Wait.Frame;
    }

    /// <summary>Lets the red player have what the other one has thrown.</summary>
    public void Catch()
    {
        TagBallAsRed();
        _ball.IsActive = true;
    }

    /// <summary>Lets the blue player have the ball.</summary>
    internal void GiveToBlue()
    {
        SetWordGoals(false);
        TagBallAsBlue();
        _ball.IsActive = true;
    }

    void TagBallAsRed()
    {
        _ball.Position = _redPlayer.Position + new Vector3(1.36f, -0.4f, 0);
        _playerBall = true;
    }

    void TagBallAsBlue()
    {
        _ball.Position = _bluePlayer.Position + new Vector3(0, -0.4f, 0);
        _playerBall = false;
    }

    void SetWordGoals(bool areThere)
    {
        foreach (var goal in (StateMachine?[])[_wordGoalTopFSM, _wordGoalMiddleFSM, _wordGoalBottomFSM])
            goal.Live?.Object.IsActive = areThere;
    }

    void SendKeeper()
    {
        _bluePlayerAIFSM.Set("TargetGoal", _gameFSM.Get<SceneObject?>("TargetGoal"));
        _bluePlayerAIFSM.Send("TrackBall");
    }

    void ThrowBall(bool isPlayer, float yPointToCompare)
    {
        var speed = _ballFSM.Get<float>("ballSpeed");
        _ball.IsActive = true;
        if (_activityFSM.Get<bool>("gameOver"))
        {
            _ballTween = Fly(new(0, 8), 1.5f * speed).Then(() => _ball.IsActive = false);
            return;
        }
        var goal = yPointToCompare >= High ? GoalOf(_wordGoalTopFSM, isPlayer ? _redGoalTopFSM : _blueGoalTopFSM)
            : yPointToCompare <= -High ? GoalOf(_wordGoalBottomFSM, isPlayer ? _redGoalBottomFSM : _blueGoalBottomFSM)
            : GoalOf(_wordGoalMiddleFSM, isPlayer ? _redGoalMiddleFSM : _blueGoalMiddleFSM);
        MoveBallTowardGoal(goal, speed);
    }

    void MoveBallTowardGoal(StateMachine goalFsm, float ballSpeed)
    {
        _gameFSM.Set("TargetGoal", goalFsm.Object);
        var place = goalFsm.Object.Position;
        _ballTween = Fly(new(place.X, place.Y), ballSpeed).Then(() =>
        {
            goalFsm.Send("ForceCollide");
            _ballFSM.Send("ResetBall");
            _ball.IsActive = false;
        });
    }

    Tween Fly(Vector2 to, float speed) => Tween.Move(_ball, new(to, _ball.Position.Z)).AtSpeed(speed).Ease(Ease.Linear);

    static StateMachine GoalOf(StateMachine? word, StateMachine? player) =>
        word.Live is { Object.IsActiveInScene: true } goal ? goal : player!;

    static SceneObject AnswerOf(SmartText slot) => slot.Object.GetAbove<Clickable>()?.Object ?? slot.Object;
}

public class GalacticGoalDatasetData
{
    public int QuestionNumber;

    /// <summary>The question's place in the data.</summary>
    [NonSerialized, Place] public int Place;

    /// <summary>The word to be spelled, and the same with '_' for letters that are easily misspelled.</summary>
    public string TargetWord = "", SpellingGameBlanks = "";

    /// <summary>What completes the sentence, and what doesn't.</summary>
    public string Correct = "", Distractor1 = "", Distractor2 = "";
    public string FullSentence = "", ClozeSentence = "", ReminderVideo = "";
}
