using System.Numerics;
using Xunit;

namespace NV.Engine.Tests;

public class TextLayoutTests
{
    static readonly TextOptions _options = new() { Size = 20 };

    static TextLayout InBox(string text, float width, float height, TextOptions? options = null) =>
        TextLayout.Of(text, (options ?? _options) with { Box = new(0, 0, width, height) });

    static string[] LinesOf(TextLayout layout) => [.. layout.Lines.Select(line => layout.Read(line.First, line.Count).Trim())];

    [Theory]
    [InlineData("a <b>red</b> hen", "a red hen")]
    [InlineData("<color=#FF0000>a<b>b</color>c</b></i>", "abc")] // overlapping, and an end without a beginning
    [InlineData("<#12AB34>x</color> <mark>y", "x y")]
    [InlineData("1 < 2 > 0 <foo>a</foo> <", "1 < 2 > 0 <foo>a</foo> <")]
    [InlineData("<COLOR=nonsense>a</Color><size=oops>b</size>", "ab")]
    [InlineData("a<br>b\r\nc\u200Bd", "a\nb\ncd")]
    [InlineData("<link=\"a > b\">x</link><b", "x<b")]
    [InlineData("", "")]
    public void Known_tags_vanish_and_all_else_stays_text(string source, string text) =>
        Assert.Equal(text, TextLayout.Of(source, _options).Text);

    [Fact]
    public void Words_that_go_from_right_to_left_stay_together()
    {
        var layout = TextLayout.Of("Hi, عبد الله !\nعبد\nالله", _options);
        Assert.Equal(["H", "i", ",", " ", "عبد الله", " ", "!", "\n", "عبد", "\n", "الله"],
            layout.Characters.Select((_, i) => layout.Read(i)));
    }

    [Fact]
    public void Positions_lead_from_source_to_text_to_character_and_back()
    {
        const string source = "🐱\u200B <b>e\u0301l</b><br>ñ";
        var layout = TextLayout.Of(source, _options);

        Assert.Equal(["🐱", " ", "e\u0301", "l", "\n", "ñ"], layout.Characters.Select((_, i) => layout.Read(i)));
        for (var character = 0; character < layout.Characters.Length; character++)
        {
            Assert.Equal(character, layout.CharacterOfText(layout.TextOf(character)));
            Assert.Equal(character, layout.CharacterOfSource(layout.Characters[character].Source));
        }
        Assert.Equal(layout.Characters.Length, layout.CharacterOfSource(source.Length));
        Assert.Equal(source.IndexOf('l'), layout.Characters[3].Source);
        Assert.Equal(("<br>", 2), (source[layout.Characters[4].Source..layout.Characters[4].SourceEnd],
            layout.CharacterOfSource(source.IndexOf("<b>"))));
    }

    [Fact]
    public void Words_leave_punctuation_out()
    {
        var layout = TextLayout.Of("“Don’t <b>st</b>op,” said well-known Ñandú: 1,250.5% ___!", _options);

        Assert.Equal(["Don’t", "stop", "said", "well-known", "Ñandú", "1,250.5%", "___"], layout.Words.Select(word => word.Text));
        Assert.All(layout.Words, word => Assert.Equal(word.Text, layout.Read(word.First, word.Count)));
        Assert.Equal(-1, layout.WordOf(layout.CharacterOfText(layout.Text.IndexOf(','))));
    }

    [Fact]
    public void Links_know_their_id_and_their_text()
    {
        const string source = "<link=\"two words\">a b</link> <link=#1><b>c</b></link><link></link> <link=\"open\">d";
        var layout = TextLayout.Of(source, _options);

        Assert.Equal([("two words", "a b", 0), ("#1", "c", 4), ("", "", 5), ("open", "d", 6)],
            layout.Links.Select(link => (link.Id, link.Text, link.First)));
        Assert.All(layout.Links, link => Assert.StartsWith(link.Id, source[link.IdSource..]));
    }

