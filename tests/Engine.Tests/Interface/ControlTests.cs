using Xunit;

namespace NV.Engine.Tests;

public class ControlTests
{
    [Fact]
    public void A_button_tells_of_its_states_and_its_clicks()
    {
        using var run = new SteppedRun();
        var button = TestControls.Button("ok");
        var canvas = TestControls.Canvas(button.Object);
        var group = canvas.Add(new Group());
        var heard = new List<string>();
        button.StateChanged += (_, _) => heard.Add($"{button.State}");
        button.Clicked += (_, _) => heard.Add("click");
        var e = new PointerEvent();
        var face = button.Object.Child("face")!;

        button.PointerEnter(e);
        button.PointerDown(e);
        run.Play(0.2);
        Assert.Equal(-4, face.LocalPosition.Y, 0.001f);
        button.PointerExit(e);
        button.PointerEnter(e);
        button.PointerUp(e);
        button.PointerClick(e);
        group.IsInteractable = false;
        button.PointerDown(e);
        button.PointerClick(e);
        button.Click();
        Assert.Equal((Color)"#D5DCE6", face.Get<Image>()!.Color);
        group.IsOn = false;
        button.PointerUp(e);
        button.PointerExit(e);

        Assert.Equal(["Hovered", "Pressed", "Normal", "Pressed", "Hovered", "click", "Disabled", "Hovered", "Normal"], heard);
        run.Play(0.2);
        Assert.Equal((0, (Color)"#2F6FED"), (face.LocalPosition.Y, face.Get<Image>()!.Color));
    }

    /// <summary>Cards are hidden and copied while the mouse is still over them.</summary>
    [Fact]
    public void Hidden_or_copied_while_it_is_pressed_it_comes_to_rest()
    {
        using var run = new SteppedRun();
        var button = TestControls.Button("ok");
        var canvas = TestControls.Canvas(button.Object);
        button.PointerEnter(new());
        button.PointerDown(new());
        run.Play(0.2);
        var copy = button.Object.Copy(canvas);
        button.PointerUp(new());
        button.PointerExit(new());
        run.Play(0.05);
        button.Object.IsActive = false;
        run.Play(0.2);
        button.Object.IsActive = true;
        run.Play(0.2);
        foreach (var face in (SceneObject[])[button.Object.Child("face")!, copy.Child("face")!])
            Assert.Equal((0, (Color)"#2F6FED"), (face.LocalPosition.Y, face.Get<Image>()!.Color));
    }

    public sealed class Listener : Component
    {
        internal string _heard = "";
        public void Pick(int number) => _heard += $"pick {number}, ";
        public void SetVolume(float volume) => _heard += $"volume {volume}, ";
        public IEnumerator<Wait> Later()
        {
            yield return Wait.Frame;
            _heard += "later, ";
        }
    }

    [Fact]
    public void A_scene_binds_controls_to_methods_by_name()
    {
        using var run = new SteppedRun();
        var listener = new Listener();
        var button = TestControls.Button("ok");
        button.Calls = [Flow.Call(listener, l => l.Pick(3)), new(listener, "Gone"), new(listener, nameof(Listener.Later))];
        var slider = TestControls.Slider();
        slider.Calls = [new(listener, nameof(Listener.SetVolume))];
        var screen = TestControls.Load(new("screen") { listener, button.Object, slider.Object }).Copy();
        TestControls.Canvas(screen);

        screen.GetBelow<PressButton>()!.Click();
        screen.GetBelow<Slider>()!.Value = 0.5f;
        run.Frame();

        Assert.Equal("pick 3, volume 0.5, later, ", screen.Get<Listener>()!._heard);
        Assert.Equal("", listener._heard);
    }

    [Fact]
    public void A_slider_keeps_to_its_range_and_tells_of_every_change_once()
    {
        using var run = new SteppedRun();
        var slider = TestControls.Slider();
        TestControls.Canvas(slider.Object);
        var heard = new List<float>();
        var released = 0;
        slider.Changed += (_, value) => heard.Add(value);
        slider.Released += (_, _) => released++;

        slider.SetRange(1, 100);
        slider.WholeNumbers = true;
        slider.Value = 1.2f;
        slider.Value = 50.4f;
        slider.Value = 1000;
        slider.Max = 11;
        Drag(0.3f, 0.5f, 2);
        Focus.Set(slider.Object);
        Focus.Send(new(Key.LeftArrow));
        Assert.Equal([1, 50, 100, 11, 4, 6, 11, 10], heard);
        Assert.Equal(2, released);
        Assert.Equal(new(0.9f, 0.5f), slider.Handle!.AnchorMin);

        void Drag(params float[] parts)
        {
            foreach (var part in parts)
            {
                var track = slider.Handle!.Object.Parent!;
                var seen = Camera.Main!.WorldToScreen(track.ToWorld(new(track.Rectangle!.Rect.Left + part * track.Rectangle.Size.X, 0, 0)));
                var e = new PointerEvent { Position = new(seen.X, seen.Y) };
                if (part == parts[0]) slider.PointerDown(e);
                else slider.Drag(e);
                if (part == parts[^1]) slider.PointerUp(e);
            }
        }
    }

