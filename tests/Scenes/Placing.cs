namespace NV.Baker.Tests;

/// <summary>Boards whose answers are dragged, with the words that they would get from a dataset.</summary>
static class Placing
{
    [Recipe]
    static ProgramScene PutInOrder() => Played("PutInOrder", "meadow", Boards.Gaps(), "Put the words in order.",
        board => Call(board, b => b.DealInOrder(new[] { "The", "dog", "sleeps", "now." }, new[] { "cat" })));

    [Recipe]
    static ProgramScene MatchPairs() => Played("MatchPairs", "kitchen", Boards.PairsBoard(3), "Match the words that go together.",
        board => Call(board, b => b.DealPairs(new[] { "big", "hot", "day" }, new[] { "small", "cold", "night" })));

    [Recipe]
    static ProgramScene SortWords() => Played("SortWords", "classroom", Boards.Baskets(6), "Animal or food? Sort the words.",
        board => Call(board, b => b.DealGroups(new[] { "bear", "bread", "fox", "cheese", "hen", "apple" },
            new[] { "animals", "food", "animals", "food", "animals", "food" })));

    [Recipe]
    static ProgramScene FillGaps() => Played("FillGaps", "sea", Boards.GappedSentence(), "Drag each word to its place.",
        board => Call(board, b => b.DealGaps("El [delfín] nada todo el día en el mar azul y come muchos [peces].",
            new[] { "silla", "libro" })));

    static ProgramScene Played(string name, string place, PlacingBoard board, string question, Func<PlacingBoard, MachineAction> deal) =>
        MeetingScenes.Played(name, place, rounds =>
        {
            var mascot = Cast.Mascot();
            return Stage.Play(rounds, mascot, board.Ask(rounds, mascot.Asks(question), question, question, "", "", deal(board)));
        });
}
