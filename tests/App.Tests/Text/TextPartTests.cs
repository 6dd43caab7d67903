using System.Numerics;
using NV.Actions.Input;
using NV.Actions.ToggleListActions;
using NV.Common;
using NV.Engine;
using NV.FSMActions.Gameplay;
using Xunit;

namespace NV.App.Tests;

public class TextPartTests
{
    const string Passage = "One. Two. Three. Four.";

    /// <summary>What is chosen where the second and the last sentence are right, and what is told of it.</summary>
    [Theory]
    [InlineData("", "Incorrect", 0, false)]
    [InlineData("1", "SomeCorrect", 1, false)]
    [InlineData("13", "AllCorrect", 2, true)]
    [InlineData("123", "NoMoreCorrects", 2, true)]
    [InlineData("12", "Incorrect", 1, false)]
    public void What_is_chosen_is_judged(string chosen, string result, int found, bool isAllFound)
    {
        using var test = new ActionFixture();
        var text = Show(test);
        var play = new StateMachine("Variables");
        var count = play.Int("Found");
        var all = play.Bool("All");
        test.Enter(new TextPartMultipleCorrectsSetup
        {
            TextPartObject = text.Object, Text = Passage, CorrectLines = new(["Two.", "Four."]), HighlightWithBox = true,
            LimitSelections = false,
        });
        foreach (var line in chosen) text.SetAnswerOn(line - '0', true, false);
        test.Enter(new TextPartAllCorrectsSelected { TextPartObject = text.Object, CorrectsFound = count, AllCorrectsSelected = all });
        Assert.Equal((result, found, isAllFound), ($"{text.EvaluateAnswers()}", count.Value, all.Value));
    }

    [Fact]
    public void Lines_are_chosen_and_taken_back_by_machines()
    {
        using var test = new ActionFixture();
        var text = Show(test);
        Var<int> count = new(0);
        Var<bool> isRight = new(false);
        test.Enter(new TextPartSetup { TextPartObject = text.Object, Text = Passage, CorrectLine = 1 });
        test.Enter(new HighlightTextPart { TextPartObject = text.Object, IndexToHighlight = 2 });
        Assert.Equal((1, false), Ask());
        test.Enter(new TextPartSetCorrectLine { TextPartObject = text.Object, CorrectLine = "Three." });
        Assert.Equal((1, true), Ask());
        test.Enter(new HighlightTextPart { TextPartObject = text.Object, IndexToHighlight = 2 }); // takes it back
        Assert.Equal((0, false), Ask());
        test.Enter(new TextPartSetLineState { TextPartObject = text.Object, Line = "One.",
            EndState = MultiSelectText.SelectionState.Selected });
        Assert.Equal((1, false), Ask());
        test.Enter(new TextPartUnselect { TextPartObject = text.Object });
        Assert.Equal((0, false), Ask());

        (int, bool) Ask()
        {
            test.Enter(new TextPartAnySelected { TextPartObject = text.Object, NumberSelected = count },
                new TextPartAnyCorrect { TextPartObject = text.Object, IsCorrect = isRight });
            return (count.Value, isRight.Value);
        }
    }

    [Fact]
    public void A_line_that_the_text_lacks_is_never_right()
    {
        using var test = new ActionFixture();
        var text = Show(test);
        text.Setup(Passage, ["One.", "Two.", "Five."], ["Two.", "Five."], true, true, true);
        Assert.Equal([false, true, false], text.CorrectState);
    }

