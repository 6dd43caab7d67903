using NV.Input;

namespace NV.Activities.Fireball;

/// <summary>
/// Words with the same part, each to be found among three cards, against the clock: two demonstrations, the questions, and those again that
/// were missed.
/// </summary>
public abstract class WordPartGame : Component
{
    internal const int FirstDemo = 0, SecondDemo = 1, Game = 2, Review = 3;

    const int Cards = 3, Minute = 60;

    static readonly Color _grey = new(0.5f, 0.5f, 0.5f);

    internal TextAsset _json = null!;

    /// <summary>The machine that leads through the game, and the one that counts its seconds.</summary>
    internal StateMachine _gameplayFsm = null!, _timeFsm = null!;

    /// <summary>The object whose first three children are the cards.</summary>
    internal SceneObject _cardsParent = null!;

    /// <summary>What the student reaches, in the game and on its last screen, and the four digits of the time.</summary>
    internal SceneObject _basesParent = null!, _scoreBoardBaseParent = null!, _timerParent = null!;

    /// <summary>The recordings of the words, found by name.</summary>
    internal List<AudioClip> _answerAudioClips = [];

    /// <summary>The card that was wrongly picked, by question; in the order in which they were missed first.</summary>
    readonly OrderedDictionary<int, int> _reviewQuestions = [];

    FireBallDatasetData _datasetData = new();
    bool _shouldScore;

    /// <summary>The word to be found now.</summary>
    public string Target { get; private set; } = "";

    /// <summary>How many words are asked for, without demonstrations.</summary>
    public int Questions => _datasetData.Questions.Length;

    public void Setup(int dataset)
    {
        _datasetData = JSONHelper.Read<FireBallDataset>(_json.Text).Datasets.Find(data => data.Dataset == dataset)
            ?? throw new KeyNotFoundException($"'{_json.Name}' has no dataset {dataset}.");
        _reviewQuestions.Clear();
        PrepareCards();
        _shouldScore = dataset is >= 32 and <= 54 && dataset % 2 == 0;
        _gameplayFsm.Set("shouldScore", _shouldScore);
        _gameplayFsm.Set("wordPartObjectString", "-" + _datasetData.WordPart);
        _gameplayFsm.Set("wordPartString", _datasetData.WordPart);
    }

    /// <param name="q">From 0 on.</param>
    public bool ShouldContinueQuestionSegment(int segment, int q) => q < segment switch
    {
        FirstDemo => _datasetData.FirstDemoQuestions.Length,
        SecondDemo => _datasetData.SecondDemoQuestions.Length,
        Game => _datasetData.Questions.Length,
        Review => _reviewQuestions.Count,
        _ => 0,
    };

    /// <param name="q">From 0 on.</param>
    public void SetupQuestion(int segment, int q)
    {
        var isReview = segment is not (FirstDemo or SecondDemo or Game);
        var (number, missed) = isReview ? _reviewQuestions.GetAt(q) : new(q, 0);
        var question = (segment switch
        {
            FirstDemo => _datasetData.FirstDemoQuestions, SecondDemo => _datasetData.SecondDemoQuestions, _ => _datasetData.Questions,
        })[number];
        var place = question.Place;
        (string Target, string[] Clips) sounds = segment switch
        {
            FirstDemo when place == 1 => ("introword1", ["introword1", "introword2", "introword3"]),
            FirstDemo => ($"firstdemotarget_{place - 1}", []),
            SecondDemo => ($"seconddemotarget_{place}", []),
            Game => ($"answer1_{place}", []),
            _ => ($"answer1_{place}", [.. Enumerable.Range(1, Cards).Select(card => $"answer{card}_{place}")]),
        };
        _gameplayFsm.Set("progressBarQuestionNum", number);
        _gameplayFsm.Set("scoringQuestionNum", place);
        Target = question.Target;
        string[] words = [Target, question.Distractor1, question.Distractor2];
        for (var i = 0; i < Cards; i++)
        {
            var card = _cardsParent.Children[i];
            card.GetBelow<SmartText>(withInactive: true)!.Text = words[i];
            var click = card.Get<Clickable>()!;
            click.Enabled = true;
            if (sounds.Clips.Length > 0) SetClip(card, ClipNamed(sounds.Clips[i]));
            if (segment == SecondDemo) click.Enabled = i == 0;
            if (isReview && i == missed) card.Get<StateMachine>()!.Set("isPreviousAnswer", true);
        }
        _gameplayFsm.Set("targetAudio", ClipNamed(sounds.Target));
        if (_shouldScore) _gameplayFsm.Set("skillName", "wba_" + Target);
    }

    /// <summary>Lets cards look, once they are dealt, whether they were picked wrongly before.</summary>
    public void LetCardsLook()
    {
        foreach (var card in _cardsParent.Children.Take(Cards)) card.Get<StateMachine>()!.Send("Look");
    }

    /// <summary>Notes that a word was missed; in the review it is known already.</summary>
    public void OnIncorrectAnswer(int questionNumber, SceneObject? answer, bool inReview)
    {
        var card = answer?.Name == "card2" ? 1 : 2;
        _gameplayFsm.Set("incorrectAnswerIndex", card + 1);
        if (!inReview) _reviewQuestions[questionNumber] = card;
    }

    /// <summary>Shows this many bases, none of them reached.</summary>
    public void SetupBases(int numBases)
    {
        foreach (var one in _basesParent.Children.Take(numBases))
        {
            one.IsActive = true;
            foreach (var look in one.GetAllBelow<Sprite>(withInactive: true)) look.Color = _grey;
        }
    }

    /// <summary>Shows what was reached, and in what time.</summary>
    public void SetupOutro(int numBases)
    {
        _reviewQuestions.Clear();
        foreach (var (i, one) in _scoreBoardBaseParent.Children.Index()) one.IsActive = i < numBases;
        var seconds = _timeFsm.Get<int>("seconds");
        var digits = $"{seconds / Minute:00}"[..2] + $"{seconds % Minute:00}";
        foreach (var (place, digit) in _timerParent.Children.Zip(digits)) place.GetBelow<SmartText>(withInactive: true)!.Text = $"{digit}";
        _gameplayFsm.Set("rewardVideoName", $"rewardVideo{Math.Clamp((9 - numBases) / 2, 0, 3) + 1}");
    }

    /// <summary>Called before the first question.</summary>
    protected virtual void PrepareCards() { }

    /// <summary>Sets what a card says when it is clicked.</summary>
    protected abstract void SetClip(SceneObject card, AudioClip? clip);

    AudioClip? ClipNamed(string name) => _answerAudioClips.Find(clip => clip.Name.Says(name));
}

public class FireBallDataset
{
    public List<FireBallDatasetData> Datasets = [];
}

public class FireBallDatasetData
{
    [Place] public int Dataset;

    /// <summary>What all words of the dataset have in common: "ful".</summary>
    public string WordPart = "";
    public FireBallQuestionData[] FirstDemoQuestions = [], SecondDemoQuestions = [], Questions = [];
}

public class FireBallQuestionData
{
    [Needed] public string Target = "";
    public string Distractor1 = "", Distractor2 = "";

    /// <summary>The question's place in the data, by which its recordings are called.</summary>
    [NonSerialized, Place] public int Place;
}
