using System.Numerics;
using NV.Actions.Automation;
using NV.Actions.Engine;
using NV.Actions.Input;
using NV.Common;
using NV.Engine;
using NV.Input;
using NVEAutomation;
using Xunit;
using static NV.Engine.Flow;

namespace NV.App.Tests;

public class InputWaitTests
{
    static SceneObject Card(string name, bool isActive = true)
    {
        var card = new SceneObject(name) { new BoxCollider(), new Clickable() };
        card.IsActive = isActive;
        return card;
    }

    static void Click(SceneObject card) => card.Get<Clickable>()!.OnPointerClick(new());

    [Fact]
    public void Anything_below_an_object_is_awaited_even_what_appears_later()
    {
        using var test = new ActionFixture();
        SceneObject a = Card("a"), b = Card("b", isActive: false), cards = test.Scene.Add(new SceneObject("cards") { a, b });
        Var<SceneObject?> picked = new(null);
        test.Enter(new WaitForAnyInput { ParentObject = cards, StoreClickedGameObject = picked, AutomationOnlyClickOne = true });
        var player = AutomationManager.Instance!;
        Assert.Equal((1, 2), (player.Clickables.Count, player.Groups[cards].Count));

        b.IsActive = true;
        Click(b);
        Assert.Same(b, picked.Value);
        Assert.True(test.Machine.ActiveState!.Actions[0].IsFinished);

        test.Leave();
        Assert.Equal((0, 0), (player.Clickables.Count, player.Groups.Count));
        Click(a);
        Assert.Same(b, picked.Value);
    }

    [Fact]
    public void A_click_that_came_too_early_counts_unless_it_is_the_same_again_or_something_new_has_begun()
    {
        using var test = new ActionFixture();
        SceneObject wrong = Card("wrong"), right = Card("right"), cards = test.Scene.Add(new SceneObject("cards") { wrong, right });
        Var<SceneObject?> picked = new(null);
        var wait = new WaitForAnyInput { ParentObject = cards, StoreClickedGameObject = picked, TakesEarly = true };
        var machine = new StateMachine("Play")
        {
            States = [new("Listen") { wait, Then("Judge") }, new("Judge") { On("again", "Listen"), On("next", "Ask") },
                new("Ask") { new ForgetClicks(), Then("Listen") }],
        };
        test.Scene.Add(new SceneObject("Play") { machine });
        test.Step();
        Answer(wrong, "Judge");
        Answer(wrong, "Judge"); // twice, as children do
        machine.Send("again");
        Assert.Equal("Listen", machine.ActiveStateName);
        Answer(wrong, "Judge");
        Answer(right, "Judge"); // while the wrong one is still explained
        machine.Send("again");
        test.Step();
        Assert.Equal(("Judge", right), (machine.ActiveStateName, picked.Value));
        Answer(wrong, "Judge");
        machine.Send("next");
        test.Step();
        Assert.Equal(("Listen", right), (machine.ActiveStateName, picked.Value));

        void Answer(SceneObject card, string state)
        {
            Click(card);
            test.Step();
            Assert.Equal(state, machine.ActiveStateName);
        }
    }

    /// <summary>The next part of an answer is awaited as soon as the last one is judged.</summary>
    [Theory]
    [InlineData(0.2, false)]
    [InlineData(0.8, true)]
    public void Several_taps_in_a_row_are_one_answer(double pause, bool isNew)
    {
        using var test = new ActionFixture();
        test.Scene.Add(new SceneObject("Camera") { new Camera() });
        var card = Card("card");
        var cards = test.Scene.Add(new SceneObject("cards") { card });
        test.Step();
        foreach (var isTaken in (bool[])[true, isNew])
        {
            var wait = new WaitForAnyInput { ParentObject = cards, TakesEarly = true };
            test.Enter(wait);
            PointerInput.ReportFingerDown(0, Screen.Size / 2);
            test.Step();
            PointerInput.ReportFingerUp(0, Screen.Size / 2);
            test.Step();
            Assert.Equal(isTaken, wait.IsFinished);
            test.Leave();
            for (var left = pause; left > 0; left -= Clock.RealDelta) test.Step();
        }
    }

