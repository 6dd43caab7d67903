using System.Numerics;
using System.Text.RegularExpressions;
using NV.Actions.Input;
using NV.Actions.Text;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

/// <summary>Actions that change or read a text.</summary>
public sealed class TextActionTests
{
    /// <summary>A text with its tags, what is done with it, and what it is then.</summary>
    public static TheoryData<string, Func<SmartText, MachineAction>, string> Changes => new()
    {
        { "one two one", text => new TagSubstringByIndex { SmartText = text, StartIndex = 4, Length = 3, OpenTag = "<b>" },
            "one <b>two</b> one" },
        { "one two", text => new TagSubstringByIndex { SmartText = text, Length = 3, OpenTag = "<b>" }, "one two" },
        { "one two one", text => new TagSubstringByOccurrence { SmartText = text, Substring = "one", Occurrence = 1, OpenTag = "<i>" },
            "one two <i>one</i>" },
        { "<b>one</b> <b>two</b>", text => new UntagSubstring { SmartText = text, OpenTag = "<b>", OpenTagOccurrence = 1 },
            "<b>one</b> two" },
        { "one two one", text => new BoldAllSubstringOccurancesInText { GameObject = text.Object, StringToBold = "one" },
            "<b>one</b> two <b>one</b>" },
        { "go to bed now", text => new BoldAllSubstringOccurancesInText { GameObject = text.Object, StringToBold = "to bed" },
            "go <link=\"to bed\"><b>to bed</b></link> now" },
        { "one two", text => new RegexReplace { TextObject = text.Object, RegexPattern = "o", ReplaceValue = "0", Occurrence = 2 },
            "one tw0" },
        { "<b>one</b> two", text => new RegexReplace { TextObject = text.Object, RegexPattern = "</?b>" }, "one two" },
        { "", text => new SetTextFromArray { TextObject = text.Object, Lines = new[] { "a", "b" },
            Separator = SetTextFromArray.SeparatorType.Tab }, "a    b" },
        { "one two", text => new AddLinksToText { TextObject = text.Object, WordsToTag = new[] { "two" } },
            "one <link=\"two\">two</link>" },
        { "to be or to be", text => new AddLinkToTextOrPhrase { TextObject = text.Object, WordOrPhraseToTag = "to be", LinkAttribute = "x",
            WordOrPhraseOccurance = 1 }, "to be or <link=\"x\">to be</link>" },
        { "one", text => new SetText { TextObject = text.Object, NewText = "a\\nb" }, "a\nb" },
        { "", text => new SetSpannedText { TextObject = text.Object, NewText = "a\\nb" }, "a\nb" },
    };

    [Theory, MemberData(nameof(Changes))]
    public void A_text_is_changed(string before, Func<SmartText, MachineAction> action, string after)
    {
        using var test = new SmartTextFixture(before);
        Enter(test, action(test.Smart));
        Assert.Equal(after, test.Smart.HtmlEncodedText);
    }

    /// <summary>A text, what is done with it, and what it is then, with brackets around what is coloured.</summary>
    public static TheoryData<string, Func<SmartText, MachineAction>, string> Colors => new()
    {
        { "one two one", text => new HighlightWordOnGameObject { SmartText = text.Object, Word = "one", Occurrence = 1 }, "one two [one]" },
        { "one <b>two</b>\none", text => new HighlightSentenceOnGameObject { SmartText = text.Object, Word = "two one" },
            "one <b>[two</b>\none]" },
        { "one two", text => new HighlightSubstringOnGameObject { SmartText = text.Object, StartIndex = 2, Length = 3 }, "on[e t]wo" },
        { "one <b>two</b> <b>six</b>", text => new HighlightAllTaggedWords { TextObject = text.Object, OpeningTag = "<b>",
            ClosingTag = "</b>" },
            "one <b>[two]</b> <b>[six]</b>" },
        { "<link=\"one\">one</link> <link=\"two\">two</link> six",
            text => new HighlightAllLinkedWordsArray { TextObjects = new([text.Object]), IsAdditive = true }, "<link=\"one\">[one]</link> <link=\"two\">[two]</link> six" },
        { "one <color=#FF0000FF>two</color> one", text => new HighlightWord { SmartText = text, Word = "one", Occurrence = 1 },
            "one two [one]" },
        { "one <color=#FF0000FF>two</color>", text => new HighlightWord { SmartText = text, Word = "one", IsAdditive = true },
            "[one] [two]" },
        { "<color=#FF0000FF>one</color> <color=#FF0000FF>two</color>", text => new UnhighlightWord { SmartText = text, Word = "one" }, "one [two]" },
        { "one alone", text => new HighlightWordFragment { SmartText = text, Fragment = "one", StartIndex = 3 }, "one al[one]" },
        { "one <b>two</b>", text => new HighlightSubstring { SmartText = text, StartIndex = 2, Length = 4 }, "on[e <b>tw]o</b>" },
        { "one", text => new HighlightSubstring { SmartText = text, StartIndex = 3, Length = 4 }, "one" },
        { "<color=#FF0000FF>one</color> <mark=#FF0000>two</mark>", text => new Unhighlight { SmartText = text }, "one <mark=#FF0000>two</mark>" },
        { "<color=#FF0000FF>one</color> two", text => new UnhighlightArray { TextObjects = new([null, text.Object]) }, "one two" },
        { "<color=#FF0000FF>one</color> two", text => new UnhighlightTextOnGameObject { SmartText = text.Object }, "one two" },
    };

    [Theory, MemberData(nameof(Colors))]
    public void Letters_are_coloured(string before, Func<SmartText, MachineAction> action, string colored)
    {
        using var test = new SmartTextFixture(before);
        Enter(test, action(test.Smart));
        Assert.Equal(colored, Regex.Replace(test.Smart.HtmlEncodedText, "<color=[^>]*>", "[").Replace("</color>", "]"));
    }

