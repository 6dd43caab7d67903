using System.Numerics;
using System.Text.RegularExpressions;
using NV.Actions.Text;
using NV.App.Tests.Text;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

/// <summary>Actions that change or read a text.</summary>
public sealed class TextActionTests
{
    /// <summary>A text with its tags, what is done with it, and what it is then.</summary>
    public static TheoryData<string, Func<SmartText, MachineAction>, string> Changes => new()
    {
        { "one two one", text => new TagSubstringByIndex { SmartText = text, StartIndex = 4, Length = 3, OpenTag = "<b>" }, "one <b>two</b> one" },
        { "one two", text => new TagSubstringByIndex { SmartText = text, Length = 3, OpenTag = "<b>" }, "one two" },
        { "one two one", text => new TagSubstringByOccurrence { SmartText = text, Substring = "one", Occurrence = 1, OpenTag = "<i>" },
            "one two <i>one</i>" },
        { "<b>one</b> <b>two</b>", text => new UntagSubstring { SmartText = text, OpenTag = "<b>", OpenTagOccurrence = 1 }, "<b>one</b> two" },
        { "one two one", text => new BoldAllSubstringOccurancesInText { GameObject = text.Object, StringToBold = "one" },
            "<b>one</b> two <b>one</b>" },
        { "go to bed now", text => new BoldAllSubstringOccurancesInText { GameObject = text.Object, StringToBold = "to bed" },
            "go <link=\"to bed\"><b>to bed</b></link> now" },
        { "one two", text => new RegexReplace { TextObject = text.Object, RegexPattern = "o", ReplaceValue = "0", Occurrence = 2 }, "one tw0" },
        { "<b>one</b> two", text => new RegexReplace { TextObject = text.Object, RegexPattern = "</?b>" }, "one two" },
        { "", text => new SetTextFromArray { TextObject = text.Object, Lines = new[] { "a", "b" },
            Separator = SetTextFromArray.SeparatorType.Tab }, "a    b" },
        { "one two", text => new AddLinksToText { TextObject = text.Object, WordsToTag = new[] { "two" } }, "one <link=\"two\">two</link>" },
        { "to be or to be", text => new AddLinkToTextOrPhrase { TextObject = text.Object, WordOrPhraseToTag = "to be", LinkAttribute = "x",
            WordOrPhraseOccurance = 1 }, "to be or <link=\"x\">to be</link>" },
        { "", text => new SetSpannedText { TextObject = text.Object, NewText = "a\\nb" }, "a\nb" },
    };

    [Theory, MemberData(nameof(Changes))]
    public void A_text_is_changed(string before, Func<SmartText, MachineAction> action, string after)
    {
        using var test = new SmartTextFixture(before);
        Enter(test, action(test.Smart));
        Assert.Equal(after, test.Smart.HtmlEncodedText);
    }

    /// <summary>The same with brackets around what is coloured.</summary>
    public static TheoryData<string, Func<SmartText, MachineAction>, string> Colors => new()
    {
        { "one two one", text => new HighlightWordOnGameObject { SmartText = text.Object, Word = "one", Occurrence = 1 }, "one two [one]" },
        { "one <b>two</b>\none", text => new HighlightSentenceOnGameObject { SmartText = text.Object, Word = "two one" }, "one <b>[two</b>\none]" },
        { "one two", text => new HighlightSubstringOnGameObject { SmartText = text.Object, StartIndex = 2, Length = 3 }, "on[e t]wo" },
        { "one <b>two</b> <b>six</b>", text => new HighlightAllTaggedWords { TextObject = text.Object, OpeningTag = "<b>", ClosingTag = "</b>" },
            "one <b>[two]</b> <b>[six]</b>" },
        { "<link=\"one\">one</link> <link=\"two\">two</link> six",
            text => new HighlightAllLinkedWordsArray { TextObjects = new([text.Object]), IsAdditive = true }, "<link=\"one\">[one]</link> <link=\"two\">[two]</link> six" },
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
        Var<string> source = new("");
        Var<int> count = new(0);
        Var<Vector3> word = new(default), corner = new(default);
        Enter(test, new GetHTMLEncodedText { TextObject = test.Object, StoreResult = source },
            new GetWordOccurrenceCount { SmartText = test.Object, Word = "one", OccurrenceCount = count },
            new GetWordLocation { TextObject = test.Object, Word = "two", Result = word },
            new GetFirstCharPosition { TextObject = test.Object, SearchText = "two", StoreResult = corner,
                Position = GetFirstCharPosition.PositionType.BottomLeft });
        var letter = test.Label.Layout.Characters[4].Box;
        Assert.Equal(("<b>one</b> two One one", 2, letter.Left), (source.Value, count.Value, corner.Value.X));
        Assert.InRange(word.Value.X, letter.Left, letter.Right);
    }

    static void Enter(SmartTextFixture test, params MachineAction[] actions)
    {
        Scenes.Active.Add(new SceneObject("machine") { new StateMachine("Test") { States = [new("State") { actions }] } });
        test.Run.Frame();
        test.Run.Frame();
    }
}