    [Fact]
    public void What_is_dragged_is_told_though_another_finger_has_pressed_something_else()
    {
        using var test = new ActionFixture();
        test.Scene.Add(new SceneObject("Camera") { new Camera() });
        SceneObject card = test.Scene.Add(Card("card")), other = test.Scene.Add(Card("other"));
        other.Position = new(2, 0, 0);
        Var<SceneObject?> dragged = new(null);
        test.Enter(new WaitForAnyInput { ParentObject = card, InteractionType = InteractionStates.DragStart,
            StoreClickedGameObject = dragged });
        test.Step();
        PointerInput.ReportFingerDown(0, Screen.Size / 2);
        test.Step();
        PointerInput.ReportFingerDown(1, Screen.Size / 2 + new Vector2(Screen.Size.Y / 3, 0));
        test.Step();
        Assert.Same(other, Clickable.LastPointerDown);
        PointerInput.ReportFingerMove(0, Screen.Size / 2 - new Vector2(Screen.Size.Y / 3, 0));
        test.Step();
        Assert.Same(card, dragged.Value);
    }

    [Fact]
    public void Without_waiting_it_has_finished_at_once_and_reports_until_the_state_is_left()
    {
        using var test = new ActionFixture();
        SceneObject a = test.Scene.Add(Card("a")), b = test.Scene.Add(Card("b"));
        Var<SceneObject?> clicked = new(null);
        var wait = new WaitForInputArray { ClickableGameObjects = new([a, b]), ClickedObject = clicked, Wait = false };
        test.Enter(wait, new WaitForInput { ClickableObject = b.Get<Clickable>(), InteractionType = InteractionStates.DragStart });
        Assert.True(wait.IsFinished);
        Click(a);
        Assert.Same(a, clicked.Value);
        Click(b);
        Assert.Same(b, clicked.Value);
        test.Leave();
        Click(a);
        Assert.Same(b, clicked.Value);
    }

    [Fact]
    public void An_array_is_awaited_up_to_what_cannot_be_clicked_and_released_whatever_it_holds_by_then()
    {
        using var test = new ActionFixture();
        SceneObject first = test.Scene.Add(Card("first")), bare = test.Scene.Add(new SceneObject("bare")),
            last = test.Scene.Add(Card("last"));
        Var<SceneObject?[]> targets = new([first, bare, last]);
        Var<SceneObject?> clicked = new(null);
        test.Enter(new WaitForInputArray { ClickableGameObjects = targets, ClickedObject = clicked });
        Assert.Equal(["WaitForInputGameObject: Game object must have a clickable component."], test.Log);
        Click(last);
        Assert.Null(clicked.Value);
        Click(first);
        Assert.Same(first, clicked.Value);

        (targets.Value, clicked.Value) = ([null], null);
        test.Leave();
        Click(first);
        Assert.Null(clicked.Value);
    }

    [Fact]
    public void What_is_missing_stands_in_the_log_and_holds_nobody_up()
    {
        using var test = new ActionFixture();
        test.Enter(new WaitForAnyInput(), new WaitForInputGameObject(), new WaitForInputField(), new WaitForWordClick(),
            new WaitForInput());
        Assert.All(test.Machine.ActiveState!.Actions, action => Assert.True(action.IsFinished));
        Assert.Equal(["Requires an object with Clickable children! machine 'Test' on 'Machine' in state 'State' has none.", "WaitForInputGameObject: Game object must not be null.",
            "InputField component not found."], test.Log.Take(3));
    }

    [Fact]
    public void Words_that_are_selected_are_told_and_the_right_ones_offered_a_frame_later()
    {
        using var test = new ActionFixture();
        var text = new SmartText();
        var sentence = test.Scene.Add(new SceneObject("sentence") { new Label("The cat and the dog."), text });
        Var<string> word = new("");
        Var<int> occurrence = new(-1);
        test.Enter(new WaitForSmartText { Sentence = sentence, CorrectWords = new(["dog"]), StoreClickedWord = word,
            StoreClickedOccurance = occurrence });
        test.Step();
        Assert.Same(text, Assert.Single(AutomationManager.Instance!.Automatables(late: false)));
        text.Automate(useCorrect: true);
        Assert.Equal(("dog", 0), (word.Value, occurrence.Value));
        test.Leave();
        Assert.Empty(AutomationManager.Instance!.Automatables(late: false));
    }

