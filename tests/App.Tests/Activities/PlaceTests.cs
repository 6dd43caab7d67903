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
        foreach (var (width, height) in ((int, int)[])[(1280, 720), (2400, 900), (600, 1100)])
        {
            Screen.Resize(width, height);
            application.Stepped.Frame();
            using var painter = new Painter();
            painter.Draw();
            foreach (var (x, y) in ((int, int)[])[(1, height / 2), (width - 2, height / 2), (width / 2, 1), (width / 2, height - 2)])
                Assert.True(painter.Bitmap.GetPixel(x, y) is { Red: > 20 } or { Green: > 20 } or { Blue: > 20 },
                    $"{x}, {y} of {width} × {height}");
        }
    }
}
