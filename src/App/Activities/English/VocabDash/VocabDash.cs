using NV.Input;

/// <summary>
/// A run along three lanes: fruit and words are gathered, rocks and logs jumped over or avoided, and a gate at the end of each segment
/// asks a question. The fewer tries it takes, the longer is the next segment. Other products bring questions of their own.
/// </summary>
public partial class VocabDash : Component
{
    const int SegmentsOnScreen = 4;

    /// <summary>
    /// Rows of a segment after a question that took no wrong try, one, or more. The whole way is reckoned with the first.
    /// </summary>
    protected const int LongRun = 80;
    const int NormalRun = 60, ShortRun = 30;

    /// <summary>The depth from which on things are behind the eye.</summary>
    const float MinZ = -10;

    /// <summary>Learns whether the dataset asks for meanings; not every scene has one.</summary>
    internal StateMachine? _mainFsm;

    /// <summary>The hills that grow as the run goes on, while the lights go down.</summary>
    internal SceneObject _bGroot = null!;
    internal Light _light = null!, _light2 = null!;

    internal SmartText _distanceRunText = null!;
    internal VocabFruitCounter _scoreCounter = null!;

    /// <summary>How much of the segment is left.</summary>
    internal Slider _timer = null!;

    internal SmartText? _question;
    internal SmartText[] _choices = [];

    /// <summary>Steers the runner, and takes "FORCE_MID", "HALT" and "RESTART".</summary>
    internal StateMachine _monkeyFSM = null!;
    internal CollisionDetect3D _collider = null!;
    internal ObjectPool _pathPool = null!, _rockPool = null!, _standingTikiPool = null!, _fallenTikiPool = null!, _fruit1Pool = null!,
        _fruit2Pool = null!, _fruit3Pool = null!, _vocabPool = null!, _gatePool = null!;
    internal float _pathSegmentLength = 10;

    /// <summary>The lanes from left to right, each with a mark.</summary>
    internal SceneObject[] _lanes = [];

    internal Particles _vocabParticle = null!;
    internal SceneObject _endPiece = null!;
    internal AudioClip _hitThing = null!, _fruitPickupSound = null!, _vocabPickupSound = null!;
    internal TextAsset _json = null!;

    /// <summary>What is added to the number of a dataset: the sum decides on the whole course.</summary>
    public int SeedOffset;

    /// <summary>How fast the run is, in units a second.</summary>
    public float MoveSpeed = 6;

    readonly List<int> locations = [0, 1, 2, 3];
    List<VocabDashData> _data = [];
    StateMachine _fsm = null!;
    Animator _monkeyAnimator = null!;

    /// <summary>The number of the segment that was laid last, and of the question at its end.</summary>
    protected int _questionNumber = -1;

    /// <summary>The length of the whole way, if all goes well.</summary>
    protected float _distanceMax;

    public class VocabDashQuestionData
    {
        [Place, NonSerialized] public int Place;
        public int QuestionNumber;
        public string Skill = "", Question = "", TargetWord = "", Distractor1 = "", Distractor2 = "", Distractor3 = "";

        /// <summary>What the questions of the dataset are: "definition" if they are meanings; the first one's counts.</summary>
        [OneOf("definition")] public string DatasetType = "";
    }

    /// <summary>The number of the present question in the data, from 1 on.</summary>
    public virtual int QuestionNumber =>
        _data.ElementAtOrDefault(_questionNumber) is { Number: > 0 and var own } ? own : _questionNumber + 1;

    public bool MoreQuestions => _questionNumber < NumberOfQuestions();

    /// <summary>Lays the first segment, and answers how many questions there are.</summary>
    public int Setup(int dataset)
    {
        _random = new(dataset + SeedOffset);
        _collider.TriggerEnter += ColliderOnTriggerEnter;
        (_targetSpeed, MoveSpeed, _distanceMax) = (MoveSpeed, 0, LongRun);
        SetupDataset(dataset);
        for (var i = 0; i < SegmentsOnScreen; i++) SpawnMorePath(_pathSegmentLength * i + MinZ);
        Start(Generate(NormalRun));
        return NumberOfQuestions();
    }

    /// <summary>Shows the question of the gate.</summary>
    public virtual void SetupQuestion()
    {
        if (_questionNumber >= _data.Count) return;
        var question = _data[_questionNumber];
        _question!.Text = question.Question;
        locations.Shuffle();
        for (var i = 0; i < locations.Count; i++)
        {
            var label = _choices[locations[i]];
            label.Text = question.WordList[i];
            Offer(label.Object, i, question.Skill);
        }
    }

    /// <summary>Lays the next segment.</summary>
    /// <param name="tries">How many answers to the last question were wrong.</param>
    public void GenerateSegment(int tries)
    {
        _timesWrong += tries;
        Start(Generate(tries switch { 0 => LongRun, 1 => NormalRun, _ => ShortRun }));
    }

    protected virtual int NumberOfQuestions() => _data.Count;

    protected virtual void SetupDataset(int dataset)
    {
        var questions = JSONHelper.GetDatasetQuestionData<VocabDashQuestionData>(_json.Text, dataset, "VocabDash");
        _mainFsm.Live?.Set("EvenOdd", questions is [{ DatasetType: "definition" }, ..] ? 1 : 0);
        Ask(questions.With(question => question.Question, _json.Name).With(question => question.TargetWord, _json.Name)
            .Select(question => new VocabDashData
        {
            Number = question.Place, Skill = question.Skill, Question = question.Question,
            WordList = [question.TargetWord, question.Distractor1, question.Distractor2, question.Distractor3],
        }));
    }

    /// <summary>The word that can be gathered on the way: that of the question before.</summary>
    protected virtual string GetWord() => _data[_questionNumber - 1].WordList[0];

    protected void Ask(IEnumerable<VocabDashData> questions)
    {
        _data = [.. questions];
        _distanceMax += LongRun * _data.Count;
        if (_data.Count == 0) Log.Error($"'{_json.Name}' has no questions for this run.");
    }

    /// <summary>Makes a thing, or what it lies on, one of the answers; number 0 is the right one.</summary>
    protected static CorrectAnswer Offer(SceneObject choice, int number, string skill)
    {
        choice.GetAbove<Clickable>()!.Enabled = true;
        var answer = choice.GetAbove<CorrectAnswer>()!;
        choice.Name = answer.Object.Name = $"{number}";
        (answer.IsOn, answer.Id) = (number == 0, skill);
        return answer;
    }

    protected override void Created() => (_fsm, _monkeyAnimator) = (Get<StateMachine>()!, _monkeyFSM.Get<Animator>()!);
}
