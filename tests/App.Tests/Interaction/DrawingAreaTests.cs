using System.Numerics;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public class DrawingAreaTests
{
    /// <param name="way">In pixels, before the finger comes to lie there; no hand lies quite still.</param>
    [Theory, InlineData(12, false), InlineData(60, true)]
    public void A_line_is_a_drawing_but_no_hand_that_lies_on_the_sheet(float way, bool isDrawn)
    {
        using var drag = new DragFixture();
        var area = new DrawingArea();
        var sheet = DragFixture.Box("sheet", 0, 0, area);
        sheet.LocalScale = new(4, 4, 1);
        drag.Scene.Add(sheet);
        drag.Stepped.Frame();
        var place = DragFixture.PlaceOf(0, 0);
        PointerInput.ReportFingerDown(0, place);
        for (var i = 0; i < 100; i++)
        {
            PointerInput.ReportFingerMove(0, place + new Vector2(way + i % 2, i % 3));
            drag.Stepped.Frame();
        }
        Assert.Equal(isDrawn, area.IsDrawn);
    }
}