    [Fact]
    public void Lines_break_at_spaces_and_only_in_need_within_words()
    {
        var width = TextLayout.Of("one two", _options).PreferredWidth;

        Assert.Equal(["one two", "three", "four"], LinesOf(InBox("one two three\nfour", width, 100)));
        Assert.Equal(["one two three"], LinesOf(InBox("one two three", width, 100, _options with { Wrap = false })));
        Assert.Equal(["one", "two three"], LinesOf(InBox("one <nobr>two three</nobr>", width * 1.5f, 100)));
        Assert.Equal("internationally", string.Concat(LinesOf(InBox("internationally", width / 2, 100))));
        for (var part = 1.2f; part < 3; part += 0.3f) // a dash that opens or closes speech stays with its word
            Assert.All(LinesOf(InBox("Le toca. —Sí —pide él—. No —dice", width * part, 100)),
                line => Assert.True(!line.EndsWith('—') && line[0] != '.', line));
        Assert.Equal(["one—", "two"], LinesOf(InBox("one—two", width, 100)));
    }

    [Theory]
    [InlineData("Dog food costs a lot.", 1.3f, "Dog food|costs a lot.")]
    [InlineData("Salen burbujas y mucho vapor de la olla", 2.3f, "Salen burbujas|y mucho vapor|de la olla")]
    [InlineData("You did it! Tap the green arrow.", 1.4f, "You did it!|Tap the green arrow.")]
    [InlineData("Go! Tap the green arrow.", 1.2f, "Go! Tap the|green arrow.")]
    public void Centred_lines_are_about_equally_long(string text, float lines, string expected) => Assert.Equal(expected.Split('|'),
        LinesOf(InBox(text, TextLayout.Of(text, _options).PreferredWidth / lines, 200,
            _options with { Alignment = TextAlignment.Center })));

    [Theory]
    [InlineData(TextAlignment.TopLeft, -1, 1)]
    [InlineData(TextAlignment.Top, 0, 1)]
    [InlineData(TextAlignment.Center, 0, 0)]
    [InlineData(TextAlignment.Right, 1, 0)]
    [InlineData(TextAlignment.BottomRight, 1, -1)]
    [InlineData(TextAlignment.Converted, -1, 1)]
    public void Text_stands_where_its_alignment_says(TextAlignment alignment, int x, int y)
    {
        var box = new Rect(10, 20, 300, 200);
        var bounds = TextLayout.Of("hen", _options with { Box = box, Alignment = alignment }).Bounds;

        Assert.Equal(box.Center.X + x * (box.Width - bounds.Width) / 2, bounds.Center.X, 0.01f);
        Assert.Equal(box.Center.Y + y * (box.Height - bounds.Height) / 2, bounds.Center.Y, 0.01f);
    }

    [Fact]
    public void Centred_by_its_glyphs_a_letter_stands_exactly_in_the_middle()
    {
        var layout = InBox("j", 100, 100, _options with { Alignment = (TextAlignment)4128 });

        Assert.Equal(50, layout.BoxOf(0).Center.X, 0.01f);
        Assert.Equal(50, layout.BoxOf(0).Center.Y, 0.01f);
    }

    [Fact]
    public void Justified_lines_fill_the_box_but_for_the_last()
    {
        var lines = InBox("the red hen sat on a log and slept", 130, 200, _options with { Alignment = TextAlignment.TopJustified }).Lines;

        Assert.All(lines[..^1], line => Assert.Equal(130, line.Box.Right, 0.1f));
        Assert.True(lines[^1].Box.Right < 120);
    }

    [Fact]
    public void An_automatic_size_is_the_largest_that_fits()
    {
        const string text = "the red hen sat on a log";
        var options = _options with { AutoSize = true, MinSize = 4, MaxSize = 60 };
        var layout = InBox(text, 200, 100, options);

        Assert.InRange(layout.Size, 20, 59);
        Assert.True(layout.Bounds is { Width: <= 200.5f, Height: <= 100.5f });
        Assert.True(InBox(text, 200, 100, _options with { Size = layout.Size + 1 }).Bounds.Height > 100.5f);
        Assert.Equal(60, InBox("a", 200, 200, options).Size);
        Assert.Equal(4, InBox(text, 20, 10, options).Size);
        Assert.Equal(InBox(text, 200, 100).PreferredHeight, layout.PreferredHeight, 0.01f); // asked for at the size set
    }

