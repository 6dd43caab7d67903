using System.Globalization;

namespace NV.Engine;

/// <summary>
/// Lines of a text, words or whole sentences, are chosen by tapping them where they stand. Each is a link of the <see
/// cref="LinkedPassage"/> beside it, whose id is the line's number.
/// </summary>
public class MultiSelectText : MultiAnswerBase
{
    public Color CorrectColor = new(0, 1, 0), IncorrectColor = new(1, 0, 0), DisabledColor = new(0.5f, 0.5f, 0.5f),
        SelectedColor = new(1, 0.92156863f, 0.015686275f);

    /// <summary>The colour behind all lines that have no other, where highlights are boxes.</summary>
    public Color BoxColor = new(0.5f, 0.5f, 0.5f);

    /// <summary>What a highlight colours: the letters, or a box behind them.</summary>
    internal HighlightType highlightType = HighlightType.Mark;

    private protected readonly List<string> _lines = [];
    private protected readonly List<SelectionState> _selected = [];

    /// <summary>Lines that the text lacks. Nobody can tap them, so that they are never right.</summary>
    int[] _missing = [];

    SmartText? _text;

    /// <summary>Lines that are handed in, <see cref="Correct"/> or <see cref="Wrong"/>, can't be tapped any more.</summary>
    public enum SelectionState { Selected, NotSelected, Correct, Wrong }

    /// <summary>Raised when a line has got the colour that was asked for.</summary>
    public event EventHandler? OnHighlight;

    public IReadOnlyList<string> Lines => _lines;

    /// <summary>What a phrase of its passage says.</summary>
    public string LineOf(Phrase phrase) => _lines[NumberOf(phrase)];

    public int NumberJustSelected => JustSelected.Count();

    private protected IEnumerable<int> JustSelected =>
        Enumerable.Range(0, _selected.Count).Where(line => _selected[line] == SelectionState.Selected).ToList();

    private protected SmartText Text => _text.Live ?? (_text = Get<SmartText>()!);
    private protected LinkedPassage Passage => Get<LinkedPassage>()!;

    /// <summary>
    /// Shows a text. A line that it has several times is listed as often, one after the other unless the caller has done so. The text's own
    /// links don't count.
    /// </summary>
    /// <param name="corrects">Left out, no line is right.</param>
    /// <param name="doNotTrack">The auto-player leaves it alone.</param>
    /// <param name="enableMultiSelect">Without effect: any number of lines can be chosen.</param>
    public void Setup(string text, string[] lines, bool[]? corrects, bool doNotTrack, bool enableMultiSelect)
    {
        var tagged = new TaggedText(SmartText.WithoutLinks(text));
        lines = Array.ConvertAll(lines, Plain);
        string[] phrases = [.. lines.Distinct()];
        var places = tagged.Text.FindPhrases(phrases);
        _lines.Clear();
        CorrectState = [];
        foreach (var (i, line) in lines.Index())
        {
            var isFirst = !_lines.Contains(line);
            var missing = isFirst ? places.Count(place => phrases[place.Phrase] == line) - lines.Count(other => other == line) : 0;
            for (var copy = 0; copy <= Math.Max(missing, 0); copy++)
            {
                _lines.Add(line);
                CorrectState.Add(corrects?.ElementAtOrDefault(i) ?? false);
            }
        }
        _selected.Clear();
        _selected.AddRange(_lines.Select(static _ => SelectionState.NotSelected));

        var numbers = phrases.Select(phrase => new Queue<int>(Enumerable.Range(0, _lines.Count).Where(i => _lines[i] == phrase))).ToList();
        Passage.Show(tagged.Wrap(places.Select(place => (place.Place, $"<link=\"{numbers[place.Phrase].Dequeue()}\">")), "</link>"));
        Passage.Ground = BoxColor;
        _missing = [.. numbers.SelectMany(static left => left)];
        foreach (var line in _missing) Log.Warning($"'{_lines[line]}' isn't in the text, and can't be chosen.");
        var asked = CorrectState;
        SetRight(line => asked[line]);
        if (!doNotTrack) TrackAutomation();
    }

