namespace NV.Activities;

/// <summary>A table whose cells have a text, and perhaps a picture. One of them is missing until the child has found it.</summary>
public class TableOfTimes : Component
{
    const float Between = 0.1f, FlyTime = 0.45f;

    internal TimeSeekers2 _script = null!;

    /// <summary>The picture that stands where the missing cell will be.</summary>
    internal Sprite _gap = null!;
    internal Vector2 _size;

    SceneObject[] _cells = [];

    /// <summary>Lays out what the script has written.</summary>
    /// <param name="isVertical">Rows become columns, which stand side by side.</param>
    public IEnumerator<Wait> Lay(SceneObject?[] cells, bool isVertical)
    {
        _cells = [.. cells.OfType<SceneObject>()];
        const float Heading = 0.6f; // the height of a row without pictures, beside that of others
        var entries = _cells.Length / 2;
        float[] heights = [.. _cells.Index().GroupBy(cell => isVertical ? cell.Index % 2 : cell.Index / 2,
            cell => !cell.Item.IsActive || cell.Item.Children[1].IsActive).Select(pictures => pictures.Contains(true) ? 1 : Heading)];
        foreach (var (i, cell) in _cells.Index())
        {
            var (column, row, columns) = isVertical ? (i / 2, i % 2, entries) : (i % 2, i / 2, 2);
            var unit = _size / new Vector2(columns, heights.Sum());
            var size = unit * new Vector2(1, heights[row]) - new Vector2(Between);
            cell.LocalPosition = new((column + 0.5f) * unit.X - _size.X / 2,
                _size.Y / 2 - (heights[..row].Sum() + heights[row] / 2) * unit.Y, 0);
            cell.Get<Sprite>()!.Size = size;
            Arrange(cell, size);
            if (!cell.IsActive) (_gap.Object.LocalPosition, _gap.Size) = (cell.LocalPosition, size);
            else if (cell.Children[1].IsActive)
            {
                yield return LoadPicture(cell);
                _script.ResizeIcon(cell.Children[1]);
            }
        }
    }

    /// <summary>Lets those words stand out that help to find the answer.</summary>
    public void Help(SmartText question, string[] fragments)
    {
        foreach (var fragment in fragments) Mark(question, fragment, 0);
        foreach (var cell in _cells)
            if (_script.GetTableWordsToHighlight(cell) is { Length: > 0 } words)
                Mark(cell.Children[0].Get<SmartText>()!, words, _script.GetTableWordsHighlightIndex(cell));

        static void Mark(SmartText text, string words, int occurrence)
        {
            if (text.Text.IndexOfWordOccurrence(words, occurrence) is >= 0 and var start)
                text.HighlightSubstring(start, words.Length, null, true, HighlightType.Mark);
        }
    }

    /// <summary>Lets the missing cell come to its place.</summary>
    /// <param name="from">Where the child has found it.</param>
    public IEnumerator<Wait> Complete(string text, SceneObject from)
    {
        if (Array.Find(_cells, cell => !cell.IsActive) is not { } missing) yield break;
        missing.Children[0].Get<SmartText>()!.Text = text;
        missing.IsActive = true;
        var place = missing.Position;
        missing.Position = from.Position with { Z = place.Z - 1 };
        yield return LoadPicture(missing);
        _script.ResizeIcon(missing.Children[1]);
        Tween.Move(missing, place, FlyTime).Ease(Ease.InOutCubic);
        yield return Wait.Seconds(FlyTime);
        _gap.Object.IsActive = false;
        missing.Jump(0.15f);
    }

    Routine LoadPicture(SceneObject cell) => Start(cell.Children[1].Get<Illustration>()!.Show(cell.Children[0].Get<SmartText>()!.Text));

    /// <summary>A picture stands on the left of its word, or above it where there is more height than width.</summary>
    static void Arrange(SceneObject cell, Vector2 size)
    {
        const float Icon = 0.75f, Edge = 0.12f;
        var (text, icon) = (cell.Children[0], cell.Children[1]);
        var label = text.Get<Label>()!;
        var isWide = size.X > size.Y;
        var room = !icon.IsActive ? default : isWide ? new Vector2(Icon + Edge / 2, 0) : new(0, Icon + Edge);
        label.BoxSize = size - room - new Vector2(2 * Edge, 0);
        text.LocalPosition = new(room.X / 2, -room.Y / 2, 0);
        icon.LocalPosition = isWide ? new((Icon - size.X) / 2 + Edge, 0, 0) : new(0, (size.Y - Icon) / 2 - 2 * Edge, 0);
    }
}
