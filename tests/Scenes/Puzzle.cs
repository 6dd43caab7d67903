namespace NV.Baker.Tests;

static class Puzzle
{
    /// <summary>
    /// A picture of cards, turned in turn by the child and the computer: <c>./run picture Puzzle 1 cards.png tap:560,270 wait:3</c>.
    /// </summary>
    [Recipe]
    static ProgramScene Build()
    {
        var play = new StateMachine("Play");
        Var<SceneObject?> picked = play.Thing("Picked"), turned = play.Thing("Turned");
        Var<int> mine = play.Int("Mine"), others = play.Int("Others");
        var source = Art.Picture("es-k1-03", 420);
        var puzzle = new FlipPuzzle
        {
            Source = source.Get<Sprite>(), CardBackSprite = "puzzle-card", WildCardSprite = "puzzle-card-wild", Offset = 1.03f,
        };
        puzzle.Dimensions = (4, 4);
        var board = new SceneObject("Board") { puzzle };
        var turns = new TurnedCards { _puzzle = puzzle, _frames = [null, "puzzle-frame", "puzzle-frame-orange"] };
        play.States =
        [
            new("Child") { new WaitForAnyInput { ParentObject = board, StoreClickedGameObject = picked }, Then("Child turns") },
            new("Child turns") { Call(turns, t => t.Turn(picked, 1)), Then("Computer") },
            new("Computer") { new Delay(1), Call(puzzle, p => p.AiPick(), turned), Then("Computer turns") },
            new("Computer turns") { Call(turns, t => t.Turn(turned, 2)), Then("Count") },
            new("Count") { Call(puzzle, p => p.SpacesOwned(1), mine), Call(puzzle, p => p.SpacesOwned(2), others), Then("More") },
            new("More") { new Add(mine, others), new If(mine, "<", 14, "Child", "End"), On("Child", "Child"), On("End", "End") },
            new("End"),
        ];
        return new("Puzzle")
        {
            Art.Background("camper-van"), source.At(630, 372), board, Cast.Mascot().At(1032, 82).Object,
            new SceneObject("Turns") { turns }, play,
        };
    }
}