    public override List<bool> GetStudentAnswers() => [.. _selected.Select(IsChosen)];

    /// <summary>What is chosen and not yet handed in.</summary>
    public List<bool> GetSubmittedAnswers() => [.. _selected.Select(static state => state == SelectionState.Selected)];

    public int GetSubmittedCorrects() => GetSubmittedAnswers().Zip(CorrectState).Count(static answer => answer is (true, true));

    public override void SetAnswerOn(int answerId, bool on, bool keepCorrects)
    {
        if (!keepCorrects || _selected[answerId] != SelectionState.Correct)
            _selected[answerId] = on ? SelectionState.Selected : SelectionState.NotSelected;
        HighlightAll(ElementType.On, SelectedColor, false, false);
    }

    public virtual void UnSelect()
    {
        Change(SelectionState.Selected, static _ => SelectionState.NotSelected);
        HighlightAll(ElementType.Correct, CorrectColor, false, false);
    }

    public override void LockInAnswers()
    {
        HandIn();
        HighlightAll(ElementType.On, CorrectColor, false, false);
    }

    public override void RevealRest() => Passage.RevealNext();

    public override void ShowRight()
    {
        for (var i = 0; i < _lines.Count; i++)
            _selected[i] = CorrectState[i] ? SelectionState.Correct : SelectionState.NotSelected;
        HighlightAll(ElementType.On, CorrectColor, false, false);
        foreach (var phrase in Passage.Phrases)
        {
            phrase.IsOpen = false;
            Passage.Sign(phrase, CorrectState[NumberOf(phrase)] ? true : null);
        }
        if (Passage.Phrases.FirstOrDefault(phrase => CorrectState[NumberOf(phrase)]) is { } right)
            Passage.View?.Reveal(right.Object.Rectangle!);
    }

    public override void HighlightAll(ElementType type, Color color, bool forceClick, bool additive)
    {
        if (!additive && highlightType == HighlightType.Color) Text.UnHighlight(HighlightType.Color);
        for (var i = 0; i < _lines.Count; i++)
        {
            if (forceClick && !CorrectState[i]) _selected[i] = SelectionState.Wrong;
            var state = _selected[i];
            var isAsked = state != SelectionState.Correct && type switch
            {
                ElementType.On => state == SelectionState.Selected,
                ElementType.Incorrect => !CorrectState[i] && state == SelectionState.Selected,
                ElementType.Correct => CorrectState[i],
                ElementType.All => true,
                _ => false,
            };
            Paint(i, isAsked ? color : state switch
            {
                SelectionState.Correct => CorrectColor,
                SelectionState.Wrong => DisabledColor,
                _ => null as Color?,
            }, additive);
            if (isAsked) OnHighlight.RaiseEvent(this, EventArgs.Empty);
        }
    }

    /// <summary>Gives one line another colour.</summary>
    /// <param name="previous">A line with any other colour stays as it is.</param>
    public void HighlightOne(int line, HighlightType type, Color previous, Color color)
    {
        foreach (var phrase in PhrasesOf(line))
            if ((phrase.Tint ?? BoxColor) == previous) Paint(phrase, color, type);
    }

    /// <summary>Whether a place of a text lies within a tag.</summary>
    public static bool IsSubstringPartOfTag(string text, int startIndex) => startIndex < text.Length
        && text.LastIndexOf('<', startIndex) is >= 0 and var open && text.LastIndexOf('>', startIndex) is var close
        && (open > close || close == startIndex) && text.IndexOf('>', startIndex) is >= 0 and var end
        && text.IndexOf('<', startIndex) is var next && (next < 0 || next > end || next == startIndex);

    public override void Automate(bool useCorrect) => Select(Picks(useCorrect));

    public override IEnumerable<HandMove> Moves(bool useCorrect) =>
        MovesTo(Picks(useCorrect));

    protected override void Created()
    {
        Text.OnWordSelected += OnWordSelected;
        Passage.IsWanted = phrase => CorrectState[NumberOf(phrase)] && _selected[NumberOf(phrase)] == SelectionState.NotSelected;
    }

    protected override void Destroyed()
    {
        _text.Live?.OnWordSelected -= OnWordSelected;
        base.Destroyed();
    }

