namespace NV.Input;

/// <summary>
/// Arrows go from word to word of a text, or from letter to letter, and Enter taps one. It is on while somebody waits for that.
/// </summary>
public sealed class KeyboardWords : KeyboardTarget
{
    int _at;

    protected override bool CanUse => Get<Clickable>() is { Enabled: true } && Words().Length > 0;

    protected override Bounds? Place
    {
        get
        {
            var area = Here.Area;
            return Bounds.FromCorners(new(area.Left, area.Bottom, 0), new(area.Right, area.Top, 0));
        }
    }

    protected override string Spot => Here.Text;

    (Rect Area, string Text, int Line) Here => Words() is var words ? words[Math.Min(_at, words.Length - 1)] : default;

    protected override void Use()
    {
        SyntheticPointer.Click(SyntheticPointer.PlaceOf(Place!.Value.Center));
        Focus.Set(Object); // a pointer hides it
    }

    protected override bool Move(Vector2 direction)
    {
        var words = Words();
        _at = Math.Min(_at, words.Length - 1);
        var (from, _, line) = words[_at];
        var next = direction.X != 0 ? _at + (int)direction.X : Enumerable.Range(0, words.Length)
            .Where(word => (line - words[word].Line) * direction.Y > 0)
            .OrderBy(word => Math.Abs(line - words[word].Line)) // no line is passed over, however short it is
            .ThenBy(word => MathF.Abs(words[word].Area.Center.X - from.Center.X)).FirstOrDefault(-1);
        if (next < 0 || next >= words.Length) return false;
        _at = next;
        return true;
    }

    /// <summary>The words that can be tapped, and where they stand, in the order in which they are read.</summary>
    (Rect Area, string Text, int Line)[] Words()
    {
        var text = Get<SmartText>()!;
        var layout = text.TextComponent.Layout;
        IEnumerable<(int First, int Count)> words = layout.Words.Select(word => (word.First, word.Count));
        if (text.ReturnClickedLetter)
            words = Enumerable.Range(0, layout.Characters.Length).Where(letter => layout.Characters[letter].IsVisible)
                .Select(letter => (letter, 1));
        else if (layout.Links is { Length: > 0 } links)
            words = words.Where(word => !Array.Exists(links, link => link.First <= word.First && word.First < link.First + link.Count))
                .Concat(links.Select(link => (link.First, link.Count))).OrderBy(word => word.First);
        return [.. words.Select(word => (text.CreateRectFromCharInfo(word.First, word.Count), layout.Read(word.First, word.Count),
            (int)layout.Characters[word.First].Line))];
    }
}
