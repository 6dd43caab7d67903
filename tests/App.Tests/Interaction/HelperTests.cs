using System.Numerics;
using NV.Actions.Text;
using NV.Common;
using NV.Effects;
using NV.Engine;
using NV.Input;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

public sealed class HelperTests : IDisposable
{
    readonly SteppedRun _run = new();
    readonly Scene _scene = Scenes.Create("Test");

    public void Dispose() => _run.Dispose();

    [Theory]
    [InlineData(7, false, "__7")]
    [InlineData(7, true, "007")]
    [InlineData(1234, false, "999")]
    [InlineData(-5, false, "__0")]
    public void A_scoreboard_counts_in_digits(int value, bool padsZeros, string shown)
    {
        var digits = Enumerable.Range(0, 10).Select(i => new Picture(new Texture(8, 8)) { Name = $"{i}" }).ToArray();
        var board = new NVScoreboard { _numberOfDigits = 3, _digits = digits, _padZeros = padsZeros, _lerpTime = 0.2f };
        var thing = _scene.Add(new SceneObject("board") { board });
        for (var visit = 0; visit < 2; visit++) _scene.Perform(new SetScoreboardValue { GameObject = thing, Value = value });
        _run.Play(0.3);
        Assert.Equal(shown, string.Concat(thing.Children.Select(digit => digit.IsActive ? digit.Get<Sprite>()!.Picture!.Name : "_")));
    }

    [Theory]
    [InlineData(0.6f, "1 1 0.9 -")]
    [InlineData(0.625f, "1 1 1 -")]
    [InlineData(0.65f, "1 1 1 0.1")]
    [InlineData(0.05f, "0.2 - - -")]
    [InlineData(1, "1 1 1 1")]
    public void A_row_of_things_fills_up(float value, string heights)
    {
        var row = new SceneObject("row") { new ObjectsToSlider { Value = value, TweenScale = true } };
        for (var i = 0; i < 4; i++) row.Add(new SceneObject());
        _scene.Add(row);
        _run.Frame();
        Assert.Equal(heights, string.Join(' ',
            row.Children.Select(child => child.IsActive ? $"{MathF.Round(child.LocalScale.Y, 3)}" : "-")));
    }

    [Theory]
    [InlineData(true, "-", "401")]
    [InlineData(true, "+++++-", "401")]
    [InlineData(false, "-", "012")]
    [InlineData(false, "++++", "234")]
    [InlineData(false, "++++-", "123")]
    public void A_list_shows_some_of_its_options_and_moves_on(bool cycles, string presses, string shown)
    {
        SceneObject places = new("places"), options = new("options"), more = new("more") { new Clickable() },
            less = new("less") { new Clickable() };
        for (var i = 0; i < 3; i++) places.Add(new SceneObject("place")).Position = new(i, 0, 0);
        for (var i = 0; i < 5; i++) options.Add(new SceneObject($"{i}") { new Sprite() });
        _scene.Add(new("list") { places, options, more, less, new NV.Scripts.Common.ScrollList { _locationsParent = places,
            _optionsParent = options, _increaseButton = more.Get<Clickable>()!, _decreaseButton = less.Get<Clickable>()!,
            _cyclePastBounds = cycles } });
        _run.Frame();
        foreach (var press in presses)
            if ((press == '+' ? more : less).Get<Clickable>() is { Enabled: true } button) button.OnPointerClick(new());
        Assert.Equal(shown, string.Concat(options.Children.Where(option => option.IsActive).OrderBy(option => option.Position.X)
            .Select(option => option.Name)));
    }

    [Fact]
    public void A_pen_moves_by_two_pads_and_a_canvas_finds_its_camera()
    {
        JoyPad x = new(), y = new();
        SceneObject pen = new("pen") { new EtchALine { _xInput = x, _yInput = y } };
        var canvas = new Canvas();
        var camera = new Camera();
        _scene.Add(new("Camera") { camera });
        _scene.Add(new("pads") { Pad(x, -2), Pad(y, 2), pen, new SceneObject("canvas") { canvas, new DynamicCanvas() } });
        _run.Frame();
        Assert.Same(camera, canvas.Camera);
        Turn(-2);
        Turn(2);
        Assert.Equal(-0.09f, pen.Position.X, 0.01f);
        Assert.Equal(0.09f, pen.Position.Y, 0.01f);

        static SceneObject Pad(JoyPad pad, float x)
        {
            var thing = new SceneObject("pad") { new CircleCollider { Radius = 1 }, new Clickable(), pad };
            thing.LocalPosition = new(x, 0, 0);
            return thing;
        }

        // A quarter of the way around, counter-clockwise
        void Turn(float middle)
        {
            SyntheticPointer.Press(At(-20));
            for (var angle = 0; angle <= 90; angle += 10) SyntheticPointer.Move(At(angle));
            SyntheticPointer.Release();

            Vector2 At(int degrees) => SyntheticPointer.PlaceOf(new Vector3(middle + 0.8f * MathF.Cos(float.DegreesToRadians(degrees)),
                0.8f * MathF.Sin(float.DegreesToRadians(degrees)), 0));
        }
    }

