using System.Numerics;
using NV.Common;
using NV.Engine;
using Xunit;

namespace NV.App.Tests.Text;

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
}
