using System.Numerics;
using NV.Engine;
using NVEAutomation;
using Xunit;

namespace NV.App.Tests;

public class SmartTextAutomationTests
{
    [Fact]
    public void The_auto_player_selects_all_right_words_then_says_that_it_is_done()
    {
        using var fixture = new SmartTextFixture("one <link=\"7\">two</link> one three");
        var selected = new List<string>();
        fixture.Smart.OnWordSelected += (_, args) => selected.Add(args.Word + args.Instance);
        fixture.Smart.AutomateInOrder = true;
        fixture.Smart.AutomationTrackWord(["one", "two", "three", "four"], [1, 0, 0, 0], renewValidList: true);
        for (var i = 0; i < 5; i++) fixture.Smart.Automate(true);
        Assert.Equal(["one1", "70", "three0"], selected);
        Assert.Equal("label has completed automation.", fixture.Logged[^1]);

        fixture.Smart.AutomationTrackWord(["one", "two"], [], renewValidList: true);
        Assert.Contains("No instances given to Automation Word tracking -  defaulting to 0", fixture.Logged);
        fixture.Click("one", 0, out _);
        fixture.Smart.Automate(true);
        Assert.Equal(["one1", "70", "three0", "one0", "one1"], selected);
    }

    [Theory]
    [InlineData("The cat, the dog", "the", 1, false, "The0 cat0 dog0")]
    [InlineData("a red fox", "red fox", 0, false, "a0")]
    [InlineData("fox", "fox", 0, false, "")] // nothing wrong to be found, and no search without end
    [InlineData("aba", "a", 1, true, "a0 b0")]
    public void A_wrong_choice_is_never_a_right_one(string text, string word, int occurrence, bool byLetter, string expected)
    {
        using var fixture = new SmartTextFixture(text);
        fixture.Smart.ReturnClickedLetter = byLetter;
        fixture.Smart.AutomationTrackWord(word, occurrence, renewValidList: true);
        var selected = new SortedSet<string>();
        fixture.Smart.OnWordSelected += (_, args) => selected.Add(args.Word + args.Instance);
        for (var i = 0; i < 100; i++) fixture.Smart.Automate(false);
        Assert.Equal(expected.Split(' ', StringSplitOptions.RemoveEmptyEntries).Order(), selected.Order());
    }

    [Fact]
    public void Points_lie_on_the_words_and_are_taken_back()
    {
        using var fixture = new SmartTextFixture("cat dog cat fox");
        var player = new AutomationManager();
        Scenes.Lasting.Add(new SceneObject("player") { player });
        var smart = fixture.Smart;

        smart.TrackWordsForAutomation("cat", 1, splitWord: false);
        AssertPoints(AutomationManager.ClickType.Correct, PointOf("cat", 1));
        AssertPoints(AutomationManager.ClickType.InCorrect, PointOf("cat", 0), PointOf("dog", 0), PointOf("fox", 0));

        smart.TrackSubstringForAutomation("o", 1);
        AssertPoints(AutomationManager.ClickType.Correct, PointOf("o", 1));
        AssertPoints(AutomationManager.ClickType.InCorrect, PointOf("cat", 0), PointOf("dog", 0), PointOf("cat", 1));

        smart.RemoveWordAutomationTracking();
        Assert.Empty(player.PointsOf(AutomationManager.ClickType.InCorrect));

        void AssertPoints(AutomationManager.ClickType type, params Vector2[] expected) => Assert.Equivalent(expected, player.PointsOf(type),
            strict: true);

        Vector2 PointOf(string letters, int occurrence)
        {
            var point = smart.SubStringFirstLetter_MiddleClickPoint(letters, occurrence);
            return new(point.X, point.Y);
        }
    }
}