    [Fact]
    public void A_word_that_was_clicked_too_early_counts_unless_it_is_the_same_again_or_something_new_has_begun()
    {
        using var test = new ActionFixture();
        var text = new SmartText();
        var sentence = test.Scene.Add(new SceneObject("sentence") { new Label("The cat and the dog."), text });
        test.Scene.Add(new SceneObject("Camera") { new Camera() });
        test.Step();
        Var<string> word = new("");
        var wait = new WaitForWordClick { Sentence = sentence, StoreClickedWord = word, TakesEarly = true };
        test.Enter(wait);
        Select("cat", "cat", isFinished: true);
        test.Leave();
        Select("cat", "cat", isFinished: true);
        test.Enter(wait);
        Assert.False(wait.IsFinished);
        Select("cat", "cat", isFinished: true);
        test.Leave();
        Select("dog", "cat", isFinished: true);
        test.Enter(wait);
        Assert.Equal(("dog", true), (word.Value, wait.IsFinished));
        test.Leave();
        Select("cat", "dog", isFinished: true);
        test.Enter(new ForgetClicks(), wait);
        Assert.False(wait.IsFinished);

        void Select(string clicked, string known, bool isFinished)
        {
            text.OnClick(new() { Position = SyntheticPointer.PlaceOf(text.WordFirstLetter_MiddleClickPoint(clicked, 0)) });
            Assert.Equal((known, isFinished), (word.Value, wait.IsFinished));
        }
    }

    [Fact]
    public void The_auto_player_writes_what_is_expected_or_something_wrong()
    {
        using var test = new ActionFixture();
        var field = new TextField(new Label());
        var place = test.Scene.Add(new SceneObject("field") { new Rectangle(100, 20), field });
        var player = AutomationManager.Instance!;
        player.IsOn = true;
        player.SetAutomationModeFromInt((int)AutomationManager.Mode.IncorrectOnly);
        test.Enter(new WaitForInputField { InputField = place, ExpectedText = "sun" });
        Assert.Equal("sunWRONG", field.Text);
        test.Enter(new AutomationSetText { InputField = field, TextToType = "moon" });
        Assert.Equal("moon", field.Text);
        test.Enter(new AutomationSetTextGameObject { InputField = place, TextToType = "star" });
        player.IsOn = false;
        test.Enter(new AutomationSetText { InputField = field, TextToType = "x" }, new AutomationSetTextGameObject { InputField = place,
            TextToType = "x" });
        Assert.Equal("star", field.Text);
        test.Enter(new AutomationSetTextGameObject(), new AutomationSetTextGameObject { InputField = test.Scene.Add(new("bare")) });
        Assert.Equal(["No Object found for Automate Text Game Object.", "'bare' does not contain an input field component."], test.Log.TakeLast(2));
    }

    /// <summary>
    /// What a state waits for, how that comes about, and what is known then. It is told again after the state was left and entered.
    /// </summary>
    static readonly Dictionary<string, (Func<InputScene, MachineAction> Wait, Action<InputScene> Do, object? Known)> _waits = new()
    {
        ["a click's place"] = (t => new GetMousePositionOnInput { ParentObject = t.Thing, InputWorldPosition = t.Place,
            EventToCall = "Told" },
            t => SyntheticPointer.Click(DragFixture.PlaceOf(1.2f, 0.4f)), new Vector3(1.2f, 0.4f, 0)),
        ["a press's place"] = (t => new GetMousePositionOnInput { ParentObject = t.Thing, InputWorldPosition = t.Place,
            EventToCall = "Told",
            InteractionType = InteractionStates.PointerDown, Wait = false }, t => SyntheticPointer.Click(DragFixture.PlaceOf(0.8f, 0)),
            new Vector3(0.8f, 0, 0)),
        ["a swipe"] = (t => new Swipe { SwipeObject = t.Thing, UpEvent = "Told", LeftEvent = "No", RightEvent = "No", DownEvent = "No" },
            t => t.Thing.Get<SwipeInput>()!.Swipe(new(0.9f, 1)), null),
        ["a touch by name"] = (t => new OnTriggerable { Triggerable = t.Thing, CompareName = "ball", SendEvent = "Told",
            StoreGameObject = t.Found },
            t => t.Touch(), "ball"),
        ["a touch by tag"] = (t => new OnTriggerable { Triggerable = t.Thing, CompareName = "x", TagName = "round", SendEvent = "Told",
            StoreGameObject = t.Found }, t => t.Touch(), "ball"),
        ["any touch's end"] = (t => new OnTriggerable { Triggerable = t.Thing, Trigger = Trigger2DType.OnTriggerExit, SendEvent = "Told",
            StoreGameObject = t.Found }, t => t.Touch(), "ball"),
        ["a line"] = (t => new WaitForDrawingAreaDrawBegan { DrawingArea = t.Thing, DrawingBeganEvent = "Told", Wait = true }, t =>
        {
            SyntheticPointer.Press(DragFixture.PlaceOf(1, 0));
            SyntheticPointer.Move(DragFixture.PlaceOf(1.3f, 0));
            t.Test.Step();
            SyntheticPointer.Release();
        }, null),
        ["a clean sheet"] = (t => new WaitForDrawingAreaErased { DrawingArea = t.Thing, ErasedEvent = "Told", Wait = true },
            t => t.Thing.Get<DrawingArea>()!.Erase(), null),
    };

