using System.Numerics;
using NV.Common;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public class SmartTextTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Words_are_measured_where_they_are_seen(bool isInterface)
    {
        using var fixture = new SmartTextFixture("ab cat, \u200Bcat");
        var smart = fixture.Smart;
        if (isInterface)
        {
            fixture.Object.Add(new Rectangle(400, 100));
            fixture.Label.Size = 30; // of a hundredth of the length
            fixture.Object.LocalScale = new(0.01f);
        }
        fixture.Object.LocalPosition = new(2, 1, 0);

        var seen = fixture.Label.Bounds.Face;
        var word = smart.WordRect("cat", 1);
        Assert.InRange(word.Left, smart.WordRect("cat", 0).Right, seen.Right);
        Assert.InRange(word.Right, word.Left + 0.3f, seen.Right);
        Assert.InRange(word.Top, 1, seen.Top);
        var points = smart.GetWordPoints("cat", 1)!;
        Assert.Equal(3, points.Length);
        Assert.All(points, point => Assert.True(word.Contains(new(point.X, point.Y))));
        Assert.Equal(points[0], smart.WordFirstLetter_MiddleClickPoint("cat", 1));

        Assert.Null(smart.GetWordPoints("cat", 2));
        Assert.Equal(default, smart.WordRect("a", 0));
        Assert.Equal("'a'(0) not found in text 'ab cat, cat'", fixture.Logged[^1]);
        Assert.NotEqual(default, smart.SubstringRect("a", 0));
    }

    [Fact]
    public void Only_what_is_shown_of_a_word_is_measured()
    {
        using var fixture = new SmartTextFixture("one two");
        var label = fixture.Label;
        label.VisibleCharacters = 5;
        var word = label.GetForcedTextInfo().Words[1];
        Assert.Equal((4, 4), (label.GetFirstVisibleCharacterIndex(word), label.GetLastVisibleCharacterIndex(word)));
        var size = label.CalculateWordVisibleBounds(word, out var center);
        Assert.InRange(size.X, 0.01f, fixture.Smart.WordRect("two", 0).Width / 2);
        Assert.True(fixture.Smart.SubstringRect("t", 0).Contains(center));
        label.VisibleCharacters = 4;
        Assert.Equal(default, label.CalculateWordVisibleBounds(word, out _));
    }

    [Fact]
    public void Collider_rectangle_and_font_follow_the_text()
    {
        using var fixture = new SmartTextFixture();
        var collider = new BoxCollider(9, 9) { IsOn = false };
        var rectangle = new Rectangle(100, 20);
        fixture.Object.Add(collider);
        fixture.Object.Add(rectangle);
        var (smart, label) = (fixture.Smart, fixture.Label);
        label.Size = 12;
        smart._sizeToFitBounds = true;

        smart.Text = "one";
        Assert.False(label.AutoSize);
        Assert.False(collider.IsOn);
        fixture.Run.Frame();
        fixture.Run.Frame();
        Assert.True(collider.IsOn);
        Assert.Equal(label.Layout.Bounds.Size, collider.Size);
        Assert.Equal(new(100, 20), rectangle.Size);

        smart.Text = "one\ntwo\nthree";
        Assert.True(label.AutoSize);
        smart.Text = "one";
        Assert.False(label.AutoSize);

        smart._autoResizeRectTransformX = smart._autoResizeRectTransformY = true;
        smart.Text = "one and two and three";
        fixture.Run.Frame();
        fixture.Run.Frame();
        Assert.Equal(label.PreferredSize, rectangle.Size);
        Assert.Single(label.Layout.Lines);
    }

    [Fact]
    public void Occurrences_are_counted_over_several_labels()
    {
        using var first = new SmartTextFixture("a b a");
        var second = new SmartText();
        first.Object.Add(new SceneObject { new Label("<b>a</b> a"), second });
        SmartText[] page = [first.Smart, second];
        Assert.Same(second, SmartText.GetGlobalSmartTextIndex("a", 3, page, out var local));
        Assert.Equal(1, local);
        Assert.Null(SmartText.GetGlobalSmartTextIndex("a", 4, page, out _));
        Assert.Null(SmartText.GetGlobalSmartTextIndex("a", -1, page, out _));
    }

    /// <summary>Tags that an author wrote on the label itself outlive the first edit.</summary>
    [Fact]
    public void Edits_start_from_what_the_scene_gave()
    {
        using var run = new SteppedRun();
        var smart = new SmartText { HighlightColor = Color.White };
        _ = new SceneObject { new Label("<b>a</b> b"), smart };
        smart.HighlightWord("b", 0, false);
        Assert.Equal("<b>a</b> <color=#FFFFFFFF>b</color>", smart.HtmlEncodedText);
    }

    [Fact]
    public void A_box_lies_over_the_word_meant_and_an_underline_comes_and_goes()
    {
        using var fixture = new SmartTextFixture("The <b>cat</b>, the cat");
        var smart = fixture.Smart;
        smart.HighlightBox("the", 0, null, caseInsensitive: false);
        var box = fixture.Object.Child("HighlightBox")!;
        Assert.True(Vector2.Distance(smart.WordRect("the", 1).Center, box.Get<RoundedBox>()!.Bounds.Face.Center) < 0.001f);
        smart.HighlightBox("cat", 2, null, false);
        smart.HighlightBox("cat", 1, null, false);
        Assert.Same(box, Assert.Single(fixture.Object.Children));
        smart.HighlightBoxOff();
        Assert.False(box.IsActive);

        var cat = smart.WordRect("cat", 0);
        smart.Start(smart.UnderlineWordFragment("cat", Color.Black, 1, false, 2, 0, 0, false));
        var line = fixture.Object.Child("underline")!.Get<RoundedBox>()!;
        var widths = new List<float>();
        for (var i = 0; i < 4; i++)
        {
            fixture.Run.Play(0.5);
            widths.Add(line.IsDestroyed ? -1 : line.Area.Width / cat.Width);
            if (i == 0) Assert.InRange(line.Bounds.Face.Center.X, cat.Left, cat.Center.X);
            if (i == 2) Assert.InRange(line.Bounds.Face.Center.X, cat.Center.X, cat.Right);
        }
        Assert.InRange(widths[0], 0.4f, 0.5f);
        Assert.InRange(widths[1], 0.8f, 1);
        Assert.InRange(widths[2], 0.4f, 0.5f);
        fixture.Run.Play(0.1);
        Assert.Null(fixture.Object.Child("underline"));
    }

    [Fact]
    public void Links_are_listed_with_their_occurrences()
    {
        var links = """<LINK="3">a</LINK> <link="5">b <b>c</b></link> <link="3">d</link><link>e</link> <link="4">""".GetLinks();
        Assert.Equal([("3", "a", 0), ("5", "b ", 0), ("3", "d", 1), ("", "e", 0)],
            links.Select(link => (link.LinkId, link.LinkValue, link.LinkOccurrence)));
        Assert.Equal((19, 27), (links[1].LinkStartIndex, links[1].LinkLength));
    }

    [Theory]
    [InlineData("support", "https://help.example/")]
    [InlineData("Support", "")]
    public void Only_the_support_link_opens_the_support_page(string id, string opened)
    {
        using var fixture = new SmartTextFixture($"<link=\"{id}\">Customer Care</link>");
        var handler = new RichTextLinkHandler { supportURL = "https://help.example/" };
        fixture.Object.Add(handler);
        handler.PointerClick(new() { Position = fixture.OnScreen(fixture.Smart.WordFirstLetter_MiddleClickPoint("Care", 0)) });
        Assert.Equal(opened, SystemBrowser.LastAddress);
    }
}
