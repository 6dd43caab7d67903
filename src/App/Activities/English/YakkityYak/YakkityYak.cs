using NV.Input;
using NV.Network.Cloud.Session;

/// <summary>
/// Asks for the sound of a letter, and after each answer lets the student steer two yaks on their parachutes to stars. The most stars ever
/// are kept.
/// </summary>
public class YakkityYak : Component
{
    public class YakkityYakData
    {
        public YakkityYakDatasetData[] Datasets = [];

        /// <summary>Heights between which the yaks float, in hundredths of a unit down from the top.</summary>
        public float[] BackgroundScroll = [];
    }

    public class YakkityYakDatasetData
    {
        public int Number;

        /// <summary>The number of the right box for each question.</summary>
        public int[] TargetSoundList = [];

        /// <summary>The skills, each of which begins with its letter.</summary>
        public string[] TargetSkills = [];
    }

    const string HighScoreKey = "HighScore", Star = "RewardStar", Box = "Box";
    const int BackgroundYOffset = 3;

    /// <summary>How far the yaks float where the data don't say it.</summary>
    static readonly float[] _wholeWay = [0, 370];

    /// <summary>How far to the sides the yaks get, and how far in a fixed step: so they are as fast on each machine.</summary>
    const float MinYakX = -3.5f, MaxYakX = 3.6f, DeltaX = 0.05f;

    public TextAsset Json = null!;
    internal StateMachine _gameplayFSM = null!;
    internal SmartText _lettterText = null!, _cornerScoreText = null!;

    /// <summary>The object whose children are the boxes with the sounds: "Box1", "Box2".</summary>
    internal SceneObject _boxes = null!;

    /// <summary>The ground that takes the finger.</summary>
    internal SceneObject _backgroundMain = null!;

    /// <summary>The object with both yaks, and with "para", which catches stars.</summary>
    internal SceneObject _yaks = null!;
    internal AudioClip _collectStarsSfx = null!;

    YakkityYakData _yakkityYakData = new();
    YakkityYakDatasetData _datasetData = new();
    List<int> _questionOrder = [];
    int _dataset;
    float _deltaX;
    bool _pressHeld, _triggerFall, _isLetGo, _isKeyHeld;
    string _highScore = "0";

    /// <summary>Where the yaks are steered: −1 to the left, 1 to the right.</summary>
    public int Direction => _triggerFall && _pressHeld ? Math.Sign(_deltaX) : 0;

    /// <summary>Raised where a star was caught.</summary>
    internal event Action<Vector3>? StarCaught;

    public void Setup(int dataset)
    {
        _dataset = dataset;
        _yakkityYakData = JSONHelper.Read<YakkityYakData>(Json.Text);
        if (_yakkityYakData.Datasets.ElementAtOrDefault(dataset - 1) is { } known) _datasetData = known;
        else Log.Error($"'{nameof(YakkityYak)}' has no dataset {dataset}.");
        _questionOrder = [.. Enumerable.Range(0, Math.Max(_datasetData.TargetSoundList.Length, _datasetData.TargetSkills.Length))
            .Where(IsWhole)];
        _questionOrder.Shuffle();
        var stops = _yakkityYakData.BackgroundScroll is { Length: > 1 } said ? said : _wholeWay;
        _yakkityYakData.BackgroundScroll = [.. stops.Select(stop => stop / -100 + BackgroundYOffset)];
        _gameplayFSM.Set("array_backgroundScrollY", _yakkityYakData.BackgroundScroll);
        var surface = _backgroundMain.GetOrAdd<Clickable>();
        surface.PointerDown += OnPointerDown;
        surface.PointerUp += OnPointerUp;
        if (SessionData.Instance.ActivitySpecificData.TryGetValue(HighScoreKey, out var best)) _highScore = $"{NumberIn(best)}";
        _gameplayFSM.Set("string_highScore", _highScore);
    }

    public int QuestionsInAll => _questionOrder.Count;

    /// <summary>The present letter's place in the data, from 1 on.</summary>
    public int QuestionNumber { get; private set; }