    [Fact]
    public void What_is_right_can_change_and_wrong_lines_can_be_taken_out()
    {
        using var test = new ActionFixture();
        var text = Show(test);
        var play = new StateMachine("Variables");
        var left = play.Int("Left");
        test.Enter(new TextPartMultipleCorrectsSetup { TextPartObject = text.Object, Text = Passage, CorrectLines = new(["Two.", "Four."]),
            LimitSelections = true },
            new TextPartGetCorrectsToFind { TextPartObject = text.Object, StoreResult = left });
        Assert.Equal(2, left.Value);
        for (var visit = 0; visit < 2; visit++)
        {
            test.Enter(new TextPartSetCorrect { TextPartObject = text.Object, CorrectLine = 2 }, new TextPartSetIndexState
                { TextPartObject = text.Object, Index = 2, EndState = MultiSelectText.SelectionState.Selected });
            Assert.True(text.AreAllCorrect);
        }
        Assert.Equal("Chosen", Ask());
        test.Enter(new DeselectAnswer { ToggleList = text.Object, Index = 2 });
        Assert.Equal("None", Ask());
        test.Enter(new TextPartDisableIncorrects { TextPartObject = text.Object });
        test.Enter(new HighlightTextPart { TextPartObject = text.Object, IndexToHighlight = 0 }); // which is out
        Assert.Equal("None", Ask());

        string Ask()
        {
            var machine = new StateMachine("Ask");
            machine.States = [new("Begin") { new AnswerSelected { ToggleList = text.Object, TrueEvent = "Yes", FalseEvent = "No" },
                new Transition("Yes", "Chosen"), new Transition("No", "None") }, new("Chosen"), new("None")];
            test.Scene.Add(new SceneObject("machine") { machine });
            test.Step();
            return machine.ActiveStateName;
        }
    }

    [Fact]
    public void Lines_are_listed_highlighted_handed_in_and_scrolled_to()
    {
        using var test = new ActionFixture();
        var text = Show(test);
        Var<int[]> lines = new([]);
        Var<Vector2> place = new(default);
        var page = test.Scene.Add(new SceneObject("view") { new Rectangle(700, 60) });
        var view = new ScrollView { Content = text.Object.Rectangle!, Viewport = page.Rectangle! };
        page.Add(view);
        page.Add(text.Object);
        text.Get<SmartText>()!.TextComponent.BoxSize = new(700, 300);
        for (var visit = 0; visit < 2; visit++)
        {
            test.Enter(new TextPartSetup { TextPartObject = text.Object, Text = "One.\nTwo.\nThree.\nFour.\nFive.\nSix.\nSeven.", CorrectLine = 1 },
                new GetLinkList { TextPartObject = text.Object, LinkList = lines });
            Assert.Equal([0, 1, 2, 3, 4, 5, 6], lines.Value);
            TextPartWaitForHighlight wait = new() { TextPartObject = text.Object, HighlightEvent = "Leave" };
            test.Enter(wait);
            Assert.False(wait.IsFinished);
            text.SetAnswerOn(2, true, false);
            Assert.Equal("Left", test.Machine.ActiveStateName);
            test.Enter(new LockInMultiPart { TextPartObject = text.Object });
            Assert.Equal(0, text.NumberJustSelected);
            foreach (var line in (int[])[0, 3, 6])
            {
                test.Enter(new GetHotTextScrollPosition { TextPartObject = text.Object, ScrollRectObject = page, HotTextLink = line,
                    ScrollBarPosition = place });
                view.NormalizedPosition = place.Value;
                test.Step();
                var layout = text.Get<SmartText>()!.TextComponent.Layout;
                var y = text.Object.ToWorld(new(0, layout.Characters[layout.Links[line].First].Box.Center.Y, 0)).Y;
                Assert.InRange(y, page.Rectangle!.WorldCorners()[0].Y, page.Rectangle.WorldCorners()[2].Y);
            }
        }
    }

    [Fact]
    public void Lines_are_marked_in_colours_of_their_own()
    {
        using var test = new ActionFixture();
        var text = Show(test);
        text.Setup(Passage, "");
        text.HighlightIndex(0, Color.Red);
        text.HighlightIndex(2, Color.Black);
        Assert.Equal([Color.Red, null, Color.Black, null], text.Get<LinkedPassage>()!.Phrases.Select(phrase => phrase.Tint));
    }

