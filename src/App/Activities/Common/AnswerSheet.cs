using System.Globalization;
using AssetBundles;
using NV.Input;

namespace NV.Activities;

/// <summary>
/// Questions below each other, each with a widget for its answers. All are handed in at once, as soon as enough is chosen in each.
/// </summary>
public abstract class AnswerSheet : Component
{
    internal TextAsset _json = null!;

    /// <summary>Asks for one sheet after the other, judges and leads on.</summary>
    internal StateMachine _fsm = null!;

    /// <summary>Templates; what a sheet shows of them are copies beside them.</summary>
    internal SmartText _textPrefab = null!;
    internal ToggleList _multiSelectManager = null!, _toggleSelectManager = null!;
    internal OrderableList _orderableListManager = null!;

    internal AudioClip? _rightSound, _wrongSound;

    /// <summary>Watches what is chosen: the check of the bar can be tapped while it is enough.</summary>
    public bool TrackSelected;

    protected readonly List<SceneObject> _createdText = [];
    protected readonly List<MultiAnswerBase> _activeQuestionManagers = [];

    /// <summary>Says the first question, if there is such a clip.</summary>
    public AudioClip? Clip { get; private set; }

    /// <summary>There is something to answer.</summary>
    public bool IsAskable => _activeQuestionManagers.Count > 0;

    /// <summary>What is chosen for the first question, as reports number it.</summary>
    public int Response => _activeQuestionManagers[0].Response;

    protected virtual bool IsReady => _activeQuestionManagers.TrueForAll(answers => answers.IsAnswered);

    public int NumberSelected() => _activeQuestionManagers.Sum(answers => answers.NumberSelected);

    public bool AllCorrect() => _activeQuestionManagers.TrueForAll(answers => answers.AreAllCorrect);

    public virtual void Highlight(MultiAnswerBase.ElementType type, Color color, bool forceClick, bool additive)
    {
        foreach (var answers in _activeQuestionManagers) answers.HighlightAll(type, color, forceClick, additive);
    }

    public void DeselectAll()
    {
        foreach (var answers in _activeQuestionManagers) answers.DeselectAll(false);
    }

    /// <summary>Loads what says the first question.</summary>
    public IEnumerator<Wait> Prepare()
    {
        Clip = null;
        if (_createdText.FirstOrDefault()?.Get<SmartText>() is not { } question) yield break;
        var clip = AssetBundleManager.Instance!.LoadAssetAsync<AudioClip>(question.Text.Trim().Split('\n')[0],
            supressFileNotFound: true);
        while (!clip.IsComplete()) yield return Wait.Frame;
        Clip = clip.Result;
        var speaker = question.Object.GetBelow<InteractiveAudio>(withInactive: true)!;
        if (Clip == null || speaker.AudioClips.Count > 0) yield break;
        speaker.AudioClips = [Clip]; // without an explanation it repeats the question
        speaker.Object.IsActive = true;
    }

    /// <summary>Opens a record for each question of the sheet: what is right, and what else can be chosen.</summary>
    public void Enter(int number)
    {
        foreach (var answers in _activeQuestionManagers)
            TrackingManager.Instance.Live?.SetupQuestion(answers.RecordType, RecordOf(number, answers), answers.RightTexts,
                answers.WrongTexts, []);
    }

    /// <summary>Lets the student answer, and the auto-player.</summary>
    public void Open()
    {
        foreach (var answers in _activeQuestionManagers) answers.TrackAutomation();
        TrackSelected = true;
    }

    /// <summary>Records what is chosen, each question by itself. True when all is right.</summary>
    public bool Judge(int number)
    {
        var isRight = AllCorrect();
        AudioManager.Instance.Live?.PlayAudioOnChannel(isRight ? _rightSound : _wrongSound, AudioChannel.MultiSound);
        if (TrackingManager.Instance is not { } tracking) return isRight;
        var seconds = tracking.TimeTaken;
        foreach (var answers in _activeQuestionManagers)
        {
            tracking.QuestionIdentifier = RecordOf(number, answers);
            tracking.TimeTaken = seconds; // they were thought about together
            tracking.QuestionChoice = answers.ChosenTexts;
            tracking.ScoreQuestion(answers.ScroringId, answers.AreAllCorrect);
        }
        return isRight;
    }

    /// <summary>Shows what would have been right. What the sheet has earned goes from there to the bar.</summary>
    public void ShowRight()
    {
        foreach (var answers in _activeQuestionManagers) answers.ShowRight();
        ProgressManager.Instance.Live?.BringCoinFrom(_activeQuestionManagers[0].Object);
    }

    protected override void Update()
    {
        if (!TrackSelected || NavButtons.CenterButton.Find() is not { } next || next.IsOn == IsReady) return;
        next.Enabled = !next.IsOn;
        next.Pulse(next.IsOn);
        if (next.IsOn) next.Offer();
    }

    /// <summary>Lets a page scroll as far as its new contents go, from their top.</summary>
    protected static IEnumerator<Wait> SetupScroll(UIScrollViewHelper page)
    {
        yield return Wait.Frame; // options have their sizes by then,
        yield return Wait.Frame; // and their places
        page.Setup(0);
    }

    /// <summary>Takes the last sheet away.</summary>
    protected void Clear()
    {
        foreach (var old in _createdText.Concat(_activeQuestionManagers.Select(answers => answers.Object))) old.Destroy();
        _createdText.Clear();
        _activeQuestionManagers.Clear();
    }

    protected SceneObject AddText(string text)
    {
        var question = Copy(_textPrefab.Object);
        var first = text.Split('\n')[0];
        question.Get<SmartText>()!.SetText($"<line-indent=38>{first}</line-indent>{text[first.Length..]}", raiseEvent: true); // after a sign
        _createdText.Add(question);
        return question;
    }

    protected T AddAnswers<T>(T template, string skill) where T : MultiAnswerBase
    {
        var answers = Copy(template.Object).Get<T>()!;
        (answers.Id, answers.ScroringId) = (_createdText.Count - 1, skill);
        _activeQuestionManagers.Add(answers);
        return answers;
    }

    /// <summary>Marks questions that are solved, and what is right or wrong in the others.</summary>
    protected void Mark()
    {
        TrackSelected = false;
        foreach (var answers in _activeQuestionManagers)
        {
            if (answers.AreAllCorrect)
            {
                var question = _createdText[answers.Id];
                question.Children[0].IsActive = true;
                question.GetBelow<InteractiveAudio>()?.Object.IsActive = false;
            }
            answers.LockInAnswers();
        }
    }

    /// <summary>The next one below.</summary>
    static SceneObject Copy(SceneObject template)
    {
        var copy = template.Copy(template.Parent);
        copy.IsActive = true;
        return copy;
    }

    /// <summary>A sheet has the number of its first question; the others are told from it.</summary>
    static string RecordOf(int number, MultiAnswerBase answers) =>
        number.ToString(CultureInfo.InvariantCulture) + (answers.Id == 0 ? "" : $".{answers.Id + 1}");
}
