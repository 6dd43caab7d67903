namespace NV.Baker.Tests;

static class DragTheWords
{
    /// <summary>Drag each word into its gap; a wrong one goes back.</summary>
    [Recipe]
    static ProgramScene Build()
    {
        var text = DragBoards.GapText("El [delfín] nada en el [mar] y come [peces].", 654);
        var board = DragBoards.DragBoard(text, [.. ((string[])["delfín", "mar", "peces", "silla"])
            .Select(word => Paper.WordTile(word, 164))]);
        board._disallowIncorrects = true;
        SceneObject question = Paper.Bubble("Arrastra cada palabra a su lugar."), praise = Paper.Bubble("¡Muy bien!"),
            right = Art.Picture("check", 80);
        praise.IsActive = right.IsActive = false;

        var play = new StateMachine("Gameplay");
        var isDone = play.Bool("IsDone");
        play.States =
        [
            new("Play") { DragBoards.WaitForTile(board), Then("Judge") },
            new("Judge") { Call(board, b => b.AreAllCorrect(), isDone), new If(isDone, "==", true, "Right", "More"), On("Right", "Praise"),
                On("More", "Play") },
            new("Praise") { new Hide { Objects = [question] }, new Show { Objects = [praise, right] } },
        ];
        return new("DragTheWords")
        {
            Art.Background("sea"), Art.Mascot().At(236, 100), question.At(626, 94), praise.At(454, 94),
            Paper.Card(960, 270, 36, Paper.Panel(222, 222, 24, "#D9F2F5").Beside(-345, 0), Art.Picture("dolphin", 190).Beside(-345, 0),
                text.Beside(123, 8)).At(640, 311),
            right.At(1100, 190), board.Object.At(640, 540), play,
        };
    }
}
