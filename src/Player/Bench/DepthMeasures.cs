using System.Diagnostics;
using NV.Engine;
using SkiaSharp;

namespace NV.Player;

/// <summary>Things with depth: a frame of a run, drawn by the processor alone, and a figure of 4,000 triangles.</summary>
static class DepthMeasures
{
    const double AFrame = 1000 / 60.0;

    public static readonly Measure[] All =
    [
        Measure.Drawn("depth: a frame of a run", 8, () => Run(1280, 720)),
        Measure.Drawn("depth: the same on a screen of 3840 × 2160", AFrame, () => Run(1920, 1080, isEnlarged: true)),
        Measure.Drawn("depth: a figure that turns", 8, Turn),
    ];

    /// <summary>How long a frame of a run takes: the mean of the best twenty in a row.</summary>
    /// <param name="isEnlarged">The window then shows four pixels for each.</param>
    static double Run(int width, int height, bool isEnlarged = false)
    {
        using var application = new SteppedApplication(Folders.Content);
        Screen.Resize(width, height);
        application.Open("VocabDash");
        application.Stepped.Play(4);
        using var painter = new Painter();
        using var shown = new SKBitmap(2 * width, 2 * height);
        var best = double.MaxValue;
        for (var round = 0; round < 15; round++)
        {
            var start = Stopwatch.GetTimestamp();
            for (var frame = 0; frame < 20; frame++)
            {
                application.Stepped.Frame();
                painter.Draw();
                if (isEnlarged) Blend.Double(Surface.Of(shown), Surface.Of(painter.Bitmap));
            }
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds / 20);
        }
        return best;
    }

    static double Turn()
    {
        using var run = new SteppedRun();
        using var painter = new Painter();
        var scene = Scenes.Create("figure");
        scene.Add(new("Camera") { new Camera() });
        var mesh = new Mesh();
        for (var i = 0; i < 10; i++) mesh.Ball(0, new(i % 2 * 0.8f - 0.4f, i / 2 * 0.8f - 1.6f, 0), new(0.5f), 20);
        var figure = scene.Add(new("Figure") { new Diorama(), new Model(mesh, new Material("#D9955F")) });
        return Measure.Milliseconds(10, () =>
        {
            figure.LocalAngles += new System.Numerics.Vector3(0, 3, 0);
            painter.Draw();
        });
    }
}
