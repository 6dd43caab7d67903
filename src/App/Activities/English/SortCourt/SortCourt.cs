using NV.Activities;
using NV.Input;

/// <summary>
/// Balls with words or pictures, each of which belongs in one of two rings. It makes them and judges where they are dropped; the machine
/// of each ball moves it. Two balls, "option1" and "option2", are examples.
/// </summary>
public class SortCourt : Component
{
    public class SortCourtDatasetData
    {
        public List<SortCourtObjectData> Targets = [], Options = [];
        public string Skill = "";
    }

    public class SortCourtObjectData
    {
        /// <summary>The category to which the ball belongs.</summary>
        public string TargetID = "";
        public string ID = "";
        [Needed] public string Text = "";
        [Place] public int Number;

        /// <summary>The further clips that the ball can say: "name:animals".</summary>
        public List<string> AdditionalAudio = [];

        /// <summary>Whether it belongs to the first category; any other belongs to the second one.</summary>
        internal bool IsFirst => TargetID.Contains('1');
    }

    const string FirstExample = "option1", SecondExample = "option2";
    const float Depth = -0.3f;

    protected internal TextAsset _json = null!;
    protected internal StateMachine _gameplayFSM = null!;

    /// <summary>The templates that are copied for each ball: with a picture, a text, or a letter.</summary>
    internal SceneObject _optionTemplate = null!, _textTemplate = null!, _letterTemplate = null!;
    internal SceneObject _optionsParent = null!;

    /// <summary>The object whose children are the rings, in the order of the categories.</summary>
    protected internal SceneObject _dropZoneParent = null!;
    protected internal List<AudioClip> _associatedAudios = [];

    /// <summary>The object whose children are the panels on which each category is seen at the end.</summary>
    protected internal SceneObject _outroParent = null!;

    protected internal readonly List<SceneObject> _dropRings = [];

    readonly List<SceneObject> _category1Options = [], _category2Options = [];
    Dictionary<SceneObject, List<string>>? _additionalAudioDictionarys;
    SortCourtDatasetData _datasetData = new();
    Clickable? _touched;
    bool _isInClickToListenMode;

    IEnumerable<SceneObject> Balls => _category1Options.Concat(_category2Options);

    public virtual void Setup(int dataset)
    {
        _datasetData = ParseJson<SortCourtDatasetData>(dataset);
        foreach (var option in _datasetData.Options.Where(option => option.TargetID == ""))
            Log.Warning($"'{_json.Name}', dataset {dataset}: option {option.Number} is left out: '{nameof(option.TargetID)}' is missing.");
        _datasetData.Options.RemoveAll(option => option.TargetID == "");
        foreach (var (isFirst, example) in new[] { (true, FirstExample), (false, SecondExample) })
        {
            // whoever only numbers the options may have an example's name in the other category
            foreach (var other in _datasetData.Options.Where(option => IsExample(option) && option.IsFirst != isFirst))
                other.ID = other.Text;
            if (!_datasetData.Options.Exists(IsExample)) _datasetData.Options.Find(option => option.IsFirst == isFirst)?.ID = example;

            bool IsExample(SortCourtObjectData option) => option.ID.Equals(example, StringComparison.OrdinalIgnoreCase);
        }
        if (_datasetData.Options.DistinctBy(option => option.IsFirst).Count() < 2) // there is nothing to tell apart
        {
            Log.Warning($"'{_json.Name}', dataset {dataset}: '{nameof(_datasetData.Options)}' have to be of two categories.");
            return;
        }
        var (isLetters, isText) = (dataset > 11, dataset is 5 or 10);
        _gameplayFSM.Set("isLetterDataset", isLetters);
        _gameplayFSM.Set("skillName", _datasetData.Skill);
        _additionalAudioDictionarys = [];
        _gameplayFSM.Set("categoryIconName", isText ? "CategoryTextNum" : isLetters ? "CategoryText" : "CategoryIcon");
        List<SceneObject> heard = [];
        var order = Enumerable.Range(0, _datasetData.Options.Count).ToList();
        order.ShuffleInRow(number => _datasetData.Options[number].Text);
        foreach (var (i, option) in order.Select(k => _datasetData.Options[k]).Index())
        {
            var ring = _dropZoneParent.Children[option.IsFirst ? 0 : 1].Get<CorrectAnswer>()!.Id; // however the data call it
            var ball = SetupBouncyBall(option.ID.ToLowerInvariant(), option.Text, ring, !isText && !isLetters, i, option.IsFirst);
            ball.Get<BouncingBall>()?.Number = option.Number;
            _additionalAudioDictionarys[ball] = option.AdditionalAudio;
            if (ball.Name is not (FirstExample or SecondExample)) heard.Add(ball);
        }
        foreach (var (i, target) in _datasetData.Targets.Take(_dropZoneParent.Children.Count).Index())
        {
            var ring = _dropZoneParent.Children[i];
            ring.GetBelow<SmartText>()!.SetText(target.Text, true);
            _outroParent.Children[i].GetBelow<SmartText>()!.SetText(target.Text, true);
            _dropRings.Add(ring);
            _additionalAudioDictionarys[ring] = target.AdditionalAudio;
        }
        _gameplayFSM.Set("introOptions", new SceneObject?[]
        {
            _category1Options.Find(ball => ball.Name == FirstExample), _category2Options.Find(ball => ball.Name == SecondExample),
        });
        var count = _datasetData.Options.Count - 2;
        _gameplayFSM.Set("numOptionsToClick", count);
        _gameplayFSM.Set("numOptionsToSubmit", count);
        LayoutOptions(heard, count % 5 == 4 ? 5 : 4, 1.5f, 1.42f, "clickLayoutPosition");
    }

