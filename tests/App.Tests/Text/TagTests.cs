using NV.Common;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

/// <summary>White highlights are shown as [ and ] here.</summary>
public class TagTests
{
    static readonly Color _red = "#FF0000";

    static readonly (string Text, Action<SmartText> Edit, string Expected)[] _cases =
    [
        // Words that repeat, carry markup, or sit in another word or in a tag
        ("cat, catnip, Cat", text => text.HighlightWord("cat", 1, false), "cat, catnip, [Cat]"),
        ("<link=\"cat\">cat</link> cat", text => text.HighlightWord("cat", 0, false), "<link=\"cat\">[cat]</link> cat"),
        ("the <b>mark</b>",
            text => { text.HighlightAllTags("<b>", "</b>", null, HighlightType.Mark); text.HighlightWord("mark", 0, false); },
            "the <b><mark=#FFFFFFFF>[mark]</mark></b>"),
        ("ca<b>t</b> nap", text => text.HighlightWord("cat", 0, false), "[ca<b>t]</b> nap"),
        ("a red fox", text => { text.AddLinkToWords("red fox", "red fox", -1); text.AddLinkToWords("fox", "fox", -1); },
            "a <link=\"red fox\">red <link=\"fox\">fox</link></link>"),
        ("cat cat", text => text.AddLinkToWords("cat", "cat", 1), "cat <link=\"cat\">cat</link>"),
        ("<link=\"1\"><b>cat</b></link> cat", text => { text.AddLinksToWords(["cat"]); text.AddLinksToWords(["cat"]); },
            "<link=\"cat\"><b>cat</b></link> <link=\"cat\">cat</link>"),
        ("cat cat", text => text.AddUnderlineToWord("cat", -1), "<u>cat</u> <u>cat</u>"),
        ("<u>cat</u> <u>cat</u>", text => { text.HighlightWord("cat", 0, false); text.RemoveUnderlineToWord("cat", 0); },
            "[cat] <u>cat</u>"),
        ("no dog", text => text.HighlightWord("", 0, false), "no dog"),

        // A highlight takes the place of earlier ones, unless it is additive; other ways to write a colour are left in one piece
        ("a b c", text => { text.HighlightWord("a", 0, false); text.HighlightWord("b", 0, false); text.HighlightWord("c", 0, true); },
            "a [b] [c]"),
        ("<color=red>a [b]</color> c", text => text.HighlightWord("c", 0, false), "<color=red>a b</color> [c]"),
        ("a b a", text => text.HighlightWord("a", 0, false, startIndex: 1), "a b [a]"),
        ("[a] b", text => text.HighlightAll(null), "[a b]"),

        // Phrases over tags and lines
        ("<b>one</b>\n\n\ntwo three\n\nfour", text => text.HighlightSentence("one two", 0, false), "<b>[one</b>\n\n\ntwo] three\n\nfour"),
        ("one\n\ntwo three\n\nfour", text => text.HighlightSentence("three four", 0, false), "one\n\ntwo [three\n\nfour]"),

        // Letters by place
        ("<b>_ _ _</b>", text => text.HighlightWordFragment("_", null, 5, false), "<b>_ [_] _</b>"),
        ("<b>ab</b>c[d]", text => text.HighlightSubstring(1, 2, null, true), "<b>a[b</b>c][d]"),
        ("abcd", text => text.HighlightSubstring(-2, 9, null, false), "ab[cd]"),
        ("abcd", text => text.HighlightSubstring(4, 1, null, false), "abcd"),

        // The text keeps its capitals; only coloured words count
        ("cat [Cat]", text => text.SwapWordHighlightColor("cat", _red, 0, true), "cat <color=#FF0000FF>Cat</color>"),
        ("cat [Cat]", text => text.SwapWordHighlightColor("cat", _red, 0, false), "cat [Cat]"),
        ("cat [<b>cat</b>] [cat]", text => text.UnhighlightWord("cat", 0), "cat <b>cat</b> [cat]"),
        ("[the cat]", text => text.UnhighlightWord("cat", 0), "[the cat]"),
        ("[a] <mark=#00FF00FF>b</mark>", text => text.UnHighlight(HighlightType.Mark), "[a] b"),

        ("cat a cat, cat", text => text.BoldAllOccurances("cat", true, [1]), "<b>cat</b> a cat, <b>cat</b>"),
        ("<b>a</b> b", text => text.Bold("b", 0, false), "a <b>b</b>"),
        ("a b", text => { text.Bold("b", 0, true); text.BoldAllOccurances("b", true, null); }, "a <b>b</b>"),
        ("<b>a</b> <b>b</b>", text => text.UnBoldAllOccurances("b"), "<b>a</b> b"),
        ("<b>a</b> <b>b</b>", text => text.UnBoldAll(), "a b"),

        ("<b>b</b>", text => text.TagText("b", 0, "<color=#FF0000>"), "<b><color=#FF0000>b</color></b>"),
        ("abc", text => text.TagText(1, 1, "<b>"), "a<b>b</b>c"),
        ("abc", text => text.TagText(2, 2, "<b>"), "abc"),
        ("<b>a<br>[b <b>c</b>]</b> <b>d</b>", text => text.UntagText("<b>", 0), "a<br>[b <b>c</b>] <b>d</b>"),
        ("<b>a</b> <b>b</b>", text => text.UntagText("<b>", 1, "</b>", 1), "<b>a</b> b"),
        ("<b>a</b>", text => text.UntagText("<b>", 0, "</b>", 1), "<b>a</b>"),
        ("a<link=\"0\">x\ny</link>", text => text.HighlightPhrase("<link=\"0\">", "</link>", 3, _red),
            "a<link=\"3\"><mark=#FF0000FF>x\ny</mark></link>"),
    ];

    public static TheoryData<int> Cases => [.. Enumerable.Range(0, _cases.Length)];

    [Theory]
    [MemberData(nameof(Cases))]
    public void Tags_stand_around_the_letters_meant(int number)
    {
        var (text, edit, expected) = _cases[number];
        using var fixture = new SmartTextFixture(Colored(text));
        var plain = fixture.Smart.Text;
        edit(fixture.Smart);
        Assert.Equal(Colored(expected), fixture.Smart.HtmlEncodedText);
        Assert.Equal(plain, fixture.Smart.Text);

        static string Colored(string text) => text.Replace("[", "<color=#FFFFFFFF>").Replace("]", "</color>");
    }

    [Theory]
    [InlineData(0, "1 2")]
    [InlineData(2, "a1 2")]
    [InlineData(3, "a1 b2")]
    public void One_match_of_a_pattern_is_replaced_or_all(int occurrence, string expected)
    {
        using var fixture = new SmartTextFixture("a1 b2");
        fixture.Smart.Replace("[a-z](\\d)", "$1", occurrence);
        Assert.Equal(expected, fixture.Smart.HtmlEncodedText);
    }
}
