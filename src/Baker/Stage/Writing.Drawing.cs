namespace NV.Baker;

// Where a child draws: a sheet with the lines of a copybook, and the tools for it.
public static partial class Writing
{
    static readonly Color[] _drawingColors = [Colors.BlueColor, "#1F9A57", Colors.GrapeColor, Colors.Ink, "#E8820C", "#E2559B"];

    /// <summary>A sheet on a card, 404 wide, with lines for one letter.</summary>
    /// <param name="model">What the child goes over, as dots below its hand.</param>
    public static DrawingArea DrawingSheet(SceneObject? model = null)
    {
        const float size = 404;
        var area = new DrawingArea { DrawingColor = Colors.BlueColor, BrushType = DrawingArea.DrawingAreaBrushType.Crayon,
            _brushSize = 15 };
        var sheet = new SceneObject("Sheet") { new Sprite(), area, new BoxCollider(1, 1), new Clickable() }.Reads("Paper");
        sheet.LocalScale = new(size / Stage.PixelsPerUnit, size / Stage.PixelsPerUnit, 1);
        sheet.LocalPosition = new(0, 0, -0.1f);
        Paper.Card(size, size, 36, [.. model == null ? [] : (SceneObject[])[model, Art.Of("dotted-paper", 360)],
            RuledLine(-154, 3, "#C9D7EE"), DashedLine(-68), RuledLine(83, 4, "#8FAEF0"), RuledLine(156, 3, "#C9D7EE"),
            sheet]);
        return area;

        static SceneObject RuledLine(float y, float height, Color color) => Paper.Panel(358, height, 1, color).Beside(0, y);
        static SceneObject DashedLine(float y) =>
            Stage.Group("Dashes", Enumerable.Range(0, 20).Select(i => Paper.Panel(9, 3, 1, "#A9BEE2").Beside((i - 9.5f) * 18, 0)))
            .Beside(0, y);
    }

    /// <summary>The sheet between a card that says what to draw and the tools.</summary>
    public static SceneObject[] DrawingDesk(DrawingArea area, params SceneObject[] asked) =>
        [Paper.Card(306, 404, 36, asked).At(327, 382), area.Object.Parent!.Parent!.At(704, 382), DrawingTools(area).At(1016, 382)];

    /// <summary>Brush and crayon, colours, and a rubber that clears the sheet. Crayon and first colour are chosen at first.</summary>
    static SceneObject DrawingTools(DrawingArea area)
    {
        var (tool, color) = (Frame(144, 68, 20), Frame(54, 54, 27));
        SceneObject brush = Tool("brush", 36).Beside(0, -154), crayon = Tool("crayon", 36).Beside(0, -78),
            rubber = Tool("rubber", 40).Beside(0, 130);
        Calls(brush, Call(area, a => a.UseBrush(DrawingArea.DrawingAreaBrushType.Round)), Call(tool, t => t.Surround(brush)));
        Calls(crayon, Call(area, a => a.UseBrush(DrawingArea.DrawingAreaBrushType.Crayon)), Call(tool, t => t.Surround(crayon)));
        Calls(rubber, Call(area, a => a.Erase()));
        var colors = _drawingColors.Select((paint, i) =>
        {
            var dot = Paper.Pressable("Color", new(40, 40, 20, new(paint, paint, paint, Colors.White, paint), Lip: 3, Shadow.None), null)
                .Reads(Colors.NameOf(paint)).Beside((i % 3 - 1) * 50, i / 3 * 50 - 3);
            Calls(dot, Call(area, a => a.UseColor(paint)), Call(color, c => c.Surround(dot)));
            return dot;
        }).ToList();
        tool.Surround(crayon);
        color.Surround(colors[0]);
        return Paper.Card(176, 404, 36, [brush, crayon, .. colors, rubber, tool.Object, color.Object]);

        static SceneObject Tool(string picture, float height) =>
            Paper.Pressable(picture, new(144, 68, 20, Colors.Paper, Lip: 4, Shadow.None), null, Art.Of(picture, height));

        static void Calls(SceneObject button, params CallMethod[] calls) => button.Get<PressButton>()!.Calls = [.. calls];

        static ChosenFrame Frame(float width, float height, float radius)
        {
            var frame = new ChosenFrame();
            Art.Shaped("Chosen", new(width, height, radius, Color.Clear) { Edge = 4, EdgeColor = Colors.BlueColor }).Add(frame);
            return frame;
        }
    }
}