    /// <summary>Judges a ball that was dropped on a ring. It stays there, or goes back to that place.</summary>
    public virtual bool OptionOnSubmitted(SceneObject submittedOption, SceneObject submittedRing)
    {
        Listen(submittedOption, false);
        var dragging = submittedOption.Get<Dragable>()!;
        (dragging.StartPosition, dragging.ShouldReturnToStartPosition) = (submittedOption.Position, true);
        submittedOption.Get<NVButton>()?.IsOn = false;
        if (submittedOption.Get<CorrectAnswer>()!.Id.Says(submittedRing.Get<CorrectAnswer>()!.Id)) return true;
        _gameplayFSM.Set("forceCorrectRing", _dropRings.Find(ring => ring != submittedRing));
        return false;
    }

    /// <summary>Lets a ball that was dropped wrong play on.</summary>
    public void GiveBack(SceneObject ball)
    {
        Listen(ball, true);
        ball.Get<Dragable>()!.ShouldReturnToStartPosition = false;
        ball.Get<NVButton>()?.IsOn = true;
        ball.Get<StateMachine>()!.Send("Start");
    }

    /// <summary>Lets balls only be heard, or dragged again.</summary>
    public void EnableClickToListenMode(bool enable)
    {
        _isInClickToListenMode = enable;
        foreach (var ball in Balls) ball.Get<Dragable>()!.IsOn = !enable;
    }

    /// <summary>Sends all balls to the panels of their categories.</summary>
    public void SetupOutro()
    {
        foreach (var balls in new[] { _category1Options, _category2Options }) LayoutOptions(balls, 2, 1.1f, 2.42f, "outroPosition");
        foreach (var ball in Balls)
        {
            ball.IsActive = true;
            ball.Get<Clickable>()!.IsOn = false;
            ball.Get<StateMachine>()!.Send("Outro Setup");
        }
    }

    /// <summary>What else a ball or a ring has to say, if anything.</summary>
    public AudioClip? GetAssociatedAudio(SceneObject sortCourtObject, string audioId)
    {
        if (_additionalAudioDictionarys?.GetValueOrDefault(sortCourtObject) is not { } entries) return null;
        var name = entries.Find(entry => entry.StartsWith(audioId, StringComparison.Ordinal))?.Split(':').ElementAtOrDefault(1);
        return _associatedAudios.Find(clip => name != null && clip.Name.Says(name));
    }