    [Fact]
    public void Contents_stand_below_each_other_and_never_grow_by_themselves()
    {
        static SceneObject Part(float height, params SceneObject[] below)
        {
            var part = new SceneObject { new Rectangle(100, height), new ExpandableScrollContent() };
            foreach (var child in below) part.Add(child);
            return part;
        }

        SceneObject a = Part(100), b = Part(50), all = Part(20, a, b),
            list = new("list") { new Rectangle(100, 1), new HeightExpander(), all };
        _scene.Add(list);
        _run.Play(0.1);
        Assert.Equal((-70, -145, 170, 170),
            (a.Rectangle!.AnchoredPosition.Y, b.Rectangle!.AnchoredPosition.Y, all.Rectangle!.Size.Y, list.Rectangle!.Size.Y));
        all.Get<ExpandableScrollContent>()!.RemoveChildContent(a);
        _run.Frame();
        Assert.Equal((70, null), (list.Rectangle.Size.Y, a.Parent));
    }

    [Fact]
    public void Keys_of_the_scene_write_any_sign_into_a_text_field()
    {
        var label = new Label();
        var helper = new InputFieldHelper { _inputField = new(label) };
        _scene.Add(new SceneObject("field") { new Rectangle(300, 50), helper._inputField, helper,
            new SceneObject("text") { new Rectangle(300, 50), label } });
        _run.Frame();
        var errors = new List<string>();
        Log.Written += line => errors.Add(line.Message);
        helper.SendBackspace();
        foreach (var key in "&%#ñ") helper.SendKey(key.ToString());
        helper.ToggleCaps();
        helper.SendKey("b");
        helper.SendKey("ab");
        helper.SendBackspace();
        helper.SendKey("ñ");
        Assert.Equal(("&%#ñÑ", "Ignoring spurious multi-character key value: ab"), (helper.Text, errors.Single()));
        Assert.Same(helper.Object, Focus.Current);
    }

    [Fact]
    public void A_thing_follows_the_pointer_as_far_as_it_may()
    {
        _scene.Add(new("Camera") { new Camera() });
        var thing = _scene.Add(new SceneObject("thing") { LocalPosition = new(1, 0, 5) });
        thing.Add(new LookAtMouse { Factor = 0.5f, MovementLimit = 1 });
        _run.Frame();
        foreach (var (x, seen) in new[] { (2f, 1.5f), (-3f, 0) })
        {
            PointerInput.ReportMove(DragFixture.PlaceOf(x, 0));
            _run.Play(0.1);
            Assert.Equal(seen, thing.Position.X, 0.01f);
            Assert.Equal(5, thing.Position.Z);
        }
    }

    [Fact]
    public void A_picture_shows_how_an_answer_was_and_reds_become_other_colours()
    {
        Texture reds = new(2, 1) { IsSharp = true };
        (reds[0, 0], reds[1, 0]) = (new(1, 0, 0), new(0.5f, 0, 0));
        reds.Apply();
        Picture right = new(reds, pixelsPerUnit: 1), neutral = new(new Texture(1, 1));
        Sprite sprite = new(neutral);
        SpriteSwitcher switcher = new() { spriteRenderer = sprite, correctSprite = right, neutralSprite = neutral };
        var camera = new Camera();
        _scene.Add(new("Camera") { camera });
        var thing = _scene.Add(new SceneObject("thing") { sprite, switcher });
        switcher.SwitchSprite(SpriteSwitcher.SpriteState.CORRECT);
        switcher.SwitchSprite((SpriteSwitcher.SpriteState)7);
        Assert.Same(right, sprite.Picture);
        ReplaceColor colors = new() { _swappableGameObjects = [thing],
            _replaceGradient = [new() { First = new(0.4f, 0, 0), Last = new(0.6f, 0, 0),
            DestinationColor = Color.Blue }, new() { First = new(1, 0, 0), Last = new(0.9f, 0, 0), DestinationColor = Color.Green }] };
        _scene.Add(new("colours") { colors });
        for (var visit = 0; visit < 2; visit++)
        {
            Assert.Equal((Color.Green, Color.Blue), Seen());
            colors.IsOn = false;
            Assert.Equal(1, Seen().Item1.R);
            colors.IsOn = true;
        }
        switcher.SwitchSprite(SpriteSwitcher.SpriteState.WRONG);
        Assert.Null(sprite.Picture);

        (Color, Color) Seen()
        {
            _run.Frame();
            var seen = camera.Capture(Screen.Width, Screen.Height);
            var (left, other) = (DragFixture.PlaceOf(-0.5f, 0), DragFixture.PlaceOf(0.5f, 0));
            return (seen[(int)left.X, (int)left.Y], seen[(int)other.X, (int)other.Y]);
        }
    }

