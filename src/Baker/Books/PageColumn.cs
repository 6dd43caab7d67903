using System.Runtime.CompilerServices;

namespace NV.Baker;

/// <summary>
/// A column on a page about facts, filled from above. Whatever has a name there, such as the title, a caption or a bold word, becomes a
/// <see cref="PagePart"/> that can be looked for.
/// </summary>
/// <param name="left">Of the column, in pixels from the middle of the page.</param>
/// <param name="top">Where the next thing comes.</param>
/// <param name="isCircled">A pencil draws a circle around what is found, instead of a frame.</param>
sealed class PageColumn(SceneObject page, float left, float top, float width, bool isCircled = false, [CallerFilePath] string recipe = "")
{
    public const float TextSize = 28;

    const float LineHeight = 1.36f;

    static readonly Color _headingColor = "#2456C4";

    public float Top { get; private set; } = top;

    /// <summary>The column further down, after some room.</summary>
    public PageColumn Down(float by)
    {
        Top += by;
        return this;
    }

    public PageColumn Title(string text, string kind) => Line(text, kind, 31, Colors.Ink, isTitle: true);

    public PageColumn Heading(string text, string kind) => Line(text, kind, 28, _headingColor, isTitle: true);

    /// <summary>What stands above a list, and isn't asked for.</summary>
    /// <param name="isWanted">The question is about it: whoever can't see it hears it with that.</param>
    public PageColumn Header(string text, bool isWanted = false)
    {
        var (words, _, height) = Words(text, 31, Colors.Ink, isTitle: true);
        page.Add((isWanted ? words.ReadsFirst() : words).Beside(left + width / 2, Top + height / 2));
        Top += height + 18;
        return this;
    }

    public PageColumn Caption(string text, string kind) => Line(text, kind, 25, Colors.SoftInk);

    /// <summary>The illustration of a page, of which the middle is seen.</summary>
    /// <param name="shows">For those who can't see it, and for records.</param>
    public PageColumn Picture(string picture, float height, string kind = "", string shows = "")
    {
        const float proportion = 380 / 400f; // as all of them are drawn
        var shown = Math.Max(height, width * proportion);
        var look = Art.Picture(picture, shown, recipe).CutOut(width, height, 14);
        if (kind == "") page.Add(look.Beside(left + width / 2, Top + height / 2));
        else Place(look.Named("Look"), shows, kind, width, height, 0, room: 6);
        Top += height + 6;
        return this;
    }

    /// <summary>Running text with one word in bold, which is a part as well; and as many sentences as there is room for.</summary>
    /// <param name="bottom">Where the room ends.</param>
    public PageColumn Paragraph(string text, string boldWord = "", string kind = "", float bottom = float.MaxValue)
    {
        var marked = boldWord == "" ? text : text.Replace(boldWord, $"<b>{boldWord}</b>", StringComparison.Ordinal);
        marked = Fitting(marked, bottom - Top);
        if (marked == "") return this;
        var (words, label, height) = Words(marked, TextSize, Colors.Ink, isTitle: false);
        page.Add(words.Beside(left + width / 2, Top + height / 2));
        if (boldWord != "")
        {
            var layout = label.Layout;
            var box = layout.BoxOf(layout.CharacterOfText(text.IndexOf(boldWord, StringComparison.Ordinal)), boldWord.Length);
            var (middle, size) = (box.Center * Stage.PixelsPerUnit, box.Size * Stage.PixelsPerUnit);
            var part = Part(boldWord, kind, size.X + 12, 38).Beside(left + width / 2 + middle.X, Top + height / 2 - middle.Y);
            (part.GetBelow<Line>(withInactive: true)!.Order, label.Order) = (0, 1); // a ring hides no letters beside it
        }
        Top += height + 4;
        return this;
    }

    /// <summary>A heading and its text, unless there is no room for a sentence.</summary>
    public PageColumn Section(string heading, string kind, string text, float bottom)
    {
        const float twoLines = 84;
        return Fitting(text, bottom - Top - twoLines) == "" ? this : Heading(heading, kind).Paragraph(text, bottom: bottom);
    }

    /// <summary>A line of a table of contents, of which all is one part, or the number alone.</summary>
    public PageColumn Entry(string title, string number, bool isNumber)
    {
        const float forNumber = 58, height = 40;
        var (words, _, textHeight) = Words(title, TextSize, Colors.Ink, isTitle: false, width - forNumber);
        var all = Math.Max(height, textHeight);
        var figure = Texts.Of(number, TextSize, Colors.Ink);
        if (isNumber)
        {
            page.Add(words.Beside(left + (width - forNumber) / 2, Top + textHeight / 2));
            var part = Part(number, "", forNumber, height, figure).Beside(left + width - forNumber / 2, Top + all - height / 2);
            part.Get<ScreenReaderElement>()!.Prefix = title; // which is seen beside it
        }
        else
        {
            figure.Beside(width / 2 - forNumber / 2, all / 2 - height / 2);
            Part(title, "", width + 12, all + 4, words.Beside(-forNumber / 2, 0), figure).Beside(left + width / 2, Top + all / 2);
        }
        Top += all + 12;
        return this;
    }

    /// <summary>A line of a table of contents that nobody looks for.</summary>
    public PageColumn Row(string title, string number)
    {
        var (words, _, height) = Words(title, TextSize, Colors.Ink, isTitle: false);
        page.Add(words.Beside(left + width / 2, Top + height / 2));
        page.Add(Texts.Of(number, TextSize, Colors.Ink).Beside(left + width - 24, Top + height / 2));
        Top += height + 12;
        return this;
    }

