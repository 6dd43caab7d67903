using System.Globalization;
using System.Text.RegularExpressions;
using NVEAutomation;

namespace NV.Engine;

public class IndexEventArgs : EventArgs
{
    /// <summary>The number of the line.</summary>
    public int Index;
}

/// <summary>
/// Lets the student pick the sentences of a passage that answer a question: one, which gives way to the next, or several up to a limit.
/// </summary>
public class TextParts : MultiSelectText, IAutomatableInSteps
{
    const string SentenceEnds = ".?!";
    const int NoLimit = 100000;

    /// <summary>Whether a tap on the line that is chosen already is reported, too.</summary>
    public bool AlwaysSendEvents;

    int _correctsToFind = NoLimit;
    bool _finishedAutomating, _usingBox;

    /// <summary>Raised when a line was tapped.</summary>
    public event EventHandler<IndexEventArgs>? LineClicked;

    /// <summary>Whether more than one line can be chosen.</summary>
    public bool MultiSelect { get; set; }

    public bool DoneAutomating => _finishedAutomating;

    /// <summary>The sentences of a text, each without what stands before its first word.</summary>
    /// <param name="extraBreakOn">Signs that end one, too, as a colon does then.</param>
    public static List<string> SentencesOf(string text, string? extraBreakOn)
    {
        var ends = string.IsNullOrEmpty(extraBreakOn) ? SentenceEnds
            : SentenceEnds + ":" + Regex.Replace(extraBreakOn, @"[\\\]^-]", @"\$&");
        return [.. Regex.Matches(Plain(text), $@"\b(.+?[{ends}])", RegexOptions.None, TimeSpan.FromSeconds(1))
            .Select(match => match.Value)];
    }

    /// <summary>Offers all sentences; none of them is right yet.</summary>
    public void Setup(string text, string? extraBreakOn)
    {
        Setup(text, [.. SentencesOf(text, extraBreakOn)], null, false, false, false);
        SetCorrectIndex(-1);
    }

    /// <param name="correctLines">With several of them, several can be chosen.</param>
    /// <param name="highlightWithBox">What is chosen gets a box; else it is coloured as before.</param>
    /// <param name="limitAnswers">No more can be chosen than there are right ones.</param>
    public void Setup(string text, string[] lines, string[]? correctLines, bool doNotTrack, bool highlightWithBox,
        bool limitAnswers)
    {
        _usingBox = highlightWithBox;
        if (highlightWithBox) highlightType = HighlightType.Mark;
        Begin(text, lines, doNotTrack);
        SetCorrectLines(correctLines);
        MultiSelect = NumberOfCorrectAnswers > 1;
        if (limitAnswers && correctLines != null) _correctsToFind = NumberOfCorrectAnswers;
    }

    public void Setup(string text, string[] lines, int correctLine)
    {
        Begin(text, lines, doNotTrack: false);
        SetCorrectIndex(correctLine);
    }

    /// <param name="selectedColor">Of what the student has chosen.</param>
    public void SetColors(Color boxColor, Color correctColor, Color disabledColor, Color selectedColor)
    {
        (BoxColor, CorrectColor, DisabledColor) = (boxColor, correctColor, disabledColor);
        Text.HighlightColor = selectedColor;
    }

    public int GetCorrectsToFind() => _correctsToFind;
    public void UpdateCorrectsToFind(int correctsFound) => _correctsToFind -= correctsFound;

    /// <summary>Says which lines are right, each wherever the text has it.</summary>
    public void SetCorrectLines(string[]? correctLines)
    {
        if (correctLines == null) return;
        var right = Array.ConvertAll(correctLines, Plain);
        SetRight(line => right.Contains(_lines[line]));
    }

    public void SetCorrectLine(string line) => SetCorrectIndex(IndexOfLine(line, 0));

    /// <summary>Makes one line the only right one; none with −1.</summary>
    public void SetCorrectIndex(int index) => SetRight(line => line == index);

    /// <summary>The number of the first line that says this, from a number on; −1 if there is none.</summary>
    public int IndexOfLine(string line, int i) => i < _lines.Count ? _lines.IndexOf(Plain(line), i) : -1;

    /// <summary>Sets the state of a line, which shows once something is highlighted.</summary>
    public void SetAnswerState(int answerId, SelectionState state) => _selected[answerId] = state;

    public void SetLineState(string line, SelectionState state)
    {
        if (IndexOfLine(line, 0) is >= 0 and var found) SetAnswerState(found, state);
    }

    public void UnSelectAndDisable()
    {
        HandIn();
        HighlightAll(ElementType.Correct, CorrectColor, false, false);
        HighlightAll(ElementType.Incorrect, IncorrectColor, false, false);
    }

    public void DisableAllIncorrects()
    {
        for (var i = 0; i < _selected.Count; i++)
            if (!CorrectState[i]) _selected[i] = SelectionState.Wrong;
        HighlightAll(ElementType.Incorrect, IncorrectColor, false, false);
    }

    /// <summary>Chooses a line, or takes that back. Boxes behind other lines keep their colours.</summary>
    public void HighlightIndex(int index, Color color)
    {
        if (_selected[index] > SelectionState.NotSelected) return;
        var isChosen = _selected[index] == SelectionState.NotSelected;
        _selected[index] = isChosen ? SelectionState.Selected : SelectionState.NotSelected;
        if (highlightType == HighlightType.Mark) Paint(index, isChosen ? color : null as Color?, additive: false);
        else HighlightAll(ElementType.On, color, false, false);
    }

    /// <summary>The numbers of all lines as they stand in the text.</summary>
    public List<int> GetLinkList() => [.. Text.GetAllLinkTags().Select(id => int.Parse(id, CultureInfo.InvariantCulture))];

    public override void Automate(bool useCorrect)
    {
        if (HasChosen) return;
        Change(SelectionState.Selected, static _ => SelectionState.NotSelected); // somebody has begun to choose
        _finishedAutomating = MultiSelect ? useCorrect : !_usingBox; // else it may be asked once more
        base.Automate(useCorrect);
    }

    public override IEnumerable<HandMove> Moves(bool useCorrect)
    {
        if (HasChosen) yield break;
        foreach (var move in MovesTo(JustSelected)) yield return move;
        foreach (var move in base.Moves(useCorrect)) yield return move;
    }

    /// <summary>Begins a question, so that nothing is left of the one before.</summary>
    void Begin(string text, string[] lines, bool doNotTrack)
    {
        (_finishedAutomating, _correctsToFind) = (false, NoLimit);
        Setup(text, lines, null, doNotTrack, true);
    }

    bool HasChosen => NumberJustSelected > 0 && IsAnswered;

    protected override void OnWordSelected(object? sender, WordInstanceArgs args)
    {
        if (TappedLine(args) is not { } line) return;
        var wasSelected = _selected[line] == SelectionState.Selected;
        if (MultiSelect)
        {
            if (wasSelected || NumberJustSelected < _correctsToFind) HighlightIndex(line, Text.HighlightColor);
        }
        else
        {
            Change(SelectionState.Selected, static _ => SelectionState.NotSelected);
            Select([line]);
            if (wasSelected && !AlwaysSendEvents) return;
        }
        LineClicked.RaiseEvent(this, new() { Index = line });
    }
}
