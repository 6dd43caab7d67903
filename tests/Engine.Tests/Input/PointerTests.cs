using System.Numerics;
using NV.Engine;
using Xunit;

namespace NV.Engine.Tests;

public sealed class PointerTests : IDisposable
{
    /// <summary>Writes down what it hears, in the words of the tests below.</summary>
    sealed class Listener(List<string> heard) : Component, IPointerDown, IPointerUp, IPointerClick, IPointerEnter, IPointerExit, IDragStart,
        IDrag, IDragEnd, IPointerScroll
    {
        public Action<string>? Then;

        public void PointerDown(PointerEvent e) => Hear("down", e);
        public void PointerUp(PointerEvent e) => Hear("up", e);
        public void PointerClick(PointerEvent e) => Hear("click", e);
        public void PointerEnter(PointerEvent e) => Hear("enter", e);
        public void PointerExit(PointerEvent e) => Hear("exit", e);
        public void DragStart(PointerEvent e) => Hear("start", e);
        public void Drag(PointerEvent e) => Hear("drag", e);
        public void DragEnd(PointerEvent e) => Hear("end", e);
        public void PointerScroll(PointerEvent e) => Hear("scroll " + e.Scroll.Y, e);

        void Hear(string word, PointerEvent e)
        {
            Assert.False(e.IsUsed);
            e.Use();
            heard.Add((Object.Name == "card" ? "" : Object.Name + ":") + (e.Id == PointerEvent.Mouse ? "" : e.Id + " ") + word);
            Then?.Invoke(word);
        }
    }

    readonly SteppedRun _run = new();
    readonly List<string> _heard = [];
    readonly Listener _card;

    /// <summary>One unit is 120 pixels: the card, with a part of its own, covers 580 to 700 × 300 to 420.</summary>
    public PointerTests()
    {
        _card = new(_heard);
        var scene = Scenes.Create("Test");
        scene.Add(new("camera") { new Camera() });
        scene.Add(new("card") { _card, new SceneObject("part") { new BoxCollider(1, 1) } });
        scene.Add(new SceneObject("picture in front") { LocalPosition = new(0, 0, -1) }.With(new BoxCollider(9, 9)));
        _run.Frame();
    }

    public void Dispose() => _run.Dispose();

    string Take()
    {
        _run.Frame();
        var text = string.Join(" ", _heard);
        _heard.Clear();
        return text;
    }

    static void Mouse(bool isDown, float x, float y = 360) => PointerInput.ReportButton(PointerEvent.Mouse, isDown, new(x, y));

    [Fact]
    public void A_click_a_drag_and_a_wheel_arrive_in_order()
    {
        PointerInput.ReportMove(new(600, 360));
        Assert.Empty(_heard);
        Assert.Equal("enter", Take());
        Mouse(true, 600);
        PointerInput.ReportMove(new(605, 360));
        Mouse(false, 605);
        Assert.Equal("down up click", Take());

        Mouse(true, 600);
        PointerInput.ReportMove(new(620, 360));
        Assert.Equal("down start drag", Take());
        PointerInput.ReportMove(new(630, 360));
        PointerInput.ReportMove(new(640, 360));
        Assert.Equal("drag drag", Take());
        Assert.Equal("", Take());
        Mouse(false, 640);
        Assert.Equal("up click end", Take());

        Mouse(true, 640);
        PointerInput.ReportMove(new(900, 360));
        Mouse(false, 900);
        Assert.Equal("down exit start drag up end", Take());

        PointerInput.ReportMove(new(640, 360));
        PointerInput.ReportWheel(new(0, 2));
        Assert.Equal("enter scroll 2", Take());
        Assert.Equal(2, Keys.Wheel.Y);
        _run.Frame();
        Assert.Equal(0, Keys.Wheel.Y);
    }

    /// <summary>Two millimetres are more pixels where these are smaller.</summary>
    [Theory, InlineData(1280, 720), InlineData(3840, 2160), InlineData(1536, 2048)]
    public void A_finger_that_slips_taps_on_every_display(int width, int height)
    {
        Screen.Resize(width, height);
        var unit = height == 720 ? 1 : width == 3840 ? 3 : 1.6f;
        foreach (var (way, expected) in new[] { (9, "0 enter 0 down 0 up 0 click 0 exit"), (11, "0 enter 0 down 0 start 0 drag") })
        {
            PointerInput.ReportFingerDown(0, Screen.Size / 2);
            PointerInput.ReportFingerMove(0, Screen.Size / 2 + new Vector2(way * unit, 0));
            if (way < 10) PointerInput.ReportFingerUp(0, Screen.Size / 2 + new Vector2(way * unit, 0));
            Assert.Equal(expected, Take());
        }
    }