    [Fact]
    public void Pages_are_filled_one_after_the_other()
    {
        var height = 2.1f * 20 * FontFace.Reading.LineHeight;
        var options = _options with { Overflow = TextOverflow.Page, Page = 2 };
        var layout = InBox("a\nb\nc\nd<page>e", 100, height, options);

        Assert.Equal(3, layout.PageCount);
        Assert.Equal("cd",
            string.Concat(layout.Characters.Where(character => character.IsVisible).Select(character => layout.Text[character.Text])));
        Assert.Equal(layout.Lines[0].Baseline, layout.Lines[2].Baseline, 0.01f);
        Assert.Equal(2, layout.LineAt(layout.Lines[0].Box.Center)); // not the hidden one at the same place
    }

    [Fact]
    public void What_finds_no_room_is_left_out_or_goes_on_elsewhere()
    {
        const string text = "the red hen sat on a log and <b>slept</b> all day long";
        string Shown(TextOptions options) => InBox(text, 120, 40, options) is var layout
            ? string.Concat(layout.Characters.Where(character => character.IsVisible).Select(character => layout.Text[character.Text]))
                : "";

        Assert.Equal("theredhensatonalogandsleptalldaylong", Shown(_options));
        Assert.Equal("theredhen", Shown(_options with { Overflow = TextOverflow.Clip }));
        Assert.Equal("theredhe", Shown(_options with { Overflow = TextOverflow.Ellipsis }));
        Assert.Equal("ther", Shown(_options with { VisibleCharacters = 5 }));
        Assert.Equal("theredhen", Shown(_options with { VisibleLines = 1 }));

        var first = InBox(text, 120, 40, _options with { Overflow = TextOverflow.Linked });
        Assert.Equal("sat on a log and slept all day long", InBox(text, 120, 40, _options with { Skipped = first.Continues }).Text);
    }

    [Fact]
    public void A_point_hits_letter_word_and_link()
    {
        var layout = InBox("one, <link=\"x\">two three</link>\nfour", 400, 100);
        Vector2 On(int character) => new((layout.Characters[character].Left + layout.Characters[character].Right) / 2,
            layout.Characters[character].Baseline);

        for (var i = 0; i < layout.Characters.Length - 5; i++)
            Assert.Equal(layout.Characters[i].IsVisible ? i : -1, layout.CharacterAt(On(i)));
        Assert.Equal((0, -1, 1, 3), (layout.WordAt(On(1)), layout.WordAt(On(3)), layout.WordAt(On(6)), layout.WordAt(On(16))));
        Assert.Equal((-1, 0, 0, -1), (layout.LinkAt(On(1)), layout.LinkAt(On(6)), layout.LinkAt(On(8)), layout.LinkAt(On(16))));
        Assert.Equal((-1, -1), (layout.LineAt(new(5, -5)), layout.CharacterAt(new(399, 90))));
    }

    [Fact]
    public void Hidden_letters_keep_their_width_and_cells_are_equally_wide()
    {
        Assert.Equal(TextLayout.Of("abc", _options).PreferredWidth, TextLayout.Of("a<alpha=#00>b<alpha=#FF>c", _options).PreferredWidth,
            0.01f);

        var culture = System.Globalization.CultureInfo.CurrentCulture;
        System.Globalization.CultureInfo.CurrentCulture = new("es-ES");
        try { Assert.Equal(3 * 1.5f * 20, TextLayout.Of("<mspace=1.5em>i W</mspace>", _options).PreferredWidth, 0.01f); }
        finally { System.Globalization.CultureInfo.CurrentCulture = culture; }
    }

    [Fact]
    public void Missing_letters_and_faces_come_from_others()
    {
        float WidthOf(string text) => TextLayout.Of(text, _options).PreferredWidth;

        Assert.NotEqual(WidthOf("hen"), WidthOf("<font=\"Quicksand\">hen</font>"));
        Assert.Equal(WidthOf("hen"), WidthOf("<font=\"No such face\">hen</font>"));
        Assert.InRange(WidthOf("🐱"), 20, 30); // a picture is wider than the box that stands for a missing letter
    }
}
