namespace NV.Baker.Tests;

/// <summary>Boards whose answers are dragged, with the words that they would get from a dataset.</summary>
static class Placing
{
    [Recipe]
    static ProgramScene MatchPairs() => Played("MatchPairs", "kitchen", Boards.PairsBoard(3), "Match the words that go together.",
        board => Call(board, b => b.DealPairs(new[] { "big", "hot", "day" }, new[] { "small", "cold", "night" })));

    static ProgramScene Played(string name, string place, PlacingBoard board, string question, Func<PlacingBoard, MachineAction> deal) =>
        MeetingScenes.Played(name, place, rounds =>
        {
            var mascot = Cast.Mascot();
            return Stage.Play(rounds, mascot, board.Ask(rounds, mascot.Asks(question), question, question, "", "", deal(board)));
        });
}
