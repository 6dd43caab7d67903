namespace NV.Baker;

// Words that are typed on the drawn keyboard, or on the real one.
public static partial class Stage
{
    /// <summary>Blanks on a card, which fill with what is typed.</summary>
    public static TypedWord TypedWord(float width = 700, float height = 92, float size = 56)
    {
        SmartText word = Line("Word", Ink), under = Line("Blanks", "#A9B8D6");
        under.Object.Beside(0, 6);
        var spelling = new Spelling { _underline = under, _spacing = 1.1f };
        word.Object.Add(spelling);
        var typed = new TypedWord { _spelling = spelling };
        Card(width, height, 32, under.Object, word.Object).Add(typed);
        return typed;

        SmartText Line(string name, Color color)
        {
            var line = Passage("", size, alignment: TextAlignment.Center);
            (line.Object.Name, line.FontColor, line.Alignment) = (name, color, TextAlignment.Center);
            return line;
        }
    }

    /// <summary>A word is typed, letter by letter. Whoever goes wrong goes on from there.</summary>
    public static Exercise Type(StateMachine play, TypedWord board, Var<string> skill, Var<string> word, MachineAction[] show,
        MachineAction[] ask)
    {
        const KeyboardManager.KeyboardType keys = KeyboardManager.KeyboardType.English;
        Var<string> letter = play.Text("Letter"), next = play.Text("NextLetter"), given = play.Text("TypedWord");
        var isAnswer = play.Bool("IsAnswer");
        return new(skill)
        {
            Name = "Type", IsAnswer = isAnswer, RecordType = ScoredQuestionType.NoDistractor,
            Show = [.. show, Call(board, b => b.Begin(word)), new OpenKeyboardModule { Wait = false },
                new DisplayKeyboard { KeyboardType = keys, Wait = false }],
            Ask = ask,
            Answer =
            [
                Call(board, b => b.Next, next), new WaitForKeyboardInput { KeyboardType = keys, StoreKey = letter },
                new DesktopKeyPress { StoreValue = letter, ExpectedCharacter = next },
            ],
            Look = [Call(board, b => b.Take(letter), isAnswer)],
            Judge = [Call(board, b => b.IsRight, play.Bool("IsRight")), Call(board, b => b.Typed, given), .. RecordFree(given, word)],
            Tell = [Call(board, b => b.Complete()), new HideKeyboard { Wait = false }, new CloseKeyboardModule { Wait = false }],
        };
    }
}
