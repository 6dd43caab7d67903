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
