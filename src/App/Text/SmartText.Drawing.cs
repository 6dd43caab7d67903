namespace NV.Common;

/// <summary>What is drawn over the text and is no part of it.</summary>
public partial class SmartText
{
    /// <summary>How much larger than its word the highlight box is.</summary>
    const float BoxGrowth = 1.1f;

    /// <summary>Measures of an underline count in these parts of the font size.</summary>
    const float UnderlineUnit = 1 / 90f;

    static readonly Color _boxColor = new(0, 1, 0, 0.5f);

    RoundedBox? _highlightBox;

    /// <summary>Lays the label's one box over a word.</summary>
    public void HighlightBox(string word, int occurrence, Color? color, bool caseInsensitive)
    {
        var layout = TextComponent.Layout;
        var comparison = caseInsensitive ? StringComparison.OrdinalIgnoreCase : StringComparison.Ordinal;
        if (layout.Words.Where(found => found.Text.Equals(word, comparison)).ElementAtOrDefault(occurrence) is not { Count: > 0 } boxed)
            return;
        var area = layout.BoxOf(boxed.First, boxed.Count);
        var box = _highlightBox.Live ?? (_highlightBox = Draw("HighlightBox"));
        (box.Area, box.Radius) = (Rect.FromCenter(area.Center, area.Size * BoxGrowth), area.Height / 4);
        box.Color = color ?? _boxColor;
        box.Object.IsActive = true;
    }

    public void HighlightBoxOff()
    {
        if (_highlightBox.Live is { } box) box.Object.IsActive = false;
    }

    /// <summary>Draws a line under some letters from the left, and takes it away from there, each in half of the time.</summary>
    /// <param name="yOffsetPercentage">How much higher the line lies.</param>
    /// <param name="underlineStartIndex">Counts in the text with all tags but those of colours.</param>
    /// <param name="useMeshBoundsToPositionUnderline">Below the lowest letter instead of on the line of writing.</param>
    public IEnumerator<Wait> UnderlineWordFragment(string fragmentToUnderline, Color color, float thickness, bool roundedCorners,
        float duration, int underlineStartIndex, float yOffsetPercentage, bool useMeshBoundsToPositionUnderline)
    {
        var source = GetBaseText(true, null);
        var found = IndexOfViewableCharacters(source, fragmentToUnderline, underlineStartIndex, StringComparison.OrdinalIgnoreCase);
        if (found < 0) yield break;

        var layout = TextComponent.Layout;
        var first = layout.CharacterOfSource(found);
        var letters = layout.Characters[first..layout.CharacterOfText(layout.TextOf(first) + fragmentToUnderline.Length)];
        var unit = letters[0].Size * UnderlineUnit;
        var height = thickness * unit * 10;
        var inset = unit * (roundedCorners ? 10 : 5);
        var bottom = letters.Min(letter => useMeshBoundsToPositionUnderline ? letter.Box.Bottom : letter.Baseline) + yOffsetPercentage
            * unit - height;
        float left = letters[0].Box.Left + inset, right = Math.Max(letters[^1].Box.Right - inset, left);

        var line = Draw("underline");
        (line.Color, line.Radius) = (color, roundedCorners ? height / 2 : 0);
        try
        {
            var begun = Clock.Now;
            for (float part = 0; part < 2; part = duration > 0 ? (float)(Clock.Now - begun) / duration * 2 : 2)
            {
                line.Area = Rect.FromEdges(float.Lerp(left, right, Math.Max(part - 1, 0)), bottom,
                    float.Lerp(left, right, Math.Min(part, 1)), bottom + height);
                yield return Wait.Frame;
            }
        }
        finally { line.Object.Destroy(); }
    }

    /// <summary>Something as a child of the label, so that it moves, hides and ends with it.</summary>
    RoundedBox Draw(string name)
    {
        var drawn = new RoundedBox { SortingLayer = TextComponent.SortingLayer, Order = TextComponent.Order };
        Object.Add(new SceneObject(name) { drawn });
        return drawn;
    }
}
