namespace NV.Baker.Tests;

static class Tracing
{
    /// <summary>An s, an o and a dot, each as the points of its strokes.</summary>
    static readonly (float X, float Y)[][] _strokes =
    [
        [(738, 204), (711, 162), (671, 131), (621, 111), (568, 102), (516, 106), (470, 122), (435, 152), (416, 196), (425, 238), (460, 269),
            (511, 293), (572, 314), (633, 334), (686, 359), (722, 391), (734, 434), (718, 482), (684, 516), (639, 536), (586, 542),
            (531, 537), (479, 521), (435, 493), (404, 456)],
        [.. Enumerable.Range(0, 25).Select(i => MathF.SinCos(-i * MathF.Tau / 24))
            .Select(point => (570 + 170 * point.Sin, 320 - 190 * point.Cos))],
        [(570, 320)],
    ];

    /// <summary>
    /// Letters are traced with chalk, after another piece has shown the way: <c>./run picture Tracing 8 s.png 'drag:Drawer>516,106'</c>.
    /// </summary>
    [Recipe]
    static ProgramScene Build()
    {
        var play = new StateMachine("Play");
        Var<int> number = play.Int("Number");
        var path = play.Thing("Path");
        SceneObject start = Badge("1"), end = Art.Of("star", 76).Named("End");
        end.Add(new CircleCollider(0.3f));
        end.Add(new DropZone());
        var guide = Chalk("chalk-sun", 150);
        var trail = new SceneObject("Trail") { new Line { IsInWorld = true, Width = 0.16f, Color = "#FFE28AB0" } };
        guide.Add(trail);
        guide.Add(new Trail { _line = trail.Get<Line>()!, _seconds = 1.2f });
        SceneObject pen = Pen(), template = Pen();
        template.IsActive = false;
        var tracer = new PathFollower { _startObject = start, _endObject = end.Get<DropZone>()!, _demoObject = guide, _drawer = pen,
            _drawerTemplate = template, _demoSpeed = 3.5f, _tolerance = 0.6f, _lineComplete = "right", _badLineBleep = "wrong" };
        SceneObject board = new("Tracer") { tracer, pen, template };
        SceneObject[] letters = [.. _strokes.Select(Letter)];
        play.States =
        [
            new("Letter") { new Pick(play.Declare<SceneObject?[]>("Letters", letters), number, path), new Show(path), Then("Trace") },
            new("Trace") { new TracePath { PathFollowerObject = tracer, PathParent = path, TimesToLoop = -1 }, Then("Next") },
            new("Next") { new Delay(1), new Add(number, 1), Then("Clear") },
            new("Clear")
            {
                new ResetTracing { PathFollowerObject = board }, new Hide(path),
                new If(number, "<", letters.Length, "More", "Done"), On("More", "Letter"), On("Done", "End"),
            },
            new("End"),
        ];
        return new("Tracing")
        {
            Art.Background("chalk-yard"), letters, start, end, guide,
            board, Cast.Mascot().At(990, 520).Object, play,
        };
    }

    static SceneObject Letter((float X, float Y)[] points)
    {
        var letter = new SceneObject("Letter");
        foreach (var (x, y) in points) letter.Add(new SceneObject("Point").At(x, y));
        letter.Add(new Line([.. letter.Children.Select(point => point.LocalPosition)]) { Width = 0.73f, Color = "#3F537690" });
        letter.IsActive = false;
        return letter;
    }

    static SceneObject Chalk(string art, float height) => Stage.Group(art, Art.Of(art, height).Beside(80, -60));

    static SceneObject Badge(string text) => Stage.Group("Start", Paper.Panel(46, 46, 23, "#37B26C"), Texts.Of(text, 30, Colors.White));

    static SceneObject Pen()
    {
        var line = new Line { IsInWorld = true, Width = 0.4f };
        var pen = Chalk("chalk", 150);
        foreach (var part in (Component[])[new CircleCollider(0.5f), new Clickable(), new Dragable { ReturnTime = 0.2f }]) pen.Add(part);
        pen.Add(new SceneObject("Line") { line, new LineDrawer { _lineRenderer = line, _minVertexDistance = 0.08f } });
        return pen.Named("Drawer");
    }
}
