using NV.Activities;
using NV.Engine;
using NV.Player;
using Xunit;
using Screen = NV.Engine.Screen;

namespace NV.App.Tests;

public class PlaceTests
{
    [Fact]
    public void A_place_fills_windows_of_any_shape()
    {
        using var application = new SteppedApplication(BakedContent.Folder);
        application.Open("VowelDrop");
        foreach (var (width, height, zoom) in ((int, int, int)[])[(1280, 720, 1), (2400, 900, 1), (600, 1100, 1), (2400, 900, 2)])
        {
            Screen.Resize(width, height);
            Camera.Main!.Size = 3 * zoom; // sees a whole comic, with which the place grows
            Scenes.FindAll<PlaceBeyond>().Single().Object.LocalScale = new(zoom);
            application.Stepped.Frame();
            using var painter = new Painter();
            painter.Draw();
            foreach (var (x, y) in ((int, int)[])[(1, height / 2), (width - 2, height / 2), (width / 2, 1), (width / 2, height - 2)])
                Assert.True(painter.Bitmap.GetPixel(x, y) is { Red: > 20 } or { Green: > 20 } or { Blue: > 20 },
                    $"{x}, {y} of {width} × {height}");
        }
    }

    /// <summary>The aurora of one moves by itself; the other has rails of its own.</summary>
    [Theory, InlineData("GalacticGoal_Secondary"), InlineData("CombinacionDeSilabasIntroduccion")]
    public void A_place_goes_on_without_an_edge_in_a_very_wide_window(string activity)
    {
        const int Edge = 1280 - 800, Top = 20, Bottom = 640; // of the picture that is mirrored there
        using var application = new SteppedApplication(BakedContent.Folder);
        application.Open(activity);
        Screen.Resize(2560, 720);
        application.Stepped.Frame();
        using var painter = new Painter();
        painter.Draw();
        for (var y = Top; y < Bottom; y++)
        {
            var (one, other) = (painter.Bitmap.GetPixel(Edge - 3, y), painter.Bitmap.GetPixel(Edge + 2, y));
            Assert.True(Math.Abs(one.Red - other.Red) + Math.Abs(one.Green - other.Green) + Math.Abs(one.Blue - other.Blue) < 24,
                $"{one} beside {other} at {y}");
        }
    }

    [Fact]
    public void A_mark_at_the_edge_follows_the_window()
    {
        using var run = new SteppedRun();
        var mark = new SceneObject("mark") { LocalPosition = new(4, 0, 0) };
        mark.Add(new InView { _reach = 0.3f });
        var scene = Scenes.Create("Test");
        scene.Add(new("camera") { new Camera() });
        scene.Add(mark);
        foreach (var (width, place) in ((int, float)[])[(1280, 4), (960, 3.7f), (1280, 4)])
        {
            Screen.Resize(width, 720);
            run.Frame();
            Assert.Equal(place, mark.Position.X, 0.001f);
        }
    }
}
