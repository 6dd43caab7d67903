namespace NV.Baker.Tests;

static class Typing
{
    /// <summary>
    /// "árbol" is spelled on the drawn keyboard or the real one, letter by letter: <c>./run picture Typing 1 typing.png tap:a key:R</c>.
    /// </summary>
    [Recipe]
    static ProgramScene Build()
    {
        SmartText word = Line("word", Colors.Ink), under = Line("under", "#A9B8D6"), hint = Line("hint", "#D5DCE8");
        var spelling = new Spelling { _underline = under, _hint = hint, _skipSpaces = true, _spacing = 1.1f };
        word.Object.Add(spelling);
        var play = new StateMachine("Play");
        var typed = play.Text("Typed");
        play.States =
        [
            new("Begin")
            {
                new SetupSpelling { SpellingComponent = word.Object, WordToSpell = "árbol", Hint = "á__o_" },
                new OpenKeyboardModule { Wait = false }, new DisplayKeyboard { Wait = false }, Then("Wait"),
            },
            new("Wait")
            {
                new BlinkNextSpace { SpellingComponent = word.Object },
                new WaitForKeyboardInput { StoreKey = typed, EventToCall = "Typed" },
                new DesktopKeyPress { StoreValue = typed, EventToCall = "Typed" }, On("Typed", "Test"),
            },
            new("Test")
            {
                new SpelledLetterTest { SpellingComponent = word.Object, SpelledLetter = typed, WordComplete = "Done", IsNotEqual = "Wrong",
                    IsEqual = "Right" },
                On("Done", "Done"), On("Right", "Wait"), On("Wrong", "Wrong"),
            },
            new("Wrong") { new DisplayIncorrectTypedLetter { SpellingComponent = word.Object, TypedLetter = typed }, Then("Wait") },
            new("Done") { new HideKeyboard() },
        ];
        return new("Typing")
        {
            Art.Background("classroom"), Cast.Mascot().Object, Paper.Says("Spell the word."), Art.Picture("tree", 110)
                .At(690, 100),
            hint.Object.At(920, 100), under.Object.At(920, 106), word.Object.At(920, 100), play,
        };
    }

    static SmartText Line(string name, Color color)
    {
        var line = Texts.Passage("", 64);
        (line.Object.Name, line.FontColor, line.Alignment) = (name, color, TextAlignment.Center);
        return line;
    }
}