    /// <summary>The card ends at 700.</summary>
    [Theory]
    [InlineData(0, 9, true)] // a finger slips off
    [InlineData(0, 30, false)]
    [InlineData(3, 9, true)] // it flies on
    [InlineData(0, 9, false, true)]
    [InlineData(3, 0, false, true)]
    public void A_tap_means_what_it_came_down_on_unless_a_dialog_opens(float flies, float slips, bool isTapped, bool isCovered = false)
    {
        PointerInput.ReportFingerDown(0, new(695, 360));
        Take();
        _card.Object.Position = new(flies, 0, 0);
        if (isCovered)
            Scenes.Active.Add(new SceneObject("dialog") { LocalPosition = new(0, 0, -2) }.With(new PointerBlocker(), new BoxCollider(9, 9)));
        PointerInput.ReportFingerUp(0, new(695 + slips, 360));
        Assert.Equal(isTapped, Take().Contains("click"));
    }

    [Fact]
    public void Things_that_come_and_go_under_a_still_pointer_are_noticed()
    {
        PointerInput.ReportMove(new(640, 360));
        Take();
        _card.Object.Position = new(3, 0, 0);
        Assert.Equal("exit", Take());
        _card.Object.Position = default;
        Assert.Equal("enter", Take());
        Scenes.Active.Add(new SceneObject("dialog") { LocalPosition = new(0, 0, -2) }.With(new PointerBlocker(), new BoxCollider(5, 5)));
        Assert.Equal("exit", Take());
        Mouse(true, 640);
        Assert.Equal("", Take());
    }

    [Theory]
    [InlineData("down", "down"), InlineData("up", "down up"), InlineData("start", "down start")]
    public void What_is_switched_off_or_destroyed_on_the_way_hears_no_more(string last, string expected)
    {
        foreach (var isDestroyed in new[] { false, true })
        {
            _card.Then = word =>
            {
                if (word != last) return;
                if (isDestroyed) _card.Object.Destroy();
                else _card.Object.IsActive = false;
            };
            SyntheticPointer.Press(new(640, 360));
            if (last == "start") SyntheticPointer.Move(new(660, 360));
            SyntheticPointer.Release();
            Assert.Equal("enter " + expected, string.Join(" ", _heard));
            _heard.Clear();
            if (!isDestroyed) _card.Object.IsActive = true;
        }
        _run.Frame();
    }

    [Fact]
    public void A_lost_pointer_ends_its_press_and_drag_without_a_click()
    {
        Mouse(true, 640);
        PointerInput.ReportMove(new(660, 360));
        Take();
        PointerInput.ReportFocusLost();
        Assert.Equal("up end exit", Take());
        Assert.False(Keys.IsHeld(Key.Mouse0));

        PointerInput.ReportFingerDown(3, new(640, 360));
        Assert.Equal("3 enter 3 down", Take());
        PointerInput.ReportFingerLost(3);
        Assert.Equal("3 up 3 exit", Take());
        PointerInput.ReportFingerDown(3, new(640, 360));
        PointerInput.ReportFocusLost();
        PointerInput.ReportFingerUp(3, new(640, 360));
        Assert.Equal("3 enter 3 down 3 up 3 exit", Take());
    }

    [Fact]
    public void Fingers_and_buttons_each_have_a_pointer_of_their_own()
    {
        PointerInput.ReportFingerDown(0, new(600, 360));
        PointerInput.ReportFingerDown(1, new(660, 360));
        Assert.Equal("0 enter 0 down 1 enter 1 down", Take());
        Assert.Equal((2, TouchPhase.Began, true), (Touches.Count, Touches.At(1).Phase, Pointer.WentDown));
        PointerInput.ReportFingerMove(1, new(680, 360));
        PointerInput.ReportFingerUp(0, new(600, 360));
        Assert.Equal("1 start 1 drag 0 up 0 exit", Take()); // whoever drags something doesn't tap with the other finger
        Assert.Equal((1, TouchPhase.Moved, new Vector2(680, 360)), (Touches.Count, Touches.At(0).Phase, Pointer.Position));
        PointerInput.ReportFingerUp(1, new(680, 360));
        Take();
        Assert.Equal(0, Touches.Count);

        PointerInput.ReportFingerDown(0, new(20, 20));
        PointerInput.ReportFingerUp(0, new(20, 20));
        _run.Frame();
        Assert.True(Pointer.WentDown);
        _run.Frame();
        Assert.False(Pointer.WentDown);

        PointerInput.ReportButton(PointerEvent.RightButton, true, new(640, 360));
        Assert.Equal("enter -2 down", Take());
        Assert.True(Keys.WentDown(Key.Mouse1));
    }