    public static readonly TheoryData<string> Waits = [.. _waits.Keys];

    [Theory, MemberData(nameof(Waits))]
    public void What_is_awaited_is_told_on_each_visit(string name)
    {
        using InputScene scene = new();
        var (wait, happen, known) = _waits[name];
        var machine = new StateMachine("Test");
        machine.States = [new("Wait") { wait(scene), new Transition("Told", "Told"), new Transition("No", "No") },
            new("Told") { new Transition("Again", "Wait") }, new("No")];
        scene.Test.Scene.Add(new SceneObject("machine") { machine });
        for (var visit = 0; visit < 2; visit++)
        {
            for (var i = 0; i < 5; i++) scene.Test.Step();
            Assert.Equal("Wait", machine.ActiveStateName);
            (scene.Place.Value, scene.Found.Value) = (default, null);
            happen(scene);
            scene.Test.Step();
            Assert.Equal("Told", machine.ActiveStateName);
            if (known is Vector3 place) Assert.True(Vector3.Distance(place, scene.Place.Value) < 0.02f, $"{scene.Place.Value}");
            else Assert.Equal(known, scene.Found.Value?.Name);
            happen(scene); // nobody listens
            machine.Send("Again");
        }
        Assert.DoesNotContain(scene.Test.Log, line => line.Contains("Exception"));
    }

    [Fact]
    public void A_click_sends_only_what_was_named_and_after_it_a_frame_is_waited_for()
    {
        using InputScene scene = new();
        var machine = new StateMachine("Test");
        machine.States = [new("Place") { new GetMousePositionOnInput { ParentObject = scene.Thing, Wait = false }, new Delay(99), Flow.Then("No") },
            new("Click") { new WaitForInput { ClickableObject = scene.Thing.Get<Clickable>() }, Flow.Then("Frame") },
            new("Frame") { new WaitFrame(), Flow.Then("Over") }, new("Over"), new("No")];
        scene.Test.Scene.Add(new SceneObject("machine") { machine });
        scene.Test.Step();
        Click();
        Assert.Equal("Place", machine.ActiveStateName);
        machine.Force("Click");
        Click();
        Assert.Equal("Frame", machine.ActiveStateName);
        scene.Test.Step();
        Assert.Equal("Over", machine.ActiveStateName);

        void Click()
        {
            Run.Current.Post(() => SyntheticPointer.Click(DragFixture.PlaceOf(1, 0))); // within the frame, before the machines
            scene.Test.Step();
        }
    }

    /// <summary>Neither name nor tag fits: things without a tag have none, and are not meant by a name alone.</summary>
    [Fact]
    public void A_touch_of_something_else_is_none()
    {
        using InputScene scene = new();
        scene.Ball.Tag = "";
        scene.Test.Enter(new OnTriggerable { Triggerable = scene.Thing, CompareName = "box", StoreGameObject = scene.Found });
        scene.Touch();
        Assert.Null(scene.Found.Value);
    }