    /// <summary>What can be hit is what is seen, and a tap on it reaches what lies behind.</summary>
    [Fact]
    public void A_tap_goes_through_and_hits_what_is_seen()
    {
        _scene.Add(new("Camera") { new Camera() });
        var back = DragFixture.Box("back", 0, 0, new Clickable());
        back.LocalPosition = new(0, 0, 1);
        var front = DragFixture.Box("front", 0, 0, new Clickable(), new PropegateClickThrough(),
            new AutoAdjustCollider { ScaleFactor = new(0.5f, 1) }, new Sprite(new Picture(new Texture(400, 100))));
        List<string> taps = [];
        foreach (var thing in new[] { back, front })
        {
            _scene.Add(thing);
            thing.Get<Clickable>()!.PointerClick += (_, _) => taps.Add(thing.Name);
        }
        foreach (var x in new[] { 0, 0.9f, 1.5f })
        {
            _run.Frame();
            SyntheticPointer.Click(DragFixture.PlaceOf(x, 0));
        }
        Assert.Equal(["back", "front", "front"], taps);
        front.Get<PropegateClickThrough>()!.IsOn = false;
        SyntheticPointer.Click(DragFixture.PlaceOf(0, 0));
        Assert.Equal(["back", "front", "front", "front"], taps);
    }

    /// <summary>The newest line stays in sight until somebody looks at older ones.</summary>
    [Fact]
    public void A_log_shows_its_end_and_the_wheel_moves_a_bar()
    {
        _scene.Add(new("Managers") { new GlobalEventManager() });
        Rectangle content = new(100, 300), window = new(100, 100);
        var view = new NV.UI.AutoScrollRect { Content = content, Viewport = window };
        ScrollBar bar = new() { Value = 0.5f };
        _scene.Add(new("log") { window, view, new SceneObject("lines") { content } });
        _scene.Add(new("bar") { new Rectangle(10, 100), bar, new MouseWheelScrollable { _scrollbar = bar, _tickAmount = 0.2f } });
        _run.Frame();
        Assert.Equal(0, view.VerticalPosition);
        content.Size = new(100, 600);
        _run.Frame();
        Assert.Equal(0, view.VerticalPosition);
        view.PointerScroll(new() { Scroll = new(0, 1) });
        var place = view.VerticalPosition;
        _run.Frame();
        Assert.True(place > 0 && view.VerticalPosition == place);
        view.VerticalPosition = 0; // back at the end
        content.Size = new(100, 900);
        _run.Frame();
        Assert.Equal(0, view.VerticalPosition);

        foreach (var (isOff, expected) in new[] { (false, 0.3f), (true, 0.3f) })
        {
            Clickable.InputDisabled = !isOff;
            Clickable.InputDisabled = isOff;
            PointerInput.ReportWheel(new(0, 1));
            _run.Frame();
            Assert.Equal(expected, bar.Value, 0.001f);
        }
    }

    [Fact]
    public void A_dragged_text_changes_its_size_and_gets_it_back()
    {
        var label = new Label("word") { Size = 30 };
        var thing = _scene.Add(new SceneObject("word") { label, new Clickable(), new ScaleFontDuringDrag { _fontSizeDuringDrag = 20 } });
        var (clickable, pointer) = (thing.Get<Clickable>()!, new PointerEvent());
        _run.Frame();
        clickable.OnPointerDown(pointer);
        clickable.OnBeginDrag(pointer);
        _run.Play(0.15);
        Assert.Equal(25, label.Size, 0.5f);
        clickable.OnEndDrag(pointer);
        Assert.Equal(30, label.Size);
        _run.Play(0.3);
        Assert.Equal(30, label.Size);
    }
}
