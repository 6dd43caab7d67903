using System.Xml.Linq;
using SkiaSharp;

namespace NV.Baker.English;

/// <summary>What is drawn on the blackboard, along the lines of the art.</summary>
static class Blackboard
{
    const float Height = 334, Step = 5;

    public static ChalkPictures Of(float x, float y, params string[] pictures)
    {
        var chalk = Stage.Group("Chalk", Art.Picture("chalk", 70).Beside(37, -29)); // its tip is the lower left corner
        SceneObject[] all = [.. pictures.Select(name => Stage.Group(name,
            Enumerable.Range(1, 4).Select(part => Part($"chalk-{name}", $"part{part}", part == 4 ? ",color" : ""))).At(x, y))];
        var board = new ChalkPictures { _pictures = all, _chalk = chalk };
        Stage.Group("Drawings", [.. all, chalk]).Add(board);
        return board;
    }

    static SceneObject Part(string picture, string part, string also)
    {
        var file = BakeMemory.Using(Path.Combine(Stage.Folder, "Art", picture + ".svg"));
        var drawing = XDocument.Load(file).Root!;
        var size = Ingredients.SizeOf(picture, Stage.Folder);
        var scale = Height / size.Y;
        var lines = drawing.Descendants().Single(group => (string?)group.Attribute("id") == part).Descendants()
            .Where(line => line.Attribute("stroke") != null && line.Attribute("d") != null)
            .SelectMany(line => WaysOf((string)line.Attribute("d")!).Select(way => Drawn(line, way))).ToArray();
        var finished = Art.Of($"{picture}#{part}{also}", Height);
        return Stage.Group(part, [finished, .. lines]).With(new ChalkPart
        {
            _lines = [.. lines.Select(line => line.Get<Line>()!)], _finished = finished,
        });

        SceneObject Drawn(XElement line, List<SKPoint> way) => Stage.Group("Line").With(new Line([.. way.Select(PlaceOf)])
        {
            Width = (float)line.Attribute("stroke-width")! * scale / Stage.PixelsPerUnit, Color = (string)line.Attribute("stroke")!,
        });

        Vector3 PlaceOf(SKPoint point) => new Vector3(point.X - size.X / 2, size.Y / 2 - point.Y, 0) * scale / Stage.PixelsPerUnit;
    }

    /// <summary>Points along each stroke of a path.</summary>
    static IEnumerable<List<SKPoint>> WaysOf(string path)
    {
        using var measure = new SKPathMeasure(SKPath.ParseSvgPathData(path));
        do
        {
            var way = new List<SKPoint>();
            for (var at = 0f; at < measure.Length; at += Step) way.Add(measure.GetPosition(at));
            way.Add(measure.GetPosition(measure.Length));
            yield return way;
        }
        while (measure.NextContour());
    }

    static SceneObject With(this SceneObject thing, Component part)
    {
        thing.Add(part);
        return thing;
    }
}