    sealed class InputScene : IDisposable
    {
        public readonly ActionFixture Test = new();
        public readonly SceneObject Thing = DragFixture.Box("thing", 1, 0, new Clickable(), new SwipeInput(), new DrawingArea()),
            Ball = DragFixture.Box("ball", 9, 0, new Body());
        public readonly Var<Vector3> Place = new(default);
        public readonly Var<SceneObject?> Found = new(null);

        public InputScene()
        {
            Ball.Tag = "round";
            foreach (var thing in new[] { new("camera") { new Camera() }, Thing, Ball }) Test.Scene.Add(thing);
            Test.Step();
        }

        public void Touch()
        {
            foreach (var x in new[] { 1f, 9 })
            {
                Ball.Position = new(x, 0, 0);
                for (var i = 0; i < 4; i++) Test.Step();
            }
        }

        public void Dispose() => Test.Dispose();
    }

    [Fact]
    public void A_drawn_letter_comes_into_the_gap_of_a_word()
    {
        using InputScene scene = new();
        SmartText text = new();
        SceneObject word = scene.Test.Scene.Add(new SceneObject("word") { new Label("b_ _nana") { Size = 10 }, text }),
            letter = scene.Test.Scene.Add(new SceneObject("letter") { new Sprite() });
        word.LocalPosition = new(0, 2, 0);
        for (var visit = 0; visit < 2; visit++)
        {
            letter.Get<Sprite>()!.Picture = scene.Thing.Get<DrawingArea>()!.GetDrawing();
            scene.Test.Enter(new InsertDrawingAreaSpriteIntoText { DrawingAreaObject = scene.Thing, DrawingAreaSpriteObject = letter,
                TextToInsertWordObject = word });
            var letters = text.TextComponent.Layout.Characters;
            var seen = letter.Get<Sprite>()!.Bounds.Face;
            Assert.InRange(seen.Center.X, letters[1].Box.Left, letters[3].Box.Right);
            Assert.InRange(seen.Center.Y, 1.5f, 2.5f);
            Assert.Equal("b<alpha=#00>_ _<alpha=#FF>nana", text.HtmlEncodedText);
        }
        scene.Test.Enter(new InsertDrawingAreaSpriteIntoText { DrawingAreaObject = scene.Thing });
        Assert.Equal("Text To Insert Word Object missing SmartText", scene.Test.Log[^1]);
    }

    /// <summary>What the student sees there is what is picked, also in a turned picture and in one that the interface shows.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_colour_is_picked_from_a_picture(bool isImage)
    {
        using var test = new ActionFixture();
        Texture palette = new(2, 2) { IsSharp = true };
        (palette[0, 0], palette[1, 0], palette[0, 1], palette[1, 1]) = (Color.Red, Color.Green, Color.Blue, Color.White);
        palette.Apply();
        Picture picture = new(palette, pixelsPerUnit: 1);
        var camera = new Camera();
        test.Scene.Add(new SceneObject("camera") { camera });
        var target = DragFixture.Box("palette", 0, 0, new Clickable(), isImage ? new Image(picture) : new Sprite(picture) { FlipX = true });
        target.Get<BoxCollider>()!.Size = new(2, 2);
        if (isImage) target.Add(new Rectangle(2, 2));
        target.LocalPosition = new(0.5f, 0.3f, 0);
        test.Scene.Add(target);
        test.Step();
        Var<Color> picked = new(Color.Black);
        for (var visit = 0; visit < 2; visit++)
        {
            SyntheticPointer.Move(DragFixture.PlaceOf(-2, 0));
            test.Enter(new ColorPicker { ColliderGameObject = target, SelectedColor = picked });
            var seen = camera.Capture(Screen.Width, Screen.Height);
            SyntheticPointer.Press(DragFixture.PlaceOf(0.5f, 0.3f));
            foreach (var (x, y) in new[] { (1f, 1f), (1f, -0.2f), (0f, -0.2f), (0f, 1f), (3f, 3f) })
            {
                var place = DragFixture.PlaceOf(x, y);
                SyntheticPointer.Move(place);
                test.Step();
                if (x < 3) Assert.Equal(seen[(int)place.X, (int)place.Y], picked.Value);
            }
            SyntheticPointer.Release();
            Assert.Equal(4, new[] { (1f, 1f), (1f, -0.2f), (0f, -0.2f), (0f, 1f) }.Select(at => DragFixture.PlaceOf(at.Item1, at.Item2))
                .Select(at => seen[(int)at.X, (int)at.Y]).Distinct().Count());
            test.Leave();
        }
    }

