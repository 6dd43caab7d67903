using System.Globalization;
using AssetBundles;

namespace NV.Activities;

/// <summary>
/// Questions below each other, each with a widget for its answers. All are handed in at once, as soon as enough is chosen in each.
/// </summary>
public abstract class AnswerSheet : Sheet
{
    internal TextAsset _json = null!;

    /// <summary>The machine that asks for one sheet after another, judges the answers and leads on.</summary>
    internal StateMachine _fsm = null!;

    /// <summary>The templates of which a sheet shows copies.</summary>
    internal SmartText _textPrefab = null!;
    internal ToggleList _multiSelectManager = null!, _toggleSelectManager = null!;
    internal OrderableList _orderableListManager = null!;

    protected readonly List<SceneObject> _createdText = [];
    protected readonly List<MultiAnswerBase> _activeQuestionManagers = [];

    public override bool IsAskable => _activeQuestionManagers.Count > 0 && _activeQuestionManagers.TrueForAll(answers => answers.IsAskable);
    public override int Response => _activeQuestionManagers[0].Response;
    public override bool IsAnswered => _activeQuestionManagers.TrueForAll(answers => answers.IsAnswered);

    /// <summary>What is to be answered next.</summary>
    MultiAnswerBase? _next;
    int _selected;

    public override int NumberSelected => _activeQuestionManagers.Sum(answers => answers.NumberSelected);

    public bool AllCorrect() => _activeQuestionManagers.TrueForAll(answers => answers.AreAllCorrect);

    public virtual void Highlight(MultiAnswerBase.ElementType type, Color color, bool forceClick, bool additive)
    {
        foreach (var answers in _activeQuestionManagers) answers.HighlightAll(type, color, forceClick, additive);
    }

    public void DeselectAll()
    {
        foreach (var answers in _activeQuestionManagers) answers.DeselectAll(false);
    }

    public override IEnumerator<Wait> Prepare()
    {
        (Clip, Texts) = (null, []);
        if (_createdText.FirstOrDefault()?.Get<SmartText>() is not { } question) yield break;
        var lines = _createdText.Index().SelectMany(asked => SmartText.LinesOf(asked.Item.Get<SmartText>()!.Text)
                .Concat(_activeQuestionManagers.Where(answers => answers.Id == asked.Index).SelectMany(answers => answers.OfferedTexts)))
            .Select(line => line.Trim()).Where(line => line != "");
        var clips = AssetBundleManager.Instance!.LoadAssetsAsync<AudioClip>(lines, supressFileNotFound: true);
        while (!clips.IsComplete()) yield return Wait.Frame;
        (Clip, Texts) = (clips.Result[0], clips.Result[1..]);
        var speaker = question.Object.GetBelow<InteractiveAudio>(withInactive: true)!;
        if (Clip == null || speaker.AudioClips.Count > 0) yield break;
        speaker.AudioClips = [Clip]; // without an explanation it repeats the question
        speaker.Object.IsActive = true;
    }

    public override void Enter(int number)
    {
        foreach (var answers in _activeQuestionManagers)
            TrackingManager.Instance.Live?.SetupQuestion(answers.RecordType, RecordOf(number, answers), answers.RightTexts,
                answers.WrongTexts, answers.OfferedTexts);
    }

    public override void Open()
    {
        foreach (var answers in _activeQuestionManagers) answers.TrackAutomation();
        base.Open();
    }

    public override bool Judge(int number)
    {
        var isRight = AllCorrect();
        AudioManager.PlayOutcome(isRight);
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

    public override IEnumerator<Wait> ShowRight()
    {
        foreach (var answers in _activeQuestionManagers) answers.ShowRight();
        ProgressManager.Instance.Live?.BringCoinFrom(_activeQuestionManagers[0].Object);
        yield break;
    }

    /// <summary>
    /// Once a question is answered, the next one comes into view, and once a part of its answer is chosen, all that is left to choose.
    /// </summary>
    protected override void Update()
    {
        base.Update();
        var (before, selected) = (_selected, NumberSelected);
        _selected = selected;
        if (!TrackSelected) return;
        var next = _activeQuestionManagers.Find(answers => !answers.IsAnswered);
        if (next == _next)
        {
            if (selected > before) RevealRest();
            return;
        }
        var isFirst = _next == null && NumberSelected == 0;
        _next = next;
        if (isFirst || next == null || selected < before) return; // who takes an answer back looks there already
        if (next.Object.GetAbove<ScrollView>() is not { } page) return;
        var (top, bottom) = (_createdText[next.Id].Rectangle!.WorldCorners()[1], next.Object.Rectangle!.WorldCorners()[0]);
        page.ScrollTo((top + bottom) / 2, 0.4f);
    }

    public override void RevealRest() => _activeQuestionManagers.Find(answers => !answers.IsAnswered)?.RevealRest();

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
        _next = null;
    }

    protected SceneObject AddText(string text)
    {
        var question = Copy(_textPrefab.Object);
        var first = text.Split('\n')[0];
        question.Get<SmartText>()!.SetText($"<line-indent=38>{first}</line-indent>{text[first.Length..]}",
            raiseEvent: true); // after a sign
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

    /// <summary>Copies a template, to stand below the others.</summary>
    static SceneObject Copy(SceneObject template)
    {
        var copy = template.Copy(template.Parent);
        copy.IsActive = true;
        return copy;
    }

    /// <summary>The number of a question in the records: that of its sheet, and from the second question on also its place there.</summary>
    static string RecordOf(int number, MultiAnswerBase answers) =>
        number.ToString(CultureInfo.InvariantCulture) + (answers.Id == 0 ? "" : $".{answers.Id + 1}");
}