    [Fact]
    public void Of_a_group_one_toggle_is_checked()
    {
        using var run = new SteppedRun();
        var group = new ToggleGroup();
        Toggle a = TestControls.Toggle(group: group), b = TestControls.Toggle(group: group);
        TestControls.Canvas(a.Object, b.Object).Add(group);
        var heard = new List<string>();
        a.Changed += (_, isChecked) => heard.Add(isChecked ? "a on" : "a off");
        b.Changed += (_, isChecked) => heard.Add(isChecked ? "b on" : "b off");

        b.Click();
        a.IsChecked = true;
        a.IsChecked = true;
        b.IsChecked = true;
        Assert.Equal(b, group.Checked);
        b.Click();

        Assert.Equal("b on, b off, a on, a off, b on", string.Join(", ", heard));
        Assert.True(b.ShownChecked!.IsActive);
    }

    [Fact]
    public void A_scroll_view_moves_by_every_means_and_never_beyond_its_ends()
    {
        using var run = new SteppedRun();
        var view = TestControls.List(10, height: 210); // 545 high, of which 200 are seen
        var canvas = TestControls.Canvas(view.Object);
        run.Frame();
        Assert.Equal((1, 200 / 545f), (view.VerticalPosition, view.VerticalBar!.HandleSize));
        var heard = new List<float>();
        view.Changed += (_, position) => heard.Add(MathF.Round(position.Y * 345));

        view.VerticalPosition = 0;
        view.VerticalBar.Value = 1;
        view.PointerScroll(new() { Scroll = new(0, -1) });
        view.PointerScroll(new() { Scroll = new(0, 9) });
        var items = view.Content!.Object.Children;
        view.Reveal(items[4].Rectangle!, 0);
        view.Reveal(items[3].Rectangle!, 0);
        view.ScrollTo(items[5].Rectangle!, 0);
        Assert.Equal([0, 345, 285, 345, 275, 145], heard);

        view.VerticalPosition = 1;
        heard.Clear();
        view.DragStart(At(0));
        for (var way = 1; way <= 5; way++)
        {
            run.Frame();
            view.Drag(At(way * 10));
        }
        view.DragEnd(At(50));
        Assert.Equal([335, 325, 315, 305, 295], heard);
        run.Play(3);
        Assert.InRange(view.VerticalPosition * 345, 20, 250);

        while (items.Count > 3) items[^1].Destroy();
        run.Frame();
        run.Frame();
        Assert.Equal((1, false), (view.VerticalPosition, view.VerticalBar.Object.IsActive));

        PointerEvent At(float y)
        {
            var seen = Camera.Main!.WorldToScreen(canvas.ToWorld(new(0, y, 0)));
            return new() { Position = new(seen.X, seen.Y), PressPosition = new(seen.X, seen.Y) };
        }
    }

    [Fact]
    public void A_list_is_dragged_by_its_buttons_without_clicking_them()
    {
        using var run = new SteppedRun();
        var view = TestControls.List(10, height: 210);
        TestControls.Canvas(view.Object);
        run.Frame();
        var button = view.Content!.Object.Children[3].Get<PressButton>()!;
        var clicks = 0;
        button.Clicked += (_, _) => clicks++;

        foreach (var way in new[] { 25, 4 })
        {
            var seen = Camera.Main!.WorldToScreen(button.Object.Position);
            PointerInput.ReportButton(PointerEvent.Mouse, isDown: true, new(seen.X, seen.Y));
            run.Frame();
            PointerInput.ReportMove(new(seen.X, seen.Y + way));
            run.Frame();
            PointerInput.ReportButton(PointerEvent.Mouse, isDown: false, new(seen.X, seen.Y + way));
            run.Play(3);
            Assert.Equal(way == 25 ? 0 : 1, clicks);
            Assert.InRange(view.VerticalPosition, 0.1f, 0.9f);
        }
    }

    /// <summary>The first option lies just below, and whoever knows it is there at once.</summary>
    [Fact]
    public void An_option_can_be_chosen_right_after_its_list_has_opened()
    {
        using var run = new SteppedRun();
        var list = TestControls.DropDown();
        TestControls.Canvas(list.Object);
        list.Add("one", "two");
        list.Selected = 1;
        run.Frame();
        Click(Focus.PlaceOf(list.Object).Bottom + 2);
        Click(Focus.PlaceOf(list.List!.GetAllBelow<PressButton>()[0].Object).Top - 2);
        Assert.Equal((false, "one"), (list.IsOpen, list.Text));

        void Click(float y)
        {
            foreach (var isDown in (bool[])[true, false])
            {
                PointerInput.ReportButton(PointerEvent.Mouse, isDown, new(Screen.Width / 2, y));
                run.Play(0.1);
            }
        }
    }

    [Fact]
    public void A_drop_down_is_used_by_keys_alone()
    {
        using var run = new SteppedRun();
        var list = TestControls.DropDown();
        TestControls.Canvas(TestControls.Button("before", 0, 200).Object, list.Object);
        var heard = new List<string>();
        list.Changed += (_, index) => heard.Add($"{index} {list.Text}");
        list.Add("one", "two", "three");
        Assert.Equal("one", list.Caption!.Text);

        Press(Key.Tab, Key.Tab, Key.Space, Key.DownArrow, Key.DownArrow);
        Assert.True(list.IsOpen);
        Assert.Equal("three", Focus.Current!.Name);
        Press(Key.Return);
        Assert.Equal((false, list.Object), (list.IsOpen, Focus.Current));
        Press(Key.Return, Key.UpArrow, Key.Escape);
        Assert.False(list.IsOpen);
        Press(Key.Return);
        Focus.Press(null);
        Assert.False(list.IsOpen);
        list.SetOptions("four");
        list.Selected = 5;

        Assert.Equal(["2 three"], heard);
        Assert.Equal("four", list.Caption.Text);

        static void Press(params Key[] keys)
        {
            foreach (var key in keys) Focus.Send(new(key));
        }
    }
}
