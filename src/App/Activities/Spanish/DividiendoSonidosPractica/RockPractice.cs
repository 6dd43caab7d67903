using AssetBundles;
using NV.Input;
using NVEAutomation;

namespace NV.Activities.DividiendoSonidosPractica;

/// <summary>A word whose parts are heard on rocks.</summary>
public abstract class RockQuestion : IAfterDeserialize
{
    public string SkillName = "";

    /// <summary>The whole word, which is heard and seen.</summary>
    public string Word = "";

    /// <summary>What each rock says, in the order of the word.</summary>
    public string[] Parts = [];

    /// <summary>What the rock says that is one too many.</summary>
    public string Other = "";

    public virtual void AfterDeserialize()
    {
        if (Word == "") Word = string.Concat(Parts);
    }
}

/// <summary>
/// A spoken word is split: each part of it is on a rock, and the rocks are dragged to a row of rats, which have a cart each, in the order
/// of the word. One rock is too many.
/// </summary>
public abstract class RockPractice<T> : DatasetScript<T>, IAutomatable where T : RockQuestion, new()
{
    /// <summary>How many copies of each rock the pool has.</summary>
    const int Copies = 3;

    const float RockHeight = -1.96f;

    static readonly string[] _ratGroups = ["RatGroup1", "RatGroup2", "RatGroup3", "RatGroup4"];

    // Where this many rocks lie, below their parent.
    static readonly float[] _rockpositions3 = [-1.5f, 0, 1.5f], _rockpositions4 = [-1.5f, -0.5f, 0.5f, 1.5f],
        _rockpositions5 = [-2, -1, 0, 1, 2], _rockpositions6 = [-2.5f, -1.5f, -0.5f, 0.5f, 1.5f, 2.5f];

    internal SceneObject[] _rockTemplates = [];

    /// <summary>Holds the rocks that no rat has.</summary>
    internal SceneObject _rockParent = null!;
    internal Picture _ratSprite = null!, _ratSpriteStand = null!;
    internal DragMultipleChoice _dmc = null!;

    /// <summary>Shows how a rock is dragged.</summary>
    internal HelpingHand? _hand;

    readonly List<SceneObject> _rocks = [], _allSpeakers = [];
    readonly List<Dragable> _rockDrags = [];
    T _question = new();
    Routine? _help;
    List<Animator> _currentAnimators = [];
    List<DropZone> _dropZones = [];
    List<Sprite> _currentRats = [];

    /// <summary>The part of the word that each rock says.</summary>
    readonly Dictionary<SceneObject, string> _said = [];

    /// <summary>The rocks in the order of the word, at last the one too many.</summary>
    SceneObject[] _currentRocks = [];

    /// <summary>How many parts the word has.</summary>
    protected abstract int PartCount { get; }

    /// <summary>Whether any rock after a complete answer makes it wrong, whatever its mark.</summary>
    protected abstract bool EndsWithTheWord { get; }

    /// <summary>
    /// Whether a field may be empty: the part that is one too many can come from another question, and the marks from the word.
    /// </summary>
    protected override bool MayLack(string field) => field is "Other" or "TargetWord";

    /// <summary>Notes what the answer will be judged by.</summary>
    protected abstract void Take(T question);

    /// <summary>The mark of the rock with a part of the word, counted from 0.</summary>
    protected abstract string IdOf(int part);

    protected virtual void MarkPart(SceneObject rock, int part) => rock.Get<CorrectAnswer>()!.Id = IdOf(part);

    public override void SetupDataset(int dataset)
    {
        CreateRocks();
        base.SetupDataset(dataset);
    }

    public override void SetupQuestion(int questionNumber)
    {
        base.SetupQuestion(questionNumber);
        if (_datasetData.ElementAtOrDefault(questionNumber - 1) is not { } question) return;
        _question = question;
        if (question.Other == "")
            question.Other = _datasetData.SelectMany(other => other.Parts).FirstOrDefault(part => !question.Parts.Contains(part)) ?? "";
        Take(question);
        _gameplayFSM.Set("QuestionIndex", questionNumber - 1);
        if (!IsAskable())
            Log.Error($"'{_json.Name}', question {questionNumber}: '{question.Word}' needs 2 to 5 parts, with a sound for each and for one more rock.");
        SetUpRocks(PartCount + 1);
    }

