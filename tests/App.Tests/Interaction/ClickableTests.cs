using System.Globalization;
using System.Numerics;
using NV.Actions.Input;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public class ClickableTests
{
    /// <summary>Two boxes over each other, the first one behind, with all that they raise.</summary>
    sealed class Boxes : IDisposable
    {
        public readonly SteppedRun Stepped = new();
        public readonly Clickable Back, Front;
        public readonly List<string> Heard = [];

        public Boxes()
        {
            var scene = Scenes.Create("Test");
            scene.Add(new("Camera") { new Camera() });
            Back = Add(scene, "back", 1);
            Front = Add(scene, "front", 0);
            Stepped.Frame();
        }

        public void Dispose() => Stepped.Dispose();

        Clickable Add(Scene scene, string name, float depth)
        {
            var clickable = new Clickable();
            var box = new SceneObject(name) { clickable, new BoxCollider() };
            box.LocalPosition = new(0, 0, depth);
            scene.Add(box);
            clickable.PointerDown += (_, _) => Heard.Add(name + " down");
            clickable.PointerUp += (_, _) => Heard.Add(name + " up");
            clickable.PointerClick += (_, _) => Heard.Add(name + " click");
            clickable.Drag += (_, _) => Heard.Add(name + " drag");
            return clickable;
        }
    }

    static Vector2 Middle => Screen.Size / 2;

    [Fact]
    public void A_silenced_object_lets_the_click_through_and_the_switch_silences_all()
    {
        using var boxes = new Boxes();
        SyntheticPointer.Click(Middle);
        Assert.Equal(["front down", "front up", "front click"], boxes.Heard);
        Assert.Same(boxes.Front.Object, Clickable.LastClicked);

        boxes.Heard.Clear();
        boxes.Front.Enabled = false;
        SyntheticPointer.Click(Middle);
        Assert.Equal(["back click"], boxes.Heard);

        boxes.Heard.Clear();
        Clickable.InputDisabled = true;
        SyntheticPointer.Click(Middle);
        Assert.Empty(boxes.Heard);
        boxes.Back._WorksWhenPaused = true;
        SyntheticPointer.Click(Middle);
        Assert.Equal(["back click"], boxes.Heard);
    }

    [Fact]
    public void While_something_is_still_coming_only_the_programs_own_things_react()
    {
        using var boxes = new Boxes();
        var machine = new StateMachine("Play") { States = [new("Show") { new HandsOff(), Flow.On("Shown", "Listen") }, new("Listen")] };
        Scenes.Active.Add(new SceneObject("Play") { machine });
        boxes.Stepped.Frame();
        SyntheticPointer.Click(Middle);
        Assert.Empty(boxes.Heard);
        boxes.Back.Object.MoveTo(Scenes.Lasting);
        SyntheticPointer.Click(Middle);
        Assert.Equal(["back click"], boxes.Heard);
        machine.Send("Shown");
        SyntheticPointer.Click(Middle);
        Assert.Equal("front click", boxes.Heard[^1]);
        boxes.Heard.Clear();
        machine.Force("Show"); // and never comes
        boxes.Stepped.Play(4);
        SyntheticPointer.Click(Middle);
        Assert.Equal("front click", boxes.Heard[^1]);
    }

    [Fact]
    public void A_click_that_ends_a_drag_is_none()
    {
        using var boxes = new Boxes();
        SyntheticPointer.Press(Middle);
        SyntheticPointer.Move(Middle + new Vector2(30, 0));
        SyntheticPointer.Release();
        Assert.Equal(["front down", "front drag", "front up"], boxes.Heard);
    }

    [Theory]
    [InlineData(PointerEvent.Mouse, true)]
    [InlineData(PointerEvent.RightButton, false)]
    [InlineData(PointerEvent.MiddleButton, false)]
    public void Only_the_left_button_counts(int id, bool counts)
    {
        using var boxes = new Boxes();
        boxes.Front.OnPointerDown(new() { Id = id });
        Assert.Equal(counts, boxes.Heard.Count == 1);
    }

    /// <summary>
    /// "1+" is a finger that comes down, "1-" one that lifts, "1~" one that moves on; "!" is a new question, "#" switches the thing off
    /// or on, "0.5" is time that passes, and "=0.5" a frame that takes that long.
    /// </summary>
    [Theory]
    [InlineData("1+ 2.0 1-", "click")] // a child takes its time
    [InlineData("1+ 3.0 1-", "")] // a hand lies there
    [InlineData("1+ 1.0 2+ 0.1 2- 0.1 1-", "click")] // and another finger taps
    [InlineData("1+ 0.1 2+ 0.1 1- 0.1 2-", "click")] // a hand comes down after the finger
    [InlineData("2+ 0.1 1+ 1.0 2~ 0.1 2- 1-", "drag")] // and lies there while the child thinks
    [InlineData("1+ 2+ 3+ 0.1 3- 1- 2-", "click")] // or all of it at once
    [InlineData("1+ 1.0 2+ 0.1 2~ 0.1 2- 1-", "drag")]
    [InlineData("1+ 0.1 2+ 0.1 1~ 0.1 1- 2-", "drag")]
    [InlineData("1+ 1~ 1.0 2+ 0.1 2- 1-", "drag")] // something is carried
    [InlineData("1+ 0.1 ! 0.3 1-", "click")]
    [InlineData("1+ 0.1 ! 0.6 1-", "")] // it came before the question did
    [InlineData("! 0.1 1+ 2.0 1-", "click")]
    [InlineData("# 1+ 1.0 # 0.1 1-", "")] // a grey arrow turns green below a hand
    [InlineData("# 1+ 0.1 # 0.1 1-", "click")]
    [InlineData("1+ 1- 0.4 1+ 1- 0.4 1+ 1- 0.2 ! 0.1 1+ 1-", "click click click")] // it comes below a child that taps and taps
    [InlineData("1+ 1- 0.2 ! 0.1 1+ 1-", "click click")] // or that was a little early
    [InlineData("1+ 1- 0.4 1+ 1- 0.4 ! 0.7 1+ 1-", "click click click")] // it has been seen
    [InlineData("! 1+ 1- =0.5", "click")] // on a slow machine
    [InlineData("! 1+ 1- =2", "")] // on a picture that stood still
    [InlineData("1+ =3 0.1 1-", "click")] // which goes on as the child lifts its finger
    [InlineData("1+ 1.0 2+ 2- =1", "click")] // beside a resting hand
    [InlineData("1+ 1- =90 ! 0.1", "")]
    [InlineData("! 0.1 1+ 1- 1+ 1- =2", "click")] // in which it was seen already, though nothing happened
    [InlineData("! 0.1 1+ 1- =90 0.1", "")] // to wake the machine
    public void The_finger_counts_that_acts_and_for_what_was_there_when_it_came(string steps, string expected)
    {
        using var boxes = new Boxes();
        boxes.Front._countsEachTap = true;
        boxes.Stepped.Play(0.1);
        var gone = Middle + new Vector2(50, 0);
        foreach (var step in steps.Split(' '))
        {
            var finger = step[0] - '0';
            switch (step[^1])
            {
                case '+': PointerInput.ReportFingerDown(finger, Middle); break;
                case '-': PointerInput.ReportFingerUp(finger, steps.Contains($"{finger}~") ? gone : Middle); break;
                case '~': PointerInput.ReportFingerMove(finger, gone); break;
                case '!': Clickable.HandsOffUntil = 0; break;
                case '#': boxes.Front.Enabled ^= true; break;
                default:
                    var seconds = double.Parse(step.TrimStart('='), CultureInfo.InvariantCulture);
                    if (step[0] == '=') boxes.Stepped.Frame(seconds);
                    else boxes.Stepped.Play(seconds);
                    break;
            }
        }
        boxes.Stepped.Frame();
        Assert.Equal(expected, string.Join(" ", boxes.Heard.Where(heard => heard is "front click" or "front drag")
            .Select(heard => heard["front ".Length..])));
    }

    [Theory]
    [InlineData(false, 0.2, 1)]
    [InlineData(false, 0.8, 3)]
    [InlineData(true, 0.2, 3)] // an arrow, or a key
    public void Several_taps_in_a_row_are_one_unless_each_counts(bool eachCounts, double pause, int clicks)
    {
        using var boxes = new Boxes();
        boxes.Front._countsEachTap = eachCounts;
        for (var tap = 0; tap < 3; tap++)
        {
            PointerInput.ReportFingerDown(0, Middle);
            boxes.Stepped.Play(0.1);
            PointerInput.ReportFingerUp(0, Middle);
            boxes.Stepped.Play(pause);
        }
        Assert.Equal(clicks, boxes.Heard.Count(static heard => heard == "front click"));
    }

    /// <summary>A key that is typed twice with two fingers.</summary>
    [Fact]
    public void What_answers_to_the_press_does_so_once_for_each_finger()
    {
        using var boxes = new Boxes();
        boxes.Front._answersToPress = boxes.Front._countsEachTap = true;
        for (var step = 0; step < 4; step++)
        {
            if (step < 2) PointerInput.ReportFingerDown(step, Middle);
            else PointerInput.ReportFingerUp(step - 2, Middle);
            boxes.Stepped.Play(0.1);
        }
        Assert.Equal(2, boxes.Heard.Count(static heard => heard == "front click"));
    }

    [Fact]
    public void A_hand_that_comes_down_between_two_taps_doesnt_make_them_two()
    {
        using var boxes = new Boxes();
        foreach (var finger in (int[])[0, 1, 0])
        {
            var place = finger == 0 ? Middle : default;
            PointerInput.ReportFingerDown(finger, place);
            boxes.Stepped.Play(0.1);
            if (finger == 0) PointerInput.ReportFingerUp(finger, place);
            boxes.Stepped.Play(0.1);
        }
        Assert.Equal(1, boxes.Heard.Count(static heard => heard == "front click"));
    }

    /// <summary>As it does when a child already taps while the task is still being told.</summary>
    [Fact]
    public void A_tap_that_did_nothing_leaves_the_next_one_to_it()
    {
        using var boxes = new Boxes();
        boxes.Front.Object.Add(new PressButton()); // for keys
        Clickable.InputDisabled = true;
        for (var tap = 0; tap < 2; tap++)
        {
            PointerInput.ReportFingerDown(0, Middle);
            boxes.Stepped.Play(0.1);
            PointerInput.ReportFingerUp(0, Middle);
            boxes.Stepped.Play(0.1);
            Clickable.InputDisabled = false;
        }
        Assert.Equal("front click", boxes.Heard[^1]);
    }

    [Fact]
    public void Who_taps_something_else_and_comes_back_means_that()
    {
        using var boxes = new Boxes();
        boxes.Back.Object.LocalPosition = new(2, 0, 0);
        foreach (var box in (Clickable[])[boxes.Front, boxes.Back, boxes.Front, boxes.Front])
        {
            var place = SyntheticPointer.PlaceOf(box.Object);
            PointerInput.ReportButton(PointerEvent.Mouse, true, place);
            boxes.Stepped.Play(0.05);
            PointerInput.ReportButton(PointerEvent.Mouse, false, place);
            boxes.Stepped.Play(0.1);
        }
        Assert.Equal(["front", "back", "front"], boxes.Heard.Where(static heard => heard.EndsWith("click", StringComparison.Ordinal))
            .Select(static heard => heard.Split(' ')[0]));
    }

    /// <summary>A small child taps several times, and the first tap takes away what it meant.</summary>
    [Theory]
    [InlineData(0.2, 0, "front click")]
    [InlineData(0.2, 60, "front click, back click")] // it taps beside it
    [InlineData(0.8, 0, "front click, back click")] // it has seen what came
    public void What_comes_below_a_finger_that_goes_on_tapping_is_not_meant(double pause, float way, string expected)
    {
        using var boxes = new Boxes();
        boxes.Back.Get<BoxCollider>()!.Size = new(4, 4);
        for (var tap = 0; tap < 3; tap++)
        {
            var place = Middle + new Vector2(tap == 0 ? 0 : way, 0);
            PointerInput.ReportFingerDown(0, place);
            boxes.Stepped.Play(0.1);
            PointerInput.ReportFingerUp(0, place);
            boxes.Stepped.Play(pause);
            boxes.Front.Object.IsActive = false;
        }
        Assert.Equal(expected, string.Join(", ", boxes.Heard.Where(heard => heard.EndsWith("click", StringComparison.Ordinal)).Distinct()));
    }

    [Fact]
    public void A_held_press_repeats_in_real_time()
    {
        using var boxes = new Boxes();
        boxes.Front._repeatDownSignalTime = 0.5f;
        Clock.Scale = 0;
        SyntheticPointer.Press(Middle);
        boxes.Stepped.Play(1.7);
        Assert.Equal(4, boxes.Heard.Count);
        SyntheticPointer.Release();
        boxes.Stepped.Play(1);
        Assert.Equal(6, boxes.Heard.Count); // up and click
    }
}