    /// <summary>A word of a glossary and what it means; both are one part.</summary>
    public PageColumn Meaning(string word, string meaning)
    {
        var (words, _, height) = Words($"<b>{word}</b>: {meaning}", TextSize, Colors.Ink, isTitle: false);
        Part(word, "glossary", width + 14, height + 6, words).Beside(left + width / 2, Top + height / 2);
        Top += height + 16;
        return this;
    }

    /// <summary>A word of a glossary and what it means, of which only the word is a part.</summary>
    public PageColumn Word(string word, string meaning)
    {
        Line($"<b>{word}</b>", "glossary", 30, Colors.Ink, name: word);
        var read = page.Children[^1].Get<ScreenReaderElement>()!;
        (read.Prefix, read.PrefixIsPostfix) = (meaning, true); // which is seen below it
        return Paragraph(meaning).Down(14);
    }

    /// <summary>The number of the page, at the place that is given.</summary>
    public PageColumn Number(string number, string kind, float x, float y)
    {
        Part(number, kind, 62, 40, Texts.Of(number, 26, Colors.SoftInk)).Beside(x, y);
        return this;
    }

    /// <summary>The beginning of a text, with as many sentences as there is room for.</summary>
    string Fitting(string text, float height)
    {
        while (text != "" && Words(text, TextSize, Colors.Ink, isTitle: false).Height > height)
            text = text[..(text.TrimEnd('.', '!', '?').LastIndexOfAny(['.', '!', '?']) + 1)];
        return text;
    }

    PageColumn Line(string text, string kind, float size, Color color, bool isTitle = false, string? name = null)
    {
        var (words, label, height) = Words(text, size, color, isTitle);
        var seen = label.Layout.Bounds.Width * Stage.PixelsPerUnit;
        words.Add(new SmartText { _autoResizeCollider = false, _perWordClickable = false });
        Place(words, name ?? text, kind, seen, height, (width - seen) / 2, room: 10);
        Top += height + 8;
        return this;
    }

    /// <param name="shift">From the middle of what is seen to that of the thing.</param>
    void Place(SceneObject thing, string name, string kind, float seen, float height, float shift, float room)
    {
        thing.Beside(shift, 0);
        var part = Part(name, kind, seen + 2 * room, height + (isCircled ? 10 : 2), thing);
        part.Beside(left + seen / 2, Top + height / 2);
    }

    (SceneObject Thing, Label Label, float Height) Words(string text, float size, Color color, bool isTitle, float room = 0)
    {
        room = room == 0 ? width : room;
        var thing = isTitle ? Texts.Title(text, size, color, room, TextAlignment.Left)
            : Texts.Of(text, size, color, room, TextAlignment.Left);
        var label = thing.Get<Label>()!;
        label.LineSpacing = LineHeight / label.Face.LineHeight;
        var height = label.PreferredSize.Y * Stage.PixelsPerUnit;
        label.BoxSize = Stage.Units(room, height);
        return (thing, label, height);
    }

    /// <summary>Something that can be found, on the page.</summary>
    SceneObject Part(string name, string kind, float partWidth, float height, params SceneObject[] on)
    {
        var ground = Art.Shaped("Ground", new(partWidth, height, 12, "#EAF8F0"));
        ground.Get<Sprite>()!.Order = -1;
        ground.IsActive = false;
        var line = new Line { Width = (isCircled ? 6 : 4) / Stage.PixelsPerUnit, Order = 2, IsOn = false };
        var cross = Paper.Mark("cross", 34, order: 3).Beside(partWidth / 2, -height / 2); // over the line
        cross.IsActive = false;
        var part = new SceneObject(name)
        {
            ground, new BoxCollider(partWidth / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit), new Clickable(), new CorrectAnswer(),
            new PagePart { _kind = kind, _line = line, _ground = isCircled ? null : ground, _cross = cross,
                _outline = isCircled ? Circle(partWidth, height) : Frame(partWidth, height) },
        };
        foreach (var thing in on) part.Add(thing);
        part.Add(new SceneObject("Outline") { line });
        part.Add(cross);
        page.Add(part);
        return part.Reads(name);
    }

    /// <summary>A circle around a text, as a hand draws it: it ends a little outside of where it began.</summary>
    static Vector3[] Circle(float width, float height)
    {
        const int points = 48;
        const float begin = 2.6f, turns = 1.06f, roundness = 0.6f;
        return [.. Enumerable.Range(0, points + 1).Select(i =>
        {
            var part = i / (float)points;
            var (sin, cos) = MathF.SinCos(begin + part * turns * MathF.Tau);
            var growth = 1 + 0.05f * part;
            return new Vector3((width / 2 + 4) * Along(cos) * growth, (height / 2 + 5) * Along(sin) * growth, 0) / Stage.PixelsPerUnit;
        })];

        static float Along(float part) => MathF.Sign(part) * MathF.Pow(MathF.Abs(part), roundness);
    }

    /// <summary>The corners of a frame, from its lower right one on.</summary>
    static Vector3[] Frame(float width, float height)
    {
        const int steps = 8;
        var radius = Math.Min(12, height / 3);
        var corners = new (float X, float Y)[] { (1, -1), (1, 1), (-1, 1), (-1, -1) };
        var points = corners.SelectMany((corner, i) => Enumerable.Range(0, steps + 1).Select(step =>
        {
            var (sin, cos) = MathF.SinCos((i - 1 + step / (float)steps) * MathF.PI / 2);
            return new Vector3(corner.X * (width / 2 - radius) + cos * radius, corner.Y * (height / 2 - radius) + sin * radius, 0)
                / Stage.PixelsPerUnit;
        })).ToList();
        return [.. points, points[0]];
    }
}
