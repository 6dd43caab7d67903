using System.Numerics;
using NV.Actions.Input;
using NV.Common;
using NV.Engine;
using NV.Input;
using NVEAutomation;
using Xunit;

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
    }

    [Fact]
    public void A_passage_has_been_read_when_it_was_scrolled_to_its_end()
    {
        using var test = new ActionFixture();
        var content = new Rectangle(200, 0) { AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0, 1) };
        var view = new ScrollView { Content = content, VerticalBar = new() };
        var helper = new UIScrollViewHelper();
        var passage = new SceneObject("passage")
        {
            new Rectangle(200, 100), view, helper, new SceneObject("bar") { new Rectangle(10, 100), view.VerticalBar! },
            new SceneObject("content") { content, new SceneObject("part") { new Rectangle(200, 140) },
                new SceneObject("part") { new Rectangle(200, 140) } },
        };
        test.Scene.Add(new SceneObject("canvas") { new Canvas(), new Rectangle(800, 600), passage });
        for (var i = 0; i < 3; i++) test.Step();
        Assert.Equal((290, 1), (content.Size.Y, helper.VerticalScrollLocation));

        Var<bool> canScroll = new(false);
        var wait = new WaitForVerticalScroll { ScrollViewHelper = passage };
        test.Enter(new CanDoVerticalScroll { ScrollViewHelper = passage, CanDoVerticallScroll = canScroll }, wait);
        Assert.True(canScroll.Value);
        helper.VerticalScrollLocation = 0.5f;
        Assert.False(wait.IsFinished);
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
