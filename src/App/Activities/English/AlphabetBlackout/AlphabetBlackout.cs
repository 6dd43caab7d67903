using System.Globalization;
using NV.Input;
using NV.Network.Cloud.Session;

namespace NV.Activities.AlphabetBlackout;

/// <summary>
/// Letters look out of the windows of a house, and the one that is heard is to be found. Each window that was chosen sleeps from then on;
/// a letter comes again until it was found often enough.
/// </summary>
public class AlphabetBlackout : Component
{
    const int Windows = 36, Columns = 6, LeastWindows = 6, MostAnswers = Windows - LeastWindows + 1;
    const string LastGameTimeKey = "LastGameTime";

    /// <summary>How far it is from one window to the next, in units.</summary>
    static readonly Vector2 _step = new(106 / 120f, 74 / 120f);

    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!;
    internal PlayTime _timer = null!;

    /// <summary>The object that holds the windows, from the lowest left one on, and the one that they are copies of.</summary>
    internal SceneObject _tilesGameObject = null!, _tileTemplate = null!;

    /// <summary>After how many right answers, or answers at all, a letter doesn't come again.</summary>
    protected int MinCorrect = 3, MaxIncorrect = 5;

    protected List<AlphabetBlackoutQuestionObject> Questions = [];
    protected AlphabetBlackoutQuestionObject CurQuestion = new(new());

    readonly Queue<AlphabetBlackoutQuestionObject> _questionQueue = new();
    List<HouseWindow> _availableTiles = [], _currentTiles = [];
    int _answers;

    /// <summary>How many answers there will be at least: each has its coin.</summary>
    public int Coins => Math.Min(Questions.Count * MinCorrect, MostAnswers);

    /// <summary>How many turns there are: the answers so far, and the next one if there is any.</summary>
    public int Turns => _answers + (HasNext ? 1 : 0);

    /// <summary>What an answer counts for.</summary>
    public virtual string SkillName => "Letters";

    /// <summary>What is asked for, and in which case.</summary>
    public string Target => CurQuestion.Target;
    public string CaseAudio => char.IsUpper(Target.FirstOrDefault()) ? "uppercase" : "lowercase";

    /// <summary>The question's number in the order of the data.</summary>
    public int QuestionNumber => CurQuestion.Number;

    /// <summary>How many right answers are needed: each letter as often as it is asked for, or the same part of all answers.</summary>
    int LeastFound => Math.Min(Questions.Count * MinCorrect, MostAnswers * MinCorrect / MaxIncorrect);

    bool HasNext => _questionQueue.Count > 0 && _availableTiles.Count >= LeastWindows;

    public virtual void Setup(int dataset)
    {
        _timer.SetBest(BestSeconds);
        _gameplayFSM.Set("hasTimeToBeat", BestSeconds > 0);
        Questions = [.. JSONHelper.GetDatasetRecord<AlphabetBlackoutData>(_json.Text, dataset).Questions
            .Select(question => new AlphabetBlackoutQuestionObject(question))];
        if (Questions.Count == 0) Log.Error($"'{_json.Name}' has no questions in dataset {dataset}.");
        Questions.Shuffle();
        foreach (var question in Questions) _questionQueue.Enqueue(question);
        for (var i = 0; i < Windows; i++)
        {
            var tile = _tileTemplate.Copy(_tilesGameObject, default);
            (tile.LocalPosition, tile.IsActive) = (new(i % Columns * _step.X, i / Columns * _step.Y, 0), true);
            _availableTiles.Add(tile.Get<HouseWindow>()!);
        }
    }

    /// <summary>Chooses the next letter and where it and the others will look out; false when the game is over.</summary>
    public bool SetupQuestion()
    {
        if (!HasNext) return false;
        CurQuestion = _questionQueue.Dequeue();
        var letters = CurQuestion.Question.TargetAndDistractors.Where(letter => letter != "").Distinct().Take(LeastWindows)
            .Index().ToList();
        letters.ShuffleInRow(letter => letter.Item);
        _availableTiles.Shuffle();
        var tiles = _availableTiles.Take(letters.Count).OrderBy(tile => tile.Object.LocalPosition.Y)
            .ThenBy(tile => tile.Object.LocalPosition.X).ToList();
        foreach (var (tile, letter) in tiles.Zip(letters)) tile.Letter = letter.Item;
        _availableTiles.RemoveAll(tiles.Contains);
        _currentTiles = [.. tiles.Zip(letters).OrderBy(pair => pair.Second.Index).Select(pair => pair.First)];
        return true;
    }

    /// <summary>Opens the windows of the present question.</summary>
    public IEnumerator<Wait> Open()
    {
        foreach (var opening in _currentTiles.Select((tile, i) => tile.Start(tile.Open(i))).ToList()) yield return opening;
        WordPicture.MakeEqual(_currentTiles.Select(tile => tile._card));
    }

    /// <summary>Marks a wrong letter, and says it.</summary>
    public IEnumerator<Wait> ShowWrong(SceneObject? selectedAnswer)
    {
        if (selectedAnswer.Live?.Get<ChoiceCard>() is not { } card) yield break;
        card.ShowWrong();
        yield return card.Start(card.Say());
    }