    /// <summary>Whether there are rats and rocks for as many parts, and each has a sound.</summary>
    public bool IsAskable() => PartCount is >= 2 and <= 5 && _question.Parts.Length == PartCount && _question.Other != "";

    /// <summary>Makes all copies of the rocks, once for all questions.</summary>
    public void CreateRocks()
    {
        if (_rocks.Count > 0) return;
        foreach (var template in _rockTemplates)
            for (var i = 0; i < Copies; i++)
            {
                var rock = template.Copy(_rockParent);
                rock.LocalPosition = default;
                rock.IsActive = true;
                _rocks.Add(rock);
                _allSpeakers.Add(rock.Children[0].Child("speaker")!);
                _rockDrags.Add(rock.Get<Dragable>()!);
            }
        ShowSpeakers(false);
    }

    /// <summary>Lays out this many rocks, any of the pool.</summary>
    public void SetUpRocks(int numberToSetUp)
    {
        if (_rocks.Count < numberToSetUp)
        {
            Log.Error("Error in Rock Set Up");
            return;
        }
        foreach (var rock in _rocks) rock.MoveTo(_rockParent);
        _gameplayFSM.Set("NumberOfRocks", numberToSetUp);
        var places = numberToSetUp switch { < 4 => _rockpositions3, 4 => _rockpositions4, 5 => _rockpositions5, _ => _rockpositions6 };
        _rocks.Shuffle();
        for (var i = 0; i < _rocks.Count; i++)
        {
            _rocks[i].IsActive = i < numberToSetUp;
            if (!_rocks[i].IsActive) continue;
            _rocks[i].LocalPosition = new(places[i], RockHeight, 0);
            _rocks[i].Get<ScreenReaderElement>()!.Text = _rocks[i].Name = $"{ShellTexts.Show("Rock", ScreenReader.ContentLanguage)} {i + 1}";
        }
        _currentRocks = [.. _rocks.Take(numberToSetUp)];
        _gameplayFSM.Set("CurrentRocks", _rocks.Take(numberToSetUp).ToArray());
        _currentAnimators = [.. _currentRocks.Select(rock => rock.GetBelow<Animator>(withInactive: true)!)];
        ShowSpeakers(false);
    }

    /// <summary>Gives each part of the word to any of the rocks, which is marked with it.</summary>
    public IEnumerator<Wait> SetUpParts()
    {
        _currentRocks.Shuffle();
        for (var i = 0; i < _currentRocks.Length; i++)
        {
            _said[_currentRocks[i]] = i < _question.Parts.Length ? _question.Parts[i] : _question.Other;
            var part = AssetBundleManager.Instance!.LoadAssetAsync<AudioClip>(_said[_currentRocks[i]]);
            while (!part.IsComplete()) yield return Wait.Frame;
            _currentRocks[i].Get<InteractiveAudio>()!.AudioClips = [part.Result];
            _currentRocks[i].Get<ScreenReaderElement>()!.Text = _said[_currentRocks[i]];
            CorrectAnswer.Mark(_currentRocks[i], i < PartCount, "-");
            if (i < PartCount) MarkPart(_currentRocks[i], i);
        }
    }

    public void RollRocks()
    {
        foreach (var animator in _currentAnimators)
            if (animator.Object.IsActiveInScene) animator.SetTrigger("play");
    }

    /// <summary>Lets the rocks roll away that no rat has.</summary>
    public void RollRemainingRocks()
    {
        foreach (var rock in _rocks)
            if (rock.IsActive && ReferenceEquals(rock.Parent, _rockParent)) rock.GetBelow<Animator>()?.SetTrigger("play");
        ShowSpeakers(false);
    }

    public void StopRocks()
    {
        foreach (var animator in _currentAnimators)
            if (animator.Object.IsActiveInScene) animator.SetTrigger("restart");
        ShowSpeakers(true);
    }

    /// <summary>Chooses the row of rats.</summary>
    public void SetUpRats(int ratIndex)
    {
        if (ratIndex is < 0 or > 3)
        {
            Log.Warning("Broke Through To Default");
            ratIndex = 0;
        }
        SceneObject[] rats = [.. Variable(_ratGroups[ratIndex])];
        _gameplayFSM.Set("CurrentRatGroup", rats);
        _currentRats = [.. rats.Select(rat => rat.Get<Sprite>()!)];
        foreach (var rat in _currentRats) rat.Picture = _ratSprite;
    }

