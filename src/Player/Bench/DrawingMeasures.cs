using System.Numerics;
using NV.Engine;
using SkiaSharp;

namespace NV.Player;

/// <summary>A busy screen of 1280 × 720: a background, 300 sprites of which 100 have shadows, and 2,000 characters.</summary>
static class DrawingMeasures
{
    const double OnePercentOfACore = 1000 / 60.0 / 100;

    public static readonly Measure[] All =
    [
        Measure.Drawn("drawing: 20 things moving", 5, () => Draw((things, frame) => Move(things, 20, frame))),
        Measure.Drawn("drawing: everything turning", 12, () => Draw((things, frame) =>
        {
            foreach (var thing in things) thing.LocalAngle = frame * 3;
        })),
        Measure.Drawn("drawing: everything changing colour", 12, () => Draw((things, frame) =>
        {
            foreach (var thing in things) thing.Get<Visual>()!.Color = new(0.5f + frame % 50 / 100f, 1, 0.9f);
        })),
        Measure.Drawn("drawing: nothing moves", OnePercentOfACore, () => Draw((_, _) => { })),
        Measure.Drawn("drawing: a whole screen appears", 33, () => Draw((things, frame) =>
        {
            foreach (var thing in things) thing.IsActive = frame % 2 == 0;
        }) * 2),
    ];

    static double Draw(Action<List<SceneObject>, int> change)
    {
        using var run = new SteppedRun();
        using var painter = new Painter();
        Screen.Resize(1280, 720);
        var things = Fill(Scenes.Create("drawing"));
        var frame = 0;
        return Measure.Milliseconds(20, () =>
        {
            change(things, frame++);
            painter.Draw();
        });
    }

    static List<SceneObject> Fill(Scene scene)
    {
        scene.Add(new("Camera") { new Camera { Background = "#BFE3FF" } });
        scene.Add(new("Background") { new Sprite(Paint(1600, 1080, shadow: 0)) { Order = -1 } });
        Picture plain = Paint(128, 128, shadow: 0), raised = Paint(200, 200, shadow: 20);
        var things = new List<SceneObject>();
        for (var i = 0; i < 300; i++)
            things.Add(Place(new Sprite(i % 3 == 0 ? raised : plain), new(-4.8f + i % 20 * 0.5f, -2.7f + i / 20 * 0.38f)));
        for (var i = 0; i < 40; i++)
            things.Add(Place(new Label("The red hen sat on a log, and the sun went down.") { Size = 2, Color = "#23324A" },
                new(-2.5f + i / 20 * 5, -2.7f + i % 20 * 0.28f)));
        return things;

        SceneObject Place(Visual visual, Vector2 at)
        {
            var thing = scene.Add(new("Thing") { visual });
            thing.LocalPosition = new(at, 0);
            return thing;
        }
    }

    static Picture Paint(int width, int height, float shadow)
    {
        var pixels = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        using var filter = shadow > 0
            ? SKImageFilter.CreateDropShadow(0, shadow / 2, shadow / 2, shadow / 2, new(0x16, 0x26, 0x4A, 60)) : null;
        using var paint = new SKPaint { IsAntialias = true, Color = new(0xFFFFC53D), ImageFilter = filter };
        canvas.DrawRoundRect(shadow, shadow, width - 2 * shadow, height - 2 * shadow, 30, 30, paint);
        return new(new Texture(pixels), pixelsPerUnit: 180);
    }

    static void Move(List<SceneObject> things, int count, int frame)
    {
        for (var i = 0; i < count; i++)
            things[i * 17].LocalPosition += new Vector3(0.02f * MathF.Sin(frame / 9f + i), 0.02f * MathF.Cos(frame / 9f), 0);
    }
}
