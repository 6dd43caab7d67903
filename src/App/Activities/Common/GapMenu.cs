using System.Globalization;
using NV.Actions.Engine;
using NV.Input;
using NVEAutomation;

namespace NV.Activities;

/// <summary>
/// Lets the student fill the gaps of a passage: a tapped gap brings a worm with the words that may fit. What is handed in is scored gap
/// by gap, and wrong words can be changed.
/// </summary>
public class GapMenu : Sheet, IAutomatable, IKeyHandler
{
    /// <summary>Half the width of the play area, where its lower end is, and how far the menu keeps from the gap.</summary>
    const float Side = 4, Bottom = -2.1f, Distance = 0.07f;

    const float TimeForEach = 0.5f;

    /// <summary>The worm comes out of its gap, and later eats wrong words once they have been seen.</summary>
    const float ComeTime = 0.4f, SeenTime = 1, EatTime = 0.5f;

    internal GappedText _text = null!;
    internal LinkedPassage _passage = null!;

    /// <summary>The worm with the words on its back, and its end behind the last word.</summary>
    internal SceneObject _list = null!, _tail = null!;
    internal Clickable[] _options = [];

    /// <summary>Makes the lines behind the worm paler, so that its words can be read.</summary>
    internal SceneObject _mist = null!;

    /// <summary>The other worm, which eats wrong words out of their gaps.</summary>
    internal SceneObject _eater = null!;

    /// <summary>How large the worm is with all its words, and how far apart the words are.</summary>
    internal Vector2 _size;
    internal float _step;

    internal Color _openColor;

    Label[] _labels = [];
    float _mostSize;
    Phrase? _gap;
    Routine? _saying, _eating;
    Vector3 _place;
    int[] _misses = [];
    bool _isScored;

    /// <summary>What was chosen last, and the index of its gap.</summary>
    public string Word { get; private set; } = "";
    public int Index { get; private set; }

    public int Count => _text.BoxCount;

    public override bool IsAskable => Count > 0;
    public override int Response => 0;

    public override bool IsChoosing => _list.IsActive;
    public override int NumberSelected => _passage.Phrases.Count(static gap => gap.State == PhraseState.Chosen);

    public override bool IsAnswered => _text.AllBoxesFilled() && _passage.Phrases.All(gap => gap.State != PhraseState.Wrong);

    /// <summary>Makes the gaps of the text things to be tapped.</summary>
    public override IEnumerator<Wait> Prepare()
    {
        _passage.Show(_text._passageSmartText.HtmlEncodedText);
        (_misses, _isScored) = (new int[_passage.Phrases.Count], false);
        NameGaps();
        yield break;
    }

    public override void Enter(int number)
    {
        foreach (var (i, gap) in _passage.Phrases.Index())
        {
            var right = _text.GetCorrectAnswer(gap.Id);
            TrackingManager.Instance.Live?.SetupQuestion(ScoredQuestionType.MultipleChoice, RecordOf(i), [right],
                [.. OptionsOf(gap.Id).Where(option => !_text.IsRight(gap.Id, option))], [.. OptionsOf(gap.Id)]);
        }
    }

    public override void Open()
    {
        OpenGaps();
        AutomationManager.Instance.Live?.Track(this, runLate: false);
        base.Open();
    }

    public override bool Judge(int number)
    {
        Close();
        TrackSelected = false;
        if (!_isScored) _text.GetNumberOfCorrect();
        _isScored = true;
        var seconds = TrackingManager.Instance.Live?.TimeTaken ?? 0;
        var isAllRight = true;
        foreach (var (i, gap) in _passage.Phrases.Index())
        {
            if (gap.State == PhraseState.Right) continue;
            var isRight = _text.IsBoxCorrect(gap.Id);
            if (TrackingManager.Instance is { } tracking)
            {
                (tracking.QuestionIdentifier, tracking.TimeTaken) = (RecordOf(i), seconds); // they were thought about together
                tracking.QuestionChoice = [_text.GetClickedBoxText(gap.Id)];
                tracking.ScoreQuestion(_text.SkillOf(gap.Id), isRight);
            }
            Show(gap, isRight);
            if (!isRight) _misses[i]++;
            isAllRight &= isRight;
        }
        _text.MarkIncorrectBoxes();
        AudioManager.PlayOutcome(isAllRight);
        if (!isAllRight) _eating = Start(EatWrong());
        if (_passage.Phrases.FirstOrDefault(gap => gap.State == PhraseState.Wrong) is { } wrong)
            _passage.View?.ScrollTo(wrong.Object.Rectangle!, 0.2f);
        return isAllRight;
    }

