namespace NV.Baker;

// Passages and articles that are longer than their place.
public static partial class Texts
{
    /// <summary>
    /// A card with things below each other, of which it shows a part. A bar, the wheel and a finger bring the rest; it stands still while
    /// the student can't act. <see cref="Paragraph"/>, <see cref="Heading"/> and <see cref="Figure"/> make what it holds.
    /// </summary>
    public static SceneObject ScrollCard(float width, float height, params SceneObject[] parts)
    {
        const float padding = 32;
        var card = Paper.Card(width, height, 36, Scrolling(width - 2 * padding + 8, height - 2 * padding + 8, parts).Beside(4, 0));
        card.Add(new LongText());
        return card;
    }

    /// <summary>Things below each other that scroll without a card of their own.</summary>
    public static SceneObject Scrolling(float width, float height, params SceneObject[] parts) =>
        ScrollArea(width, height, 14, Colors.CardPaint.Bottom, parts);

    /// <param name="spacing">Between two things.</param>
    /// <param name="ground">The color behind it, into which its ends fade.</param>
    internal static SceneObject ScrollArea(float width, float height, float spacing, Color ground, params SceneObject[] parts)
    {
        const float bar = 22;
        var page = new Rectangle(0, 10) { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0.5f, 1) };
        var content = new SceneObject("Content")
        {
            page, new FitContent(Axis.Y),
            new Column { Spacing = spacing / Controls.PixelsPerInterfaceUnit, Sized = Axis.All, Stretched = Axis.X },
        };
        foreach (var part in parts) content.Add(part);
        var handle = new Rectangle(0, 0) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
        var line = new SceneObject("Line") { new Rectangle(bar / Controls.PixelsPerInterfaceUnit, -8) { AnchorMin = new(1, 0),
            AnchorMax = Vector2.One, Pivot = new(1, 0.5f) } };
        line.Add(new SceneObject("Track") { Controls.Inset(4, 0, 4, 0),
            new Image(Shapes.Picture(new(14, 30, 7, Colors.White))) { Color = "#E1E6F1" } });
        line.Add(new SceneObject("Handle") { handle, new Image(Shapes.Picture(new(bar, 60, 11, Colors.Blue.Top, Colors.Blue.Bottom))) });
        var scrollBar = new ScrollBar { Handle = handle, Direction = TrackDirection.Up, _value = 1 };
        line.Add(scrollBar);
        line.Reads("Scroll");
        // a finger pulls it between the lines, too
        var held = new SceneObject("Ground") { Rectangle.Filling(), new Image { Color = Color.Clear, Order = -10 } };
        var view = new SceneObject("Viewport") { Controls.Inset(0, 0, bar + 14, 0), new Clip(), held, content };
        var area = Controls.InRectangle("Scrolling", width, height, view, line);
        var scrolling = area.Add(new ScrollView { Content = page, VerticalBar = scrollBar, HidesBars = true,
            _edge = 48 / Controls.PixelsPerInterfaceUnit });
        view.Add(Fade("Start", 1, 22, ground, ground.WithAlpha(0.01f)));
        view.Add(Fade("End", 0, 56, ground.WithAlpha(0.01f), ground));
        area.Add(new UIScrollViewHelper());
        return area;

        SceneObject Fade(string name, float edge, float fade, Color top, Color bottom)
        {
            const float beyond = 160; // its own ends are paler than the rest
            var end = new SceneObject(name)
            {
                new Rectangle(beyond / Controls.PixelsPerInterfaceUnit, fade / Controls.PixelsPerInterfaceUnit)
                    { AnchorMin = new(0, edge), AnchorMax = new(1, edge), Pivot = new(0.5f, edge) },
                new Image(Shapes.Picture(new(8, fade, 0, top, bottom))),
                new ScrollFade { _view = scrolling, _isAbove = edge > 0 },
            };
            end.Layer = Layers.IgnorePointer; // what fades there can be tapped
            return end;
        }
    }

    /// <summary>Text on a <see cref="ScrollCard"/>.</summary>
    public static SceneObject Paragraph(string text, float size = 28) => InPage("Text", text, size, FontFace.Reading, 0, new SmartText());

    public static SceneObject Heading(string text, float size = 34) => InPage("Heading", text, size, FontFace.Title, TitleOutline);

    /// <summary>A picture as wide as the text.</summary>
    public static SceneObject Figure(string picture, float height) => new("Picture")
    {
        new Rectangle(), new Image((Picture)picture) { KeepsAspect = true },
        new LayoutElement { PreferredSize = new(0, height / Controls.PixelsPerInterfaceUnit) },
    };

    static SceneObject InPage(string name, string text, float size, FontFace face, float outline, params Component[] also)
    {
        var part = new SceneObject(name)
        {
            new Rectangle(), new Label(text) { Face = face, Size = size / Controls.PixelsPerInterfaceUnit, Outline = outline,
                Color = Colors.Ink, Alignment = TextAlignment.TopLeft },
        };
        foreach (var component in also) part.Add(component);
        return part.Reads();
    }
}