    /// <summary>Marks the right letter, says it, and ends the question.</summary>
    public IEnumerator<Wait> ShowRight(SceneObject? selectedAnswer)
    {
        var right = _currentTiles[0]._card;
        var isRight = selectedAnswer == right.Object;
        right.ShowRight();
        if (CurQuestion.Answers < MinCorrect && ProgressManager.Instance.Live is { } progress)
        {
            progress.EnterProgress(isRight ? ProgressState.Correct : ProgressState.Incorrect, true);
            if (isRight) progress.BringCoinFrom(right.Object);
        }
        yield return right.Start(right.Say());
        if (isRight) OnCorrectAnswer(selectedAnswer);
        else OnIncorrectAnswer(selectedAnswer);
    }

    public void OnCorrectAnswer(SceneObject? selectedAnswer)
    {
        CurQuestion.NumCorrectResponses++;
        OnQuestionAnswered(TileOf(selectedAnswer));
    }

    /// <summary>Notes a wrong answer. Without any, the right window is the one that is lost.</summary>
    public virtual void OnIncorrectAnswer(SceneObject? selectedAnswer)
    {
        var tile = TileOf(selectedAnswer);
        CurQuestion.IncorrectResponses.Add(tile);
        OnQuestionAnswered(tile);
    }

    /// <summary>
    /// Keeps the time of this game as the one to beat, if it is shorter than that and letters were found often enough.
    /// </summary>
    public void SendNewTime()
    {
        var seconds = _timer.Seconds;
        if (BestSeconds > 0 && seconds >= BestSeconds || Questions.Sum(question => question.NumCorrectResponses) < LeastFound) return;
        SessionData.Instance.ActivitySaveData[LastGameTimeKey] = string.Create(CultureInfo.InvariantCulture,
            $"0,{seconds / 60},{seconds % 60}");
    }

    /// <summary>Lets the whole house go to sleep.</summary>
    public virtual void SetupOutro()
    {
        foreach (var tile in _availableTiles) tile.Sleep();
        _availableTiles = [];
    }

    /// <summary>Shows the next letter that was missed, where others were taken for it; false when there is none.</summary>
    public bool ReviewNextSkill()
    {
        if (Questions.Find(question => question.IncorrectResponses.Count > 0) is not { } missed) return false;
        Questions.Remove(missed);
        CurQuestion = missed;
        _currentTiles = missed.IncorrectResponses;
        foreach (var tile in _currentTiles) tile.Letter = missed.Target;
        return true;
    }

    /// <summary>Lets the windows sleep again that were looked at once more.</summary>
    public void EndReview()
    {
        foreach (var tile in _currentTiles) tile.Sleep();
    }

    /// <summary>The time to beat, in seconds; 0 if there is none. Minutes and seconds are the last two of three numbers.</summary>
    static int BestSeconds => SessionData.Instance.ActivitySpecificData.GetValueOrDefault(LastGameTimeKey)?.Split(',')
        is [_, var minutes, var seconds] ? 60 * Number(minutes) + Number(seconds) : 0;

    static int Number(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? Math.Min(number, 9999) : 0;

    HouseWindow TileOf(SceneObject? answer) => _currentTiles.Find(tile => tile._card.Object == answer) ?? _currentTiles[0];

    void OnQuestionAnswered(HouseWindow answered)
    {
        _answers++;
        if (CurQuestion.Answers < MaxIncorrect && CurQuestion.NumCorrectResponses < MinCorrect) _questionQueue.Enqueue(CurQuestion);
        answered.Sleep();
        foreach (var tile in _currentTiles.Where(tile => tile != answered))
        {
            tile.Shut();
            _availableTiles.Add(tile);
        }
        _currentTiles = [];
        _gameplayFSM.Set("Turns", Turns);
    }
}

/// <summary>A letter of the game, and how it went so far.</summary>
public class AlphabetBlackoutQuestionObject(AlphabetBlackoutQuestion question)
{
    public AlphabetBlackoutQuestion Question = question;
    public int NumCorrectResponses;
    public List<HouseWindow> IncorrectResponses = [];

    public int Number => Question.Number;
    public string Target => Question.TargetAndDistractors.FirstOrDefault("");
    public int Answers => NumCorrectResponses + IncorrectResponses.Count;
}

public class AlphabetBlackoutData
{
    public AlphabetBlackoutQuestion[] Questions = [];
}

public class AlphabetBlackoutQuestion : IChecksItself
{
    /// <summary>The right letter, then up to five others.</summary>
    [Needed] public string[] TargetAndDistractors = [];

    /// <summary>The question's place in the data.</summary>
    [NonSerialized, Place] public int Number;

    string? IChecksItself.Fault => TargetAndDistractors.Count(letter => letter != "") < 2 || TargetAndDistractors[0] == ""
        ? "'TargetAndDistractors' lacks the right letter, or any other." : null;
}