    /// <summary>Fills the gaps with the right words, one after another. Each gap has earned a coin.</summary>
    public override IEnumerator<Wait> ShowRight()
    {
        _eating?.Stop();
        _eater.IsActive = false;
        for (var i = 0; i < _passage.Phrases.Count; i++)
        {
            if (_passage.Phrases[i] is { State: not PhraseState.Right } wrong)
            {
                Write(wrong, _text.GetCorrectAnswer(wrong.Id));
                Show(_passage.Phrases[i], true);
            }
            var gap = _passage.Phrases[i].Object;
            _passage.View?.ScrollTo(gap.Rectangle!, 0.2f);
            if (ProgressManager.Instance is { } progress)
            {
                progress.EnterProgress(SetProgressByNumber.StateAfter(_misses[i]), advanceToNext: true);
                progress.BringCoinFrom(gap);
            }
            yield return Wait.Seconds(TimeForEach);
        }
    }

    /// <summary>Opens the words of a gap, or closes them.</summary>
    public void Choose(string id)
    {
        var gap = _passage.Phrases.FirstOrDefault(gap => gap.Id == id);
        var wasOpen = gap == _gap.Live;
        Close();
        if (gap == null || wasOpen || !TrackSelected) return;
        (_gap, gap.Tint) = (gap, _openColor);
        var words = OptionsOf(id);
        foreach (var (i, option) in _options.Index())
        {
            option.Object.IsActive = i < words.Length;
            (_labels[i].Text, _labels[i].MaxSize) = (words.ElementAtOrDefault(i) ?? "", _mostSize);
            if (i >= words.Length) continue;
            option.Object.Name = words[i];
            CorrectAnswer.Mark(option.Object, _text.IsRight(id, words[i]));
        }
        WordPicture.MakeEqual(_labels, 1);
        _tail.LocalPosition = _options[Math.Min(words.Length, _options.Length) - 1].Object.LocalPosition + new Vector3(_step * 0.75f, 0, 0);
        if (Focus.IsShown) _passage.View?.Reveal(gap.Object.Rectangle!, 0); // keys may have come there a moment ago, and it still scrolls
        Place(gap);
        _list.IsActive = true;
        var (home, hole) = (_list.Position, gap.Object.Position with { Z = _list.Position.Z });
        (_list.Position, _list.LocalScale) = (hole, new(0.1f, 0.1f, 1));
        Tween.Move(_list, home, ComeTime).Ease(Ease.OutCubic);
        Tween.Scale(_list, 1, ComeTime);
        Focus.Container = _list;
        if (Focus.IsShown) Focus.Set(_options[0].Object);
        if (!ScreenReader.IsOn) _saying = Start(SayOptions());
    }

    /// <summary>
    /// Lets wrong words be eaten, so that their gaps can be filled again. It waits while the words of another gap are open.
    /// </summary>
    IEnumerator<Wait> EatWrong()
    {
        yield return Wait.Seconds(SeenTime);
        for (var i = 0; i < _passage.Phrases.Count; i++)
        {
            while (_list.IsActive) yield return Wait.Frame;
            if (_passage.Phrases[i].State != PhraseState.Wrong) continue;
            var corners = _passage.Phrases[i]._grounds[0].Object.Rectangle!.WorldCorners();
            var (left, right) = ((corners[0] + corners[1]) / 2, (corners[2] + corners[3]) / 2);
            _eater.IsActive = true;
            _eater.Position = right with { Z = _eater.Position.Z };
            Tween.Move(_eater, left with { Z = _eater.Position.Z }, EatTime);
            yield return Wait.Seconds(EatTime);
            _eater.IsActive = false;
            do yield return Start(_passage.LetTap());
            while (_list.IsActive);
            if (_passage.Phrases[i] is not { State: PhraseState.Wrong } gap) continue; // it has been changed meanwhile
            var hadFocus = Focus.IsShown && Focus.Current == gap.Object;
            _text.Empty(gap.Id);
            gap.State = PhraseState.Plain;
            _passage.Sign(gap, null);
            Refresh();
            if (hadFocus) Focus.Set(_passage.Phrases[i].Object);
        }
    }

    /// <summary>Says the words of the list: whoever knows one by ear need not know its letters.</summary>
    IEnumerator<Wait> SayOptions()
    {
        const float heard = 1.1f, time = 0.1f;
        foreach (var option in _options.Where(option => option.Object.IsActive).Select(option => option.Object))
        {
            Tween.Scale(option, heard, time);
            yield return Start(SpokenText.Say(option.Name));
            Tween.Scale(option, 1, time);
        }
    }

    void IKeyHandler.KeyPressed(KeyEvent e)
    {
        if (e.Key != Key.Escape || !_list.IsActive) return;
        Close();
        e.Use();
    }

    /// <summary>Fills all gaps for the auto-player.</summary>
    public void Automate(bool useCorrect)
    {
        for (var i = 0; i < _passage.Phrases.Count; i++)
        {
            var gap = _passage.Phrases[i];
            if (gap.State != PhraseState.Right) Write(gap, Wanted(gap, useCorrect));
        }
    }

    public IEnumerable<HandMove> Moves(bool useCorrect)
    {
        for (var tries = 0; tries < 2; tries++) // the worm may still have been eating
            for (var i = 0; i < _passage.Phrases.Count; i++)
            {
                var gap = _passage.Phrases[i];
                var word = Wanted(gap, useCorrect);
                if (gap.State is PhraseState.Right or PhraseState.Chosen) continue;
                yield return new(gap.Object);
                if (Array.Find(_options, option => option.Object.IsActiveInScene && option.Object.Name == word) is { } option)
                    yield return new(option.Object);
            }
    }