    [Fact]
    public void A_line_that_is_tapped_is_told_until_the_state_is_left()
    {
        using var test = new ActionFixture();
        var text = Show(test);
        text.Setup(Passage, null);
        var line = new StateMachine("Variables").Text("Line");
        test.Enter(new TextPartWaitForInput { TextPartObject = text.Object, StoreClickedLine = line, Wait = false });
        text.Get<SmartText>()!.SelectLinkAt(text.Get<LinkedPassage>()!.Phrases[2].First);
        Assert.Equal("Three.", line.Value);
        test.Leave();
        text.Get<SmartText>()!.SelectLinkAt(text.Get<LinkedPassage>()!.Phrases[0].First);
        Assert.Equal("Three.", line.Value);
    }

    /// <summary>Printed in any way and linked by its author, a sentence can be chosen; and a limit ends with its question.</summary>
    [Fact]
    public void Every_sentence_can_be_chosen_in_each_question()
    {
        using var test = new ActionFixture();
        var text = Show(test);
        const string tagged = "<b>One</b> is <link=\"glossary\">here</link>. It is <i>two</i>.";
        text.Setup(tagged, ["One is here.", "It is <i>two</i>."], ["One is here.", "It is <i>two</i>."], false, true, limitAnswers: true);
        text.UpdateCorrectsToFind(2);
        text.Setup(tagged, [.. TextParts.SentencesOf(tagged, null)], 1);
        foreach (var phrase in text.Get<LinkedPassage>()!.Phrases) text.Get<SmartText>()!.SelectLinkAt(phrase.First);
        Assert.Equal(["One is here.", "It is two."], text.Lines);
        Assert.Equal([true, true], text.GetStudentAnswers());
    }

    /// <summary>Right answers of all, and the percentage that machines see.</summary>
    [Theory, InlineData(7, 10, 69), InlineData(9, 10, 89), InlineData(3, 10, 30), InlineData(2, 3, 66), InlineData(1, 8, 12),
        InlineData(0, 0, 0)]
    public void Percentages_are_cut_as_machines_expect_it(int right, int all, int percentage)
    {
        using var test = new ActionFixture();
        for (var i = 0; i < all; i++) Answers.Instance.SetQuestionAnswered("5", i < right);
        var play = new StateMachine("Variables");
        Var<int> overall = play.Int("Overall"), one = play.Int("One");
        test.Enter(new AnswersOverallCorrectPercentage { SaveTo = overall }, new AnswersCorrectPercentageById { IntId = 5, SaveTo = one });
        Assert.Equal((percentage, percentage), (overall.Value, one.Value));
    }

    /// <summary>Kind and text of an answer, then its lines with a star where they are right.</summary>
    [Theory]
    [InlineData("cctest_multcorrect", "a|b||c", "*a *b c")]
    [InlineData("cctest_multchoice", "a||", "*a ")]
    [InlineData("cctest_multchoice", "a", "*a")]
    [InlineData("cctest_selecttext", "The {*dog} ran to the {park}.", "*dog park")]
    public void Answers_are_taken_out_of_their_text(string kind, string answer, string lines)
    {
        var question = new ReadingAce.ReadingAceQuestionData { SkillName = kind, Answer = answer };
        question.Decode();
        Assert.Equal(lines, string.Join(' ', question.Lines.Zip(question.Corrects, (line, isRight) => (isRight ? "*" : "") + line)));
    }

    static TextParts Show(ActionFixture test)
    {
        var text = new TextParts();
        test.Scene.Add(new SceneObject("Page")
        {
            new Rectangle(700, 300) { Pivot = new(0.5f, 1) }, new Label { Size = 24, Alignment = TextAlignment.TopLeft }, new SmartText(),
            new LinkedPassage { _looks = [new(), new(), new(), new()] }, text,
        });
        return text;
    }
}