    /// <summary>Called when a line was tapped, whose number is the word.</summary>
    protected virtual void OnWordSelected(object? sender, WordInstanceArgs args)
    {
        if (TappedLine(args) is not { } line) return;
        _selected[line] = _selected[line] == SelectionState.Selected ? SelectionState.NotSelected : SelectionState.Selected;
        ShowSelected();
    }

    protected override string TextOf(int answer) => _lines[answer];

    private protected void SetRight(Func<int, bool> isRight) =>
        CorrectState = [.. Enumerable.Range(0, _lines.Count).Select(line => isRight(line) && !_missing.Contains(line))];

    private protected void ShowSelected() => HighlightAll(ElementType.On, Text.HighlightColor, false, false);

    private protected void Select(IEnumerable<int> lines)
    {
        foreach (var line in lines) _selected[line] = SelectionState.Selected;
        ShowSelected();
    }

    /// <summary>The line that was tapped; null for a word that is no line, and for one that was handed in.</summary>
    private protected int? TappedLine(WordInstanceArgs args) => int.TryParse(args.Word, CultureInfo.InvariantCulture, out var line)
        && line >= 0 && line < _selected.Count && _selected[line] <= SelectionState.NotSelected ? line : null;

    private protected void Change(SelectionState from, Func<int, SelectionState> to)
    {
        for (var i = 0; i < _selected.Count; i++)
            if (_selected[i] == from) _selected[i] = to(i);
    }

    private protected void HandIn()
    {
        foreach (var phrase in Passage.Phrases)
            if (_selected[NumberOf(phrase)] == SelectionState.Selected) Passage.Sign(phrase, CorrectState[NumberOf(phrase)]);
        Change(SelectionState.Selected, line => CorrectState[line] ? SelectionState.Correct : SelectionState.Wrong);
    }

    private protected IEnumerable<HandMove> MovesTo(IEnumerable<int> lines) =>
        lines.Select(line => new HandMove(PhrasesOf(line).First().Object));

    IEnumerable<int> Picks(bool useCorrect)
    {
        var open = Enumerable.Range(0, _lines.Count).Except(_missing).Where(i => _selected[i] == SelectionState.NotSelected).ToList();
        var right = open.FindAll(i => CorrectState[i]);
        return useCorrect ? right : SomeWrong(open, right);
    }

    /// <summary>As many lines as there are right ones, but wrong ones if possible; one is right where there are few others.</summary>
    static IEnumerable<int> SomeWrong(List<int> open, List<int> right)
    {
        var wrong = open.Except(right).ToList();
        wrong.Shuffle();
        right.Shuffle();
        var first = right.Count > 1 && right.Count >= open.Count / 2 ? 1 : 0;
        return [.. right.Take(first).Concat(wrong).Concat(right.Skip(first)).Take(right.Count)];
    }

    private protected void Paint(int line, Color? color, bool additive)
    {
        foreach (var phrase in PhrasesOf(line))
        {
            phrase.IsOpen = _selected[line] <= SelectionState.NotSelected;
            if (phrase.IsOpen) Passage.Sign(phrase, null);
            phrase.Object.Get<ScreenReaderElement>()?.IsChosen = _selected[line] == SelectionState.Selected;
            if (color != null || !additive) Paint(phrase, color, highlightType);
        }
    }

    void Paint(Phrase phrase, Color? color, HighlightType type)
    {
        if (type == HighlightType.Mark) phrase.Tint = color == BoxColor ? null : color;
        else if (color != null) Text.HighlightSubstring(phrase.First, phrase.Count, color, additive: true);
    }

    IEnumerable<Phrase> PhrasesOf(int line) => Passage.Phrases.Where(phrase => NumberOf(phrase) == line);

    /// <summary>A line without tags: lines are known by their words, however these are printed.</summary>
    private protected static string Plain(string line) => new TaggedText(line).Text;

    static int NumberOf(Phrase phrase) => int.Parse(phrase.Id, CultureInfo.InvariantCulture);

    static bool IsChosen(SelectionState state) => state is SelectionState.Selected or SelectionState.Correct;
}
