using Xunit;

namespace NV.Engine.Tests;

public class TextFieldTests
{
    /// <summary>
    /// Keys pressed in "one two", the caret at its end: arrows move (with ^ by words, with + selecting), ⌫ and ⌦ delete, ⇤ and ⇥ are
    /// Home and End, ↵ is Enter, ^a ^c ^x ^v as everywhere. The result shows the caret as | and the selection's other end as _.
    /// </summary>
    [Theory]
    [InlineData("!", "one two!|")]
    [InlineData("←←x", "one tx|wo")]
    [InlineData("^←⌦⌦", "one |o")]
    [InlineData("^←^⌫", "|two")]
    [InlineData("⇤^→x", "one x|two")]
    [InlineData("+^←", "one |two_")]
    [InlineData("+^←←x", "one x|two")]
    [InlineData("+^←⌫", "one |")]
    [InlineData("^a^c⇥^v", "one twoone t|")]
    [InlineData("+⇤^xa^v", "aone two|")]
    [InlineData("↵", "one two|")]
    [InlineData("⇤😀é→⌫", "😀é|ne two")]
    [InlineData("⌫⌫⌫😀é⌫⌫", "one |")]
    public void Keys_edit_the_text(string keys, string expected)
    {
        using var run = new SteppedRun();
        var field = TestControls.TextField();
        field.CharacterLimit = 12;
        TestControls.Canvas(field.Object);
        field.Text = "one two";
        Focus.Set(field.Object);
        field.Select(7, 7);
        var submitted = 0;
        field.Submitted += (_, _) => submitted++;

        Press(keys);

        var shown = field.Text.Insert(field.Caret, "|");
        if (field.Anchor != field.Caret) shown = shown.Insert(field.Anchor + (field.Anchor > field.Caret ? 1 : 0), "_");
        Assert.Equal(expected, shown);
        Assert.Equal(keys == "↵" ? 1 : 0, submitted);
    }

    [Theory]
    [InlineData("kim\r\n", false, "kim")]
    [InlineData("a\nb\n", false, "a b")]
    [InlineData("a\r\nb\n", true, "a\nb\n")]
    public void A_copied_line_brings_no_end_into_a_field_of_one_line(string copied, bool isMultiline, string expected)
    {
        using var run = new SteppedRun();
        var field = TestControls.TextField();
        field.IsMultiline = isMultiline;
        TestControls.Canvas(field.Object);
        Focus.Set(field.Object);
        Clipboard.Text = copied;

        Press("^v");

        Assert.Equal(expected, field.Text);
    }

    [Fact]
    public void Several_lines_are_written_moved_through_and_scrolled()
    {
        using var run = new SteppedRun();
        var field = TestControls.TextField(height: 100);
        (field.IsMultiline, field.ScrollBar) = (true, TestControls.Bar(TrackDirection.Down, new(10, 100)));
        field.Object.Add(field.ScrollBar.Object);
        TestControls.Canvas(field.Object);
        Focus.Set(field.Object);

        Press("one two↵↵a<b>↵four");
        Assert.Equal("one two\n\na<b>\nfour", field.Text);
        Assert.Equal(1, field.ScrollBar.Value);
        Assert.InRange(field.ScrollBar.HandleSize, 0.3f, 0.7f);
        Press("↑↑↑");
        Assert.Equal(4, field.Caret, 1f);
        Assert.Equal(0, field.ScrollBar.Value);
        field.ScrollBar.Value = 1;
        Press("↓");
        Assert.Equal(8, field.Caret);
        Press("↓⇥");
        Assert.Equal(13, field.Caret);
    }

    /// <summary>Else the first letters of all lines are cut off.</summary>
    [Fact]
    public void Lines_stay_where_they_are_when_one_is_full()
    {
        using var run = new SteppedRun();
        for (var width = 200; width < 220; width += 2)
        {
            var field = TestControls.TextField(width: width, height: 100);
            field.IsMultiline = true;
            TestControls.Canvas(field.Object);
            Focus.Set(field.Object);
            var (place, area) = (field.Label.Object.LocalPosition.X, field.Label.Object.Rectangle!.Rect);
            Press("one two three                  ");
            Assert.Equal((width, place), (width, field.Label.Object.LocalPosition.X));
            Assert.InRange(field.CaretBox.Right, area.Left, area.Right);
        }
    }

    [Fact]
    public void A_pointer_sets_the_caret_and_selects()
    {
        using var run = new SteppedRun();
        var field = TestControls.TextField();
        TestControls.Canvas(field.Object);
        field.Text = "one two";

        Focus.Press(field.Object);
        field.PointerDown(At(4));
        Assert.Equal(4, field.Caret);
        ((IDrag)field).Drag(At(6));
        Assert.Equal("tw", field.Selection);
        run.Play(1);
        field.PointerDown(At(5));
        field.PointerDown(At(5));
        Assert.Equal("two", field.Selection);

        PointerEvent At(int place)
        {
            var seen = Camera.Main!.WorldToScreen(field.Label.Object.ToWorld(new(field.Label.Layout.Characters[place].Left + 1, 0, 0)));
            return new() { Position = new(seen.X, seen.Y) };
        }
    }

    [Fact]
    public void A_password_stays_hidden_and_a_composition_is_no_text_yet()
    {
        using var run = new SteppedRun();
        var field = TestControls.TextField();
        TestControls.Canvas(field.Object);
        Focus.Set(field.Object);
        var heard = new List<string>();
        field.Changed += (_, text) => heard.Add(text);

        Focus.Send(new() { Composition = "´" });
        Assert.Equal(("", "´ "), (field.Text, field.Label.Layout.Text));
        Focus.Send(new() { Text = "é" });
        Assert.Equal("é ", field.Label.Layout.Text);

        field.IsPassword = true;
        Press("^a^cx");
        Assert.Equal("", Clipboard.Text);
        Assert.DoesNotContain("x", field.Label.Text);
        field.Text = "x";
        Assert.Equal(["é", "x"], heard);
    }

    static void Press(string keys)
    {
        var modifiers = KeyModifiers.None;
        foreach (var rune in keys.EnumerateRunes())
        {
            var text = rune.ToString();
            if (text is "^" or "+")
            {
                modifiers |= text == "^" ? KeyModifiers.Control : KeyModifiers.Shift;
                continue;
            }
            var key = text switch
            {
                "←" => Key.LeftArrow, "→" => Key.RightArrow, "↑" => Key.UpArrow, "↓" => Key.DownArrow, "⇤" => Key.Home, "⇥" => Key.End,
                "⌫" => Key.Backspace, "⌦" => Key.Delete, "↵" => Key.Return,
                _ when modifiers != 0 => Enum.Parse<Key>(text, ignoreCase: true),
                _ => Key.None,
            };
            Focus.Send(new(key, modifiers) { Text = key == Key.None ? text : "" });
            modifiers = KeyModifiers.None;
        }
    }
}
