namespace NV.Activities;

/// <summary>Words in boxes, of which several are to be found. Boxes that are switched off don't count.</summary>
public class WordBoxes : ToggleAnswers
{
    internal ToggleElement[] _boxes = [];

    /// <summary>How many words are to be found. They stand in the first boxes until these are mixed.</summary>
    internal int _targets;

    /// <summary>The width of a whole row, and of the gap between two boxes.</summary>
    internal float _width, _gap;

    ToggleElement[] _shown = [];

    private protected override IReadOnlyList<ToggleCell> Cells => _shown;

    /// <summary>Begins a question, with the boxes in any order.</summary>
    public void Deal()
    {
        _shown = [.. _boxes.Where(box => box.Object.IsActive)];
        CorrectState = [.. _shown.Select(box => Array.IndexOf(_boxes, box) < _targets)];
        foreach (var box in _shown)
        {
            box.Clear();
            box.Open(true);
        }
        var mixed = _shown.ToList();
        mixed.Shuffle();
        var step = _boxes[0].Object.Rectangle!.Size + new Vector2(_gap);
        var rows = (int)Math.Ceiling(mixed.Count / Math.Floor((_width + _gap) / step.X));
        var columns = (mixed.Count + rows - 1) / rows;
        foreach (var (i, box) in mixed.Index())
        {
            var inRow = Math.Min(columns, mixed.Count - i / columns * columns);
            box.Object.Rectangle!.AnchoredPosition = new Vector2(i % columns - (inRow - 1) / 2f, (rows - 1) / 2f - i / columns) * step;
        }
        TrackAutomation();
    }

    public override void HighlightAll(ElementType type, Color color, bool forceClick, bool additive)
    {
        foreach (var (i, box) in _shown.Index())
            if (type == ElementType.All || type == (CorrectState[i] ? ElementType.Correct : ElementType.Incorrect)) box.Highlight(color);
            else if (!additive) box.Highlight(Color.Clear);
    }

    protected override string TextOf(int answer) => _shown[answer].Text.Text;
}