    public void SetNewDropZones()
    {
        _dropZones = [.. Holders().Select(holder => holder.Get<DropZone>()).OfType<DropZone>()];
        _dmc.ResetDraggablesAndLocations(_rockDrags, _dropZones);
        _dmc._locationSprites = [.. _currentRats.Select(rat => rat.Object.Child("Above")).OfType<SceneObject>()];
    }

    /// <summary>Shows which rats have a rock: these stand up and keep it; all other rocks lie loose.</summary>
    public void SetRatSprites()
    {
        var results = _dmc.GetResults(false, false);
        var holders = Holders();
        for (var i = 0; i < results.Count; i++)
        {
            _currentRats[i].Picture = results[i] != null ? _ratSpriteStand : _ratSprite;
            PlaceRat(_currentRats[i].Object, i, stands: results[i] != null);
            if (results[i] is { } rock) rock.MoveTo(holders[i]);
            else
                foreach (var left in holders[i].Children.ToList()) left.MoveTo(_rockParent);
        }
        foreach (var rock in _rocks)
            if (!results.Contains(rock)) rock.MoveTo(_rockParent);
    }

    /// <summary>Judges the answer: the parts must follow each other in the order of the word, from any rat on.</summary>
    public void CheckIfCorrect()
    {
        _gameplayFSM.Set("AnswerWasCorrect", IsAnswerRight());
        if (TrackingManager.Instance is not { } tracking) return;
        tracking.QuestionChoice = [.. _dmc.GetResults(false, false).OfType<SceneObject>().Select(rock => _said[rock])];
        tracking.QuestionTargetsOverride = [.. _question.Parts];
        tracking.QuestionDistractorsOverride = [_question.Other];
        tracking.OrderOverride = [.. _currentRocks.OrderBy(rock => rock.Get<Dragable>()!.Home.X).Select(rock => _said[rock])];
    }

    public void CheckIfDropzonesAreEmpty()
    {
        if (!_dmc.AnyChoicesMade()) _gameplayFSM.Send("Reset");
    }

    public void IsAutomationOn() => _gameplayFSM.Set("UseAutomation", AutomationManager.Instance is { IsOn: true });
    public void IsNextAnswerCorrect() =>
        _gameplayFSM.Set("AutomationNextAnswerCorrect", AutomationManager.Instance is { UseCorrect: true });

    /// <summary>
    /// The first time, the rocks say what they have to say, and a hand takes one to a cart, unless the student is sooner.
    /// </summary>
    public void ShowHow() => _help ??= Start(Help());

    /// <summary>Lets rocks be touched, or not while something else happens.</summary>
    public void LetTakeRocks(bool areFree)
    {
        foreach (var rock in _rocks) rock.Get<Clickable>()!.Enabled = areFree;
    }

    /// <summary>Whether every rat has a rock.</summary>
    public bool IsFull() => _dmc.AllSlotsFilled();

    public void PlayOutcome(bool isRight) => AudioManager.PlayOutcome(isRight);

    /// <summary>Lets the rats drive away with what they have.</summary>
    public void DriveAway() => _currentRats[0].Object.Parent?.Get<Animator>()?.SetTrigger("leave");

    /// <summary>Lets rocks that aren't in their places shake and go back.</summary>
    public IEnumerator<Wait> ReturnWrongRocks()
    {
        foreach (var rock in WrongRocks())
            _ = new Sequence { Tween.Spin(rock.Children[0], 12, 0.07f), Tween.Spin(rock.Children[0], -24, 0.14f),
                Tween.Spin(rock.Children[0], 24, 0.14f), Tween.Spin(rock.Children[0], -12, 0.07f) };
        yield return Wait.Seconds(0.5f);
        TakeWrongRocksBack();
    }

    /// <summary>Fills each cart with its own rock.</summary>
    public void PlaceRightRocks()
    {
        TakeWrongRocksBack();
        for (var i = 0; i < _dropZones.Count; i++)
            if (_dmc.GetChoice(i) == null) Place(RockFor(i), i);
    }

    /// <summary>Says the parts from rat to rat.</summary>
    public IEnumerator<Wait> SayParts()
    {
        foreach (var rock in _dmc.GetResults(false, false))
            if (rock is not null) yield return Start(Say(rock));
    }