    [Fact]
    public void The_pointer_is_found_and_looks_as_wanted()
    {
        using var test = new ActionFixture();
        Var<Vector2> place = new(default);
        Var<float> x = new(0), y = new(0);
        Texture hand = new(4, 4);
        PointerInput.ReportMove(new(30, 40));
        test.Enter(new GetMouseScreenPosition { StoreScreenPointerPosition = place, EveryFrame = true },
            new GetMouseScreenPosition { StorePointerXPosition = x, StorePointerYPosition = y },
            new SetMouseCursor { CursorTexture = hand, Hotspot = new Vector2(1, 2), CursorVisible = false });
        Assert.Equal((new(30, 40), hand, new(1, 2), false), (place.Value, PointerLook.Picture, PointerLook.Hotspot, PointerLook.IsVisible));
        PointerInput.ReportMove(new(50, 60));
        test.Step();
        Assert.Equal((new(50, 60), 30, 40), (place.Value, x.Value, y.Value));
        test.Enter(new SetMouseCursor());
        Assert.Equal((null, true), (PointerLook.Picture, PointerLook.IsVisible));
    }

    [Fact]
    public void A_passage_has_been_read_when_it_was_scrolled_to_its_end()
    {
        using var test = new ActionFixture();
        var content = new Rectangle(200, 0) { AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0, 1) };
        var view = new ScrollView { Content = content, VerticalBar = new() };
        var down = new SceneObject("down") { new Clickable(), new NVButton() };
        var helper = new UIScrollViewHelper { _negativeButton = down.Get<Clickable>() };
        var passage = new SceneObject("passage")
        {
            new Rectangle(200, 100), view, helper, new SceneObject("bar") { new Rectangle(10, 100), view.VerticalBar! },
            new SceneObject("content") { content, new SceneObject("part") { new Rectangle(200, 140) },
                new SceneObject("part") { new Rectangle(200, 140) } }, down,
        };
        test.Scene.Add(new SceneObject("canvas") { new Canvas(), new Rectangle(800, 600), passage });
        for (var i = 0; i < 3; i++) test.Step();
        Assert.Equal((290, 1), (content.Size.Y, helper.VerticalScrollLocation));
        down.Get<Clickable>()!.OnPointerDown(new());
        test.Step();
        Assert.Equal(NVButtonState.Press, down.Get<NVButton>()!.ButtonState);

        Var<bool> canScroll = new(false);
        var wait = new WaitForVerticalScroll { ScrollViewHelper = passage };
        test.Enter(new CanDoVerticalScroll { ScrollViewHelper = passage, CanDoVerticallScroll = canScroll }, wait);
        Assert.True(canScroll.Value);
        helper.VerticalScrollLocation = 0.5f;
        Assert.False(wait.IsFinished);
        test.Machine.Object.Destroy();
        test.Enter(new AutomationScrollView { Target = passage, Position = new Vector2(0, 1) });
        Assert.Same(helper, Assert.Single(AutomationManager.Instance!.Automatables(late: false)));
        test.Step();
        Assert.True(test.Machine.ActiveState!.Actions[0].IsFinished);
        helper.Automate(useCorrect: true);
        Assert.Equal(1, helper.VerticalScrollLocation);
        test.Enter(wait = new() { ScrollViewHelper = passage });
        helper.Automate(useCorrect: true);
        Assert.True(wait.IsFinished);

        Clickable.InputDisabled = true;
        Assert.False(view.IsOn);
        Clickable.InputDisabled = false;
        Assert.True(view.IsOn);

        helper.Setup(new Vector2(200, 90)); // as after a short introduction
        for (var i = 0; i < 3; i++) test.Step();
        Assert.False(view.IsOn);
        content.Size = new(200, 300);
        test.Step();
        Assert.True(view.IsOn && view.VerticalBar!.IsOn);
    }
}
