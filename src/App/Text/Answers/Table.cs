using NV.Activities;
using NV.Input;

namespace NV.Engine;

/// <summary>
/// Says which row goes with which column: there is an answer wherever two of them cross, and any number may be right. Fields are counted
/// with the titles, answers without, both row by row.
/// </summary>
public class Table : ToggleAnswers
{
    internal TableElement _elementPrefab = null!;
    internal Color _TableColor = Color.White;

    Grid _layout = null!;
    int _numberOfColumns = 3;
    List<TableElement> _elements = [], _choices = [];

    private protected override IReadOnlyList<ToggleCell> Cells => _choices;
    private protected override bool ForgivesWrong => true;

    /// <param name="corrects">Left out, nothing is right.</param>
    public void Setup(string[] Columns, string[] Rows, bool[]? corrects)
    {
        CorrectState = [.. corrects ?? new bool[Columns.Length * Rows.Length]];
        _layout.Columns = _numberOfColumns = Columns.Length + 1;
        foreach (var element in _elements) element.Object.Destroy();
        _elements = [];
        AddElement("");
        foreach (var title in Columns) AddElement(title);
        foreach (var title in Rows)
        {
            AddElement(title);
            foreach (var _ in Columns) AddElement("", false);
        }
        SetHeight(_layout.PreferredSize.Y);
        if (Object.IsActiveInScene) Start(MakeTitlesEqual());
        _choices = _elements.FindAll(element => element.Type == TableElement.FieldType.Toggle);
        foreach (var (i, choice) in _choices.Index())
            choice.Clickable.Object.GetOrAdd<ScreenReaderElement>().Text = $"{Rows[i / Columns.Length]}, {Columns[i % Columns.Length]}";
        TrackAutomation();
    }

    /// <param name="isChecked">Whether an answer is on; left out for a title.</param>
    public TableElement AddElement(string text, bool? isChecked = null)
    {
        var place = _elements.Count;
        var field = _elementPrefab.Object.Copy(Object, name: $"({place / _numberOfColumns},{place % _numberOfColumns})");
        field.IsActive = true;
        var element = field.Get<TableElement>()!;
        element.BgColor = _TableColor;
        element.Show(TableElement.FieldType.None);
        if (text != "") element.Text = text;
        else if (isChecked is { } isOn)
        {
            element.Show(TableElement.FieldType.Toggle);
            element.On = isOn;
        }
        _elements.Add(element);
        return element;
    }

    public TableElement? GetAt(int x, int y) => _elements.ElementAtOrDefault(x + y * _numberOfColumns);

    public void SetColor(Color color, int x, int y) => GetAt(x, y)?.BgColor = color;
    public void HighlightAt(int x, int y, Color color) => SetColor(color, x, y);
    public void UnhighlightAt(int x, int y) => SetColor(_TableColor, x, y);
    public void UnhilightAll() => SetColorAll(_TableColor);

    public void SetColorAll(Color color)
    {
        foreach (var element in _elements) element.BgColor = color;
    }

    public void HighlightRow(int row, Color color)
    {
        for (var x = 0; x < _numberOfColumns; x++) SetColor(color, x, row);
    }

    public void HighlightColumn(int column, Color color)
    {
        for (var y = 0; y < _elements.Count / _numberOfColumns; y++) SetColor(color, column, y);
    }

    /// <summary>Lets the student click one field, which moves the activity on.</summary>
    public Clickable? SetClickableActive(int x, int y, Color color)
    {
        if (GetAt(x, y) is not { } element) return null;
        element.Open(true);
        element.BgColor = color;
        element.Object.GetOrAdd<CorrectAnswer>().AdvanceActivity = true;
        return element.Clickable;
    }

    public void SetChoicesEnabled(bool enabled)
    {
        foreach (var choice in _choices) choice.Open(enabled);
    }

    public override void HighlightAll(ElementType type, Color color, bool forceClick, bool additive)
    {
        foreach (var (i, choice) in _choices.Index())
        {
            if (forceClick && !CorrectState[i]) choice.Open(true);
            if (type == ElementType.All || type == (CorrectState[i] ? ElementType.Correct : ElementType.Incorrect))
            {
                choice.BgColor = color;
                continue;
            }
            if (forceClick) choice.Open(false);
            if (!additive) choice.BgColor = _TableColor;
        }
    }

    /// <summary>Makes the words in all fields equally large, once these have their sizes.</summary>
    IEnumerator<Wait> MakeTitlesEqual()
    {
        const float Unit = 0.1f; // of the interface, in which a font size is smaller than in the world
        yield return Wait.Frame;
        WordPicture.MakeEqual(_elements.Where(element => element.Type == TableElement.FieldType.Text).Select(element => element._text),
            Unit);
    }

    protected override void Created() => _layout = Get<Grid>()!;

    protected override string TextOf(int answer)
    {
        var columns = _numberOfColumns - 1;
        return $"{GetAt(0, answer / columns + 1)!.Text} > {GetAt(answer % columns + 1, 0)!.Text}";
    }
}
