using System.Globalization;
using System.Text;
using System.Xml.Linq;

namespace NV.Baker;

/// <summary>
/// The content of comics: four panels on one large paper, below the title. Distances count in pixels of a panel seen alone.
/// </summary>
static class BuiltComics
{
    /// <summary>How large a panel is, and how far it is from one to the next.</summary>
    static readonly Vector2 _size = new(488, 464), _step = new(522, 498);

    /// <summary>The paper around them, from the middle of the first panel.</summary>
    public static readonly Vector2 PaperSize = new(1084, 1108), PaperPlace = new(261, 213);

    const float TextSize = 31, LineHeight = 42, Edge = 4, IllustrationWidth = 400;

    /// <summary>
    /// The camera shows all pictures in the end. Two specks make that more than the panels, so that these end above the navigation bar.
    /// </summary>
    const float UpperSpeck = -352, LowerSpeck = 938, SpeckSize = 0.1f;

    /// <summary>How much lower than the middle of the screen panels stand.</summary>
    const float Lowered = 6;

    public static void Fill(ContentBundle bundle, string id)
    {
        var comic = ComicText.Of(id);
        var language = SpokenLanguages.Of(id);
        var texts = comic.Panels.Select(panel => panel.Text);
        var pages = new List<PageDraft>();
        foreach (var (i, panel) in comic.Panels.Index())
        {
            var page = new PageDraft(default, 1).Picture($"panel{i + 1}", 0, 0);
            if (i == 0) Star(page, -226, -276, 30).Text([comic.Title], 30, -276, new(460, 60), 40, "Left");
            var bubbles = Bubbles(panel);
            foreach (var (bubble, place) in bubbles) page.Text([bubble.Text], place.Center.X, place.Center.Y,
                place.Size - new Vector2(2 * Padding - 12, 0), TextSize, "Center");
            bundle.AddDrawing($"panel{i + 1}", Draw($"{id}/panel-{i + 1}", bubbles));
            pages.Add(page);
        }
        pages.Add(Star(Star(new(default, 1), PaperPlace.X, UpperSpeck, SpeckSize), PaperPlace.X, LowerSpeck, SpeckSize));

        var centers = Enumerable.Range(0, pages.Count).Select(i => _step * new Vector2(i % 2, -(i / 2)) / Stage.PixelsPerUnit).ToList();
        centers[^1] = default; // all that it holds has its place on the paper
        BuiltBooks.Fill(bundle, new()
        {
            BookName = comic.Title, PageNumberColor = "#FFFFFF00",
                PagePositions = centers.ConvertAll(center => new JsonVector3(new(center, 0))),
            ZoomPositions = centers.ConvertAll(center => new JsonVector3(new(center.X, center.Y + Lowered / Stage.PixelsPerUnit, 3))),
        }, pages, id, comic.Glossary, language, word => $"{id}/panel-{BuiltBooks.SeenOn(id, word, texts)}");

        static PageDraft Star(PageDraft page, float x, float y, float size) =>
            page.Picture("star", x, y, size / Ingredients.SizeOf("art/star", "").Y);
    }

    const float Padding = 24;

    /// <summary>The bubbles of a panel, one below the other, each on the side of its speaker.</summary>
    static List<(ComicBubble Bubble, Rect Place)> Bubbles(ComicPanel panel)
    {
        const float margin = 20, above = 10, gap = 4, mostWidth = 400; // low, so that heads stay in sight
        var bubbles = new List<(ComicBubble, Rect)>();
        var top = -_size.Y / 2 + above;
        foreach (var bubble in panel.Bubbles)
        {
            var words = new Label(bubble.Text) { Size = TextSize / Stage.PixelsPerFontSize, Alignment = TextAlignment.Center,
                LineSpacing = LineHeight / TextSize / FontFace.Reading.LineHeight };
            var length = words.PreferredSize.X * Stage.PixelsPerUnit;
            var lines = (int)MathF.Ceiling(length / mostWidth);
            if (lines > 1)
            {
                // as narrow as they can be
                for (var width = length / lines; words.Layout.Lines.Length != lines; width += 8)
                    words.BoxSize = new(width / Stage.PixelsPerUnit, 0);
                length = words.Layout.Bounds.Width * Stage.PixelsPerUnit;
            }
            var size = new Vector2(length + 2 * Padding, lines * LineHeight + 14);
            var tip = TipOf(bubble);
            var most = _size.X / 2 - margin - size.X / 2;
            var isLeft = panel.Bubbles.All(other => other.Tip[0] >= bubble.Tip[0]);
            var x = panel.Bubbles.Length == 1 ? Math.Clamp(tip.X, -most, most) : isLeft ? -most : most;
            bubbles.Add((bubble, Rect.FromCenter(new(x, top + size.Y / 2), size)));
            top += size.Y + gap;
        }
        return bubbles;
    }

    static Vector2 TipOf(ComicBubble bubble) =>
        new Vector2(bubble.Tip[0], bubble.Tip[1]) * (_size.X - 2 * Edge) / IllustrationWidth - _size / 2 + new Vector2(Edge);

    /// <summary>The illustration in its frame, with the bubbles' paper.</summary>
    static byte[] Draw(string illustration, List<(ComicBubble Bubble, Rect Place)> bubbles)
    {
        var drawing = XDocument.Load(BakeMemory.Using(Illustrations.Find(illustration)!)).Root!;
        var space = drawing.Name.Namespace;
        var inner = _size - new Vector2(2 * Edge);
        var shown = drawing.Elements().Where(element => element.Name.LocalName != "defs").ToList();
        shown.Remove();
        return Encoding.UTF8.GetBytes(new XElement(space + "svg", new XAttribute("width", _size.X), new XAttribute("height", _size.Y),
            drawing.Elements(),
            Parse($"""<clipPath id="panel"><rect width="{IllustrationWidth}" height="380" rx="12"/></clipPath>"""),
            new XElement(space + "g",
                new XAttribute("transform", Invariant($"translate({Edge} {Edge}) scale({inner.X / IllustrationWidth})")),
                new XElement(space + "g", new XAttribute("clip-path", "url(#panel)"), shown)),
            Parse($"""
                <rect x="{Edge}" y="{Edge}" width="{inner.X}" height="{inner.Y}" rx="14" fill="none" stroke="#23324A" stroke-width="5"/>
                """),
            bubbles.Select(bubble => Parse(DrawBubble(bubble.Place, TipOf(bubble.Bubble))))).ToString(SaveOptions.DisableFormatting));

        XElement Parse(FormattableString svg) =>
            XElement.Parse($"""<g xmlns="{space}">{Invariant(svg)}</g>""");
    }

    /// <summary>A paper with a tail that leads to the speaker.</summary>
    static FormattableString DrawBubble(Rect place, Vector2 tip)
    {
        const float foot = 17, inset = 44;
        Vector2 corner = new Vector2(place.Left, place.Bottom) + _size / 2, end = tip + _size / 2;
        var x = Math.Clamp(end.X, corner.X + inset, corner.X + place.Width - inset);
        float y = corner.Y + place.Height - 4, middle = (y + end.Y) / 2;
        return $"""
            <path d="M{x - foot} {y} Q{x} {middle} {end.X} {end.Y} Q{x + foot} {middle} {x + foot} {y} Z" fill="#FFFDF7"/>
            <rect x="{corner.X}" y="{corner.Y}" width="{place.Width}" height="{place.Height}" rx="30" fill="#FFFDF7"/>
            """;
    }

    static string Invariant(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
}