    /// <summary>Says the right answer from rat to rat; what the question has earned goes from there to the bar.</summary>
    public IEnumerator<Wait> ShowRight()
    {
        ProgressManager.Instance.Live?.BringCoinFrom(_currentRats[^1].Object);
        return SayParts();
    }

    /// <summary>Fills all carts, as a student does who knows the word, or doesn't.</summary>
    public void Automate(bool useCorrect)
    {
        if (useCorrect) PlaceRightRocks();
        else
        {
            _dmc.ResetAllChoices(false);
            for (var i = 0; i < _dropZones.Count; i++) Place(_currentRocks[i + 1], i); // each is one too far
        }
    }

    public IEnumerable<HandMove> Moves(bool useCorrect)
    {
        for (var i = 0; i < _dropZones.Count; i++)
            if (_dmc.GetChoice(i) == null && (useCorrect ? RockFor(i) : _currentRocks[i + 1]) is { } rock)
                yield return new(rock, Place: _dropZones[i].Object);
    }

    protected override void Created() => _dmc.OnChange += OnChange;

    /// <summary>Places a rat that has got or lost its rock.</summary>
    protected virtual void PlaceRat(SceneObject rat, int index, bool stands) { }

    /// <summary>A rock with this part of the word that no rat has yet.</summary>
    SceneObject? RockFor(int part) => _rocks.Find(rock => rock.IsActive && IsPart(rock, part)
        && !_dmc.GetResults(false, false).Contains(rock));

    void OnChange(object? sender, GameObjectArgs e)
    {
        EndHelp();
        _gameplayFSM.Send("Changed");
    }

    void EndHelp()
    {
        _help?.Stop();
        _hand.Live?.Stop();
    }

    IEnumerator<Wait> Help()
    {
        yield return Start(HelpingHand.WaitForQuiet());
        foreach (var rock in _currentRocks.OrderBy(rock => rock.Position.X))
            for (var said = Start(Say(rock)); !said.IsDone;)
            {
                if (Pointer.WentDown && _currentRocks.Contains(Clickable.LastPointerDown)) yield break; // that rock speaks now
                yield return Wait.Frame;
            }
        if (_hand is { IsDestroyed: false } hand && _currentRocks.FirstOrDefault(rock => IsPart(rock, 0)) is { } first)
            yield return hand.Show(first, _dropZones[0].Object);
    }

    static IEnumerator<Wait> Say(SceneObject rock)
    {
        if (rock.Get<InteractiveAudio>() is not { AudioClips: [{ } clip] } || AudioManager.Instance is not { } audio) yield break;
        _ = new Sequence { Tween.Scale(rock.Children[0], 1.15f, 0.12f), Tween.Scale(rock.Children[0], 1, 0.2f) };
        yield return audio.PlayAudioOnChannel(clip, AudioChannel.SingleSound);
    }

    void Place(SceneObject? rock, int cart)
    {
        if (rock?.Get<Dragable>() is not { } dragable) return;
        Tween.Move(rock, _dropZones[cart].Object.Position with { Z = dragable.StartPosition.Z + dragable.DropZOffset }, 0.25f);
        _dmc.SetChoice(dragable, _dropZones[cart], cart);
    }

    bool IsAnswerRight()
    {
        var parts = 0;
        var isComplete = false;
        foreach (var rock in _dmc.GetResults(false, false))
        {
            if (rock == null)
            {
                if (parts > 0 && !isComplete) return false;
                continue;
            }
            if ((isComplete && EndsWithTheWord) || !IsPart(rock, parts)) return false;
            parts++;
            isComplete |= parts == PartCount;
        }
        return isComplete;
    }

    List<SceneObject> WrongRocks() => [.. _dmc.GetResults(false, false).Where((rock, i) => rock != null && !IsPart(rock, i))
        .OfType<SceneObject>()];

    void TakeWrongRocksBack()
    {
        foreach (var rock in WrongRocks()) _dmc.RemoveChoice(rock, true, true);
    }

    bool IsPart(SceneObject rock, int part) => rock.Get<CorrectAnswer>()?.Id == IdOf(part);

    SceneObject[] Holders() => [.. Variable("CurrentRatGroup").Select(rat => rat.Children[0])];

    SceneObject[] Variable(string name) => _gameplayFSM.Find<SceneObject[]>(name)?.Value ?? [];

    void ShowSpeakers(bool areShown)
    {
        foreach (var speaker in _allSpeakers) speaker.IsActive = areShown;
    }
}
