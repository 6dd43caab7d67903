using System.Numerics;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public class ClickTests
{
    const string Source = "Go, <b>go</b> to <link=\"7\">the lake</link>, the cat-nap and the cat";

    [Theory]
    [InlineData("Go", 0, "Go", 0)]
    [InlineData("go", 1, "go", 1)] // however it is written, and whatever tags it carries
    [InlineData(",", 1, ",", 1)]
    [InlineData("lake", 0, "7", 0)] // a link goes before its words
    [InlineData("cat-nap", 0, "cat-nap", 0)]
    [InlineData("the", 2, "the", 2)]
    public void A_click_selects_what_is_seen_there(string clicked, int occurrence, string word, int instance)
    {
        using var fixture = new SmartTextFixture(Source);
        var selected = fixture.Click(clicked, occurrence, out var isUsed);
        Assert.True(isUsed);
        Assert.Equal((word, instance), (selected?.Word, selected?.Instance));
        Assert.Equal(fixture.Smart.Text[selected!.Index..][..1], word == "7" ? "t" : word[..1]);
    }

    [Fact]
    public void Clicks_follow_the_mode_and_pass_through_where_nothing_is()
    {
        using var fixture = new SmartTextFixture(Source);
        fixture.Smart.ReturnClickedLetter = true;
        Assert.Equal(("l", 0), (fixture.Click("lake", 0, out _) is { } letter ? (letter.Word, letter.Instance) : default));
        Assert.Null(fixture.Click(new Vector3(-3.9f, 2.9f, 0), out var isUsed));
        Assert.False(isUsed);
        fixture.Smart._perWordClickable = false;
        Assert.Null(fixture.Click("lake", 0, out isUsed));
        Assert.True(isUsed);
    }

    /// <summary>The whole way from the mouse, in words with accents and marks around them.</summary>
    [Fact]
    public void The_pointer_selects_words_and_what_it_misses_goes_to_what_lies_behind()
    {
        using var fixture = new SmartTextFixture();
        fixture.Object.Add(new BoxCollider());
        fixture.Object.Add(new Clickable());
        var behind = new Clickable();
        var missed = 0;
        behind.PointerClick += (_, _) => missed++;
        Scenes.Active.Add(new SceneObject("behind") { new BoxCollider(8, 6), behind }).LocalPosition = new(0, 0, 1);
        List<string> selected = [];
        fixture.Smart.OnWordSelected += (_, args) => selected.Add(args.Word);
        fixture.Smart.Text = "¡Un pingüino!\n¿Qué ve la niña?";
        fixture.Run.Play(0.1);

        foreach (var word in new[] { "pingüino", "Qué", "niña", "?" }) Press(fixture.Smart.SubStringFirstLetter_MiddleClickPoint(word, 0));
        Assert.Equal(["pingüino", "Qué", "niña", "?"], selected);
        Assert.Equal(0, missed);
        var first = fixture.Smart.SubstringRect("¡Un", 0);
        Press(new(fixture.Smart.SubstringRect("?", 0).Right - 0.02f, first.Center.Y, 0)); // beside the shorter line
        Assert.Equal((4, 1), (selected.Count, missed));

        void Press(Vector3 world)
        {
            var place = fixture.OnScreen(world);
            PointerInput.ReportButton(PointerEvent.Mouse, true, place);
            fixture.Run.Frame();
            PointerInput.ReportButton(PointerEvent.Mouse, false, place);
            fixture.Run.Frame();
        }
    }
}
