using NV.Common;
using NV.Effects;
using NV.Engine;
using NV.FSMActions.Effects;
using NV.FSMActions.Spelling;
using Xunit;

namespace NV.App.Tests;

public sealed class SpellingTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly Spelling _spelling;

    public SpellingTests()
    {
        SceneObject under = Line("under"), hint = Line("hint"), word = Line("word");
        _spelling = new() { _underline = under.Get<SmartText>()!, _hint = hint.Get<SmartText>() };
        word.Add(_spelling);
    }

    public void Dispose() => _test.Dispose();

    SceneObject Line(string name) => _test.Scene.Add(new SceneObject(name) { new Label { Size = 5, Alignment = TextAlignment.Left },
        new SmartText() });

    string Shown => _spelling.Get<SmartText>()!.Text;
    string Hint => _spelling._hint!.Text;
    static int BlueBlank(SmartText line) =>
        line.TextComponent.Layout.Characters.ToList().FindIndex(c =>
            line.TextComponent.Text.LastIndexOf("<color", c.Source, StringComparison.Ordinal)
        > line.TextComponent.Text.LastIndexOf("</color", c.Source, StringComparison.Ordinal));

    [Theory]
    [InlineData("Árbol", false, "arBOL", "Árbol")]
    [InlineData("Árbol", true, "aÁrbol", "Árbol")]
    [InlineData("A\u0301rbol", false, "arbol", "Árbol")]
    [InlineData("niño", true, "ninño", "niño")]
    [InlineData("don’t", true, "don't", "don’t")]
    [InlineData("ice cream", false, "icecream", "ice cream")]
    public void Letters_are_taken_in_their_order(string word, bool compareAccents, string typed, string shown)
    {
        (_spelling.CompareDiacritics, _spelling._skipSpaces) = (compareAccents, true);
        _spelling.SetupSpelling(word, "");
        foreach (var letter in typed) _spelling.CompareInput(letter.ToString());
        Assert.Equal((shown, false, null), (Shown, _spelling.HasNext, _spelling.CurrentTargetLetter));
        Assert.False(_spelling.CompareInput("x"));
        _spelling.DisplayIncorrectTypedLetter("x");
        Assert.Equal(shown, Shown);
    }

    [Fact]
    public void A_hint_is_used_up_and_a_wrong_letter_gives_way_to_the_right_one()
    {
        _spelling.SetupSpelling("cat", "c_t");
        Assert.Equal("c t", Hint);
        _spelling.CompareInput("c");
        Assert.Equal((" _t", 1), (Hint, BlueBlank(_spelling._underline)));
        _spelling.DisplayIncorrectTypedLetter("x");
        Assert.Equal("cx ", Shown);
        Assert.Contains("<#FFAF00>x", _spelling.Get<SmartText>()!.HtmlEncodedText);
        _spelling.CompareInput("a");
        Assert.Equal("ca ", Shown);
        _spelling.SetupSpelling("", "");
        _spelling.SetupSpelling("dog", "d");
        Assert.Equal("t", _spelling.CurrentTargetLetter);
        Assert.Equal(["Target word cannot be empty string.", "Spelling hint must be same length as target word."], _test.Log);
    }

    [Fact]
    public void A_machine_tests_letters_and_hears_when_the_word_is_complete()
    {
        var word = _spelling.Object;
        Var<string?> next = new("");
        _test.Enter(new SetupSpelling { SpellingComponent = word, WordToSpell = "a b" },
            new SpelledLetterTest { SpellingComponent = word, SpelledLetter = "A" },
            new SpelledLetterTest { SpellingComponent = word, SpelledLetter = "SPACE" },
            new GetCurrentTargetLetter { SpellingComponent = word, Variable = next },
            new SpelledLetterTest { SpellingComponent = word, SpelledLetter = "x", WordComplete = "Leave", IsEqual = "Leave" });
        Assert.Equal(("b", "State"), (next.Value, _test.Machine.ActiveStateName));
        _test.Enter(new DisplayIncorrectTypedLetter { SpellingComponent = word, TypedLetter = "x" },
            new BlinkNextSpace { SpellingComponent = word });
        Assert.Equal("a x", Shown);
        Assert.True(_spelling._underline.Get<BlinkSubstring>()!.IsOn);
        Var<bool> hasMore = new(false);
        _test.Enter(new HasMoreLetters { SpellingComponent = word, StoreVariable = hasMore, NoMore = "Leave" },
            new HighlightCurrentUnderline { SpellingComponent = word, Color = Color.Red });
        Assert.Equal(("State", true, 2), (_test.Machine.ActiveStateName, hasMore.Value, BlueBlank(_spelling._underline)));
        Assert.Contains("FF0000", _spelling._underline.HtmlEncodedText);
        _test.Enter(new SpelledLetterTest { SpellingComponent = word, ForceNextCharacter = true, WordComplete = "Leave" });
        Assert.Equal("Left", _test.Machine.ActiveStateName);
        _test.Enter(new HighlightCurrentUnderline { SpellingComponent = word },
            new HasMoreLetters { SpellingComponent = word, StoreVariable = hasMore,
            More = "No", NoMore = "Leave" });
        Assert.Equal(("Left", false), (_test.Machine.ActiveStateName, hasMore.Value));
    }

    [Fact]
    public void Words_blink_between_two_colours_and_end_in_the_normal_one()
    {
        var line = Line("text");
        var text = line.Get<SmartText>()!;
        text.Text = "a cat, a <link=\"d\">dog</link>";
        _test.Enter(new BlinkByWords { SmartText = line, TextToBlink = "cat", BlinkOnColor = Color.Red, BlinkOffColor = Color.Blue });
        var colors = "";
        for (var i = 0; i < 80; i++, _test.Step())
        {
            var color = text.HtmlEncodedText.Contains("#FF0000FF>cat") ? "r" : text.HtmlEncodedText.Contains("#0000FFFF>cat") ? "b" : "-";
            if (!colors.EndsWith(color)) colors += color;
        }
        Assert.Equal("-brbr", colors);
        _test.Enter(new StopBlinkingWord { SmartText = line, Word = "Cat" });
        Assert.True(line.Get<BlinkWord>()!.IsOn);
        _test.Enter(new StopBlinkingText { SmartText = line });
        Assert.Contains("#0000FFFF>cat", text.HtmlEncodedText);
        _test.Enter(new BlinkLinkTextInText { TextObject = line, LinkId = "d" });
        Assert.Equal((9, 3), (line.Get<BlinkSubstring>()!.Start, line.Get<BlinkSubstring>()!.Length));
    }
}