    /// <param name="question">From 0 on.</param>
    public void SetupQuestion(int question)
    {
        var index = _questionOrder[question];
        QuestionNumber = index + 1;
        var (sound, skill) = (_datasetData.TargetSoundList[index], _datasetData.TargetSkills[index]);
        _gameplayFSM.Set("int_mediaIndex", index);
        _gameplayFSM.Set("int_correctIndex", sound - 1);
        _gameplayFSM.Set("string_targetSkill", skill);
        _gameplayFSM.Set("string_videoName", $"wordVidSnd{index + 1}.{sound}");
        _lettterText.SetText(skill[..1], true);
        SetCorrect(sound);
    }

    public void BeginParachuting()
    {
        var catching = _yaks.Child("para")!.GetOrAdd<Triggerable>();
        catching.TriggerEnter2DEvent -= TriggerEnter;
        catching.TriggerEnter2DEvent += TriggerEnter;
        _triggerFall = true;
    }

    public void EndParachuting() => _pressHeld = _triggerFall = false;

    /// <summary>Keeps the most stars that were caught.</summary>
    public void WrapUp()
    {
        var count = NumberIn(_cornerScoreText.Text);
        if (count > NumberIn(_highScore)) SessionData.Instance.ActivitySaveData[HighScoreKey] = _highScore = $"{count}";
        _gameplayFSM.Set("string_highScore", _highScore);
    }

    /// <summary>Lets both yaks look to the other side. With <paramref name="reset"/>, those that are mirrored stay so.</summary>
    public void FlipYaks(bool reset)
    {
        SceneObject landing = _yaks.Child("LandingYak")!, jumping = _yaks.Child("JumpingYak")!;
        if (reset && landing.LocalScale.X <= 0) return;
        foreach (var yak in new[] { landing, jumping }) yak.LocalScale *= new Vector3(-1, 1, 1);
    }

    protected override void Update()
    {
        // only now: a tap that is shorter than a frame has moved them, too
        var (isLeft, wasKeyHeld) = (Keys.IsHeld(Key.LeftArrow), _isKeyHeld);
        _isKeyHeld = isLeft || Keys.IsHeld(Key.RightArrow);
        if (_isKeyHeld) (_deltaX, _pressHeld) = (isLeft ? -DeltaX : DeltaX, true);
        else if (_isLetGo || wasKeyHeld) _pressHeld = false;
        _isLetGo = false;
    }

    protected override void FixedUpdate()
    {
        if (!_triggerFall || !_pressHeld) return;
        var x = _yaks.LocalPosition.X + _deltaX;
        if (x is < MinYakX or > MaxYakX) _pressHeld = false;
        else _yaks.LocalPosition = _yaks.LocalPosition with { X = x };
    }

    bool IsWhole(int question)
    {
        var missing = _datasetData.TargetSoundList.ElementAtOrDefault(question) <= 0 ? nameof(_datasetData.TargetSoundList)
            : string.IsNullOrWhiteSpace(_datasetData.TargetSkills.ElementAtOrDefault(question)) ? nameof(_datasetData.TargetSkills) : "";
        if (missing != "") Log.Warning($"'{Json.Name}', question {question + 1} is left out: it has no '{missing}'.");
        return missing == "";
    }

    void SetCorrect(int index)
    {
        foreach (var box in _boxes.Children)
        {
            var isRight = box.Name == Box + index;
            CorrectAnswer.Mark(box, isRight);
            if (isRight) _gameplayFSM.Set("go_correctBox", box);
        }
    }

    /// <summary>The number at the end of a text; 0 if there is none.</summary>
    static int NumberIn(string text) =>
        int.TryParse(text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).LastOrDefault(), out var number) ? number : 0;

    void OnPointerDown(object? sender, PointerEventArgs e)
    {
        if (Camera.Main is not { } camera || e.EventData is not { } pointer) return;
        _deltaX = camera.ScreenToWorld(pointer.Position).X < _yaks.LocalPosition.X ? -DeltaX : DeltaX;
        (_pressHeld, _isLetGo) = (true, false);
    }

    void OnPointerUp(object? sender, PointerEventArgs e) => _isLetGo = true;

    void TriggerEnter(object? sender, TriggerableEventArgs e)
    {
        var star = e.OtherGameObject;
        if (!star.Name.StartsWith(Star, StringComparison.Ordinal)) return;
        star.IsActive = false;
        AudioManager.Instance.Live?.PlayAudioOnChannel(_collectStarsSfx, AudioChannel.SingleSound);
        _cornerScoreText.SetText($"= {NumberIn(_cornerScoreText.Text) + 1}", false);
        StarCaught?.Invoke(star.Position);
    }
}