    [Fact]
    public void The_made_up_pointer_finds_objects_and_drags_along_paths()
    {
        var first = SyntheticPointer.Click(_card.Object.Child("part")!);
        Assert.Equal("enter down up click exit", string.Join(" ", _heard));
        Assert.Equal((_card.Object, _card.Object.Child("part"), new Vector2(640, 360)),
            (first.Pressed, first.PressHit.Object, first.Position));
        Assert.NotSame(first, SyntheticPointer.Click(new Vector2(640, 360)));
        Take();

        var drag = SyntheticPointer.Drag(new([default, new(0, 2, 0)]), 4);
        while (drag.MoveNext()) _run.Frame();
        Assert.Equal("enter down start drag exit drag drag drag up end", Take());

        drag = SyntheticPointer.Drag(new([default, new(0, 0.2f, 0)]), 4);
        drag.MoveNext();
        drag.Dispose();
        Assert.Equal("enter down up exit", Take());
        Assert.Equal(["part"], PointerInput.HitsAt(new(640, 360)).Select(hit => hit.Object!.Name));
    }

    [Theory]
    [InlineData(610, "front"), InlineData(670, "back"), InlineData(720, "front")]
    public void Of_things_that_overlap_the_one_is_meant_that_is_seen_there(float x, string meant)
    {
        Texture half = new(2, 1), whole = new(1, 1);
        half[0, 0] = whole[0, 0] = Color.White;
        half.Apply();
        whole.Apply();
        Add("back", 0.25f, -0.2f, new(whole, pixelsPerUnit: 2));
        Add("front", 0, -0.3f, new(half, pixelsPerUnit: 1));
        Assert.Equal(meant, PointerInput.HitsAt(new(x, 360))[0].Object!.Name);

        void Add(string name, float x, float z, Picture picture) => _card.Object.Scene!.Add(new SceneObject(name)
            { LocalPosition = new(x, 0, z) }.With(new Listener(_heard), new Sprite(picture), new BoxCollider(2, 1)));
    }

    [Fact]
    public void Keys_last_one_frame_as_news_and_tell_what_was_typed()
    {
        var heard = new List<string>();
        Keys.WasPressed += e => heard.Add($"{e.Key} {Keys.Typed}{(e.Shift ? " shift" : "")}");
        Keys.WasReleased += e => heard.Add("-" + e.Key);
        PointerInput.ReportKey(Key.BackQuote, true, KeyModifiers.Shift);
        PointerInput.ReportText("Ñ");
        PointerInput.ReportKey(Key.RightArrow, true);
        _run.Frame();
        Assert.Equal(["BackQuote Ñ shift", "RightArrow Ñ"], heard);
        Assert.Equal((true, true), (Keys.WentDown(Key.RightArrow), Keys.IsHeld(Key.RightArrow)));

        PointerInput.ReportKey(Key.RightArrow, true, isRepeated: true);
        PointerInput.ReportKey(Key.BackQuote, false);
        _run.Frame();
        Assert.Equal((false, true, ""), (Keys.AnyWentDown, Keys.IsHeld(Key.RightArrow), Keys.Typed));
        PointerInput.ReportFocusLost();
        _run.Frame();
        Assert.Equal(["-BackQuote", "-RightArrow"], heard[2..]);
        Assert.False(Keys.IsHeld(Key.RightArrow));

        PointerInput.ReportKey(Key.UpArrow, true);
        PointerInput.ReportKey(Key.UpArrow, false);
        _run.Frame(0.1);
        Assert.True(Keys.IsHeld(Key.UpArrow));
        _run.Frame();
        Assert.False(Keys.IsHeld(Key.UpArrow));
    }
}
