namespace NV.Baker.Tests;

static class SpellTheWord
{
    /// <summary>Spell the word with letter tiles; once all slots are full, wrong letters go back.</summary>
    [Recipe]
    static ProgramScene Build()
    {
        var slots = Stage.Group("Slots", Enumerable.Range(0, 5).Select(i => Dragging.Gap(84, 84).Beside(i * 100 - 200, 0)));
        var board = DragBoards.DragBoard(slots, [.. "appleso".Select(letter => Paper.LetterTile(letter.ToString()))]);
        board._transpositionRules = "(1,2)";
        board._swapMode = true;
        SceneObject neutral = Art.Mascot(), thinking = Art.Mascot("thinking"), happy = Art.Mascot("happy"),
            right = Art.Picture("check", 80);
        thinking.IsActive = happy.IsActive = right.IsActive = false;

        var play = new StateMachine("Gameplay");
        Var<bool> isFull = play.Bool("IsFull"), isRight = play.Bool("IsRight");
        var wrong = play.Declare<SceneObject?[]>("Wrong", []);
        var letter = play.Thing("Letter");
        var number = play.Int("Number");
        play.States =
        [
            new("Play") { DragBoards.WaitForTile(board), Then("Count") },
            new("Count") { Call(board, b => b.AllSlotsFilled(), isFull), new If(isFull, "==", true, "Full", "More"), On("Full", "Look"),
                On("More", "Play") },
            new("Look") { new Delay { Seconds = 0.5f }, Then("Judge") },
            new("Judge") { Call(board, b => b.AreAllCorrect(), isRight), new If(isRight, "==", true, "Right", "Wrong"),
                On("Right", "Praise"), On("Wrong", "Help") },
            new("Help") { new Hide { Objects = [neutral] }, new Show { Objects = [thinking] },
                Call(board, b => b.GetIncorrectlyPlaced(), wrong), new Set(number, 0), Then("Return") },
            new("Return")
            {
                new Pick(wrong, number, letter), Call(board, b => b.RemoveChoice(letter, true, true)), new Add(number, 1),
                new If(number, "<", 5, "More", "Done"), On("More", "Return"), On("Done", "Play"),
            },
            new("Praise") { new Hide { Objects = [neutral, thinking] }, new Show { Objects = [happy, right] } },
        ];
        return new("SpellTheWord")
        {
            Art.Background("meadow"), neutral.At(236, 100), thinking.At(236, 100), happy.At(236, 100), Paper.Bubble("Spell the word.")
                .At(474, 94),
            Paper.Card(960, 270, 36, Paper.Panel(222, 222, 24, Colors.LeafTint).Beside(-345, 0), Art.Picture("apple", 190).Beside(-345, 0),
                slots.Beside(123, 0)).At(640, 311),
            right.At(1100, 190), board.Object.At(640, 540), play,
        };
    }
}