    [Fact]
    public void A_text_is_read()
    {
        using var test = new SmartTextFixture("<b>one</b> two One one");
        Var<string> source = new(""), plain = new("");
        Var<int> count = new(0);
        Var<Vector3> word = new(default), corner = new(default);
        Enter(test, new GetHTMLEncodedText { TextObject = test.Object, StoreResult = source },
            new GetText { TextObject = test.Object, StoreResult = plain },
            new GetWordOccurrenceCount { SmartText = test.Object, Word = "one", OccurrenceCount = count },
            new GetWordLocation { TextObject = test.Object, Word = "two", Result = word },
            new GetFirstCharPosition { TextObject = test.Object, SearchText = "two", StoreResult = corner,
                Position = GetFirstCharPosition.PositionType.BottomLeft });
        var letter = test.Label.Layout.Characters[4].Box;
        Assert.Equal(("<b>one</b> two One one", "one two One one", 2, letter.Left),
            (source.Value, plain.Value, count.Value, corner.Value.X));
        Assert.InRange(word.Value.X, letter.Left, letter.Right);
    }

    /// <summary>A line is drawn below a word, and the machine waits for it, or until somebody skips that.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_word_is_underlined(bool isSkipped)
    {
        using var test = new ActionFixture();
        SmartText text = new();
        test.Scene.Add(new SceneObject("text") { new Label("one two"), text });
        UnderlineWordFragment action = new() { SmartText = text, Fragment = "two", Duration = 0.5f, WaitForCompletion = true };
        for (var visit = 0; visit < 2; visit++)
        {
            test.Enter(action);
            test.Step();
            Assert.Equal((1, 1, false), (AutomationManager.Instance!.SkipableItems, text.Object.Children.Count, action.IsFinished));
            if (isSkipped) GlobalEventManager.Instance!.Interupt();
            for (var i = 0; i < 32 && !isSkipped; i++) test.Step();
            Assert.Equal((0, isSkipped ? 1 : 0, true), (AutomationManager.Instance.SkipableItems, text.Object.Children.Count,
                action.IsFinished));
            for (var i = 0; i < 32; i++) test.Step();
        }
    }

    [Fact]
    public void A_line_that_is_drawn_again_can_still_be_skipped()
    {
        using var test = new ActionFixture();
        SmartText text = new();
        test.Scene.Add(new SceneObject("text") { new Label("one two"), text });
        var machine = new StateMachine("Test") { States = [new("Draw") { new UnderlineWordFragment { SmartText = text, Fragment = "two",
            Duration = 0.5f, WaitForCompletion = true }, Flow.Then("Drawn") }, new("Drawn")] };
        test.Scene.Add(new SceneObject("machine") { machine });
        for (var i = 0; i < 20; i++) test.Step();
        machine.Force("Draw");
        for (var i = 0; i < 15; i++) test.Step(); // the first one is over by now
        Assert.Equal(("Draw", 1), (machine.ActiveStateName, AutomationManager.Instance!.SkipableItems));
        GlobalEventManager.Instance!.Interupt();
        test.Step();
        Assert.Equal(("Drawn", 0), (machine.ActiveStateName, AutomationManager.Instance.SkipableItems));
    }

    /// <summary>Two pages with a line each. The bar's button is armed by the last one alone.</summary>
    [Fact]
    public void Pages_of_a_text_are_turned()
    {
        using var app = new AppFixture();
        app.AddActivity("One");
        app.GoTo("One");
        Label label = new("one\ntwo\nsix") { Size = 10, BoxSize = new(90, 1.4f), Overflow = TextOverflow.Page };
        SceneObject text = new("text") { label, new SmartText() }, on = Button("on", 3), back = Button("back", -3);
        foreach (var thing in new[] { text, on, back }) Scenes.Active.Add(thing);
        Var<int> pages = new(0);
        var next = NavBarManager.Instance!.NavbarNextButton;
        next.Enabled = false;
        for (var visit = 0; visit < 2; visit++)
        {
            var machine = new StateMachine("Test") { States = [new("State") { new SetPageToDisplay { PagedTextObject = text },
                new GetNumberOfPages { PagedTextObject = text, NumberOfPages = pages }, new EnablePageFlip { PagedTextObject = text,
                    PageForwardButton = on, PageBackwardButton = back, EnableNextButton = true }, new Transition("Leave",
                    "Left") }, new("Left")] };
            Scenes.Active.Add(new SceneObject("machine") { machine });
            app.Stepped.Frame();
            Assert.Equal((3, 1, true, false), (pages.Value, label.Page, on.Get<Clickable>()!.Enabled, back.Get<Clickable>()!.Enabled));
            SyntheticPointer.Click(on);
            Assert.Equal((2, true, true, visit == 1), (label.Page, on.Get<Clickable>()!.Enabled, back.Get<Clickable>()!.Enabled,
                next.Enabled));
            SyntheticPointer.Click(on);
            Assert.Equal((3, false, true), (label.Page, on.Get<Clickable>()!.Enabled, next.Enabled));
            SyntheticPointer.Click(back);
            machine.Send("Leave");
            SyntheticPointer.Click(back);
            Assert.Equal(2, label.Page);
        }

        static SceneObject Button(string name, float x)
        {
            var button = new SceneObject(name) { new BoxCollider(1, 1), new Clickable() };
            button.LocalPosition = new(x, 0, 0);
            return button;
        }
    }

    static void Enter(SmartTextFixture test, params MachineAction[] actions)
    {
        Scenes.Active.Perform(actions);
        test.Run.Frame();
        test.Run.Frame();
    }
}