    /// <summary>Says what belongs where: "cat, animals".</summary>
    internal virtual IEnumerator<Wait> SayWhere(SceneObject ball, SceneObject ring) =>
        SpokenText.Read((ball.Get<DragTile>()!.Clip, null), (NameOf(ring), null));

    internal virtual AudioClip? NameOf(SceneObject ring) => GetAssociatedAudio(ring, "name");

    /// <summary>Lets a ball hop on that a finger has let go while the game was paused: nobody hears of that.</summary>
    protected override void Update()
    {
        if (_touched.Live is { Enabled: false, Object: var ball } && ball != Dragable.Selected) BounceOn(ball);
    }

    protected T ParseJson<T>(int dataset) where T : new() => JSONHelper.GetDatasetRecord<T>(_json.Text, dataset);

    /// <param name="id">The name of the ball. Its picture and its sound are those of the word.</param>
    /// <param name="i">How many there are already.</param>
    protected SceneObject SetupBouncyBall(string id, string word, string category, bool useIcon, int i, bool category1)
    {
        var ball = (useIcon ? _optionTemplate : word.Length > 1 ? _textTemplate : _letterTemplate).Copy();
        ball.MoveTo(_optionsParent);
        ball.IsActive = true;
        var shown = ball.Get<DragTile>()!;
        shown._id = id;
        shown.Start(shown.Prepare(word, category));
        ball.Name = id;
        Listen(ball, true);
        ball.LocalPosition = new(i % 2 == 0 ? -5 : 5, 0, 0);
        var machine = ball.Get<StateMachine>()!;
        machine.Set("zIndex", (i + 1) * Depth);
        (category1 ? _category1Options : _category2Options).Add(ball);
        machine.Set("reviewContainer", _outroParent.Children[category1 ? 0 : 1].FindBelow("ReviewObjects"));
        return ball;
    }

    /// <summary>Lays balls out in rows from above, each in the middle.</summary>
    static void LayoutOptions(List<SceneObject> options, int numPerRow, float step, float above, string posVariable)
    {
        foreach (var (row, balls) in options.Chunk(numPerRow).Index())
            foreach (var (i, ball) in balls.Index())
                ball.Get<StateMachine>()!.Set(posVariable, new Vector3((i - (balls.Length - 1) / 2f) * step, above - (row + 1) * step,
                    (row * numPerRow + i + 1) * Depth));
    }

    void Listen(SceneObject ball, bool begins)
    {
        var (clickable, dragging) = (ball.Get<Clickable>()!, ball.Get<Dragable>()!);
        clickable.PointerDown -= OnDragStart;
        clickable.PointerUp -= OnRelease;
        dragging.OnDroppedNotOnDropZone -= OnDropped;
        if (!begins) return;
        clickable.PointerDown += OnDragStart;
        clickable.PointerUp += OnRelease;
        dragging.OnDroppedNotOnDropZone += OnDropped;
    }

    void OnDragStart(object? sender, PointerEventArgs e)
    {
        if (_isInClickToListenMode) return;
        _touched = (Clickable)sender!;
        _gameplayFSM.Send("Interrupt Feedback");
        _touched.Get<StateMachine>()!.Send("Stop");
    }

    void OnRelease(object? sender, PointerEventArgs e)
    {
        _touched = null;
        if (((Clickable)sender!).Object is var ball && ball != Dragable.Selected) BounceOn(ball); // it was only tapped
    }

    /// <summary>
    /// Lets a ball hop on that fell beside the rings, or out of a hand that was lost, or let go while the game was paused.
    /// </summary>
    void OnDropped(object? sender, GameObjectArgs e) => BounceOn(e.GameObject!);

    /// <summary>Lets a ball hop on from where it was let go.</summary>
    void BounceOn(SceneObject ball)
    {
        _touched = null;
        if (_isInClickToListenMode) return;
        var machine = ball.Get<StateMachine>()!;
        machine.Set("xPos", ball.LocalPosition.X);
        machine.Set("bouncingUp", true);
        machine.Send("Start");
    }
}
