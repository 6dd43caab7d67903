namespace NV.Engine;

/// <summary>Shows options below each other, of which one or several are right.</summary>
public class ToggleList : ToggleAnswers
{
    internal ToggleElement _elementPrefab = null!;

    /// <summary>Holds the options; the list itself if none is given.</summary>
    internal LayoutGroup? _layout;

    /// <summary>Whether only one option is on at a time.</summary>
    internal bool _RadioButtonBehavior;

    /// <summary>Whether highlights colour the texts, too.</summary>
    internal bool _highlightText;

    /// <summary>A highlight behind the text is never stronger than this.</summary>
    const float StrongestHighlight = 0.25f;

    readonly List<ToggleElement> _elements = [];

    /// <summary>The options as they stand, from the top.</summary>
    List<string> _offered = [];

    public override List<string> OfferedTexts => _offered;

    private protected override IReadOnlyList<ToggleCell> Cells => _elements;

    LayoutGroup Layout => _layout.Live ?? Get<LayoutGroup>()!;

    /// <summary>Shows other options; they stand in their places one frame later.</summary>
    /// <param name="elementNames">Left out, they are called "line0", "line1" and so on.</param>
    public IEnumerator<Wait> Setup(string[] lines, bool[] correctState, string[]? elementNames,
        bool shouldShuffle)
    {
        CorrectState = [.. correctState];
        foreach (var element in _elements) element.Object.Destroy();
        _elements.Clear();
        foreach (var (i, line) in lines.Index()) AddElement(line, elementNames?.ElementAtOrDefault(i));
        var shown = GetElementsAsGameObjects().ToList();
        if (shouldShuffle) shown.Shuffle();
        _offered = [.. shown.Select(option => option.Get<ToggleElement>()!.Text.Text)];
        yield return Wait.Frame;
        SetHeight(_elements.Sum(element => element.Object.Rectangle!.Size.Y + Layout.Padding));
        Layout.Layout(shown);
        TrackAutomation();
    }

    /// <summary>Shows other options for machines, which need not wait. Options without names are always shuffled.</summary>
    public void SetupInParallel(string[] lines, bool[] correctState, string[]? elementNames, bool shouldShuffle) =>
        Start(Setup(lines, correctState, elementNames, shouldShuffle || elementNames == null));

    public ToggleElement AddElement(string text, string? elementName)
    {
        var option = _elementPrefab.Object.Copy(Layout.Object, name: elementName ?? $"line{_elements.Count}");
        var element = option.Get<ToggleElement>()!;
        var toggle = element._toggle;
        (toggle._excludeFromGroup, toggle._useSelectionState, toggle._toggle) = (!_RadioButtonBehavior, true, !_RadioButtonBehavior);
        if (_RadioButtonBehavior && elementName != null) toggle.Object.Name = elementName;
        option.IsActive = true;
        element.Write(text);
        _elements.Add(element);
        return element;
    }

    public SceneObject[] GetElementsAsGameObjects() => [.. _elements.Select(element => element.Object)];

    public void SetAnswerCorrect(int answerId) => _elements[answerId].SetAnswers(true);

    public override void HighlightAll(ElementType type, Color color, bool forceClick, bool additive)
    {
        var behind = type == ElementType.Off ? Color.Clear : color.WithAlpha(Math.Clamp(color.A, 0, StrongestHighlight));
        foreach (var (i, element) in _elements.Index())
        {
            if (type is ElementType.All or ElementType.Off || type == (CorrectState[i] ? ElementType.Correct : ElementType.Incorrect))
            {
                element.Highlight(behind);
                if (_highlightText) element.Text.HighlightAll(color);
                if (forceClick && type != ElementType.Correct) element.Open(true);
                continue;
            }
            if (forceClick) element.Open(false);
            if (_highlightText) element.Text.HighlightAll(Color.Black);
            if (!additive) element.Highlight(Color.Clear);
        }
    }

    protected override string TextOf(int answer) => _elements[answer].Text.Text;
}
