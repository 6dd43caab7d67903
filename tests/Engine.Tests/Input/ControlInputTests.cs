using System.Numerics;
using NV.Engine;
using Xunit;

namespace NV.Engine.Tests;

/// <summary>Controls used the way people use them: through what the window reports.</summary>
public class ControlInputTests
{
    /// <summary>The tap takes a device's own keyboard away.</summary>
    [Theory, InlineData(3, true), InlineData(0.1, false)]
    public void A_hand_that_rests_beside_a_field_leaves_it_to_who_writes_and_a_tap_ends_that(double seconds, bool goesOn)
    {
        using var run = new SteppedRun();
        var field = TestControls.TextField();
        TestControls.Canvas(field.Object);
        run.Frame();
        Focus.Set(field.Object);
        PointerInput.ReportFingerDown(0, new(20, 20));
        run.Play(seconds);
        Assert.True(field.IsFocused);
        PointerInput.ReportFingerUp(0, new(20, 20));
        run.Frame();
        Assert.Equal(goesOn, field.IsFocused);
    }

    /// <summary>One of them is a hand that lies there, and never quite still.</summary>
    [Theory, InlineData(0), InlineData(30)]
    public void Of_two_fingers_in_a_list_the_one_pulls_it_that_came_to_do_so(float rolled)
    {
        using var run = new SteppedRun();
        var list = TestControls.List(10, 200);
        TestControls.Canvas(list.Object);
        run.Play(0.1);
        var place = SyntheticPointer.PlaceOf(list.Object);
        var content = list.Content!.Object;
        PointerInput.ReportFingerDown(0, place);
        run.Frame();
        PointerInput.ReportFingerMove(0, place += new Vector2(0, rolled));
        run.Play(1);
        var start = content.Position.Y;
        PointerInput.ReportFingerDown(1, place);
        for (var way = 0; way <= 80; way += 8)
        {
            PointerInput.ReportFingerMove(1, place + new Vector2(0, way));
            PointerInput.ReportFingerMove(0, place + new Vector2(0, 30 * (way / 8 % 2)));
            run.Frame();
        }
        Assert.Equal(80 / 120f, content.Position.Y - start, 0.01f);
    }

    [Fact]
    public void Buttons_fields_sliders_and_lists_take_mouse_wheel_and_keys()
    {
        using var run = new SteppedRun();
        var button = TestControls.Button("Go", -200, 200);
        var field = TestControls.TextField(-200, 100);
        var slider = TestControls.Slider(-200);
        var list = TestControls.List(10, 200);
        TestControls.Canvas(button.Object, field.Object, slider.Object, list.Object);
        run.Play(0.1);
        List<string> clicks = [], keys = [];
        button.Clicked += (_, _) => clicks.Add("Go");
        list.Object.GetAllBelow<PressButton>()[0].Clicked += (_, _) => clicks.Add("0");
        Keys.WasPressed += e => keys.Add(e.Key.ToString());

        void Drag(Vector2 from, Vector2 to)
        {
            PointerInput.ReportButton(PointerEvent.Mouse, true, from);
            run.Frame();
            for (var step = 1; step <= 5; step++)
            {
                PointerInput.ReportMove(Vector2.Lerp(from, to, step / 5f));
                run.Frame();
            }
            PointerInput.ReportButton(PointerEvent.Mouse, false, to);
            run.Frame();
        }

        void Type(Key key, string text)
        {
            PointerInput.ReportKey(key, true);
            PointerInput.ReportText(text);
            PointerInput.ReportKey(key, false);
            run.Frame();
        }

        var place = SyntheticPointer.PlaceOf(button.Object);
        Drag(place, place);
        Assert.Equal(["Go"], clicks);

        Type(Key.A, "a");
        place = SyntheticPointer.PlaceOf(field.Object);
        Drag(place, place);
        Type(Key.N, "ñ");
        Assert.Equal("ñ", field.Text);
        Assert.Equal(["A"], keys); // what is typed into the field is no business of the application
        Assert.Equal("", Keys.Typed);

        place = SyntheticPointer.PlaceOf(slider.Object);
        Drag(place, place + new Vector2(500, 0));
        Assert.Equal(1, slider.Value);

        place = SyntheticPointer.PlaceOf(list.Object);
        PointerInput.ReportMove(place);
        PointerInput.ReportWheel(new(0, -1));
        run.Play(0.5);
        Assert.True(list.VerticalPosition < 1);
        list.VerticalPosition = 1;
        place = SyntheticPointer.PlaceOf(list.Object.GetAllBelow<PressButton>()[0].Object);
        Drag(place, place + new Vector2(0, 60)); // with the button under the pointer all the way
        Assert.True(list.VerticalPosition < 1);
        Assert.Equal(["Go"], clicks);
    }
}