    /// <summary>The words to offer for a gap; wrong ones are left out where there are more than the worm has room for.</summary>
    string[] OptionsOf(string gap)
    {
        string[] words = [.. _text.GetOptions(gap).Where(word => word != "")];
        var spare = words.Length - _options.Length;
        return [.. words.Where(word => _text.IsRight(gap, word) || spare-- <= 0)];
    }

    string Wanted(Phrase gap, bool isRight)
    {
        var right = _text.GetCorrectAnswer(gap.Id);
        return isRight ? right : Array.Find(OptionsOf(gap.Id), option => !_text.IsRight(gap.Id, option)) ?? right;
    }

    /// <summary>
    /// Scrolls nowhere: the next gap may be far, and the text is read on until there. Whoever does nothing for a minute is shown it.
    /// </summary>
    public override void RevealRest() { }

    protected override void Created()
    {
        _passage.IsWanted = gap => gap.State == PhraseState.Plain || gap == _gap.Live; // the text stays while its words are open
        _passage.PhraseTapped += OnGapTapped;
        foreach (var option in _options) option.PointerClick += OnOptionTapped;
        _labels = [.. _options.Select(option => option.Object.GetBelow<Label>(withInactive: true)!)];
        _mostSize = _labels[0].MaxSize;
        _eater.IsActive = false;
        Close();
    }

    /// <summary>Closes a list whose gap is scrolled away.</summary>
    protected override void LateUpdate()
    {
        if (_gap.Live is { } gap && Vector3.Distance(gap.Object.Position, _place) > Distance) Close();
    }

    protected override void Destroyed() => AutomationManager.Instance.Live?.Remove(this, trackRemoval: false);

    void OnGapTapped(object? sender, GameObjectArgs e) => Choose(_passage.IdOf(e.GameObject));

    void OnOptionTapped(object? sender, PointerEventArgs e)
    {
        if (_gap.Live is not { } gap) return;
        var hadFocus = Focus.IsShown;
        Close();
        Write(gap, ((Clickable)sender!).Object.Name);
        if (hadFocus) Focus.Set(_passage.Phrases[Index].Object); // which is another thing with another word
    }

    void Write(Phrase gap, string word)
    {
        (Word, Index) = (word, _passage.Phrases.ToList().IndexOf(gap));
        _text.Fill(gap.Id, word);
        gap.State = PhraseState.Chosen;
        _passage.Sign(gap, null);
        Refresh();
        _text._activityFsm.Send("Filled");
    }

    /// <summary>Shows the text with what has changed in its gaps.</summary>
    void Refresh()
    {
        _passage.Refresh();
        OpenGaps();
        NameGaps();
    }

    /// <summary>Lets gaps be filled: those with wrong words can be changed, too.</summary>
    void OpenGaps()
    {
        foreach (var gap in _passage.Phrases) gap.IsOpen = gap.State != PhraseState.Right;
    }

    /// <summary>
    /// Names the gaps for the screen reader. Gaps that can't be seen yet are named only as gaps, since the reader says their sentence
    /// anyway.
    /// </summary>
    void NameGaps()
    {
        foreach (var gap in _passage.Phrases.Where(gap => gap.State == PhraseState.Plain))
            gap.Object.Get<ScreenReaderElement>()!.Text = _text.SentenceOf(gap.Id);
    }

    void Show(Phrase gap, bool isRight)
    {
        gap.State = isRight ? PhraseState.Right : PhraseState.Wrong;
        _passage.Sign(gap, isRight);
    }

    void Close()
    {
        _saying?.Stop();
        foreach (var option in _options) option.Object.LocalScale = Vector3.One;
        var hadFocus = Focus.Current is { } focused && focused.IsBelow(_list);
        _list.IsActive = false;
        if (hadFocus && _gap.Live is { } gap) Focus.Set(gap.Object, Focus.IsShown);
        _gap.Live?.Tint = null;
        _gap = null;
    }

    /// <summary>Places the menu below the gap, or above it where there is no room.</summary>
    void Place(Phrase gap)
    {
        _place = gap.Object.Position;
        var corners = gap._grounds[0].Object.Rectangle!.WorldCorners();
        var (lower, upper) = (corners[0], corners[1]);
        var (half, height) = (_size.X / 2, _size.Y);
        var top = lower.Y - Distance - height >= Bottom ? lower.Y - Distance : upper.Y + Distance + height;
        _list.Position = _list.Position with { X = Math.Clamp(lower.X + half, half - Side, Side - half), Y = top };
        _mist.LocalPosition = _mist.LocalPosition with { X = _passage.View!.Object.Position.X - _list.Position.X };
    }

    static string RecordOf(int gap) => (gap + 1).ToString(CultureInfo.InvariantCulture);
}
